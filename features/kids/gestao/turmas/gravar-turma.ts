/*
 * Builds the two writes for a class: a create that compares what was sent with the classes already
 * listed, and an edit handed to `mudanca` as separate read, write and merge steps. Both read the
 * whole list through `lerTurmas`, and both change an existing class by sending only what
 * `turmaDaLinha.diferenca` finds between two versions.
 */
import { ApiError } from '@/core/api/errors';
import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { type Edicao, mudanca } from '@/core/data/mudanca';
import { juntarCampos, mesmo } from '@/core/domain/juntar-mudancas';
import { alterarTurma, criarTurma, lerTurmas } from '@/features/kids/gestao/dados';
import { type Turma, turmaDaLinha } from '@/features/kids/gestao/registros';
import type { MemberResources } from '@/session/member-watcher';

export const novaTurma = (
  { api, scope }: MemberResources,
  turma: Turma,
  envios: EnviosDoFormulario<Turma>,
  conhecidos: readonly Turma[] | undefined,
) =>
  criarConferindo({
    scope,
    pedido: ['turma', turma],
    conhecidos,
    criar: () => criarTurma(api, turma),
    listar: () => lerTurmas(api),
    // A listed class has an id of its own, so it borrows this one's before the comparison;
    // otherwise the ids alone would make equal classes differ.
    igual: (outra) => mesmo({ ...outra, id: turma.id }, turma),
    formulario: {
      envios,
      corrigir: async (outra) => {
        // Takes the form's values but the id of the class found, so that the correction lands on
        // that one.
        const corrigida = { ...turma, id: outra.id };
        await alterarTurma(api, outra.id, turmaDaLinha.diferenca(corrigida, outra));
        return corrigida;
      },
    },
  });

export const edicaoDaTurma = ({ api }: MemberResources, edicao: Edicao<Turma>, minha: Turma) =>
  mudanca(
    {
      ler: async () => {
        const turma = (await lerTurmas(api)).find(({ id }) => id === minha.id);
        if (!turma) throw new ApiError(404, 'Esta turma não existe mais.');
        return turma;
      },
      gravar: (fica, era) => alterarTurma(api, minha.id, turmaDaLinha.diferenca(fica, era)),
      juntar: juntarCampos,
    },
    edicao,
    minha,
  );
