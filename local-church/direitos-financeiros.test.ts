import { abrirIgreja } from '@/local-church/test-api';

const JOVENS = '/api/ministerios/min-jovens/financeiro';
const ACAO = `${JOVENS}/acoes/acao-acampamento`;

/** Whoever may ask gets an answer (here: that the empty body is wrong), everybody else a 403. */
const PODEM: [quem: string, pedidos: string[]][] = [
  [
    'larissa davi marta',
    [
      `GET ${JOVENS}`,
      `POST ${JOVENS}/lancamentos`,
      `POST ${JOVENS}/lancamentos/acampamento-1/estorno`,
      `PUT ${JOVENS}/lancamentos/acampamento-1/comprovante`,
      `GET ${JOVENS}/mensalidades?ano=2026`,
      `GET ${JOVENS}/mensalidades/pessoas/pessoa-ana?de=2026-01&ate=2026-02`,
      `PUT ${JOVENS}/mensalidades/config`,
      `POST ${JOVENS}/mensalidades/valores`,
      `POST ${JOVENS}/mensalidades/excecoes`,
      `DELETE ${JOVENS}/mensalidades/excecoes/excecao-felipe`,
      `POST ${JOVENS}/mensalidades/pagamentos`,
      `GET ${JOVENS}/acoes`,
      `POST ${JOVENS}/acoes`,
      `GET ${ACAO}`,
      `PUT ${ACAO}`,
      `GET ${ACAO}/pessoas/pessoa-ana`,
      `PUT ${ACAO}/participantes`,
      `PUT ${ACAO}/participantes/pessoa-ana`,
      `POST ${ACAO}/contribuicoes`,
      `POST ${ACAO}/gastos`,
      `GET ${JOVENS}/prestacao?de=2026-01-01&ate=2026-01-31`,
      `POST ${JOVENS}/prestacao`,
      `GET ${JOVENS}/prestacao/guardadas`,
    ],
  ],
  ['ana larissa davi marta', [`GET ${JOVENS}/minhas`]],
];

/**
 * The order counts: the names that get through are joined in this order and compared as one
 * string, so the names in PODEM follow it too.
 */
const TODOS = ['ana', 'larissa', 'davi', 'marta', 'kezia', 'sara', 'pedro'];

test.each(PODEM.flatMap(([quem, pedidos]) => pedidos.map((pedido) => [pedido, quem])))(
  '%s is for %s',
  async (pedido, quem) => {
    const { como } = abrirIgreja();
    const respostas = await Promise.all(
      TODOS.map(async (nome) => {
        // Writes carry an empty object, so a person who is let in usually meets a validation error
        // instead of changing the data.
        const { status } = await como(nome)(pedido, pedido.startsWith('GET') ? undefined : {});
        // A crash must not pass for permission, since below any status other than 403 counts as
        // let in, 400 and 404 included.
        expect(status).toBeLessThan(500);
        return status === 403 ? [] : nome;
      }),
    );
    expect(respostas.flat().join(' ')).toBe(quem);
  },
);
