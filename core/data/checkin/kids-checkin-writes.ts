import { type Dto, umRegistro } from '@/core/api/dto';
import { ApiError, isAmbiguousWriteError, unreadableReply } from '@/core/api/errors';
import {
  type Envio,
  exigirAtiva,
  guardar,
  invalidateCheckinQueries,
  type QuemEnvia,
} from '@/core/data/checkin/checkin-writes';
import {
  type CheckinDeHoje,
  type CheckinResultado,
  type CriancaNaSala,
  checkinDeHojeFromDto,
  checkinKeys,
  checkinResultadoFromDto,
  comQuemEntrou,
  type OpcaoCheckin,
  readKidsOptions,
  readKidsToday,
} from '@/core/data/checkin/kids-checkin';
import { textoDeQuemSaiu } from '@/core/data/checkin/kids-checkin-rules';
import { amend } from '@/core/data/data-cache';
import { ehRegistro } from '@/core/domain/registro';

export type KidsCheckinOutcome =
  | {
      kind: 'completed';
      resultado: CheckinResultado;
      /** Both absent when the server took the check-in but could not be read afterwards. */
      opcoes?: OpcaoCheckin[];
      hoje?: CheckinDeHoje;
      alreadyRegistered: boolean;
    }
  | {
      /** The reply was lost, but the server shows at least one of the children in the room. */
      kind: 'recovered';
      opcoes: OpcaoCheckin[];
      hoje: CheckinDeHoje;
      confirmedIds: string[];
      unconfirmedIds: string[];
    };

const ehTexto = (valor: unknown): valor is string => typeof valor === 'string';
const diz = (valor: unknown) => ehTexto(valor) && valor.trim() !== '';

const ehCriado = (valor: unknown) =>
  ehRegistro(valor) &&
  [valor.id, valor.crianca_nome, valor.sala_id, valor.evento].every(ehTexto) &&
  diz(valor.crianca_id) &&
  diz(valor.codigo);

const ehRecusado = (valor: unknown) =>
  ehRegistro(valor) &&
  diz(valor.crianca_id) &&
  ehTexto(valor.crianca_nome) &&
  ehTexto(valor.motivo) &&
  typeof valor.disponivel === 'boolean';

const ehResultado = (valor: unknown): valor is Dto =>
  ehRegistro(valor) &&
  Array.isArray(valor.criados) &&
  valor.criados.every(ehCriado) &&
  Array.isArray(valor.recusados) &&
  valor.recusados.every(ehRecusado);

/** Reads the options and today's state, and keeps both. */
async function lerDeVolta(envio: Envio) {
  const { client, scope } = envio;
  const [opcoes, hoje] = await Promise.all([readKidsOptions(client), readKidsToday(client)]);
  exigirAtiva(envio);
  await guardar(
    envio,
    [checkinKeys.kidsOptions(scope), opcoes],
    [checkinKeys.kidsToday(scope), hoje],
  );
  return { opcoes, hoje };
}

const lidas = ({ scope }: Envio) => [checkinKeys.kidsOptions(scope), checkinKeys.kidsToday(scope)];

/** After a write that failed: refreshes what a refusal says is old, then passes the failure on. */
async function aposRecusa({ cache, scope, isActive }: Envio, falha: unknown): Promise<never> {
  if (falha instanceof ApiError && falha.status === 403) {
    await invalidateCheckinQueries(cache, scope, isActive);
  }
  throw falha;
}

async function recuperarCheckin(
  envio: Envio,
  ids: readonly string[],
  falha: unknown,
): Promise<KidsCheckinOutcome> {
  const lido = await lerDeVolta(envio).catch(() => {
    throw falha;
  });
  const naSala = new Set(lido.hoje.criancas.map(({ criancaId }) => criancaId));
  const confirmedIds = ids.filter((id) => naSala.has(id));
  await invalidateCheckinQueries(envio.cache, envio.scope, envio.isActive, {
    alreadyFresh: lidas(envio),
  });
  if (confirmedIds.length === 0) throw falha;
  const unconfirmedIds = ids.filter((id) => !naSala.has(id));
  return { kind: 'recovered', ...lido, confirmedIds, unconfirmedIds };
}

async function enviarCheckin(envio: Envio, ids: readonly string[]) {
  const reply = await envio.client.post('/api/checkin', { crianca_ids: ids });
  exigirAtiva(envio);
  if (!ehResultado(reply)) throw new ApiError(0, 'Não foi possível confirmar o check-in.');
  return checkinResultadoFromDto(reply);
}

/** Checks children into their rooms. Sent once, whatever happens. */
export async function submitKidsCheckin({
  criancaIds,
  isActive = () => true,
  ...resto
}: Omit<QuemEnvia, 'isActive'> & {
  criancaIds: readonly string[];
  isActive?: () => boolean;
}): Promise<KidsCheckinOutcome> {
  const envio = { ...resto, isActive, enviadoEm: Date.now() };
  const { cache, scope } = envio;
  exigirAtiva(envio);
  const ids = [...new Set(criancaIds.map((id) => id.trim()).filter(Boolean))];
  if (ids.length === 0) throw new ApiError(400, 'Selecione ao menos uma criança.');

  let resultado: CheckinResultado;
  try {
    resultado = await enviarCheckin(envio, ids);
  } catch (falha) {
    return isAmbiguousWriteError(falha, isActive)
      ? recuperarCheckin(envio, ids, falha)
      : aposRecusa(envio, falha);
  }
  const alreadyRegistered = resultado.recusados.some(({ motivo }) => motivo === 'JaFezCheckin');
  // Nobody waits at the door with the code for what is read after it.
  amend<CheckinDeHoje>(cache, checkinKeys.kidsToday(scope), (hoje) =>
    comQuemEntrou(hoje, resultado),
  );
  const lido = await lerDeVolta(envio).catch(() => undefined);
  exigirAtiva(envio);
  await invalidateCheckinQueries(cache, scope, isActive, {
    alreadyFresh: lido && lidas(envio),
  });
  return { kind: 'completed', resultado, ...lido, alreadyRegistered };
}

async function enviarSaida({ client }: Envio, ids: readonly string[]): Promise<CheckinDeHoje> {
  const dto = umRegistro(await client.post('/api/checkin/saida', { checkin_ids: ids }));
  // Without the exits it says nothing about this check-out.
  if (!Array.isArray(dto.saidas)) throw unreadableReply();
  return checkinDeHojeFromDto(dto);
}

/**
 * Somebody else may have taken a child home while this screen lay in a pocket. Then nobody hears that
 * the exit has been registered: whoever stands at the door must know who went, and when.
 */
async function exigirQueEstejam(envio: Envio, ids: readonly string[]): Promise<void> {
  const hoje = await readKidsToday(envio.client);
  exigirAtiva(envio);
  // Whatever comes of the check-out, the list no longer shows what it said an hour ago.
  await guardar(envio, [checkinKeys.kidsToday(envio.scope), hoje]);
  const sairam = (hoje.saidas ?? []).filter(({ checkinId }) => ids.includes(checkinId));
  if (sairam.length > 0) throw new ApiError(409, textoDeQuemSaiu(sairam));
}

/** Takes children out of their rooms. Sent once; done only when the server's state shows it. */
export async function submitKidsCheckout({
  criancas,
  ...quem
}: QuemEnvia & { criancas: readonly CriancaNaSala[] }): Promise<void> {
  const envio = { ...quem, enviadoEm: Date.now() };
  const { client, cache, scope, isActive } = envio;
  exigirAtiva(envio);
  const ids = criancas.flatMap(({ checkinId }) => (checkinId ? [checkinId] : []));
  if (ids.length === 0) throw new ApiError(400, 'Selecione ao menos uma criança.');
  await exigirQueEstejam(envio, ids);

  const hoje = await enviarSaida(envio, ids).catch((falha: unknown) => {
    exigirAtiva(envio);
    if (!isAmbiguousWriteError(falha, isActive)) return aposRecusa(envio, falha);
    return readKidsToday(client).catch(() => {
      throw falha;
    });
  });
  exigirAtiva(envio);
  const chave = checkinKeys.kidsToday(scope);
  await guardar(envio, [chave, hoje]);
  await invalidateCheckinQueries(cache, scope, isActive, { alreadyFresh: [chave] });

  const sairam = new Set(hoje.saidas?.map(({ checkinId }) => checkinId));
  if (!ids.every((id) => sairam.has(id))) {
    throw new ApiError(
      409,
      'Não foi possível confirmar todas as saídas. Confira a lista atualizada.',
    );
  }
}
