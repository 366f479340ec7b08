/*
 * Overlaps the first few faces in a row and ends it with a "+n" circle for the rest. All of it is
 * hidden from screen readers, so whoever draws it has to say in words who serves.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Rosto } from '@/design/kit/Rosto';
import { porEsquema, theme, useEsquemaDeCor } from '@/design/theme';
import type { PessoaDaEscala } from '@/features/schedules/escala-do-ministerio';

/**
 * With 5 people there are 3 faces and "+2". With 3 or fewer, `outros` is 0 or negative and the
 * circle is left out.
 */
const A_VISTA = 3;
/**
 * The ring that parts a face from the one it overlaps. It takes room on both sides: at size 30 the
 * face gets 30 - 2 * 2 = 26.
 */
const ANEL = 2;

type PilhaDeRostosProps = {
  /**
   * `pessoaId` is the key of each face, so a person should occur only once.
   */
  pessoas: readonly PessoaDaEscala[];
  baseUrl: string;
  tamanho?: number;
};

/** The faces of the first people scheduled, and how many more there are. */
export function PilhaDeRostos({ pessoas, baseUrl, tamanho = 30 }: PilhaDeRostosProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const circulo = { width: tamanho, height: tamanho, borderRadius: tamanho / 2 };
  const outros = pessoas.length - A_VISTA;
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants" style={estilos.pilha}>
      {pessoas.slice(0, A_VISTA).map(({ pessoaId, nome, foto }, lugar) => (
        <View key={pessoaId} style={[estilos.anel, circulo, lugar > 0 && estilos.sobreposto]}>
          <Rosto nome={nome} foto={foto} baseUrl={baseUrl} tamanho={tamanho - 2 * ANEL} />
        </View>
      ))}
      {outros > 0 ? (
        <View style={[estilos.anel, circulo, estilos.sobreposto, estilos.outros]}>
          <Text allowFontScaling={false} style={estilos.numero}>{`+${outros}`}</Text>
        </View>
      ) : null}
    </View>
  );
}

/**
 * `outros` sets the padding of `anel` back to 0 and draws its ring as a border, so it must follow
 * `anel` in the style array.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    pilha: { flexDirection: 'row', flexShrink: 0 },
    anel: { padding: ANEL, backgroundColor: cores.superficie },
    sobreposto: { marginLeft: -7 },
    outros: {
      alignItems: 'center',
      justifyContent: 'center',
      borderWidth: ANEL,
      borderColor: cores.superficie,
      padding: 0,
      backgroundColor: cores.superficie2,
    },
    numero: { fontFamily: theme.fonts.semibold, fontSize: 11, color: cores.textoSecundario },
  }),
);
