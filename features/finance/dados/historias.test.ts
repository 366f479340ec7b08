/*
 * Plays random histories of two treasurers who book money over a line that loses answers, then
 * checks that what each was told is booked matches what the ledger counts under their name. In
 * each history, eight steps open or reuse a sheet and send it through `registrar`; posts held back
 * in `aCaminho` land later, out of turn. The church's `lancamentos` table is shared by all
 * histories and is emptied of new rows at the start of each. A last small offering on a good line
 * lets open questions surface before the comparison.
 */
import { connectionFailed } from '@/core/api/errors';
import { novosEnvios } from '@/core/data/criar-conferindo';
import { type Escrita, Pergunta } from '@/core/data/escrita';
import {
  escritaDaContribuicao,
  escritaDaMensalidade,
  escritaDoLancamento,
} from '@/features/finance/dados/gravar-lancamento';
import type {
  Lancamento,
  PagamentoDaMensalidade,
  PagamentoNaAcao,
} from '@/features/finance/registros';
import { formatarReais } from '@/features/finance/regras/dinheiro';
import { descreverMensalidades } from '@/local-church/financas';
import { extrato } from '@/local-church/livro';
import { DEMORA_MS, historias, type Sorte } from '@/local-church/test-historias';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

const JOVENS = 'min-jovens';
const HOJE = '2027-03-10';
/**
 * Day and form are the same for all payments here, so entries differ just by kind, amount, person
 * or month, and look-alikes come up often.
 */
const pago = { data: HOJE, forma: 'pix' } as const;

let igreja: TestChurch;
beforeAll(async () => {
  // 10:00 at -03:00 is 13:00 UTC, so the day is `HOJE` in either zone.
  igreja = await startTestChurch({ now: () => new Date(`${HOJE}T10:00:00-03:00`) });
});
afterAll(() => igreja.stop());

const NOMES = { larissa: 'Larissa Monteiro', davi: 'Davi Lima' } as const;
const PESSOAS = {
  'pessoa-vinicius': 'Vinícius Tavares',
  'pessoa-joao': 'João Pedro Macedo',
} as const;

/** Enough for a month and a bit: what is paid for it goes on to later ones. */
const COM_CREDITO = 'pessoa-joao';

/** What a sheet asks for. */
type Dito = {
  pessoaId: keyof typeof PESSOAS;
  valorCentavos: number;
  mes: string;
  excedente: 'proximo_mes' | 'credito_ano';
};

/**
 * Two choices for each of four fields give 16 combinations, few enough for the same payment to
 * come up again within a history.
 */
const sortear = ({ um }: Sorte): Dito => ({
  pessoaId: um(['pessoa-vinicius', 'pessoa-joao']),
  valorCentavos: um([3000, 5000]),
  mes: um(['2027-04', '2027-05']),
  excedente: um(['proximo_mes', 'credito_ano']),
});

type Recursos = Parameters<typeof escritaDoLancamento>[0];
/**
 * `descricao` must give the very words built from the ledger at the end, since the two are
 * compared as text.
 */
type Folha = { escrita: (dito: Dito) => Escrita<unknown>; descricao: (dito: Dito) => string };

type AbreFolha = (recursos: Recursos) => Folha;

const deOferta: AbreFolha = (recursos) => {
  // Made once per opened sheet and not per write, so that a second try from the same sheet still
  // knows of the first. Opening another sheet starts with an empty memory.
  const envios = novosEnvios<Lancamento>();
  return {
    escrita: ({ valorCentavos }) => {
      const nova = { ...pago, valorCentavos, tipo: 'entrada', descricao: 'Oferta' } as const;
      return escritaDoLancamento(recursos, JOVENS, nova, envios);
    },
    descricao: () => '(Oferta)',
  };
};

/** Each opens a sheet; it keeps in mind what it has sent. */
const FOLHAS: readonly AbreFolha[] = [
  deOferta,
  (recursos) => {
    const envios = novosEnvios<PagamentoNaAcao>();
    return {
      escrita: ({ valorCentavos, pessoaId }) => {
        const nova = { ...pago, valorCentavos, pessoaId };
        return escritaDaContribuicao(recursos, JOVENS, 'acao-som', nova, envios);
      },
      descricao: ({ pessoaId }) => `de ${PESSOAS[pessoaId]} (Caixa de som nova)`,
    };
  },
  (recursos) => {
    const envios = novosEnvios<PagamentoDaMensalidade>();
    return {
      escrita: ({ valorCentavos, pessoaId, mes, excedente }) => {
        // The choice about a surplus is sent just when there can be one: 3000 from
        // 'pessoa-vinicius' sends undefined, 5000 from the same person sends the drawn
        // `excedente`, and `COM_CREDITO` sends it with either amount.
        const sobra = valorCentavos > 3000 || pessoaId === COM_CREDITO;
        const novo = { ...pago, valorCentavos, pessoaId, meses: [mes] };
        const completo = { ...novo, excedente: sobra ? excedente : undefined };
        return escritaDaMensalidade(recursos, JOVENS, completo, envios);
      },
      descricao: ({ pessoaId, mes }) => `de ${PESSOAS[pessoaId]} (${descreverMensalidades([mes])})`,
    };
  },
];

type Membro = Awaited<ReturnType<TestChurch['entrar']>>;

/** Somebody who books money on a bad line. */
function tesoureiro({ client, cache, scope }: Membro, quem: keyof typeof NOMES, historia: number) {
  // Read at the moment of each request, so changing `resposta` or `caiu` takes effect on a client
  // that sheets already hold.
  const linha = { caiu: false, resposta: 'chega' };
  /** Requests on their way, though the phone has given them up. */
  const aCaminho: (() => Promise<unknown>)[] = [];
  const api: typeof client = {
    ...client,
    async post(...pedido) {
      // Reversals get through whatever `resposta` says; the bad line cuts the other posts.
      if (linha.resposta === 'chega' || pedido[0].endsWith('/estorno')) {
        return client.post(...pedido);
      }
      linha.caiu = true;
      // With 'se perde' the server has done the work before the caller sees a failure. With 'vem
      // tarde' the request is kept for later, and with 'nunca sai' nothing is ever sent. All three
      // look the same to the sheet.
      if (linha.resposta === 'se perde') await client.post(...pedido);
      if (linha.resposta === 'vem tarde') aCaminho.push(() => client.post(...pedido));
      throw connectionFailed('cut');
    },
    async getPath(...pedido) {
      // Once a post was cut, reads fail too, so a write can't find out within the same attempt
      // whether it was booked.
      if (linha.caiu) throw connectionFailed('cut');
      return client.getPath(...pedido);
    },
  };
  return {
    quem,
    linha,
    aCaminho,
    // What the phone remembers of one history must not reach the next one.
    recursos: { api, cache, scope: { ...scope, userId: `${quem} ${historia}` } },
    /** All that this treasurer has been told is booked. */
    sabe: [] as string[],
  };
}

test(
  'on a bad line each treasurer is told of all that counts, and each thing counts once',
  async () => {
    const larissa = await igreja.entrar('larissa');
    const davi = await igreja.entrar('davi');
    const { lancamentos } = igreja.church;
    const { client: api, cache, scope } = larissa;
    const comCredito = { ...pago, pessoaId: COM_CREDITO, valorCentavos: 6500, meses: ['2027-03'] };
    // Goes through the plain client, so this payment can't be lost. Its row is in `deAntes`, which
    // keeps it through all histories.
    await escritaDaMensalidade(
      { api, cache, scope },
      JOVENS,
      { ...comCredito, excedente: 'credito_ano' },
      novosEnvios(),
    ).gravar();
    const deAntes = new Set(lancamentos.rows().map(({ id }) => id));

    await historias(30, async (sorte, contar, historia) => {
      // Without this, entries of an earlier history would raise questions about duplicates and be
      // counted in this one.
      for (const { id } of lancamentos.rows()) if (!deAntes.has(id)) lancamentos.delete(id);
      const pessoas = [
        tesoureiro(larissa, 'larissa', historia),
        tesoureiro(davi, 'davi', historia),
      ] as const;
      // Holds at most one unsettled sheet per treasurer, with what was last typed into it.
      const folhas = new Map<string, { folha: Folha; dito: Dito }>();

      // Tries until the matter is settled. True means the treasurer knows it is booked and `sabe`
      // has it; false means they gave up without knowing, and the sheet stays open. A `Pergunta`
      // is answered with yes and the same write is tried again.
      const registrar = async (pessoa: (typeof pessoas)[number], folha: Folha, dito: Dito) => {
        const { quem, linha, sabe } = pessoa;
        const qual = `${formatarReais(dito.valorCentavos)} ${folha.descricao(dito)}`;
        const escrita = folha.escrita(dito);
        for (;;) {
          linha.caiu = false;
          const erro = await escrita.gravar().then(
            () => undefined,
            (falha) => falha,
          );
          contar(`${quem}: ${qual}, a resposta ${linha.resposta}: ${erro?.message ?? 'feito'}`);
          // Lifts the cut left by the failed post; otherwise the reads of `procurar` below would
          // fail as well.
          linha.caiu = false;
          if (!erro) {
            escrita.encerrar?.();
            sabe.push(qual);
            return true;
          }
          if (!(erro instanceof Pergunta)) {
            if (sorte.acaso() < 0.5) return false;
            // Nothing else is pressed, and the screen looks once the line is back.
            const achado = await escrita.procurar();
            contar(achado ? 'a tela acha' : 'a tela não acha');
            if (!achado) return false;
            escrita.encerrar?.();
            sabe.push(qual);
            return true;
          }
          // Takes what stands between 'foi feito: ' and '. Se era engano': the question tells of
          // an earlier booking, which this treasurer now knows of. Without a match `outra` is
          // undefined.
          const [, outra] = /foi feito: (.*?)\. Se era engano/.exec(erro.message) ?? [];
          // An equal entry under their own name confirms `qual`; one made by the other treasurer
          // adds nothing. Saying yes then books another, so `qual` may rightly be in `sabe` twice.
          if (outra) sabe.push(outra);
          else if (erro.message.includes(`igual, feito por ${NOMES[quem]}`)) sabe.push(qual);
          erro.seguir();
        }
      };

      for (let passo = 0; passo < 8; passo++) {
        const pessoa = sorte.um(pessoas);
        // Late posts land before the next step. `splice(0)` empties the list, so each is sent
        // once, and a refusal is ignored because nobody waits for the answer.
        for (const enviar of pessoa.aCaminho.splice(0)) await enviar().catch(() => {});
        const aberta = sorte.acaso() < 0.5 ? folhas.get(pessoa.quem) : undefined;
        const folha = aberta?.folha ?? sorte.um(FOLHAS)(pessoa.recursos);
        // A reused sheet either repeats what it tried or is filled in anew, which covers both a
        // plain retry and a changed form.
        const dito = aberta && sorte.acaso() < 0.5 ? aberta.dito : sortear(sorte);
        contar(`${pessoa.quem} ${aberta ? 'fica na folha' : 'abre outra folha'}`);
        // 'se perde' stands twice to be drawn more often than the others.
        pessoa.linha.resposta = sorte.um([
          'chega',
          'se perde',
          'se perde',
          'vem tarde',
          'nunca sai',
        ]);
        if (await registrar(pessoa, folha, dito)) folhas.delete(pessoa.quem);
        else folhas.set(pessoa.quem, { folha, dito });
      }

      for (const pessoa of pessoas) {
        for (const enviar of pessoa.aCaminho.splice(0)) await enviar().catch(() => {});
        pessoa.linha.resposta = 'chega';
        // One centavo is never drawn by `sortear`, so this entry can't pass for an earlier one. It
        // is the last chance for a question to tell of bookings still unknown to this treasurer.
        await registrar(pessoa, deOferta(pessoa.recursos), { ...sortear(sorte), valorCentavos: 1 });
        // Counts rows of this history by this treasurer, leaving out reversals and what they
        // reversed.
        const valem = extrato(igreja.church, lancamentos.rows())
          .filter((um) => !deAntes.has(um.id) && !um.estorno_de && !um.estornado_por)
          .filter((um) => um.criado_por_nome === NOMES[pessoa.quem])
          .map(({ valor_centavos, pessoa_nome, descricao }) =>
            [formatarReais(valor_centavos), pessoa_nome && `de ${pessoa_nome}`, `(${descricao})`]
              .filter(Boolean)
              .join(' '),
          );
        // Sorted lists and not sets: a payment booked twice but told once makes the test fail,
        // while the order of booking doesn't matter.
        expect(valem.sort()).toEqual(pessoa.sabe.sort());
      }
    });
  },
  DEMORA_MS,
);
