import type { ResultadoDaAutomatica, ResultadoDoPosto } from '@/core/data/schedule-month-writes';
import { contagem } from '@/core/domain/contagem';
import { mesComoTitulo } from '@/core/domain/datas';
import { chaveDaFuncao } from '@/core/domain/mesma-funcao';
import { primeiroNome } from '@/design/kit/nomes';

type Colocada = {
  nome: string;
  funcao: string;
  /** Who was in the place. */
  substituido?: string;
  resultado: ResultadoDoPosto;
  conjugeNome?: string;
  /** The team has seen the schedule already. */
  publicada: boolean;
};

function comoFicou({ nome, funcao, substituido, resultado }: Colocada): string {
  const quem = primeiroNome(nome);
  const { trocouCom, saiuDe } = resultado;
  if (trocouCom && substituido) return `${quem} e ${primeiroNome(substituido)} trocaram de posto`;
  if (saiuDe) {
    const [de, para] = [saiuDe.toLowerCase(), funcao.toLowerCase()];
    return `${quem} passou de ${de} para ${para}. ${saiuDe} ficou vago`;
  }
  if (substituido) return `${quem} no lugar de ${primeiroNome(substituido)}`;
  return `${quem} em ${funcao.toLowerCase()}`;
}

/** What became of somebody's being placed: "Ana em vocal · Davi entrou junto em violão" */
export function mensagemDeColocar(colocada: Colocada): string {
  const { resultado, conjugeNome, publicada } = colocada;
  const { conjuge, trocouCom, saiuDe } = resultado;
  const junto =
    conjuge && conjugeNome
      ? ` · ${primeiroNome(conjugeNome)} entrou junto em ${conjuge.funcao.toLowerCase()}`
      : '';
  const convite = publicada && !trocouCom && !saiuDe ? ': recebe o convite pelo app' : '';
  return comoFicou(colocada) + junto + convite;
}

/** "Março montado: 10 de 12 postos preenchidos, 2 vagos marcados. Cada um serve no máximo 2 vezes" */
export function mensagemDaAutomatica(
  mes: string,
  { preenchidos, total, teto }: Pick<ResultadoDaAutomatica, 'preenchidos' | 'total' | 'teto'>,
): string {
  const vagos = total - preenchidos;
  return [
    `${mesComoTitulo(mes)} montado: ${preenchidos} de ${total} postos preenchidos`,
    vagos > 0 ? `, ${contagem(vagos, 'vago marcado', 'vagos marcados')}` : '',
    teto === undefined ? '' : `. Cada um serve no máximo ${contagem(teto, 'vez', 'vezes')}`,
  ].join('');
}

export const TEXTO_DO_DIVIDIR = {
  ligado: 'Todos servem o mesmo número de vezes. Se faltar gente, o posto fica vago e marcado.',
  desligado: 'Preenche todos os postos. Quem tem mais tempo livre pode servir mais vezes.',
};

/** Why the automatic month left a place open. */
export const TEXTO_DO_MOTIVO: Readonly<Record<string, string>> = {
  ninguem: 'Quem faz esta função não pode neste dia',
  teto: 'Todos já servem o máximo do mês',
};

/** The reasons of an automatic month, by service and role (`chaveDaFuncao`). */
export function motivosPorCulto({
  vagas,
}: Pick<ResultadoDaAutomatica, 'vagas'>): ReadonlyMap<string, ReadonlyMap<string, string>> {
  const porCulto = new Map<string, Map<string, string>>();
  for (const { eventoId, funcao, motivo } of vagas) {
    const motivos = porCulto.get(eventoId) ?? new Map<string, string>();
    porCulto.set(eventoId, motivos);
    const chave = chaveDaFuncao(funcao);
    // That nobody can come weighs more than that all have served enough.
    if (motivos.get(chave) !== 'ninguem') motivos.set(chave, motivo);
  }
  return porCulto;
}
