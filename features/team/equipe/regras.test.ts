/*
 * Checks the team's rules on plain data, without a church or a screen. People and schedule rows go
 * through the same mappers as replies do, so the cases also cover how null, absent and unknown
 * fields arrive in the rules. `funcoes` and `equipe` are shared by the tests and only read.
 */
import { mapPessoaDaEquipeDto } from '@/core/data/equipe';
import { semanaEDia } from '@/core/domain/datas';
import { mapLinhaDaEscalaDto } from '@/features/schedules/linha-da-escala';
import type { FuncaoDoMinisterio } from '@/features/team/equipe/dados';
import {
  candidatasDeFora,
  contagemDaEquipe,
  contarFiltros,
  filtrarEquipe,
  linhaDaPessoa,
  numerosDaPessoa,
  ordenarEquipe,
  perguntaParaTirar,
  resumoDaPessoa,
} from '@/features/team/equipe/regras';

const funcao = (id: string, nome: string): FuncaoDoMinisterio => ({
  id,
  nome,
  ordem: 0,
  quantidadePadrao: 1,
  pessoasCount: 0,
});
const funcoes = [funcao('v', 'Vocal'), funcao('b', 'Baixo')];
/**
 * The id is the name itself, and everybody has an account unless `mais`, spread last, takes it
 * away.
 */
const pessoa = (nome: string, mais: object = {}) =>
  mapPessoaDaEquipeDto({ id: nome, nome, user_id: `conta de ${nome}`, ...mais });
/**
 * Given out of order on purpose. Ana's only role isn't among `funcoes`, as when a role has been
 * deleted.
 */
const equipe = ordenarEquipe([
  pessoa('Zeca', { funcao_ids: ['b', 'v'] }),
  pessoa('Estêvão Reis'),
  pessoa('Ana', { tesoureiro: true, funcao_ids: ['apagada'] }),
  pessoa('Lia', { lidera: true, funcao_ids: ['v'] }),
]);

test('the team is found by folded names, by who leads and by who has no role', () => {
  const nomes = (busca: string, filtro: 'todos' | 'lideres' | 'semFuncao', com = funcoes) =>
    filtrarEquipe(equipe, busca, filtro, com).map(({ nome }) => nome);
  // Lia leads and Ana is treasurer, so both come before the names in alphabetical order.
  expect(nomes('', 'todos')).toEqual(['Lia', 'Ana', 'Estêvão Reis', 'Zeca']);
  expect(nomes(' estevao', 'todos')).toEqual(['Estêvão Reis']);
  expect(nomes('', 'lideres')).toEqual(['Lia']);
  // Ana counts as without a role, though her list of ids isn't empty.
  expect(nomes('', 'semFuncao')).toEqual(['Ana', 'Estêvão Reis']);
  expect(nomes('', 'semFuncao', [])).toHaveLength(4);
  expect(contarFiltros(equipe, funcoes)).toEqual({ todos: 4, lideres: 1, semFuncao: 2 });
});

test('a row says what somebody does, else what is missing', () => {
  const linha = (mais: object, servico = true, com = funcoes) =>
    linhaDaPessoa(pessoa('Ana', mais), com, servico);
  // The ministry's order decides, not that of the person's ids.
  expect(linha({ funcao_ids: ['b', 'v'] }).texto).toBe('Vocal, Baixo');
  expect(linha({ user_id: null })).toEqual({
    texto: 'Sem função ainda · sem conta no app',
    falta: true,
  });
  expect(linha({ nivel_eclesiastico: 'diacono' }, false)).toEqual({
    texto: 'Diácono',
    falta: false,
  });
  // A level without a label reads as a plain member. With no roles in the ministry, none can be
  // missing either.
  expect(linha({ nivel_eclesiastico: 'bispo' }, true, []).texto).toBe('Membro');
});

test.each([
  [{}, 'Membro'],
  [{ tesoureiro: true, funcao_ids: ['b', 'v'] }, 'Membro · Tesoureiro · Vocal, Baixo'],
  [
    { lidera: true, tesoureiro: true, nivel_eclesiastico: 'diacono', user_id: null },
    'Diácono · Administrador e tesoureiro · sem conta no app',
  ],
])('somebody with %j in one line', (mais, linha) => {
  // Parts that don't apply leave no stray separator: with nothing set, only the title remains.
  expect(resumoDaPessoa(pessoa('Ana', mais), funcoes)).toBe(linha);
});

test('who may still join is whoever isn’t there', () => {
  const candidatas = [
    { id: 'Ana', nome: 'Ana' },
    { id: 'Rui', nome: 'Rui' },
  ];
  expect(candidatasDeFora(candidatas, [pessoa('Ana')])).toEqual([candidatas[1]]);
});

test('a team in figures', () => {
  expect(contagemDaEquipe(equipe.map(({ pessoa: uma }) => uma))).toBe(
    '4 pessoas · 1 administrador',
  );
  // Zero takes the plural.
  expect(contagemDaEquipe([pessoa('Ana')])).toBe('1 pessoa · 0 administradores');
});

test('the question before a removal names all that goes with it', () => {
  const tudo = pessoa('Ana Souza', { tesoureiro: true, lidera: true });
  expect(perguntaParaTirar(tudo, { servico: true })).toBe(
    'Tirar Ana da equipe? Sai também das funções, da tesouraria e da administração.',
  );
  expect(perguntaParaTirar(pessoa('Ana'), { servico: false })).toBe(
    'Tirar Ana do ministério? Sai também das funções.',
  );
});

test('a person’s schedules count by the church’s day, and once for several roles', () => {
  const linha = (escala_id: string, data: string, confirmada = false, pessoa_id = 'ana') =>
    mapLinhaDaEscalaDto({ escala_id, data, confirmada, pessoa_id });
  // On the 5th, `a` and `b` have passed: `a` counts once and as confirmed, though only one of its
  // two rows is, which makes 1 of 2, or 50 percent. The 8th is next although the 15th is listed
  // before it. Bia's row and the draft would each have given the 6th.
  const linhas = [
    linha('a', '2025-03-02', true),
    linha('a', '2025-03-02'),
    // The evening of the 4th.
    linha('b', '2025-03-05T01:30:00Z'),
    linha('c', '2025-03-15'),
    linha('d', '2025-03-08'),
    linha('e', '2025-03-06', true, 'bia'),
    mapLinhaDaEscalaDto({
      escala_id: 'f',
      data: '2025-03-06',
      pessoa_id: 'ana',
      status: 'rascunho',
    }),
  ];
  expect(numerosDaPessoa(linhas, 'ana', '2025-03-05')).toEqual({
    feitas: 2,
    confirmacao: 50,
    proxima: '2025-03-08',
  });
  // Nothing has passed by the 1st, and a share of nothing is null, not 0.
  expect(numerosDaPessoa(linhas, 'ana', '2025-03-01').confirmacao).toBeNull();
  expect(semanaEDia('2025-03-08').toLowerCase()).toBe('sáb 8');
});
