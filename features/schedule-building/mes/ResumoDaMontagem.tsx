/*
 * Sums up a month on a card: how many places are filled, whether some are open, and the buttons
 * that act on the month as a whole. The figures are worked out from `cultos` on each render, so
 * the card follows a new reading without state of its own. What a press does is left to the
 * caller.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { CultoDoMes } from '@/core/data/schedule-months';
import { contagem } from '@/core/domain/contagem';
import { mesSemAno } from '@/core/domain/datas';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Barra } from '@/design/kit/Barra';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import { cultosAPublicar, cultosPorVir } from '@/features/schedule-building/mes/mudancas';
import { textoDasVagas } from '@/features/schedule-building/mes/postos';
import { postosDoMes } from '@/features/schedules/equipe/postos-do-mes';

/**
 * Used when `postosDoMes` gives nothing: the count then reads 0 of 0, and no chip shows.
 */
const NENHUM = { total: 0, vagos: 0, preenchidos: 0 };

type ResumoDaMontagemProps = {
  mes: string;
  cultos: readonly CultoDoMes[];
  /** Nothing can be changed just now. */
  parado: boolean;
  aoPublicar: () => void;
  aoMontar: () => void;
};

/** How far a month is, and what can be done to all of it at once. */
export function ResumoDaMontagem({
  mes,
  cultos,
  parado,
  aoPublicar,
  aoMontar,
}: ResumoDaMontagemProps) {
  const estilosDaGestao = useEstilosDaGestao();
  // With 12 places, 9 filled and 3 open, the line reads "9 de 12 postos preenchidos" and the chip
  // gets its words from `textoDasVagas(3)`; with 0 open it reads "Completo".
  const { total, vagos, preenchidos } = postosDoMes(cultos) ?? NENHUM;
  // At 0 the button to publish is left out altogether, while `parado` only disables it.
  const aPublicar = cultosAPublicar(cultos).length;
  return (
    <Cartao style={estilosDaGestao.cartao}>
      <View style={[estilosDaGestao.linhaEntre, estilos.conta]}>
        <Text style={[estilosDaGestao.textoSecundario, estilos.texto]}>
          <Text style={[estilosDaGestao.forte, estilos.numero]}>{preenchidos}</Text>
          {` de ${total} postos preenchidos`}
        </Text>
        {total > 0 ? (
          <Chip estado={vagos > 0 ? 'substituto' : 'confirmada'}>
            {vagos > 0 ? textoDasVagas(vagos) : 'Completo'}
          </Chip>
        ) : null}
      </View>
      <Barra fracao={preenchidos / total} />
      {aPublicar > 0 ? (
        <BotaoLargo disabled={parado} onPress={aoPublicar}>
          {`Publicar ${mesSemAno(mes)} (${contagem(aPublicar, 'culto', 'cultos')})`}
        </BotaoLargo>
      ) : null}
      {cultosPorVir(cultos).length > 0 ? (
        <BotaoLargo secundaria disabled={parado} onPress={aoMontar}>
          Montar automaticamente
        </BotaoLargo>
      ) : null}
    </Cartao>
  );
}

const estilos = StyleSheet.create({
  conta: { flexWrap: 'wrap', rowGap: 6 },
  texto: { flexShrink: 1 },
  numero: { fontSize: 20, lineHeight: 26, fontVariant: ['tabular-nums'] },
});
