import type { ReactNode, Ref } from 'react';
import { View } from 'react-native';
import { CampoRotulado } from '@/design/form/CampoRotulado';
import { Cartao } from '@/design/kit/Cartao';
import { useCores } from '@/design/theme';

type GrupoDeOpcoesProps = {
  rotulo: string;
  erro?: string;
  /** Several of them can be ticked. */
  multipla?: boolean;
  ref?: Ref<View>;
  /** `Escolha` rows. */
  children: ReactNode;
};

/** Rows to choose from, as a field of a form. */
export function GrupoDeOpcoes({
  rotulo,
  erro,
  multipla = false,
  ref,
  children,
}: GrupoDeOpcoesProps) {
  const { destrutivo } = useCores();
  return (
    <CampoRotulado ref={ref} ditoPeloCampo rotulo={rotulo} erro={erro}>
      <View role={multipla ? 'group' : 'radiogroup'} aria-label={rotulo}>
        <Cartao style={erro ? { borderColor: destrutivo } : undefined}>{children}</Cartao>
      </View>
    </CampoRotulado>
  );
}
