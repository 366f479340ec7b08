/*
 * Draws the two tabs that switch a screen between the list and the calendar. It holds no state:
 * the parent passes the current view and gets the chosen one back through aoMudar. Tabs, their
 * labels and the Vista type all come from one constant list, so a new view is added there first.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { CalendarDays, List } from '@/design/icons';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';
import { comEspaco } from '@/platform/space-key';

/**
 * "as const" keeps the literal names, without which Vista would widen to string.
 */
const VISTAS = [
  { vista: 'lista', rotulo: 'Lista', Icone: List },
  { vista: 'calendario', rotulo: 'Calendário', Icone: CalendarDays },
] as const;

export type Vista = (typeof VISTAS)[number]['vista'];

/** The services one below the other, or in the month's days. */
export function AbasDaVista({ vista, aoMudar }: { vista: Vista; aoMudar: (vista: Vista) => void }) {
  const estilos = porTema[useEsquemaDeCor()];
  return (
    <View role="tablist" aria-label="Como ver os cultos" style={estilos.abas}>
      {VISTAS.map(({ vista: desta, rotulo, Icone }) => {
        const ativa = desta === vista;
        // The icon takes its colour from this same style, so icon and label change together.
        const texto = ativa ? estilos.textoDaAtiva : estilos.texto;
        // One handler for the press and for comEspaco, so both ways of choosing do the same.
        // Pressing the active tab calls aoMudar too.
        const escolher = () => aoMudar(desta);
        return (
          <Pressable
            key={desta}
            role="tab"
            aria-label={rotulo}
            aria-selected={ativa}
            onPress={escolher}
            {...comEspaco(escolher)}
            style={({ pressed }) => [
              estilos.aba,
              ativa && estilos.ativa,
              pressed && { opacity: 0.75 },
            ]}
          >
            <Icone size={16} color={texto.color} />
            <Text style={texto}>{rotulo}</Text>
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * Shared by both states, so that a label keeps its size and weight when its tab becomes active and
 * only the colour changes.
 */
const texto = { fontFamily: theme.fonts.semibold, fontSize: 14, lineHeight: 20 };

const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    abas: { flexDirection: 'row', gap: 8 },
    aba: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 6,
      minHeight: 44,
      paddingHorizontal: 16,
      borderRadius: raios.pilula,
    },
    ativa: { backgroundColor: cores.selecaoSuave },
    texto: { ...texto, color: cores.textoSecundario },
    textoDaAtiva: { ...texto, color: cores.tintaSelecao },
  }),
);
