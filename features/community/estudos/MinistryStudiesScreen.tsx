/*
 * Shows a ministry's studies as one of its tabs: one study open at the top and the library of the
 * others below. The screen reads the catalogue live and settles refusal, loading and failure
 * before Studies gets any data. Studies keeps the member's choice, finds the open study from it at
 * each render, and passes it to the details above and to the library, whose presses change that
 * choice.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { MinistrySummary } from '@/core/data/ministries';
import { rotaDaGestao } from '@/core/rotas';
import { Carregando } from '@/design/feedback/Carregando';
import { ErroDeLeitura } from '@/design/feedback/ErroDeLeitura';
import { BookOpen, ChevronRight } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Rotulo } from '@/design/kit/Rotulo';
import { Vazio } from '@/design/kit/Vazio';
import { useAVista } from '@/design/list/a-vista';
import { porEsquema, raios, theme, useCores, useEsquemaDeCor } from '@/design/theme';
import type { Estudo } from '@/features/community/estudo';
import {
  isStudiesAccessDenied,
  ministryStudiesOptions,
  selectStudyCatalog,
} from '@/features/community/estudos/dados';
import { StudyCover } from '@/features/community/estudos/StudyCover';
import { StudyDetails } from '@/features/community/estudos/StudyDetails';
import { SeloDeLideranca } from '@/features/management/SeloDeLideranca';
import {
  type MinistryTabEntry,
  type MinistryTabScreenProps,
  useMinistryShell,
} from '@/features/ministry-shell/context';
import { useLeituraAoVivo } from '@/features/ministry-shell/leitura-ao-vivo';
import { MINISTRY_TAB_LABELS } from '@/features/ministry-shell/tab-choice';

/**
 * Named outside the component so that the live reading is given the same array at every render.
 */
const TABELAS = ['estudos'];

/** The studies of a group: the current one with the member's own progress, and the others. */
function MinistryStudiesScreen({ ministry, permissions }: MinistryTabScreenProps) {
  // The tab entry at the end of the file asks for the same options, so a change to the query
  // belongs in both places.
  const catalogo = useLeituraAoVivo(
    (api, scope) => ministryStudiesOptions(api, scope, ministry.id),
    TABELAS,
  );
  // Checked before the data, so a refusal replaces the whole tab, the management button included,
  // even when studies from an earlier reading are still held.
  if (isStudiesAccessDenied(catalogo?.error)) {
    return (
      <Vazio
        testID="ministry-studies-forbidden"
        titulo="Você não tem acesso aos estudos deste ministério"
      />
    );
  }
  // Data comes before the error: if a later reading fails, the studies already there stay on
  // screen, and the error with its retry appears only when there is nothing to show. The
  // management button does not wait for the reading.
  return (
    <>
      {permissions.podeEscrever ? <GerenciarEstudos ministerioId={ministry.id} /> : null}
      {catalogo?.data ? (
        <Studies ministry={ministry} estudos={catalogo.data} />
      ) : catalogo?.isError ? (
        <ErroDeLeitura
          texto="Não foi possível carregar os estudos."
          rotulo="Tentar novamente"
          aoTentar={catalogo.refetch}
        />
      ) : (
        <Carregando rotulo="Carregando estudos" texto="Carregando estudos…" />
      )}
    </>
  );
}

/**
 * Drawn for those with podeEscrever, which the caller checks; the button itself checks nothing and
 * just goes to the management route of this ministry.
 */
function GerenciarEstudos({ ministerioId }: { ministerioId: string }) {
  const estilos = porTema[useEsquemaDeCor()];
  const { textoSecundario } = useCores();
  return (
    <Pressable
      role="button"
      testID="gerenciar-estudos"
      aria-label="Gerenciar estudos. Só para a liderança"
      onPress={() => router.navigate(rotaDaGestao('estudos', ministerioId))}
      style={({ pressed }) => [estilos.gerenciar, pressed && estilos.pressionado]}
    >
      <SeloDeLideranca />
      <Text style={estilos.textoDoGerenciar}>Gerenciar estudos</Text>
      <ChevronRight size={18} color={textoSecundario} />
    </Pressable>
  );
}

type StudiesProps = { ministry: MinistrySummary; estudos: readonly Estudo[] };

function Studies({ ministry, estudos }: StudiesProps) {
  const { textoSecundario } = useCores();
  const { user, api, cache, scope } = useMinistryShell();
  /** What was pressed last: a study of the library, or the way back to the current one. */
  const [escolha, setEscolha] = useState<{ id?: string }>();
  // Worked out afresh from the latest catalogue at each render. The state above holds just an id,
  // so an open study shows its new contents after a reading.
  const { current, library } = selectStudyCatalog(estudos);
  // With no choice yet, after going back, or when the chosen study has left the library, nothing
  // is found and the current one opens. The choice is kept as an object and not a bare id, so each
  // press makes a new one, and pressing the same card twice still counts as a change for the hook
  // below.
  const estudo = library.find(({ id }) => id === escolha?.id) ?? current;
  // The library stands below: what is chosen there opens above it, perhaps out of sight.
  const aberto = useAVista(escolha);

  // Stands after the hooks, which must run in the same order at every render. Besides a catalogue
  // with nothing to open, it covers a shell that does not have its user, api, cache or scope, and
  // below this point all of them are certain.
  if (!estudo || !user || !api || !cache || !scope) {
    return (
      <Vazio
        testID="ministry-studies-empty"
        icone={<BookOpen size={28} color={textoSecundario} />}
        titulo="Nenhum estudo publicado"
      >
        {`Quando a liderança de ${ministry.nome} publicar um estudo, ele aparece aqui com as lições e os materiais.`}
      </Vazio>
    );
  }
  // The key makes StudyDetails start anew for each study, so no state of one carries over to the
  // next. The way back is handed to the library only while another study is open, and the library
  // shows its button only when it gets one.
  return (
    <>
      <StudyDetails
        key={estudo.id}
        lugar={aberto}
        estudo={estudo}
        current={estudo === current}
        user={user}
        api={api}
        cache={cache}
        scope={scope}
      />
      {library.length > 0 ? (
        <Biblioteca
          estudos={library}
          aberto={estudo.id}
          baseUrl={api.baseUrl}
          aoEscolher={(id) => setEscolha({ id })}
          aoVoltar={estudo === current ? undefined : () => setEscolha({})}
        />
      ) : null}
    </>
  );
}

/**
 * aberto is the id of the study shown above, which need not be in this list: while the current
 * study is open, a card is marked only if the library contains it too.
 */
type BibliotecaProps = {
  estudos: readonly Estudo[];
  aberto: string;
  baseUrl: string;
  aoEscolher: (id: string) => void;
  aoVoltar: (() => void) | undefined;
};

/**
 * Keeps no choice of its own: a press reports the id upwards, and the marked card follows from
 * aberto. baseUrl is there for the covers, which may be pictures.
 */
function Biblioteca({ estudos, aberto, baseUrl, aoEscolher, aoVoltar }: BibliotecaProps) {
  const estilos = porTema[useEsquemaDeCor()];
  return (
    <View style={estilos.secao}>
      <View style={estilos.cabecaDaSecao}>
        <Rotulo role="heading">Biblioteca</Rotulo>
        <Rotulo>{estudos.length}</Rotulo>
      </View>
      {aoVoltar ? (
        <BotaoLargo secundaria onPress={aoVoltar}>
          Voltar ao estudo atual
        </BotaoLargo>
      ) : null}
      <View style={estilos.biblioteca}>
        {estudos.map(({ id, capa, titulo, ano, licoes }) => (
          <Pressable
            key={id}
            role="button"
            testID={`study-library-card-${id}`}
            aria-selected={id === aberto}
            onPress={() => aoEscolher(id)}
            style={({ pressed }) => [
              estilos.livro,
              id === aberto && estilos.livroAberto,
              pressed && estilos.pressionado,
            ]}
          >
            <View style={estilos.capa}>
              <StudyCover capa={capa} baseUrl={baseUrl} />
            </View>
            <View style={estilos.textosDoLivro}>
              <Text style={estilos.tituloDoLivro}>{titulo}</Text>
              <Text style={estilos.resumoDoLivro}>{`${ano} · ${licoes.length} lições`}</Text>
            </View>
          </Pressable>
        ))}
      </View>
    </View>
  );
}

export const ministryTab: MinistryTabEntry = {
  id: 'estudos',
  label: MINISTRY_TAB_LABELS.estudos,
  ready: true,
  Screen: MinistryStudiesScreen,
  // The tab's first reading, described by the same options the screen uses, so that both ask for
  // the same thing.
  primeiraLeitura: ({ api, scope, ministry }) => ministryStudiesOptions(api, scope, ministry.id),
};

/**
 * Two cards of 48.2% fill 96.4% of a row, and the remaining 3.6% becomes the space between them. A
 * third card would not fit and wraps; a last one standing alone stays on the left.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    gerenciar: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      alignSelf: 'flex-start',
      gap: 8,
      minHeight: 44,
      maxWidth: '100%',
      paddingVertical: 6,
      paddingLeft: 8,
      paddingRight: 12,
      borderRadius: raios.pilula,
      borderWidth: 1,
      borderColor: cores.linha,
      backgroundColor: cores.superficie,
    },
    textoDoGerenciar: {
      flexShrink: 1,
      fontFamily: theme.fonts.semibold,
      fontSize: 14,
      lineHeight: 20,
      color: cores.texto,
    },
    pressionado: { opacity: 0.8 },
    secao: { gap: 10, marginTop: 8 },
    cabecaDaSecao: { flexDirection: 'row', justifyContent: 'space-between', gap: 12 },
    biblioteca: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      justifyContent: 'space-between',
      rowGap: 12,
    },
    livro: {
      width: '48.2%',
      borderRadius: raios.cartao,
      borderWidth: 1,
      borderColor: cores.linha,
      backgroundColor: cores.superficie,
      overflow: 'hidden',
    },
    livroAberto: { borderColor: cores.primaria },
    capa: { height: 64 },
    textosDoLivro: { gap: 2, padding: 10 },
    tituloDoLivro: {
      fontFamily: theme.fonts.semibold,
      fontSize: 14,
      lineHeight: 19,
      color: cores.texto,
    },
    resumoDoLivro: {
      fontFamily: theme.fonts.regular,
      fontSize: 13,
      lineHeight: 18,
      color: cores.textoSecundario,
    },
  }),
);
