import {
  dataCurta,
  diaMes,
  diaNoMes,
  horaDoCulto,
  mesComoTitulo,
  umaCasa,
} from '@/features/schedule-building/textos';

test('days, hours and numbers as the leaders read them', () => {
  const dia = '2025-03-02';
  expect([mesComoTitulo(dia), dataCurta(dia), diaNoMes(dia), diaMes(dia)]).toEqual([
    'Março',
    'Dom 02/03',
    'Dom 2',
    '2 mar',
  ]);
  expect(['19:00', '19:30', '09:00', '19:15'].map(horaDoCulto)).toEqual([
    '19h',
    '19h30',
    '09h',
    '19:15',
  ]);
  expect([3, 2.25, 29 / 20, 1 / 3].map(umaCasa)).toEqual(['3,0', '2,3', '1,5', '0,3']);
});
