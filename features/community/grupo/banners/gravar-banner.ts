import { ApiError } from '@/core/api/errors';
import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { gravarConferindo } from '@/core/data/escrita';
import {
  type Coisa,
  type Edicao,
  exclusao,
  existencia,
  mudanca,
  novaEdicao,
} from '@/core/data/mudanca';
import { juntarCampos, juntarListas, mesmo } from '@/core/domain/juntar-mudancas';
import { mover } from '@/core/domain/mover';
import {
  apagarBanner,
  banners,
  criarBanner,
  mudarOrdemDoBanner,
  salvarBanner,
} from '@/features/community/grupo/dados';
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

const sumiu = () => new ApiError(404, 'Este banner não existe mais.');

const achar = async ({ api }: MemberResources, { id, ministerioId }: BannerDoMinisterio) =>
  (await banners.ler(api, ministerioId)).find((banner) => banner.id === id);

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
    criar: async () => criarBanner(api, novo(proximaOrdem(await banners.ler(api, ministerioId)))),
    listar: () => banners.ler(api, ministerioId),
    igual: ({ id: _, ...banner }) => mesmo({ ...banner, id: '' }, novo(banner.ordem)),
    formulario: {
      envios,
      corrigir: async (banner) => {
        const corrigido = bannerDaLinha.com(banner, campos);
        await salvarBanner(api, corrigido);
        return corrigido;
      },
    },
  });
};

export const edicaoDoBanner = (
  resources: MemberResources,
  edicao: Edicao<BannerDoMinisterio>,
  campos: CamposDoBanner,
) => {
  const naIgreja: Coisa<BannerDoMinisterio> = {
    ler: async () => {
      const banner = await achar(resources, edicao.antes);
      if (!banner) throw sumiu();
      return banner;
    },
    gravar: (fica) => salvarBanner(resources.api, fica),
    juntar: juntarCampos,
  };
  return mudanca(naIgreja, edicao, bannerDaLinha.com(edicao.antes, campos));
};

export const exclusaoDoBanner = (resources: MemberResources, banner: BannerDoMinisterio) =>
  exclusao(
    existencia({
      ler: () => achar(resources, banner),
      apagar: () => apagarBanner(resources.api, banner.id),
    }),
    banner,
  );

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
    if (lidos.every((banner) => banner.id !== id)) throw sumiu();
    return lidos.map((banner) => banner.id);
  };
  const ordem: Coisa<readonly string[]> = {
    ler,
    gravar: async (fica) => {
      for (const { id: qual, ordem: lugar } of ordensQueMudam(lidos, fica)) {
        await gravarConferindo(
          () => mudarOrdemDoBanner(api, qual, lugar),
          async () => {
            await ler();
            return lidos.find((banner) => banner.id === qual)?.ordem === lugar;
          },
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
