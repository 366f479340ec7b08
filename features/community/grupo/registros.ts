import { type Dto, numero, texto } from '@/core/api/dto';
import {
  cru,
  de,
  type Lido,
  listaDeTextos,
  quanto,
  registro,
  soODia,
  verdadeiro,
} from '@/core/api/registro';

const QUANDO = de(['created_at', 'criado_em'], cru);

/** An image at the top of a ministry's area. */
export const bannerDaLinha = registro({
  id: cru,
  ministerioId: cru,
  /** Path of the stored image, 16:9. */
  imagem: cru,
  titulo: texto,
  /** In the banner's corner. */
  etiqueta: texto,
  subtitulo: texto,
  link: texto,
  /** Its place, the first at 0. */
  ordem: quanto,
  /** The last day on which it shows. */
  ativoAte: texto,
});
export type BannerDoMinisterio = Lido<typeof bannerDaLinha>;

/** What the form of a banner fills in; an empty text for none. */
export type CamposDoBanner = Omit<
  ReturnType<typeof bannerDaLinha.noFormulario>,
  'id' | 'ministerioId' | 'ordem'
>;

export const versiculoDaLinha = registro({
  id: cru,
  ministerioId: cru,
  referencia: cru,
  texto: cru,
  /** The day on which it shows. */
  data: soODia,
});
export type VersiculoDoDia = Lido<typeof versiculoDaLinha>;

/** What the form of a verse fills in. */
export type CamposDoVersiculo = Pick<VersiculoDoDia, 'referencia' | 'data' | 'texto'>;

/** A small group that meets in somebody's home. */
export const celulaDaLinha = registro({
  id: cru,
  ministerioId: cru,
  nome: cru,
  bairro: cru,
  endereco: cru,
  /** The leader's account in the app. */
  liderUserId: cru,
  /** 0 is Sunday; missing until a leader has chosen one. */
  diaSemana: numero,
  hora: cru,
  participantes: de('zarovav_pessoa_ids', listaDeTextos),
});
export type Celula = Lido<typeof celulaDaLinha>;

/** What the form of a cell fills in. */
export type CamposDaCelula = Omit<Celula, 'id' | 'ministerioId'>;

const pedido = registro({
  id: cru,
  ministerioId: cru,
  autorNome: texto,
  /** Whoever asked doesn't want to be named. */
  anonimo: verdadeiro,
  texto: cru,
  criadoEm: QUANDO,
  /** How many pray for it. */
  oramCount: quanto,
  destaque: verdadeiro,
});
export type PedidoDeOracao = Lido<typeof pedido>;

export function pedidoDaLinha(dto: Dto): PedidoDeOracao {
  const lido = pedido(dto);
  // Told in confidence: the name goes no further, whatever the server has sent.
  return lido.anonimo ? { ...lido, autorNome: undefined } : lido;
}

export const testemunhoDaLinha = registro({
  id: cru,
  ministerioId: cru,
  autoraNome: cru,
  texto: cru,
  criadoEm: QUANDO,
  foto: texto,
});
export type Testemunho = Lido<typeof testemunhoDaLinha>;
