/*
 * Pins where a 29 February birthday lands on the card. Vera goes in before Ana and must come out
 * after her, by name when both share the 28th.
 */
import { aniversariantesNoCartao } from '@/features/team/aniversariantes';

const vera = { pessoaId: 'v', nome: 'Vera Pacheco', diaMes: '--02-29' };
const ana = { pessoaId: 'a', nome: 'Ana', diaMes: '--02-28' };

test.each([
  ['2025-02-28', ['Ana hoje', 'Vera hoje']],
  ['2024-02-28', ['Ana hoje', 'Vera dia 29']],
  ['2024-02-29', ['Ana dia 28', 'Vera hoje']],
])('who was born on 29 February, on %s', (hoje, lista) => {
  const noCartao = aniversariantesNoCartao([vera, ana], hoje);
  expect(noCartao.map(({ primeiroNome, quando }) => `${primeiroNome} ${quando}`)).toEqual(lista);
});
