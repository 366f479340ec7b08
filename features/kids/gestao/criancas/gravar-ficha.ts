import { ApiError } from '@/core/api/errors';
import {
  criarConferindo,
  type EnviosDoFormulario,
  novosEnvios,
} from '@/core/data/criar-conferindo';
import { amend, readNow, readOnceMore } from '@/core/data/data-cache';
import type { Escrita } from '@/core/data/escrita';
import { type Coisa, type Feita, mudanca, novaEdicao } from '@/core/data/mudanca';
import { collator } from '@/core/domain/collator';
import { isoToBrDate } from '@/core/domain/datas';
import {
  aoAchar,
  dependeDeAgora,
  dizOMesmo,
  juntarFichas,
  mesmaCrianca,
  pareceAMesma,
  perguntarPelosCuidados,
} from '@/features/kids/gestao/criancas/regras';
import {
  alterarCrianca,
  criancasKidsOptions,
  criarCrianca,
  gestaoKidsKeys,
} from '@/features/kids/gestao/dados';
import { type Crianca, criancaDaLinha } from '@/features/kids/gestao/registros';
import type { MemberResources } from '@/session/member-watcher';

/** A form takes the blanks around a text away, and that is no change. */
const semBrancos = (crianca: Crianca) => criancaDaLinha.com(crianca, {});

const emOrdem = (a: Crianca, b: Crianca) => collator.compare(a.nome, b.nome);

/**
 * The children of a ministry, as the screens hold them. The church gives them only all together, each with
 * its photo, so an answer about one child goes into the list instead.
 */
function listaDe({ api, cache, scope }: MemberResources, ministerioId: string) {
  const queryKey = gestaoKidsKeys.criancas(scope, ministerioId);
  return {
    ler: () => readNow(cache, criancasKidsOptions(api, scope, ministerioId)),
    conhecida: (id: string) =>
      cache.getQueryData<Crianca[]>(queryKey)?.find((crianca) => crianca.id === id),
    guardar: (salva: Crianca) => {
      const { status, fetchStatus } = cache.getQueryState(queryKey) ?? {};
      amend<Crianca[]>(cache, queryKey, (lista) =>
        [...lista.filter(({ id }) => id !== salva.id), salva].sort(emOrdem),
      );
      // A read under way may have begun before the change, and one that has failed says nothing of the others.
      if (status === 'error' || fetchStatus === 'fetching') readOnceMore(cache, queryKey, true);
      return salva;
    },
  };
}

/** The answer to a change has the whole child. What a refusal may come from are the classes. */
export const relerAposRecusa =
  ({ cache, scope }: MemberResources, ministerioId: string) =>
  async (falha: unknown) => {
    if (falha) await readOnceMore(cache, gestaoKidsKeys.turmas(scope, ministerioId));
  };

/** What one opened form has done so far to register its child. */
export type NovaFicha = {
  readonly envios: EnviosDoFormulario<Crianca>;
  /** As it last went out. */
  enviada?: Crianca;
  /** The child was found at the church, and from then on this form changes what stands there. */
  mudar?: ReturnType<typeof edicaoDaFicha>;
};

export const novaFicha = (lista?: readonly Crianca[]): NovaFicha => ({
  envios: novosEnvios(lista),
});

/**
 * Registers a child once: of two records, only one would have the allergy on it. Where a first answer was
 * lost, a colleague may have corrected the record since, or a parent has registered the same child.
 */
export function cadastroDaCrianca(
  resources: MemberResources,
  ministerioId: string,
  ficha: Crianca,
  nova: NovaFicha,
): Escrita<Crianca> {
  const { api, cache, scope } = resources;
  const { ler, guardar } = listaDe(resources, ministerioId);
  const conhecidaPor = (crianca: Crianca) =>
    [ficha, nova.enviada ?? ficha].some((uma) => mesmaCrianca(uma, crianca));
  let criada: Crianca | undefined;
  const criacao = criarConferindo({
    scope,
    // It is remembered while the outcome is open, so nothing about the child's health is in it.
    pedido: ['crianca', ficha.nome, ficha.dataNascimento],
    conhecidos: cache.getQueryData<Crianca[]>(gestaoKidsKeys.criancas(scope, ministerioId)),
    criar: async () => {
      nova.enviada = ficha;
      criada = guardar(await criarCrianca(api, ficha));
      return criada;
    },
    listar: ler,
    igual: (crianca) => pareceAMesma(ficha, crianca),
    formulario: { envios: nova.envios, corrigir: async (crianca) => crianca },
    // It doesn't matter who has registered the child, only whether it surely is this one.
    autoria: {
      de: (crianca) => (conhecidaPor(crianca) ? { quem: ficha.nome } : {}),
      eu: async () => ficha.nome,
      perguntar: (_autor, { nome, dataNascimento }) => ({
        texto: `${nome}, de ${isoToBrDate(dataNascimento)}, acaba de entrar na lista. É a mesma criança? Então feche esta ficha.`,
        confirmar: 'Cadastrar outra',
      }),
    },
  });

  let emenda: Escrita<Feita<Crianca>> | undefined;
  /** Whether what was found says all that the form does. Otherwise the form goes on as a change of it. */
  const completa = (achada: Crianca) => {
    const enviada = nova.enviada ?? ficha;
    const diz = enviada.foto === ficha.foto && dizOMesmo(achada, ficha);
    if (achada === criada || diz) return true;
    const antes = aoAchar(achada, enviada);
    nova.mudar = edicaoDaFicha(resources, ministerioId, antes, !dizOMesmo(achada, enviada));
    return false;
  };
  return {
    ...criacao,
    gravar: async () => {
      const achada = nova.mudar ? undefined : await criacao.gravar();
      if (achada && completa(achada)) return achada;
      emenda ??= nova.mudar?.(ficha);
      return (await emenda?.gravar())?.agora ?? ficha;
    },
    procurar: async () => {
      if (nova.mudar) return (await emenda?.procurar())?.agora;
      const achada = await criacao.procurar();
      // The rest may need the leader's word, and so waits for the next press.
      return achada && completa(achada) ? achada : undefined;
    },
  };
}

/**
 * Changes one child's record, from how it was as the form opened. The list is read before that only where
 * an old one would do harm: for what parents write too, whom to call and who may fetch the child. `emDuvida`:
 * something was sent before that, and nobody knows what became of it.
 */
export function edicaoDaFicha(
  resources: MemberResources,
  ministerioId: string,
  aoAbrir: Crianca,
  emDuvida = false,
) {
  const { id, nome } = aoAbrir;
  const { ler, conhecida, guardar } = listaDe(resources, ministerioId);
  const antes = semBrancos(aoAbrir);
  const edicao = { ...novaEdicao(antes), emDuvida };

  // A photo goes out as text and may come back as an address: it is still the one that was sent.
  const enviadas = new Map<string | undefined, string | undefined>();
  let fotoDaIgreja = aoAbrir.foto;
  let aCaminho: { foto: string | undefined } | undefined;
  const comoEnviei = (crianca: Crianca): Crianca => {
    if (aCaminho && crianca.foto !== fotoDaIgreja) {
      enviadas.set(crianca.foto, aCaminho.foto);
      aCaminho = undefined;
    }
    fotoDaIgreja = crianca.foto;
    return { ...crianca, foto: enviadas.get(crianca.foto) ?? crianca.foto };
  };

  const ficha: Coisa<Crianca> = {
    ler: async () => {
      const crianca = (await ler()).find((uma) => uma.id === id);
      if (!crianca) throw new ApiError(404, 'Esta ficha não existe mais.');
      return comoEnviei(crianca);
    },
    gravar: async (fica, era) => {
      if (fica.foto !== era.foto) aCaminho = { foto: fica.foto };
      const mudados = criancaDaLinha.diferenca(fica, era);
      comoEnviei(guardar(await alterarCrianca(resources.api, id, mudados)));
    },
    juntar: juntarFichas,
    confirmar: (troca) => perguntarPelosCuidados(nome, troca),
  };
  return (escrita: Crianca): Escrita<Feita<Crianca>> => {
    const minha = semBrancos({ ...escrita, id });
    const daqui = () => {
      const crianca = conhecida(id);
      return crianca && comoEnviei(crianca);
    };
    const coisa = dependeDeAgora(antes, minha) ? ficha : { ...ficha, conhecida: daqui };
    return mudanca(coisa, edicao, minha);
  };
}
