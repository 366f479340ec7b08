import { ApiError } from '@/core/api/errors';
import { amend } from '@/core/data/data-cache';
import { lerEquipe, type PessoaDaEquipe } from '@/core/data/equipe';
import { gravarConferindo } from '@/core/data/escrita';
import {
  type Coisa,
  type Edicao,
  exclusao,
  existencia,
  mudanca,
  novaEdicao,
  type Volta,
  voltaDe,
} from '@/core/data/mudanca';
import { juntarCampos, juntarListas, type Mudancas, mesmo } from '@/core/domain/juntar-mudancas';
import {
  type Candidata,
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

/** Where a change is written, and where the screens take the team from. */
export type NaTela = Onde & MemberResources;

const lerPessoa = async ({ api, ministerioId }: Onde, pessoaId: string) =>
  (await lerEquipe(api, ministerioId)).find(({ id }) => id === pessoaId);

/** Shows somebody as the church has them by now, also where the team can't be read again. */
const mostrar = (
  { api, cache, scope, ministerioId }: NaTela,
  pessoaId: string,
  agora?: PessoaDaEquipe,
) =>
  amend<PessoaDaEquipe[]>(
    cache,
    equipeDaGestaoOptions(api, scope, ministerioId).queryKey,
    (equipe) => equipe.flatMap((pessoa) => (pessoa.id === pessoaId ? (agora ?? []) : pessoa)),
  );

/** What somebody of the team does there, and has charge of. */
const papelDe = (onde: NaTela, id: string): Coisa<PessoaDaEquipe> => ({
  ler: async () => {
    const pessoa = await lerPessoa(onde, id);
    if (!pessoa) throw new ApiError(404, 'Esta pessoa não está mais no ministério.');
    return pessoa;
  },
  gravar: async (fica, era) => {
    const { tipoVinculo, funcaoIds, tesoureiro, lidera } = fica;
    if (tipoVinculo && tipoVinculo !== era.tipoVinculo) await definirVinculo(onde, id, tipoVinculo);
    if (!mesmo(funcaoIds, era.funcaoIds)) await definirFuncoes(onde, id, funcaoIds);
    if (tesoureiro !== era.tesoureiro) await definirTesouraria(onde, id, tesoureiro);
    if (lidera !== era.lidera) await definirLideranca(onde, id, lidera);
    mostrar(onde, id, fica);
  },
  juntar: (mudancas) => juntarCampos(mudancas, { funcaoIds: juntarFuncoes }),
});

/** Two leaders' changes of what somebody does. */
export const juntarFuncoes = (mudancas: Mudancas<string[]>) =>
  juntarListas(mudancas, { id: (funcao) => funcao });

/** Changes somebody of the team, from how the screen had them. */
export const novoPapel = (
  onde: NaTela,
  pessoa: PessoaDaEquipe,
  papel: Partial<Pick<PessoaDaEquipe, 'tipoVinculo' | 'funcaoIds' | 'tesoureiro' | 'lidera'>>,
  edicao: Edicao<PessoaDaEquipe> = novaEdicao(pessoa),
) => mudanca(papelDe(onde, pessoa.id), edicao, { ...pessoa, ...papel });

const SEM_PAPEL = { funcaoIds: [], tesoureiro: false, lidera: false };

/** Brings somebody back, and then all that leaving has taken: what stopped half way goes on there. */
function devolucao(onde: NaTela, antes: PessoaDaEquipe): Volta {
  const { id, userId, tipoVinculo } = antes;
  // The church gives money and administration only to who has an account.
  const tinha = userId === undefined ? { ...antes, tesoureiro: false, lidera: false } : antes;
  const papel = voltaDe(papelDe(onde, id), { ...antes, ...SEM_PAPEL }, tinha);
  return {
    gravar: async () => {
      await gravarConferindo(
        () => entrarNaEquipe(onde, id, tipoVinculo),
        () => lerPessoa(onde, id),
      );
      return papel.gravar();
    },
    procurar: async () => ((await lerPessoa(onde, id)) ? papel.procurar() : undefined),
  };
}

/** Whether somebody belongs to the team. */
const lugarDe = (onde: NaTela, id: string) =>
  existencia<PessoaDaEquipe>({
    ler: () => lerPessoa(onde, id),
    apagar: async () => {
      await sairDaEquipe(onde, id);
      mostrar(onde, id);
    },
    trazer: ({ tipoVinculo }) => entrarNaEquipe(onde, id, tipoVinculo),
    devolver: (antes) => devolucao(onde, antes),
    conteudo: ({ funcaoIds, tesoureiro, lidera }) => ({ funcaoIds, tesoureiro, lidera }),
  });

type NoTime = PessoaDaEquipe | undefined;

/** Takes somebody into the team. The way back leaves who has been given something to do since. */
export const entrada = (onde: NaTela, { id, nome }: Candidata, tipoVinculo: VinculoNaEquipe) =>
  mudanca<NoTime>(lugarDe(onde, id), novaEdicao<NoTime>(undefined), {
    ...SEM_PAPEL,
    id,
    nome,
    tipoVinculo,
  });

export const saida = (onde: NaTela, pessoa: PessoaDaEquipe) =>
  exclusao(lugarDe(onde, pessoa.id), pessoa);
