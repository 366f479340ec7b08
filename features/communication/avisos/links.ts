import { instantOf } from '@/core/domain/church-time';
import { type DestinoDoLink, destinoDoLink } from '@/core/domain/link-targets';
import { destinationRoute, internalDestination } from '@/session/app-links';

export type NoticeBodySegment =
  | { kind: 'text'; text: string }
  /** `text` as it was written. */
  | { kind: 'link'; text: string; destino: MobileNoticeDestination };

export type MobileNoticeDestination =
  { kind: 'internal'; route: string } | { kind: 'external'; url: string };

const CANDIDATO = /(^|[\s(])((?:https?:\/\/[^\s<>"']+)|(?:\/app[^\s<>"']*))/gi;

/** A path may not climb out of the members' part of the site. */
const noApp = (caminho: string): boolean =>
  /^\/app(?![^/?#])/.test(caminho) &&
  /^\/app(\/|$)/.test(new URL(caminho, 'https://app.invalid').pathname);

/** Where a link in a notice leads on the phone; nothing for what must stay text. */
export function destinoNoAviso(link: string): MobileNoticeDestination | undefined {
  const destino: DestinoDoLink | undefined = destinoDoLink(link);
  if (destino?.tipo === 'externo') {
    const { username, password } = new URL(destino.url);
    // "https://igreja.example@outro.example" passes for the church's site and opens the other one.
    return username || password ? undefined : { kind: 'external', url: destino.url };
  }
  if (!destino || !noApp(destino.caminho)) return undefined;
  const lugar = internalDestination(destino.caminho);
  return lugar ? { kind: 'internal', route: destinationRoute(lugar) } : undefined;
}

/** Without the full stop, the comma or the bracket that belong to the sentence around it. */
function semPontuacao(link: string): string {
  let corte = link;
  for (;;) {
    const ultimo = corte.at(-1) ?? '';
    const solto = ultimo === ')' && corte.split(')').length > corte.split('(').length;
    if (!solto && !/[.,;:!?"'\]]/.test(ultimo)) return corte;
    corte = corte.slice(0, -1);
  }
}

/** A notice's text, with the links in it. */
export function parseNoticeBodySegments(corpo: string): NoticeBodySegment[] {
  const partes: NoticeBodySegment[] = [];
  const escrever = (text: string) => {
    const ultima = partes.at(-1);
    if (ultima?.kind === 'text') ultima.text += text;
    else if (text) partes.push({ kind: 'text', text });
  };
  let lido = 0;
  for (const { index, 1: antes = '', 2: candidato = '' } of corpo.matchAll(CANDIDATO)) {
    const inicio = index + antes.length;
    const link = semPontuacao(candidato);
    const destino = destinoNoAviso(link);
    if (!destino) continue;
    escrever(corpo.slice(lido, inicio));
    partes.push({ kind: 'link', text: link, destino });
    lido = inicio + link.length;
  }
  escrever(corpo.slice(lido));
  return partes;
}

/** "hoje", "ontem", "há 3 dias", by the hours gone by; nothing for what is no instant. */
export function formatNoticeRelativeAge(criadoEm: string, agora: number = Date.now()): string {
  const instante = instantOf(criadoEm);
  if (!instante) return '';
  const dias = Math.floor((agora - instante) / 86_400_000);
  if (dias <= 0) return 'hoje';
  return dias === 1 ? 'ontem' : `há ${dias} dias`;
}
