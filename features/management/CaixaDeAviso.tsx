import { Text, View } from 'react-native';
import { BotaoDeTexto } from '@/design/kit/BotaoDeTexto';
import { useAparecerDeCima } from '@/design/screen';
import type { AvisoDaAcao } from '@/features/management/acao';
import { useEstilosDaGestao } from '@/features/management/estilos';

type CaixaDeAvisoProps = {
  /** Nothing is drawn without it. */
  aviso: AvisoDaAcao | null | undefined;
  ocupado?: boolean;
  aoDesfazer?: () => void;
};

/** What became of an action, with the way back where there is one. */
export function CaixaDeAviso({ aviso, ocupado = false, aoDesfazer }: CaixaDeAvisoProps) {
  const estilos = useEstilosDaGestao();
  const erro = aviso?.tipo === 'erro';
  // The button that was pressed may stand far below. What worked shows by itself; a failure doesn't.
  const caixa = useAparecerDeCima(erro ? aviso : null);

  if (!aviso) return null;
  return (
    <View ref={caixa} style={[estilos.aviso, erro ? estilos.avisoErro : estilos.avisoOk]}>
      {/* Read out without the button, which must stay one of its own. */}
      <View
        accessible
        role={erro ? 'alert' : 'status'}
        aria-live="polite"
        style={{ flexGrow: 1, flexShrink: 1, flexBasis: 160, paddingVertical: 10 }}
      >
        <Text style={estilos.textoDoAviso}>{aviso.texto}</Text>
      </View>
      {aviso.desfazer && aoDesfazer ? (
        <BotaoDeTexto
          rotulo="Desfazer"
          disabled={ocupado}
          onPress={aoDesfazer}
          style={{ alignSelf: 'center' }}
        />
      ) : null}
    </View>
  );
}
