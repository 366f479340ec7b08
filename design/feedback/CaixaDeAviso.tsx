import { useState } from 'react';
import { ScrollView, Text, useWindowDimensions, View } from 'react-native';
import type { Acao, AvisoDaAcao } from '@/design/feedback/acao';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { BotaoDeTexto } from '@/design/kit/BotaoDeTexto';
import { useLugarDoAviso } from '@/design/list/a-vista';

type CaixaDeAvisoProps = {
  /** Whose notice stands there, with its way back. */
  acao?: Pick<Acao, 'aviso' | 'ocupado' | 'desfazer'>;
  /** In place of the action's; nothing is drawn without one. */
  aviso?: AvisoDaAcao | null;
  /** Its buttons rest. */
  ocupado?: boolean;
  /**
   * What was pressed is out of sight by now, as it lay in a sheet or far down in a list: the page
   * comes to the notice.
   */
  deFolha?: boolean;
  /** In the foot of a page or sheet, which doesn't scroll: a long text does, and the buttons keep their room. */
  noRodape?: boolean;
};

/** What became of an action, with the way back where there is one, or what it asks before it goes on. */
export function CaixaDeAviso({
  acao,
  deFolha = false,
  noRodape = false,
  ...proprio
}: CaixaDeAvisoProps) {
  const estilos = useEstilosDaGestao();
  const { height } = useWindowDimensions();
  const aviso = proprio.aviso === undefined ? acao?.aviso : proprio.aviso;
  const ocupado = proprio.ocupado ?? acao?.ocupado === true;
  // One action after another, as with a list's arrows, must not move the list up and down under the
  // finger: a notice keeps its room until the next one comes.
  const [anterior, setAnterior] = useState(aviso);
  if (aviso ? aviso !== anterior : anterior && !ocupado) setAnterior(aviso);
  const mostrado = aviso ?? (ocupado ? anterior : null);
  const tipo = mostrado?.tipo;
  const caixa = useLugarDoAviso(Boolean(mostrado), aviso, tipo !== 'ok' || deFolha);

  if (!mostrado) return null;
  const desfazer =
    mostrado.volta && acao ? { rotulo: 'Desfazer', fazer: acao.desfazer } : undefined;
  const botao = mostrado.botao ?? desfazer;
  const texto = <Text style={estilos.textoDoAviso}>{mostrado.texto}</Text>;
  return (
    <View
      ref={caixa}
      aria-hidden={!aviso || undefined}
      style={[
        estilos.aviso,
        tipo === 'ok' ? estilos.avisoOk : estilos.avisoErro,
        !aviso && { opacity: 0 },
      ]}
    >
      {/* Read out without the button, which must stay one of its own. */}
      <View
        // Anew for each notice: the same words are read out again.
        key={aviso ? 'agora' : 'antes'}
        accessible
        role={tipo === 'ok' ? 'status' : 'alert'}
        aria-live="polite"
        style={{
          flexGrow: 1,
          flexShrink: 1,
          flexBasis: tipo === 'pergunta' ? '100%' : 160,
          paddingVertical: 10,
        }}
      >
        {noRodape ? (
          <ScrollView persistentScrollbar style={{ flexGrow: 0, maxHeight: height * 0.3 }}>
            {texto}
          </ScrollView>
        ) : (
          texto
        )}
      </View>
      {botao ? (
        <BotaoDeTexto
          rotulo={botao.rotulo}
          disabled={ocupado}
          onPress={botao.fazer}
          style={{ alignSelf: 'center' }}
        />
      ) : null}
    </View>
  );
}
