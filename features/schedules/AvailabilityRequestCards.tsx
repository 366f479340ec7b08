/*
 * Draws a card for each availability request of one ministry that is open or already has an
 * answer. The reading covers more than this ministry, so the requests are filtered here. Answers
 * go out through `enviarDisponibilidade`.
 */
import { useState } from 'react';
import { useMinistryShell } from '@/features/ministry-shell/context';
import { useLeituraAoVivo } from '@/features/ministry-shell/leitura-ao-vivo';
import { enviarDisponibilidade } from '@/features/schedules/enviar-disponibilidade';
import { MonthQuestion } from '@/features/schedules/MonthQuestion';
import { DISPONIBILIDADE_TABLES, disponibilidadeOptions } from '@/features/schedules/schedule-data';

/** What the ministry's leaders ask about the coming months. Draws nothing when they ask nothing. */
export function AvailabilityRequestCards({ ministryId }: { ministryId: string }) {
  const { api, cache, scope } = useMinistryShell();
  // Without the member's resources nothing is read, but the hook must still be called at every
  // drawing; the early return comes after it.
  const pedidos = useLeituraAoVivo(
    api && cache && scope ? disponibilidadeOptions(api, scope) : undefined,
    DISPONIBILIDADE_TABLES,
  )?.data;
  // Closed just before the answers came: its card stays, to say so.
  const [ultimoEnviado, setUltimoEnviado] = useState<string>();
  if (!pedidos || !api || !cache || !scope) return null;

  return pedidos
    .filter(
      ({ ministerioId, pedidoId, aberto, cultos }) =>
        ministerioId === ministryId &&
        (aberto || pedidoId === ultimoEnviado || cultos.some(({ resposta }) => resposta)),
    )
    .map((pedido) => (
      <MonthQuestion
        key={pedido.pedidoId}
        pedido={pedido}
        send={(pode) => {
          // Noted before sending, so the card is already held if the request turns out to be
          // closed. Only the latest one is remembered.
          setUltimoEnviado(pedido.pedidoId);
          return enviarDisponibilidade({ api, cache, scope }, pedido.pedidoId, pode);
        }}
      />
    ));
}
