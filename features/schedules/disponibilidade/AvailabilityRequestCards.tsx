/*
 * Shows a question card for each availability request of one ministry and sends the answers. The
 * requests are read live and filtered; each card gets a `responder` that prepares the sending and
 * notes the latest attempt. That note keeps a card in place when its request closes during the
 * sending, and holds the error for a strip here if the card has gone.
 */
import { useContext, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { DataCache } from '@/core/data/data-cache';
import { mensagemDoErro } from '@/design/feedback/acao';
import { useChegarSemEmpurrar } from '@/design/list/a-vista';
import { useLeituraAoVivo } from '@/features/ministry-shell/leitura-ao-vivo';
import { disponibilidadeOptions } from '@/features/schedules/disponibilidade/availability-data';
import { respostasDoMes } from '@/features/schedules/disponibilidade/enviar-disponibilidade';
import {
  MonthQuestion,
  NAO_ENVIOU,
  type Respondendo,
} from '@/features/schedules/disponibilidade/MonthQuestion';
import { FaixaDeAviso } from '@/features/schedules/FaixaDeAviso';
import type { AvisoDaResposta } from '@/features/schedules/respostas/respostas';
import { MemberResourcesContext } from '@/session/member-resources';

/**
 * Kept outside the component, so that answers begun survive its unmounting. The weak key lets them
 * go together with the cache, and another cache starts empty.
 */
const comecadas = new WeakMap<DataCache, Map<string, Respondendo>>();

/** Of the session whose data the cache holds. */
function comecadasDe(cache: DataCache) {
  // The same map comes back on each call for a cache, so what one card writes is still there at
  // the next render.
  const conhecidas = comecadas.get(cache) ?? new Map<string, Respondendo>();
  comecadas.set(cache, conhecidas);
  return conhecidas;
}

/** What the ministry's leaders ask about the coming months. Draws nothing when they ask nothing. */
export function AvailabilityRequestCards({ ministerioId }: { ministerioId: string }) {
  const resources = useContext(MemberResourcesContext);
  const pedidos = useLeituraAoVivo(disponibilidadeOptions)?.data;
  const [ultimoEnvio, setUltimoEnvio] = useState<Envio>();
  // Empty until the reading arrives. After that, a closed request stays only if it was the last
  // one sent or has an answer to show.
  const doMinisterio = (pedidos ?? []).filter(
    ({ pedidoId, aberto, cultos, ...pedido }) =>
      pedido.ministerioId === ministerioId &&
      // Closed just before the answers came: its card stays, to say so.
      (aberto || pedidoId === ultimoEnvio?.pedidoId || cultos.some(({ resposta }) => resposta)),
  );
  const cartoes = useChegarSemEmpurrar(doMinisterio.length > 0);
  if (!resources) return null;

  // Called in two steps: with the request's id while drawing, then by the card with what the
  // member can do.
  const responder = (pedidoId: string) => (pode: readonly string[]) => {
    const respostas = respostasDoMes(resources, pedidoId, pode);
    const gravar = async () => {
      // Noted before the sending, so that the card is held if the request closes meanwhile. It
      // also clears an earlier failure.
      setUltimoEnvio({ pedidoId });
      try {
        return await respostas.gravar();
      } catch (error) {
        const falha = { kind: 'error', text: mensagemDoErro(error, NAO_ENVIOU) } as const;
        setUltimoEnvio({ pedidoId, falha });
        // Thrown on so that the card learns of the failure too; the copy in state serves when
        // there is no card left.
        throw error;
      }
    };
    return { ...respostas, gravar };
  };
  // Also true before anything was sent, but then there is no `falha` and the strip draws nothing.
  const sumiu = !doMinisterio.some(({ pedidoId }) => pedidoId === ultimoEnvio?.pedidoId);
  return (
    <>
      {doMinisterio.length > 0 ? (
        <View ref={cartoes} style={estilos.cartoes}>
          {doMinisterio.map((pedido) => (
            <MonthQuestion
              key={pedido.pedidoId}
              pedido={pedido}
              comecadas={comecadasDe(resources.cache)}
              responder={responder(pedido.pedidoId)}
            />
          ))}
        </View>
      ) : null}
      {sumiu ? <FaixaDeAviso aviso={ultimoEnvio?.falha} /> : null}
    </>
  );
}

/** `falha` is told here where the request has gone, and its card with it. */
type Envio = { pedidoId: string; falha?: AvisoDaResposta };

const estilos = StyleSheet.create({ cartoes: { gap: 14 } });
