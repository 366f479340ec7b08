import { randomUUID } from 'node:crypto';
import type { Church } from '@/local-church/church';
import { cobre } from '@/local-church/disponibilidade';
import { horarioDa, mesmaFuncao, passou, postosDe, quantosEm } from '@/local-church/escalas';
import { gravarEquipe } from '@/local-church/montar-escala';
import { por } from '@/local-church/ordem';
import type { Evento } from '@/local-church/registros/agenda';
import type { Ausencia, Indisponibilidade, Saida } from '@/local-church/registros/disponibilidade';
import type { Escala } from '@/local-church/registros/escalas';

function aindaVem(church: Church, { quando }: Escala): boolean {
  if (quando.evento_id === null) return quando.data >= church.agora().dia;
  const evento = church.eventos.get(quando.evento_id);
  return evento !== undefined && !evento.cancelado && !passou(church, evento);
}

/** The places that the person would leave, whatever the ministry. */
export const lugaresAtingidos = (church: Church, ausencia: Ausencia): Saida[] =>
  church.escalas
    .rows()
    .filter((escala) => cobre(ausencia, horarioDa(church, escala).data) && aindaVem(church, escala))
    .map((escala) => ({ ...escala, ...horarioDa(church, escala) }))
    .sort(por(({ data, hora_inicio }) => `${data} ${hora_inicio ?? ''}`))
    .flatMap(({ id, itens }) =>
      itens.flatMap((lugar, ordem) =>
        lugar.pessoa_id === ausencia.pessoa_id
          ? [{ escala_id: id, lugar, ordem, ocupados: quantosEm(itens, lugar.funcao) }]
          : [],
      ),
    );

/** The services of the agenda that it touches; of one that comes every week, those still to come. */
export const cultosAtingidos = (church: Church, ausencia: Ausencia): Evento[] =>
  church.eventos
    .rows()
    .filter(
      (evento) =>
        evento.tipo === 'culto' &&
        !evento.cancelado &&
        cobre(ausencia, evento.data) &&
        (ausencia.tipo === 'periodo' || !passou(church, evento)),
    )
    .sort(por(({ data, hora_inicio }) => `${data} ${hora_inicio}`));

/** From now on the person is on no schedule of those days. */
export function registrarAusencia(church: Church, ausencia: Ausencia): Indisponibilidade {
  const saidas = lugaresAtingidos(church, ausencia);
  for (const id of new Set(saidas.map(({ escala_id }) => escala_id))) {
    const escala = church.escalas.get(id);
    const ficam = escala?.itens.filter(({ pessoa_id }) => pessoa_id !== ausencia.pessoa_id);
    if (escala && ficam) gravarEquipe(church, escala, ficam);
  }
  return church.indisponibilidades.put({
    ...ausencia,
    id: randomUUID(),
    em: church.now().toISOString(),
    saidas,
  });
}

/** It is kept, for whoever takes the removal back. The person returns to no schedule. */
export function removerAusencia(church: Church, ausencia: Indisponibilidade) {
  church.indisponibilidadesRemovidas.put(ausencia);
  church.indisponibilidades.delete(ausencia.id);
}

/** Gives a place back unless somebody else has it by now. */
function devolver(church: Church, { escala_id, lugar, ordem, ocupados }: Saida): boolean {
  const escala = church.escalas.get(escala_id);
  if (!escala) return false;
  const { itens, ministerio_id, quando } = escala;
  const { pessoa_id, funcao } = lugar;
  if (itens.some((l) => l.pessoa_id === pessoa_id && mesmaFuncao(l.funcao, funcao))) return true;
  const posto = postosDe(church, ministerio_id, escala).find((p) => mesmaFuncao(p.funcao, funcao));
  const cabem = Math.max(posto?.quantidade ?? 0, ocupados);
  // A ministry's own date has no number of places.
  if (quando.evento_id !== null && quantosEm(itens, funcao) >= cabem) return false;
  gravarEquipe(church, escala, [...itens.slice(0, ordem), lugar, ...itens.slice(ordem)]);
  return true;
}

/** As if it had never been recorded, as far as that is still possible. Asked twice, it says the same. */
export function desfazerAusencia(church: Church, ausencia: Indisponibilidade) {
  removerAusencia(church, ausencia);
  const devolvidos = ausencia.saidas.filter((saida) => devolver(church, saida)).length;
  return { devolvidos, nao_devolvidos: ausencia.saidas.length - devolvidos };
}
