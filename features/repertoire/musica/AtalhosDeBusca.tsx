/*
 * Turns a song's title and artist into link chips, one for each service that atalhosDeBusca
 * returns, and opens the chosen address through abrirFora.
 */
import { Pressable, StyleSheet, Text } from 'react-native';
import { atalhosDeBusca } from '@/core/domain/song-links';
import { abrirFora } from '@/design/abrir-fora';
import { GradeDeChips } from '@/design/kit/ChipDeEscolha';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';

/** Looks for a song elsewhere. */
export function AtalhosDeBusca({ musica }: { musica: { titulo: string; artista: string } }) {
  // The pressed look comes from this sheet too, as it changes the background to a colour of the
  // scheme rather than the opacity.
  const estilos = porTema[useEsquemaDeCor()];
  return (
    <GradeDeChips>
      {atalhosDeBusca(musica).map(({ servico, rotulo, url }) => (
        <Pressable
          key={servico}
          role="link"
          aria-label={`Buscar no ${rotulo}`}
          onPress={() => abrirFora(url)}
          style={({ pressed }) => [estilos.atalho, pressed && estilos.pressionado]}
        >
          <Text style={estilos.texto}>{rotulo}</Text>
        </Pressable>
      ))}
    </GradeDeChips>
  );
}

/**
 * The text takes 20 + 16 of padding + 2 of border = 38 at normal size, so the minimum of 44 sets
 * the height, and `justifyContent` centres the label in what is left over.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    atalho: {
      justifyContent: 'center',
      minHeight: 44,
      paddingVertical: 8,
      paddingHorizontal: 16,
      borderRadius: raios.pilula,
      borderWidth: 1,
      borderColor: cores.linha,
    },
    pressionado: { backgroundColor: cores.superficie2 },
    texto: { fontFamily: theme.fonts.medium, fontSize: 14, lineHeight: 20, color: cores.texto },
  }),
);
