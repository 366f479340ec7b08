import { isAmbiguousWriteError, isPassing } from '@/core/api/errors';
import { aplicarNaConversa } from '@/core/data/conversa/conversation-live';
import { mensagensOptions, paginaEm } from '@/core/data/conversa/conversation-reads';
import {
  apagarMensagem,
  enviarMensagem,
  fetchMensagens,
  limparConversa,
  type Mensagem,
} from '@/core/data/conversa/conversations';
import {
  instanteDe,
  LIMITE_DA_PAGINA,
  ordem,
  ultimaConfirmada,
} from '@/core/data/conversa/mensagens';
import {
  guardarNaoEnviada,
  type LugarDaConversa,
  type NaoEnviada,
  naoEnviada,
  naoEnviadasEm,
  reconhecerNaoEnviadas,
} from '@/core/data/conversa/nao-enviadas';
import { readNow } from '@/core/data/data-cache';
import { gravarConferindo } from '@/core/data/escrita';
import { louvorKeys } from '@/core/data/louvor-keys';
import { instantOf } from '@/core/domain/church-time';
import { novoIdCliente } from '@/core/domain/id-cliente';
import type { MemberResources } from '@/session/member-watcher';

/** A channel, and what the member reads and writes it with. */
export type Conversa = MemberResources & Omit<LugarDaConversa, 'scope'>;

const UM_DIA = 24 * 3_600_000;

/** The message as the church has it, if it has arrived. */
async function procurar(
  { api, scope, ministryId, canal }: Conversa,
  { idCliente, depoisDe }: NaoEnviada,
): Promise<Mensagem | undefined> {
  let antes: string | undefined;
  for (;;) {
    const lidas = await fetchMensagens(api, ministryId, canal, { antes, meuUserId: scope.userId });
    const achada = lidas.find((mensagem) => mensagem.idCliente === idCliente);
    const [primeira] = lidas.sort(ordem);
    const acabou = !primeira || lidas.length < LIMITE_DA_PAGINA;
    if (achada || acabou || instanteDe(primeira) <= instantOf(depoisDe)) return achada;
    antes = primeira.criadaEm;
  }
}

function receber(conversa: Conversa, mensagem: Mensagem) {
  const { cache, scope, ministryId, canal } = conversa;
  aplicarNaConversa(cache, scope, ministryId, { tipo: 'mensagem', canal, mensagem });
}

/** Ends when the church has it, or when it counts as not sent. Never rejects. */
async function enviar(conversa: Conversa, mensagem: NaoEnviada, jaTentada: boolean): Promise<void> {
  const { api, cache, scope, ministryId, canal } = conversa;
  const { idCliente, texto } = mensagem;
  const procurarEsta = () => procurar(conversa, mensagem);
  try {
    const chegada =
      (jaTentada && (await procurarEsta())) ||
      (await gravarConferindo(
        () => enviarMensagem(api, ministryId, canal, texto, idCliente, scope.userId),
        procurarEsta,
        { recusaVale: true },
      ));
    receber(conversa, { ...chegada, idCliente });
  } catch (erro) {
    // The church may have told of it meanwhile.
    const ainda = naoEnviadasEm(conversa).some((outra) => outra.idCliente === idCliente);
    if (ainda) guardarNaoEnviada(conversa, { ...mensagem, estado: 'falhou' });
    // Refused: the channel may have moved to the archive.
    if (!isAmbiguousWriteError(erro)) {
      const queryKey = louvorKeys.canais(scope, ministryId);
      cache.invalidateQueries({ queryKey, exact: true });
    }
  }
}

/** Writes a message. It shows at once, and goes on its way also when the screen closes. */
export function escrever(conversa: Conversa, texto: string): Promise<void> {
  const { cache, scope, canal } = conversa;
  const ultima = ultimaConfirmada(paginaEm(cache, conversa)?.mensagens ?? []);
  const agora = Date.now();
  const mensagem = naoEnviada(
    {
      canal,
      autorUserId: scope.userId,
      texto,
      criadaEm: new Date(agora).toISOString(),
      idCliente: novoIdCliente(),
      depoisDe: ultima?.criadaEm ?? new Date(agora - UM_DIA).toISOString(),
    },
    'enviando',
  );
  guardarNaoEnviada(conversa, mensagem);
  return enviar(conversa, mensagem, false);
}

/** Sends one again that wasn't sent, unless it has arrived after all. */
export async function tentarDeNovo(conversa: Conversa, { idCliente }: Mensagem): Promise<void> {
  const mensagem = naoEnviadasEm(conversa).find((outra) => outra.idCliente === idCliente);
  // A second tap finds it on its way.
  if (mensagem?.estado !== 'falhou') return;
  const aCaminho: NaoEnviada = { ...mensagem, estado: 'enviando' };
  guardarNaoEnviada(conversa, aCaminho);
  await enviar(conversa, aCaminho, true);
}

/** Gives up one that wasn't sent. If it has arrived after all, it stays: the others have read it. */
export async function descartar(conversa: Conversa, { idCliente }: Mensagem): Promise<void> {
  const mensagem = naoEnviadasEm(conversa).find((outra) => outra.idCliente === idCliente);
  // On its way once more since the member was asked.
  if (mensagem?.estado !== 'falhou') return;
  const chegada = await procurar(conversa, mensagem).catch((erro) => {
    if (isPassing(erro)) throw erro;
    // The channel isn't open to the member any more.
    return undefined;
  });
  if (chegada) receber(conversa, chegada);
  else reconhecerNaoEnviadas(conversa, [mensagem]);
}

const lerAgora = ({ api, cache, scope, ministryId, canal }: Conversa) =>
  readNow(cache, mensagensOptions(api, cache, scope, ministryId, canal));

/** Deletes a message for everybody. */
export async function apagar(conversa: Conversa, { id }: Mensagem): Promise<void> {
  const { api, cache, scope, ministryId, canal } = conversa;
  await gravarConferindo(
    () => apagarMensagem(api, ministryId, canal, id),
    async () => (await lerAgora(conversa)).mensagens.some((m) => m.id === id && m.apagada),
  );
  aplicarNaConversa(cache, scope, ministryId, { tipo: 'mensagem_apagada', canal, mensagemId: id });
}

/** Deletes all messages of a channel for everybody. */
export async function limpar(conversa: Conversa): Promise<void> {
  const { api, cache, ministryId, canal } = conversa;
  const lidas = paginaEm(cache, conversa)?.mensagens;
  const deAntes = lidas && new Set(lidas.map(({ id }) => id));
  await gravarConferindo(
    () => limparConversa(api, ministryId, canal),
    async () =>
      (await lerAgora(conversa)).mensagens.every(
        (mensagem) => mensagem.apagada || mensagem.sistema || deAntes?.has(mensagem.id) === false,
      ),
  );
  // It is done, also where it can't be read back just now.
  await lerAgora(conversa).catch(() => {});
}
