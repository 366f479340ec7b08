/*
 * Lists a ministry's conversations in a tab, with a way to the archived ones, and counts the
 * unread ones for the tab. The ministryTab entry at the end hands over the screen, its first
 * reading and the counter. Lida stands between the reading and the cards, so the channels are only
 * put in order and drawn once they are there.
 */
import { router } from 'expo-router';
import { useLayoutEffect } from 'react';
import { Text } from 'react-native';
import { canaisOptions } from '@/core/data/conversa/conversation-reads';
import { rotaDasConversasArquivadas } from '@/core/rotas';
import { Lida } from '@/design/feedback/Lida';
import { Archive } from '@/design/icons';
import { Cartao } from '@/design/kit/Cartao';
import { LinhaDeNavegacao } from '@/design/kit/LinhaDeNavegacao';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import { CartaoDosCanais } from '@/features/communication/conversa/CartaoDosCanais';
import { emOrdem } from '@/features/communication/conversa/linhas';
import { useNaoLidas } from '@/features/communication/unread';
import type {
  MinistryTabEntry,
  MinistryTabProbe,
  MinistryTabScreenProps,
} from '@/features/ministry-shell/context';
import { MINISTRY_TAB_LABELS } from '@/features/ministry-shell/tab-choice';
import { useLeitura } from '@/session/leitura';

/** The conversations of a ministry in which the member takes part. */
function MinistryConversaScreen({ ministry }: MinistryTabScreenProps) {
  const textos = useTextos();
  const cores = useCores();
  const leitura = useLeitura(({ api, scope }) => canaisOptions(api, scope, ministry.id));
  return (
    <Lida
      leitura={leitura}
      carregando="Carregando conversas…"
      falha="Não foi possível carregar as conversas. Verifique a conexão."
    >
      {(canais) => (
        <>
          <CartaoDosCanais ministerio={ministry} canais={emOrdem(canais)} />
          <Cartao>
            <LinhaDeNavegacao
              primeira
              inicio={<Archive size={20} color={cores.textoSecundario} />}
              titulo="Conversas arquivadas"
              rotuloAcessivel="Conversas arquivadas: as dos cultos que já passaram"
              onPress={() => router.navigate(rotaDasConversasArquivadas(ministry.id))}
            />
          </Cartao>
          <Text style={textos.textoSecundario}>
            A conversa de cada escala é só de quem foi escalado nela e da liderança. No dia seguinte
            ao culto, ela vai para as arquivadas.
          </Text>
        </>
      )}
    </Lida>
  );
}

/**
 * Draws nothing. It's a component so that it can call the hook, and it hands the number on through
 * onValue.
 */
const ContadorDaConversa: MinistryTabProbe<number> = ({ context, onValue }) => {
  // Counts that aren't there yet and a ministry without an entry both give 0.
  const naoLidas = useNaoLidas()?.porMinisterio[context.ministry.id] ?? 0;
  // Without a dependency list this runs after every render, so onValue can get the same number
  // again. React takes what it returns as the cleanup, so that has to be nothing or a function.
  useLayoutEffect(() => onValue(naoLidas));
  return null;
};

export const ministryTab: MinistryTabEntry = {
  id: 'conversa',
  label: MINISTRY_TAB_LABELS.conversa,
  ready: true,
  Screen: MinistryConversaScreen,
  // The same options as in the screen, so both ask for the same reading.
  primeiraLeitura: ({ api, scope, ministry }) => canaisOptions(api, scope, ministry.id),
  Contador: ContadorDaConversa,
};
