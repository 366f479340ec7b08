import { Text, View } from 'react-native';
import type { Acao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { Carregando } from '@/design/feedback/Carregando';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { BotaoDeTexto } from '@/design/kit/BotaoDeTexto';

type AndamentoProps = {
  acao: Pick<Acao, 'ocupado' | 'aviso' | 'desfazer'>;
  /** The month could not be read again. Until it is, nothing in it can be changed. */
  antiga: boolean;
  aoLer: () => void;
};

/** What a change of the month is coming to, or has come to. */
export function Andamento({ acao, antiga, aoLer }: AndamentoProps) {
  const estilos = useEstilosDaGestao();
  const { ocupado, aviso, desfazer } = acao;
  return (
    <>
      {ocupado && !aviso ? (
        <Carregando texto="Salvando…" />
      ) : (
        <CaixaDeAviso
          acao={{ aviso, ocupado, desfazer }}
          // A month is published from below the notice, perhaps out of its sight.
          deFolha={aviso?.volta !== undefined}
        />
      )}
      {antiga && !ocupado ? (
        <View style={[estilos.aviso, estilos.avisoOk, { justifyContent: 'space-between' }]}>
          <View accessible role="alert" aria-live="polite" style={{ flexShrink: 1 }}>
            <Text style={estilos.textoDoAviso}>A escala pode ter mudado.</Text>
          </View>
          <BotaoDeTexto rotulo="Ler de novo" onPress={aoLer} />
        </View>
      ) : null}
    </>
  );
}
