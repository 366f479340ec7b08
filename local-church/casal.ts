import type { Church } from '@/local-church/church';
import type { Pessoa } from '@/local-church/registros/pessoas';

export const conjugeDe = (church: Church, pessoa: Pessoa): Pessoa | undefined =>
  pessoa.conjuge_id === null ? undefined : church.pessoas.get(pessoa.conjuge_id);

/** One of them is enough to ask for it. */
export const servemJuntos = (pessoa: Pessoa, conjuge: Pessoa) =>
  pessoa.serve_com_conjuge || conjuge.serve_com_conjuge;

/** Without whom a person does not want to serve. */
export function parDe(church: Church, pessoaId: string): Pessoa | undefined {
  const pessoa = church.pessoas.get(pessoaId);
  const conjuge = pessoa && conjugeDe(church, pessoa);
  return conjuge && servemJuntos(pessoa, conjuge) ? conjuge : undefined;
}
