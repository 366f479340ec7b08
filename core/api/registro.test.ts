/*
 * Checks a record description in both directions against plain objects: reading what comes over
 * the wire, and building what goes out or has changed. Most tests share one description that mixes
 * required, optional, renamed and nested fields. `toEqual` takes a key that holds undefined as
 * absent, so a missing optional field does not show in the expected objects.
 */
import { numero, texto } from '@/core/api/dto';
import {
  cru,
  de,
  type Lido,
  lista,
  quanto,
  registro,
  sim,
  soODia,
  talvez,
  umDe,
} from '@/core/api/registro';

const contato = registro({ nome: cru, telefone: cru });
const crianca = registro({
  id: cru,
  dataNascimento: soODia,
  pessoasAutorizadas: texto,
  turmaId: texto,
  altura: numero,
  faltas: quanto,
  ativo: sim,
  situacao: umDe('na_sala', 'fora'),
  contatos: de('lista_de_contatos', lista(contato)),
  madrinha: talvez(contato),
});

test('a record is read by its description, whatever the church leaves out', () => {
  const lida: Lido<typeof crianca> = crianca({
    id: 'c1',
    data_nascimento: '2020-03-05T00:00:00Z',
    pessoas_autorizadas: ' Tio Rui ',
    altura: '110',
    ativo: true,
    situacao: 'no pátio',
    lista_de_contatos: [{ nome: 'Ana', telefone: 5 }],
    madrinha: { nome: 'Lia' },
    outra_coisa: 1,
  });
  // `altura` came as a text, not a number, and so counts as missing. The unknown `situacao` became
  // the last word of its list, and `faltas`, which was not sent, became 0.
  expect(lida).toEqual({
    id: 'c1',
    dataNascimento: '2020-03-05',
    pessoasAutorizadas: 'Tio Rui',
    faltas: 0,
    ativo: true,
    situacao: 'fora',
    contatos: [{ nome: 'Ana', telefone: '' }],
    madrinha: { nome: 'Lia', telefone: '' },
  });
  expect(() => crianca({ lista_de_contatos: 'Ana' })).toThrow();
});

test('of several names on the wire the first one that says something counts', () => {
  const { quando } = registro({ quando: de(['criado_em', 'created_at'], cru) })({
    criado_em: '',
    created_at: '2027-03-10',
  });
  expect(quando).toBe('2027-03-10');
});

test('only what is given goes out, and an empty text takes out what may be missing', () => {
  // Undefined keeps `altura` out, while false and null go out. The two empty texts part by their
  // readers: `texto` gives undefined for one, so it turns into null, and `cru` gives an empty
  // text, so the other stays.
  const linha = crianca.linha({
    id: ' c1 ',
    pessoasAutorizadas: '  ',
    turmaId: null,
    altura: undefined,
    ativo: false,
    contatos: [{ nome: ' Ana ', telefone: '' }],
  });
  expect(linha).toEqual({
    id: 'c1',
    pessoas_autorizadas: null,
    turma_id: null,
    ativo: false,
    lista_de_contatos: [{ nome: 'Ana', telefone: '' }],
  });
});

test('what somebody writes into a record is what will be read back', () => {
  const antes = crianca({ id: 'c1', pessoas_autorizadas: 'Tio Rui', altura: 110 });
  const depois = crianca.com(antes, { pessoasAutorizadas: ' ', turmaId: ' t1 ' });
  expect(depois).toEqual({ ...antes, pessoasAutorizadas: undefined, turmaId: 't1' });
  // The undefined in `depois` goes out as null, which empties the field; `altura` is equal on both
  // sides and stays out.
  expect(crianca.diferenca(depois, antes)).toEqual({ pessoas_autorizadas: null, turma_id: 't1' });
});
