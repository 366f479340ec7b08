import { type Href, router, useNavigation } from 'expo-router';
import { useIsFocused, usePreventRemove } from 'expo-router/react-navigation';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { ROTA_DOS_MINISTERIOS } from '@/core/rotas';
import { voltar } from '@/design/abrir-rota';
import { type Pergunta, perguntar } from '@/platform/alerts';

/**
 * Holds every way out of a form that would lose something. `oQuePerde` gives the question to ask first,
 * and nothing where there is nothing to lose. The form leaves by the function that this returns: to
 * another screen in its place, or back.
 */
export function useGuardaDaSaida(oQuePerde: () => Pergunta | undefined): (para?: Href) => void {
  const navegacao = useNavigation();
  const naFrente = useIsFocused();
  const [saida, setSaida] = useState<{ para?: Href }>();
  const perguntando = useRef<Promise<boolean>>(undefined);
  const foiEmbora = useRef(false);

  usePreventRemove(!saida, async ({ data }) => {
    const pergunta = oQuePerde();
    if (pergunta) {
      perguntando.current = perguntar(pergunta);
      if (!(await perguntando.current)) return;
    }
    foiEmbora.current = true;
    navegacao.dispatch(data.action);
  });

  const sair = useEffectEvent(async () => {
    // The save may end while the member is being asked whether to drop it.
    await perguntando.current;
    if (foiEmbora.current) return;
    foiEmbora.current = true;
    if (saida?.para) router.replace(saida.para);
    else voltar(ROTA_DOS_MINISTERIOS);
  });
  const podeSair = saida !== undefined && naFrente;
  useEffect(() => {
    if (podeSair) sair();
  }, [podeSair]);

  return (para) => setSaida({ para });
}
