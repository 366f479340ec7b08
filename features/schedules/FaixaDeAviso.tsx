/*
 * Draws the outcome of something the member did as a coloured strip, and converts an action's
 * notice into the shape that the strip takes.
 */
import { StyleSheet, Text, View } from 'react-native';
import { corComOpacidade } from '@/design/colors';
import type { AvisoDaAcao } from '@/design/feedback/acao';
import { useLugarDoAviso } from '@/design/list/a-vista';
import { textos } from '@/design/textos';
import { porEsquema, raios, useEsquemaDeCor } from '@/design/theme';
import type { AvisoDaResposta } from '@/features/schedules/respostas/respostas';

/** For what runs as an action. */
export const comoFaixa = (aviso: AvisoDaAcao | null): AvisoDaResposta | null =>
  aviso && { kind: aviso.tipo === 'ok' ? 'ok' : 'error', text: aviso.texto };

/** What became of something that the member did. Nothing is drawn without it. */
export function FaixaDeAviso({ aviso }: { aviso: AvisoDaResposta | null | undefined }) {
  const estilos = porTema[useEsquemaDeCor()];
  // An error is urgent by itself, any other notice only when it says so.
  const urgente = aviso?.kind === 'error' || aviso?.urgente === true;
  // Has to stay above the early return, since a hook must run on each render, also on those
  // without a notice.
  const faixa = useLugarDoAviso(Boolean(aviso), aviso, urgente);

  if (!aviso) return null;
  return (
    <View
      ref={faixa}
      accessible
      role={aviso.kind === 'error' ? 'alert' : 'status'}
      aria-live="polite"
      style={[estilos.faixa, estilos[aviso.kind]]}
    >
      <Text style={estilos.texto}>{aviso.text}</Text>
    </View>
  );
}

/**
 * The strip looks its background up by `aviso.kind`, so `ok` and `error` must keep the names of
 * the kinds.
 */
const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    faixa: { paddingVertical: 12, paddingHorizontal: 14, borderRadius: raios.cartao },
    ok: { backgroundColor: corComOpacidade(cores.ok, 0.12) },
    error: { backgroundColor: corComOpacidade(cores.alerta, 0.12) },
    texto: textos[esquema].textoDoAviso,
  }),
);
