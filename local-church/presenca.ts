import type { Church } from '@/local-church/church';
import { cobre } from '@/local-church/disponibilidade';
import { escalaDoCulto, lugaresDe } from '@/local-church/escalas';
import { type Evento, presencaId, type StatusDaPresenca } from '@/local-church/registros/agenda';
import { instanteDe } from '@/local-church/tempo';

export type Presenca = { status: StatusDaPresenca; origem: 'manual' | 'checkin' | 'auto' };

/** The hours in which a service takes check-ins. */
export const janelaDe = (evento: Evento) => ({
  abre: evento.hora_checkin_inicio ?? evento.hora_inicio,
  fecha: evento.hora_fim ?? '23:59',
});

/**
 * Who of a ministry came to a service, person by person; null: nobody knows. A leader's word
 * stands above the member's own check-in, and both above what the closed window says of those who
 * were scheduled: take one away, and the one below shows.
 */
export function presencaNo(
  church: Church,
  ministerioId: string,
  evento: Evento,
): (pessoaId: string) => Presenca | null {
  const { dia, hora } = church.agora();
  const { fecha } = janelaDe(evento);
  const fechou = `${evento.data} ${fecha}` < `${dia} ${hora}`;
  const escala = escalaDoCulto(church, ministerioId, evento.id);
  const esperados =
    fechou && !evento.cancelado && escala?.status === 'publicada' ? escala : undefined;

  // What somebody says afterwards excuses nobody.
  const fim = instanteDe(evento.data, fecha);

  return (pessoaId) => {
    const id = presencaId(ministerioId, evento.id, pessoaId);
    const correcao = church.correcoesDaPresenca.get(id);
    if (correcao) return { status: correcao.status, origem: 'manual' };
    if (church.presencas.get(id)) return { status: 'presente', origem: 'checkin' };
    const lugares = esperados ? lugaresDe(esperados, pessoaId) : [];
    if (lugares.length === 0) return null;
    const avisou =
      lugares.some((lugar) => lugar.precisa_substituto) ||
      church.indisponibilidades
        .rows()
        .some((i) => i.pessoa_id === pessoaId && i.em <= fim && cobre(i, evento.data));
    return { status: avisou ? 'justificada' : 'falta', origem: 'auto' };
  };
}

/** A leader's mark; null takes it away. */
export function corrigirPresenca(
  church: Church,
  ministerioId: string,
  eventoId: string,
  pessoaId: string,
  status: StatusDaPresenca | null,
) {
  const id = presencaId(ministerioId, eventoId, pessoaId);
  if (status === null) return church.correcoesDaPresenca.delete(id);
  church.correcoesDaPresenca.put({
    id,
    ministerio_id: ministerioId,
    evento_id: eventoId,
    pessoa_id: pessoaId,
    status,
  });
}
