/*
 * Draws one service as a row to tap: day and hour on the left, name and a badge with the state of
 * its schedule beside them. The state is worked out once and feeds the badge, the spoken label and
 * the hint about what a tap does, so the three agree. The row doesn't navigate itself; the parent
 * decides that through aoTocar.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { CultoDoMes } from '@/core/data/schedule-months';
import { corComOpacidade } from '@/design/colors';
import { ChevronRight } from '@/design/icons';
import { estilosDaLinha } from '@/design/kit/linha-de-lista';
import { Pilula } from '@/design/kit/Pilula';
import { theme, useCores, useEsquemaDeCor } from '@/design/theme';
import {
  type EstadoDaEscala,
  estadoDaEscalaNoCulto,
  quando,
} from '@/features/schedule-building/escolher/cultos-para-escolher';

type LinhaDoCultoProps = { culto: CultoDoMes; primeira: boolean; aoTocar: () => void };

/** A service, and how far the ministry's schedule for it is. */
export function LinhaDoCulto({ culto, primeira, aoTocar }: LinhaDoCultoProps) {
  const estilos = estilosDaLinha[useEsquemaDeCor()];
  const { texto, textoSecundario } = useCores();
  const { dia, hora } = quando(culto);
  const estado = estadoDaEscalaNoCulto(culto);
  // Only a service with no schedule at all says "montar"; a draft already exists and is edited.
  const acao = estado.tom === 'sem' ? 'Toque para montar a escala' : 'Toque para editar a escala';
  // The label joins what the row shows in pieces into one sentence, such as "Culto, DOM 02/03 às
  // 19:00. Sem escala. Toque para montar a escala". The separating line sits on top of a row, so
  // the first one goes without.
  return (
    <Pressable
      role="button"
      aria-label={`${culto.nome}, ${dia} às ${hora}. ${estado.rotulo}. ${acao}`}
      onPress={aoTocar}
      style={({ pressed }) => [
        estilos.linha,
        !primeira && estilos.separada,
        pressed && estilos.pressionada,
      ]}
    >
      <View style={estilosDaHora.coluna}>
        <Text style={[estilosDaHora.dia, { color: textoSecundario }]}>{dia}</Text>
        <Text style={[estilosDaHora.hora, { color: texto }]}>{hora}</Text>
      </View>
      <View style={estilos.textos}>
        <Text numberOfLines={1} style={estilos.titulo}>
          {culto.nome}
        </Text>
        <SeloDaEscala estado={estado} />
      </View>
      <ChevronRight size={18} color={textoSecundario} />
    </Pressable>
  );
}

function SeloDaEscala({ estado: { tom, rotulo } }: { estado: EstadoDaEscala }) {
  const cores = useCores();
  // One pair of colours for each tom. A new tom in EstadoDaEscala needs an entry here, or the
  // lookup below no longer type-checks.
  const aparencia = {
    sem: { fundo: corComOpacidade(cores.compromisso, 0.16), texto: cores.compromisso },
    rascunho: { fundo: cores.superficie2, texto: cores.textoSecundario },
    tem: { fundo: cores.selecaoSuave, texto: cores.tintaSelecao },
  };
  return <Pilula cores={aparencia[tom]} texto={rotulo} />;
}

/**
 * The minimum width and the digits of equal width keep the names of successive rows lined up.
 */
const estilosDaHora = StyleSheet.create({
  coluna: { minWidth: 72 },
  dia: { fontFamily: theme.fonts.mono, fontSize: 12, lineHeight: 17 },
  hora: {
    fontFamily: theme.fonts.semibold,
    fontSize: 15.5,
    lineHeight: 21,
    fontVariant: ['tabular-nums'],
  },
});
