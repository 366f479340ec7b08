import type { ItemDaAgenda } from '@/core/data/agenda';
import { destinoDoLink } from '@/core/domain/link-targets';
import {
  ROTA_DA_AGENDA,
  ROTA_DA_DISPONIBILIDADE,
  ROTA_DA_PRESENCA,
  ROTA_DO_INICIO,
  ROTA_DO_KIDS,
  ROTA_DO_PERFIL,
  ROTA_DOS_MINISTERIOS,
} from '@/core/rotas';
import { corSegura } from '@/design/colors';
import { coresClaras, type PaletaDeCores } from '@/design/theme';

/** The paths of the members' web site that an event's link may hold, and the app's own screens. */
export const rotasDosLinksDoApp: ReadonlyMap<string, string> = new Map([
  ['/app', ROTA_DO_INICIO],
  ['/app/agenda', ROTA_DA_AGENDA],
  ['/app/programacao', ROTA_DA_AGENDA],
  ['/app/perfil', ROTA_DO_PERFIL],
  ['/app/checkin', ROTA_DO_KIDS],
  ['/app/presenca', ROTA_DA_PRESENCA],
  ['/app/ministerios', ROTA_DOS_MINISTERIOS],
  ['/app/ministerios/disponibilidade', ROTA_DA_DISPONIBILIDADE],
]);

type DestinoDoEvento = { tipo: 'app'; rota: string } | { tipo: 'externo'; url: string };

/** Whether the member may open a screen of the app, which a link names without knowing who reads it. */
export type PodeAbrir = (rota: string) => boolean;

/** What the link of an event opens; nothing when the app has no such screen for this member. */
export function destinoDoEvento(
  link: string | undefined,
  podeAbrir: PodeAbrir = () => true,
): DestinoDoEvento | undefined {
  const destino = destinoDoLink(link);
  if (destino?.tipo !== 'app') return destino;
  const [caminho = ''] = destino.caminho.split(/[?#]/, 1);
  const rota = rotasDosLinksDoApp.get(caminho.replace(/\/+$/, ''));
  return rota !== undefined && podeAbrir(rota) ? { tipo: 'app', rota } : undefined;
}

/** The web address that a text of an event holds; nothing for anything else. */
export function enderecoExterno(texto: string | undefined): string | undefined {
  const destino = destinoDoLink(texto);
  return destino?.tipo === 'externo' ? destino.url : undefined;
}

/** What tells the events apart at a glance: the ministry's own colour, a service, anything else. */
export function eventColor(
  { origem, tipo, ministerioCor }: Pick<ItemDaAgenda, 'origem' | 'tipo' | 'ministerioCor'>,
  cores: PaletaDeCores = coresClaras,
): string {
  if (origem === 'ministerio') return corSegura(ministerioCor, cores.primaria);
  return tipo && tipo !== 'culto' ? cores.agora : cores.dado;
}

/** In place of the hour, where the church hasn't set one. */
export const HORARIO_A_CONFIRMAR = 'Horário a confirmar';

export const avisoDeCancelamento = ({ tipo }: Pick<ItemDaAgenda, 'tipo'>): string =>
  `Este ${tipo === 'culto' ? 'culto' : 'evento'} foi cancelado.`;

/** One pictogram, also one that is put together of several characters. */
const EMOJI_NO_INICIO =
  /^\p{Extended_Pictographic}[\u{1f3fb}-\u{1f3ff}\ufe0f]*(\u200d\p{Extended_Pictographic}[\u{1f3fb}-\u{1f3ff}\ufe0f]*)*\s*/u;

/** "Você serve · Guitarra", for a role that may begin with an emoji. */
export function textoDeQuemServe(funcao: string): string {
  const papel = papelSemEmoji(funcao);
  return papel ? `Você serve · ${papel}` : 'Você serve';
}

/** Empty for a role that is nothing but an emoji. */
export const papelSemEmoji = (funcao: string): string => funcao.replace(EMOJI_NO_INICIO, '');
