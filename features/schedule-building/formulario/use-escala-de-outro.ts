import { useEffect, useEffectEvent, useRef } from 'react';
import { perguntar } from '@/platform/alerts';

const PERGUNTA = {
  titulo: 'Este culto já ganhou uma escala',
  mensagem:
    'Outra pessoa da liderança criou agora há pouco. Se você continuar aqui, o que fez se junta à escala dela quando salvar. Se abrir a dela, o que fez aqui se perde.',
  confirmar: 'Abrir a dela',
  cancelar: 'Continuar aqui',
  destrutivo: true,
};

type FormularioAberto = {
  /** While a save runs: the schedule may be its own. */
  ocupado: boolean;
  /** Whether it is the one that this form has made, or may have. */
  minha: () => boolean;
  mudou: () => boolean;
  abrir: (escalaId: string) => void;
};

/**
 * For the form of a service's new schedule: `escalaId` is the one that the service has got meanwhile, from
 * another leader. An untouched form gives way to it; whoever has begun decides.
 */
export function useEscalaDeOutro(
  escalaId: string | undefined,
  { ocupado, minha, mudou, abrir }: FormularioAberto,
) {
  const perguntada = useRef<string>(undefined);
  const saber = useEffectEvent(async (deOutro: string) => {
    if (minha() || perguntada.current === deOutro) return;
    perguntada.current = deOutro;
    if (!mudou() || (await perguntar(PERGUNTA))) abrir(deOutro);
  });
  useEffect(() => {
    if (escalaId && !ocupado) saber(escalaId);
  }, [escalaId, ocupado]);
}
