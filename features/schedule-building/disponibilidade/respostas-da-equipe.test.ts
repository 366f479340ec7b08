/*
 * Checks the month's summary and the answers of one service against a fixed month of four people
 * and four services. The answers are written as short strings and turned into objects by a small
 * parser, so that the fixture can be read at a glance. Each service is one case of the rule for
 * tight services: already past, just enough people, one to spare, and no places to fill.
 */
import type { DisponibilidadeDoMes } from '@/features/schedule-building/disponibilidade/disponibilidade-do-mes';
import {
  respostasDoCulto,
  resumoDaDisponibilidade,
  textoDeQuemFalta,
} from '@/features/schedule-building/disponibilidade/respostas-da-equipe';

const HOJE = '2025-03-10';

const culto = (eventoId: string, data: string, postos = 2) => ({
  eventoId,
  nome: 'Culto',
  data,
  hora: '19:00',
  postos,
});

/** "ana+b": Ana can at service b; "ana-b": she can't. */
const resposta = (texto: string) => {
  // \w takes neither + nor -, so the sign splits the text in one way only. A text that doesn't
  // match gives empty ids and pode false instead of throwing.
  const [, pessoaId = '', sinal, eventoId = ''] = /^(\w+)([+-])(\w+)$/.exec(texto) ?? [];
  return { pessoaId, eventoId, pode: sinal === '+' };
};

const mes: DisponibilidadeDoMes = {
  mes: '2025-03',
  pedido: { id: 'p', mes: '2025-03', pedidoEm: '', respostasAte: '' },
  equipe: ['ana', 'bia', 'caio', 'davi'].map((pessoaId) => ({
    pessoaId,
    nome: `${pessoaId} Silva`,
  })),
  cultos: [
    culto('foi', '2025-03-09'),
    culto('justo', '2025-03-10'),
    culto('sobra', '2025-03-16'),
    culto('livre', '2025-03-20', 0),
  ],
  respostas: [
    'ana+justo',
    'bia-justo',
    'bia+justo',
    'ana+sobra',
    'bia+sobra',
    'caio+sobra',
    'saiu+justo',
  ].map(resposta),
  meses: [],
};

test('services to come at which nobody is left over; answers of the team, the last ones', () => {
  // For "justo" bia's later yes replaces her no, and "saiu" isn't in the team, so 2 can for 2
  // places: tight. "sobra" has 3 for 2, "foi" is past and "livre" asks for nobody.
  const { responderam, total, semResposta, porCulto, aperto } = resumoDaDisponibilidade(mes, HOJE);
  expect([responderam, total]).toEqual([3, 4]);
  expect(textoDeQuemFalta(semResposta)).toBe('davi ainda não respondeu.');
  expect(porCulto.map(({ podem }) => podem)).toEqual([0, 2, 3, 0]);
  expect(aperto.map(({ eventoId }) => eventoId)).toEqual(['justo']);
  expect(resumoDaDisponibilidade({ ...mes, pedido: undefined }, HOJE).aperto).toEqual([]);

  // caio has answered, but not for this service, so he is silent here though the summary counts
  // him among those who answered.
  const { podem, naoPodem, semResposta: caladas } = respostasDoCulto(mes, 'justo');
  expect([podem, naoPodem, caladas].map((quem) => quem.map(({ pessoaId }) => pessoaId))).toEqual([
    ['ana', 'bia'],
    [],
    ['caio', 'davi'],
  ]);
});
