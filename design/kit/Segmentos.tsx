import { type ReactNode, useLayoutEffect, useState } from 'react';
import {
  Animated,
  Easing,
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  View,
  type ViewStyle,
} from 'react-native';
import { corComOpacidade, coresDoSegmento } from '@/design/colors';
import type { OpcaoDeEscolha } from '@/design/kit/OpcaoDeEscolha';
import { useReduceMotion } from '@/design/motion';
import { movimento, porEsquema, theme, useEsquemaDeCor } from '@/design/theme';
import { comEspaco } from '@/platform/space-key';

type OpcaoDeSegmento<T> = OpcaoDeEscolha<T> & {
  /** How many stand behind it; 0 is shown too. */
  contagem?: string | number;
  /** Stands after the label; `rotuloAcessivel` has to say it too. */
  selo?: ReactNode;
};

type SegmentosProps<T> = {
  /** Spoken name of the whole group. */
  rotulo?: string;
  opcoes: readonly OpcaoDeSegmento<T>[];
  valor: T | undefined;
  /** Also for the option that is already chosen. */
  aoMudar: (valor: T) => void;
  /** One value of a record, where tabs would change what the screen shows. */
  radios?: boolean;
  disabled?: boolean;
  /** Of the chosen option's label. */
  corDoAtivo?: string;
  /** Each option's `testID` is this, "-" and its value. */
  testID?: string;
  style?: StyleProp<ViewStyle>;
};

/**
 * Segments of equal width across the screen. With icons they stand in two lines, the icon and the
 * count over the label, and a long label gets more room than the others.
 */
export function Segmentos<T>({
  rotulo,
  opcoes,
  valor,
  aoMudar,
  radios = false,
  disabled = false,
  corDoAtivo,
  testID,
  style,
}: SegmentosProps<T>) {
  const estilos = porTema[useEsquemaDeCor()];
  return (
    <View
      role={radios ? 'radiogroup' : 'tablist'}
      aria-label={rotulo}
      style={[estilos.trilho, disabled && estilos.desativado, style]}
    >
      {opcoes.map((opcao) => (
        <Segmento
          key={String(opcao.valor)}
          opcao={opcao}
          ativo={opcao.valor === valor}
          radio={radios}
          disabled={disabled}
          corDoAtivo={corDoAtivo}
          testID={testID && `${testID}-${opcao.valor}`}
          aoEscolher={() => aoMudar(opcao.valor)}
        />
      ))}
    </View>
  );
}

type SegmentoProps = {
  opcao: OpcaoDeSegmento<unknown>;
  ativo: boolean;
  radio: boolean;
  disabled: boolean;
  corDoAtivo?: string;
  testID?: string;
  aoEscolher: () => void;
};

function Segmento({
  opcao,
  ativo,
  radio,
  disabled,
  corDoAtivo,
  testID,
  aoEscolher,
}: SegmentoProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const realce = useRealce(ativo);
  const { rotulo, icone, contagem } = opcao;
  const conta = contagem === undefined || contagem === '' ? null : String(contagem);
  const nome = opcao.rotuloAcessivel ?? (conta === null ? rotulo : `${rotulo}, ${conta}`);

  const textoDaConta = conta !== null && (
    <Text
      numberOfLines={1}
      maxFontSizeMultiplier={1.3}
      style={[estilos.conta, icone !== undefined && estilos.contaComIcone]}
    >
      {conta}
    </Text>
  );
  const textoDoRotulo = (
    <Text
      numberOfLines={1}
      maxFontSizeMultiplier={1.3}
      style={[
        estilos.rotulo,
        icone !== undefined && estilos.rotuloSobIcone,
        ativo && estilos.rotuloDoAtivo,
        ativo && corDoAtivo !== undefined && { color: corDoAtivo },
      ]}
    >
      {rotulo}
    </Text>
  );
  return (
    <Pressable
      role={radio ? 'radio' : 'tab'}
      testID={testID}
      aria-label={nome}
      aria-selected={radio ? undefined : ativo}
      aria-checked={radio ? ativo : undefined}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={aoEscolher}
      {...comEspaco(aoEscolher)}
      style={({ pressed }) => [
        estilos.segmento,
        icone !== undefined && { flexGrow: Math.max(ROTULO_CURTO, rotulo.length) },
        pressed && !ativo && estilos.pressionado,
      ]}
    >
      <Animated.View style={[estilos.realce, { opacity: realce }]} />
      {icone === undefined ? (
        <View style={estilos.linha}>
          {textoDoRotulo}
          {textoDaConta}
          {opcao.selo}
        </View>
      ) : (
        <>
          <View style={estilos.linhaDoIcone}>
            {icone}
            {textoDaConta}
          </View>
          {textoDoRotulo}
        </>
      )}
    </Pressable>
  );
}

/** Labels up to this many letters fit side by side on a narrow phone. */
const ROTULO_CURTO = 8;

/** Opacity of the raised fill behind the chosen segment. */
function useRealce(ativo: boolean) {
  const semMovimento = useReduceMotion();
  const [realce] = useState(() => new Animated.Value(ativo ? 1 : 0));
  useLayoutEffect(() => {
    const toValue = ativo ? 1 : 0;
    if (semMovimento) {
      realce.setValue(toValue);
      return;
    }
    const animacao = Animated.timing(realce, {
      toValue,
      duration: movimento.rapido,
      easing: Easing.inOut(Easing.ease),
      useNativeDriver: true,
    });
    animacao.start();
    return () => animacao.stop();
  }, [ativo, realce, semMovimento]);
  return realce;
}

const porTema = porEsquema(({ cores }) => {
  const { trilho, ativo, sombra } = coresDoSegmento(cores);
  return StyleSheet.create({
    trilho: {
      flexDirection: 'row',
      padding: 3,
      borderRadius: 25,
      backgroundColor: trilho,
    },
    segmento: {
      flexGrow: 1,
      flexShrink: 1,
      flexBasis: 0,
      alignItems: 'center',
      justifyContent: 'center',
      gap: 2,
      minHeight: 44,
      paddingVertical: 7,
      paddingHorizontal: 4,
      borderRadius: 22,
    },
    realce: {
      ...StyleSheet.absoluteFill,
      borderRadius: 22,
      backgroundColor: ativo,
      // An elevation would lift it over the label on the phone.
      boxShadow: `0px 2px 8px ${corComOpacidade(sombra.shadowColor, sombra.shadowOpacity)}`,
    },
    // In large letters the count moves under the label.
    linha: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'baseline',
      justifyContent: 'center',
      maxWidth: '100%',
      columnGap: 5,
    },
    linhaDoIcone: {
      flexDirection: 'row',
      alignItems: 'center',
      maxWidth: '100%',
      minHeight: 20,
      gap: 5,
    },
    rotulo: {
      flexShrink: 1,
      fontFamily: theme.fonts.medium,
      fontSize: 14,
      lineHeight: 20,
      color: cores.textoSecundario,
    },
    rotuloSobIcone: { flexShrink: 0, maxWidth: '100%', fontSize: 12.5, lineHeight: 17 },
    rotuloDoAtivo: { fontFamily: theme.fonts.semibold, color: cores.texto },
    conta: {
      fontFamily: theme.fonts.medium,
      fontSize: 13,
      lineHeight: 20,
      fontVariant: ['tabular-nums'],
      color: cores.textoSecundario,
    },
    contaComIcone: { fontFamily: theme.fonts.semibold, fontSize: 14, color: cores.texto },
    pressionado: { opacity: 0.7 },
    desativado: { opacity: 0.45 },
  });
});
