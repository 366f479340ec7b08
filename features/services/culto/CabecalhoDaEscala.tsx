/*
 * Shows the top of a schedule: an optional line with the time, the title as a heading, and an
 * optional line below. Empty strings hide the optional lines just as undefined does, so callers
 * may pass a joined text that came out empty.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Moon, Sun } from '@/design/icons';
import { useTextos } from '@/design/textos';
import { theme, useCores } from '@/design/theme';

type CabecalhoDaEscalaProps = {
  /** "DOMINGO · 19:00 · 5 JAN" */
  sobrelinha?: string;
  noite: boolean;
  titulo: string;
  linhaDeBaixo?: string;
};

export function CabecalhoDaEscala({
  sobrelinha,
  noite,
  titulo,
  linhaDeBaixo,
}: CabecalhoDaEscalaProps) {
  const { textoSecundario } = useCores();
  const textos = useTextos();
  // The moon or sun belongs to the upper line and disappears with it, so noite has no visible
  // effect without sobrelinha.
  const Periodo = noite ? Moon : Sun;
  return (
    <View style={estilos.cabecalho}>
      {sobrelinha ? (
        <View style={estilos.sobrelinha}>
          <Periodo size={14} color={textoSecundario} />
          <Text style={[estilos.quando, { color: textoSecundario }]}>{sobrelinha}</Text>
        </View>
      ) : null}
      <Text role="heading" style={textos.titulo}>
        {titulo}
      </Text>
      {linhaDeBaixo ? <Text style={textos.subtitulo}>{linhaDeBaixo}</Text> : null}
    </View>
  );
}

const estilos = StyleSheet.create({
  cabecalho: { gap: 4 },
  sobrelinha: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  quando: { flexShrink: 1, fontFamily: theme.fonts.mono, fontSize: 12.5, lineHeight: 17 },
});
