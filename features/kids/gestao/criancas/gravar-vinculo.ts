/*
 * Builds the writes that link a guardian to a child, take the link away, and switch the guardian's
 * right to edit the record. The link as a whole and the edit right alone are described apart and
 * handed to the shared change helpers, and both read the same list of the child's guardians. A
 * link is written without the edit right, which follows as a second change once the link is there.
 */
import { ApiError } from '@/core/api/errors';
import { gravarConferindo } from '@/core/data/escrita';
import { type Coisa, exclusao, existencia, mudanca, novaEdicao } from '@/core/data/mudanca';
import { minhaOuDeles } from '@/core/domain/juntar-mudancas';
import {
  desvincularResponsavel,
  lerResponsaveis,
  permitirEdicaoNaFamilia,
  vincularResponsavel,
} from '@/features/kids/gestao/dados';
import type { PessoaParaVincular, VinculoDoResponsavel } from '@/features/kids/gestao/registros';
import type { MemberResources } from '@/session/member-watcher';

/**
 * Undefined means that the person is not linked: for the link that is a state like the other, for
 * the edit right it ends the read with an error.
 */
const lerVinculo = async ({ api }: MemberResources, criancaId: string, pessoaId: string) =>
  (await lerResponsaveis(api, criancaId)).find((vinculo) => vinculo.pessoaId === pessoaId);

/** Whether a guardian may edit the child's record in the profile. */
const edicaoNaFamilia = (
  resources: MemberResources,
  criancaId: string,
  pessoaId: string,
): Coisa<boolean> => ({
  ler: async () => {
    const vinculo = await lerVinculo(resources, criancaId, pessoaId);
    if (!vinculo) throw new ApiError(404, 'Esta pessoa não é mais responsável pela criança.');
    return vinculo.podeEditar;
  },
  gravar: (pode) => permitirEdicaoNaFamilia(resources.api, criancaId, pessoaId, pode),
  juntar: minhaOuDeles,
  // The switch itself takes it back.
  definitiva: true,
});

/** That somebody is a guardian, with what he or she may do. */
const vinculoDe = (resources: MemberResources, criancaId: string, pessoaId: string) => {
  const { api } = resources;
  const ler = () => lerVinculo(resources, criancaId, pessoaId);
  const vinculo = existencia<VinculoDoResponsavel>({
    ler,
    apagar: () => desvincularResponsavel(api, criancaId, pessoaId),
    trazer: async ({ nome, parentesco, podeRetirar, podeEditar }) => {
      await gravarConferindo(
        () => vincularResponsavel(api, criancaId, pessoaId, { parentesco, podeRetirar }),
        ler,
      );
      // Linking sends only the kinship and the right to take the child out, so a link that also
      // had the edit right needs a second write.
      if (!podeEditar) return;
      const edicao = edicaoNaFamilia(resources, criancaId, pessoaId);
      // The change goes from false to true, as the link above was sent without this right.
      const permitir = mudanca(edicao, novaEdicao(false), true);
      // Told apart from a link that didn't come back: that one is there, with less than it had.
      await permitir.gravar().catch(() => {
        throw new ApiError(422, `${nome} voltou, mas ainda não edita a ficha em Família.`);
      });
    },
    conteudo: ({ parentesco, podeRetirar, podeEditar }) => [parentesco, podeRetirar, podeEditar],
  });
  return {
    ...vinculo,
    // Asks only for an undo with an open outcome that brings back somebody who may take the child
    // out. Where the link goes, `fica` is undefined and nothing is asked.
    confirmar: ({ fica, emDuvida, desfaz }) =>
      desfaz && emDuvida && fica?.podeRetirar
        ? {
            texto: `Outra pessoa da equipe também pode ter desvinculado ${fica.nome}. Com o vínculo de volta, ${fica.nome} pode retirar a criança.`,
            confirmar: 'Vincular de novo',
          }
        : undefined,
  } satisfies Coisa<VinculoDoResponsavel | undefined>;
};

/** Makes somebody a guardian who may take the child out. Whoever is one already keeps the rights that stand. */
export const ligacao = (
  resources: MemberResources,
  criancaId: string,
  { id: pessoaId, nome }: PessoaParaVincular,
) =>
  mudanca<VinculoDoResponsavel | undefined>(
    vinculoDe(resources, criancaId, pessoaId),
    novaEdicao<VinculoDoResponsavel | undefined>(undefined),
    { pessoaId, nome, parentesco: 'responsavel', podeRetirar: true, podeEditar: false },
    { cedendo: true },
  );

/**
 * Takes the whole link and not just the id, because `trazer` needs the name, the kinship and both
 * rights to put it back.
 */
export const desligamento = (
  resources: MemberResources,
  criancaId: string,
  vinculo: VinculoDoResponsavel,
) => exclusao(vinculoDe(resources, criancaId, vinculo.pessoaId), vinculo);

export const permissaoDeEditar = (
  resources: MemberResources,
  criancaId: string,
  { pessoaId, podeEditar }: VinculoDoResponsavel,
  pode: boolean,
) => mudanca(edicaoNaFamilia(resources, criancaId, pessoaId), novaEdicao(podeEditar), pode);
