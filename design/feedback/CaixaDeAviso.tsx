import { useState } from 'react';
import { Text, View } from 'react-native';
import type { AvisoDaAcao } from '@/design/feedback/acao';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { BotaoDeTexto } from '@/design/kit/BotaoDeTexto';
import { useLugarDoAviso } from '@/design/list/a-vista';

type CaixaDeAvisoProps = {
  /** Nothing is drawn without it. */
  aviso: AvisoDaAcao | null | undefined;
  ocupado?: boolean;
  aoDesfazer?: () => void;
  /** What was pressed lay in a sheet, which has closed over it: the page comes to the notice. */
  deFolha?: boolean;
};

/** What became of an action, with the way back where there is one. */
export function CaixaDeAviso({
  aviso,
  ocupado = false,
  aoDesfazer,
  deFolha = false,
}: CaixaDeAvisoProps) {
  const estilos = useEstilosDaGestao();
  // One action after another, as with a list's arrows, must not move the list up and down under the
  // finger: a notice keeps its room until the next one comes.
  const [anterior, setAnterior] = useState(aviso);
  if (aviso ? aviso !== anterior : anterior && !ocupado) setAnterior(aviso);
  const mostrado = aviso ?? (ocupado ? anterior : null);
  const erro = mostrado?.tipo === 'erro';
  const caixa = useLugarDoAviso(Boolean(mostrado), aviso, erro || deFolha);

  if (!mostrado) return null;
  return (
    <View
      ref={caixa}
      aria-hidden={!aviso || undefined}
      style={[estilos.aviso, erro ? estilos.avisoErro : estilos.avisoOk, !aviso && { opacity: 0 }]}
    >
      {/* Read out without the button, which must stay one of its own. */}
      <View
        // Anew for each notice: the same words are read out again.
        key={aviso ? 'agora' : 'antes'}
        accessible
        role={erro ? 'alert' : 'status'}
        aria-live="polite"
        style={{ flexGrow: 1, flexShrink: 1, flexBasis: 160, paddingVertical: 10 }}
      >
        <Text style={estilos.textoDoAviso}>{mostrado.texto}</Text>
      </View>
      {mostrado.desfazer && aoDesfazer ? (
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
