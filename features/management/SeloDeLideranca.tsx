/*
 * Draws a small pill with a shield, exposed to screen readers as one image whose label says more
 * than the visible word.
 */
import { View } from 'react-native';
import { corComOpacidade, misturarCores } from '@/design/colors';
import { ShieldCheck } from '@/design/icons';
import { Pilula } from '@/design/kit/Pilula';
import { useCores } from '@/design/theme';

/** Marks what only the ministry's leaders see. */
export function SeloDeLideranca() {
  const { primaria, texto } = useCores();
  // Icon and text share this mix of two theme colours, so both follow the theme together.
  const tinta = misturarCores(primaria, 0.75, texto);
  return (
    <View
      accessible
      role="img"
      aria-label="Só para quem cuida do ministério"
      style={{ alignSelf: 'flex-start' }}
    >
      <Pilula
        cores={{ fundo: corComOpacidade(primaria, 0.14), texto: tinta }}
        icone={<ShieldCheck size={13} color={tinta} />}
        texto="Gestão"
      />
    </View>
  );
}
