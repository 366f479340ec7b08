import { View } from 'react-native';
import { corSegura } from '@/design/colors';
import { useCores } from '@/design/theme';

/** The dot by which a class is known at a glance. */
export function CorDaTurma({ cor, tamanho = 14 }: { cor: string; tamanho?: number }) {
  const { identidade } = useCores();
  return (
    <View
      aria-hidden
      style={{
        width: tamanho,
        height: tamanho,
        borderRadius: tamanho / 2,
        backgroundColor: corSegura(cor, identidade),
      }}
    />
  );
}
