/*
 * Turns the raw answers of a month into what a leader reads: who can serve at which service, who
 * hasn't answered, and which services to come are tight. The summary and the view of one service
 * both build the same lookup from the answers, so they can't disagree about a person. The counts
 * start from the team and not from the answers, which leaves out answers of people who are no
 * longer in it. The functions keep no state, and today's date comes in as an argument.
 */
import { collator } from '@/core/domain/collator';
import { primeiroNome } from '@/design/kit/nomes';
import type {
  CultoDaDisponibilidade,
  DisponibilidadeDoMes,
} from '@/features/schedule-building/disponibilidade/disponibilidade-do-mes';
import type { PessoaDaEquipeDoMes } from '@/features/schedule-building/equipe-do-mes';

/** "sem": no answer. */
export type EstadoDaResposta = 'pode' | 'nao' | 'sem';

export type RespostasDoCulto = Omit<CultoDaDisponibilidade, 'postos'> & {
  podem: number;
  /**
   * The service's postos under another name; 0 keeps it out of aperto.
   */
  precisa: number;
};

export type ResumoDaDisponibilidade = {
  total: number;
  responderam: number;
  /** Who has answered for no service at all. */
  semResposta: PessoaDaEquipeDoMes[];
  porCulto: RespostasDoCulto[];
  /** The services to come in which nobody is left over. */
  aperto: RespostasDoCulto[];
  /**
   * Answers for any pair of ids; one it doesn't know gives "sem".
   */
  estado: (pessoaId: string, eventoId: string) => EstadoDaResposta;
};

/** Of two answers to one question the last counts. */
function estadoDasRespostas({
  respostas,
}: DisponibilidadeDoMes): ResumoDaDisponibilidade['estado'] {
  // Service first, then person.
  const porCulto = new Map<string, Map<string, boolean>>();
  for (const { pessoaId, eventoId, pode } of respostas) {
    const doCulto = porCulto.get(eventoId) ?? new Map<string, boolean>();
    // Map.set returns the map itself, so this line stores the answer and the inner map at once. A
    // later answer of the same person overwrites the earlier one.
    porCulto.set(eventoId, doCulto.set(pessoaId, pode));
  }
  return (pessoaId, eventoId) => {
    const pode = porCulto.get(eventoId)?.get(pessoaId);
    // undefined has to be told from false: no answer is not a no.
    return pode === undefined ? 'sem' : pode ? 'pode' : 'nao';
  };
}

export function resumoDaDisponibilidade(
  dados: DisponibilidadeDoMes,
  hoje: string,
): ResumoDaDisponibilidade {
  const { pedido, equipe, cultos, respostas } = dados;
  const estado = estadoDasRespostas(dados);
  const quemRespondeu = new Set(respostas.map(({ pessoaId }) => pessoaId));
  // One answer for any service, even a no, takes a person off this list.
  const semResposta = equipe.filter(({ pessoaId }) => !quemRespondeu.has(pessoaId));
  const porCulto = cultos.map(({ postos: precisa, ...culto }) => {
    const podem = equipe.filter(({ pessoaId }) => estado(pessoaId, culto.eventoId) === 'pode');
    return { ...culto, podem: podem.length, precisa };
  });
  // Dates compare as text, which works because the year comes first; today's services still count.
  // 2 people for 2 places is tight, 3 for 2 isn't. With no request made, aperto stays empty, as
  // silence then says nothing.
  return {
    total: equipe.length,
    responderam: equipe.length - semResposta.length,
    semResposta,
    porCulto,
    aperto: pedido
      ? porCulto.filter(
          ({ data, podem, precisa }) => data >= hoje && precisa > 0 && podem <= precisa,
        )
      : [],
    estado,
  };
}

/** The team, by name, sorted by what each one has answered for a service. */
export function respostasDoCulto(dados: DisponibilidadeDoMes, eventoId: string) {
  const estado = estadoDasRespostas(dados);
  // Sorts a copy, because sort would reorder the caller's team.
  const porNome = [...dados.equipe].sort((a, b) => collator.compare(a.nome, b.nome));
  const quem = (resposta: EstadoDaResposta) =>
    porNome.filter(({ pessoaId }) => estado(pessoaId, eventoId) === resposta);
  return { podem: quem('pode'), naoPodem: quem('nao'), semResposta: quem('sem') };
}

/**
 * The verb follows the number of people: one "respondeu", two or more "responderam". An empty list
 * gets a sentence of its own.
 */
export function textoDeQuemFalta(pessoas: readonly PessoaDaEquipeDoMes[]): string {
  if (pessoas.length === 0) return 'Todo mundo respondeu.';
  const nomes = pessoas.map(({ nome }) => primeiroNome(nome)).join(', ');
  return `${nomes} ainda não ${pessoas.length === 1 ? 'respondeu' : 'responderam'}.`;
}
