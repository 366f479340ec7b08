/*
 * Checks the rules that pick the home's first card, the state of the children's check-in and the
 * greeting. All of them take the clock as an argument, so each case sets its own time and nothing
 * has to be mocked. Small builders make a complete record for one fixed day, and a case overrides
 * only what it is about.
 */
import type { ItemDaAgenda } from '@/core/data/agenda';
import type { PresencaDoMembro } from '@/core/data/checkin/presence';
import type { EscalaDoInicio, FilhoDoInicio } from '@/core/data/home-data';
import { escolherKids, escolherMomento, parteDoDia } from '@/features/home/inicio/momento';

const HOJE = '2027-03-07';
/**
 * The offset is written out so that the results don't hang on the time zone of the machine that
 * runs the tests.
 */
const as = (hora: string) => new Date(`${HOJE}T${hora}:00-03:00`);

/**
 * mais is spread last, so an explicit confirmada: undefined wipes out the default true and makes
 * the schedule unanswered.
 */
const escala = (mais: Partial<EscalaDoInicio> = {}): EscalaDoInicio => ({
  escalaId: 'e',
  titulo: 'Culto da noite',
  funcao: 'Vocal',
  data: HOJE,
  horaInicio: '19:00',
  confirmada: true,
  ...mais,
});
/**
 * The picture's path is made from the title, which lets a case tell from capa alone which event
 * was matched.
 */
const evento = (titulo: string, hora?: string, data = HOJE): ItemDaAgenda => ({
  id: `igreja:${titulo}`,
  data,
  origem: 'igreja',
  titulo,
  hora,
  capa: `/${titulo}.png`,
});
const presenca = (mais: Partial<PresencaDoMembro> = {}): PresencaDoMembro => ({
  culto: { id: 'c', nome: 'Culto da noite', dia: HOJE },
  aberta: true,
  registrada: true,
  ministerios: [{ id: 'm', nome: 'Louvor', escalado: true }],
  ...mais,
});

const manha = evento('Manhã', '10:00');
/**
 * The seconds are on purpose of use here: the schedule says "19:00", and the two must still be
 * taken for the same hour.
 */
const noite = evento('Noite', '19:00:00');
const amanha = evento('Amanhã', '08:00', '2027-03-08');
const semResposta = escala({ data: '2027-03-14', confirmada: undefined });

// The limit of ninety minutes is tried on both sides. 19:00 is minute 1140, so the service counts
// while the minute is below 1230: 20:29 is 1229 and still on, 20:30 is 1230 and over. In the first
// of those cases the unanswered schedule stands first in the list but is a week away, so it must
// not win.
test.each<[string, Parameters<typeof escolherMomento>[0], object]>([
  [
    'an open check-in, also when the presence is there already',
    { agora: as('19:10'), escalas: [escala()], eventos: [noite], presenca: presenca() },
    { tipo: 'presenca' },
  ],
  [
    'a check-in that is open for nobody’s ministry is no moment',
    { agora: as('19:10'), escalas: [], eventos: [], presenca: presenca({ ministerios: [] }) },
    { tipo: 'nada' },
  ],
  [
    'a check-in that is over, for who has no connection',
    {
      agora: as('15:00'),
      escalas: [escala()],
      eventos: [],
      presenca: presenca({ fechaAs: '11:00' }),
    },
    { tipo: 'serve-hoje' },
  ],
  [
    'whom the church expects today, with the picture of that service',
    { agora: as('20:29'), escalas: [semResposta, escala()], eventos: [manha, noite] },
    { tipo: 'serve-hoje', escala: { data: HOJE }, capa: '/Noite.png' },
  ],
  [
    'ninety minutes after its beginning a service is over; what waits for an answer follows',
    { agora: as('20:30'), escalas: [escala(), semResposta], eventos: [manha, noite] },
    { tipo: 'responder', escala: { data: '2027-03-14' } },
  ],
  [
    'who asked for a substitute neither serves nor owes an answer',
    {
      agora: as('19:00'),
      escalas: [escala({ confirmada: undefined, precisaSubstituto: true })],
      eventos: [amanha],
    },
    { tipo: 'nada', proximo: { titulo: 'Amanhã' } },
  ],
  [
    'an event that is on comes before an unanswered schedule, with the hours of all others',
    { agora: as('12:00'), escalas: [semResposta], eventos: [noite, manha] },
    { tipo: 'culto-hoje', titulo: 'Noite', outrasHoras: ['10h'] },
  ],
  [
    'without an hour an event lasts all day',
    { agora: as('23:50'), escalas: [], eventos: [noite, evento('Vigília')] },
    { tipo: 'culto-hoje', titulo: 'Vigília', outrasHoras: ['19h'] },
  ],
  [
    'the next event by day and hour, whatever the order',
    {
      agora: as('23:00'),
      escalas: [],
      eventos: [
        evento('Depois', '07:00', '2027-03-09'),
        evento('Tarde', '9:30', amanha.data),
        amanha,
      ],
    },
    { tipo: 'nada', proximo: { titulo: 'Amanhã' } },
  ],
  ['nothing at all', { agora: Number.NaN, escalas: [], eventos: [noite] }, { tipo: 'nada' }],
])('%s', (_, entrada, esperado) => {
  // Only the fields named in a row are compared, so a row says nothing about the others.
  expect(escolherMomento(entrada)).toMatchObject(esperado);
});

test('the children who can go in come first, then those who are in', () => {
  const filho = (nome: string, motivo: FilhoDoInicio['motivo']): FilhoDoInicio => ({
    criancaId: nome,
    nome,
    motivo,
    jaFezCheckin: motivo === 'ja_fez_checkin',
  });
  const clara = filho('Clara', 'disponivel');
  const theo = filho('Théo', 'ja_fez_checkin');
  const nina = filho('Nina', 'sem_turma');
  // At 12:00 the 10:00 event is over, since 600 + 90 is 690 and noon is 720. The evening's hour is
  // therefore expected, in the form in which the event holds it.
  const escolher = (filhos: FilhoDoInicio[]) =>
    escolherKids({ agora: as('12:00'), filhos, eventos: [manha, noite] });
  expect(escolher([theo, clara, nina])).toEqual({
    tipo: 'aberto',
    filhos: [clara],
    hora: '19:00:00',
  });
  expect(escolher([theo, nina])).toEqual({ tipo: 'feito', filhos: [theo] });
  // Nina can't go in and isn't in, so alone she gives no card at all.
  expect(escolher([nina])).toBeUndefined();
});

// Each change of greeting is tried at its first minute, and two of them at the minute before.
test.each([
  ['11:59', 'Bom dia'],
  ['12:00', 'Boa tarde'],
  ['17:59', 'Boa tarde'],
  ['18:00', 'Boa noite'],
])('at %s: %s', (hora, saudacao) => {
  expect(parteDoDia(as(hora))).toBe(saudacao);
});
