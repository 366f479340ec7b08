import { type Dto, numero, texto, textoCru, textos } from '@/core/api/dto';

/** An image at the top of a ministry's area. */
export type BannerDoMinisterio = {
  id: string;
  ministerioId: string;
  /** Path of the stored image, 16:9. */
  imagem: string;
  titulo?: string;
  /** In the banner's corner. */
  etiqueta?: string;
  subtitulo?: string;
  link?: string;
  /** Its place, the first at 0. */
  ordem: number;
  /** The last day on which it shows. */
  ativoAte?: string;
};

export type VersiculoDoDia = {
  id: string;
  ministerioId: string;
  referencia: string;
  texto: string;
  /** The day on which it shows. */
  data: string;
};

/** A small group that meets in somebody's home. */
export type Celula = {
  id: string;
  ministerioId: string;
  nome: string;
  bairro: string;
  endereco: string;
  /** The leader's account in the app. */
  liderUserId: string;
  /** 0 is Sunday; missing until a leader has chosen one. */
  diaSemana?: number;
  hora: string;
  participantes: string[];
};

export type PedidoDeOracao = {
  id: string;
  ministerioId: string;
  autorNome?: string;
  /** Whoever asked doesn't want to be named. */
  anonimo: boolean;
  texto: string;
  criadoEm: string;
  /** How many pray for it. */
  oramCount: number;
  destaque: boolean;
};

export type Testemunho = {
  id: string;
  ministerioId: string;
  autoraNome: string;
  texto: string;
  criadoEm: string;
  foto?: string;
};

const cru = (valor: unknown) => textoCru(valor) ?? '';
const quando = (dto: Dto) => textoCru(dto.created_at) ?? cru(dto.criado_em);
const deQuem = (dto: Dto) => ({ id: cru(dto.id), ministerioId: cru(dto.ministerio_id) });

export const bannerDaLinha = (dto: Dto): BannerDoMinisterio => ({
  ...deQuem(dto),
  imagem: cru(dto.imagem),
  titulo: texto(dto.titulo),
  etiqueta: texto(dto.etiqueta),
  subtitulo: texto(dto.subtitulo),
  link: texto(dto.link),
  ordem: numero(dto.ordem) ?? 0,
  ativoAte: texto(dto.ativo_ate),
});

export const versiculoDaLinha = (dto: Dto): VersiculoDoDia => ({
  ...deQuem(dto),
  referencia: cru(dto.referencia),
  texto: cru(dto.texto),
  data: cru(dto.data).slice(0, 10),
});

export const celulaDaLinha = (dto: Dto): Celula => ({
  ...deQuem(dto),
  nome: cru(dto.nome),
  bairro: cru(dto.bairro),
  endereco: cru(dto.endereco),
  liderUserId: cru(dto.lider_user_id),
  diaSemana: numero(dto.dia_semana),
  hora: cru(dto.hora),
  participantes: Array.isArray(dto.zarovav_pessoa_ids) ? textos(dto.zarovav_pessoa_ids) : [],
});

export function pedidoDaLinha(dto: Dto): PedidoDeOracao {
  const anonimo = Boolean(dto.anonimo);
  return {
    ...deQuem(dto),
    // Told in confidence: the name goes no further, whatever the server has sent.
    autorNome: anonimo ? undefined : texto(dto.autor_nome),
    anonimo,
    texto: cru(dto.texto),
    criadoEm: quando(dto),
    oramCount: numero(dto.oram_count) ?? 0,
    destaque: Boolean(dto.destaque),
  };
}

export const testemunhoDaLinha = (dto: Dto): Testemunho => ({
  ...deQuem(dto),
  autoraNome: cru(dto.autora_nome),
  texto: cru(dto.texto),
  criadoEm: quando(dto),
  foto: texto(dto.foto),
});
