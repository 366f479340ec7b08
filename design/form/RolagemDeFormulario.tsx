import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { ConteudoQueRola, useRolagem } from '@/design/list/rolagem';
import { CLOSE_ON_DRAG, KeyboardAwareScrollView } from '@/platform/keyboard';

type RolagemDeFormularioProps = {
  children: ReactNode;
  testID?: string;
  indicador?: boolean;
  estiloDoConteudo?: StyleProp<ViewStyle>;
};

/** A page that keeps the field in use, and what stands right below it, above the keyboard. */
export function RolagemDeFormulario({
  children,
  testID,
  indicador = true,
  estiloDoConteudo,
}: RolagemDeFormularioProps) {
  const { rolagem, propriedades } = useRolagem();
  const { onLayout, onContentSizeChange } = propriedades;
  return (
    <KeyboardAwareScrollView
      ref={(pagina) => rolagem.marcarPagina(pagina)}
      onLayout={onLayout}
      onContentSizeChange={onContentSizeChange}
      testID={testID}
      bottomOffset={96}
      // The other mode remembers the last keyboard, and the page jumps when a sheet opens.
      mode="layout"
      keyboardShouldPersistTaps="handled"
      keyboardDismissMode={CLOSE_ON_DRAG}
      showsVerticalScrollIndicator={indicador}
      style={{ flex: 1 }}
      contentContainerStyle={[{ flexGrow: 1 }, estiloDoConteudo]}
    >
      <ConteudoQueRola rolagem={rolagem}>{children}</ConteudoQueRola>
    </KeyboardAwareScrollView>
  );
}
