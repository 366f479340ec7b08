/*
 * Draws a running order whose times were worked out by the caller: one row per moment, then a line
 * with the end time and the total length. AbaDoRoteiro keeps no state of its own; it hands each
 * moment to LinhaDoMomento with a position that counts from 1 and the text of its song, if it has
 * one. The row then decides what stands in for a missing start time. Edits leave through aoEditar.
 */
import { StyleSheet, Text, View } from 'react-native';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { Vazio } from '@/design/kit/Vazio';
import { useTextos } from '@/design/textos';
import { porEsquema, theme, useEsquemaDeCor } from '@/design/theme';
import { vezDe } from '@/features/repertoire/musica/lugar-no-culto';
import { duracaoDoMomento, duracaoEmMinutos } from '@/features/services/horario';
import type { DescreverMusica } from '@/features/services/musicas-do-culto';
import type { MomentoCalculado, RoteiroCalculado } from '@/features/services/roteiro';
import { textosDaLinha } from '@/features/services/textos-da-linha';

type AbaDoRoteiroProps = {
  calculado: RoteiroCalculado;
  /** Nobody has saved one: the songs make it. */
  sugerido: boolean;
  podeEditar: boolean;
  descreverMusica: DescreverMusica;
  aoEditar: () => void;
};

/** What comes after what, and at which time. */
export function AbaDoRoteiro({
  calculado,
  sugerido,
  podeEditar,
  descreverMusica,
  aoEditar,
}: AbaDoRoteiroProps) {
  const { textoSecundario } = useTextos();
  const { momentos, termino, totalSegundos } = calculado;
  const total = `${duracaoEmMinutos(totalSegundos)} de culto`;
  // Read from the calculated moments, so a suggestion with no moments counts as empty too and gets
  // the placeholder, not the suggestion note.
  const vazio = momentos.length === 0;
  // Same order and length as momentos, so one index fits both. vezDe needs the whole list and a
  // position, not a single item.
  const itens = momentos.map(({ item }) => item);
  return (
    <>
      {podeEditar ? (
        <BotaoPequeno
          destaque
          label={vazio || sugerido ? 'Montar roteiro' : 'Editar roteiro'}
          testID="editar-roteiro"
          onPress={aoEditar}
          style={{ alignSelf: 'flex-end' }}
        />
      ) : null}
      {vazio ? (
        <Vazio titulo="Sem roteiro ainda">
          {podeEditar
            ? 'Monte os momentos do culto ou aplique um modelo pronto.'
            : 'Quando a liderança montar o roteiro, a hora de cada momento aparece aqui.'}
        </Vazio>
      ) : (
        <>
          {sugerido ? (
            <Text style={textoSecundario}>
              {`Sugestão pela ordem das músicas.${podeEditar ? ' Toque em “Montar roteiro” para ajustar e salvar.' : ''}`}
            </Text>
          ) : null}
          <Cartao>
            {momentos.map((momento, i) => (
              <LinhaDoMomento
                key={momento.item.id}
                momento={momento}
                posicao={i + 1}
                musica={itens[i]?.musicaId && descreverMusica(itens[i].musicaId, vezDe(itens, i))}
              />
            ))}
          </Cartao>
          <Text style={textoSecundario}>
            {termino ? `Termina às ${termino} · ${total}` : total}
          </Text>
        </>
      )}
    </>
  );
}

type LinhaDoMomentoProps = {
  momento: MomentoCalculado;
  /**
   * Counts from 1. Position 1 marks the first row, and a moment without a start time shows its
   * number, such as "3.", where the hour would be.
   */
  posicao: number;
  /** What is said of the song that it stands for. */
  musica: string | undefined;
};

function LinhaDoMomento({ momento, posicao, musica }: LinhaDoMomentoProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { item, inicio, duracao, estimada } = momento;
  const { titulo, responsavel } = item;
  // Missing parts are dropped before joining, so no stray separator appears. With neither part
  // this is an empty string, and the row gets no subtitle element.
  const detalhe = [responsavel, musica].filter(Boolean).join(' · ');
  // The ≈ sign marks a length that is only estimated; the other lengths go through
  // duracaoDoMomento instead.
  const quanto = estimada ? `≈ ${duracaoEmMinutos(duracao)}` : duracaoDoMomento(duracao);
  return (
    <Linha
      primeira={posicao === 1}
      accessibilityLabel={[inicio, titulo, detalhe, quanto].filter(Boolean).join(', ')}
      style={{ minHeight: 56 }}
      inicio={
        <View style={estilos.inicio}>
          <Text maxFontSizeMultiplier={1.5} style={estilos.hora}>
            {inicio ?? `${posicao}.`}
          </Text>
        </View>
      }
      titulo={<Text style={estilos.titulo}>{titulo}</Text>}
      subtitulo={detalhe && <Text style={estilos.detalhe}>{detalhe}</Text>}
      fim={<Text style={estilos.numero}>{quanto}</Text>}
    />
  );
}

/**
 * The shared text styles are spread first, so a key declared below them wins over a shared one of
 * the same name.
 */
const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    ...textosDaLinha[esquema],
    inicio: { minWidth: 44 },
    hora: { fontFamily: theme.fonts.mono, fontSize: 14, lineHeight: 20, color: cores.texto },
  }),
);
