/*
 * Lays out a fact as a row with an icon in a tinted square, a title, an optional detail and an
 * optional end part. Giving onPress does two things: it makes the row react to touch and adds the
 * chevron that announces it.
 */
import type { LucideIcon } from 'lucide-react-native';
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { ChevronRight } from '@/design/icons';
import { Linha } from '@/design/kit/Linha';
import { porEsquema, raios, useCores, useEsquemaDeCor } from '@/design/theme';
import { textosDaLinha } from '@/features/services/textos-da-linha';

type ItemDeInfoProps = {
  Icone: LucideIcon;
  titulo: string;
  detalhe?: string;
  primeira?: boolean;
  onPress?: () => void;
  /**
   * Replaces the spoken label entirely. Without it the title and detail are read, so content
   * passed in fim goes unspoken unless this label mentions it.
   */
  rotuloAcessivel?: string;
  testID?: string;
  fim?: ReactNode;
};

/** One thing to know about a service: when, where, who. */
export function ItemDeInfo({
  Icone,
  titulo,
  detalhe,
  primeira = false,
  onPress,
  rotuloAcessivel,
  testID,
  fim,
}: ItemDeInfoProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { texto, textoSecundario } = useCores();
  // The end container is built only when there is fim or onPress. With both, the chevron comes
  // after the caller's content.
  return (
    <Linha
      primeira={primeira}
      testID={testID}
      accessibilityLabel={rotuloAcessivel ?? [titulo, detalhe].filter(Boolean).join(', ')}
      onPress={onPress}
      style={estilos.linha}
      inicio={
        <View style={estilos.icone}>
          <Icone size={18} color={texto} />
        </View>
      }
      titulo={<Text style={estilos.titulo}>{titulo}</Text>}
      subtitulo={detalhe && <Text style={estilos.detalhe}>{detalhe}</Text>}
      fim={
        (fim || onPress) && (
          <View style={estilos.fim}>
            {fim}
            {onPress && <ChevronRight size={18} color={textoSecundario} />}
          </View>
        )
      }
    />
  );
}

const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    ...textosDaLinha[esquema],
    linha: { minHeight: 60 },
    icone: {
      width: 36,
      height: 36,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: raios.controle,
      backgroundColor: cores.superficie2,
    },
    fim: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  }),
);
