/*
 * Draws one found recording as a row with two touch targets side by side. The wide body reports a
 * choice through `aoEscolher`; the round button, drawn only when the hit has a `previa`, reports
 * through `aoOuvir`. The row keeps no state of its own: whether details are loading or a preview
 * is playing comes in as props, so the parent decides both.
 */
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';
import { formatarDuracao } from '@/core/domain/musical-keys';
import { Pause, Play } from '@/design/icons';
import { BotaoRedondo } from '@/design/kit/BotaoRedondo';
import { estilosDaLinha } from '@/design/kit/linha-de-lista';
import { Pilula } from '@/design/kit/Pilula';
import { useCores, useEsquemaDeCor } from '@/design/theme';
import { CapaDaMusica } from '@/features/repertoire/CapaDaMusica';
import type { ResultadoDaBusca } from '@/features/repertoire/editor/busca-online';

type LinhaDoResultadoProps = {
  resultado: ResultadoDaBusca;
  /**
   * The first row goes without `linha.separada`, which the later ones get.
   */
  primeira: boolean;
  /** Its details are on the way. */
  abrindo: boolean;
  tocando: boolean;
  aoEscolher: () => void;
  /**
   * Called for starting and for stopping alike, so the caller has to tell the two apart by what is
   * playing.
   */
  aoOuvir: () => void;
};

/** One hit of the online search: a tap fills the form with it, its round button plays it. */
export function LinhaDoResultado({
  resultado,
  primeira,
  abrindo,
  tocando,
  aoEscolher,
  aoOuvir,
}: LinhaDoResultadoProps) {
  const linha = estilosDaLinha[useEsquemaDeCor()];
  const { primaria, texto, selecaoSuave, tintaSelecao } = useCores();
  const { titulo, artista, album, capa, duracaoSegundos, musicaId, previa } = resultado;
  // Artist "Coral" with album "Vivo" gives "Coral · Vivo"; without an album no dot is left
  // hanging.
  const detalhe = album ? `${artista} · ${album}` : artista;
  const duracao = formatarDuracao(duracaoSegundos);
  // Missing parts are filtered out before joining. The spoken label can hold both the duration and
  // the note on the repertoire, whereas on screen the pill takes the duration's place.
  const rotulo = [titulo, detalhe, duracao, musicaId && 'já está no repertório'];
  return (
    <View style={[linha.linha, estilos.linha, !primeira && linha.separada]}>
      <Pressable
        role="button"
        aria-label={rotulo.filter(Boolean).join(', ')}
        accessibilityHint="Preenche a nova música com esta faixa"
        aria-busy={abrindo}
        onPress={aoEscolher}
        style={({ pressed }) => [estilos.corpo, pressed && estilos.pressionado]}
      >
        <CapaDaMusica musica={{ capa, versoes: [] }} />
        <View style={linha.textos}>
          {/* "(Ao Vivo)" and the like stand at the end, and tell the recordings apart. */}
          <Text numberOfLines={2} style={linha.titulo}>
            {titulo}
          </Text>
          <Text numberOfLines={1} style={linha.subtitulo}>
            {detalhe}
          </Text>
          {musicaId ? (
            <Pilula
              cores={{ fundo: selecaoSuave, texto: tintaSelecao }}
              texto="Já está no repertório"
            />
          ) : (
            duracao && <Text style={linha.nota}>{duracao}</Text>
          )}
        </View>
        {abrindo && <ActivityIndicator color={primaria} />}
      </Pressable>
      {previa && (
        <BotaoRedondo
          rotulo={tocando ? 'Parar prévia' : `Ouvir prévia de ${titulo}`}
          aparencia="contorno"
          onPress={aoOuvir}
          style={tocando && { borderColor: primaria }}
        >
          {tocando ? <Pause size={18} color={primaria} /> : <Play size={18} color={texto} />}
        </BotaoRedondo>
      )}
    </View>
  );
}

/**
 * `estilos.linha` is listed after `linha.linha`, so its zeros win over the shared row's values;
 * `corpo` brings the spacing back inside the touch area.
 */
const estilos = StyleSheet.create({
  // The button's own area reaches the edges of the row.
  linha: { paddingVertical: 0, paddingLeft: 0 },
  corpo: {
    flexDirection: 'row',
    alignItems: 'center',
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 0,
    gap: 12,
    minHeight: 68,
    paddingVertical: 9,
    paddingLeft: 14,
  },
  pressionado: { opacity: 0.7 },
});
