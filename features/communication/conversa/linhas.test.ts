/*
 * Holds the wording and the choices behind the list of conversations against fixed examples:
 * dates, summaries, order, counts and the names of the two sides. Messages and channels start in
 * the server's form and pass through `mensagemDoDto` or `canalDoDto`, with 'eu' as the member who
 * reads.
 */
import { canalDoDto, mensagemDoDto } from '@/core/data/conversa/conversations';
import { dataDaEscala, quandoNaLista, rotuloDoDia } from '@/features/communication/conversa/dias';
import {
  canalDaVista,
  destinoDaMensagem,
  emOrdem,
  naoLidasDaLinha,
  resumoDaUltima,
  rotulosDaVista,
  ultimaDaLinha,
} from '@/features/communication/conversa/linhas';

// 02:30 UTC on 5 January is 23:30 on the 4th here, so the day turns between 02:59 and 03:00 UTC.
// In another year the day's label adds the year, while the list leaves it out. An instant that
// can't be read gives empty texts.
test.each([
  ['2025-01-05T02:30:00Z', '2025-01-05T02:59:00Z', 'Hoje', '23:30'],
  ['2025-01-05T02:30:00Z', '2025-01-05T03:00:00Z', 'Ontem', 'Ontem'],
  ['2025-01-05T02:30:00Z', '2025-06-01T12:00:00Z', 'Sáb, 4 jan', '4 jan'],
  ['2024-12-31T23:59:00Z', '2025-06-01T12:00:00Z', 'Ter, 31 dez 2024', '31 dez'],
  ['amanhã', '2025-06-01T12:00:00Z', '', ''],
])('%s seen from %s is "%s", in a list "%s"', (instante, agora, dia, quando) => {
  expect([rotuloDoDia(instante, agora), quandoNaLista(instante, agora)]).toEqual([dia, quando]);
});

// A bare date is that day itself. Taken as midnight in UTC it would fall on the evening before and
// read "Sáb, 4 jan".
test.each([
  ['2025-01-05', 'Dom, 5 jan'],
  ['2025-01-05T02:30:00Z', 'Sáb, 4 jan'],
  ['domingo', ''],
  [undefined, ''],
])('the day of a schedule, %s, is "%s"', (data, esperado) => {
  expect(dataDaEscala(data)).toBe(esperado);
});

// White space is drawn together in what members write, but a system text stays as it is, with its
// two blanks.
test.each([
  [{ autor_user_id: 'eu', texto: ' Já \n vou ' }, 'Você: Já vou'],
  [
    { autor_nome: 'Otávio Bastos', texto: 'Pronto', ministerio_nome: 'Mídia' },
    'Otávio (Mídia): Pronto',
  ],
  [{ sistema: true, texto: 'Lucas  entrou' }, 'Lucas  entrou'],
  [{ apagada: true }, 'Mensagem apagada'],
])('%j reads "%s" in a list', (dto, esperado) => {
  expect(resumoDaUltima(mensagemDoDto(dto, 'eu'))).toBe(esperado);
});

test('a row stands for both its sides and opens the one that was chosen last', () => {
  // The general channel is given last, to show that it moves to the front. The one without a date
  // compares as an empty text, which comes before '2027-03-02'.
  const [geral, semData, dia2] = emOrdem(
    [
      {
        canal: 'escala:2',
        data: '2027-03-02',
        nao_lidas: 1,
        ultima: { id: 'a', criada_em: '2027-03-01T10:00:00Z' },
        conjunta: {
          canal: 'culto:9',
          nao_lidas: 2,
          ultima: { id: 'b', criada_em: '2027-03-01T11:00:00Z' },
        },
      },
      { canal: 'escala:3' },
      { canal: 'geral' },
    ].map((dto) => canalDoDto(dto, 'eu')),
  );
  expect([geral?.canal, semData?.canal, dia2?.canal]).toEqual(['geral', 'escala:3', 'escala:2']);
  if (!semData || !dia2) throw new Error('Rows are missing.');
  // 1 of its own and 2 of the joint side make 3; 'b', at 11:00, is later than 'a', at 10:00.
  expect([naoLidasDaLinha(dia2), ultimaDaLinha(dia2)?.id]).toEqual([3, 'b']);
  expect([canalDaVista(dia2, 'conjunta'), canalDaVista(dia2, 'ministerio')]).toEqual([
    'culto:9',
    'escala:2',
  ]);
  // Without a joint side, the joint view falls back to the row's own channel.
  expect(canalDaVista(semData, 'conjunta')).toBe('escala:3');
});

test.each([
  [['Mídia'], 'Louvor + Mídia', 'Mensagem para Louvor e Mídia'],
  [['Mídia', 'Kids'], 'Todos', 'Mensagem para Louvor, Mídia e Kids'],
])('with %j the joint side is "%s", and its field says "%s"', (outros, rotulo, destino) => {
  expect(rotulosDaVista('Louvor', outros)).toEqual({ conjunta: rotulo, ministerio: 'Só Louvor' });
  expect(destinoDaMensagem('conjunta', 'Louvor', outros)).toBe(destino);
  expect(destinoDaMensagem('ministerio', 'Louvor', outros)).toBe('Mensagem só para o Louvor');
});
