/*
 * Tests which receipt paths are accepted and how they become links, and what is sent to the church
 * for an action. A mocked `post` stands in for the API client, so the tests can look at the number
 * of requests and their bodies. Rows of an action pass through `detalheDaAcaoDeRow` first, as the
 * request helpers take its result.
 */
import type { ApiClient } from '@/core/api/client';
import { eComprovanteDaApi, linkDoComprovante } from '@/features/finance/dados/comprovantes';
import { dadosDaAcao, gastarNaAcao, planoAtual } from '@/features/finance/dados/requisicoes';
import { detalheDaAcaoDeRow } from '@/features/finance/registros';

/**
 * '0a' sixteen times makes the 32 hex digits that the pattern demands.
 */
const RECIBO = `/api/arquivos/${'0a'.repeat(16)}.jpg`;

// The pattern is tied to both ends and knows lower case only: a query after the extension fails at
// the end, a host in front fails at the start, and '../' has characters that are no hex digits.
test.each([
  [RECIBO, true],
  [RECIBO.toUpperCase(), false],
  [RECIBO.replace('.jpg', '.gif'), false],
  [`${RECIBO}?x=1`, false],
  [`https://outro.example${RECIBO}`, false],
  [`/api/arquivos/../${'0a'.repeat(16)}.jpg`, false],
])('%s is a receipt of the church: %s', (caminho, eComprovante) => {
  expect(eComprovanteDaApi(caminho)).toBe(eComprovante);
});

test('a receipt opens by the link that the church gives, and nothing else is asked for one', async () => {
  const post = jest.fn();
  const api = { baseUrl: 'https://igreja.example', post } as unknown as ApiClient;
  // A path without a host gets `baseUrl` in front.
  post.mockResolvedValueOnce({ caminho: '/api/arquivos/x?acesso=1' });
  expect(await linkDoComprovante(api, 'min-a', RECIBO)).toBe(
    'https://igreja.example/api/arquivos/x?acesso=1',
  );
  // The scheme is recognised in capitals too, so this address comes back unchanged, without
  // `baseUrl`.
  post.mockResolvedValueOnce({ caminho: 'HTTPS://arquivos.example/x' });
  expect(await linkDoComprovante(api, 'min-a', RECIBO)).toBe('HTTPS://arquivos.example/x');
  await expect(linkDoComprovante(api, 'min-a', 'https://outro.example/x')).rejects.toThrow();
  // Two calls for three attempts: the foreign address is refused before anything is posted.
  expect(post).toHaveBeenCalledTimes(2);
});

test('an expense of an action goes out without the kind that its sheet gives it', async () => {
  const post = jest.fn().mockResolvedValue({ id: 'gasto' });
  const pago = {
    data: '2027-03-10',
    forma: 'pix',
    categoria: 'material',
    descricao: 'Cabos',
  } as const;
  const daFolha = { tipo: 'saida', valorCentavos: 5000, ...pago };
  await gastarNaAcao({ post } as unknown as ApiClient, 'min-a', 'acao-a', daFolha);
  // The second argument of `post` is the body: `tipo` is gone and `valorCentavos` has become
  // `valor_centavos`.
  expect(post.mock.calls[0][1]).toEqual({ valor_centavos: 5000, ...pago });
});

test('an action is sent back as it was, without what the church has worked out', () => {
  // Both owe 9000 in parts of 3000; only Bia's amount is marked as her own.
  const pessoa = { pessoa_id: 'ana', deve_centavos: 9000, parcela_propria_centavos: 3000 };
  const linha = {
    nome: 'Acampamento',
    modo: 'inscricao',
    meta_centavos: 50000,
    parcelas: 3,
    lista_de_participantes: [pessoa, { ...pessoa, pessoa_id: 'bia', valor_proprio: true }],
  };
  const acao = detalheDaAcaoDeRow(linha);
  expect(dadosDaAcao(acao)).toMatchObject({ nome: 'Acampamento', metaCentavos: undefined });
  // Ana's 9000 is left out because it isn't her own amount, while Bia's goes back as
  // `valorCentavos`.
  expect(planoAtual(acao)).toEqual([
    { pessoaId: 'ana', parcelaCentavos: 3000 },
    { pessoaId: 'bia', valorCentavos: 9000, parcelaCentavos: 3000 },
  ]);
  // Without instalments in the action, Ana's 3000 is left out as well, and only her id remains.
  const semParcelas = detalheDaAcaoDeRow({ ...linha, parcelas: null });
  expect(planoAtual(semParcelas)[0]).toEqual({ pessoaId: 'ana' });
});
