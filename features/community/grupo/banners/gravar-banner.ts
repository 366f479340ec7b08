import { ApiError } from '@/core/api/errors';
import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { type Escrita, escritaDeMudanca, gravarConferindo } from '@/core/data/escrita';
import { escritaJuntando } from '@/core/data/mudar-juntando';
import { mesmo } from '@/core/domain/juntar-mudancas';
import {
  banners,
  type CamposDoBanner,
  criarBanner,
  mudarOrdemDoBanner,
  salvarBanner,
} from '@/features/community/grupo/dados';
import type { BannerDoMinisterio } from '@/features/community/grupo/registros';
import { moverBanner, type OrdemDoBanner, proximaOrdem } from '@/features/community/grupo/regras';
import type { MemberResources } from '@/session/member-watcher';

export const camposDoBanner = (banner?: BannerDoMinisterio): CamposDoBanner => ({
  imagem: banner?.imagem ?? '',
  titulo: banner?.titulo ?? '',
  etiqueta: banner?.etiqueta ?? '',
  subtitulo: banner?.subtitulo ?? '',
  link: banner?.link ?? '',
  ativoAte: banner?.ativoAte ?? '',
});

/** As the server keeps them. */
const limpos = (campos: CamposDoBanner): CamposDoBanner => ({
  ...campos,
  ...Object.fromEntries(Object.entries(campos).map(([nome, valor]) => [nome, valor.trim()])),
});

const diz = (banner: BannerDoMinisterio, campos: CamposDoBanner) =>
  mesmo(limpos(camposDoBanner(banner)), limpos(campos));

/** Publishes a banner behind all others. */
export const publicacao = (
  { api, scope }: MemberResources,
  ministerioId: string,
  campos: CamposDoBanner,
  envios: EnviosDoFormulario<BannerDoMinisterio>,
) =>
  criarConferindo<BannerDoMinisterio, unknown>({
    scope,
    pedido: ['banner', ministerioId, campos],
    criar: async () =>
      criarBanner(api, ministerioId, campos, proximaOrdem(await banners.ler(api, ministerioId))),
    listar: () => banners.ler(api, ministerioId),
    igual: (banner) => diz(banner, campos),
    formulario: {
      envios,
      corrigir: async (banner) => {
        await salvarBanner(api, banner, campos);
        return banner;
      },
    },
  });

/** Saves what was changed since the form opened; what others have changed meanwhile stays. */
export function edicao(
  { api }: MemberResources,
  aoAbrir: BannerDoMinisterio,
  campos: CamposDoBanner,
): Escrita<unknown> {
  let agora = aoAbrir;
  return escritaJuntando(
    {
      ler: async () => {
        const lista = await banners.ler(api, aoAbrir.ministerioId);
        const banner = lista.find(({ id }) => id === aoAbrir.id);
        agora = banner ?? agora;
        return banner && camposDoBanner(banner);
      },
      gravar: (juntos) => salvarBanner(api, agora, juntos),
    },
    camposDoBanner(aoAbrir),
    limpos(campos),
  );
}

/** One after the other: a failure leaves the rest as it was. */
async function ordenarBanners(
  { api }: MemberResources,
  ministerioId: string,
  ordens: readonly OrdemDoBanner[],
): Promise<void> {
  for (const { id, ordem } of ordens) {
    await gravarConferindo(
      () => mudarOrdemDoBanner(api, id, ordem),
      async () =>
        (await banners.ler(api, ministerioId)).some(
          (banner) => banner.id === id && banner.ordem === ordem,
        ),
    );
  }
}

/**
 * Takes a banner past the one that stood beside it, in the list as the church has it now. A second press
 * after a lost reply moves it no further.
 */
export function mudancaDeLugar(
  resources: MemberResources,
  { id, ministerioId }: BannerDoMinisterio,
  vizinho: BannerDoMinisterio,
  passo: -1 | 1,
): Escrita<true> {
  /** Which numbers are still to be changed. */
  const falta = async () => {
    const lista = await banners.ler(resources.api, ministerioId);
    const lugar = (qual: string) => lista.findIndex((banner) => banner.id === qual);
    if (lugar(id) < 0) throw new ApiError(404, 'Este banner não existe mais.');
    const caminho = lugar(vizinho.id) < 0 ? 0 : lugar(vizinho.id) - lugar(id);
    return Math.sign(caminho) === passo ? moverBanner(lista, id, caminho) : [];
  };
  return escritaDeMudanca<true>(
    async () => {
      await ordenarBanners(resources, ministerioId, await falta());
      return true;
    },
    async () => (await falta()).length === 0,
  );
}
