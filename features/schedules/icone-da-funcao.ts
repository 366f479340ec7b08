/*
 * Turns the free text of a role into an icon and its name. acharFuncao strips the text of accents
 * and capitals and takes the first entry of FUNCOES whose pattern matches, or else QUALQUER. Both
 * exported functions go through it, so name and component stay a pair.
 */
import type { LucideIcon } from 'lucide-react-native';
import {
  Baby,
  Camera,
  Car,
  Clapperboard,
  Coffee,
  DoorOpen,
  Drum,
  Guitar,
  HandHeart,
  Headphones,
  KeyboardMusic,
  Lightbulb,
  Mic,
  MicVocal,
  MonitorPlay,
  Music,
  Piano,
  Projector,
  RadioTower,
  ShieldCheck,
  SlidersHorizontal,
  UserRound,
  Video,
} from '@/design/icons';

/**
 * Roles are free text. The first pattern found in one decides, so the order counts: "Ministro de
 * louvor" leads the singing before it is music.
 */
const FUNCOES = [
  ['MicVocal', MicVocal, /ministr|direcao|dirig|lider/],
  ['Mic', Mic, /back|vocal|\bvoz|cant(?!ina)|coral|soprano|contralto|tenor/],
  ['Guitar', Guitar, /violao|guitarr|baixo|ukulele|cavaco|bandolim/],
  ['Drum', Drum, /bateri|percuss|cajon|ritmo/],
  ['Piano', Piano, /piano/],
  ['KeyboardMusic', KeyboardMusic, /teclad|synth|sintet|orgao|keys/],
  ['SlidersHorizontal', SlidersHorizontal, /mesa|\bsom\b|audio|mixag|tecnic/],
  ['Headphones', Headphones, /retorno|in.?ear|fone/],
  ['Projector', Projector, /projec|slide|letra|telao|holyrics|propresenter/],
  ['Clapperboard', Clapperboard, /corte|switch|vmix|\bobs\b/],
  ['Radio', RadioTower, /transmiss|live|stream|youtube/],
  ['Video', Video, /camera|filmag|video/],
  ['Camera', Camera, /foto/],
  ['Lightbulb', Lightbulb, /ilumina|\bluz|luzes/],
  ['MonitorPlay', MonitorPlay, /\btela|monitor/],
  ['Baby', Baby, /kids|crianc|bercario|maternal|professor/],
  ['DoorOpen', DoorOpen, /recep|porta|acolh/],
  ['ShieldCheck', ShieldCheck, /seguran|apoio|ordem/],
  ['Car', Car, /estaciona|manobr/],
  ['Coffee', Coffee, /cafe|cantina|lanche|cozinha/],
  ['HandHeart', HandHeart, /intercess|oracao|diacon|aconselh/],
  ['Music', Music, /music|instrument|banda|louvor/],
] as const;

/**
 * Kept out of FUNCOES because it has no pattern: it is reached only when none there matches.
 */
const QUALQUER = ['UserRound', UserRound] as const;

/**
 * The literal names survive through "as const". They needn't equal the component's name: 'Radio'
 * stands for RadioTower.
 */
export type NomeDoIcone = (typeof FUNCOES)[number][0] | (typeof QUALQUER)[0];

function acharFuncao(funcao: string | null | undefined) {
  // NFD splits a letter from its accent and the replace drops the accent: "Órgão" becomes "orgao".
  // The patterns must therefore be written in lower case without accents.
  const texto = (funcao ?? '')
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .toLowerCase();
  // An empty text matches no pattern, so a missing role gets QUALQUER.
  return FUNCOES.find(([, , padrao]) => padrao.test(texto)) ?? QUALQUER;
}

export const nomeDoIconeDaFuncao = (funcao: string | null | undefined): NomeDoIcone =>
  acharFuncao(funcao)[0];

/** What stands for a role on cards and lists. */
export const iconeDaFuncao = (funcao: string | null | undefined): LucideIcon =>
  acharFuncao(funcao)[1];
