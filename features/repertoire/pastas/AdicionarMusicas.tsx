/*
 * Lets songs of the repertoire be searched and marked, then hands the marked ids to the caller in
 * one go. What is typed passes through a deferred copy before it filters the list, and the result
 * is cut to a limit before it is drawn. Songs already in the folder stay in the list but can't be
 * pressed. Marks are kept by id, apart from the list, so they outlast a change of search.
 */
import { useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { Musica, Pasta } from '@/core/data/repertoire';
import { contagem } from '@/core/domain/contagem';
import type { Acao } from '@/design/feedback/acao';
import { CampoDeBusca } from '@/design/form/CampoDeBusca';
import { Formulario } from '@/design/form/Formulario';
import { Check } from '@/design/icons';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Cartao } from '@/design/kit/Cartao';
import { fundoTingido } from '@/design/kit/Marca';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useTextos } from '@/design/textos';
import { porEsquema, useCores, useEsquemaDeCor } from '@/design/theme';
import { useNoProximoQuadro } from '@/design/um-quadro-depois';
import { SEM_FILTROS } from '@/features/repertoire/filtros';
import { LinhaDaMusica } from '@/features/repertoire/LinhaDaMusica';
import { filtrarMusicas, OUTRA_PALAVRA } from '@/features/repertoire/musicas';

/**
 * How many rows are drawn at most, without and with a search. With 100 songs and nothing typed,
 * the list stops at 40 and the text below says so; a search that finds 100 stops at 80 without a
 * text.
 */
const SEM_BUSCA = 40;
const COM_BUSCA = 80;

type AdicionarMusicasProps = {
  pasta: Pasta;
  /** All of the repertoire. */
  musicas: readonly Musica[];
  acao: Acao;
  /** In the order in which they were marked. */
  aoAdicionar: (ids: readonly string[]) => unknown;
};

/** Marks songs that aren't in a folder yet. */
export function AdicionarMusicas({ pasta, musicas, acao, aoAdicionar }: AdicionarMusicasProps) {
  const textos = useTextos();
  // A sheet is as high as what it holds, and the field would move about under the finger.
  const { height } = useWindowDimensions();
  const [digitado, setDigitado] = useState('');
  // The field shows `digitado`, while the filter works from this copy, so that typing needn't wait
  // for the list.
  const busca = useNoProximoQuadro(digitado);
  // Ids in the order of marking. A marked song that the current search hides is still added on
  // saving.
  const [marcadas, setMarcadas] = useState(NENHUMA);
  // Spaces alone count as no search, for the limit as well as for the text below the list.
  const semBusca = busca.trim() === '';
  // Filtered over the whole repertoire first and cut afterwards, so a search also reaches songs
  // beyond the first 40.
  const mostradas = filtrarMusicas(musicas, busca, SEM_FILTROS).slice(
    0,
    semBusca ? SEM_BUSCA : COM_BUSCA,
  );
  // A set, since each row drawn asks it. These rows get no `onPress`, which keeps a song from
  // being marked twice into the folder.
  const jaEstao = new Set(pasta.itens.map(({ musicaId }) => musicaId));
  const { largar } = acao;
  // Works from the previous state, so quick taps build on one another. Tapping a, b and a again
  // leaves [b]; one more tap on a gives [b, a], with a now last.
  const alternar = ({ id }: Musica) => {
    largar();
    setMarcadas((antes) =>
      antes.includes(id) ? antes.filter((outra) => outra !== id) : [...antes, id],
    );
  };
  const quantas = contagem(marcadas.length, 'música', 'músicas');

  // The form takes at least 0.66 of the window: 528 on a window 800 high. The button stays
  // disabled with nothing marked, so `aoAdicionar` isn't given an empty list from here.
  return (
    <Formulario
      acao={acao}
      rotulo={marcadas.length === 0 ? 'Marque as músicas' : `Adicionar ${quantas}`}
      disabled={marcadas.length === 0}
      aoSalvar={() => aoAdicionar(marcadas)}
      style={{ minHeight: height * 0.66 }}
    >
      <CampoDeBusca valor={digitado} aoMudar={setDigitado} placeholder="Buscar música ou artista" />
      {musicas.length === 0 ? (
        <Vazio titulo="O repertório ainda está vazio" />
      ) : mostradas.length === 0 ? (
        <Vazio titulo="Nenhuma música encontrada">{OUTRA_PALAVRA}</Vazio>
      ) : (
        <Cartao>
          <ListaLonga
            semEstado
            itens={mostradas}
            chave={({ id }) => id}
            linha={(musica, indice) =>
              jaEstao.has(musica.id) ? (
                <LinhaDaMusica
                  musica={musica}
                  primeira={indice === 0}
                  fim={JA_ESTA}
                  fimFalado="já está na pasta"
                />
              ) : (
                <LinhaDaMusica
                  musica={musica}
                  primeira={indice === 0}
                  marcada={marcadas.includes(musica.id)}
                  fim={marcadas.includes(musica.id) ? MARCADA : POR_MARCAR}
                  onPress={alternar}
                />
              )
            }
          />
        </Cartao>
      )}
      {semBusca && musicas.length > mostradas.length ? (
        <Text style={textos.textoSecundario}>
          Mostrando {SEM_BUSCA} de {musicas.length}. Use a busca para achar as outras.
        </Text>
      ) : null}
      <BotaoPequeno
        label="Desmarcar todas"
        disabled={marcadas.length === 0}
        onPress={() => setMarcadas(NENHUMA)}
        style={{ alignSelf: 'center' }}
      />
    </Formulario>
  );
}

/**
 * One shared array, so unmarking when nothing is marked sets the same reference, which React takes
 * as no change.
 */
const NENHUMA: readonly string[] = [];

/**
 * The mark for a song already there is hidden from screen readers, because its row says so in
 * words through `fimFalado`.
 */
function Marcador({ estado }: { estado: 'ja-esta' | 'marcada' | 'por-marcar' }) {
  const esquema = useEsquemaDeCor();
  const { primaria, sobrePrimaria } = useCores();
  const marcador = porTema[esquema];
  if (estado === 'ja-esta') {
    return (
      <View aria-hidden style={[marcador.circulo, fundoTingido[esquema]]}>
        <Check size={15} color={primaria} />
      </View>
    );
  }
  // An unmarked song keeps the empty circle, so the row doesn't shift when the check appears.
  return (
    <View style={[marcador.circulo, estado === 'marcada' && marcador.marcado]}>
      {estado === 'marcada' ? <Check size={15} color={sobrePrimaria} /> : null}
    </View>
  );
}

// The same elements each time, so that only the touched row is drawn anew.
const JA_ESTA = <Marcador estado="ja-esta" />;
/**
 * Creating an element doesn't run the component yet. `Marcador` reads `porTema` only when drawn,
 * by which time the styles defined below exist.
 */
const MARCADA = <Marcador estado="marcada" />;
const POR_MARCAR = <Marcador estado="por-marcar" />;

/**
 * The radius is half of the 26 by 26 size, which makes it a circle.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    circulo: {
      width: 26,
      height: 26,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: 13,
      borderWidth: 1.5,
      borderColor: cores.linha,
    },
    marcado: { borderColor: cores.primaria, backgroundColor: cores.primaria },
  }),
);
