import type { LiderDoMinisterio } from '@/core/data/ministries';
import { PARTICULA, primeiroNome } from '@/design/kit/nomes';
import { textoDeEndereco } from '@/features/ministry-shell/cabecalho/cover-url';
import { abrirEndereco } from '@/platform/open-url';

const NUMERO = /^55[1-9]\d{9,10}$/;
const LINK = /^https:\/\/wa\.me\/55[1-9]\d{9,10}$/;

/** The link as the phone opens it, where it leads to a chat with a Brazilian number. */
function validateSafeWhatsAppUrl(valor: string | undefined): string | undefined {
  const texto = textoDeEndereco(valor, 100);
  if (!texto || !URL.canParse(texto)) return undefined;
  const { href } = new URL(texto);
  return LINK.test(href) ? href : undefined;
}

export type ContatoNoWhatsApp = { readonly digits: string; readonly url: string };

/** Reads a number as people write it; nothing for what can't be called from Brazil. */
export function normalizeLeaderWhatsApp(valor: string | undefined): ContatoNoWhatsApp | undefined {
  const texto = textoDeEndereco(valor, 30);
  if (!texto || !/^[\d\s().+-]+$/.test(texto)) return undefined;
  const numeros = texto.replace(/\D/g, '');
  if (texto.startsWith('+') && !numeros.startsWith('55')) return undefined;
  const digits = /^[1-9]\d{9,10}$/.test(numeros) ? `55${numeros}` : numeros;
  return NUMERO.test(digits) ? { digits, url: `https://wa.me/${digits}` } : undefined;
}

export const MINISTRY_LEADER_AVATAR_COLORS = [
  '#106fb1',
  '#b0579c',
  '#2f8a73',
  '#cc7a26',
  '#7a5ccc',
  '#3b82c4',
] as const;

export type MinistryLeader = {
  readonly userId: string;
  readonly fullName: string;
  readonly firstName: string;
  readonly initials: string;
  readonly avatarColor: string;
  readonly whatsappDigits?: string;
  readonly whatsappUrl?: string;
  readonly hasWhatsapp: boolean;
  readonly contactAccessibilityLabel: string;
};

/** Always two letters where the name has them, also of a single name. */
export function leaderInitials(nome: string | undefined): string {
  const palavras = (nome ?? '').split(/\s+/).filter(Boolean);
  const nomes = palavras.filter((palavra) => !PARTICULA.test(palavra));
  const letras = (palavra: string | undefined, quantas: number) =>
    Array.from(palavra ?? '')
      .slice(0, quantas)
      .join('');
  const sigla =
    palavras.length < 2 || nomes.length === 1
      ? letras(nomes[0] ?? palavras[0], 2)
      : letras(nomes[0] ?? palavras[0], 1) + letras(nomes.at(-1), 1);
  return sigla.toLocaleUpperCase('pt-BR') || '?';
}

/** The leaders that have a name, each once. */
export function normalizeMinistryLeaders(
  lideranca: readonly LiderDoMinisterio[],
): MinistryLeader[] {
  const porChave = new Map<string, MinistryLeader>();
  for (const lider of lideranca) {
    const fullName = lider.nome.trim().replace(/\s+/g, ' ');
    const userId = lider.userId.trim() || `name:${fullName.toLowerCase()}`;
    if (!fullName || porChave.has(userId)) continue;
    const contato = normalizeLeaderWhatsApp(lider.whatsapp);
    const lugar = (porChave.size + 2) % MINISTRY_LEADER_AVATAR_COLORS.length;
    porChave.set(userId, {
      userId,
      fullName,
      firstName: primeiroNome(fullName),
      initials: leaderInitials(fullName),
      avatarColor: MINISTRY_LEADER_AVATAR_COLORS[lugar] ?? MINISTRY_LEADER_AVATAR_COLORS[0],
      whatsappDigits: contato?.digits,
      whatsappUrl: contato?.url,
      hasWhatsapp: contato !== undefined,
      contactAccessibilityLabel: contato
        ? `Conversar com ${fullName} no WhatsApp`
        : `${fullName}, sem WhatsApp cadastrado`,
    });
  }
  return [...porChave.values()];
}

export type LeaderWhatsAppOpenResult =
  | { readonly ok: true; readonly url: string }
  | { readonly ok: false; readonly errorMessage: string };

export async function openLeaderWhatsApp(
  leader: Pick<MinistryLeader, 'hasWhatsapp' | 'whatsappUrl'>,
  abrir: (url: string) => Promise<boolean> = abrirEndereco,
): Promise<LeaderWhatsAppOpenResult> {
  const falha = (errorMessage: string) => ({ ok: false, errorMessage }) as const;
  if (!leader.hasWhatsapp) return falha('Este líder não possui WhatsApp cadastrado.');
  const url = validateSafeWhatsAppUrl(leader.whatsappUrl);
  if (!url) return falha('O link de contato do WhatsApp é inválido.');
  return (await abrir(url))
    ? { ok: true, url }
    : falha('Não foi possível abrir o WhatsApp para este contato.');
}
