/*
 * Checks the rules for unavailability: what a new period must satisfy, how a range follows a
 * picked day, how a period is labelled and matched against days, and which ministries ask for it.
 * The validation gets today as an argument, so no clock has to be held. Periods are built by hand
 * where only their fields matter, and go through the mapper where its fallbacks are checked too.
 */
import { mapMinistrySummaryDto } from '@/core/data/ministries';
import { meDtoToUser } from '@/core/domain/user';
import {
  filterAllowedServiceMinistriesForAvailability,
  formatAvailabilityPeriodLabel,
  formatReleasedSchedulesMessage,
  type Indisponibilidade,
  isUnavailableOnDay,
  mapIndisponibilidadeCriadaDto,
  resolveAvailabilityDateRangeChange,
  validateIndisponibilidadeInput,
} from '@/features/schedules/disponibilidade/indisponibilidade';

// The first row breaks several rules at once to pin their order: 'oi' is too short and month 13
// doesn't exist, yet the reason is asked for first. The others break one each: 281 letters are one
// too many, 2025 has no 29 February, the 11th comes before the 12th, and the 9th is the day before
// the given today.
test.each([
  [
    'oi',
    '2025-13-01',
    '2025-01-01',
    'Escreva o motivo. A liderança precisa dele para reorganizar a escala.',
  ],
  ['a'.repeat(281), '2025-01-10', '2025-01-10', 'O motivo pode ter até 280 caracteres.'],
  ['viagem', '2025-02-29', '2025-03-01', 'Escolha datas válidas.'],
  ['viagem', '2025-01-12', '2025-01-11', 'A data final vem antes da inicial.'],
  ['viagem', '2025-01-01', '2025-01-09', 'Esse período já passou.'],
])('a new unavailability is refused with the first thing to mend: %#', (motivo, de, ate, error) => {
  const nova = { motivo, dataInicio: de, dataFim: ate };
  expect(validateIndisponibilidadeInput(nova, '2025-01-10')).toEqual({ valid: false, error });
});

// A first day on the 13th passes the old last day, the 10th, and takes it along, while one on the
// 8th only widens the range. A new last day leaves the first alone.
test.each([
  ['from', '2025-01-13', '2025-01-13', '2025-01-13'],
  ['from', '2025-01-08', '2025-01-08', '2025-01-10'],
  ['to', '2025-01-12', '2025-01-09', '2025-01-12'],
] as const)('from 9 to 10 January, a new day "%s" %s', (campo, dia, fromIso, toIso) => {
  const antes = { fromIso: '2025-01-09', toIso: '2025-01-10' };
  expect(resolveAvailabilityDateRangeChange(antes, campo, dia)).toEqual({ fromIso, toIso });
});

// The last day decides, not the first: this period began nine days before today and still passes.
// The accepted value has the blanks around the reason removed.
test('a period may end today', () => {
  const nova = { motivo: ' viagem ', dataInicio: '2025-01-01', dataFim: '2025-01-10' };
  expect(validateIndisponibilidadeInput(nova, '2025-01-10')).toEqual({
    valid: true,
    value: { ...nova, motivo: 'viagem' },
  });
});

/**
 * Has no dates and no weekday of its own, so a row that leaves one out really tests its absence.
 */
const item = (parte: Partial<Indisponibilidade>): Indisponibilidade => ({
  id: 'i',
  tipo: 'periodo',
  motivo: 'viagem',
  ...parte,
});

// 5 March 2025 is a Wednesday.
test.each<[string, Partial<Indisponibilidade>, string, string[]]>([
  ['one day', { dataInicio: '2025-03-05' }, '05/03', ['2025-03-05']],
  [
    'the same day twice',
    { dataInicio: '2025-03-05', dataFim: '2025-03-05' },
    '05/03',
    ['2025-03-05'],
  ],
  [
    'a period',
    { dataInicio: '2025-03-05', dataFim: '2025-03-09' },
    '05/03 a 09/03',
    ['2025-03-05', '2025-03-09'],
  ],
  ['a weekday', { tipo: 'fixa', diaSemana: 3 }, 'toda quarta', ['2025-03-05', '2025-03-12']],
  ['a weekday that is missing', { tipo: 'fixa' }, 'toda domingo', []],
])('%s: its label and the days that it takes', (_, parte, rotulo, dias) => {
  // The 4th and the 10th lie just outside the period from the 5th to the 9th, and the 5th and the
  // 12th are both Wednesdays. The empty string must match nothing, not even the weekly entry
  // without a weekday.
  const provas = ['2025-03-04', '2025-03-05', '2025-03-09', '2025-03-10', '2025-03-12', ''];
  expect(formatAvailabilityPeriodLabel(item(parte))).toBe(rotulo);
  expect(provas.filter((dia) => isUnavailableOnDay([item(parte)], dia))).toEqual(dias);
});

test.each([
  [null, 'Indisponibilidade marcada.'],
  // Half past midnight in London is still the evening before at the church.
  [['2025-01-06T00:30:00Z'], 'Indisponibilidade marcada. A escala do dia 5 foi liberada.'],
  [
    ['2025-01-05', '2025-01-12', '2025-01-19'],
    'Indisponibilidade marcada. As escalas dos dias 5, 12 e 19 foram liberadas.',
  ],
])('a new unavailability tells which schedules it took the member off: %#', (datas, texto) => {
  // 'FIXA' in capitals isn't one of the two known types and falls back to 'periodo'. Null for the
  // dates becomes an empty list, which gives the short message.
  const criada = mapIndisponibilidadeCriadaDto({
    indisponibilidade: { id: 'i', tipo: 'FIXA' },
    datas_liberadas: datas,
  });
  expect(criada.indisponibilidade.tipo).toBe('periodo');
  expect(formatReleasedSchedulesMessage(criada.datasLiberadas)).toBe(texto);
});

test('only service ministries that ask for it, but all of those for an administrator', () => {
  const ministerio = (id: string, servico = true) => mapMinistrySummaryDto({ id, servico });
  // Ministry c isn't a service ministry, though its permissions below would let it in; b is one,
  // but its permissions don't ask for unavailability.
  const ministerios = [ministerio('a'), ministerio('b'), ministerio('c', false)];
  const permissoes = Object.fromEntries(
    ['a', 'b', 'c'].map((id) => [
      id,
      { ministerio_id: id, recursos: true, indisponibilidade: id !== 'b' },
    ]),
  );
  const nomes = (roles: string[]) =>
    filterAllowedServiceMinistriesForAvailability(
      ministerios,
      meDtoToUser({ id: 'u', roles, permissoes_ministerios: permissoes }),
    ).map(({ id }) => id);
  expect(nomes(['membro'])).toEqual(['a']);
  // Being an administrator makes up for the missing permission of b, but not for c.
  expect(nomes(['admin'])).toEqual(['a', 'b']);
});
