import type { Canal, Mensagem, NaoLidas } from '@/core/data/conversa/conversations';
import { marcarConversaLida } from '@/core/data/conversa/conversations';
import { linhaDoCanal, zerarCanalNasNaoLidas } from '@/core/data/conversa/eventos-da-conversa';
import { instanteDe } from '@/core/data/conversa/mensagens';
import { estaAberto } from '@/core/data/conversa/open-channel';
import { amend, readOnceMore } from '@/core/data/data-cache';
import { louvorKeys } from '@/core/data/louvor-keys';
import type { Conversa } from '@/features/communication/conversa/escrever';

/** Tells the church that the member has read a channel up to a message. The counts fall at once. */
export async function marcarLida(
  { api, cache, scope, ministryId, canal }: Conversa,
  mensagem: Mensagem,
): Promise<void> {
  const chaveDosCanais = louvorKeys.canais(scope, ministryId);
  const naoLidas = louvorKeys.naoLidas(scope);
  const linha = linhaDoCanal(cache.getQueryData<Canal[]>(chaveDosCanais), canal);
  const conjunta = linha?.conjunta?.canal === canal ? linha.conjunta : undefined;
  const { naoLidas: quantas = 0, ultima } = conjunta ?? linha ?? {};
  // The phone may still show the conversation from before the newest ones, which nobody has read.
  const faltam = ultima !== undefined && instanteDe(ultima) > instanteDe(mensagem);
  if (linha && quantas > 0 && !faltam) {
    const lida = conjunta
      ? { ...linha, conjunta: { ...conjunta, naoLidas: 0 } }
      : { ...linha, naoLidas: 0 };
    amend<Canal[]>(cache, chaveDosCanais, (canais) => canais.map((c) => (c === linha ? lida : c)));
    amend<NaoLidas>(cache, naoLidas, (totais) =>
      zerarCanalNasNaoLidas(totais, ministryId, quantas),
    );
  }
  // What the church is counting just now it may have counted before.
  const lendo = (queryKey: readonly unknown[]) => cache.isFetching({ queryKey, exact: true }) > 0;
  const contando = !linha || faltam || lendo(chaveDosCanais);
  const somando = lendo(naoLidas);
  await marcarConversaLida(api, ministryId, canal, mensagem.criadaEm);
  // Whoever has gone back meanwhile has read there what the church counted without it.
  const saiu = !estaAberto(ministryId, canal);
  if (contando || saiu) readOnceMore(cache, chaveDosCanais, true);
  // In the archive, perhaps, which shows its counts too.
  if (!linha) readOnceMore(cache, louvorKeys.arquivadas(scope, ministryId));
  // The service's other ministries count their joint conversation too.
  if (contando || somando || conjunta || saiu) readOnceMore(cache, naoLidas);
  // The schedules' cards and the service's page: who is still here reads them on the way back.
  const resumos = louvorKeys.resumos(scope, ministryId);
  if (saiu) {
    readOnceMore(cache, resumos);
    readOnceMore(cache, louvorKeys.cultos(scope, ministryId));
  } else cache.invalidateQueries({ queryKey: resumos, refetchType: 'none' });
}
