import { randomUUID } from 'node:crypto';
import { isDeepStrictEqual } from 'node:util';
import { parDe } from '@/local-church/casal';
import type { Church } from '@/local-church/church';
import { impedimentoNo } from '@/local-church/disponibilidade';
import { equipeDe } from '@/local-church/equipe';
import {
  escalaDoCulto,
  lugaresDe,
  mesmaFuncao,
  postosDe,
  quantosEm,
  vagasNo,
} from '@/local-church/escalas';
import type { Evento } from '@/local-church/registros/agenda';
import type { Escala, Lugar, Posto } from '@/local-church/registros/escalas';

export const novaEscala = (ministerio_id: string, quando: Escala['quando']): Escala => ({
  id: randomUUID(),
  ministerio_id,
  nome: null,
  quando,
  status: 'rascunho',
  pedir_confirmacao: true,
  observacoes: null,
  recorrencia_id: null,
  postos: null,
  itens: [],
  musicas: [],
  roteiro: [],
});

/**
 * A place given by a leader's hand. People answer once for all they do in a service: who is in it
 * already brings that answer along.
 */
export function lugarPara(itens: Lugar[], pessoa_id: string, funcao: string): Lugar {
  const antes = itens.find((lugar) => lugar.pessoa_id === pessoa_id);
  return {
    confirmada: null,
    precisa_substituto: false,
    motivo_substituto: null,
    ...antes,
    pessoa_id,
    funcao,
    manual: true,
  };
}

/** Writes a schedule with another team. Who had asked for a substitute and is gone has got one. */
export function gravarEquipe(church: Church, escala: Escala, itens: Lugar[]): Escala {
  const pedido = ({ pessoa_id, funcao }: Lugar) => `${escala.id} ${pessoa_id} ${funcao}`;
  for (const lugar of escala.itens) {
    if (!lugar.precisa_substituto || itens.some((i) => i.pessoa_id === lugar.pessoa_id)) continue;
    const { pessoa_id, funcao } = lugar;
    church.substituicoes.put({ id: pedido(lugar), escala_id: escala.id, pessoa_id, funcao });
  }
  for (const lugar of itens) church.substituicoes.delete(pedido(lugar));
  return church.escalas.put({ ...escala, itens });
}

type Movida = { pessoa_id: string; funcao: string };
type Colocada = { trocou_com?: Movida; saiu_de?: string; conjuge?: Movida };

/**
 * Puts a person into an open place, or into the one of `substituir`. Answers in words why that
 * can't be any more: somebody else may have been faster.
 */
export function colocar(
  church: Church,
  ministerioId: string,
  evento: Evento,
  { pessoa_id, funcao, substituir }: Movida & { substituir: string | null },
): Colocada | string {
  const escala =
    escalaDoCulto(church, ministerioId, evento.id) ??
    novaEscala(ministerioId, { evento_id: evento.id });
  const { itens } = escala;
  const postos = postosDe(church, ministerioId, escala);
  const noPosto = (quem: string) =>
    itens.find((lugar) => lugar.pessoa_id === quem && mesmaFuncao(lugar.funcao, funcao));
  // Asked again because the reply was lost.
  if (noPosto(pessoa_id)) return {};

  const equipe = equipeDe(church, ministerioId);
  if (!equipe.some(({ pessoa }) => pessoa.id === pessoa_id)) {
    return 'Esta pessoa não está mais na equipe.';
  }
  const impedimento = impedimentoNo(church, ministerioId, evento);
  const motivo = impedimento(pessoa_id);
  if (motivo) return `Esta pessoa não pode neste dia: ${motivo}.`;
  const substituido = substituir === null ? undefined : noPosto(substituir);
  if (substituir !== null && !substituido) {
    return 'Outra pessoa mudou este posto agora há pouco. Confira antes de trocar.';
  }
  const posto = postos.find((outro) => mesmaFuncao(outro.funcao, funcao));
  if (!substituido && !(posto && vagasNo(posto, itens))) {
    return 'Este posto já foi preenchido.';
  }

  const novo = lugarPara(itens, pessoa_id, posto?.funcao ?? funcao);
  const [deixado] = lugaresDe(escala, pessoa_id);
  // Who is replaced takes over what the other one did, unless that is theirs already.
  const trocado =
    substituido &&
    deixado &&
    !lugaresDe(escala, substituido.pessoa_id).some((l) => mesmaFuncao(l.funcao, deixado.funcao))
      ? lugarPara(itens, substituido.pessoa_id, deixado.funcao)
      : undefined;
  const depois = itens.flatMap((lugar) => {
    if (lugar === substituido) return [novo];
    if (lugar === deixado) return trocado ? [trocado] : [];
    return [lugar];
  });
  if (!substituido) depois.push(novo);

  const par = parDe(church, pessoa_id);
  const doPar = equipe.find(({ pessoa }) => pessoa.id === par?.id);
  const entraJunto =
    doPar && lugaresDe(escala, doPar.pessoa.id).length === 0 && !impedimento(doPar.pessoa.id)
      ? postos.find(
          (livre) =>
            vagasNo(livre, substituido ? itens : [...itens, novo]) > 0 &&
            doPar.funcoes.some((daPessoa) => mesmaFuncao(daPessoa, livre.funcao)),
        )
      : undefined;
  const conjuge = doPar && entraJunto && lugarPara(itens, doPar.pessoa.id, entraJunto.funcao);
  gravarEquipe(church, escala, conjuge ? [...depois, conjuge] : depois);

  const movida = (lugar: Lugar): Movida => ({ pessoa_id: lugar.pessoa_id, funcao: lugar.funcao });
  return {
    ...(trocado && { trocou_com: movida(trocado) }),
    ...(deixado && !trocado && { saiu_de: deixado.funcao }),
    ...(conjuge && { conjuge: movida(conjuge) }),
  };
}

/** Fewer places than people: those who came last leave. Says how many do. */
export function mudarPosto(
  church: Church,
  ministerioId: string,
  eventoId: string,
  { funcao, quantidade }: Posto,
): number {
  const escala =
    escalaDoCulto(church, ministerioId, eventoId) ??
    novaEscala(ministerioId, { evento_id: eventoId });
  const postos = postosDe(church, ministerioId, escala);
  const conhecido = postos.some((posto) => mesmaFuncao(posto.funcao, funcao));
  const itens = escala.itens.filter(
    (lugar, ordem) =>
      !mesmaFuncao(lugar.funcao, funcao) ||
      quantosEm(escala.itens.slice(0, ordem), funcao) < quantidade,
  );
  const mudados = postos.map((posto) =>
    mesmaFuncao(posto.funcao, funcao) ? { ...posto, quantidade } : posto,
  );
  gravarEquipe(
    church,
    { ...escala, postos: conhecido ? mudados : [...postos, { funcao, quantidade }] },
    itens,
  );
  return escala.itens.length - itens.length;
}

/** It is kept whole, as the one who deleted it may want it back. */
export function apagarEscala(church: Church, escala: Escala) {
  // Last in the list: a service can lose more than one schedule.
  church.escalasApagadas.delete(escala.id);
  church.escalasApagadas.put(escala);
  church.escalas.delete(escala.id);
}

export type Retrato = {
  existia: boolean;
  status: Escala['status'] | null;
  postos: Posto[];
  itens: Lugar[];
};

const temSoPessoas = ({ nome, observacoes, musicas, roteiro }: Escala) =>
  !nome && !observacoes && musicas.length === 0 && roteiro.length === 0;

/** Takes a change of a service back: how its schedule was is in the picture. */
export function restaurarCulto(
  church: Church,
  ministerioId: string,
  eventoId: string,
  { existia, status, postos, itens }: Retrato,
) {
  const atual = escalaDoCulto(church, ministerioId, eventoId);
  if (!existia && itens.length === 0 && (!atual || temSoPessoas(atual))) {
    if (atual) church.escalas.delete(atual.id);
    return;
  }
  const apagada = church.escalasApagadas
    .rows()
    .filter((e) => e.quando.evento_id === eventoId && e.ministerio_id === ministerioId)
    .at(-1);
  const escala =
    atual ?? (existia ? apagada : undefined) ?? novaEscala(ministerioId, { evento_id: eventoId });
  const deSempre = postosDe(church, ministerioId);
  // Where nobody is asked, the picture says "confirmed" of everybody.
  const respondido = (lugar: Lugar) =>
    escala.pedir_confirmacao
      ? lugar.confirmada
      : (lugaresDe(escala, lugar.pessoa_id)[0]?.confirmada ?? null);
  gravarEquipe(
    church,
    {
      ...escala,
      status: status ?? escala.status,
      postos: isDeepStrictEqual(postos, deSempre) ? null : postos,
    },
    itens.map((lugar) => ({ ...lugar, confirmada: respondido(lugar) })),
  );
  church.escalasApagadas.delete(escala.id);
}
