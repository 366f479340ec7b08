/*
 * Builds the look of each month status in somebody's dues from a colour palette. `porEsquema`
 * hands the palette to `criarAparencias`, whose record has an entry for every `SituacaoDoMes`, so
 * a new status doesn't compile until it gets a look here.
 */
import { corComOpacidade, superficieDeChip } from '@/design/colors';
import { type PaletaDeCores, porEsquema } from '@/design/theme';
import type { SituacaoDoMes } from '@/features/finance/registros';

type AparenciaDoMes = {
  fundo?: string;
  borda?: string;
  tracejada?: boolean;
  simbolo: string;
  /** Of small letters on the fill. */
  texto: string;
};

/** How a month of somebody's dues looks, wherever it is drawn. */
export const aparenciaDoMes = porEsquema(({ cores }) => criarAparencias(cores));

function criarAparencias(cores: PaletaDeCores): Readonly<Record<SituacaoDoMes, AparenciaDoMes>> {
  const { ok, compromisso, superficie2, linha, textoSecundario } = cores;
  // Shared by the three statuses that ask nothing of the person now; they differ only in fill and
  // border, and `fora` has neither.
  const apagado = { simbolo: textoSecundario, texto: textoSecundario };
  const emFalta = {
    borda: compromisso,
    simbolo: compromisso,
    texto: superficieDeChip('aguardando', cores).texto,
  };
  return {
    pago: {
      fundo: corComOpacidade(ok, 0.2),
      simbolo: ok,
      texto: superficieDeChip('confirmada', cores).texto,
    },
    parcial: { ...emFalta, fundo: corComOpacidade(compromisso, 0.16) },
    aberto: emFalta,
    isento: { ...apagado, fundo: superficie2 },
    futuro: { ...apagado, borda: linha, tracejada: true },
    fora: apagado,
  };
}
