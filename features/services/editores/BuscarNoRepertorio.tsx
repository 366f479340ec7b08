/*
 * Lets somebody pick a song from the repertoire for a service. The outer component settles what
 * there is to show: a message while nothing has been read, a hint for an empty repertoire, or the
 * search. The search filters the songs, announces how many match and draws at most `LIMITE` rows.
 * A press hands only the song's id to the caller.
 */
import { useState } from 'react';
import { Text, useWindowDimensions, View } from 'react-native';
import type { Musica, Repertorio } from '@/core/data/repertoire';
import { contagem } from '@/core/domain/contagem';
import { CampoDeBusca } from '@/design/form/CampoDeBusca';
import { CabecaDaVista } from '@/design/kit/CabecaDaVista';
import { Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import { Linha } from '@/design/kit/Linha';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useTextos } from '@/design/textos';
import { useNoProximoQuadro } from '@/design/um-quadro-depois';
import { CapaDaMusica } from '@/features/repertoire/CapaDaMusica';
import { buscarNoRepertorio } from '@/features/services/musicas-do-culto';

/** Who looks further down than this is quicker with another word. */
const LIMITE = 60;

/** Of the window: a sheet with this much in it is nearly as high as sheets get. */
export const ALTURA_NA_FOLHA = 0.68;

type BuscarNoRepertorioProps = {
  repertorio?: Repertorio;
  /**
   * Matters only while `repertorio` is missing, where it tells loading from failure; a repertoire
   * that is there is shown even during a new read.
   */
  carregando: boolean;
  /** Ids of the songs that the service already has. */
  jaNoCulto: ReadonlySet<string>;
  /**
   * Gets the song alone, without version or key, so the caller has to settle those afterwards.
   */
  aoEscolher: (musicaId: string) => void;
  aoVoltar: () => void;
};

export function BuscarNoRepertorio({
  repertorio,
  carregando,
  jaNoCulto,
  aoEscolher,
  aoVoltar,
}: BuscarNoRepertorioProps) {
  const textos = useTextos();
  // A sheet is as high as what it holds, and the field would move about under the finger.
  const { height } = useWindowDimensions();
  return (
    <View style={{ gap: 12, minHeight: height * ALTURA_NA_FOLHA }}>
      <CabecaDaVista titulo="Escolher do repertório" aoVoltar={aoVoltar} />
      {!repertorio ? (
        <View accessible role="status" aria-live="polite">
          <Text style={textos.textoSecundario}>
            {carregando
              ? 'Carregando o repertório…'
              : 'Não foi possível carregar o repertório. Feche e tente de novo.'}
          </Text>
        </View>
      ) : repertorio.musicas.length === 0 ? (
        <Vazio titulo="O repertório está vazio">
          Cadastre as músicas na aba Repertório (ou importe a planilha no painel) para escolher
          aqui.
        </Vazio>
      ) : (
        <Busca musicas={repertorio.musicas} jaNoCulto={jaNoCulto} aoEscolher={aoEscolher} />
      )}
    </View>
  );
}

type BuscaProps = Pick<BuscarNoRepertorioProps, 'jaNoCulto' | 'aoEscolher'> & {
  musicas: readonly Musica[];
};

/**
 * The typed text lives here, so leaving this view and coming back starts with an empty search.
 */
function Busca({ musicas, jaNoCulto, aoEscolher }: BuscaProps) {
  const [busca, setBusca] = useState('');
  // The field shows `busca` itself, while the filter works with the value from
  // `useNoProximoQuadro`, so the two may differ for a moment during typing.
  const achadas = buscarNoRepertorio(musicas, useNoProximoQuadro(busca));
  const { textoSecundario } = useTextos();
  return (
    <>
      <CampoDeBusca
        testID="buscar-musica"
        rotulo="Buscar música"
        placeholder="Título, artista, classificação…"
        valor={busca}
        aoMudar={setBusca}
      />
      <View accessible role="status" aria-live="polite">
        <Text style={textoSecundario}>{quantas(achadas.length)}</Text>
      </View>
      {achadas.length > 0 ? (
        <Cartao>
          <ListaLonga
            semEstado
            itens={achadas.slice(0, LIMITE)}
            chave={({ id }) => id}
            linha={(musica, indice) => (
              <MusicaAchada
                musica={musica}
                primeira={indice === 0}
                noCulto={jaNoCulto.has(musica.id)}
                aoEscolher={aoEscolher}
              />
            )}
          />
        </Cartao>
      ) : null}
    </>
  );
}

/**
 * Gets the full number of matches, not the number of rows: 60 still gives the plain count, 61
 * gives "Mostrando 60 de 61. Refine a busca."
 */
function quantas(n: number): string {
  if (n === 0) return 'Nenhuma música encontrada.';
  if (n > LIMITE) return `Mostrando ${LIMITE} de ${n}. Refine a busca.`;
  return contagem(n, 'música', 'músicas');
}

type MusicaAchadaProps = {
  musica: Musica;
  primeira: boolean;
  noCulto: boolean;
  aoEscolher: (musicaId: string) => void;
};

/**
 * A song that the service already has is marked but can still be pressed, as the same song may be
 * put in twice.
 */
function MusicaAchada({ musica, primeira, noCulto, aoEscolher }: MusicaAchadaProps) {
  const { id, titulo, artista, versoes } = musica;
  // Each key once, in the order of the versions: G, G and D give "G, D". Versions without a key
  // are skipped.
  const tons = [...new Set(versoes.map(({ tom }) => tom).filter(Boolean))].join(', ');
  // Joined only from what exists, so a song without an artist is spoken without a trailing comma.
  const nome = [titulo, artista].filter(Boolean).join(', ');
  return (
    <Linha
      testID={`escolher-${id}`}
      primeira={primeira}
      inicio={<CapaDaMusica musica={musica} tamanho={40} />}
      titulo={titulo}
      subtitulo={[artista, tons].filter(Boolean).join(' · ')}
      fim={noCulto ? <Chip estado="confirmada">No culto</Chip> : null}
      accessibilityLabel={noCulto ? `${nome}, já está no culto` : nome}
      onPress={() => aoEscolher(id)}
    />
  );
}
