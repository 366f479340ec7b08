import type { Church } from '@/local-church/church';
import { por } from '@/local-church/ordem';
import type { Pessoa } from '@/local-church/registros/pessoas';

export type Integrante = {
  pessoa: Pessoa;
  /** The names of what the person does. */
  funcoes: string[];
  desde: string;
};

/** Everybody who belongs to a ministry, by name. */
export const pessoasDo = (church: Church, ministerioId: string) =>
  church.vinculos
    .rows()
    .filter(({ ministerio_id }) => ministerio_id === ministerioId)
    .flatMap((vinculo) => {
      const pessoa = church.pessoas.get(vinculo.pessoa_id);
      return pessoa ? [{ pessoa, vinculo }] : [];
    })
    .sort(por(({ pessoa }) => pessoa.nome));

/** Who serves in a ministry, by name. */
export const equipeDe = (church: Church, ministerioId: string): Integrante[] =>
  pessoasDo(church, ministerioId)
    .filter(({ vinculo }) => vinculo.tipo_vinculo === 'voluntario')
    .map(({ pessoa, vinculo }) => ({
      pessoa,
      funcoes: vinculo.funcao_ids.flatMap((id) => church.funcoes.get(id)?.nome ?? []),
      desde: vinculo.desde,
    }));

/** How the leaders' lists name somebody. */
export const pessoaNaRede = ({ pessoa: { id, nome, foto } }: Integrante) => ({
  pessoa_id: id,
  nome,
  foto,
});
