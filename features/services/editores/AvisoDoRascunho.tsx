import { View } from 'react-native';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useAVista } from '@/design/list/a-vista';

type AvisoDoRascunhoProps = { texto: string; ocupado?: boolean; aoDesfazer: () => void };

/** What the last step did to a list that isn't saved yet, with the way back. */
export function AvisoDoRascunho({ texto, ocupado, aoDesfazer }: AvisoDoRascunhoProps) {
  // Nobody was asked before the step, and the row that it took away may have stood far below.
  const caixa = useAVista(texto);
  return (
    <View ref={caixa}>
      <CaixaDeAviso
        aviso={{ tipo: 'ok', texto, botao: { rotulo: 'Desfazer', fazer: aoDesfazer } }}
        ocupado={ocupado}
      />
    </View>
  );
}
