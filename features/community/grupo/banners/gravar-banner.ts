import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { gravarConferindo } from '@/core/data/escrita';
import { type Coisa, type Edicao, mudanca, novaEdicao } from '@/core/data/mudanca';
import { juntarCampos, juntarListas, mesmo } from '@/core/domain/juntar-mudancas';
import { mover } from '@/core/domain/mover';
import { banners } from '@/features/community/grupo/dados';
import {
  type BannerDoMinisterio,
  bannerDaLinha,
  type CamposDoBanner,
} from '@/features/community/grupo/registros';
import { ordensQueMudam, proximaOrdem } from '@/features/community/grupo/regras';
import type { MemberResources } from '@/session/member-watcher';

export const camposDoBanner = (banner?: BannerDoMinisterio): CamposDoBanner => ({
  imagem: banner?.imagem ?? '',
  titulo: banner?.titulo ?? '',
  etiqueta: banner?.etiqueta ?? '',
  subtitulo: banner?.subtitulo ?? '',
  link: banner?.link ?? '',
  ativoAte: banner?.ativoAte ?? '',
});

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
export const mudancaDeLugar = (
  { api }: MemberResources,
  lista: readonly BannerDoMinisterio[],
  { id, ministerioId }: BannerDoMinisterio,
  passo: -1 | 1,
) => {
  let lidos: BannerDoMinisterio[] = [];
  const ler = async () => {
    lidos = await banners.ler(api, ministerioId);
    if (lidos.every((banner) => banner.id !== id)) throw banners.sumiu();
    return lidos.map((banner) => banner.id);
  };
  const ordem: Coisa<readonly string[]> = {
    ler,
    gravar: async (fica) => {
      for (const { id: qual, ordem: lugar } of ordensQueMudam(lidos, fica)) {
        const este = { id: qual, ministerioId };
        await gravarConferindo(
          () => banners.mudar(api, este, { ordem: lugar }),
          async () => (await banners.lerUm(api, este)).ordem === lugar,
        );
      }
    },
    juntar: (mudancas) => juntarListas(mudancas, { id: (qual) => qual }),
  };
  const antes = lista.map((banner) => banner.id);
  return mudanca(
    ordem,
    novaEdicao<readonly string[]>(antes),
    mover(antes, antes.indexOf(id), passo),
  );
};
