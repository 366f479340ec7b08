import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { type Escrita, gravarConferindo } from '@/core/data/escrita';
import { comPrincipal, juntarTextos, textosJuntos } from '@/features/kids/gestao/criancas/regras';
import { alterarCrianca, criarCrianca, lerCriancas } from '@/features/kids/gestao/dados';
import { comoEram, diz } from '@/features/kids/gestao/mudados';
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
  return criarConferindo({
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

/**
 * Writes some fields of a record, and leaves the others to whoever else is at it. What two people have
 * written at once of the child's health, and of who may fetch it, stands there together.
 */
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
      if (responsaveis || Object.keys(textosJuntos(mudados)).length > 0) {
        const agora = (await ler()) ?? aoAbrir;
        enviados = { ...mudados, ...juntarTextos(aoAbrir, agora, mudados) };
        if (responsaveis) enviados.responsaveis = comPrincipal(responsaveis, agora.responsaveis);
      }
      return gravarConferindo(() => alterarCrianca(api, id, enviados), procurar);
    },
    procurar,
    encerrar: () => {},
  };
}

/** Takes a change back, and nothing of what somebody else has added to it. `salva`: what came of it. */
export const voltaDaFicha = (
  resources: MemberResources,
  antes: Crianca,
  mudados: MudancasDaCrianca,
  salva: Crianca,
): Escrita<Crianca> => {
  const escritos = Object.entries(textosJuntos(mudados)).map(([campo, texto]) => [
    campo,
    texto ?? undefined,
  ]);
  return mudancaDaFicha(
    resources,
    { ...salva, ...Object.fromEntries(escritos) },
    comoEram(antes, mudados),
  );
};
