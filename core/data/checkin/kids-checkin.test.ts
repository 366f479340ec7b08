/*
 * Checks how raw Kids check-in replies become the state the screens use, and how the rules then
 * work on that state. The first tests feed DTOs through the readers and look at reasons, groups,
 * rooms and departures. The later ones call the rules on plain values: the ticked children, ages
 * and the texts shown or read aloud. Nothing goes to a server, and no test leaves state behind for
 * the next.
 */
import {
  checkinDeHojeFromDto,
  gruposDoCheckinDeHoje,
  opcaoCheckinFromDto,
} from '@/core/data/checkin/kids-checkin';
import {
  calcularIdadeNaData,
  codigoParaLeitor,
  descreverFilhoCheckin,
  formatarHorarioDaSala,
  kidsAvailableIds,
  kidsCheckoutConfirmation,
  kidsCheckoutHistory,
  kidsCheckoutTargets,
  kidsCheckoutTime,
  reconcileKidsSelection,
} from '@/core/data/checkin/kids-checkin-rules';
import { formatarHoraCurta } from '@/core/domain/datas';

// A reason the app doesn't know falls back on the flag: 'Novidade' with true reads as
// 'Disponivel', and without true as 'SemSalaAberta'. A known reason outweighs the flag, so
// 'JaSaiu' with true still can't enter.
test.each([
  ['Novidade', true, 'Disponivel', true],
  ['Novidade', false, 'SemSalaAberta', false],
  [undefined, undefined, 'SemSalaAberta', false],
  ['JaSaiu', true, 'JaSaiu', false],
])('reason %s with available %s reads %s, %s', (motivo, disponivel, lido, pode) => {
  const opcao = opcaoCheckinFromDto({ crianca_id: 'a', motivo, disponivel });
  expect([opcao.motivo, opcao.disponivel]).toEqual([lido, pode]);
});

test('a state that names only the code has one group of everybody', () => {
  const criancas = [
    { crianca_id: 'a', nome: 'Ana', data_hora: '2026-03-01T22:00:00Z' },
    { crianca_id: 'b', nome: 'Bia', codigo_grupo: 'ZZ-9' },
  ];
  // Ana has no code of her own and takes the group's AB-12, while Bia keeps ZZ-9. The group's time
  // is that of its first child.
  const hoje = checkinDeHojeFromDto({ criancas, codigo_grupo: 'AB-12' });
  expect(gruposDoCheckinDeHoje(hoje)).toMatchObject([
    {
      grupoId: 'AB-12',
      dataHora: '2026-03-01T22:00:00Z',
      criancas: [{ codigoGrupo: 'AB-12' }, { codigoGrupo: 'ZZ-9' }],
    },
  ]);
  expect(gruposDoCheckinDeHoje(checkinDeHojeFromDto({ criancas }))).toEqual([]);
});

test('who is in the room, who may be taken out, who has left', () => {
  const hoje = checkinDeHojeFromDto({
    criancas: [
      { crianca_id: 'a', nome: 'Ana', checkin_id: '1', pode_retirar: true },
      { crianca_id: 'b', nome: 'Bia', checkin_id: '2', pode_retirar: 'sim' },
    ],
    saidas: [
      { crianca_id: 'a', nome: 'Ana', checkin_id: '0', saida_em: '' },
      { crianca_id: 'c', nome: 'Caio', checkin_id: '3', saida_em: '' },
      { crianca_id: 'c', nome: 'Caio', checkin_id: '4', saida_em: '' },
    ],
  });
  // Both are said to be available, but Ana is still in the room and drops out. Caio has left, and
  // that alone doesn't keep him from entering again.
  const opcoes = ['a', 'c'].map((id) => opcaoCheckinFromDto({ crianca_id: id, disponivel: true }));
  expect([...kidsAvailableIds(opcoes, hoje)]).toEqual(['c']);
  expect(kidsCheckoutTargets(hoje).map(({ criancaId }) => criancaId)).toEqual(['a']);
  // Ana's departure is left out because she is in the room again. Of Caio's two departures only
  // the first in the list, '3', is expected.
  expect(kidsCheckoutHistory(hoje).map(({ checkinId }) => checkinId)).toEqual(['3']);
});

test('a refresh ticks new children, keeps unticked ones out and drops those that can no longer go', () => {
  // Without antes there is no earlier reading to compare with, so every available child starts
  // ticked.
  const escolher = (selecionadas: string[], disponiveis: string[], antes?: string[]) => [
    ...reconcileKidsSelection(new Set(selecionadas), new Set(disponiveis), antes && new Set(antes)),
  ];
  expect(escolher([], ['a', 'b'])).toEqual(['a', 'b']);
  // Here b could go before and was unticked, so it stays out. The child nova wasn't available
  // before and gets ticked, and c is dropped because it is no longer available.
  expect(escolher(['a', 'c'], ['a', 'b', 'nova'], ['a', 'b', 'c'])).toEqual(['a', 'nova']);
});

// The age goes up on the birthday itself: 9 the day before, 10 on the day. A birth in 1899, on a
// 30th of February or after the given day has no age.
test.each([
  ['2015-06-10', '2025-06-09', 9],
  ['2015-06-10T00:00:00Z', '2025-06-10', 10],
  ['1899-12-31', '2025-06-10', undefined],
  ['2015-02-30', '2025-06-10', undefined],
  ['2030-01-01', '2025-06-10', undefined],
  [undefined, '2025-06-10', undefined],
])('born %s, on %s: %s', (nascimento, dia, idade) => {
  expect(calcularIdadeNaData(nascimento, dia)).toBe(idade);
});

test('the texts of the Kids screens', () => {
  const opcao = opcaoCheckinFromDto({
    crianca_id: 'a',
    data_nascimento: '2025-01-01',
    turma_nome: 'Berçário',
    alergias: 'leite',
  });
  expect(descreverFilhoCheckin(opcao, '2026-02-01')).toBe('1 ano · Berçário · alergia a leite');
  // A text that is no time comes back as it is, and a missing one becomes an empty text.
  expect(['19:00:00', '09:30', 'à noite', undefined].map(formatarHoraCurta)).toEqual([
    '19h',
    '9h30',
    'à noite',
    '',
  ]);
  expect(formatarHorarioDaSala('19:00 - 21:30')).toBe('das 19h às 21h30');
  expect(formatarHorarioDaSala('à noite')).toBeUndefined();
  expect(codigoParaLeitor(' AB-1 2')).toBe('A B traço 1 2');
  // The time is given in UTC and shown three hours earlier, as the church's clock has it.
  expect(kidsCheckoutTime('2026-03-01T22:05:00Z')).toBe('19h05');
  const criancas = ['Ana', 'Bia', 'Caio'].map((nome) => ({ nome }));
  expect(kidsCheckoutConfirmation(criancas.slice(0, 1))).toBe('Confirmar a saída de Ana?');
  expect(kidsCheckoutConfirmation(criancas)).toBe('Confirmar a saída de Ana, Bia e Caio?');
});
