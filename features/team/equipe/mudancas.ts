import { ApiError } from '@/core/api/errors';
import { amend } from '@/core/data/data-cache';
import { lerEquipe, type PessoaDaEquipe } from '@/core/data/equipe';
import { type Escrita, escritaDeMudanca, gravarConferindo } from '@/core/data/escrita';
import { juntarListas, mesmo } from '@/core/domain/juntar-mudancas';
import {
  definirFuncoes,
  definirLideranca,
  definirTesouraria,
  definirVinculo,
  entrarNaEquipe,
  equipeDaGestaoOptions,
  type Onde,
  sairDaEquipe,
  type VinculoNaEquipe,
} from '@/features/team/equipe/dados';
import type { MemberResources } from '@/session/member-watcher';

// What became of a write says the team as it stands afterwards, whatever its reply said.

const lerPessoa = async ({ api, ministerioId }: Onde, pessoaId: string) =>
  (await lerEquipe(api, ministerioId)).find(({ id }) => id === pessoaId);

/** Where a change is written, and where the screens take the team from. */
export type NaTela = Onde & MemberResources;

/** Shows a change that the church has, also where the team can't be read again just now. */
const mostrar = (
  { api, cache, scope, ministerioId }: NaTela,
  pessoaId: string,
  mudar: (pessoa: PessoaDaEquipe) => PessoaDaEquipe | undefined,
) =>
  amend<PessoaDaEquipe[]>(
    cache,
    equipeDaGestaoOptions(api, scope, ministerioId).queryKey,
    (equipe) =>
      equipe.flatMap((pessoa) => (pessoa.id === pessoaId ? (mudar(pessoa) ?? []) : pessoa)),
  );

/** `mudar` makes of the person what the change makes of them: whom it leaves alone has it already. */
const mudanca = (
  onde: NaTela,
  pessoaId: string,
  gravar: () => Promise<unknown>,
  mudar: (pessoa: PessoaDaEquipe) => PessoaDaEquipe,
): Escrita<true> =>
  escritaDeMudanca<true>(
    async () => {
      await gravar();
      mostrar(onde, pessoaId, mudar);
      return true;
    },
    async () => {
      const pessoa = await lerPessoa(onde, pessoaId);
      return pessoa !== undefined && mesmo(pessoa, mudar(pessoa));
    },
  );

export type Entrada = {
  /** Has been in the team before: to take the person out again would take roles and treasury too. */
  jaEstava: boolean;
};

export function entrada(onde: Onde, pessoaId: string, vinculo?: VinculoNaEquipe): Escrita<Entrada> {
  let recusada = false;
  return escritaDeMudanca(
    async () => {
      recusada = false;
      await entrarNaEquipe(onde, pessoaId, vinculo).catch((erro) => {
        recusada = erro instanceof ApiError && erro.status === 409;
        throw erro;
      });
      return { jaEstava: false };
    },
    async () => {
      const pessoa = await lerPessoa(onde, pessoaId);
      if (!pessoa) return undefined;
      const { lidera, tesoureiro, funcaoIds } = pessoa;
      return { jaEstava: recusada || lidera || tesoureiro || funcaoIds.length > 0 };
    },
  );
}

/**
 * Answers with the person as the church had them at that moment, for the way back: another leader may
 * have given them something since the list was read.
 */
export function saida(onde: NaTela, pessoaId: string): Escrita<{ antes?: PessoaDaEquipe }> {
  let antes: PessoaDaEquipe | undefined;
  return escritaDeMudanca(
    async () => {
      antes = (await lerPessoa(onde, pessoaId)) ?? antes;
      await sairDaEquipe(onde, pessoaId);
      mostrar(onde, pessoaId, () => undefined);
      return { antes };
    },
    async () => !(await lerPessoa(onde, pessoaId)) && { antes },
  );
}

export const novoVinculo = (
  onde: NaTela,
  pessoaId: string,
  tipoVinculo: VinculoNaEquipe,
): Escrita<true> =>
  mudanca(
    onde,
    pessoaId,
    () => definirVinculo(onde, pessoaId, tipoVinculo),
    (pessoa) => ({ ...pessoa, tipoVinculo }),
  );

export const tesouraria = (onde: NaTela, pessoaId: string, tesoureiro: boolean): Escrita<true> =>
  mudanca(
    onde,
    pessoaId,
    () => definirTesouraria(onde, pessoaId, tesoureiro),
    (pessoa) => ({ ...pessoa, tesoureiro }),
  );

export const lideranca = (onde: NaTela, pessoaId: string, lidera: boolean): Escrita<true> =>
  mudanca(
    onde,
    pessoaId,
    () => definirLideranca(onde, pessoaId, lidera),
    (pessoa) => ({ ...pessoa, lidera }),
  );

type Ids = readonly string[];

/** The roles to write so that only the difference between `de` and `para` changes. */
export const juntarFuncoes = (de: Ids, agora: Ids, para: Ids): string[] =>
  juntarListas({ antes: de, deles: agora, minha: para }, { id: (funcao: string) => funcao });

/** Whether somebody has gained and lost what `para` has and lacks beside `de`. */
const trocadas = (de: Ids, agora: Ids, para: Ids) =>
  para.every((id) => de.includes(id) || agora.includes(id)) &&
  de.every((id) => para.includes(id) || !agora.includes(id));

/**
 * Gives and takes those roles in which `para` differs from `de`: they are sent as a whole list, and what
 * another leader has changed meanwhile stays. Answers with what the person does from now on.
 */
export function trocaDeFuncoes(onde: NaTela, pessoaId: string, de: Ids, para: Ids): Escrita<Ids> {
  const procurar = async () => {
    const pessoa = await lerPessoa(onde, pessoaId);
    return pessoa && trocadas(de, pessoa.funcaoIds, para) ? pessoa.funcaoIds : undefined;
  };
  return escritaDeMudanca(async () => {
    const pessoa = await lerPessoa(onde, pessoaId);
    if (!pessoa) throw new ApiError(404, 'Esta pessoa não está mais no ministério.');
    const juntas = juntarFuncoes(de, pessoa.funcaoIds, para);
    await definirFuncoes(onde, pessoaId, juntas);
    mostrar(onde, pessoaId, (antes) => ({ ...antes, funcaoIds: juntas }));
    return juntas;
  }, procurar);
}

/** Brings somebody back with all that leaving has taken. Stops where a step fails, and can be repeated. */
export function devolverAEquipe(onde: NaTela, antes: PessoaDaEquipe): Escrita<true> {
  const { id, userId, tipoVinculo, funcaoIds } = antes;
  // The church gives money and administration only to who has an account.
  const tesoureiro = antes.tesoureiro && userId !== undefined;
  const lidera = antes.lidera && userId !== undefined;
  return {
    gravar: async () => {
      await entrada(onde, id, tipoVinculo).gravar();
      if (funcaoIds.length > 0) await trocaDeFuncoes(onde, id, [], funcaoIds).gravar();
      if (tesoureiro) await tesouraria(onde, id, true).gravar();
      if (lidera) await lideranca(onde, id, true).gravar();
      return true;
    },
    procurar: async () => {
      const pessoa = await lerPessoa(onde, id);
      const inteira =
        pessoa &&
        trocadas([], pessoa.funcaoIds, funcaoIds) &&
        (pessoa.tesoureiro || !tesoureiro) &&
        (pessoa.lidera || !lidera);
      return inteira || undefined;
    },
    encerrar: () => {},
  };
}

/** Only for code that writes to many people at once. */
export const definirConferindo = (onde: Onde, { id, funcaoIds }: PessoaDaEquipe, para: Ids) =>
  gravarConferindo(
    () => definirFuncoes(onde, id, para),
    async () => {
      const agora = (await lerPessoa(onde, id))?.funcaoIds;
      return agora && trocadas(funcaoIds, agora, para);
    },
  );
