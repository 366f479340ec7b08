/*
 * Checks what the cards say and when a schedule can be confirmed, starting from lines in the
 * server's form. `ler` takes them through the real mapping and assembling before `lerParaOCartao`,
 * so a change in any of these steps can show up here. The table compares the full card's label and
 * the compact card's line; the tests after it cover the compact label and the confirm button.
 */
import type { ResumoDaEscala } from '@/core/data/services';
import {
  detalheDoCartaoCompacto,
  lerParaOCartao,
  type ParaOCartao,
  rotuloDoCartao,
  rotuloDoCartaoCompacto,
} from '@/features/schedules/cartao-da-escala';
import { montarEscalasDoMinisterio } from '@/features/schedules/escala-do-ministerio';
import { mapLinhaDaEscalaDto } from '@/features/schedules/linha-da-escala';

/**
 * Has one song, hence the "1 música" at the end of most labels.
 */
const resumo: ResumoDaEscala = {
  escalaId: 'e',
  musicas: 1,
  podeConversar: true,
  naoLidas: 0,
  listaDeMusicas: [],
};

/** Ana's phone; each line as the server sends it, over what they share. */
function ler(linhas: object[], mais: Partial<ParaOCartao> = {}) {
  // Spread before each line's own fields, so that a case can blank the name or set the hour to
  // null.
  const comum = { escala_id: 'e', nome: 'Ceia', data: '2025-01-05', hora: '19:00' };
  const [escala] = montarEscalasDoMinisterio(
    linhas.map((linha) => mapLinhaDaEscalaDto({ ...comum, ...linha })),
    'ana',
  );
  if (!escala) throw new Error('no schedule');
  // `mais` comes last, so that a case can also take the summary away with `resumo: undefined`.
  const lido = lerParaOCartao({ escala, resumo, comRepertorio: true, ...mais });
  return { escala, lido };
}

/**
 * The id is the one that `ler` passes as the member, which makes these lines the member's own.
 */
const ana = (funcao: string, mais: object = {}) => ({ pessoa_id: 'ana', funcao, ...mais });
const caio = { pessoa_id: 'caio', funcao: 'Violão', confirmada: true };
const semPedir = { pedir_confirmacao: false };

// Roles are counted, not people: Ana's two open ones and Caio's confirmed one give "1 de 3". In
// the second case the server has 2 confirmed, and the answer on the way adds the open Teclado,
// which makes 3.
test.each<[string, ReturnType<typeof ler>, string, string]>([
  [
    'to be answered, for two roles',
    ler([ana('Vocal'), ana('Teclado'), caio]),
    '19:00, horário de Brasília. Ceia. Você: Vocal e Teclado, pendente. 1 de 3 confirmados. 1 música',
    'Você · Vocal e Teclado · pendente',
  ],
  [
    'a confirmation on the way, which counts for all open roles',
    ler([ana('Vocal', { confirmada: true }), ana('Teclado'), caio], {
      estadoOtimista: 'confirmada',
    }),
    '19:00, horário de Brasília. Ceia. Você: Vocal e Teclado, confirmado. 3 de 3 confirmados. 1 música',
    'Você · Vocal e Teclado · confirmado',
  ],
  [
    'asks nobody to confirm',
    ler([ana('Vocal', semPedir), { ...caio, ...semPedir }]),
    '19:00, horário de Brasília. Ceia. Você: Vocal. 2 pessoas escaladas. 1 música',
    'Você · Vocal',
  ],
  [
    'of others, without a name or an hour',
    ler([{ ...caio, nome: ' ', hora: null }], { comRepertorio: false }),
    'Escala. Você não participa. 1 de 1 confirmados',
    '1/1',
  ],
  [
    'the ministry’s own, with nobody yet',
    ler([{ sem_participantes: true, so_do_ministerio: true }], { resumo: undefined }),
    '19:00, horário de Brasília. Ceia. Só do Louvor. Ninguém escalado ainda',
    'Ninguém escalado ainda',
  ],
])('cards say: %s', (_, { escala, lido }, rotulo, detalhe) => {
  expect(rotuloDoCartao(escala, lido, 'Louvor')).toBe(rotulo);
  expect(detalheDoCartaoCompacto(escala, lido)).toBe(detalhe);
});

// Caio has confirmed and Davi hasn't, hence 1 of 2.
test('the compact card says the count of others only, as the server has it', () => {
  const { escala, lido } = ler([caio, { pessoa_id: 'davi', funcao: 'Baixo' }]);
  expect(rotuloDoCartaoCompacto(escala, lido, 'Louvor', 'Dom, 5 jan · amanhã')).toBe(
    'Dom, 5 jan · amanhã. 19:00, horário de Brasília. Ceia. 1 de 2 confirmados. 1 música',
  );
});

// After the one case that can be confirmed, each of the others breaks one condition: already
// answered, no confirmation asked for, substitute wanted, not scheduled.
test('only what waits for the member’s answer can be confirmed', () => {
  const pode = (...de: Parameters<typeof ler>) => ler(...de).lido.podeConfirmar;
  expect(pode([ana('Vocal')])).toBe(true);
  expect(pode([ana('Vocal')], { estadoOtimista: 'confirmada' })).toBe(false);
  expect(pode([ana('Vocal', semPedir)])).toBe(false);
  expect(pode([ana('Vocal', { precisa_substituto: true })])).toBe(false);
  expect(pode([caio])).toBe(false);
});
