import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { type Coisa, type Edicao, mudanca } from '@/core/data/mudanca';
import { mudancaDeLugar } from '@/core/data/mudanca-de-lugar';
import { juntarCampos, mesmo } from '@/core/domain/juntar-mudancas';
import { banners } from '@/features/community/grupo/dados';
import {
  type BannerDoMinisterio,
  bannerDaLinha,
  type CamposDoBanner,
} from '@/features/community/grupo/registros';
import { proximaOrdem } from '@/features/community/grupo/regras';
import type { MemberResources } from '@/session/member-watcher';

/** Empty ones for a new banner. */
export function camposDoBanner(banner: BannerDoMinisterio = bannerDaLinha({})): CamposDoBanner {
  const { id: _, ministerioId: __, ordem: ___, ...campos } = bannerDaLinha.noFormulario(banner);
  return campos;
}

/** Publishes a banner behind all others. */
export const publicacao = (
  { api, scope }: MemberResources,
  ministerioId: string,
  campos: CamposDoBanner,
  envios: EnviosDoFormulario<BannerDoMinisterio>,
) => {
  const novo = (ordem: number) =>
    bannerDaLinha.com({ id: '', ministerioId, ordem, imagem: '' }, campos);
  return criarConferindo<BannerDoMinisterio, unknown>({
    scope,
    pedido: ['banner', ministerioId, campos],
    criar: async () => {
      const ordem = proximaOrdem(await banners.ler(api, ministerioId));
      return banners.criar(api, bannerDaLinha.inteira({ ...novo(ordem), id: undefined }));
    },
    listar: () => banners.ler(api, ministerioId),
    igual: ({ id: _, ...banner }) => mesmo({ ...banner, id: '' }, novo(banner.ordem)),
    formulario: {
      envios,
      corrigir: async (banner) => {
        const corrigido = bannerDaLinha.com(banner, campos);
        await banners.trocar(api, banner, bannerDaLinha.inteira(corrigido));
        return corrigido;
      },
    },
  });
};

export const edicaoDoBanner = (
  { api }: MemberResources,
  edicao: Edicao<BannerDoMinisterio>,
  campos: CamposDoBanner,
) => {
  const { antes } = edicao;
  const naIgreja: Coisa<BannerDoMinisterio> = {
    ler: () => banners.lerUm(api, antes),
    gravar: (fica) => banners.trocar(api, antes, bannerDaLinha.inteira(fica)),
    juntar: juntarCampos,
  };
  return mudanca(naIgreja, edicao, bannerDaLinha.com(antes, campos));
};

/** Takes a banner one place up or down, from where it stands in the `lista` on the screen. */
export const mudancaDeLugarDoBanner = (
  { api }: MemberResources,
  lista: readonly BannerDoMinisterio[],
  banner: BannerDoMinisterio,
  passo: -1 | 1,
) =>
  mudancaDeLugar(
    {
      ler: () => banners.ler(api, banner.ministerioId),
      numerar: (qual, ordem) => banners.mudar(api, qual, { ordem }),
      sumiu: banners.sumiu,
    },
    lista,
    banner,
    passo,
  );
