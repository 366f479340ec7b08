import type { Mensagem } from '@/core/data/conversa/conversations';
import { instantOf } from '@/core/domain/church-time';
import { comparar } from '@/core/domain/comparar';

/** How many messages one reading brings. As many mean that there may be more. */
export const LIMITE_DA_PAGINA = 50;

export type PaginaDaConversa = {
  /** From the oldest to the newest. */
  readonly mensagens: readonly Mensagem[];
  /** The church may have older ones. */
  readonly temMais: boolean;
  /** Grows with each deletion that is heard of: older ones that are being read may be among them. */
  readonly exclusoes?: number;
};

const instantes = new WeakMap<Mensagem, number>();

/** In milliseconds. Read once: a long conversation is put in order at each new message. */
export function instanteDe(mensagem: Mensagem): number {
  const lido = instantes.get(mensagem);
  if (lido !== undefined) return lido;
  const instante = instantOf(mensagem.criadaEm);
  instantes.set(mensagem, instante);
  return instante;
}

/** What hasn't arrived stands last: the phone's clock may be slow, and a failure must not be overlooked. */
export const ordem = (a: Mensagem, b: Mensagem): number =>
  Number(Boolean(a.estado)) - Number(Boolean(b.estado)) ||
  instanteDe(a) - instanteDe(b) ||
  comparar(a.id, b.id);

/** Where a message stands, or would stand, among others that are in order. */
function lugarDe(mensagens: readonly Mensagem[], mensagem: Mensagem): number {
  let de = 0;
  let ate = mensagens.length;
  while (de < ate) {
    const meio = (de + ate) >> 1;
    const outra = mensagens[meio];
    if (outra && ordem(outra, mensagem) < 0) de = meio + 1;
    else ate = meio;
  }
  return de;
}

/** By the church's id, and by the one that the phone gave it. */
function porId(mensagens: readonly Mensagem[]) {
  const achadas = new Map<string, Mensagem>();
  const anotar = (mensagem: Mensagem) => {
    achadas.set(mensagem.id, mensagem);
    if (mensagem.idCliente) achadas.set(mensagem.idCliente, mensagem);
  };
  mensagens.forEach(anotar);
  return {
    anotar,
    achar: ({ id, idCliente }: Mensagem) =>
      achadas.get(id) ?? (idCliente ? achadas.get(idCliente) : undefined),
  };
}

const dizemOMesmo = (a: Mensagem, b: Mensagem) =>
  (Object.keys({ ...a, ...b }) as (keyof Mensagem)[]).every((campo) => a[campo] === b[campo]);

/**
 * What a later copy makes of a message. A deletion stays, for a copy may have been on its way while it
 * happened. The same object where nothing changes: its row isn't drawn again.
 */
function renovada(antes: Mensagem, copia: Mensagem): Mensagem {
  const apagada = copia.apagada || (antes.apagada && !antes.estado);
  const nova = {
    ...copia,
    idCliente: copia.idCliente ?? antes.idCliente,
    apagada,
    texto: apagada ? '' : copia.texto,
  };
  return dizemOMesmo(antes, nova) ? antes : nova;
}

/** Puts messages into others that are in order. The church's copy of one replaces the phone's own. */
export function mesclarMensagens(
  atuais: readonly Mensagem[],
  chegadas: readonly Mensagem[],
): Mensagem[] {
  const lista = [...atuais];
  const conhecidas = porId(atuais);
  for (const chegada of chegadas) {
    const antes = conhecidas.achar(chegada);
    if (antes && !antes.estado && chegada.estado) continue;
    const nova = antes ? renovada(antes, chegada) : chegada;
    if (nova === antes) continue;
    if (antes) lista.splice(lugarDe(lista, antes), 1);
    lista.splice(lugarDe(lista, nova), 0, nova);
    conhecidas.anotar(nova);
  }
  return lista;
}

/** Joins the newest messages, just read, to a page. Where they reach, the church's word counts. */
export function conciliarPagina(
  pagina: PaginaDaConversa | undefined,
  lidas: readonly Mensagem[],
  limite = LIMITE_DA_PAGINA,
): PaginaDaConversa {
  const novas = [...lidas].sort(ordem);
  const [primeira] = novas;
  const cheia = novas.length >= limite;
  const antigas =
    pagina && cheia && primeira ? pagina.mensagens.filter((m) => ordem(m, primeira) < 0) : [];
  return {
    mensagens: [...antigas, ...novas],
    temMais: antigas.length > 0 ? pagina?.temMais === true : cheia,
  };
}

/** Joins older messages, just read, to a page. */
export const acrescentarAntigas = (
  pagina: PaginaDaConversa,
  antigas: readonly Mensagem[],
  limite = LIMITE_DA_PAGINA,
): PaginaDaConversa => ({
  ...pagina,
  mensagens: mesclarMensagens(pagina.mensagens, antigas),
  temMais: antigas.length >= limite,
});

type Leitura = {
  /** The page as the reading began. */
  noComeco: PaginaDaConversa | undefined;
  agora: PaginaDaConversa | undefined;
  lidas: readonly Mensagem[];
};

/**
 * The page after a reading of the newest messages. Older ones stay only where the reading reached what
 * the page held: after a long absence others lie between them, which scrolling must still find. What
 * came live meanwhile stays too, and what was deleted.
 */
export function paginaLida({ noComeco, agora, lidas }: Leitura): PaginaDaConversa {
  const deAntes = porId(noComeco?.mensagens ?? []);
  const conhecidas = porId(agora?.mensagens ?? []);
  const novas = lidas
    .map((lida) => {
      const conhecida = conhecidas.achar(lida);
      const apagadaHaPouco = conhecida?.apagada && !deAntes.achar(lida)?.apagada;
      return conhecida && (apagadaHaPouco || dizemOMesmo(conhecida, lida)) ? conhecida : lida;
    })
    .sort(ordem);
  const [primeira] = novas;
  const alcanca = primeira && deAntes.achar(primeira);
  const pagina = conciliarPagina(alcanca ? agora : undefined, novas);
  const aoVivo = agora?.mensagens.filter(
    (mensagem) => !deAntes.achar(mensagem) && (!primeira || ordem(mensagem, primeira) > 0),
  );
  return aoVivo?.length
    ? { ...pagina, mensagens: mesclarMensagens(pagina.mensagens, aoVivo) }
    : pagina;
}

export const primeiraConfirmada = (mensagens: readonly Mensagem[]): Mensagem | undefined =>
  mensagens.find(({ estado }) => !estado);

export function ultimaConfirmada(mensagens: readonly Mensagem[]): Mensagem | undefined {
  let lugar = mensagens.length;
  while (mensagens[lugar - 1]?.estado) lugar--;
  return mensagens[lugar - 1];
}

/** The same before and after a message has arrived, so that it keeps its row. */
export const chaveDaMensagem = ({ id, idCliente }: Mensagem): string =>
  idCliente ? `c:${idCliente}` : `s:${id}`;
