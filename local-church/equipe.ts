import type { Church } from '@/local-church/church';
import { por } from '@/local-church/ordem';
import type { Pessoa } from '@/local-church/registros/pessoas';

export type Integrante = {
  pessoa: Pessoa;
  /** The names of what the person does. */
  funcoes: string[];
  desde: string;
};

/** Who serves in a ministry, by name. */
export const equipeDe = (church: Church, ministerioId: string): Integrante[] =>
  church.vinculos
    .rows()
    .filter(
      ({ ministerio_id, tipo_vinculo }) =>
        ministerio_id === ministerioId && tipo_vinculo === 'voluntario',
    )
    .flatMap(({ pessoa_id, funcao_ids, desde }) => {
      const pessoa = church.pessoas.get(pessoa_id);
      const funcoes = funcao_ids.flatMap((id) => church.funcoes.get(id)?.nome ?? []);
      return pessoa ? [{ pessoa, funcoes, desde }] : [];
    })
    .sort(por(({ pessoa }) => pessoa.nome));

/** How the leaders' lists name somebody. */
export const pessoaNaRede = ({ pessoa: { id, nome, foto } }: Integrante) => ({
  pessoa_id: id,
  nome,
  foto,
});
