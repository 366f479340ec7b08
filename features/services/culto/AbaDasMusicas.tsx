/*
 * Lists a service's songs in singing order, each with its cover, note, links and key, and opens a
 * song at the place it has in this service. The parent hands over songs already matched with the
 * repertoire, so a row may have an `item` but no `musica` or `versao`. Positions count from 1 for
 * display, test ids and keys, and go back to an index only when a song is opened. Above the list
 * stand the playlist and, for those who may edit, the way to change the songs.
 */
import { router } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { playlistDoYoutube } from '@/core/domain/song-links';
import { rotaDaMusica } from '@/core/rotas';
import { abrirFora } from '@/design/abrir-fora';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import { porEsquema, useEsquemaDeCor } from '@/design/theme';
import { CapaDaMusica } from '@/features/repertoire/CapaDaMusica';
import { nomesDasReferencias } from '@/features/repertoire/filtros';
import { IconesDeReferencia } from '@/features/repertoire/IconesDeReferencia';
import { vezDe } from '@/features/repertoire/musica/lugar-no-culto';
import type { MusicaResolvida } from '@/features/services/musicas-do-culto';
import { SeloDoTom } from '@/features/services/SeloDoTom';
import { textosDaLinha } from '@/features/services/textos-da-linha';

type AbaDasMusicasProps = {
  ministerioId: string;
  escalaId: string;
  /** As they are sung. */
  musicas: readonly MusicaResolvida[];
  /**
   * Also picks the text for an empty list: an invitation to choose, or word that nothing has been
   * chosen yet.
   */
  podeEditar: boolean;
  aoAlterar: () => void;
};

/** What the band has on the music stand: the songs, with the keys in which they are played. */
export function AbaDasMusicas({
  ministerioId,
  escalaId,
  musicas,
  podeEditar,
  aoAlterar,
}: AbaDasMusicasProps) {
  // Songs without a version or a video add nothing, so the number on the button can be lower than
  // the number of songs.
  const videos = musicas.flatMap(({ versao }) => versao?.video || []);
  // Without a playlist the button is left out, and with it the whole row of actions when there is
  // nothing to edit.
  const playlist = playlistDoYoutube(videos);
  // The version shown in the row wins over the stored id, which may point to one that no longer
  // exists. `vezDe` gets all the items and an index from 0, so the song at position 3 passes 2.
  const abrir = ({ item, versao }: MusicaResolvida, posicao: number) =>
    router.navigate(
      rotaDaMusica({
        ministerio: ministerioId,
        musica: item.musicaId,
        versao: versao?.id ?? item.versaoId,
        escala: escalaId,
        vez: vezDe(
          musicas.map((musica) => musica.item),
          posicao - 1,
        ),
      }),
    );
  // The key joins position and song, because the same song may be sung twice in a service and its
  // id alone would then repeat.
  return (
    <>
      {podeEditar || playlist ? (
        <View style={estilosDasAcoes}>
          {playlist ? (
            <BotaoPequeno
              label={`Ouvir no YouTube · ${videos.length}`}
              rotuloAcessivel={`Ouvir as ${videos.length} músicas no YouTube`}
              testID="ouvir-no-youtube"
              onPress={() => abrirFora(playlist)}
            />
          ) : null}
          {podeEditar ? (
            <BotaoPequeno
              destaque
              label="Alterar"
              testID="alterar-musicas"
              onPress={aoAlterar}
              style={{ marginLeft: 'auto' }}
            />
          ) : null}
        </View>
      ) : null}
      {musicas.length === 0 ? (
        <Vazio titulo="Nenhuma música ainda">
          {podeEditar
            ? 'Toque em “Alterar” para escolher do repertório.'
            : 'A liderança ainda não escolheu as músicas deste culto.'}
        </Vazio>
      ) : (
        <Cartao>
          <ListaLonga
            semEstado
            itens={musicas.map((musica, i) => ({ musica, posicao: i + 1 }))}
            chave={({ musica, posicao }) => `${posicao} ${musica.item.musicaId}`}
            linha={({ musica, posicao }) => (
              <LinhaDoCulto musica={musica} posicao={posicao} aoAbrir={abrir} />
            )}
          />
        </Cartao>
      )}
    </>
  );
}

type LinhaDoCultoProps = {
  musica: MusicaResolvida;
  posicao: number;
  aoAbrir: (musica: MusicaResolvida, posicao: number) => void;
};

function LinhaDoCulto({ musica: resolvida, posicao, aoAbrir }: LinhaDoCultoProps) {
  const estilos = porTema[useEsquemaDeCor()];
  // `item` is the service's own entry, with its note; `musica` and `versao` come from the
  // repertoire and may be missing.
  const { item, musica, versao, tom } = resolvida;
  // A song that has left the repertoire keeps its row and number, but gets no press handler, since
  // there is nothing to open.
  const titulo = musica?.titulo ?? 'Música fora do repertório';
  // Only the first classification is shown; a missing artist or classification takes its separator
  // along.
  const artista = [musica?.artista, versao?.classificacoes[0]].filter(Boolean).join(' · ');
  // Missing parts are filtered out before joining: the second song without an artist is read as
  // "Música 2: Santo, tom E".
  const falado = [`Música ${posicao}: ${titulo}`, artista, tom && `tom ${tom}`];
  return (
    <Linha
      primeira={posicao === 1}
      testID={`musica-do-culto-${posicao}`}
      accessibilityLabel={falado.filter(Boolean).join(', ')}
      onPress={musica && (() => aoAbrir(resolvida, posicao))}
      inicio={
        <View style={estilos.inicio}>
          <Text maxFontSizeMultiplier={1.3} style={[estilos.numero, estilos.posicao]}>
            {posicao}
          </Text>
          <CapaDaMusica musica={musica} versao={versao} />
        </View>
      }
      titulo={
        <Text numberOfLines={2} style={estilos.titulo}>
          {titulo}
        </Text>
      }
      subtitulo={
        <View style={estilos.detalhes}>
          {artista ? (
            <Text numberOfLines={1} style={estilos.detalhe}>
              {artista}
            </Text>
          ) : null}
          {item.observacao ? (
            <Text style={[estilos.detalhe, estilos.observacao]}>{item.observacao}</Text>
          ) : null}
          <Referencias versao={versao} />
        </View>
      }
      fim={<SeloDoTom tom={tom} original={versao?.tom} />}
    />
  );
}

/** Which links a version has; nothing where it has none. */
function Referencias({ versao }: Pick<MusicaResolvida, 'versao'>) {
  const nomes = nomesDasReferencias(versao);
  // Returning nothing also avoids a spoken "Tem" with no names after it.
  if (nomes.length === 0) return null;
  return (
    <View accessible aria-label={`Tem ${nomes.join(', ')}`} style={{ paddingTop: 3 }}>
      <IconesDeReferencia versao={versao} />
    </View>
  );
}

/**
 * A plain object outside `StyleSheet.create` needs `as const`; otherwise `flexDirection` would
 * widen to `string` and no longer fit a style.
 */
const estilosDasAcoes = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  alignItems: 'center',
  gap: 8,
} as const;

/**
 * `numero`, `titulo` and `detalhe` come from the shared row texts for the current scheme. Notes
 * are styled with `detalhe` first and `observacao` after it, so the latter's colour wins.
 */
const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    ...textosDaLinha[esquema],
    inicio: { flexDirection: 'row', alignItems: 'center', gap: 10 },
    posicao: { minWidth: 18, textAlign: 'right' },
    detalhes: { alignItems: 'flex-start', gap: 2 },
    observacao: { fontStyle: 'italic', color: cores.texto },
  }),
);
