/*
 * Draws one cell of the month from its date and the mark of that date. The mark is used twice, as
 * the ring and dots that are seen and as the words of the cell's label, so a new kind of mark has
 * to be added to both. The remaining props go on unchanged to the shared day cell.
 */
import { memo } from 'react';
import { View } from 'react-native';
import { contagem } from '@/core/domain/contagem';
import type { CasaDoMes } from '@/core/domain/meses';
import { DiaComMarcas, PontoDoDia } from '@/design/calendar/DiaComMarcas';
import { useCores } from '@/design/theme';
import type { MarcaDoMes } from '@/features/schedules/escala-do-ministerio';

type DiaComEscalasProps = CasaDoMes & {
  /** Missing on a day without schedules. */
  marca: MarcaDoMes | undefined;
  hoje: boolean;
  escolhido: boolean;
  ministerio: string;
  /** The ministry's. */
  cor: string;
  /**
   * Gets the cell's own date, so one function serves the whole grid.
   */
  aoTocar: (data: string) => void;
};

/** A day of the ministry's month: a ring where the member serves, a dot for each kind of schedule. */
export const DiaComEscalas = memo(function DiaComEscalas({
  marca,
  ministerio,
  cor,
  aoTocar,
  ...dia
}: DiaComEscalasProps) {
  const { selecao, soDoMinisterio } = useCores();
  return (
    <DiaComMarcas
      {...dia}
      rotulo={marcaEmPalavras(marca, ministerio)}
      onPress={() => aoTocar(dia.data)}
    >
      {marca?.minha ? <View style={[anel, { borderColor: cor }]} /> : null}
      {marca?.cultos ? <PontoDoDia cor={selecao} /> : null}
      {marca?.soDoMinisterio ? <PontoDoDia cor={soDoMinisterio} /> : null}
    </DiaComMarcas>
  );
});

function marcaEmPalavras(marca: MarcaDoMes | undefined, ministerio: string): string {
  if (!marca) return 'sem escala';
  const { cultos, soDoMinisterio, minha } = marca;
  // Parts that don't apply become false and are filtered out before joining. With cultos 0,
  // soDoMinisterio 2, minha true and the ministry Louvor, the result is "2 só do Louvor, você está
  // escalado".
  return [
    cultos > 0 && contagem(cultos, 'escala de culto', 'escalas de culto'),
    soDoMinisterio > 0 && `${soDoMinisterio} só do ${ministerio}`,
    minha && 'você está escalado',
  ]
    .filter(Boolean)
    .join(', ');
}

/**
 * The radius is half of the side, which makes it round; the colour is added at drawing, as it
 * depends on the ministry.
 */
const anel = { width: 9, height: 9, borderWidth: 2, borderRadius: 4.5 };
