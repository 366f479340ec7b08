/*
 * Manages the monthly dues of a ministry: the yearly picture, one person's history, the settings,
 * prices and exceptions, and the recording of payments. Each handler first obtains the ministry
 * through ministerioCom with 'financeiro' and uses that id for what it reads and writes. Settings
 * and prices share one record per ministry, exceptions have their own table, and payments become
 * ledger entries through lancar. What a month owes or has received is worked out from the cobranca
 * on reading.
 */
import { randomUUID } from 'node:crypto';
import { Hono } from 'hono';
import { z } from 'zod/v4';
import { anoPedido, centavos, comprovanteEm, pagamento } from '@/local-church/api/dinheiro';
import { type Env, lerCorpo, mes, ministerioCom, recusar } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import {
  cobrir,
  creditoDo,
  descreverMensalidades,
  mesesDa,
  precoDo,
  repartir,
  somaDo,
} from '@/local-church/financas';
import {
  doMaisNovo,
  lancar,
  linhaDoLancamento,
  livroDo,
  mesAtual,
  nomeDe,
  pessoasDo,
} from '@/local-church/livro';
import { cobrancaDe, pessoasNaMensalidade } from '@/local-church/mensalidades';
import { por } from '@/local-church/ordem';
import type { Excecao, Lancamento } from '@/local-church/registros/financeiro';
import { mesesEntre } from '@/local-church/tempo';

const Ajuste = z.object({ ligada: z.boolean(), inicio: mes });
const Valor = z.object({ a_partir_de: mes, valor_centavos: centavos });

/**
 * Without ate_mes the exception has no end; it is stored as null.
 */
const quando = { pessoa_id: z.string(), de_mes: mes, ate_mes: mes.optional() };
/**
 * The union on tipo makes valor_centavos mandatory for 'valor', while 'isento' needs no amount.
 */
const NovaExcecao = z.discriminatedUnion('tipo', [
  z.object({ tipo: z.literal('isento'), ...quando }),
  z.object({ tipo: z.literal('valor'), ...quando, valor_centavos: centavos }),
]);

/**
 * excedente may be left out. cobrir receives it as sent and can answer with a problem instead of a
 * cobertura.
 */
const Pagamento = z.object({
  ...pagamento,
  pessoa_id: z.string(),
  meses: z.array(mes).min(1, 'Marque os meses que este pagamento cobre.'),
  excedente: z.enum(['proximo_mes', 'credito_ano']).optional(),
});

/** The monthly dues of a ministry's people. */
export function rotasDasMensalidades(church: Church) {
  // The status depends on where the id came from: a person named in the body gives 422, one named
  // in the address gives 404.
  const pessoaDo = (ministerioId: string, pessoaId: string, semEla: 404 | 422 = 422) =>
    pessoasDo(church, ministerioId).find(({ pessoa_id }) => pessoa_id === pessoaId) ??
    recusar(semEla, 'Esta pessoa não está no ministério.');

  const linhaDaExcecao = ({ ministerio_id: _, ...excecao }: Excecao) => ({
    ...excecao,
    pessoa_nome: nomeDe(church, excecao.pessoa_id),
  });

  return new Hono<Env>()
    .get('/', (c) => {
      const { id } = ministerioCom(church, c, 'financeiro');
      const ano = anoPedido(c);
      const mesDeHoje = mesAtual(church);
      const config = church.mensalidades.get(id);
      const { pessoas, resumo } = pessoasNaMensalidade(church, id);
      // A ministry without a record reads as switched off, with no inicio and no prices. The
      // months always span January to December of the asked year. recebido_no_ano_centavos goes by
      // payment date, not by month covered: January's dues paid in the December before count in
      // the earlier year.
      return c.json({
        config: {
          ligada: config?.ligada ?? false,
          inicio: config?.inicio,
          valor_atual_centavos: precoDo(mesDeHoje, config),
          valores: config?.valores ?? [],
        },
        ano,
        mes_atual: mesDeHoje,
        pessoas: pessoas.map(({ pessoa, cobranca, situacao, excecao }) => ({
          ...pessoa,
          ...situacao,
          meses: mesesDa(cobranca, mesesEntre(`${ano}-01`, `${ano}-12`)),
          excecao: excecao && linhaDaExcecao(excecao),
          credito_centavos: creditoDo(ano, cobranca.pagamentos),
        })),
        excecoes: church.excecoes
          .rows()
          .filter(({ ministerio_id }) => ministerio_id === id)
          .map(linhaDaExcecao),
        resumo: {
          ...resumo,
          recebido_no_ano_centavos: somaDo(
            'entrada',
            livroDo(church, id).filter((l) => l.origem === 'mensalidade' && l.data.startsWith(ano)),
          ),
        },
      });
    })

    .get('/pessoas/:pessoa', (c) => {
      const { id } = ministerioCom(church, c, 'financeiro');
      // Both ends of the window are required; if either is missing or malformed, the reply is 400.
      const janela = z.object({ de: mes, ate: mes }).safeParse(c.req.query()).data;
      if (!janela) return recusar(400, 'Informe os meses.');
      const cobranca = cobrancaDe(church, id, pessoaDo(id, c.req.param('pessoa'), 404));
      const { partes, creditos } = repartir(cobranca.pagamentos);
      // Adds up credits by year, since several payments can leave some: 500 and 300 centavos for
      // the same year give a balance of 800.
      const saldos = new Map<string, number>();
      for (const { ano, centavos } of creditos) {
        saldos.set(ano, (saldos.get(ano) ?? 0) + centavos);
      }

      const pagamentoNaRede = (pagamento: Lancamento) => {
        const { id, data, valor_centavos, forma, descricao, estornado_por, cobertura } = pagamento;
        // A reversed payment shows the months saved in its own cobertura. Any other shows the
        // partes that repartir assigns to it now. The id here is the payment's and hides the
        // ministry's id from the handler.
        const destino = estornado_por
          ? (cobertura?.meses ?? [])
          : partes.filter(({ pagamento_id }) => pagamento_id === id);
        // Each covered month carries its state plus pago_centavos, the share this payment put into
        // it. The reason for a reversal is read from the entry that estornado_por points to, not
        // from the payment itself.
        return {
          id,
          data,
          valor_centavos,
          forma,
          descricao,
          meses: destino.flatMap(({ mes, centavos }) =>
            mesesDa(cobranca, [mes]).map((situacao) => ({ ...situacao, pago_centavos: centavos })),
          ),
          credito_ano: cobertura?.credito?.ano,
          credito_restante_centavos: creditos.find(({ pagamento_id }) => pagamento_id === id)
            ?.centavos,
          estornado: estornado_por !== null,
          motivo_do_estorno: estornado_por && church.lancamentos.get(estornado_por)?.motivo,
        };
      };
      return c.json({
        meses: mesesDa(cobranca, mesesEntre(janela.de, janela.ate)),
        creditos: [...saldos].map(([ano, saldo_centavos]) => ({ ano, saldo_centavos })),
        pagamentos: doMaisNovo(cobranca.pagamentos).map(pagamentoNaRede),
      });
    })

    .put('/config', async (c) => {
      const { id } = ministerioCom(church, c, 'financeiro');
      const ajuste = await lerCorpo(c, Ajuste, 422);
      // The order of the spreads matters: the empty valores is only a default, the stored record
      // replaces it, and ajuste comes last so that ligada and inicio change while the prices stay.
      church.mensalidades.put({ id, valores: [], ...church.mensalidades.get(id), ...ajuste });
      return c.body(null, 204);
    })

    .post('/valores', async (c) => {
      const { id } = ministerioCom(church, c, 'financeiro');
      const novo = await lerCorpo(c, Valor, 422);
      const antes = church.mensalidades.get(id);
      // A price that starts in the same month is replaced, so a starting month appears only once.
      // With 3000 from '01' and 4000 from '06', sending 4500 for '06' leaves 3000 and 4500.
      const outros = antes?.valores.filter(({ a_partir_de }) => a_partir_de !== novo.a_partir_de);
      // Setting a price does not switch the dues on: a new record starts with ligada false and
      // takes this price's month as inicio. An existing inicio is kept, even if the new price
      // starts earlier.
      church.mensalidades.put({
        id,
        ligada: antes?.ligada ?? false,
        inicio: antes?.inicio ?? novo.a_partir_de,
        valores: [...(outros ?? []), novo].sort(por(({ a_partir_de }) => a_partir_de)),
      });
      return c.body(null, 204);
    })

    .post('/excecoes', async (c) => {
      const { id } = ministerioCom(church, c, 'financeiro');
      const nova = await lerCorpo(c, NovaExcecao, 422);
      // Months compare correctly as text. Equal months are allowed and make an exception of a
      // single month.
      if (nova.ate_mes && nova.ate_mes < nova.de_mes) {
        recusar(422, 'O mês final não pode vir antes do inicial.');
      }
      const { pessoa_id } = pessoaDo(id, nova.pessoa_id);
      const excecao = church.excecoes.put({
        id: randomUUID(),
        ministerio_id: id,
        pessoa_id,
        tipo: nova.tipo,
        valor_centavos: nova.tipo === 'valor' ? nova.valor_centavos : null,
        de_mes: nova.de_mes,
        ate_mes: nova.ate_mes ?? null,
      });
      return c.json(linhaDaExcecao(excecao));
    })

    .delete('/excecoes/:excecao', (c) => {
      const { id } = ministerioCom(church, c, 'financeiro');
      const excecao = church.excecoes.get(c.req.param('excecao'));
      // An exception of another ministry answers like one that does not exist, and the check comes
      // before the delete.
      if (excecao?.ministerio_id !== id) return recusar(404, 'Esta exceção não existe mais.');
      church.excecoes.delete(excecao.id);
      return c.body(null, 204);
    })

    .post('/pagamentos', async (c) => {
      const { id } = ministerioCom(church, c, 'financeiro');
      const pago = await lerCorpo(c, Pagamento, 422);
      const pessoa = pessoaDo(id, pago.pessoa_id);
      // Must run before lancar: when cobrir reports a problem, the request ends here and no entry
      // reaches the ledger.
      const cobertura = cobrir(cobrancaDe(church, id, pessoa), pago);
      if ('problema' in cobertura) return recusar(422, cobertura.problema);
      // The cobertura is saved with the entry because the person's history reads its months and
      // credit back later. The amount recorded is the full payment, whatever part of it the marked
      // months take.
      const lancamento = lancar(church, {
        ministerio_id: id,
        tipo: 'entrada',
        origem: 'mensalidade',
        pessoa_id: pessoa.pessoa_id,
        valor_centavos: pago.valor_centavos,
        data: pago.data,
        forma: pago.forma,
        descricao: descreverMensalidades(pago.meses),
        comprovante: comprovanteEm(church, pago.comprovante),
        cobertura,
        criado_por: c.get('perfil').pessoa_id,
      });
      return c.json(linhaDoLancamento(church, lancamento));
    });
}
