import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Check } from '@/design/icons';
import { AvatarDeIniciais } from '@/design/kit/AvatarDeIniciais';
import { iniciais } from '@/design/kit/nomes';
import { porEsquema, theme, useCores, useEsquemaDeCor } from '@/design/theme';
import { comEspaco } from '@/platform/space-key';

type EscolhaProps = {
  texto: string;
  marcada: boolean;
  onPress: () => void;
  /** One of several that exclude each other, instead of a tick of its own. */
  radio?: boolean;
  /** Shows the initials of `texto`. */
  pessoa?: boolean;
  /** The last row has no line below it. */
  ultima?: boolean;
};

/** A row to be chosen in a filter. */
export function Escolha({
  texto,
  marcada,
  onPress,
  radio = false,
  pessoa = false,
  ultima = false,
}: EscolhaProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { sobreSelecao } = useCores();
  return (
    <Pressable
      role={radio ? 'radio' : 'checkbox'}
      aria-label={texto}
      aria-checked={marcada}
      onPress={onPress}
      {...comEspaco(onPress)}
      style={({ pressed }) => [
        estilos.linha,
        !ultima && estilos.separada,
        marcada && estilos.marcada,
        pressed && estilos.pressionada,
      ]}
    >
      {pessoa ? <AvatarDeIniciais iniciais={iniciais(texto)} tamanho={32} fontSize={12} /> : null}
      <Text numberOfLines={2} style={[estilos.texto, marcada && estilos.textoDaMarcada]}>
        {texto}
      </Text>
      <View
        style={[
          estilos.indicador,
          radio ? estilos.redondo : estilos.quadrado,
          marcada && estilos.cheio,
        ]}
      >
        {marcada ? <Check size={15} strokeWidth={3} color={sobreSelecao} /> : null}
      </View>
    </Pressable>
  );
}

const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    linha: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 52,
      paddingVertical: 10,
      paddingHorizontal: 16,
    },
    separada: { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: cores.linha },
    marcada: { backgroundColor: cores.selecaoSuave },
    pressionada: { opacity: 0.75 },
    texto: {
      flex: 1,
      fontFamily: theme.fonts.medium,
      fontSize: 15,
      lineHeight: 21,
      color: cores.texto,
    },
    textoDaMarcada: { color: cores.tintaSelecao },
    indicador: {
      width: 24,
      height: 24,
      alignItems: 'center',
      justifyContent: 'center',
      borderWidth: 2,
      borderColor: cores.linha,
    },
    redondo: { borderRadius: 12 },
    quadrado: { borderRadius: 7 },
    cheio: { borderColor: cores.selecao, backgroundColor: cores.selecao },
  }),
);
