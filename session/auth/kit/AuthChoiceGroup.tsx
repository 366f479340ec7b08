/*
 * Draws a set of options of which one can be chosen, side by side or stacked, and builds the
 * choice of sex on top of it. The group keeps no state: the caller passes the value in, hears of a
 * press through a callback, and must pass the new value back for the choice to show.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Sexo } from '@/core/domain/signup';
import { selecionado } from '@/design/kit/selecionado';
import { textos } from '@/design/textos';
import { porEsquema, raios, useEsquemaDeCor } from '@/design/theme';

/**
 * The value is also the React key, so no two options of a group may share it.
 */
type AuthChoice<V extends string> = { label: string; value: V; testID?: string };

type AuthChoiceGroupProps<V extends string> = {
  options: readonly AuthChoice<V>[];
  /** The chosen option's value; anything else means that none is chosen. */
  value: string | null | undefined;
  /**
   * Called on each press, also when the pressed option is the chosen one already.
   */
  onSelect: (value: V) => void;
  accessibilityLabel: string;
  disabled?: boolean;
  /** One under the other, for long labels. */
  stacked?: boolean;
};

export function AuthChoiceGroup<V extends string>({
  options,
  value,
  onSelect,
  accessibilityLabel,
  disabled = false,
  stacked = false,
}: AuthChoiceGroupProps<V>) {
  const estilos = porTema[useEsquemaDeCor()];
  return (
    <View role="radiogroup" aria-label={accessibilityLabel} style={!stacked && estilos.linha}>
      {options.map((opcao, lugar) => {
        // Exactly equal, so 'm' does not choose 'M'. In the styles below, stacked options get 8
        // above each but the first, place 0. Side by side they share the width: two in 308 get 150
        // each, with a gap of 8. There a long label shrinks to 85% at the least and stays on one
        // line, while a stacked one wraps.
        const escolhida = opcao.value === value;
        return (
          <Pressable
            key={opcao.value}
            testID={opcao.testID}
            role="button"
            aria-label={opcao.label}
            aria-disabled={disabled}
            {...selecionado(escolhida)}
            disabled={disabled}
            onPress={() => onSelect(opcao.value)}
            style={({ pressed }) => [
              estilos.opcao,
              stacked ? lugar > 0 && estilos.abaixo : estilos.ladoALado,
              escolhida && estilos.escolhida,
              disabled && estilos.desativada,
              pressed && !disabled && estilos.pressionada,
            ]}
          >
            <Text
              numberOfLines={stacked ? undefined : 1}
              adjustsFontSizeToFit={!stacked}
              minimumFontScale={0.85}
              style={[estilos.texto, escolhida && estilos.textoDaEscolhida]}
            >
              {opcao.label}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const SEXOS: readonly AuthChoice<Sexo>[] = [
  { label: 'Masculino', value: 'M', testID: 'onboarding-sex-m' },
  { label: 'Feminino', value: 'F', testID: 'onboarding-sex-f' },
];

/**
 * The type keeps callers from passing options or a label, and both are set after the spread, so
 * they hold in any case.
 */
export function AuthSexChoice(
  grupo: Omit<AuthChoiceGroupProps<Sexo>, 'options' | 'accessibilityLabel'>,
) {
  return <AuthChoiceGroup {...grupo} accessibilityLabel="Sexo" options={SEXOS} />;
}

/**
 * The list of styles above is applied in order: the chosen colours replace the plain border and
 * background, and the pressed opacity comes after. A disabled group never looks pressed.
 */
const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    linha: { flexDirection: 'row', gap: 8 },
    opcao: {
      alignItems: 'center',
      justifyContent: 'center',
      minHeight: 44,
      paddingVertical: 10,
      paddingHorizontal: 12,
      borderWidth: 1,
      borderColor: cores.linha,
      borderRadius: raios.cartao,
      backgroundColor: cores.fundo,
    },
    ladoALado: { flex: 1 },
    abaixo: { marginTop: 8 },
    escolhida: { borderColor: cores.primaria, backgroundColor: cores.primaria },
    desativada: { opacity: 0.5 },
    pressionada: { opacity: 0.9, transform: [{ scale: 0.985 }] },
    texto: {
      ...textos[esquema].textoDoAviso,
      textAlign: 'center',
    },
    textoDaEscolhida: { color: cores.sobrePrimaria },
  }),
);
