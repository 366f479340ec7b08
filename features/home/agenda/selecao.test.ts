/*
 * Checks the two pure choices behind the agenda: which days the list covers and which filters a
 * member is offered. Today is a fixed date, so the results do not depend on the clock.
 */
import { meDtoToUser } from '@/core/domain/user';
import { opcoesDoFiltro, periodoDaLista } from '@/features/home/agenda/selecao';

const hoje = '2025-03-10';

// In order: fourteen days counting today, the current month cut at today, a later month in full,
// and a chosen day that wins even though it has passed.
test.each([
  ['lista', '2025-03', undefined, '2025-03-10', '2025-03-23'],
  ['mes', '2025-03', undefined, '2025-03-10', '2025-03-31'],
  ['mes', '2025-04', undefined, '2025-04-01', '2025-04-30'],
  ['mes', '2025-03', '2025-03-02', '2025-03-02', '2025-03-02'],
] as const)(
  'as "%s" of %s with the day %s, the agenda lists %s to %s',
  (vista, mes, dia, de, ate) => {
    expect(periodoDaLista({ vista, hoje, mes, dia })).toEqual({ de, ate });
  },
);

test('of a month that has passed nothing is left to list', () => {
  const { de, ate } = periodoDaLista({ vista: 'mes', hoje, mes: '2025-02', dia: undefined });
  // February ends before today, the raised start, so the period is reversed and holds no day.
  expect(de > ate).toBe(true);
});

const escala = { escalaId: 'e', titulo: 'Culto', funcao: 'Voz' };
/**
 * Builds the user through the same conversion as the API's answer, with one ministry whose rights
 * vary by case.
 */
const perfil = (ministerio: object) =>
  meDtoToUser({ id: 'u', permissoes_ministerios: { l: { ministerio_id: 'l', ...ministerio } } });

test.each([
  [{}, [], ['tudo', 'cultos', 'eventos']],
  [{}, [escala], ['tudo', 'cultos', 'eventos', 'sirvo']],
  [{ area_do_membro: true }, [], ['tudo', 'cultos', 'eventos', 'meus']],
])('with the rights %j and the schedules %j the filters are %j', (direitos, escalas, filtros) => {
  const opcoes = opcoesDoFiltro({ perfil: perfil(direitos), escalas });
  expect(opcoes.map(({ valor }) => valor)).toEqual(filtros);
});
