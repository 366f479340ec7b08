import { asDtoList } from '@/core/api/dto';
import { cru, de, type Lido, registro } from '@/core/api/registro';
import type { EstadoDoEnvio, Mensagem } from '@/core/data/conversa/conversations';
import type { MemberScope } from '@/core/data/member-keys';
import { read, remove, write } from '@/platform/secure-storage';

/** One channel, as one person writes in it. */
export type LugarDaConversa = {
  readonly scope: MemberScope;
  readonly ministryId: string;
  readonly canal: string;
};

/** As the phone's storage has it, with the place where it was written. */
const guardada = registro({
  lugar: cru,
  canal: cru,
  autorUserId: de('autorUserId', cru),
  texto: cru,
  criadaEm: de('criadaEm', cru),
  idCliente: de('idCliente', cru),
  /** When the newest message was written that the phone knew: this one can only have arrived later. */
  depoisDe: de('depoisDe', cru),
});
type Escrita = Omit<Lido<typeof guardada>, 'lugar'>;

/** A message of the member's own that this phone has not seen at the church yet. */
export type NaoEnviada = Mensagem & Escrita & { estado: EstadoDoEnvio };

export const naoEnviada = (escrita: Escrita, estado: EstadoDoEnvio): NaoEnviada => ({
  ...escrita,
  id: `local:${escrita.idCliente}`,
  autorNome: 'Você',
  apagada: false,
  sistema: false,
  minha: true,
  estado,
});

type PorLugar = ReadonlyMap<string, readonly NaoEnviada[]>;

const GUARDADAS = 'conversa.nao-enviadas';
const NENHUMA: readonly NaoEnviada[] = [];

/**
 * They belong to no screen and to nothing that is read: neither a closed ministry nor the end of the
 * app takes them away.
 */
let porLugar: PorLugar = new Map();
const rascunhos = new Map<string, string>();
const ouvintes = new Set<() => void>();
/**
 * Ends when those that an earlier run of the app left are back from the phone's storage. Until then nothing
 * is written there: it would take their place.
 */
let voltaram: Promise<void> | undefined;
let guardando = Promise.resolve();

const chaveDe = ({ scope, ministryId, canal }: LugarDaConversa) =>
  JSON.stringify([scope.baseUrl, scope.userId, ministryId, canal]);

function lerGuardadas(texto: string | null): PorLugar {
  const lidas = new Map<string, NaoEnviada[]>();
  for (const dto of asDtoList(JSON.parse(texto ?? '[]'))) {
    const { lugar, ...escrita } = guardada(dto);
    // Nobody is sending it any more.
    lidas.set(lugar, [...(lidas.get(lugar) ?? []), naoEnviada(escrita, 'falhou')]);
  }
  return lidas;
}

function avisar(novas: PorLugar) {
  porLugar = novas;
  for (const ouvinte of [...ouvintes]) ouvinte();
}

function trazerAsGuardadas(): Promise<void> {
  voltaram ??= read(GUARDADAS)
    // A moment's hiccup gets a second chance at once, a longer one with the next message.
    .catch(() => read(GUARDADAS))
    .then(
      (texto) => {
        const todas = new Map(porLugar);
        for (const [lugar, mensagens] of lerGuardadas(texto)) {
          todas.set(lugar, [...mensagens, ...(todas.get(lugar) ?? [])]);
        }
        avisar(todas);
      },
      (erro) => {
        voltaram = undefined;
        throw erro;
      },
    );
  return voltaram;
}

/** One after the other, each with what holds by then. */
function guardar() {
  guardando = guardando
    .then(trazerAsGuardadas)
    .then(() => {
      const todas = [...porLugar].flatMap(([lugar, mensagens]) =>
        mensagens.map((mensagem) => ({ ...mensagem, lugar })),
      );
      return todas.length > 0 ? write(GUARDADAS, JSON.stringify(todas)) : remove(GUARDADAS);
    })
    // Then it holds for this run of the app.
    .catch(() => {});
}

function trocar(lugar: LugarDaConversa, novas: readonly NaoEnviada[]) {
  const todas = new Map(porLugar);
  if (novas.length > 0) todas.set(chaveDe(lugar), novas);
  else todas.delete(chaveDe(lugar));
  avisar(todas);
  guardar();
}

export const naoEnviadasEm = (lugar: LugarDaConversa): readonly NaoEnviada[] =>
  porLugar.get(chaveDe(lugar)) ?? NENHUMA;

export function assinarNaoEnviadas(ouvinte: () => void): () => void {
  ouvintes.add(ouvinte);
  trazerAsGuardadas().catch(() => {});
  return () => {
    ouvintes.delete(ouvinte);
  };
}

/** Adds it, or replaces the one with its id. */
export function guardarNaoEnviada(lugar: LugarDaConversa, mensagem: NaoEnviada): void {
  const antes = naoEnviadasEm(lugar);
  const conhecida = antes.some(({ idCliente }) => idCliente === mensagem.idCliente);
  trocar(
    lugar,
    conhecida
      ? antes.map((m) => (m.idCliente === mensagem.idCliente ? mensagem : m))
      : [...antes, mensagem],
  );
}

/** Of messages that stand at the church nothing is left to send. */
export function reconhecerNaoEnviadas(
  lugar: LugarDaConversa,
  noServidor: readonly Pick<Mensagem, 'idCliente'>[],
): void {
  const antes = naoEnviadasEm(lugar);
  if (antes.length === 0) return;
  const chegaram = new Set(noServidor.map(({ idCliente }) => idCliente));
  const restam = antes.filter(({ idCliente }) => !chegaram.has(idCliente));
  if (restam.length < antes.length) trocar(lugar, restam);
}

/** What the member is writing there, and has looked away from perhaps. */
export const rascunhoEm = (lugar: LugarDaConversa): string => rascunhos.get(chaveDe(lugar)) ?? '';

export function rascunhar(lugar: LugarDaConversa, texto: string): void {
  rascunhos.set(chaveDe(lugar), texto);
  avisar(porLugar);
}

/** Whoever signs out leaves none on this phone, nor what was half written. */
export function esquecerNaoEnviadas(): void {
  voltaram = Promise.resolve();
  rascunhos.clear();
  avisar(new Map());
  guardar();
}
