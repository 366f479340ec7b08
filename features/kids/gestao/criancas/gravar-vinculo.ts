import { ApiError } from '@/core/api/errors';
import { type Escrita, escritaDeMudanca, gravarConferindo } from '@/core/data/escrita';
import {
  desvincularResponsavel,
  lerResponsaveis,
  permitirEdicaoNaFamilia,
  vincularResponsavel,
} from '@/features/kids/gestao/dados';
import { diz } from '@/features/kids/gestao/mudados';
import type { VinculoDoResponsavel } from '@/features/kids/gestao/registros';
import type { MemberResources } from '@/session/member-watcher';

const vinculoDe = async ({ api }: MemberResources, criancaId: string, pessoaId: string) =>
  (await lerResponsaveis(api, criancaId)).find((vinculo) => vinculo.pessoaId === pessoaId);

/**
 * Makes somebody a guardian. "novo" only where the church has answered so: a link that was found may be
 * somebody else's, with rights of its own, and isn't to be taken back.
 */
export const ligacao = (
  resources: MemberResources,
  criancaId: string,
  pessoaId: string,
): Escrita<'novo' | 'achado'> =>
  escritaDeMudanca<'novo' | 'achado'>(
    async () => {
      await vincularResponsavel(resources.api, criancaId, pessoaId);
      return 'novo';
    },
    async () => (await vinculoDe(resources, criancaId, pessoaId)) && 'achado',
  );

/** Takes a guardian's link away. "ja estava" where somebody else had done so before. */
export const desligamento = (
  resources: MemberResources,
  criancaId: string,
  pessoaId: string,
): Escrita<'feito' | 'ja estava'> => {
  const sumiu = async () => !(await vinculoDe(resources, criancaId, pessoaId)) && 'feito';
  return {
    gravar: async () => {
      try {
        await gravarConferindo(
          () => desvincularResponsavel(resources.api, criancaId, pessoaId),
          sumiu,
          { recusaVale: true },
        );
        return 'feito';
      } catch (erro) {
        if (erro instanceof ApiError && erro.status === 404 && (await sumiu())) return 'ja estava';
        throw erro;
      }
    },
    procurar: async () => (await sumiu()) || undefined,
    encerrar: () => {},
  };
};

/** Brings a link back as it was, with all its rights. */
export function religacao(
  resources: MemberResources,
  criancaId: string,
  { pessoaId, parentesco, podeRetirar, podeEditar }: VinculoDoResponsavel,
): Escrita<true> {
  const { api } = resources;
  const direitos = { parentesco, podeRetirar };
  const comDireitos = async (quais: object) => {
    const vinculo = await vinculoDe(resources, criancaId, pessoaId);
    return vinculo !== undefined && diz(vinculo, quais);
  };
  return {
    gravar: async () => {
      await gravarConferindo(
        () => vincularResponsavel(api, criancaId, pessoaId, direitos),
        () => comDireitos(direitos),
      );
      if (podeEditar) await edicao(resources, criancaId, pessoaId, true).gravar();
      return true;
    },
    procurar: async () => (await comDireitos({ ...direitos, podeEditar })) || undefined,
    encerrar: () => {},
  };
}

/** Whether a guardian may edit the child's record in the profile. */
export const edicao = (
  resources: MemberResources,
  criancaId: string,
  pessoaId: string,
  podeEditar: boolean,
): Escrita<unknown> =>
  escritaDeMudanca<unknown>(
    () => permitirEdicaoNaFamilia(resources.api, criancaId, pessoaId, podeEditar),
    async () => (await vinculoDe(resources, criancaId, pessoaId))?.podeEditar === podeEditar,
  );
