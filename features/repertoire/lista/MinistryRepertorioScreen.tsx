/*
 * Shows a ministry's repertoire as a tab, with songs, folders and artists as three views of one
 * reading. The outer screen chooses between content, failure and skeleton; `Conteudo` holds the
 * search, the filters, the chosen view and the open artist, and hands them down. The views report
 * taps back to it, and it navigates to the song, folder or editor. Nothing is written to the
 * repertoire from here.
 */
import { router } from 'expo-router';
import { useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { Repertorio } from '@/core/data/repertoire';
import { rotaDaMusica, rotaDaPasta, rotaDoEditorDaMusica } from '@/core/rotas';
import { CampoDeBusca } from '@/design/form/CampoDeBusca';
import { useAbertura } from '@/design/kit/abertura';
import { Segmentos } from '@/design/kit/Segmentos';
import { useLevarAoTopo } from '@/design/list/a-vista';
import { FadeIn, TabSkeleton } from '@/design/motion';
import { useTextos } from '@/design/textos';
import { useNoProximoQuadro } from '@/design/um-quadro-depois';
import type { MinistryTabEntry, MinistryTabScreenProps } from '@/features/ministry-shell/context';
import { MINISTRY_TAB_LABELS } from '@/features/ministry-shell/tab-choice';
import { SEM_FILTROS } from '@/features/repertoire/filtros';
import { useRepertorio } from '@/features/repertoire/leituras';
import { BotaoDeAdicionar } from '@/features/repertoire/lista/BotaoDeAdicionar';
import { FolhaDeFiltros } from '@/features/repertoire/lista/FolhaDeFiltros';
import { VistaDasMusicas } from '@/features/repertoire/lista/VistaDasMusicas';
import { VistaDasPastas } from '@/features/repertoire/lista/VistaDasPastas';
import { VistaDosArtistas } from '@/features/repertoire/lista/VistaDosArtistas';
import { agruparArtistas, filtrarMusicas } from '@/features/repertoire/musicas';
import { FalhaDaLeitura } from '@/features/schedules/FalhaDaLeitura';

type Vista = 'musicas' | 'pastas' | 'artistas';

/**
 * Keyed by `Vista`, so a new view without its placeholder does not compile.
 */
const O_QUE_BUSCA: Readonly<Record<Vista, string>> = {
  musicas: 'Buscar música, artista ou álbum',
  pastas: 'Buscar pasta',
  artistas: 'Buscar artista',
};

const ALTURAS_DO_ESQUELETO = [46, 44, 68, 68, 68, 68];

/** A ministry's songs, folders and artists. */
function MinistryRepertorioScreen({ ministry, permissions }: MinistryTabScreenProps) {
  const leitura = useRepertorio(ministry.id);
  // Data comes before the error: when a refresh fails, the repertoire already read stays on the
  // screen.
  if (leitura?.data) {
    return (
      <Conteudo
        ministerioId={ministry.id}
        podeEscrever={permissions.podeEscrever}
        repertorio={leitura.data}
        lendo={leitura.isFetching}
        aoAtualizar={leitura.refetch}
      />
    );
  }
  // Reached only with nothing to show. Without a reading at all, `isError` is undefined and the
  // skeleton appears.
  return leitura?.isError ? (
    <FalhaDaLeitura
      texto="Não foi possível carregar o repertório. Verifique a conexão."
      aoTentar={leitura.refetch}
    />
  ) : (
    <TabSkeleton heights={ALTURAS_DO_ESQUELETO} label="Carregando o repertório" />
  );
}

type ConteudoProps = {
  ministerioId: string;
  /**
   * Decides whether the add buttons are shown and whether the song view gets a way to create one.
   */
  podeEscrever: boolean;
  repertorio: Repertorio;
  /**
   * True during any read of the repertoire, including those that the button below did not start.
   */
  lendo: boolean;
  aoAtualizar: () => unknown;
};

/**
 * Stays mounted as long as there is data, so a refresh keeps the search, the filters and the view.
 */
function Conteudo({ ministerioId, podeEscrever, repertorio, lendo, aoAtualizar }: ConteudoProps) {
  const [vista, setVista] = useState<Vista>('musicas');
  // Name of the artist whose entry is open, or null for none.
  const [artista, setArtista] = useState<string | null>(null);
  const [digitado, setDigitado] = useState('');
  // The field shows `digitado` while the lists filter by `busca`, which may lag behind it, so
  // typing need not wait for the filtering.
  const busca = useNoProximoQuadro(digitado);
  // Held here and not in the song view, which is unmounted when another view is chosen; on return
  // the filters still apply.
  const [filtros, setFiltros] = useState(SEM_FILTROS);
  const folha = useAbertura();
  // Points at the whole row, so the add button moves to the top together with the field.
  const campo = useRef<View>(null);
  const levarAoTopo = useLevarAoTopo();
  const { height } = useWindowDimensions();

  const { musicas, pastas, classificacoes } = repertorio;
  // Grouped from all songs, before search and filters, so the counts on the segments are those of
  // the whole repertoire.
  const artistas = agruparArtistas(musicas);
  const abrirMusica = ({ id }: { id: string }) =>
    router.navigate(rotaDaMusica({ ministerio: ministerioId, musica: id }));
  // The route carries no song id, which sets it apart from opening an existing song.
  const criarMusica = () => router.navigate(rotaDoEditorDaMusica({ ministerio: ministerioId }));

  // The height holds while either text is left: when 'a' is cleared, `digitado` is '' but `busca`
  // may still be 'a', and the page must not shrink before both are empty. The filter sheet counts
  // with the same `busca`, so its number matches what the song list will show.
  return (
    // Few results would leave the page too short to keep the field at its top.
    <View style={[estilos.tela, (digitado || busca) !== '' && { minHeight: height }]}>
      <View ref={campo} style={estilos.busca}>
        <CampoDeBusca
          valor={digitado}
          aoMudar={setDigitado}
          placeholder={O_QUE_BUSCA[vista]}
          aoFocar={() => campo.current && levarAoTopo(campo.current)}
          testID="repertorio-busca"
          style={estilos.campo}
        />
        {!podeEscrever ? null : vista === 'pastas' ? (
          <BotaoDeAdicionar
            rotulo="Nova pasta"
            testID="repertorio-nova-pasta"
            onPress={() => router.navigate(rotaDaPasta({ ministerio: ministerioId, nova: '1' }))}
          />
        ) : (
          <BotaoDeAdicionar
            rotulo="Adicionar música"
            testID="repertorio-nova-musica"
            onPress={criarMusica}
          />
        )}
      </View>
      <Segmentos<Vista>
        rotulo="Ver o repertório por"
        valor={vista}
        aoMudar={(escolhida) => {
          setVista(escolhida);
          // Without this, coming back to the artists would land inside the one opened before. The
          // search text is kept across views.
          setArtista(null);
        }}
        opcoes={[
          { valor: 'musicas', rotulo: 'Músicas', contagem: musicas.length },
          { valor: 'pastas', rotulo: 'Pastas', contagem: pastas.length },
          { valor: 'artistas', rotulo: 'Artistas', contagem: artistas.length },
        ]}
      />
      {vista === 'artistas' ? (
        <VistaDosArtistas
          artistas={artistas}
          busca={busca}
          aberto={artista}
          aoAbrir={setArtista}
          musicas={musicas}
          aoAbrirMusica={abrirMusica}
        />
      ) : (
        <FadeIn key={vista}>
          {vista === 'musicas' ? (
            <VistaDasMusicas
              musicas={musicas}
              busca={busca}
              filtros={filtros}
              aoMudarFiltros={setFiltros}
              aoAbrirFiltros={folha.abrir}
              aoAbrir={abrirMusica}
              aoCriar={podeEscrever ? criarMusica : undefined}
            />
          ) : (
            <VistaDasPastas
              pastas={pastas}
              busca={busca}
              podeEscrever={podeEscrever}
              aoAbrir={(pasta) => router.navigate(rotaDaPasta({ ministerio: ministerioId, pasta }))}
            />
          )}
        </FadeIn>
      )}
      <BotaoDeAtualizar lendo={lendo} aoAtualizar={aoAtualizar} />
      <FolhaDeFiltros
        folha={folha}
        filtros={filtros}
        classificacoes={classificacoes}
        aoAplicar={setFiltros}
        contar={(emCurso) => filtrarMusicas(musicas, busca, emCurso).length}
      />
    </View>
  );
}

/**
 * Disabled during a read, so pressing again starts no second one. `aoAtualizar` is called without
 * arguments, or the press event would reach `refetch` as its options.
 */
function BotaoDeAtualizar({ lendo, aoAtualizar }: Pick<ConteudoProps, 'lendo' | 'aoAtualizar'>) {
  const { textoDeVoltar } = useTextos();
  return (
    <Pressable
      role="button"
      aria-label="Atualizar o repertório"
      aria-disabled={lendo}
      disabled={lendo}
      onPress={() => aoAtualizar()}
      style={({ pressed }) => [estilos.atualizar, pressed && estilos.pressionado]}
    >
      <Text style={textoDeVoltar}>{lendo ? 'Atualizando…' : 'Atualizar o repertório'}</Text>
    </Pressable>
  );
}

/**
 * The entry through which the ministry shell gets this tab; the screen itself is not exported, and
 * receives the ministry and its permissions as props.
 */
export const ministryTab: MinistryTabEntry = {
  id: 'repertorio',
  label: MINISTRY_TAB_LABELS.repertorio,
  ready: true,
  Screen: MinistryRepertorioScreen,
};

const estilos = StyleSheet.create({
  tela: { gap: 12 },
  busca: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  campo: { flex: 1 },
  atualizar: {
    alignSelf: 'center',
    justifyContent: 'center',
    minHeight: 44,
    paddingHorizontal: 16,
  },
  pressionado: { opacity: 0.75 },
});
