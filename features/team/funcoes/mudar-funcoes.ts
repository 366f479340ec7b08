import { ApiError } from '@/core/api/errors';
import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { lerEquipe, type PessoaDaEquipe } from '@/core/data/equipe';
import { type Escrita, escritaDeMudanca, gravarConferindo } from '@/core/data/escrita';
import type { MemberScope } from '@/core/data/member-keys';
import { juntarCampos, mesmo } from '@/core/domain/juntar-mudancas';
import { lugarAoPassar } from '@/core/domain/mover';
import {
  apagarFuncao,
  atualizarFuncao,
  type CamposDaFuncao,
  criarFuncao,
  type FuncaoDoMinisterio,
  listarFuncoes,
  type Onde,
} from '@/features/team/equipe/dados';
import { definirConferindo, juntarFuncoes } from '@/features/team/equipe/mudancas';
import { comEsteNome, reordenarFuncoes } from '@/features/team/funcoes/regras';

const campos = ({ nome, emoji }: CamposDaFuncao): CamposDaFuncao => ({ nome, emoji });

const naoExiste = () => new ApiError(404, 'Esta função não existe mais.');

const lerFuncao = async (onde: Onde, id: string) =>
  (await listarFuncoes(onde)).find((funcao) => funcao.id === id);

export const novaFuncao = (
  onde: Onde,
  scope: MemberScope,
  dados: CamposDaFuncao,
  envios: EnviosDoFormulario<FuncaoDoMinisterio>,
): Escrita<FuncaoDoMinisterio> =>
  criarConferindo({
    scope,
    pedido: ['funcao', onde.ministerioId, dados],
    criar: () => criarFuncao(onde, dados),
    listar: () => listarFuncoes(onde),
    igual: (funcao) => mesmo(campos(funcao), campos(dados)),
    formulario: {
      envios,
      corrigir: async (funcao) => {
        await atualizarFuncao(onde, funcao.id, dados);
        return { ...funcao, ...campos(dados) };
      },
    },
  });

/** Writes what differs between `de` and `para`: another leader may have renamed the role meanwhile. */
export const mudancaDaFuncao = (
  onde: Onde,
  id: string,
  de: CamposDaFuncao,
  para: CamposDaFuncao,
): Escrita<true> => {
  const juntar = (agora: CamposDaFuncao) =>
    juntarCampos({ antes: campos(de), deles: campos(agora), minha: campos(para) });
  return escritaDeMudanca<true>(
    async () => {
      const agora = await lerFuncao(onde, id);
      if (!agora) throw naoExiste();
      await atualizarFuncao(onde, id, juntar(agora));
      return true;
    },
    async () => {
      const agora = await lerFuncao(onde, id);
      return agora !== undefined && mesmo(campos(agora), juntar(agora));
    },
  );
};

/**
 * Moves a role past its neighbour, in the list as the church has it now. A second try takes it no
 * further.
 */
export const passagem = (
  onde: Onde,
  id: string,
  vizinha: string | undefined,
  passo: -1 | 1,
): Escrita<true> => {
  const oQueFalta = async () => {
    const funcoes = await listarFuncoes(onde);
    const ordem = funcoes.map((funcao) => funcao.id);
    const lugar = ordem.indexOf(id);
    if (lugar < 0) throw naoExiste();
    return reordenarFuncoes(funcoes, id, lugarAoPassar(ordem, id, vizinha, passo) - lugar);
  };
  return {
    gravar: async () => {
      for (const funcao of await oQueFalta()) {
        await gravarConferindo(
          () => atualizarFuncao(onde, funcao.id, funcao),
          async () => (await lerFuncao(onde, funcao.id))?.ordem === funcao.ordem,
        );
      }
      return true;
    },
    procurar: async () => ((await oQueFalta()).length === 0 ? true : undefined),
    encerrar: () => {},
  };
};

type ComFuncao = readonly PessoaDaEquipe[];

/**
 * Deletes a role, and answers with who had it, for the way back. Nothing is deleted before that is known.
 * One for each opening of the form: after a lost reply nobody has the role any more.
 */
export const exclusaoDaFuncao = (onde: Onde, id: string): Escrita<ComFuncao> => {
  const tinham = new Map<string, PessoaDaEquipe>();
  let lidas = false;
  const procurar = async () =>
    lidas && !(await lerFuncao(onde, id)) ? [...tinham.values()] : undefined;
  return {
    gravar: async () => {
      for (const pessoa of await lerEquipe(onde.api, onde.ministerioId)) {
        if (pessoa.funcaoIds.includes(id)) tinham.set(pessoa.id, pessoa);
      }
      lidas = true;
      return gravarConferindo(async () => {
        await apagarFuncao(onde, id);
        return [...tinham.values()];
      }, procurar);
    },
    procurar,
    encerrar: () => {},
  };
};

/** Creates a deleted role again, and gives it back to whoever had it, in its old place among theirs. */
export const recriarFuncao = (
  onde: Onde,
  apagada: FuncaoDoMinisterio,
  tinham: ComFuncao,
): Escrita<true> => {
  const achar = async () => comEsteNome(await listarFuncoes(onde), apagada.nome);
  const faltam = async (nova: string) => {
    const equipe = await lerEquipe(onde.api, onde.ministerioId);
    return tinham.flatMap(({ id, funcaoIds }) => {
      const agora = equipe.find((pessoa) => pessoa.id === id);
      // Whoever has left the team meanwhile stays out.
      if (!agora || agora.funcaoIds.includes(nova)) return [];
      const sem = funcaoIds.filter((funcao) => funcao !== apagada.id);
      const com = funcaoIds.map((funcao) => (funcao === apagada.id ? nova : funcao));
      return { pessoa: agora, para: juntarFuncoes(sem, agora.funcaoIds, com) };
    });
  };
  return {
    gravar: async () => {
      // An earlier try may have come this far.
      const { id: nova } =
        (await achar()) ?? (await gravarConferindo(() => criarFuncao(onde, apagada), achar));
      for (const { pessoa, para } of await faltam(nova)) {
        await definirConferindo(onde, pessoa, para);
      }
      return true;
    },
    procurar: async () => {
      const nova = await achar();
      return nova && (await faltam(nova.id)).length === 0 ? true : undefined;
    },
    encerrar: () => {},
  };
};
