/*
 * Shows a study's lessons with the member's progress and lets lessons be ticked off. The progress
 * is read live, handed to useMarcarLicao, and what that hook returns as done is what gets drawn,
 * so reading and writing meet in one list. selectStudyProgress turns that list into the ordered
 * lessons, the counts and the next lesson, which feed both the summary card and the rows. A
 * second, read-only form lists the same lessons without any progress.
 */
import { memo, type ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { ApiClient } from '@/core/api/client';
import type { DataCache } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { corComOpacidade } from '@/design/colors';
import { Carregando } from '@/design/feedback/Carregando';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Check, ChevronRight } from '@/design/icons';
import { Barra } from '@/design/kit/Barra';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BlocoDeCartao, Cartao } from '@/design/kit/Cartao';
import { Pilula } from '@/design/kit/Pilula';
import { Rotulo } from '@/design/kit/Rotulo';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { Vazio } from '@/design/kit/Vazio';
import { porEsquema, theme, useCores, useEsquemaDeCor } from '@/design/theme';
import type { Estudo, LicaoDoEstudo } from '@/features/community/estudo';
import {
  isStudiesAccessDenied,
  type MarcaDaLicao,
  selectStudyProgress,
  studyProgressOptions,
} from '@/features/community/estudos/dados';
import { useMarcarLicao } from '@/features/community/estudos/marcar';
import { useLeituraAoVivo } from '@/features/ministry-shell/leitura-ao-vivo';

/**
 * Kept outside the component so that the hook receives the same array at every render.
 */
const TABELAS = ['progressos_estudo'];

/**
 * The cover comes ready-made from the caller, and pessoaId says whose progress is read and marked.
 */
type LicoesDoEstudoProps = {
  capa: ReactNode;
  estudo: Estudo;
  pessoaId: string;
  api: ApiClient;
  cache: DataCache;
  scope: MemberScope;
};

/** The lessons, and how far the member has come with them. */
export function LicoesDoEstudo({ capa, estudo, pessoaId, api, cache, scope }: LicoesDoEstudoProps) {
  // Built once per render and given to both hooks below, so that the writing works on the very
  // query the reading shows.
  const progresso = studyProgressOptions(api, scope, estudo, pessoaId);
  const leitura = useLeituraAoVivo(() => progresso, TABELAS);
  // From here on the screen draws escrita.feitas and not the data as read; the reading goes in as
  // lidas and comes back through this hook.
  const escrita = useMarcarLicao({
    api,
    cache,
    estudoId: estudo.id,
    progresso,
    lidas: leitura?.data,
  });
  // A refusal may come from the reading or from a tick being saved. Either one hides the progress,
  // even if an earlier reading is still held.
  const negado = isStudiesAccessDenied(leitura?.error) || isStudiesAccessDenied(escrita.falha);
  // Undefined means that the progress is not known, while an empty list means that nothing is done
  // yet. The empty list still counts as true below, so a member who has just begun sees the
  // summary and can mark lessons.
  const lidas = negado ? undefined : escrita.feitas;
  // An unknown progress is counted as empty so that the lessons are listed all the same. The next
  // lesson worked out from it would be a guess, which is why the list gets it only when lidas is
  // there.
  const { lessons, completedIds, completedCount, next, percent } = selectStudyProgress(
    estudo,
    lidas ?? [],
  );
  // On what could not be read again a tap might undo what another phone has marked.
  const marcar = lidas && !leitura?.isError ? escrita.marcar : undefined;

  // If a new reading fails while earlier progress is held, the summary stays, with the error and
  // the retry button below it. Marking is off until a reading succeeds, since marcar is then
  // undefined. A failed save shows its own message and does not by itself stop further marking.
  return (
    <>
      <Cartao>
        {capa}
        <BlocoDeCartao style={estilos.progresso}>
          {negado ? <TextoDeErro texto="Você não tem acesso ao progresso deste estudo." /> : null}
          {!negado && !lidas && !leitura?.isError ? (
            <Carregando rotulo="Carregando progresso" texto="Carregando progresso…" />
          ) : null}
          {lidas ? (
            <Andamento
              feitas={completedCount}
              total={lessons.length}
              porcento={percent}
              proxima={next}
              salvando={escrita.salvando}
              aoContinuar={marcar}
            />
          ) : null}
          {escrita.falha && !negado ? (
            <TextoDeErro texto="Não foi possível salvar o progresso. Tente novamente." />
          ) : null}
          {leitura?.isError && !negado ? (
            <>
              <TextoDeErro texto="Não foi possível atualizar o progresso." />
              <BotaoLargo secundaria onPress={() => leitura.refetch()}>
                Tentar novamente
              </BotaoLargo>
            </>
          ) : null}
        </BlocoDeCartao>
      </Cartao>
      <ListaDeLicoes
        licoes={lessons}
        feitas={completedIds}
        proxima={lidas && next?.id}
        aoMarcar={marcar}
      />
    </>
  );
}

/**
 * Takes neither a person nor an api: without aoMarcar the rows below cannot be pressed.
 */
type LicoesSemProgressoProps = { capa: ReactNode; estudo: Estudo };

/** For who has no record of people in the church, and for a study without lessons. */
export const LicoesSemProgresso = ({ capa, estudo }: LicoesSemProgressoProps) => (
  <>
    <Cartao>{capa}</Cartao>
    <ListaDeLicoes licoes={selectStudyProgress(estudo, []).lessons} feitas={NENHUMA} />
  </>
);

/**
 * One shared empty set, read when the component above renders and not while the module loads, so
 * its place below that component does no harm.
 */
const NENHUMA: ReadonlySet<string> = new Set();

/**
 * porcento is on a scale of 100 while the bar takes a fraction: 25 is written as "25%" and fills
 * 0.25 of the bar. Without aoContinuar the summary is still drawn, just without its button.
 */
type AndamentoProps = {
  feitas: number;
  total: number;
  porcento: number;
  proxima: LicaoDoEstudo | undefined;
  salvando: boolean;
  aoContinuar: ((marca: MarcaDaLicao) => void) | undefined;
};

/**
 * A missing next lesson is taken to mean that everything is finished, so pass undefined only then.
 * The button marks the next lesson as done through the same function as the rows; it does not open
 * anything.
 */
function Andamento({ feitas, total, porcento, proxima, salvando, aoContinuar }: AndamentoProps) {
  const textos = useEstilosDaGestao();
  const resumo = `${feitas} de ${total} lições concluídas`;
  return (
    <>
      <View style={textos.linhaEntre}>
        <Text style={[textos.texto, estilos.resumo]}>{resumo}</Text>
        <Text style={textos.forte}>{`${porcento}%`}</Text>
      </View>
      <Barra fracao={porcento / 100} rotulo={resumo} />
      {proxima ? (
        <Text style={textos.textoSecundario}>
          Próxima: <Text style={textos.forte}>{proxima.titulo}</Text>
        </Text>
      ) : (
        <Text style={textos.texto}>Você concluiu todas as lições.</Text>
      )}
      {proxima && aoContinuar ? (
        <BotaoLargo
          testID="study-continue-button"
          ocupado={salvando}
          onPress={() => aoContinuar({ licaoId: proxima.id, concluida: true })}
        >
          {`Continuar a lição ${proxima.ordem}`}
        </BotaoLargo>
      ) : null}
      {/* Its line is always there: the lessons below must not move while somebody ticks them off. */}
      <View accessible role="status" aria-live="polite" style={estilos.salvando}>
        {salvando ? <Text style={textos.textoSecundario}>Salvando progresso…</Text> : null}
      </View>
    </>
  );
}

/**
 * proxima is the id of one lesson. Left out, it matches no row, and none is highlighted.
 */
type ListaDeLicoesProps = {
  licoes: readonly LicaoDoEstudo[];
  feitas: ReadonlySet<string>;
  proxima?: string;
  /** Missing where nothing may be marked. Refuses a second one by itself while one is being saved. */
  aoMarcar?: (marca: MarcaDaLicao) => void;
};

function ListaDeLicoes({ licoes, feitas, proxima, aoMarcar }: ListaDeLicoesProps) {
  return (
    <View style={estilos.secao}>
      <View style={estilos.cabecaDaSecao}>
        <Rotulo role="heading">Lições</Rotulo>
        <Rotulo>{licoes.length}</Rotulo>
      </View>
      {licoes.length === 0 ? (
        <Vazio titulo="Este estudo ainda não tem lições" />
      ) : (
        <Cartao>
          {licoes.map((licao, lugar) => (
            <LinhaDaLicao
              key={licao.id}
              licao={licao}
              primeira={lugar === 0}
              feita={feitas.has(licao.id)}
              proxima={licao.id === proxima}
              aoMarcar={aoMarcar}
            />
          ))}
        </Cartao>
      )}
    </View>
  );
}

/**
 * The row is memoised and these props are compared one by one by identity. The three booleans
 * change just for the rows a tick concerns; licao and aoMarcar must keep their identity between
 * renders, or every row is drawn again.
 */
type LinhaDaLicaoProps = {
  licao: LicaoDoEstudo;
  primeira: boolean;
  feita: boolean;
  proxima: boolean;
  aoMarcar: ListaDeLicoesProps['aoMarcar'];
};

/** Of a hundred lessons only those that a tick changes are drawn anew: it follows the finger. */
const LinhaDaLicao = memo(function LinhaDaLicao({
  licao: { id, ordem, titulo },
  primeira,
  feita,
  proxima,
  aoMarcar,
}: LinhaDaLicaoProps) {
  const linha = porTema[useEsquemaDeCor()];
  const { textoSecundario, superficie } = useCores();
  // Entries that are false are ignored, and later styles win over earlier ones. The first row has
  // no line above it, as the card's edge is already there.
  const aparencia = [linha.linha, !primeira && linha.separada, proxima && linha.proxima];
  const conteudo = (
    <>
      <View style={[linha.marca, proxima && linha.marcaProxima, feita && linha.marcaFeita]}>
        {feita ? <Check size={15} strokeWidth={3} color={superficie} /> : null}
      </View>
      <View style={linha.textos}>
        <Text style={[linha.titulo, proxima && linha.tituloProximo, feita && linha.tituloFeito]}>
          {`${ordem} · ${titulo}`}
        </Text>
        {proxima ? <Pilula cores={linha.selo} texto="Próxima lição" /> : null}
      </View>
      {proxima ? <ChevronRight size={18} color={textoSecundario} /> : null}
    </>
  );
  // Where marking is off the row is plain content, read out as one piece, instead of a checkbox
  // that would not answer.
  if (!aoMarcar) {
    return (
      <View accessible style={aparencia}>
        {conteudo}
      </View>
    );
  }
  // A press sends the opposite of what the row shows: a finished lesson goes out with concluida
  // false, which unticks it.
  return (
    <Pressable
      role="checkbox"
      testID={`study-lesson-row-${id}`}
      aria-checked={feita}
      onPress={() => aoMarcar({ licaoId: id, concluida: !feita })}
      style={({ pressed }) => [aparencia, pressed && linha.pressionada]}
    >
      {conteudo}
    </Pressable>
  );
});

/**
 * The saving line is 20 high, and its margins of -6 and -10 take back 16, so the reserved place
 * adds about 4 to the card besides the usual gap.
 */
const estilos = StyleSheet.create({
  progresso: { gap: 12 },
  resumo: { flexShrink: 1 },
  salvando: { minHeight: 20, marginTop: -6, marginBottom: -10 },
  secao: { gap: 10 },
  cabecaDaSecao: { flexDirection: 'row', justifyContent: 'space-between', gap: 12 },
});

/**
 * selo is a pair of colours for Pilula and not a style, so it stays outside StyleSheet.create. In
 * the rows the finished styles come after those of the next lesson, so a row that is both takes
 * the finished border and font.
 */
const porTema = porEsquema(({ cores, esquema }) => ({
  selo: { fundo: corComOpacidade(cores.primaria, 0.14), texto: cores.tintaSelecao },
  ...StyleSheet.create({
    linha: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 52,
      paddingVertical: 10,
      paddingHorizontal: 16,
    },
    separada: { borderTopWidth: 1, borderTopColor: cores.linha },
    proxima: {
      backgroundColor: corComOpacidade(cores.primaria, esquema === 'dark' ? 0.14 : 0.05),
    },
    pressionada: { backgroundColor: cores.superficie2 },
    marca: {
      flexShrink: 0,
      alignItems: 'center',
      justifyContent: 'center',
      width: 26,
      height: 26,
      borderRadius: 13,
      borderWidth: 2,
      borderColor: cores.linha,
    },
    marcaProxima: { borderColor: cores.primaria },
    marcaFeita: { borderColor: cores.ok, backgroundColor: cores.ok },
    textos: { flex: 1, alignItems: 'flex-start', gap: 6 },
    titulo: {
      fontFamily: theme.fonts.medium,
      fontSize: 15,
      lineHeight: 21,
      color: cores.texto,
    },
    tituloProximo: { fontFamily: theme.fonts.semibold },
    tituloFeito: { fontFamily: theme.fonts.regular, color: cores.textoSecundario },
  }),
}));
