import type { ItemDaAgenda } from '@/core/data/agenda';
import { destinoDoLink } from '@/core/domain/link-targets';
import { type CorRecebida, corSegura } from '@/design/colors';
import type { PaletaDeCores } from '@/design/theme';

/** The paths of the members' web site that an event's link may hold, and the app's own screens. */
export const rotasDosLinksDoApp: ReadonlyMap<string, string> = new Map([
  ['/app', '/(member)/(tabs)'],
  ['/app/agenda', '/(member)/(tabs)/agenda'],
  ['/app/programacao', '/(member)/(tabs)/agenda'],
  ['/app/perfil', '/(member)/(tabs)/profile'],
  ['/app/checkin', '/(member)/(tabs)/check-in'],
  ['/app/presenca', '/(member)/presence'],
  ['/app/ministerios', '/(member)/(tabs)/ministries'],
  ['/app/ministerios/disponibilidade', '/(member)/ministries/availability'],
]);

export type DestinoDoEvento = { tipo: 'app'; rota: string } | { tipo: 'externo'; url: string };

/** What the link of an event opens; nothing when the app has no screen for it. */
export function destinoDoEvento(link: string | undefined): DestinoDoEvento | undefined {
  const destino = destinoDoLink(link);
  if (destino?.tipo !== 'app') return destino;
  const [caminho = ''] = destino.caminho.split(/[?#]/, 1);
  const rota = rotasDosLinksDoApp.get(caminho.replace(/\/+$/, ''));
  return rota === undefined ? undefined : { tipo: 'app', rota };
}

/** The web address that a text of an event holds; nothing for anything else. */
export function enderecoExterno(texto: string | undefined): string | undefined {
  const destino = destinoDoLink(texto);
  return destino?.tipo === 'externo' ? destino.url : undefined;
}

/** What tells the events apart at a glance: the ministry's own colour, a service, anything else. */
export function corDoEvento(
  { origem, tipo }: Pick<ItemDaAgenda, 'origem' | 'tipo'>,
  corDoMinisterio: CorRecebida,
  cores: PaletaDeCores,
): string {
  if (origem === 'ministerio') return corSegura(corDoMinisterio, cores.primaria);
  return tipo && tipo !== 'culto' ? cores.agora : cores.dado;
}

export const avisoDeCancelamento = ({ tipo }: Pick<ItemDaAgenda, 'tipo'>): string =>
  `Este ${tipo === 'culto' ? 'culto' : 'evento'} foi cancelado.`;

/** One pictogram, also one that is put together of several characters. */
const EMOJI_NO_INICIO =
  /^\p{Extended_Pictographic}[\u{1f3fb}-\u{1f3ff}\ufe0f]*(\u200d\p{Extended_Pictographic}[\u{1f3fb}-\u{1f3ff}\ufe0f]*)*\s*/u;

/** "Você serve · Guitarra", for a role that may begin with an emoji. */
export function textoDeQuemServe(funcao: string): string {
  const papel = funcao.replace(EMOJI_NO_INICIO, '');
  return papel ? `Você serve · ${papel}` : 'Você serve';
}
