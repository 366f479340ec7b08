import { naoLidasOptions } from '@/core/data/conversa/conversation-reads';
import type { NaoLidas } from '@/core/data/conversa/conversations';
import { useLeitura } from '@/session/leitura';

/** How many messages the member has not read; nothing while they aren't known or not wanted. */
export const useNaoLidas = (ligado = true): NaoLidas | undefined =>
  useLeitura(ligado && (({ api, scope }) => naoLidasOptions(api, scope)))?.data;
