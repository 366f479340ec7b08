import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useTravado } from '@/design/form/travado';
import { Check } from '@/design/icons';
import { useTextos } from '@/design/textos';
import { porEsquema, theme, useCores, useEsquemaDeCor } from '@/design/theme';
import { comEspaco } from '@/platform/space-key';

type EscolhaProps = {
  texto: string;
  /** A second line, which tells two of one name apart. */
  detalhe?: string;
  marcada: boolean;
  onPress: () => void;
  /** One of several that exclude each other, instead of a tick of its own. */
  radio?: boolean;
  /** A person's face or a song's cover, in front of the text. */
  inicio?: ReactNode;
  /** Spoken in place of the texts. */
  rotuloAcessivel?: string;
  desabilitada?: boolean;
  /** The last row has no line below it. */
  ultima?: boolean;
};

/** A row to be ticked, or to be chosen among others. For a list with a search: `EscolherDaLista`. */
export function Escolha({
  texto,
  detalhe,
  marcada,
  onPress,
  radio = false,
  inicio,
  rotuloAcessivel,
  desabilitada: parada = false,
  ultima = false,
}: EscolhaProps) {
  const desabilitada = useTravado() || parada;
  const estilos = porTema[useEsquemaDeCor()];
  const { sobreSelecao } = useCores();
  const { textoSecundario } = useTextos();
  return (
    <Pressable
      role={radio ? 'radio' : 'checkbox'}
      aria-label={rotuloAcessivel ?? (detalhe ? `${texto}, ${detalhe}` : texto)}
      aria-checked={marcada}
      aria-disabled={desabilitada}
      disabled={desabilitada}
      onPress={onPress}
      {...(desabilitada ? undefined : comEspaco(onPress))}
      style={({ pressed }) => [
        estilos.linha,
        !ultima && estilos.separada,
        marcada && estilos.marcada,
        pressed && estilos.pressionada,
        desabilitada && !marcada && estilos.desabilitada,
      ]}
    >
      {inicio}
      <View style={estilos.textos}>
        <Text numberOfLines={2} style={[estilos.texto, marcada && estilos.textoDaMarcada]}>
          {texto}
        </Text>
        {detalhe ? (
          // Among a few that exclude each other, it is what the choice is made by.
          <Text numberOfLines={radio ? undefined : 2} style={textoSecundario}>
            {detalhe}
          </Text>
        ) : null}
      </View>
      <View
        style={[
          estilos.indicador,
          radio ? estilos.redondo : estilos.quadrado,
          marcada && estilos.cheio,
          // What can't be taken back still wants to be read.
          desabilitada && marcada && estilos.desabilitada,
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
    desabilitada: { opacity: 0.45 },
    textos: { flex: 1, gap: 1 },
    texto: {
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
