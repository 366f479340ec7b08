/*
 * Wraps a pill with a lock in one accessible image, whose label says more than the pill shows:
 * that the schedule isn't in the church's agenda.
 */
import { View } from 'react-native';
import { LockKeyhole } from '@/design/icons';
import { Pilula } from '@/design/kit/Pilula';
import { useCores } from '@/design/theme';

/** Marks a schedule that the church's agenda doesn't show. */
export function SeloSoDoMinisterio({ ministerio }: { ministerio: string }) {
  const { soDoMinisterioSuave: fundo, tintaSoDoMinisterio: texto } = useCores();
  return (
    <View
      accessible
      role="img"
      aria-label={`Só do ${ministerio}: não aparece na agenda da igreja`}
      style={{ flexShrink: 1, alignSelf: 'flex-start', maxWidth: '100%' }}
    >
      <Pilula
        cores={{ fundo, texto }}
        icone={<LockKeyhole size={12} color={texto} />}
        texto={`Só do ${ministerio}`}
      />
    </View>
  );
}
