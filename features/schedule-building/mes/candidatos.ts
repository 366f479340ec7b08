/*
 * Splits a team into those who can take a place and those who are away that day, with the labels
 * that a leader reads beside a name. `quemPode` first notes who does what in the service and which
 * roles will have room left; `candidato` judges a person by these notes, and `melhorPrimeiro`
 * ranks the result. Roles are compared by `chaveDaFuncao`, not as they are written. `avisoDeCasal`
 * looks the other way, at the person who would leave the place.
 */
import type { CultoDoMes, VoluntarioDoMes } from '@/core/data/schedule-months';
import { collator } from '@/core/domain/collator';
import { comMaiuscula } from '@/core/domain/datas';
import { chaveDaFuncao } from '@/core/domain/mesma-funcao';
import { primeiroNome } from '@/design/kit/nomes';
import { type BlocoDoCulto, porFuncao } from '@/features/schedule-building/mes/postos';

export type EtiquetaDoCandidato = { tom?: 'ok' | 'casal'; texto: string };

/** Somebody who is offered for a place. */
export type CandidatoAoPosto = {
  pessoa: VoluntarioDoMes;
  /** What the person does in this service already. */
  emOutroPosto?: string;
  /**
   * False rules nobody out: it adds a label and lowers the rank.
   */
  fazAFuncao: boolean;
  /** Serves only together with a spouse, who comes into this service too. */
  conjugeEntraJunto: boolean;
  /** The same, but the spouse can't come. */
  semPar: boolean;
  /**
   * Undefined without an answer, and also for an answer other than these two.
   */
  disponibilidade?: 'pode' | 'sem';
  etiquetas: EtiquetaDoCandidato[];
};

export type ImpedidoNoCulto = { pessoa: VoluntarioDoMes; motivo: string };

export type QuemPode = { podem: CandidatoAoPosto[]; naoPodem: ImpedidoNoCulto[] };

const SEM_NOME = 'o cônjuge';

/** Whom a leader may choose for a place, the best ones first, and who can't serve that day. */
export function quemPode(
  culto: CultoDoMes,
  { funcao, item: atual }: BlocoDoCulto,
  equipe: readonly VoluntarioDoMes[],
): QuemPode {
  const funcaoDoPosto = chaveDaFuncao(funcao);
  const naEquipe = new Map(equipe.map((pessoa) => [pessoa.pessoaId, pessoa]));
  // A list for each person, as one may hold several places in the same service.
  const funcoesNoCulto = new Map<string, string[]>();
  for (const { pessoaId, funcao: dela } of culto.itens) {
    funcoesNoCulto.set(pessoaId, [...(funcoesNoCulto.get(pessoaId) ?? []), dela]);
  }

  const pessoas = porFuncao(culto.itens);
  // Whoever comes into an open place takes it: nothing is left of it for the spouse.
  const livres = new Set(
    culto.postos.flatMap((posto) => {
      const chave = chaveDaFuncao(posto.funcao);
      const ocupados = pessoas.get(chave)?.length ?? 0;
      const tomado = !atual && chave === funcaoDoPosto ? 1 : 0;
      // With 2 places, 1 person in them and the open one being filled now, 2 - 1 - 1 = 0: no room.
      // Where somebody is replaced (`atual`), nothing more is taken. A role with more people than
      // places goes below 0 and has no room either.
      return posto.quantidade - ocupados - tomado > 0 ? [chave] : [];
    }),
  );

  /** Why the spouse can't come along, if so. */
  function semOConjuge(conjuge: VoluntarioDoMes | undefined): string | undefined {
    if (!conjuge) return 'que não está na equipe';
    if (culto.impedimentos[conjuge.pessoaId]) return 'que não pode neste dia';
    // Any role of the spouse will do, not just the one of this place.
    const temLugar = conjuge.funcoes.some((dela) => livres.has(chaveDaFuncao(dela)));
    return temLugar ? undefined : 'que não tem posto livre aqui';
  }

  // Relies on the lookups above, so it has to stay inside `quemPode`. Labels show in the order of
  // the pushes: answer, role, other place, spouse.
  function candidato(pessoa: VoluntarioDoMes): CandidatoAoPosto {
    const { pessoaId, conjugeId, conjugeNome, funcoes } = pessoa;
    const resposta = culto.disponibilidade?.[pessoaId];
    const disponibilidade = resposta === 'pode' || resposta === 'sem' ? resposta : undefined;
    const fazAFuncao = funcoes.some((dela) => chaveDaFuncao(dela) === funcaoDoPosto);
    // Only the first role is named, even for somebody who has two other places.
    const [emOutroPosto] = funcoesNoCulto.get(pessoaId) ?? [];
    const etiquetas: EtiquetaDoCandidato[] = [];

    if (disponibilidade === 'pode') etiquetas.push({ tom: 'ok', texto: 'Disse que pode' });
    if (disponibilidade === 'sem') etiquetas.push({ texto: 'Não respondeu' });
    if (!fazAFuncao) etiquetas.push({ texto: 'Não costuma fazer esta função' });
    if (emOutroPosto !== undefined) {
      const outra = emOutroPosto.toLowerCase();
      etiquetas.push({
        texto: atual ? `Está em ${outra}: trocam de posto` : `Sai de ${outra}, que fica vago`,
      });
    }
    // A spouse who serves in this service already needn't be brought along, so there is neither a
    // label nor a lower rank.
    const pedePar = pessoa.servemJuntos && conjugeId && !funcoesNoCulto.has(conjugeId);
    const conjuge = conjugeId ? naEquipe.get(conjugeId) : undefined;
    const motivo = pedePar ? semOConjuge(conjuge) : undefined;
    // `motivo` is undefined also for somebody who asked for nothing, so it can't decide this
    // alone.
    const conjugeEntraJunto = Boolean(pedePar) && motivo === undefined;
    if (pedePar) {
      const nome = primeiroNome(conjugeNome) || SEM_NOME;
      etiquetas.push({
        tom: 'casal',
        texto: motivo
          ? `Pediu para servir com ${nome}, ${motivo}`
          : `${comMaiuscula(nome)} entra junto`,
      });
    }
    return {
      pessoa,
      emOutroPosto,
      fazAFuncao,
      conjugeEntraJunto,
      semPar: motivo !== undefined,
      disponibilidade,
      etiquetas,
    };
  }

  const podem: CandidatoAoPosto[] = [];
  const naoPodem: ImpedidoNoCulto[] = [];
  for (const pessoa of equipe) {
    const { pessoaId } = pessoa;
    const motivo = culto.impedimentos[pessoaId];
    // Comes before the check for being away: whoever holds the place now is in neither list. For
    // the others, being away goes before having the role already, so such a person still shows
    // among `naoPodem`.
    if (pessoaId === atual?.pessoaId) continue;
    if (motivo) naoPodem.push({ pessoa, motivo });
    else if (!jaFaz(funcoesNoCulto.get(pessoaId), funcaoDoPosto)) podem.push(candidato(pessoa));
  }
  return {
    podem: podem.sort(melhorPrimeiro),
    naoPodem: naoPodem.sort((a, b) => collator.compare(a.pessoa.nome, b.pessoa.nome)),
  };
}

/**
 * The empty default stands for somebody who has no place in the service.
 */
const jaFaz = (funcoes: readonly string[] = [], funcao: string) =>
  funcoes.some((dela) => chaveDaFuncao(dela) === funcao);

/** False before true. */
const depois = (a: boolean, b: boolean) => Number(a) - Number(b);

/**
 * A later line counts only where those before it give 0. Having another place weighs most, then a
 * spouse who can't come, then 'sem', the role, the number of schedules and the name. For somebody
 * who does the role against somebody who doesn't, `depois(false, true)` is -1, so the first one
 * leads whatever the counts are.
 */
const melhorPrimeiro = (a: CandidatoAoPosto, b: CandidatoAoPosto) =>
  depois(a.emOutroPosto !== undefined, b.emOutroPosto !== undefined) ||
  depois(a.semPar, b.semPar) ||
  depois(a.disponibilidade === 'sem', b.disponibilidade === 'sem') ||
  depois(!a.fazAFuncao, !b.fazAFuncao) ||
  a.pessoa.escalasNoMes - b.pessoa.escalasNoMes ||
  collator.compare(a.pessoa.nome, b.pessoa.nome);

/** What to think of before somebody who serves with husband or wife is replaced. */
export function avisoDeCasal(
  { itens }: Pick<CultoDoMes, 'itens'>,
  { item }: BlocoDoCulto,
  equipe: readonly VoluntarioDoMes[],
): string | undefined {
  // An open place, or a person who isn't in `equipe`, leaves this undefined, and no warning
  // follows.
  const pessoa = item && equipe.find(({ pessoaId }) => pessoaId === item.pessoaId);
  const { servemJuntos, conjugeId, conjugeNome } = pessoa ?? {};
  if (!servemJuntos || !conjugeId) return undefined;
  if (!itens.some(({ pessoaId }) => pessoaId === conjugeId)) return undefined;
  // The spouse's name is taken from the person's own data, so the spouse needn't be in `equipe`;
  // without a name the second wording is used.
  const [nome, par] = [primeiroNome(pessoa?.nome), primeiroNome(conjugeNome)];
  return par
    ? `${nome} e ${par} servem juntos. Trocar só ${nome} deixa ${par} sem o cônjuge neste culto.`
    : `${nome} e ${SEM_NOME} servem juntos. Trocar só ${nome} separa os dois neste culto.`;
}
