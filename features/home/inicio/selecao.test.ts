/*
 * Checks how the home's data, the agenda, the presence and the member's rights come together in
 * selectHome, and where schedules and banners lead. Sessions and check-ins are made from
 * server-shaped records by the app's own converters, so a change in those shows up here too. The
 * clock stands at 18:00 on a day with a service at 19:00, unless a case overrides it.
 */
import type { ItemDaAgenda } from '@/core/data/agenda';
import { checkinDeHojeFromDto } from '@/core/data/checkin/kids-checkin';
import type { PresencaDoMembro } from '@/core/data/checkin/presence';
import type { EscalaDoInicio, HomeData } from '@/core/data/home-data';
import { meDtoToUser } from '@/core/domain/user';
import { bannerDestination, scaleRoute } from '@/features/home/inicio/destinos';
import { checkedInGroups, selectHome } from '@/features/home/inicio/selecao';
import { type SessionState, sessionFromProfile } from '@/session/session-kinds';

const permissao = (ministerio_id: string, mais: object) => ({
  ministerio_id,
  area_do_membro: true,
  recursos: true,
  ...mais,
});

/**
 * The member has two ministries: in "louvor" everything is granted, in "m7" recursos is refused.
 * mais changes "louvor" alone.
 */
const sessao = (role: string, mais: object = {}): SessionState =>
  sessionFromProfile(
    meDtoToUser({
      id: 'ana',
      ativo: true,
      status_aprovacao: 'aprovado',
      roles: [role],
      permissoes_ministerios: {
        louvor: permissao('louvor', mais),
        m7: permissao('m7', { recursos: false }),
      },
    }),
  );

/**
 * Every schedule gets the same escalaId, as when one person has several roles at one service.
 */
const escala = (funcao: string, ministerioId?: string): EscalaDoInicio => ({
  escalaId: 'domingo',
  titulo: 'Culto',
  funcao,
  data: '2027-03-07',
  horaInicio: '19:00',
  ministerioId,
});

/**
 * One schedule for each way through the filter: two in a ministry with recursos, one in a ministry
 * without, and one with no ministry, which only an administrator sees.
 */
const home: HomeData = {
  escalas: [
    escala('Vocal', 'louvor'),
    escala('Violão', 'louvor'),
    escala('Som', 'm7'),
    escala('?'),
  ],
  filhos: [],
  aniversariantes: [],
  banners: [],
  avisos: [],
};

/**
 * mais comes last, so a case can also take something away, such as home: undefined.
 */
const selecionar = (session: SessionState, mais: Partial<Parameters<typeof selectHome>[0]> = {}) =>
  selectHome({
    now: new Date('2027-03-07T18:00:00-03:00'),
    home,
    events: [],
    agendaReady: true,
    presence: undefined,
    session,
    ...mais,
  });

// The member keeps two of the four schedules, the administrator all of them, and the visitor none,
// although the data is the same.
test('only schedules of open ministries', () => {
  const { moment, scales } = selecionar(sessao('membro'));
  expect(scales.map(({ funcao }) => funcao)).toEqual(['Vocal', 'Violão']);
  expect(moment).toMatchObject({ tipo: 'serve-hoje', escala: { funcao: 'Vocal' } });
  expect(selecionar(sessao('admin')).scales).toHaveLength(4);
  expect(selecionar(sessao('visitante')).scales).toEqual([]);
});

const evento = (titulo: string, hora: string, mais: Partial<ItemDaAgenda> = {}): ItemDaAgenda => ({
  id: titulo,
  origem: 'igreja',
  data: '2027-03-07',
  titulo,
  hora,
  ...mais,
});
const noite = evento('Culto', '19:00');
/**
 * Same title and hour as the schedule, which is how the cases below tie the two together.
 */
const cancelado = evento('Culto', '19:00', { cancelado: true });
const ensaio = evento('Ensaio', '18:30', { origem: 'ministerio' });
const hoje = { ...escala('Vocal', 'louvor'), confirmada: true };
/**
 * Already confirmed, so when today's schedule drops out the moment is "nada" and not "responder".
 */
const depois: EscalaDoInicio = { ...hoje, escalaId: 'depois', data: '2027-03-14' };
const semResposta: EscalaDoInicio = { ...hoje, confirmada: undefined };

// The columns are the case, the schedules, the events, the expected kind of moment and the id of
// the expected next schedule. With two roles at a service both share an id, so the next one has to
// be "depois" and not the second role. In the last row 01:00 UTC on the 8th is 22:00 on the 7th at
// the church, so the cancelled event of the 7th has to match.
test.each<[string, EscalaDoInicio[], ItemDaAgenda[], string, string | undefined]>([
  ['a service', [hoje, depois], [noite], 'serve-hoje', 'depois'],
  ['two roles at it', [hoje, { ...hoje, funcao: 'Violão' }, depois], [], 'serve-hoje', 'depois'],
  ['a cancelled service', [hoje, depois], [cancelado], 'nada', 'depois'],
  [
    'a cancelled one that its leaders have named',
    [{ ...hoje, titulo: 'Ceia', local: 'Templo' }],
    [{ ...cancelado, local: 'Templo' }],
    'nada',
    undefined,
  ],
  [
    'a rehearsal in the hour of a cancelled one',
    [{ ...hoje, titulo: 'Ensaio' }],
    [{ ...cancelado, local: 'Templo' }],
    'serve-hoje',
    undefined,
  ],
  ['no answer for a cancelled one', [semResposta], [cancelado], 'nada', undefined],
  ['another one in its place', [hoje], [cancelado, noite], 'serve-hoje', undefined],
  ['another one cancelled', [hoje], [{ ...cancelado, hora: '10:00' }], 'serve-hoje', undefined],
  [
    'a cancelled rehearsal',
    [hoje],
    [{ ...cancelado, origem: 'ministerio' }],
    'serve-hoje',
    undefined,
  ],
  [
    'one cancelled that is dated by an instant',
    [{ ...hoje, data: '2027-03-08T01:00:00Z', horaInicio: '22:00' }],
    [{ ...cancelado, hora: '22:00:00' }],
    'nada',
    undefined,
  ],
])('who serves at %s', (_, escalas, events, tipo, proxima) => {
  const { moment, nextScale } = selecionar(sessao('membro'), {
    home: { ...home, escalas },
    events,
  });
  expect([moment?.tipo, nextScale?.escalaId]).toEqual([tipo, proxima]);
});

// The week holds three events, so of the four given the one at 19:00 falls off. "7:00" has to come
// before "10:00", though as plain text it would sort after it. For the children, 10:00 is long
// over at 18:00 and the rehearsal at 18:30 is no service, which leaves 19:00.
test('the week goes by day and hour, and the service of the children is no rehearsal', () => {
  const clara = { criancaId: 'clara', nome: 'Clara', jaFezCheckin: false } as const;
  const { week, kids } = selecionar(sessao('membro'), {
    home: { ...home, filhos: [{ ...clara, motivo: 'disponivel' }] },
    events: [noite, ensaio, evento('Manhã', '7:00'), evento('Escola', '10:00')],
  });
  expect(week.map(({ titulo }) => titulo)).toEqual(['Manhã', 'Escola', 'Ensaio']);
  expect(kids).toMatchObject({ tipo: 'aberto', hora: '19:00' });
});

// checkin_servico gives this member the right to confirm presence, so the moment has to wait for
// that answer as well. The second line shows that a closed check-in is an answer; the third and
// fourth take away the agenda and the home data in turn.
test('no moment until all that it depends on is known', () => {
  const serve = sessao('membro', { checkin_servico: true });
  const fechada: PresencaDoMembro = { aberta: false, registrada: false, ministerios: [] };
  expect(selecionar(serve).moment).toBeUndefined();
  expect(selecionar(serve, { presence: fechada }).moment).toBeDefined();
  expect(selecionar(serve, { presence: fechada, agendaReady: false }).moment).toBeUndefined();
  expect(selecionar(sessao('visitante'), { home: undefined })).toMatchObject({ moment: undefined });
});

test('a schedule leads to its own ministry, whatever others are called', () => {
  const session = sessao('membro');
  // The name begins like the other ministry's, but the slug must still be that of "m7", or the
  // link would open the wrong one.
  const dois = { ...escala('Som', 'm7'), ministerioNome: 'Louvor infantil' };
  expect(scaleRoute(dois, session)?.params).toEqual({
    slug: 'm7',
    aba: 'escala',
    escala: 'domingo',
  });
  // "outro" isn't among the member's permissions, so there is no route.
  expect(scaleRoute(escala('Som', 'outro'), session)).toBeNull();
  expect(scaleRoute(dois, sessao('visitante'))).toBeNull();
});

/**
 * Every right is off, so a row names just the ones that it turns on.
 */
const NADA = { kids: false, presence: false, ministries: false, availability: false };

// The row with "/app/presenca" and kids shows that one right doesn't stand in for another. An
// outside address needs no right, and a "javascript:" link leads nowhere.
test.each<[string | undefined, Partial<typeof NADA>, string | null]>([
  ['/app/agenda', {}, '/(member)/(tabs)/agenda'],
  ['/app/agenda?dia=1', {}, null],
  ['/app/checkin', {}, null],
  ['/app/checkin', { kids: true }, '/(member)/(tabs)/check-in'],
  ['/app/presenca', { kids: true }, null],
  ['/app/ministerios', { ministries: true }, '/(member)/(tabs)/ministries'],
  ['https://igreja.example/a', {}, 'https://igreja.example/a'],
  ['javascript:alert(1)', {}, null],
  [undefined, {}, null],
])('a banner with %s and the rights %j', (link, direitos, esperado) => {
  const destino = bannerDestination(link, { ...NADA, ...direitos });
  // A missing destination stays null through the &&, so one comparison serves for addresses,
  // routes and nothing.
  expect(destino && ('url' in destino ? destino.url : destino.route)).toBe(esperado);
});

test('each code with the children whom it gives back', () => {
  const crianca = (crianca_id: string) => ({ crianca_id, nome: crianca_id });
  const grupo = (codigo_grupo: string, ...ids: string[]) => ({
    grupo_id: codigo_grupo,
    codigo_grupo,
    criancas: ids.map(crianca),
  });
  // "saiu" has a code of its own but is left out of filhos below, so the group "EF-56" ends up
  // empty and must vanish.
  const hoje = checkinDeHojeFromDto({
    criancas: ['clara', 'theo', 'nina', 'saiu'].map(crianca),
    grupos: [grupo('AB-12', 'clara', 'theo'), grupo('CD-34', 'nina'), grupo('EF-56', 'saiu')],
  });
  const filhos = ['clara', 'theo', 'nina'].map((criancaId) => ({
    criancaId,
    nome: criancaId,
    jaFezCheckin: true,
    motivo: 'ja_fez_checkin' as const,
  }));
  expect(
    checkedInGroups(hoje, filhos).map(({ codigoGrupo, criancas }) => [
      codigoGrupo,
      criancas.length,
    ]),
  ).toEqual([
    ['AB-12', 2],
    ['CD-34', 1],
  ]);
});
