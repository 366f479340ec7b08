import { useIsFocused } from 'expo-router/react-navigation';
import {
  useContext,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';
import { mensagensOptions, mudarPagina, paginaEm } from '@/core/data/conversa/conversation-reads';
import { fetchMensagens, type Mensagem } from '@/core/data/conversa/conversations';
import {
  acrescentarAntigas,
  LIMITE_DA_PAGINA,
  mesclarMensagens,
  type PaginaDaConversa,
  primeiraConfirmada,
  ultimaConfirmada,
} from '@/core/data/conversa/mensagens';
import { assinarNaoEnviadas, naoEnviadasEm } from '@/core/data/conversa/nao-enviadas';
import { abrirCanal, porEmCima } from '@/core/data/conversa/open-channel';
import { diaDe } from '@/features/communication/conversa/dias';
import type { Conversa } from '@/features/communication/conversa/escrever';
import { marcarLida } from '@/features/communication/conversa/marcar-lida';
import { appActivity, onAppActivity } from '@/platform/app-activity';
import { useLeitura } from '@/session/leitura';
import { MemberResourcesContext } from '@/session/member-resources';

const SEM_MENSAGENS: readonly Mensagem[] = [];

/** Whether the member can see the channel: nothing lies over its screen, and the app is in use. */
function useAVistaDoMembro(ministryId: string, canal: string): boolean {
  const emCima = useIsFocused();
  useEffect(() => (emCima ? porEmCima(ministryId, canal) : undefined), [emCima, ministryId, canal]);
  return useSyncExternalStore(onAppActivity, appActivity) === 'active' && emCima;
}

const ESPERA_PARA_MARCAR_MS = 400;

/** Marks a channel as read while the member has it before the eyes; once for a burst of messages. */
function useMarcarLida(
  conversa: Conversa | undefined,
  ultima: Mensagem | undefined,
  aVista: boolean,
) {
  const marcada = useRef<string>(undefined);
  const marcar = useEffectEvent(() => {
    if (!conversa || !ultima || marcada.current === ultima.id) return;
    const { id } = ultima;
    marcada.current = id;
    marcarLida(conversa, ultima).catch(() => {
      // The next message, or coming back, tries again.
      if (marcada.current === id) marcada.current = undefined;
    });
  });
  const qual = conversa && ultima && [conversa.ministryId, conversa.canal, ultima.id].join(' ');
  useEffect(() => {
    if (!aVista || !qual) return;
    const espera = setTimeout(() => marcar(), ESPERA_PARA_MARCAR_MS);
    return () => clearTimeout(espera);
  }, [aVista, qual]);
}

export async function lerAntigas(conversa: Conversa): Promise<void> {
  const { api, cache, scope, ministryId, canal } = conversa;
  const noComeco = paginaEm(cache, conversa);
  const primeira = primeiraConfirmada(noComeco?.mensagens ?? SEM_MENSAGENS);
  if (!primeira) return;
  const antigas = await fetchMensagens(api, ministryId, canal, {
    antes: primeira.criadaEm,
    limite: LIMITE_DA_PAGINA,
    meuUserId: scope.userId,
  });
  // They may still carry a text that has been deleted meanwhile.
  if (paginaEm(cache, conversa)?.exclusoes !== noComeco?.exclusoes) return lerAntigas(conversa);
  mudarPagina(cache, conversa, (pagina) =>
    // Read anew meanwhile, it may begin elsewhere.
    primeiraConfirmada(pagina.mensagens)?.id === primeira.id
      ? acrescentarAntigas(pagina, antigas)
      : pagina,
  );
}

/** Enough for a first picture, and few enough that the next reading reaches past them. */
const GUARDADAS = 25;

/** Whoever comes back begins at the newest one again, and waits for none of the others. */
const soAsUltimas = (pagina: PaginaDaConversa): PaginaDaConversa =>
  pagina.mensagens.length > GUARDADAS
    ? { mensagens: pagina.mensagens.slice(-GUARDADAS), temMais: true }
    : pagina;

/** The messages of a channel that stands on the screen. */
export function useConversa(ministryId: string, canal: string) {
  const resources = useContext(MemberResourcesContext);
  const membro = resources?.scope.access === 'member' ? resources : undefined;
  const conversa = membro && { ...membro, ministryId, canal };
  const leitura = useLeitura(({ api, cache, scope }) =>
    mensagensOptions(api, cache, scope, ministryId, canal),
  );
  const naoEnviadas = useSyncExternalStore(assinarNaoEnviadas, () =>
    conversa ? naoEnviadasEm(conversa) : SEM_MENSAGENS,
  );
  const aVista = useAVistaDoMembro(ministryId, canal);
  const [lendo, setLendo] = useState<string>();

  const lerDeNovo = useEffectEvent(() => {
    leitura?.refetch({ cancelRefetch: false });
  });
  useEffect(() => {
    if (!aVista) return;
    // Also right after another reading: a notification may have led here.
    lerDeNovo();
    return abrirCanal(ministryId, canal);
  }, [aVista, ministryId, canal]);
  useEffect(() => {
    if (membro)
      return () => mudarPagina(membro.cache, { ...membro, ministryId, canal }, soAsUltimas);
  }, [membro, ministryId, canal]);

  const pagina = leitura?.data;
  const confirmadas = pagina?.mensagens ?? SEM_MENSAGENS;
  useMarcarLida(conversa, ultimaConfirmada(confirmadas), aVista);

  return {
    conversa,
    /** Those that weren't sent stand last. */
    mensagens: naoEnviadas.length > 0 ? mesclarMensagens(confirmadas, naoEnviadas) : confirmadas,
    lida: pagina !== undefined,
    falhou: leitura?.isError === true,
    reler: () => leitura?.refetch(),
    temMais: pagina?.temMais === true,
    lendoAntigas: lendo === canal,
    lerAntigas: () => {
      if (!conversa || !pagina?.temMais || lendo === canal) return;
      setLendo(canal);
      lerAntigas(conversa)
        // The member scrolls on, and it is tried again.
        .catch(() => {})
        .then(() => setLendo(undefined));
    },
  };
}

export type LeituraDaConversa = ReturnType<typeof useConversa>;

function cadaMinuto(verOdia: () => void): () => void {
  const relogio = setInterval(verOdia, 60_000);
  const parar = onAppActivity(verOdia);
  return () => {
    clearInterval(relogio);
    parar();
  };
}

/** The day by the conversations' clock, also past a midnight with one of them open. */
export const useHojeNaConversa = (): string =>
  useSyncExternalStore(cadaMinuto, () => diaDe(Date.now()));
