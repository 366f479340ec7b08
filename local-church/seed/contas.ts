/*
 * Lists the accounts that exist at the start and turns them into a map keyed by id. The list keeps
 * a description of each person beside the login data; seedContas leaves that description out and
 * gives each account the same first password.
 */
import type { Conta, SegundoFator } from '@/local-church/registros/contas';

/**
 * Shared by all the accounts built below, so a change here changes the login of each one.
 */
export const PRIMEIRA_SENHA = 'igreja-local';

type ContaDaIgreja = {
  id: string;
  email: string;
  /** For the list that the start command prints. */
  quem: string;
  /**
   * When left out, seedContas puts an empty array in its place, so the account has a list either
   * way.
   */
  segundosFatores?: SegundoFator[];
  /**
   * Stays undefined on the account when left out.
   */
  telefone?: string;
};

export const CONTAS_DA_IGREJA: ContaDaIgreja[] = [
  {
    id: 'conta-ana',
    email: 'ana@orvu.test',
    quem: 'Ana Souza: membro, serve no Louvor, participa dos Jovens, tem dois filhos',
  },
  {
    id: 'conta-davi',
    email: 'davi@orvu.test',
    quem: 'Davi Lima: lidera Louvor e Jovens, tesoureiro dos Jovens, casado com Ana',
  },
  { id: 'conta-marta', email: 'marta@orvu.test', quem: 'Marta Reis: administradora da igreja' },
  {
    id: 'conta-kezia',
    email: 'kezia@orvu.test',
    quem: 'Kézia Prado: lidera o ministério infantil',
  },
  { id: 'conta-pedro', email: 'pedro@orvu.test', quem: 'Pedro Alves: aguarda aprovação' },
  { id: 'conta-ines', email: 'ines@orvu.test', quem: 'Inês Rocha: perfil inativo' },
  { id: 'conta-raul', email: 'raul@orvu.test', quem: 'Raul Dias: perfil recusado' },
  {
    id: 'conta-sara',
    email: 'sara@orvu.test',
    quem: 'Sara Melo: membro com segundo fator',
    segundosFatores: ['totp', 'phone_code', 'backup_code'],
    telefone: '+55 11 98888-0142',
  },
  {
    id: 'conta-novo',
    email: 'novo@orvu.test',
    quem: 'Elias Nunes: membro com questionário em aberto e ficha incompleta',
  },
  {
    id: 'conta-joana',
    email: 'joana@orvu.test',
    quem: 'Joana Pires: serve no Louvor; uma filha em revisão, um filho que só o pai edita',
  },
  {
    id: 'conta-iara',
    email: 'iara@orvu.test',
    quem: 'Iara: acabou de chegar, sem nome na ficha e sem nenhuma escala',
  },
  {
    id: 'conta-larissa',
    email: 'larissa@orvu.test',
    quem: 'Larissa Monteiro: tesoureira dos Jovens, não lidera nada',
  },
];

/**
 * Each call builds new objects and copies the factor lists, so changing a returned account reaches
 * neither CONTAS_DA_IGREJA nor a later call. Of two entries with the same id, the map would keep
 * the last.
 */
export function seedContas(): Map<string, Conta> {
  return new Map(
    CONTAS_DA_IGREJA.map(({ id, email, segundosFatores = [], telefone }) => [
      id,
      { id, email, senha: PRIMEIRA_SENHA, segundosFatores: [...segundosFatores], telefone },
    ]),
  );
}
