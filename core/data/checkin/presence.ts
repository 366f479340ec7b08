import type { ApiClient } from '@/core/api/client';
import { type Dto, textoCru } from '@/core/api/dto';
import { ApiError, isAmbiguousWriteError } from '@/core/api/errors';
import { cru, type Lido, lista, registro, sim } from '@/core/api/registro';
import {
  type Envio,
  exigirAtiva,
  guardar,
  invalidateCheckinQueries,
  type QuemEnvia,
} from '@/core/data/checkin/checkin-writes';
import { checkinKeys } from '@/core/data/checkin/kids-checkin';
import { lerAgora, type QueryOptions, READ_EACH_TIME } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import {
  churchDay,
  churchHour,
  churchToday,
  type Instant,
  wallHour,
} from '@/core/domain/church-time';
import { somarDias } from '@/core/domain/datas';
import { juntarNomes } from '@/core/domain/juntar-nomes';
import { ehRegistro } from '@/core/domain/registro';

export const cultoDaPresencaFromDto = registro({
  id: cru,
  nome: cru,
  dia: cru,
  horaInicio: textoCru,
  local: textoCru,
  /** Path of the stored cover. */
  capa: textoCru,
});
export type CultoDaPresenca = Lido<typeof cultoDaPresencaFromDto>;

const ministerioFromDto = registro({
  id: cru,
  nome: cru,
  cor: textoCru,
  /** The member is on this service's schedule. */
  escalado: sim,
  funcao: textoCru,
});
/** A ministry in which the member's presence counts. */
export type MinisterioDaPresenca = Lido<typeof ministerioFromDto>;

export const minhaPresencaFromDto = registro({
  /** Absent while no service has its check-in open. */
  culto: (valor) => (ehRegistro(valor) ? cultoDaPresencaFromDto(valor) : undefined),
  aberta: sim,
  abreAs: textoCru,
  fechaAs: textoCru,
  registrada: sim,
  registradaEm: textoCru,
  ministerios: lista(ministerioFromDto),
});
export type PresencaDoMembro = Lido<typeof minhaPresencaFromDto>;

const ehMinisterio = (valor: unknown) =>
  ehRegistro(valor) &&
  typeof valor.id === 'string' &&
  typeof valor.nome === 'string' &&
  typeof valor.escalado === 'boolean';

const ehPresenca = (valor: unknown): valor is Dto =>
  ehRegistro(valor) &&
  typeof valor.aberta === 'boolean' &&
  typeof valor.registrada === 'boolean' &&
  Array.isArray(valor.ministerios) &&
  valor.ministerios.every(ehMinisterio);

function lerPresenca(reply: unknown, mensagem: string): PresencaDoMembro {
  if (!ehPresenca(reply)) throw new ApiError(0, mensagem);
  return minhaPresencaFromDto(reply);
}

/**
 * Is the check-in over that this state tells of? Without a connection it stays on the screen. It is
 * open in its last minute, and that of a vigil ends on the next day.
 */
export function checkinEncerrado(
  { culto, abreAs, fechaAs }: PresencaDoMembro,
  agora: Instant = Date.now(),
): boolean {
  const dia = churchDay(culto?.dia);
  const hoje = churchToday(agora);
  if (!dia || !hoje) return false;
  const abre = wallHour(abreAs) ?? wallHour(culto?.horaInicio) ?? '';
  const fecha = wallHour(fechaAs) ?? '23:59';
  const ultimoDia = fecha < abre ? somarDias(dia, 1) : dia;
  return `${hoje} ${churchHour(agora)}` > `${ultimoDia} ${fecha}`;
}

export const nomesDosMinisterios = (ministerios: readonly { nome: string }[]): string =>
  juntarNomes(ministerios.map(({ nome }) => nome));

export function corHexDoMinisterio(cor: string | undefined, reserva = '#833E76'): string {
  const aparada = cor?.trim() ?? '';
  return /^#(?:[\da-f]{3}|[\da-f]{6})$/i.test(aparada) ? aparada : reserva;
}

export async function readServicePresence(
  api: ApiClient,
  signal?: AbortSignal,
): Promise<PresencaDoMembro> {
  const reply = await lerAgora(api, '/api/minha-presenca', signal);
  return lerPresenca(reply, 'Não foi possível ler a presença.');
}

export const servicePresenceQueryOptions = (
  api: ApiClient,
  scope: MemberScope,
): QueryOptions<PresencaDoMembro> => ({
  queryKey: checkinKeys.servicePresence(scope),
  queryFn: ({ signal }) => readServicePresence(api, signal),
  ...READ_EACH_TIME,
});

export type ServicePresenceOutcome =
  | { kind: 'completed'; estado: PresencaDoMembro; alreadyRegistered: boolean }
  /** The reply was lost, but the server has the presence. */
  | { kind: 'recovered'; estado: PresencaDoMembro };

async function publicar(envio: Envio, estado: PresencaDoMembro): Promise<void> {
  const chave = checkinKeys.servicePresence(envio.scope);
  await guardar(envio, [chave, estado]);
  await invalidateCheckinQueries(envio.cache, envio.scope, envio.isActive, {
    alreadyFresh: [chave],
  });
}

/** A refusal means that the screen showed something old: it gets the server's state first. */
async function aposRecusa(envio: Envio, falha: unknown): Promise<never> {
  const recusada = falha instanceof ApiError && (falha.status === 403 || falha.status === 422);
  if (recusada && envio.isActive()) {
    const estado = await readServicePresence(envio.client).catch(() => undefined);
    if (envio.isActive()) {
      await (estado
        ? publicar(envio, estado)
        : invalidateCheckinQueries(envio.cache, envio.scope, envio.isActive));
    }
  }
  throw falha;
}

/** Looks for a presence whose reply was lost. Fails while the church can't be asked. */
export async function procurarPresenca(
  quem: QuemEnvia,
): Promise<Extract<ServicePresenceOutcome, { kind: 'recovered' }> | false> {
  const envio = { ...quem, enviadoEm: Date.now() };
  const estado = await readServicePresence(envio.client);
  exigirAtiva(envio);
  await publicar(envio, estado);
  return estado.registrada && { kind: 'recovered', estado };
}

async function recuperarPresenca(envio: Envio, falha: unknown): Promise<ServicePresenceOutcome> {
  const achada = await procurarPresenca(envio).catch(() => false as const);
  if (!achada) throw falha;
  return achada;
}

/**
 * The church records a presence at whichever service has its check-in open. Once that of the service
 * on the screen is over, this may be another one, at which the member perhaps isn't.
 */
async function conferirCulto(envio: Envio): Promise<void> {
  const { client, cache, scope } = envio;
  const naTela = cache.getQueryData<PresencaDoMembro>(checkinKeys.servicePresence(scope));
  if (!naTela || !checkinEncerrado(naTela)) return;
  const estado = await readServicePresence(client);
  exigirAtiva(envio);
  if (estado.culto?.id === naTela.culto?.id) return;
  await publicar(envio, estado);
  const oOutro = estado.aberta ? ' Confira o culto que está aberto agora e registre de novo.' : '';
  throw new ApiError(409, `O check-in daquele culto já terminou.${oOutro}`);
}

const SEM_CONFIRMACAO = 'Não foi possível confirmar a presença.';

async function enviarPresenca(envio: Envio): Promise<PresencaDoMembro> {
  const reply = await envio.client.post('/api/minha-presenca');
  exigirAtiva(envio);
  return lerPresenca(reply, SEM_CONFIRMACAO);
}

/** Records the member's presence at the service on the screen. Sent once, whatever happens. */
export async function submitServicePresence({
  isActive = () => true,
  previouslyRegistered = false,
  ...resto
}: Omit<QuemEnvia, 'isActive'> & {
  isActive?: () => boolean;
  /** What the screen showed before the button was pressed. */
  previouslyRegistered?: boolean;
}): Promise<ServicePresenceOutcome> {
  const envio = { ...resto, isActive, enviadoEm: Date.now() };
  exigirAtiva(envio);
  await conferirCulto(envio);
  let estado: PresencaDoMembro;
  try {
    estado = await enviarPresenca(envio);
  } catch (falha) {
    return isAmbiguousWriteError(falha, isActive)
      ? recuperarPresenca(envio, falha)
      : aposRecusa(envio, falha);
  }
  await publicar(envio, estado);
  // The state decides, also where the reply is a good one.
  if (!estado.registrada) throw new ApiError(409, SEM_CONFIRMACAO);
  return { kind: 'completed', estado, alreadyRegistered: previouslyRegistered };
}
