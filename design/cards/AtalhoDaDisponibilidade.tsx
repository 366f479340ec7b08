/*
 * Draws a tinted card that leads to the availability screen. Its layout comes from the shared
 * estilosDoAtalho, its colours and title size from porTema, both read for the same colour scheme.
 */
import { router } from 'expo-router';
import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { ROTA_DA_DISPONIBILIDADE } from '@/core/rotas';
import { estilosDoAtalho } from '@/design/cards/atalho';
import { fundoDeMatiz, misturarCores, textoSobreMatiz } from '@/design/colors';
import { CalendarX } from '@/design/icons';
import { porEsquema, useEsquemaDeCor } from '@/design/theme';

type AtalhoDaDisponibilidadeProps = {
  /** Where it is shown: the screen it opens leads back to the profile, and else to the ministries. */
  de?: 'perfil';
  /**
   * Replaces the navigation altogether, so de then has no effect.
   */
  onPress?: () => void;
  testID?: string;
  style?: StyleProp<ViewStyle>;
};

export function AtalhoDaDisponibilidade({
  de,
  onPress,
  testID = 'shortcut-availability',
  style,
}: AtalhoDaDisponibilidadeProps) {
  const esquema = useEsquemaDeCor();
  const estilos = estilosDoAtalho[esquema];
  const { cartao, caixa, titulo, icone } = porTema[esquema];
  const abrir = () =>
    router.navigate({
      pathname: ROTA_DA_DISPONIBILIDADE,
      params: de === 'perfil' ? { de } : undefined,
    });
  // The caller's style comes last and can override the shared look, the tint and the pressed
  // state.
  return (
    <Pressable
      role="button"
      testID={testID}
      aria-label={`${TITULO}. ${SUBTITULO}`}
      onPress={onPress ?? abrir}
      style={({ pressed }) => [estilos.cartao, cartao, pressed && estilos.pressionado, style]}
    >
      <View style={[estilos.caixa, caixa]}>
        <CalendarX size={24} color={icone} />
      </View>
      <View style={estilos.textos}>
        <Text style={[estilos.titulo, titulo]}>{TITULO}</Text>
        <Text style={estilos.subtitulo}>{SUBTITULO}</Text>
      </View>
    </Pressable>
  );
}

/**
 * Both texts are drawn and also joined into the button's label, so a change here reaches both.
 * They are read only on rendering, when the module has already loaded, so they can stand below the
 * component.
 */
const TITULO = 'Minha disponibilidade';
const SUBTITULO = 'Marque os dias em que não pode servir';

/**
 * icone is a bare colour, not a style, because CalendarX takes it as a prop; that is why it sits
 * beside the spread styles.
 */
const porTema = porEsquema(({ cores }) => ({
  icone: textoSobreMatiz(cores.primaria, 0.8, cores),
  ...StyleSheet.create({
    cartao: {
      borderColor: misturarCores(cores.primaria, 0.28, cores.linha),
      backgroundColor: misturarCores(cores.primaria, 0.08, cores.superficie),
    },
    caixa: { backgroundColor: fundoDeMatiz(cores.primaria) },
    titulo: { fontSize: 17 },
  }),
}));
