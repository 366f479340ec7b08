/*
 * Draws the repertoire figures of a period as a stack of cards, all worked out from one dados
 * object by the helpers of the repertorio module. A period with no songs at all ends early in an
 * invitation to open the next schedule, so the cards below can count on at least one service with
 * music. Most song lists go through LinhaDeMusica, which opens the song when pressed and draws a
 * bar only where a count is given. The lists are cut short, and the rest is reached by a button or
 * mentioned as being on the web panel. The only state kept here is whether the list of dropped
 * songs is unfolded.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { contagem } from '@/core/domain/contagem';
import { diaCurto, diaMes } from '@/core/domain/datas';
import { rotaDaGestao, rotaDaMusica, rotaDeEscalar } from '@/core/rotas';
import { corComOpacidade } from '@/design/colors';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Barra } from '@/design/kit/Barra';
import { BotaoDeTexto } from '@/design/kit/BotaoDeTexto';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { GradeDeNumeros } from '@/design/kit/Numero';
import { Rotulo } from '@/design/kit/Rotulo';
import { Vazio } from '@/design/kit/Vazio';
import { raios, useCores } from '@/design/theme';
import { PedeAtencao, Quadro } from '@/features/schedule-building/metricas/pecas';
import {
  alertasDoRepertorio,
  cultoComMaisEstreias,
  cultosComMusica,
  estreiasDoPeriodo,
  type MusicaDoPeriodo,
  type RepertorioDasMetricas,
  RITMOS,
  type Ritmo,
  ritmosDoCulto,
  sairamDoRepertorio,
  tempoDeLouvor,
  tocadas,
} from '@/features/schedule-building/metricas/repertorio';
import { SugestoesDaIA } from '@/features/schedule-building/metricas/SugestoesDaIA';
import type { MemberResources } from '@/session/member-watcher';

type RepertorioDasMetricasViewProps = {
  dados: RepertorioDasMetricas;
  resources: MemberResources;
  ministerioId: string;
  meses: number;
};

type ParteProps = { dados: RepertorioDasMetricas; ministerioId: string };

/** What was sung: how varied it was, what repeated, what was new and what is gone. */
export function RepertorioDasMetricasView({
  dados,
  resources,
  ministerioId,
  meses,
}: RepertorioDasMetricasViewProps) {
  // Has to stay above the early return for an empty period, so that the hook runs on every
  // drawing.
  const estilos = useEstilosDaGestao();
  // Counts services that had music, not all services of the period. The same number goes to the
  // suggestions card, which uses it to decide whether there is enough to ask about.
  const cultos = cultosComMusica(dados);
  if (cultos === 0) {
    return (
      <Vazio titulo="Nenhuma música nas escalas deste período">
        <Text style={[estilos.textoSecundario, proprios.centrado]}>
          Quando quem monta a escala escolhe as músicas, elas passam a contar aqui.
        </Text>
        <BotaoLargo onPress={() => router.navigate(rotaDeEscalar(ministerioId))}>
          Abrir a próxima escala
        </BotaoLargo>
      </Vazio>
    );
  }
  const parte = { dados, ministerioId };
  return (
    <>
      <Quadros dados={dados} />
      <Rotulo role="heading" style={estilos.rotuloSecao}>
        Pede sua atenção
      </Rotulo>
      <PedeAtencao
        ministerioId={ministerioId}
        alertas={alertasDoRepertorio(dados)}
        nada="Nada fora do lugar no repertório deste período."
      />
      <SugestoesDaIA
        resources={resources}
        sobre={{ ministerioId, meses, tipo: 'repertorio' }}
        cultos={cultos}
      />
      <MaisTocadas {...parte} />
      <RitmoDosCultos dados={dados} />
      <Sairam {...parte} />
      <Estreias {...parte} />
      <Text style={[estilos.textoSecundario, proprios.centrado]}>
        Tons mais usados e o que falta no cadastro das músicas ficam no painel web.
      </Text>
    </>
  );
}

/**
 * Picks the caption from the most telling case down. No new song comes first; then, if
 * cultoComMaisEstreias finds a service, its count, so 2 there reads "2 no mesmo culto"; otherwise
 * just a noun that agrees in number with the figure above it, "música nova" for 1 and "músicas
 * novas" for more.
 */
function legendaDasEstreias(dados: RepertorioDasMetricas): string {
  const quantas = estreiasDoPeriodo(dados).length;
  if (quantas === 0) return 'nenhuma música nova';
  const juntas = cultoComMaisEstreias(dados);
  if (juntas) return `${juntas.estreias} no mesmo culto`;
  return quantas === 1 ? 'música nova' : 'músicas novas';
}

function Quadros({ dados }: { dados: RepertorioDasMetricas }) {
  const doPeriodo = tocadas(dados);
  // The first entry is shown as the most repeated, so this depends on tocadas putting the highest
  // count first. With an empty list it is undefined and the tile shows dashes.
  const [repetida] = doPeriodo;
  // Nothing here means there is no time to tell, and the tile shows a dash and "sem duração". When
  // the shortest and the longest are equal a range would say nothing, so the caption is "em
  // média"; with 18 and 25 it is "de 18 a 25 min".
  const tempo = tempoDeLouvor(dados);
  // The change in different songs is shown only if the earlier period had services with music.
  // With 18 songs now and 15 before it is 3; with no such services before, 18 would look like
  // growth when there was nothing to compare with.
  const { cultosComMusicaAnterior, musicasDiferentesAnterior, noRepertorio } = dados;
  return (
    <GradeDeNumeros>
      <Quadro
        rotulo="DIFERENTES"
        valor={doPeriodo.length}
        legenda={`de ${noRepertorio}`}
        variacao={
          cultosComMusicaAnterior > 0
            ? { n: doPeriodo.length - musicasDiferentesAnterior, bomQuandoSobe: null }
            : undefined
        }
      />
      <Quadro
        rotulo="MAIS REPETIDA"
        valor={repetida ? `${repetida.vezes}×` : '—'}
        legenda={repetida?.titulo ?? '—'}
      />
      <Quadro
        rotulo="ESTREIAS"
        valor={estreiasDoPeriodo(dados).length}
        legenda={legendaDasEstreias(dados)}
      />
      <Quadro
        rotulo="LOUVOR POR CULTO"
        valor={tempo ? `${tempo.media} min` : '—'}
        legenda={
          !tempo
            ? 'sem duração'
            : tempo.menor === tempo.maior
              ? 'em média'
              : `de ${tempo.menor} a ${tempo.maior} min`
        }
      />
    </GradeDeNumeros>
  );
}

type LinhaDeMusicaProps = {
  musica: MusicaDoPeriodo;
  ministerioId: string;
  /**
   * May be an empty string, in which case the second line is not drawn and the spoken label leaves
   * it out.
   */
  detalhe: string;
  /** How often it was played, and what part of the most played one's that is. */
  vezes?: { valor: number; parte: number };
  /**
   * The first row has no line above it; the others draw one to part themselves from the row
   * before.
   */
  primeira: boolean;
};

/**
 * One pressable song row, shared by the most played, the dropped and the new songs. Leaving out
 * vezes drops both the number on the right and the bar, which suits lists that already tell the
 * count in detalhe.
 */
function LinhaDeMusica({ musica, ministerioId, detalhe, vezes, primeira }: LinhaDeMusicaProps) {
  const estilos = useEstilosDaGestao();
  const { linha, selecao } = useCores();
  const { titulo, musicaId } = musica;
  // The label stands in for the texts inside the row when a screen reader speaks it, so all that
  // is shown has to be here too. An empty detail or a missing count is filtered out before
  // joining, which avoids stray full stops.
  const dita = [titulo, detalhe, vezes && contagem(vezes.valor, 'vez', 'vezes')];
  return (
    <Pressable
      role="button"
      aria-label={dita.filter(Boolean).join('. ')}
      onPress={() => router.navigate(rotaDaMusica({ ministerio: ministerioId, musica: musicaId }))}
      style={({ pressed }) => [
        proprios.musica,
        !primeira && { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: linha },
        pressed && proprios.pressionada,
      ]}
    >
      <View style={estilos.linhaEntre}>
        <View style={proprios.resto}>
          <Text numberOfLines={1} style={estilos.forte}>
            {titulo}
          </Text>
          {detalhe ? (
            <Text numberOfLines={1} style={estilos.textoSecundario}>
              {detalhe}
            </Text>
          ) : null}
        </View>
        {vezes ? <Text style={estilos.forte}>{vezes.valor}</Text> : null}
      </View>
      {vezes ? <Barra fracao={vezes.parte} cor={selecao} /> : null}
    </Pressable>
  );
}

/**
 * Gives a falsy value when the song has no last date, and the callers filter that out before
 * joining with a dot. The field is renamed to dia because it has the same name as this function.
 */
const ultimaVez = ({ ultimaVez: dia }: MusicaDoPeriodo) => dia && `última ${diaMes(dia)}`;

function MaisTocadas({ dados, ministerioId }: ParteProps) {
  const estilos = useEstilosDaGestao();
  // The whole list is kept and cut only when drawn, since its length decides whether the button
  // appears and what number it tells. Taking the first 5 as the top ones relies on the order
  // tocadas gives.
  const todas = tocadas(dados);
  // Bars are measured against the most played song: with counts of 8 and 4 the fractions are 1 and
  // 0.5. The 1 in the call keeps the divisor above zero, and keeps Math.max from giving -Infinity
  // for an empty list.
  const maior = Math.max(1, ...todas.map(({ vezes }) => vezes));
  return (
    <Cartao style={estilos.cartao}>
      <View style={estilos.linhaEntre}>
        <Text role="heading" style={[estilos.forte, proprios.resto]}>
          Mais tocadas
        </Text>
        <Text style={estilos.textoSecundario}>
          {`em ${contagem(cultosComMusica(dados), 'culto', 'cultos')}`}
        </Text>
      </View>
      {todas.slice(0, 5).map((musica, lugar) => (
        <LinhaDeMusica
          key={musica.musicaId}
          musica={musica}
          ministerioId={ministerioId}
          detalhe={[musica.tom && `tom ${musica.tom}`, ultimaVez(musica)]
            .filter(Boolean)
            .join(' · ')}
          vezes={{ valor: musica.vezes, parte: musica.vezes / maior }}
          primeira={lugar === 0}
        />
      ))}
      {todas.length > 5 ? (
        <BotaoDeTexto
          rotulo={`Ver as ${todas.length} músicas`}
          onPress={() => router.navigate(rotaDaGestao('mais-tocadas', ministerioId))}
        />
      ) : null}
    </Cartao>
  );
}

/**
 * One colour for each rhythm, used by both the legend and the bars so that they agree. The Record
 * type makes the compiler ask for a colour when a rhythm is added to Ritmo. The slow one is the
 * medium's colour at 0.4 opacity, so changing selecao moves both.
 */
function useCoresDoRitmo(): Record<Ritmo, string> {
  const { primaria, selecao, textoSecundario } = useCores();
  return {
    rapida: primaria,
    media: selecao,
    lenta: corComOpacidade(selecao, 0.4),
    'sem-bpm': corComOpacidade(textoSecundario, 0.3),
  };
}

/**
 * Draws a bar for each of the last services of the period. Its length tells how many songs the
 * service had, and its coloured pieces tell how they split by rhythm.
 */
function RitmoDosCultos({ dados: { porCulto } }: { dados: RepertorioDasMetricas }) {
  const estilos = useEstilosDaGestao();
  const cores = useCoresDoRitmo();
  // The date column is 44 wide times this scale, so at 1.5 it is 66. It grows with the reader's
  // text size, and being the same for all rows it keeps the bars starting at one edge.
  const { fontScale } = useWindowDimensions();
  // Takes the last six entries in the order porCulto has them: out of 9, those at indexes 3 to 8.
  // With six or fewer all are shown, and the note about the web panel stays away.
  const ultimos = porCulto.slice(-6);
  // The scale comes from the services shown, not from the whole period. If the fullest of them had
  // 5 songs, one with 4 gets a bar 80% wide. The floor of 1 covers the case where none of them had
  // music.
  const maior = Math.max(1, ...ultimos.map(({ musicas }) => musicas.length));
  // Only the first three entries of RITMOS are named with their range, so the order of that list
  // matters here as well as in the legend.
  const faixas = RITMOS.slice(0, 3).map(({ rotulo, faixa }) => `${rotulo.toLowerCase()} ${faixa}`);
  return (
    <Cartao style={estilos.cartao}>
      <Text role="heading" style={estilos.forte}>
        Ritmo de cada culto
      </Text>
      <View style={proprios.legenda}>
        {RITMOS.map(({ id, rotulo }) => (
          <View key={id} style={proprios.itemDaLegenda}>
            <View style={[proprios.amostra, { backgroundColor: cores[id] }]} />
            <Text style={estilos.textoSecundario}>{rotulo}</Text>
          </View>
        ))}
      </View>
      {ultimos.map((culto) => {
        const { escalaId, dia, musicas } = culto;
        // The same groups feed the spoken label and the bar. Each piece takes its count as flex,
        // so groups of 3 and 1 fill three quarters and one quarter of the bar.
        const ritmos = ritmosDoCulto(culto);
        // For a service without songs this is expected to join to nothing, and the label then says
        // "sem música", as the row does.
        const ditos = ritmos.map(({ quantas, rotulo }) => `${quantas} ${rotulo.toLowerCase()}`);
        return (
          <View
            key={escalaId}
            accessible
            aria-label={`${diaMes(dia)}: ${ditos.join(', ') || 'sem música'}`}
            style={proprios.culto}
          >
            <Text style={[estilos.textoSecundario, { width: 44 * fontScale }]}>
              {diaCurto(dia)}
            </Text>
            {musicas.length === 0 ? (
              <Text style={estilos.textoSecundario}>sem música</Text>
            ) : (
              <View style={proprios.resto}>
                <View style={[proprios.barra, { width: `${(musicas.length / maior) * 100}%` }]}>
                  {ritmos.map(({ id, quantas }) => (
                    <View key={id} style={{ flex: quantas, backgroundColor: cores[id] }} />
                  ))}
                </View>
              </View>
            )}
          </View>
        );
      })}
      <Text style={estilos.textoSecundario}>
        {`Pelo BPM: ${faixas.join(', ')}.${
          porCulto.length > 6 ? ` Os ${porCulto.length} cultos ficam no painel web.` : ''
        }`}
      </Text>
    </Cartao>
  );
}

function Sairam({ dados, ministerioId }: ParteProps) {
  const estilos = useEstilosDaGestao();
  // Declared before the early return below, because a hook may not be skipped on some drawings and
  // run on others.
  const [todas, setTodas] = useState(false);
  // Unfolded, the slice ends at undefined and so gives the whole list; folded, it gives 4. The
  // button appears from 5 songs on, as there is nothing more to show below that.
  const musicas = sairamDoRepertorio(dados);
  if (musicas.length === 0) return null;
  return (
    <Cartao style={estilos.cartao}>
      <View>
        <Text role="heading" style={estilos.forte}>
          Saíram do repertório
        </Text>
        <Text style={estilos.textoSecundario}>Tocavam no período anterior e não tocaram mais</Text>
      </View>
      {musicas.slice(0, todas ? undefined : 4).map((musica, lugar) => (
        <LinhaDeMusica
          key={musica.musicaId}
          musica={musica}
          ministerioId={ministerioId}
          detalhe={[`${contagem(musica.vezesAnterior, 'vez', 'vezes')} antes`, ultimaVez(musica)]
            .filter(Boolean)
            .join(' · ')}
          primeira={lugar === 0}
        />
      ))}
      {musicas.length > 4 ? (
        <BotaoDeTexto
          rotulo={todas ? 'Ver menos' : `Ver as ${musicas.length}`}
          aberto={todas}
          onPress={() => setTodas(!todas)}
        />
      ) : null}
    </Cartao>
  );
}

function Estreias({ dados, ministerioId }: ParteProps) {
  const estilos = useEstilosDaGestao();
  // Shows at most 4 and tells how many were left out: with 6, "e mais 2 no painel web". This list
  // has no button to unfold it.
  const musicas = estreiasDoPeriodo(dados);
  // Unlike the most played card, this one disappears when it has nothing to list; the tile above
  // already says that no song was new.
  if (musicas.length === 0) return null;
  return (
    <Cartao style={estilos.cartao}>
      <Text role="heading" style={estilos.forte}>
        Estreias
      </Text>
      {musicas.slice(0, 4).map((musica, lugar) => (
        <LinhaDeMusica
          key={musica.musicaId}
          musica={musica}
          ministerioId={ministerioId}
          detalhe={`${diaMes(musica.estreia ?? '')} · ${musica.vezes}×`}
          primeira={lugar === 0}
        />
      ))}
      {musicas.length > 4 ? (
        <Text style={estilos.textoSecundario}>{`e mais ${musicas.length - 4} no painel web`}</Text>
      ) : null}
    </Cartao>
  );
}

/**
 * The bar hides its overflow so that the square coloured pieces inside follow its rounded corners.
 * Song rows are at least 44 high to remain easy to press, even with a title alone.
 */
const proprios = StyleSheet.create({
  centrado: { textAlign: 'center' },
  resto: { flex: 1 },
  musica: { gap: 6, minHeight: 44, paddingTop: 10 },
  pressionada: { opacity: 0.6 },
  legenda: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 14, rowGap: 4 },
  itemDaLegenda: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  amostra: { width: 12, height: 12, borderRadius: 3 },
  culto: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  barra: { flexDirection: 'row', height: 14, borderRadius: raios.pequeno, overflow: 'hidden' },
});
