import {
  type EnviosDoFormulario,
  type Escrita,
  escritaDeCriacao,
  gravarConferindo,
} from '@/core/data/criar-conferindo';
import { comPrincipal } from '@/features/kids/gestao/criancas/regras';
import { alterarCrianca, criarCrianca, lerCriancas } from '@/features/kids/gestao/dados';
import { diz } from '@/features/kids/gestao/mudados';
import type { Crianca, MudancasDaCrianca } from '@/features/kids/gestao/registros';
import type { MemberResources } from '@/session/member-watcher';

/** Registers a child once: of two records, only one would have the allergy on it. */
export const cadastroDaCrianca = (
  { api, scope }: MemberResources,
  ficha: MudancasDaCrianca,
  envios: EnviosDoFormulario<Crianca>,
  conhecidos: readonly Crianca[] | undefined,
): Escrita<Crianca> => {
  // The church may keep a photo elsewhere, and then gives its address.
  const { foto, ...escrito } = ficha;
  return escritaDeCriacao({
    scope,
    // It is remembered while the outcome is open, so nothing about the child's health is in it.
    pedido: ['crianca', ficha.nome, ficha.dataNascimento],
    conhecidos,
    criar: () => criarCrianca(api, ficha),
    listar: () => lerCriancas(api),
    igual: (crianca) => diz(crianca, escrito),
    completar: async (crianca) => {
      if (foto !== (crianca.foto ?? null)) await alterarCrianca(api, crianca.id, { foto });
    },
    formulario: { envios, corrigir: ({ id }) => alterarCrianca(api, id, ficha) },
  });
};

/** Writes some fields of a record, and leaves the others to whoever else is at it. */
export function mudancaDaFicha(
  { api }: MemberResources,
  aoAbrir: Crianca,
  mudados: MudancasDaCrianca,
): Escrita<Crianca> {
  const { id } = aoAbrir;
  const ler = async () => (await lerCriancas(api)).find((crianca) => crianca.id === id);
  let enviados = mudados;
  const procurar = async () => {
    const agora = await ler();
    const { foto, ...escritos } = enviados;
    const fotoChegou = foto ? agora?.foto !== aoAbrir.foto : foto === undefined || !agora?.foto;
    return agora && fotoChegou && diz(agora, escritos) ? agora : undefined;
  };
  return {
    gravar: async () => {
      const { responsaveis } = mudados;
      if (responsaveis) {
        const agora = (await ler())?.responsaveis ?? aoAbrir.responsaveis;
        enviados = { ...mudados, responsaveis: comPrincipal(responsaveis, agora) };
      }
      return gravarConferindo(() => alterarCrianca(api, id, enviados), procurar);
    },
    procurar,
    encerrar: () => {},
  };
}
