import { ApiError } from '@/core/api/errors';
import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { lerEquipe, type PessoaDaEquipe } from '@/core/data/equipe';
import { gravarConferindo } from '@/core/data/escrita';
import {
  comVolta,
  type Edicao,
  exclusao,
  existencia,
  mudanca,
  VOLTOU,
  type Volta,
} from '@/core/data/mudanca';
import { mudancaDeLugar } from '@/core/data/mudanca-de-lugar';
import { juntarCampos, mesmo } from '@/core/domain/juntar-mudancas';
import {
  apagarFuncao,
  atualizarFuncao,
  type CamposDaFuncao,
  criarFuncao,
  definirFuncoes,
  type FuncaoDoMinisterio,
  listarFuncoes,
  type Onde,
} from '@/features/team/equipe/dados';
import { juntarFuncoes, type NaTela } from '@/features/team/equipe/gravar-pessoa';
import { comEsteNome } from '@/features/team/funcoes/regras';

const campos = ({ nome, emoji }: CamposDaFuncao): CamposDaFuncao => ({ nome, emoji });

const sumiu = () => new ApiError(404, 'Esta função não existe mais.');

const lerFuncao = async (onde: Onde, id: string) =>
  (await listarFuncoes(onde)).find((funcao) => funcao.id === id);

export const novaFuncao = (
  onde: NaTela,
  dados: CamposDaFuncao,
  envios: EnviosDoFormulario<FuncaoDoMinisterio>,
) =>
  comVolta(
    criarConferindo({
      scope: onde.scope,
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
    }),
    (criada) => funcaoNaIgreja(onde, criada.id),
  );

export const edicaoDaFuncao = (
  onde: Onde,
  edicao: Edicao<FuncaoDoMinisterio>,
  dados: CamposDaFuncao,
) => {
  const { id } = edicao.antes;
  const coisa = {
    ler: async () => {
      const funcao = await lerFuncao(onde, id);
      if (!funcao) throw sumiu();
      return funcao;
    },
    gravar: (fica: FuncaoDoMinisterio) => atualizarFuncao(onde, id, campos(fica)),
    juntar: juntarCampos<FuncaoDoMinisterio>,
  };
  return mudanca(coisa, edicao, { ...edicao.antes, ...campos(dados) });
};

/** Takes a role one place up or down, from where it stands in the `lista` on the screen. */
export const mudancaDeLugarDaFuncao = (
  onde: Onde,
  lista: readonly FuncaoDoMinisterio[],
  funcao: FuncaoDoMinisterio,
  passo: -1 | 1,
) =>
  mudancaDeLugar(
    {
      ler: () => listarFuncoes(onde),
      numerar: (qual, ordem) => atualizarFuncao(onde, qual.id, { ...qual, ordem }),
      sumiu,
    },
    lista,
    funcao,
    passo,
  );

type Tinham = ReadonlyMap<string, PessoaDaEquipe>;

/** Whether there is a role. Its deletion takes it from whoever has it, and its way back gives it to them again. */
function funcaoNaIgreja(onde: Onde, id: string) {
  const tinham = new Map<string, PessoaDaEquipe>();
  return existencia<FuncaoDoMinisterio>({
    ler: () => lerFuncao(onde, id),
    apagar: async () => {
      // Nothing is deleted before that is known. After a lost reply nobody has the role any more.
      for (const pessoa of await lerEquipe(onde.api, onde.ministerioId)) {
        if (pessoa.funcaoIds.includes(id)) tinham.set(pessoa.id, pessoa);
      }
      await apagarFuncao(onde, id);
    },
    devolver: (apagada) => recriacao(onde, apagada, tinham),
    conteudo: (funcao) => [campos(funcao), funcao.pessoasCount],
  });
}

/** One for each opening of the form, so that a second press is known as the same deletion. */
export const exclusaoDaFuncao = (onde: Onde, funcao: FuncaoDoMinisterio) =>
  exclusao(funcaoNaIgreja(onde, funcao.id), funcao);
export type ExclusaoDaFuncao = ReturnType<typeof exclusaoDaFuncao>;

/** Creates a deleted role again, and gives it back to whoever had it, in its old place among theirs. */
function recriacao(onde: Onde, apagada: FuncaoDoMinisterio, tinham: Tinham): Volta {
  const achar = async () => comEsteNome(await listarFuncoes(onde), apagada.nome);
  const faltam = async (nova: string) => {
    const equipe = await lerEquipe(onde.api, onde.ministerioId);
    return equipe.flatMap(({ id, funcaoIds }) => {
      const antes = tinham.get(id)?.funcaoIds;
      if (!antes || funcaoIds.includes(nova)) return [];
      const para = juntarFuncoes({
        antes: antes.filter((funcao) => funcao !== apagada.id),
        deles: funcaoIds,
        minha: antes.map((funcao) => (funcao === apagada.id ? nova : funcao)),
      });
      return { id, para };
    });
  };
  return {
    gravar: async () => {
      // An earlier try may have come this far.
      const { id: nova } =
        (await achar()) ?? (await gravarConferindo(() => criarFuncao(onde, apagada), achar));
      for (const { id, para } of await faltam(nova)) {
        await gravarConferindo(
          () => definirFuncoes(onde, id, para),
          async () => (await faltam(nova)).every((pessoa) => pessoa.id !== id),
        );
      }
      return VOLTOU;
    },
    procurar: async () => {
      const nova = await achar();
      return nova && (await faltam(nova.id)).length === 0 ? VOLTOU : undefined;
    },
  };
}
