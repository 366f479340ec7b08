/*
 * Checks which meetings filterMeetings keeps, in what order, and which range of dates it reports,
 * for combinations of scope, period and month against one fixed today. The meetings go through
 * selectMinistryMeetings first, so both functions are under test.
 */
import { filterMeetings, selectMinistryMeetings } from '@/features/communication/encontros/dados';

/** A Wednesday. */
const HOJE = '2027-03-10';

const DIAS: Record<string, readonly string[]> = {
  '2027-02-27': ['20:00'],
  '2027-03-06': ['09:00', '19:00', ''],
  '2027-03-09': ['19:00'],
  [HOJE]: ['08:00', ''],
  '2027-03-13': ['19:00'],
  '2027-03-17': ['19:00'],
  '2027-04-02': ['19:00'],
};
const encontros = selectMinistryMeetings(
  Object.entries(DIAS).flatMap(([data, horas]) =>
    horas.map((hora) => ({ id: `${data} ${hora}`, ministerio_id: 'jovens', data, hora })),
  ),
  'jovens',
  HOJE,
);

// Upcoming meetings run forwards and past ones backwards. Today's 08:00 counts as upcoming, and a
// meeting without an hour comes first in its day going forwards, last going backwards.
test.each([
  [{}, '10/ 10/08 13/19 17/19 02/19', undefined],
  [{ period: 'mes' }, '10/ 10/08 13/19 17/19 02/19', undefined],
  [{ scope: 'proximos' }, '10/ 10/08 13/19 17/19 02/19', undefined],
  [{ scope: 'proximos', period: '7dias' }, '10/ 10/08 13/19', [HOJE, '2027-03-16']],
  // The week began before today.
  [{ scope: 'proximos', period: 'semana' }, '10/ 10/08 13/19', ['2027-03-07', '2027-03-13']],
  [{ scope: 'proximos', period: 'mes' }, '10/ 10/08 13/19 17/19', [HOJE, '2027-03-31']],
  [{ scope: 'proximos', period: 'mes', month: '2027-04' }, '02/19', ['2027-04-01', '2027-04-30']],
  [{ scope: 'proximos', period: 'mes', month: '2027-02' }, '', [HOJE, '2027-02-28']],
  [{ scope: 'passados' }, '09/19 06/19 06/09 06/ 27/20', undefined],
  [{ scope: 'passados', period: '7dias' }, '09/19 06/19 06/09 06/ 27/20', undefined],
  [{ scope: 'passados', period: 'mes' }, '09/19 06/19 06/09 06/', ['2027-03-01', '2027-03-09']],
  [{ scope: 'passados', period: 'mes', month: '2027-02' }, '27/20', ['2027-02-01', '2027-02-28']],
] as const)('on 10 March %j shows %s', (filtro, esperados, faixa) => {
  const { meetings, periodRange } = filterMeetings(encontros, HOJE, filtro);
  // Shortens each meeting to day and hour: 2027-02-27 at 20:00 becomes "27/20", and an empty hour
  // leaves "10/".
  const vistos = meetings.map(({ data, hora }) => `${data.slice(8)}/${hora.slice(0, 2)}`);
  expect(vistos.join(' ')).toBe(esperados);
  // Without an expected range the && gives undefined, so the test then demands that none is
  // reported.
  expect(periodRange).toEqual(faixa && { de: faixa[0], ate: faixa[1] });
});
