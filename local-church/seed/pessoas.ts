/*
 * Builds the people of the church, their accounts in the app and the invitations, all tied
 * together by a short key such as 'ana'. `FICHAS` is the base: `seedPessoas` joins each row with
 * the small tables for photos and spouses, while `seedPerfis` makes accounts only for the keys in
 * `NO_APP`. `pessoaId` and `perfilId` turn a key into the ids that the other seeds use, so a
 * person and an account find each other without any lookup. The order of the rows matters, because
 * phone numbers are worked out from it.
 */
import type { Convite, Nivel, Papel, Perfil, Pessoa } from '@/local-church/registros/pessoas';
import { caminhoDaImagem, type NomeDaImagem } from '@/local-church/seed/imagens';

/**
 * 'visitante' is not a `Nivel`: it stands in that column to save another one, and `seedPessoas`
 * turns it into `membro` false and `nivel` null.
 */
type Ficha = [
  quem: string,
  nome: string,
  nascimento: string | null,
  sexo: 'M' | 'F' | null,
  nivel: Nivel | 'visitante',
];

/**
 * Add new rows at the end: a row in the middle shifts the phone numbers of all the rows after it.
 * Keys must be unique, since ids and e-mail addresses are made from them and `contatoDe` stops at
 * the first match. 'novo' has neither birth date nor sex, so readers must cope with null in both.
 */
const FICHAS: Ficha[] = [
  ['ana', 'Ana Souza', '1991-04-12', 'F', 'voluntario'],
  ['davi', 'Davi Lima', '1988-09-03', 'M', 'obreiro'],
  ['marta', 'Marta Reis', '1969-11-27', 'F', 'presbitero'],
  ['kezia', 'Kézia Prado', '1994-02-18', 'F', 'obreiro'],
  ['pedro', 'Pedro Alves', '1997-06-30', 'M', 'visitante'],
  ['ines', 'Inês Rocha', '1975-01-09', 'F', 'membro'],
  ['raul', 'Raul Dias', '1983-08-21', 'M', 'visitante'],
  ['sara', 'Sara Melo', '1990-12-05', 'F', 'voluntario'],
  ['novo', 'Elias Nunes', null, null, 'membro'],
  ['lia', 'Lia Campos', '1999-03-14', 'F', 'voluntario'],
  ['paulo', 'Paulo Teixeira', '1962-05-02', 'M', 'pastor_presidente'],
  ['helena', 'Helena Teixeira', '1965-10-16', 'F', 'pastor'],
  ['caio', 'Caio Ferraz', '1993-07-08', 'M', 'voluntario'],
  ['bruna', 'Bruna Martins', '1996-09-25', 'F', 'voluntario'],
  ['tiago', 'Tiago Rezende', '1990-01-31', 'M', 'voluntario'],
  ['rebeca', 'Rebeca Duarte', '1998-11-11', 'F', 'voluntario'],
  ['lucas', 'Lucas Amaral', '2001-02-06', 'M', 'voluntario'],
  ['joana', 'Joana Pires', '1987-04-29', 'F', 'voluntario'],
  ['priscila', 'Priscila Nogueira', '1992-08-17', 'F', 'voluntario'],
  ['otavio', 'Otávio Bastos', '1985-03-22', 'M', 'obreiro'],
  ['mateus', 'Mateus Vieira', '2000-05-19', 'M', 'voluntario'],
  ['samuel', 'Samuel Barros', '2003-10-02', 'M', 'voluntario'],
  ['debora', 'Débora Queiroz', '1989-06-13', 'F', 'voluntario'],
  ['noemi', 'Noemi Cardoso', '1978-12-20', 'F', 'voluntario'],
  ['rute', 'Rute Figueiredo', '1995-05-07', 'F', 'voluntario'],
  ['gabriel', 'Gabriel Moura', '1999-09-09', 'M', 'voluntario'],
  ['jose', 'José Carlos Batista', '1958-03-19', 'M', 'diacono'],
  ['antonia', 'Antônia Guedes', '1961-07-26', 'F', 'diacono'],
  ['wilson', 'Wilson Peixoto', '1970-02-11', 'M', 'voluntario'],
  ['cleide', 'Cleide Maria Aparecida dos Santos Albuquerque', '1966-08-04', 'F', 'voluntario'],
  ['larissa', 'Larissa Monteiro', '2002-01-23', 'F', 'voluntario'],
  ['vinicius', 'Vinícius Tavares', '2004-04-15', 'M', 'membro'],
  ['isabela', 'Isabela Rangel', '2005-11-30', 'F', 'membro'],
  ['felipe', 'Felipe Coutinho', '2003-07-12', 'M', 'membro'],
  ['beatriz', 'Beatriz Sampaio', '2001-12-08', 'F', 'membro'],
  ['joao', 'João Pedro Macedo', '2006-06-01', 'M', 'membro'],
  ['marcos', 'Marcos Aurélio Brito', '1973-09-14', 'M', 'obreiro'],
  ['sergio', 'Sérgio Valente', '1980-10-28', 'M', 'membro'],
  ['raimundo', 'Raimundo Freire', '1955-01-17', 'M', 'membro'],
  ['sonia', 'Sônia Azevedo', '1971-05-24', 'F', 'membro'],
  ['vera', 'Vera Pacheco', '1964-02-29', 'F', 'membro'],
  ['eduardo', 'Eduardo Siqueira', '1982-12-12', 'M', 'evangelista'],
  // Whoever wrote the record had only the address.
  ['iara', 'iara@orvu.test', '1998-10-03', 'F', 'voluntario'],
  ['carla', 'Carla Mendonça', '1986-08-30', 'F', 'voluntario'],
];

/**
 * The birth date in this person's row is not used: `seedPessoas` replaces it with one that falls
 * on `hoje`.
 */
const FAZ_ANIVERSARIO_HOJE = 'rebeca';

/**
 * Whoever is missing here gets a null photo.
 */
const FOTOS: Record<string, NomeDaImagem> = {
  ana: 'ana',
  davi: 'davi',
  kezia: 'kezia',
  caio: 'caio',
  rebeca: 'rebeca',
  jose: 'jose',
};

/**
 * Each couple is written in both directions, because `seedPessoas` looks up only the person's own
 * key. With one direction missing, one of the two would have no spouse.
 */
const CONJUGES: Record<string, string> = {
  ana: 'davi',
  davi: 'ana',
  paulo: 'helena',
  helena: 'paulo',
};

/**
 * The two prefixes keep person and account apart: 'ana' is 'pessoa-ana' as a person and
 * 'conta-ana' as an account. Neither function checks that the key exists.
 */
export const pessoaId = (quem: string) => `pessoa-${quem}`;
export const perfilId = (quem: string) => `conta-${quem}`;

/** Who asked the leaders never to be on a schedule without husband or wife. */
const PEDIRAM_PARA_SERVIR_JUNTO = ['davi'];

/**
 * Gives each row its own number that stays the same from run to run: row 0 has (11) 97100-2000 and
 * row 1 has (11) 97101-2137. The last part keeps its four digits up to row 58, where it is 9946.
 */
const telefone = (ordem: number) => `(11) 97${100 + ordem}-${2000 + ordem * 137}`;

/** What somebody wrote down to be called. */
export function contatoDe(quem: string) {
  // The position is needed as well as the row, since the phone is worked out from it; this way the
  // contact has the same number as the person in `seedPessoas`. A key that is not in `FICHAS`
  // gives an empty name instead of an error.
  const ordem = FICHAS.findIndex(([ficha]) => ficha === quem);
  return { nome: FICHAS[ordem]?.[1] ?? '', telefone: telefone(ordem) };
}

/**
 * `hoje` has to be written as year, month and day with a four-digit year, since the birthday keeps
 * what follows the first four characters: '2025-03-09' gives '1996-03-09'. `serve_com_conjuge`
 * belongs to the one who asked, so it is true for 'davi' and false for 'ana', although each is the
 * other's spouse.
 */
export function seedPessoas(hoje: string): Pessoa[] {
  return FICHAS.map(([quem, nome, nascimento, sexo, nivel], ordem) => {
    // Both lookups give undefined for most people, which the record turns into null below.
    const foto = FOTOS[quem];
    const conjuge = CONJUGES[quem];
    return {
      id: pessoaId(quem),
      nome,
      membro: nivel !== 'visitante',
      nivel: nivel === 'visitante' ? null : nivel,
      email: `${quem}@orvu.test`,
      telefone: telefone(ordem),
      // In a leap year every day can be a birthday.
      data_nascimento: quem === FAZ_ANIVERSARIO_HOJE ? `1996${hoje.slice(4)}` : nascimento,
      sexo,
      endereco: null,
      foto: foto ? caminhoDaImagem(foto) : null,
      conjuge_id: conjuge ? pessoaId(conjuge) : null,
      serve_com_conjuge: PEDIRAM_PARA_SERVIR_JUNTO.includes(quem),
    };
  });
}

/**
 * Who uses the app. Those without an account in `CONTAS_DA_IGREJA` write messages and lead
 * ministries, but nobody signs in as them.
 */
const NO_APP: Record<string, Partial<Perfil>> = {
  ana: {},
  davi: { roles: ['lider_ministerio', 'membro'] },
  marta: { roles: ['admin', 'membro'] },
  kezia: { roles: ['lider_ministerio', 'professor_kids', 'membro'] },
  pedro: { roles: ['visitante'], status_aprovacao: 'pendente', vinculo: 'membro_pendente' },
  ines: { ativo: false },
  raul: { roles: ['visitante'], status_aprovacao: 'recusado', vinculo: 'membro_pendente' },
  sara: {},
  novo: { onboarding_status: 'pendente' },
  iara: {},
  debora: { acessos_de_modulo: { liberados: ['kids'], bloqueados: [] } },
  ...Object.fromEntries(
    ['helena', 'otavio', 'jose', 'marcos', 'eduardo'].map((quem) => [
      quem,
      { roles: ['lider_ministerio', 'membro'] satisfies Papel[] },
    ]),
  ),
  ...Object.fromEntries(
    ['caio', 'bruna', 'tiago', 'rebeca', 'joana', 'antonia', 'mateus', 'larissa', 'vinicius'].map(
      (quem) => [quem, {}],
    ),
  ),
};

/**
 * What an entry states replaces the default as a whole and is not merged with it. That is why the
 * role lists in `NO_APP` repeat 'membro', and why 'debora' gives both `liberados` and
 * `bloqueados`. An empty entry is an approved, active member with no special access.
 */
export function seedPerfis(): Perfil[] {
  return Object.entries(NO_APP).map(([quem, diferente]) => ({
    id: perfilId(quem),
    pessoa_id: pessoaId(quem),
    email: `${quem}@orvu.test`,
    roles: ['membro'],
    ativo: true,
    status_aprovacao: 'aprovado',
    vinculo: 'membro',
    onboarding_status: 'dispensado',
    acessos_de_modulo: { liberados: [], bloqueados: [] },
    tema: null,
    ...diferente,
  }));
}

/**
 * The two invitations match the accounts: 'lia' has none in `NO_APP` and her invitation is open,
 * while 'sara' has one and hers is used.
 */
export const seedConvites = (): Convite[] => [
  { id: 'convite-da-lia', email: 'lia@orvu.test', pessoa_id: pessoaId('lia'), usado: false },
  { id: 'convite-usado', email: 'sara@orvu.test', pessoa_id: pessoaId('sara'), usado: true },
];
