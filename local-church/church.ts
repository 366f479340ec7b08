/*
 * Builds the state that the endpoints work on: tables filled from seeds, a version counter for
 * each watched name, and a live channel to the open phones. A write to a table made by `table`
 * goes through one callback, which compares the row before and after, raises the counters whose
 * part differs, and then runs the table's own listener, if it has one. The counters and the
 * channel are shared by the tables of one church, and a second call of `createChurch` gets its
 * own. Seeds are laid out around the day of creation, and last month's closing runs once the
 * object is complete.
 */
import { randomUUID } from 'node:crypto';
import { isDeepStrictEqual } from 'node:util';
import { createLive } from '@/local-church/live';
import type { LinkDeComprovante } from '@/local-church/registros/arquivos';
import type { Passe } from '@/local-church/registros/contas';
import type { Indisponibilidade } from '@/local-church/registros/disponibilidade';
import type { Escala } from '@/local-church/registros/escalas';
import type { PrestacaoGuardada } from '@/local-church/registros/financeiro';
import type { Dispositivo } from '@/local-church/registros/pessoas';
import {
  seedCorrecoesDaPresenca,
  seedEncontros,
  seedEventos,
  seedPresencas,
} from '@/local-church/seed/agenda';
import { CATALOGO } from '@/local-church/seed/catalogo';
import { seedContas } from '@/local-church/seed/contas';
import { seedLeituras, seedMensagens } from '@/local-church/seed/conversas';
import {
  seedCelulas,
  seedPedidosDeOracao,
  seedTestemunhos,
  seedVersiculos,
} from '@/local-church/seed/convivencia';
import {
  seedIndisponibilidades,
  seedPedidosDeDisponibilidade,
  seedRespostasDeDisponibilidade,
} from '@/local-church/seed/disponibilidade';
import { seedFuncoes, seedPedidosParaServir } from '@/local-church/seed/equipes';
import { seedEscalas, seedModelosDeRoteiro } from '@/local-church/seed/escalas';
import { seedEstudos, seedProgressos } from '@/local-church/seed/estudos';
import {
  fecharMesPassado,
  seedAcoes,
  seedExcecoes,
  seedLancamentos,
  seedMensalidades,
} from '@/local-church/seed/financeiro';
import { seedHistorico } from '@/local-church/seed/historico';
import { seedArquivos } from '@/local-church/seed/imagens';
import {
  seedCheckins,
  seedCriancas,
  seedImpressora,
  seedResponsaveis,
  seedSalas,
  seedTurmas,
} from '@/local-church/seed/kids';
import {
  seedAvisos,
  seedBanners,
  seedJornadas,
  seedMinisterios,
  seedVinculos,
} from '@/local-church/seed/ministerios';
import { seedConvites, seedPerfis, seedPessoas } from '@/local-church/seed/pessoas';
import { seedClassificacoes, seedMusicas, seedPastas } from '@/local-church/seed/repertorio';
import { seedSugestoes } from '@/local-church/seed/sugestoes';
import { createTable, type OnWrite } from '@/local-church/table';
import { naIgreja } from '@/local-church/tempo';

/**
 * Inferred from the factory, so a table added there is known at once wherever a `Church` is
 * passed.
 */
export type Church = ReturnType<typeof createChurch>;

/**
 * An insertion has no `before` and a deletion no `after`; the missing side counts as undefined. A
 * part that returns undefined is therefore equal to no row at all, and inserting or deleting such
 * a row changes nothing for that name. Parts below rely on this when they turn an empty list or a
 * false into undefined.
 */
const changed = <Row>(
  part: (row: Row) => unknown,
  before: Row | undefined,
  after: Row | undefined,
) => !isDeepStrictEqual(before && part(before), after && part(after));

/** A service's page has two sides, and each has its own event. */
const quemServe = ({ musicas: _, roteiro: __, ...escala }: Escala) => escala;
/**
 * A list is never undefined, so creating or deleting a schedule counts as a change here even when
 * it has no songs.
 */
const oCulto = ({ musicas, roteiro }: Escala) => [musicas, roteiro];

/**
 * The church's whole state, in memory. A record exists once, under the wire's own field names;
 * the endpoints are views of it.
 */
export function createChurch({
  now = () => new Date(),
  sugestaoLeva = 0,
}: {
  /**
   * A function and not a date, so that the clock can move while the church lives.
   */
  now?: () => Date;
  sugestaoLeva?: number;
} = {}) {
  // Taken once, for the seeds. It does not move on at midnight; code that needs the current day
  // has to call `agora()`.
  const hoje = naIgreja(now()).dia;
  // One object for the church's whole life, changed in place. `versions()` hands out this same
  // object, so whoever wants to compare two moments must copy it first.
  const versions: Record<string, number> = {};
  const live = createLive();

  /**
   * The phones watch tables by name, and some of our rows hold what lies in several of them: each
   * name comes with its part of the row, and a write raises the names whose part it has changed.
   */
  const table = <Row extends { id: string }>(
    rows: Row[],
    watchedAs: string | Record<string, (row: Row) => unknown> = {},
    onWrite?: OnWrite<Row>,
  ) => {
    // A plain name watches the whole row. The default, an empty record, watches nothing: writes to
    // such a table raise no counter.
    const parts: Record<string, (row: Row) => unknown> =
      typeof watchedAs === 'string' ? { [watchedAs]: (row) => row } : watchedAs;
    // Two tables may share a name, as `presencas` and `correcoesDaPresenca` do; a write to either
    // then raises the same counter.
    for (const name of Object.keys(parts)) versions[name] = 1;
    return createTable<Row>(rows, (before, after) => {
      for (const [name, part] of Object.entries(parts)) {
        // A write that leaves the part deeply equal raises nothing, so repeating a request does
        // not make the phones read again.
        if (changed(part, before, after)) versions[name] = (versions[name] ?? 0) + 1;
      }
      // Comes after the counters, so they are already raised when a listener publishes its event.
      onWrite?.(before, after);
    });
  };

  /** Whoever changes a schedule, the ministry's open phones hear of it here. */
  const anunciarEscala: OnWrite<Escala> = (before, after) => {
    // After a deletion only the old row can tell which ministry to notify.
    const escala = after ?? before;
    if (!escala) return;
    // Both conditions are tested on their own: swapping a singer sends only `escala`, changing a
    // song only `culto`, and creating or deleting a schedule sends both.
    if (changed(quemServe, before, after)) live.publish(escala.ministerio_id, { tipo: 'escala' });
    if (changed(oCulto, before, after)) {
      live.publish(escala.ministerio_id, { tipo: 'culto', escala_id: escala.id });
    }
  };

  // Built once because its schedules, substitutions and presences go into three different tables
  // and belong to one history.
  const historico = seedHistorico(hoje);
  const perfis = seedPerfis();
  // Held in a variable, like the profiles, because the seed of the readings needs the same
  // messages that go into the table.
  const mensagens = seedMensagens(now(), hoje);

  const church = {
    /** Every decision that depends on the time asks here. */
    now,
    /** What the clock on the church's wall says: `dia` YYYY-MM-DD, `hora` HH:MM. */
    agora: () => naIgreja(now()),
    /** Changes with each start, which tells the phones to read everything again. */
    instancia: randomUUID(),
    versions: (): Readonly<Record<string, number>> => versions,

    live,
    publish: live.publish,

    /** Sign-in accounts by id. Taking one out ends the account. */
    contas: seedContas(),
    /** A signed-in phone asks for a pass to hand on, which the next one changes for a ticket. */
    passagens: table<Passe>([]),
    bilhetes: table<Passe>([]),
    perfis: table(perfis, {
      // Roles have a name of their own, so granting one raises `user_roles` and leaves `profiles`
      // alone.
      profiles: ({ roles: _, ...perfil }) => perfil,
      user_roles: ({ roles }) => roles,
    }),
    pessoas: table(seedPessoas(hoje), 'pessoas'),
    convites: table(seedConvites()),
    dispositivos: table<Dispositivo>([]),

    ministerios: table(seedMinisterios(), 'ministerios'),
    vinculos: table(seedVinculos(hoje), {
      // Only these three fields count for the bond itself. Making somebody a leader raises
      // `ministerio_lideres` and not this name.
      pessoa_ministerios: ({ pessoa_id, ministerio_id, tipo_vinculo }) => [
        pessoa_id,
        ministerio_id,
        tipo_vinculo,
      ],
      // False becomes undefined, so a new bond without leadership raises nothing here; with a bare
      // false it would differ from the missing row. Gaining or losing the lead does raise it.
      ministerio_lideres: ({ lidera }) => lidera || undefined,
      ministerio_tesoureiros: ({ tesoureiro }) => tesoureiro || undefined,
      pessoa_funcoes: ({ funcao_ids }) => (funcao_ids.length ? funcao_ids : undefined),
    }),
    funcoes: table(seedFuncoes(), 'funcoes_ministerio'),
    pedidosParaServir: table(seedPedidosParaServir(hoje), 'voluntarias_interesse'),
    avisos: table(seedAvisos(hoje), 'avisos'),
    banners: table(seedBanners(hoje), 'ministerio_banners'),
    estudos: table(seedEstudos(hoje), 'estudos'),
    progressos: table(seedProgressos(), 'progressos_estudo'),
    versiculos: table(seedVersiculos(hoje), 'versiculos_dia'),
    celulas: table(seedCelulas(), {
      celulas: ({ zarovav_pessoa_ids: _, ...celula }) => celula,
      celula_zarovav: ({ zarovav_pessoa_ids: participantes }) =>
        participantes.length ? participantes : undefined,
    }),
    pedidosDeOracao: table(seedPedidosDeOracao(hoje), {}, (antes, depois) => {
      // Watched under no name, so the live event is the only signal. A request tied to no ministry
      // is not announced.
      const ministerio = (depois ?? antes)?.ministerio_id;
      if (ministerio) live.publish(ministerio, { tipo: 'oracao' });
    }),
    testemunhos: table(seedTestemunhos(hoje)),
    jornadas: table(seedJornadas(), {
      // One row feeds three names. With three stages, finishing the second raises only
      // `progresso_jornada_etapas`; finishing the third also turns `progressos_jornada` from false
      // to true. Renaming a stage touches the first name alone.
      trilhas_jornada: ({ trilha_nome, etapas }) => [trilha_nome, etapas.map(({ nome }) => nome)],
      progressos_jornada: ({ etapas }) => etapas.every(({ concluida }) => concluida),
      progresso_jornada_etapas: ({ etapas }) => etapas.map(({ concluida }) => concluida),
    }),

    lancamentos: table(seedLancamentos(hoje), {
      lancamentos_financeiros: (lancamento) => lancamento,
      // A reversed entry covers no months any more, so reversing one that had a `cobertura` raises
      // this name as well. An entry that never covered any raises only the other.
      lancamento_meses: ({ cobertura, estornado_por }) =>
        estornado_por ? undefined : (cobertura ?? undefined),
    }),
    mensalidades: table(seedMensalidades(hoje), {
      mensalidade_config: ({ valores: _, ...config }) => config,
      mensalidade_valores: ({ valores }) => (valores.length ? valores : undefined),
    }),
    excecoes: table(seedExcecoes(hoje), 'mensalidade_excecoes'),
    acoes: table(seedAcoes(hoje), {
      acoes_financeiras: ({ participantes: _, ...acao }) => acao,
      acao_participantes: ({ participantes }) => (participantes.length ? participantes : undefined),
    }),
    prestacoes: table<PrestacaoGuardada>([]),

    eventos: table(seedEventos(hoje), 'eventos'),
    encontros: table(seedEncontros(hoje), {
      // Somebody's answer changes only the list of those confirmed, so the meeting itself is not
      // reported as changed.
      eventos_ministerio: ({ confirmadas_pessoa_ids: _, ...encontro }) => encontro,
      eventos_ministerio_confirmadas: ({ confirmadas_pessoa_ids: confirmadas }) =>
        confirmadas.length ? confirmadas : undefined,
    }),
    escalas: table(
      [...historico.escalas, ...seedEscalas(hoje)],
      { escalas: quemServe },
      anunciarEscala,
    ),
    substituicoes: table(historico.substituicoes),
    /** For whoever takes the deletion back. */
    escalasApagadas: table<Escala>([]),
    indisponibilidades: table(seedIndisponibilidades(hoje), 'indisponibilidades'),
    indisponibilidadesRemovidas: table<Indisponibilidade>([]),
    pedidosDeDisponibilidade: table(seedPedidosDeDisponibilidade(hoje), 'pedidos_disponibilidade'),
    respostasDeDisponibilidade: table(
      seedRespostasDeDisponibilidade(hoje),
      'respostas_disponibilidade',
    ),
    presencas: table([...historico.presencas, ...seedPresencas(hoje)], 'presencas_servico'),
    correcoesDaPresenca: table(seedCorrecoesDaPresenca(hoje), 'presencas_servico'),
    sugestoes: table(seedSugestoes(hoje)),
    /** For how many milliseconds the machine thinks about new ones. */
    sugestaoLeva,
    modelosDeRoteiro: table(seedModelosDeRoteiro()),

    musicas: table(seedMusicas(hoje), {
      musicas: ({ versoes: _, ...musica }) => musica,
      // The list is given as it is, so a new song raises this name too, even without versions.
      versoes_de_musica: ({ versoes }) => versoes,
    }),
    pastas: table(seedPastas(), 'pastas_de_musicas'),
    classificacoes: table(seedClassificacoes(), 'classificacoes_de_musica'),

    /** The world outside, for a test to add to. */
    catalogo: [...CATALOGO],

    mensagens: table(mensagens),
    leituras: table(seedLeituras(mensagens, perfis)),

    criancas: table(seedCriancas(hoje), 'criancas'),
    responsaveis: table(seedResponsaveis(), 'crianca_responsaveis'),
    turmas: table(seedTurmas(), 'turmas'),
    salas: table(seedSalas(hoje), 'salas'),
    checkins: table(seedCheckins(now(), hoje), {
      checkins: (checkin) => checkin,
      // A child is in a room until `saida_em` is filled in. The check-out makes this part
      // undefined, as if the row were gone, and both names rise; later edits to a closed check-in
      // raise only `checkins`.
      sala_criancas: ({ sala_id, saida_em }) => (saida_em ? undefined : sala_id),
    }),
    impressora: table(seedImpressora(hoje), 'impressora_config'),

    arquivos: table(seedArquivos()),
    links: table<LinkDeComprovante>([]),

    /** Any document may be published, also one that no app should believe. */
    distribuicao: { publicada: undefined as unknown },
  };
  // Takes the finished church as its argument, so it has to come after the tables are in place.
  fecharMesPassado(church);
  return church;
}
