/*
 * Searches for songs as the user types and turns a tapped result into the full track that the form
 * starts from. The typing hook holds the text and the state of the search, which picks what is
 * drawn below the field. A tap starts a second request, kept in `pedido`, whose answer goes to
 * `aoEscolher`. One such request runs at a time, and unmounting aborts it. Filling in by hand is
 * on offer in every state.
 */
import { useContext, useEffect, useRef, useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, type TextInput, View } from 'react-native';
import { useBuscaAoDigitar } from '@/design/form/busca-ao-digitar';
import { CampoDeBusca } from '@/design/form/CampoDeBusca';
import { BotaoDeTexto } from '@/design/kit/BotaoDeTexto';
import { Cartao } from '@/design/kit/Cartao';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import { useDepoisDaTransicao } from '@/features/ministry-shell/depois-da-transicao';
import {
  buscarMusicas,
  type FaixaDaBusca,
  fetchFaixaDaBusca,
  type ResultadoDaBusca,
  termoDeBuscaValido,
} from '@/features/repertoire/editor/busca-online';
import { LinhaDoResultado } from '@/features/repertoire/editor/LinhaDoResultado';
import { usePrevia } from '@/features/repertoire/editor/use-previa';
import { MemberResourcesContext } from '@/session/member-resources';

type BuscaDaMusicaProps = {
  ministerioId: string;
  /**
   * Gets the track that was fetched, not the search result that was tapped.
   */
  aoEscolher: (faixa: FaixaDaBusca) => void;
  aoPreencherAMao: () => void;
};

/** The first step of a new song: somebody else has typed most of it already. */
export function BuscaDaMusica({ ministerioId, aoEscolher, aoPreencherAMao }: BuscaDaMusicaProps) {
  const resources = useContext(MemberResourcesContext);
  const { texto, buscar, estado, tentarDeNovo } = useBuscaAoDigitar({
    // Without resources there is nobody to ask: it resolves to no results instead of failing.
    procurar: async (termo, signal) =>
      resources ? buscarMusicas(resources.api, ministerioId, termo, signal) : [],
    basta: termoDeBuscaValido,
  });
  const { tocando, alternar, parar } = usePrevia();
  // The `deezerId` of the song being fetched, so that its row alone shows it; null when none is.
  const [abrindo, setAbrindo] = useState<number | null>(null);
  const [naoAbriu, setNaoAbriu] = useState(false);
  // A ref and not state: a second tap that comes before the next render must already see the first
  // one's request.
  const pedido = useRef<AbortController | null>(null);
  const campo = useRef<TextInput>(null);
  const { primaria } = useCores();
  const textos = useTextos();

  // A field that takes the keyboard while its page slides in ends up under it.
  const pronta = useDepoisDaTransicao();
  useEffect(() => {
    if (pronta) campo.current?.focus();
  }, [pronta]);

  // What a tapped song brings must not come over a form that is being filled in by hand.
  useEffect(() => () => pedido.current?.abort(), []);

  const escolher = async ({ deezerId }: ResultadoDaBusca) => {
    // Taps during a running request are dropped, not queued: the first one wins.
    if (!resources || pedido.current) return;
    const este = new AbortController();
    pedido.current = este;
    parar();
    setAbrindo(deezerId);
    setNaoAbriu(false);
    // A failed request becomes undefined instead of a rejection, which nobody would handle: the
    // rows call this function without waiting for it.
    const faixa = await fetchFaixaDaBusca(resources.api, ministerioId, deezerId, este.signal).catch(
      () => undefined,
    );
    // Has to come before the lines below: an abort means that this component is gone, and a late
    // answer must reach neither its state nor `aoEscolher`.
    if (este.signal.aborted) return;
    // Opens the way for the next tap. Left out, one failure would block every later choice, as the
    // check at the top would keep returning.
    pedido.current = null;
    setAbrindo(null);
    if (faixa) aoEscolher(faixa);
    else setNaoAbriu(true);
  };

  // That a song couldn't be opened is told only above a list of results, and stays until another
  // one is tapped.
  return (
    <>
      <CampoDeBusca
        ref={campo}
        valor={texto}
        aoMudar={buscar}
        aoEnviar={tentarDeNovo}
        placeholder="Nome da música ou do artista"
        rotulo="Buscar música no Deezer"
        rotuloDeLimpar="Limpar busca"
      />
      {estado.tipo === 'parado' && (
        <Text style={textos.textoSecundario}>
          Busque pelo nome da música ou do artista. Título, álbum, capa, BPM e os links da letra e
          da cifra vêm preenchidos.
        </Text>
      )}
      {estado.tipo === 'buscando' && (
        <View accessible role="status" aria-live="polite" style={estilos.buscando}>
          <ActivityIndicator color={primaria} />
          <Text style={textos.textoSecundario}>Buscando no Deezer…</Text>
        </View>
      )}
      {estado.tipo === 'erro' && (
        <TextoDeErro texto="A busca não respondeu agora. Tente de novo ou preencha à mão." />
      )}
      {estado.tipo === 'pronto' && (
        <>
          <View accessible role="status" aria-live="polite">
            <Text style={textos.textoSecundario}>
              {estado.resultados.length > 0
                ? 'Resultados do Deezer · toque para preencher'
                : 'Nada encontrado no Deezer. Tente outro nome.'}
            </Text>
          </View>
          {naoAbriu && estado.resultados.length > 0 && (
            <TextoDeErro texto="Não deu para abrir essa música agora. Tente de novo." />
          )}
          {estado.resultados.length > 0 && (
            <Cartao>
              {estado.resultados.map((resultado, indice) => (
                <LinhaDoResultado
                  key={resultado.deezerId}
                  resultado={resultado}
                  primeira={indice === 0}
                  abrindo={abrindo === resultado.deezerId}
                  tocando={tocando === resultado.deezerId}
                  aoEscolher={() => escolher(resultado)}
                  aoOuvir={() => alternar(resultado)}
                />
              ))}
            </Cartao>
          )}
        </>
      )}
      <BotaoDeTexto rotulo="Não achou? Preencher à mão" onPress={aoPreencherAMao} />
    </>
  );
}

const estilos = StyleSheet.create({
  buscando: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 44 },
});
