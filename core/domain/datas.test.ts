/*
 * Pins the exact Portuguese wording of the day, month and hour forms, and the sums of days and
 * ages beneath them. Most forms that need only one text run from a single table of function, input
 * and expected result. The forms that also compare with today have tests of their own, which pass
 * today in as a text, so their results do not change with the day of the run.
 */
import {
  cabecalhoDoDia,
  dataComSemana,
  dataLonga,
  dataPorExtenso,
  diaAbreviado,
  diaComFeira,
  diaCurto,
  diaDaSemana,
  diaDoInstante,
  diaEMes,
  diaMes,
  diaPorExtenso,
  diasAte,
  formatarHoraCurta,
  horaCurta,
  horaDoCulto,
  idadeEmAnos,
  isoToBrDate,
  linhaDaData,
  mesComoTitulo,
  nomeDoMes,
  quandoDaEscala,
  rotuloDoMes,
  semanaEData,
  semanaEDataNaFrase,
  semanaEDia,
  somarDias,
  tituloDoMes,
} from '@/core/domain/datas';

/**
 * Each row holds the function, its only argument and the expected text. Some forms hand back what
 * they cannot read, others give an empty text, and both kinds have rows here.
 */
const FORMAS: [(texto: string) => string, string, string][] = [
  [diaDaSemana, '2025-03-03', 'Segunda'],
  // At one in the morning in London it is still Sunday at the church.
  [diaPorExtenso, '2025-03-03T01:00:00Z', 'Domingo, 2 de março'],
  [diaComFeira, '2025-03-03', 'Segunda-feira, 3 de março'],
  [diaComFeira, '2025-03-02', 'Domingo, 2 de março'],
  [dataLonga, '2025-03-03', 'segunda, 3 de março'],
  [dataLonga, '2023-02-29', '2023-02-29'],
  [dataPorExtenso, '2025-03-03', '3 de março de 2025'],
  [dataComSemana, '2025-03-03', 'seg., 03 de março de 2025'],
  [dataComSemana, '', ''],
  [diaCurto, '2025-03-03', '3/3'],
  [diaEMes, '2025-03-03', '03/03'],
  [isoToBrDate, '2025-01-05T19:00:00Z', '05/01/2025'],
  [isoToBrDate, '0000-01-05', ''],
  // A day alone is that day, wherever the phone is.
  [diaDoInstante, '2025-03-05', '05/03/2025'],
  [diaDoInstante, '2025-03-05T12:00:00Z', '05/03/2025'],
  [diaDoInstante, '2025-03-05T09:00:00.123456-03:00', '05/03/2025'],
  // The first ten letters say day and weekday alike.
  [semanaEData, '2027-03-10T00:00:00Z', 'Qua 10/03'],
  [semanaEDataNaFrase, '2027-03-10', 'qua., 10/03'],
  [semanaEDataNaFrase, 'amanhã', 'amanhã'],
  [semanaEDia, '2025-03-02', 'Dom 2'],
  [diaMes, '2025-03-02', '2 mar'],
  [diaAbreviado, '2025-03-02', 'Dom, 2 mar'],
  [mesComoTitulo, '2025-03', 'Março'],
  [nomeDoMes, '2025-03', 'março de 2025'],
  [tituloDoMes, '2025-03', 'Março de 2025'],
  [tituloDoMes, '2025-13', '2025-13'],
  [rotuloDoMes, '2025-03', 'mar/2025'],
  [horaCurta, '09:30', '9h30'],
  [horaCurta, 'à noite', 'à noite'],
  [formatarHoraCurta, '19:00 - 21:30', '19h'],
  [horaDoCulto, '09:00', '09h'],
  [horaDoCulto, '19:15', '19:15'],
];

// The name goes first because the title fills its placeholders in order, and the function goes
// last, behind the three that are printed. The const assertion keeps each row a tuple, so the
// callback's parameters keep their own types.
test.each(FORMAS.map(([dizer, texto, dito]) => [dizer.name, texto, dito, dizer] as const))(
  '%s of "%s" is "%s"',
  (_nome, texto, dito, dizer) => expect(dizer(texto)).toBe(dito),
);

// Forms that return an unreadable text as it came, such as dataLonga, do not belong in this list.
test('what is no day is said as nothing', () => {
  for (const dizer of [
    ...[diaDaSemana, diaPorExtenso, dataPorExtenso, diaCurto, diaEMes, semanaEData],
    ...[semanaEDia, diaMes, diaAbreviado],
  ]) {
    // The first ten letters look like a day, but February has no 31st, so a form that cuts the
    // text to ten letters must still find nothing.
    expect([dizer(''), dizer('2023-02-31x')]).toEqual(['', '']);
  }
});

test('days add up over the ends of months and years', () => {
  expect(somarDias('2024-02-28', 2)).toBe('2024-03-01');
  // The next day would fall in the year 10000, which does not fit YYYY-MM-DD.
  expect(somarDias('9999-12-31', 1)).toBe('');
  expect(diasAte('2025-01-05', '2024-12-31')).toBe(5);
});

// Born on 2022-03-11, seen on 2027-03-10: 5 years, less 1 because 03-10 comes before 03-11. For 29
// February, 2027 has its birthday on the 28th, so that day already gives 3, while in the leap year
// 2028 the 28th still gives 3 and the 29th gives 4.
test.each([
  ['2027-03-10', '2027-03-10', 0],
  ['2022-03-10T12:00:00Z', '2027-03-10', 5],
  ['2022-03-11', '2027-03-10', 4],
  ['2027-03-11', '2027-03-10', null],
  ['2022-13-01', '2027-03-10', null],
  ['2020-02-30', '2027-03-10', null],
  [undefined, '2027-03-10', null],
  ['2024-02-29', '2027-02-27', 2],
  ['2024-02-29', '2027-02-28', 3],
  ['2024-02-29', '2028-02-28', 3],
  ['2024-02-29', '2028-02-29', 4],
])('born on %s, on %s: %s', (nascimento, hoje, idade) => {
  expect(idadeEmAnos(nascimento, hoje)).toBe(idade);
});

// 5 January 2025 is a Sunday.
test.each([
  ['2025-01-05', '2025-01-05', 'jan · hoje'],
  ['2025-01-05', '2025-01-04', 'jan · amanhã'],
  ['2025-01-05', '2025-01-06', 'jan · ontem'],
  ['2025-01-05', '2024-12-31', 'jan · daqui a 5 dias'],
  ['2025-01-05', '2025-01-07', 'jan · há 2 dias'],
  ['2025-01-05', '', 'jan'],
  ['31/12', '2025-01-07', ''],
])('%s, seen on "%s"', (data, hoje, detalhe) => {
  expect(cabecalhoDoDia(data, hoje).detalhe).toBe(detalhe);
  // The line is the same detail behind the weekday and the number. For a text that is no day the
  // detail is empty, and so the whole line must be.
  expect(linhaDaData(data, hoje)).toBe(detalhe && `Dom, 5 ${detalhe}`);
});

test('a schedule says when it is, with or without an hour', () => {
  const data = '2025-01-05';
  expect(quandoDaEscala({ data, hora: '19:30' }, '2025-01-04')).toEqual({
    data: 'Dom, 5 jan · 19:30',
    distancia: 'amanhã',
  });
  // A missing hour is dropped before joining, so no separator is left at the end.
  expect(quandoDaEscala({ data }, '2025-01-04').data).toBe('Dom, 5 jan');
});
