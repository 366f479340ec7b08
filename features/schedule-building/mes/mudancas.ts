import type { ApiClient } from '@/core/api/client';
import { ApiError } from '@/core/api/errors';
import {
  apagarEscalaDoCulto,
  colocarNoPosto,
  montarEscalaAutomatica,
  publicarEscala,
  publicarMesDeEscalas,
  type ResultadoDaAutomatica,
  type ResultadoDoPosto,
  tirarDoPosto,
} from '@/core/data/schedule-month-writes';
import type {
  CultoDoMes,
  ItemDoCulto,
  MesDeEscalas,
  VoluntarioDoMes,
} from '@/core/data/schedule-months';
import { semanaEData } from '@/core/domain/datas';
import { mesmosItens } from '@/core/domain/juntar-mudancas';
import { chaveDaFuncao, mesmaFuncao } from '@/core/domain/mesma-funcao';
import { primeiroNome } from '@/design/kit/nomes';
import {
  mensagemDaAutomatica,
  mensagemDeColocar,
} from '@/features/schedule-building/mes/mensagens';
import type { BlocoDoCulto } from '@/features/schedule-building/mes/postos';
import type { FeitoNoCulto } from '@/features/schedule-building/mes/volta';
import { postosDoMes } from '@/features/schedules/equipe/postos-do-mes';

/** Something that a leader does to a month, with `R` as the church's answer. */
export type MudancaDoMes<R = unknown> = {
  /** The services that it may touch. Refuses in words what is no longer as the leader saw it. */
  cultos: (agora: MesDeEscalas) => CultoDoMes[];
  gravar: (api: ApiClient, ministerioId: string) => Promise<R>;
  /** For a lost answer: what it must have said, if the month shows that it was done. */
  visto: (antes: MesDeEscalas, depois: MesDeEscalas) => R | undefined;
  /** What it has made of one of them. */
  feito: (resposta: R, antes: CultoDoMes) => FeitoNoCulto;
  /** What the month shows then may as well be another leader's, and isn't taken back from here. */
  deQualquerUm?: true;
  /** The same of an answer by which another leader has done a part of it in the same moment. */
  soEmParte?: (resposta: R, antes: MesDeEscalas) => boolean;
  texto: (resposta: R, antes: MesDeEscalas) => string;
};

function recusar(texto: string): never {
  throw new ApiError(409, texto);
}

/** Why nobody changes a service's schedule any more. */
export function porQueAcabou({
  cancelado,
  passou,
}: Pick<CultoDoMes, 'cancelado' | 'passou'>): string | undefined {
  if (cancelado) return 'Este culto foi cancelado. Ninguém precisa servir.';
  return passou ? 'Este culto já aconteceu. A escala dele fica como está.' : undefined;
}

export const cultoEm = ({ cultos }: MesDeEscalas, eventoId: string): CultoDoMes | undefined =>
  cultos.find((culto) => culto.eventoId === eventoId);

const itensEm = (mes: MesDeEscalas, eventoId: string) => cultoEm(mes, eventoId)?.itens ?? [];

function porVir(mes: MesDeEscalas, eventoId: string): CultoDoMes {
  const culto = cultoEm(mes, eventoId) ?? recusar('Este culto não está mais neste mês.');
  const acabou = porQueAcabou(culto);
  return acabou ? recusar(acabou) : culto;
}

export const nomeNaEquipe = (
  { equipe }: Pick<MesDeEscalas, 'equipe'>,
  quem: string | undefined,
): string | undefined => equipe.find(({ pessoaId }) => pessoaId === quem)?.nome;

const lugarDe =
  (quem: string, funcao: string) =>
  ({ pessoaId, funcao: dela }: ItemDoCulto): boolean =>
    pessoaId === quem && mesmaFuncao(dela, funcao);

const lugaresEm = ({ itens }: CultoDoMes, quem?: string) =>
  itens.flatMap(({ pessoaId, funcao }) =>
    quem && quem !== pessoaId ? [] : `${pessoaId} ${chaveDaFuncao(funcao)}`,
  );

/**
 * What another leader has made of a service since, or of one person in it, must be seen before it is changed,
 * and so must its new day or hour.
 */
function comoVisto(
  culto: CultoDoMes,
  visto: CultoDoMes | undefined,
  antesDe: string,
  quem?: string,
): CultoDoMes {
  const { nome, data, hora } = culto;
  if (visto && (visto.data !== data || visto.hora !== hora)) {
    recusar(`${nome} mudou para ${semanaEData(data)} às ${hora}. Confira antes de ${antesDe}.`);
  }
  if (visto && mesmosItens(lugaresEm(culto, quem), lugaresEm(visto, quem))) return culto;
  const escala = `a escala de ${semanaEData(data)}`;
  return recusar(`Outra pessoa mudou ${escala} agora há pouco. Confira antes de ${antesDe}.`);
}

/** Whoever is to leave a place must still be in it. */
const comNoPosto = (culto: CultoDoMes, quem: string, funcao: string): CultoDoMes =>
  culto.itens.some(lugarDe(quem, funcao))
    ? culto
    : recusar('Outra pessoa mudou este posto agora há pouco. Confira antes de mudar.');

/** Puts somebody into an open place, or in place of who is in it. */
export function colocar(
  visto: CultoDoMes,
  { funcao, item }: BlocoDoCulto,
  { pessoaId, nome, conjugeId }: VoluntarioDoMes,
): MudancaDoMes<ResultadoDoPosto> {
  const { eventoId } = visto;
  const substituir = item?.pessoaId;
  return {
    cultos: (agora) => {
      const culto = comoVisto(porVir(agora, eventoId), visto, 'escolher', pessoaId);
      return [substituir ? comNoPosto(culto, substituir, funcao) : culto];
    },
    gravar: (api, ministerioId) =>
      colocarNoPosto(api, ministerioId, eventoId, { funcao, pessoaId, substituir }),
    visto: (antes, depois) => {
      const eram = itensEm(antes, eventoId);
      const sao = itensEm(depois, eventoId);
      if (!sao.some(lugarDe(pessoaId, funcao))) return undefined;
      const deixado = eram.find(
        (um) => um.pessoaId === pessoaId && !sao.some(lugarDe(pessoaId, um.funcao)),
      );
      const trocouCom =
        substituir && deixado ? sao.find(lugarDe(substituir, deixado.funcao)) : undefined;
      const conjugeServia = eram.some((um) => um.pessoaId === conjugeId);
      return {
        trocouCom,
        saiuDe: trocouCom ? undefined : deixado?.funcao,
        conjuge: conjugeServia ? undefined : sao.find((um) => um.pessoaId === conjugeId),
      };
    },
    feito: ({ trocouCom, saiuDe, conjuge }) => {
      const deixada = trocouCom?.funcao ?? saiuDe;
      return {
        entraram: [{ pessoaId, funcao }, trocouCom, conjuge].filter((lugar) => lugar !== undefined),
        sairam: [
          ...(substituir ? [{ pessoaId: substituir, funcao }] : []),
          ...(deixada ? [{ pessoaId, funcao: deixada }] : []),
        ],
      };
    },
    texto: (resultado, antes) =>
      mensagemDeColocar({
        nome,
        funcao,
        substituido: nomeNaEquipe(antes, substituir),
        resultado,
        conjugeNome: nomeNaEquipe(antes, resultado.conjuge?.pessoaId),
        publicada: cultoEm(antes, eventoId)?.status === 'publicada',
      }),
  };
}

/** Leaves a place open. */
export function tirar(
  { eventoId }: CultoDoMes,
  { pessoaId, funcao }: ItemDoCulto,
): MudancaDoMes<true> {
  const lugar = lugarDe(pessoaId, funcao);
  return {
    cultos: (agora) => [comNoPosto(porVir(agora, eventoId), pessoaId, funcao)],
    gravar: async (api, ministerioId) => {
      await tirarDoPosto(api, ministerioId, eventoId, funcao, pessoaId);
      return true;
    },
    visto: (_, depois) => !itensEm(depois, eventoId).some(lugar) || undefined,
    feito: () => ({ sairam: [{ pessoaId, funcao }] }),
    texto: (_, antes) => {
      const quem = primeiroNome(nomeNaEquipe(antes, pessoaId)) || 'A pessoa';
      return `${quem} saiu de ${funcao.toLowerCase()}. O posto ficou vago.`;
    },
  };
}

export const publicarCulto = (visto: CultoDoMes, escalaId: string): MudancaDoMes<true> => ({
  cultos: (agora) => {
    const culto = porVir(agora, visto.eventoId);
    if (culto.status === 'publicada') recusar('Este culto já foi publicado.');
    return [comoVisto(culto, visto, 'publicar')];
  },
  gravar: async (api, ministerioId) => {
    await publicarEscala(api, ministerioId, escalaId);
    return true;
  },
  visto: (_, depois) => cultoEm(depois, visto.eventoId)?.status === 'publicada' || undefined,
  deQualquerUm: true,
  feito: () => ({ escala: 'publicada' }),
  texto: () => 'Culto publicado. A equipe já vê no app.',
});

/** Takes a service's whole schedule away. */
export function apagarEscala(visto: CultoDoMes, escalaId: string): MudancaDoMes<true> {
  const { eventoId } = visto;
  return {
    cultos: (agora) => [comoVisto(porVir(agora, eventoId), visto, 'apagar')],
    gravar: async (api, ministerioId) => {
      await apagarEscalaDoCulto(api, ministerioId, escalaId);
      return true;
    },
    visto: (_, depois) => cultoEm(depois, eventoId)?.escalaId !== escalaId || undefined,
    feito: (_, { itens }) => ({ sairam: itens, escala: 'apagada' }),
    texto: () => 'Escala deste culto apagada. Os postos ficaram vagos.',
  };
}

export const cultosPorVir = (cultos: readonly CultoDoMes[]): CultoDoMes[] =>
  cultos.filter((culto) => !porQueAcabou(culto));

/** Those that the team hasn't seen yet, and that have somebody to show. */
export const cultosAPublicar = (cultos: readonly CultoDoMes[]): CultoDoMes[] =>
  cultosPorVir(cultos).filter(({ status, itens }) => status === 'rascunho' && itens.length > 0);

export const publicarMes = (mes: string, vistos: readonly CultoDoMes[]): MudancaDoMes<number> => ({
  cultos: ({ cultos }) => {
    const prontos = cultosAPublicar(cultos);
    if (prontos.length === 0) recusar('Estes cultos já foram publicados.');
    return prontos.map((culto) => {
      const visto = vistos.find(({ eventoId }) => eventoId === culto.eventoId);
      return comoVisto(culto, visto, 'publicar');
    });
  },
  gravar: (api, ministerioId) => publicarMesDeEscalas(api, ministerioId, mes),
  soEmParte: (publicados, { cultos }) => publicados < cultosAPublicar(cultos).length,
  // Another leader may have published one of them alone.
  visto: ({ cultos }, depois) => {
    const prontos = cultosAPublicar(cultos);
    const todos = prontos.every(
      ({ eventoId }) => cultoEm(depois, eventoId)?.status === 'publicada',
    );
    return todos ? prontos.length : undefined;
  },
  deQualquerUm: true,
  feito: () => ({ escala: 'publicada' }),
  texto: (quantos) =>
    `${quantos === 1 ? '1 culto publicado' : `${quantos} cultos publicados`}. A equipe já vê no app.`,
});

const naoPublicados = ({ cultos }: MesDeEscalas) =>
  cultosPorVir(cultos).filter(({ status }) => status !== 'publicada');

/** Whether the server has placed somebody in a service since, which the team still hasn't seen. */
const ganhouAlguem = (antes: MesDeEscalas, { eventoId, itens }: CultoDoMes) =>
  naoPublicados(antes).some(
    (culto) =>
      culto.eventoId === eventoId &&
      itens.some(
        ({ manual, pessoaId, funcao }) => !manual && !culto.itens.some(lugarDe(pessoaId, funcao)),
      ),
  );

/** Lets the server fill what has not been published. */
export const montarMes = (
  mes: string,
  dividirPorIgual: boolean,
): MudancaDoMes<ResultadoDaAutomatica> => ({
  cultos: naoPublicados,
  gravar: (api, ministerioId) => montarEscalaAutomatica(api, ministerioId, mes, dividirPorIgual),
  visto: (antes, depois) => {
    const cultos = naoPublicados(depois);
    const postos = cultos.some((culto) => ganhouAlguem(antes, culto)) && postosDoMes(cultos);
    return postos ? { ...postos, vagas: [], novos: [] } : undefined;
  },
  deQualquerUm: true,
  // It leaves alone whom a leader has placed, and places all others anew.
  feito: ({ novos }, { eventoId, itens }) => ({
    entraram: novos.filter((novo) => novo.eventoId === eventoId),
    sairam: itens.filter(({ manual }) => !manual),
  }),
  texto: (resultado) =>
    `${mensagemDaAutomatica(mes, resultado)}. Confira e publique quando estiver pronto.`,
});
