/*
 * Shows one artist's songs, picked by name out of the whole repertoire, below a link back to all
 * artists. It keeps no state of its own: the parent decides which artist is open, and both the
 * link and the phone's back button end in the same `aoVoltar`.
 */
import { useIsFocused } from 'expo-router/react-navigation';
import { useEffect, useEffectEvent } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Musica } from '@/core/data/repertoire';
import { contagem } from '@/core/domain/contagem';
import { ChevronLeft } from '@/design/icons';
import { Cartao } from '@/design/kit/Cartao';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useComecoDaVista } from '@/design/list/lugar-da-lista';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import { LinhaDaMusica } from '@/features/repertoire/LinhaDaMusica';
import { musicasDoArtista } from '@/features/repertoire/musicas';
import { onBackButton } from '@/platform/back-button';

type VistaDoArtistaProps = {
  nome: string;
  /** All of the repertoire. */
  musicas: readonly Musica[];
  aoVoltar: () => void;
  aoAbrir: (musica: Musica) => void;
};

export function VistaDoArtista({ nome, musicas, aoVoltar, aoAbrir }: VistaDoArtistaProps) {
  const textos = useTextos();
  const cores = useCores();
  const dele = musicasDoArtista(musicas, nome);
  // 44 for the link and 10 for the gap: the heading starts 54 below the top of this view.
  const comeco = useComecoDaVista(ALTURA_DO_VOLTAR + INTERVALO);

  // The phone's back button leads where "Todos os artistas" does, and not out of the ministry.
  const naFrente = useIsFocused();
  // The parent passes a new function on each drawing. As an effect event the latest one is called
  // without being a dependency, so the back button's handler isn't taken off and put on again
  // every time.
  const voltar = useEffectEvent(aoVoltar);
  // Listens only while this screen has the focus; otherwise it would answer the back button for a
  // screen opened over it. What onBackButton returns is handed to React as the effect's cleanup,
  // run when the focus goes or the view unmounts.
  useEffect(() => (naFrente ? onBackButton(() => voltar()) : undefined), [naFrente]);
  return (
    <View style={estilos.vista}>
      <Pressable
        role="button"
        aria-label="Voltar para todos os artistas"
        onPress={aoVoltar}
        style={({ pressed }) => [estilos.voltar, pressed && estilos.pressionado]}
      >
        <ChevronLeft size={20} color={cores.textoSecundario} />
        <Text style={textos.textoDeVoltar}>Todos os artistas</Text>
      </Pressable>
      <View>
        <Text ref={comeco} role="heading" style={textos.subtituloFolha}>
          {nome}
        </Text>
        <Text style={textos.textoSecundario}>{contagem(dele.length, 'música', 'músicas')}</Text>
      </View>
      <Cartao>
        <ListaLonga
          semEstado
          itens={dele}
          chave={({ id }) => id}
          linha={(musica, indice) => (
            <LinhaDaMusica musica={musica} primeira={indice === 0} onPress={aoAbrir} />
          )}
        />
      </Cartao>
    </View>
  );
}

/**
 * Both constants feed the styles and the offset given to useComecoDaVista, so changing them here
 * keeps the two in step.
 */
const ALTURA_DO_VOLTAR = 44;
const INTERVALO = 10;

const estilos = StyleSheet.create({
  vista: { gap: INTERVALO },
  voltar: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: 4,
    minHeight: ALTURA_DO_VOLTAR,
    marginLeft: -6,
    paddingRight: 8,
  },
  pressionado: { opacity: 0.75 },
});
