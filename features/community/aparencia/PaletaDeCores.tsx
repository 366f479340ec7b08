/*
 * Draws the ministry colours as a radio group of swatches and reports the one that is touched. The
 * palette holds no selection: the parent passes the colour in, and each swatch learns whether it
 * is the active one. Only the fade of the highlight and check mark lives in the swatch.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing, Pressable, StyleSheet, Text, View } from 'react-native';
import { textoSobreCor } from '@/design/colors';
import { Check } from '@/design/icons';
import { useReduceMotion } from '@/design/motion';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';
import { CORES_DO_MINISTERIO, mesmaCor } from '@/features/community/aparencia/cores';
import { comEspaco } from '@/platform/space-key';

type PaletaDeCoresProps = {
  cor: string;
  disabled: boolean;
  aoEscolher: (cor: string) => void;
};

/**
 * Colours are matched with `mesmaCor`, and a colour outside the palette leaves all the swatches
 * unchecked. The value is also the React key, so it must not repeat in the list.
 */
export const PaletaDeCores = ({ cor, disabled, aoEscolher }: PaletaDeCoresProps) => (
  <View role="radiogroup" aria-label="Cor do ministério" style={estilos.grade}>
    {CORES_DO_MINISTERIO.map(({ nome, valor }) => (
      <AmostraDeCor
        key={valor}
        nome={nome}
        valor={valor}
        ativa={mesmaCor(cor, valor)}
        disabled={disabled}
        aoTocar={() => aoEscolher(valor)}
      />
    ))}
  </View>
);

type AmostraDeCorProps = {
  nome: string;
  valor: string;
  ativa: boolean;
  disabled: boolean;
  aoTocar: () => void;
};

function AmostraDeCor({ nome, valor, ativa, disabled, aoTocar }: AmostraDeCorProps) {
  const { amostra, realce, texto } = porTema[useEsquemaDeCor()];
  const semMovimento = useReduceMotion();
  // Created once by the lazy initialiser and kept across renders. It starts at 1 for the active
  // swatch, so the selection is there at once and doesn't fade in on opening.
  const [opacity] = useState(() => new Animated.Value(ativa ? 1 : 0));
  useEffect(() => {
    const animacao = Animated.timing(opacity, {
      toValue: ativa ? 1 : 0,
      duration: semMovimento ? 0 : 160,
      easing: Easing.out(Easing.cubic),
      useNativeDriver: true,
    });
    animacao.start();
    // Stops the running fade before the next effect starts, so that two quick choices don't leave
    // two animations driving the same value.
    return () => animacao.stop();
  }, [opacity, ativa, semMovimento]);

  // One `opacity` drives both the highlight and the check, which keeps them in step. The
  // `comEspaco` props are left out while disabled, so that `aoTocar` isn't handed over there
  // either.
  return (
    <Pressable
      role="radio"
      aria-label={nome}
      aria-checked={ativa}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={aoTocar}
      {...(disabled ? undefined : comEspaco(aoTocar))}
      style={({ pressed }) => [amostra, pressed && estilos.pressionada]}
    >
      <Animated.View style={[realce, { opacity }]} />
      <View style={[estilos.cor, { backgroundColor: valor }]}>
        <Animated.View style={{ opacity }}>
          <Check size={15} strokeWidth={3} color={textoSobreCor(valor)} />
        </Animated.View>
      </View>
      <Text numberOfLines={1} style={texto}>
        {nome}
      </Text>
    </Pressable>
  );
}

const estilos = StyleSheet.create({
  grade: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: 4 },
  pressionada: { opacity: 0.75 },
  cor: {
    width: 28,
    height: 28,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
  },
});

/**
 * At 49% two swatches take 98% of a row and a third wraps; `space-between` in the grid turns the
 * remaining 2% into the gap between them.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    amostra: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 10,
      width: '49%',
      minHeight: 48,
      paddingHorizontal: 8,
    },
    realce: {
      ...StyleSheet.absoluteFill,
      borderRadius: raios.controle,
      borderWidth: 1.5,
      borderColor: cores.texto,
      backgroundColor: cores.superficie2,
    },
    texto: {
      flexShrink: 1,
      fontFamily: theme.fonts.medium,
      fontSize: 14.5,
      lineHeight: 20,
      color: cores.texto,
    },
  }),
);
