/** A semitone is 0 to 11, counted from C. */
const SUSTENIDOS = ['C', 'C#', 'D', 'D#', 'E', 'F', 'F#', 'G', 'G#', 'A', 'A#', 'B'];
const BEMOIS = ['C', 'Db', 'D', 'Eb', 'E', 'F', 'Gb', 'G', 'Ab', 'A', 'Bb', 'B'];

/** The keys that pickers offer, by semitone. */
export const TONS_MAIORES: readonly string[] = [
  'C',
  'C#',
  'D',
  'Eb',
  'E',
  'F',
  'F#',
  'G',
  'Ab',
  'A',
  'Bb',
  'B',
];
export const TONS_MENORES: readonly string[] = [
  'Cm',
  'C#m',
  'Dm',
  'Ebm',
  'Em',
  'Fm',
  'F#m',
  'Gm',
  'G#m',
  'Am',
  'Bbm',
  'Bm',
];
export const TODOS_OS_TONS: readonly string[] = [...TONS_MAIORES, ...TONS_MENORES];

const SEMITOM_DA_LETRA: ReadonlyMap<string, number> = new Map([
  ['C', 0],
  ['D', 2],
  ['E', 4],
  ['F', 5],
  ['G', 7],
  ['A', 9],
  ['B', 11],
]);

const NOME_DA_NOTA: ReadonlyMap<string, string> = new Map([
  ['C', 'Dó'],
  ['C#', 'Dó sustenido'],
  ['Db', 'Ré bemol'],
  ['D', 'Ré'],
  ['D#', 'Ré sustenido'],
  ['Eb', 'Mi bemol'],
  ['E', 'Mi'],
  ['F', 'Fá'],
  ['F#', 'Fá sustenido'],
  ['Gb', 'Sol bemol'],
  ['G', 'Sol'],
  ['G#', 'Sol sustenido'],
  ['Ab', 'Lá bemol'],
  ['A', 'Lá'],
  ['A#', 'Lá sustenido'],
  ['Bb', 'Si bemol'],
  ['B', 'Si'],
]);

export type TomAnalisado = {
  /** Letter and sign as written: "C#", "Db". */
  tonica: string;
  semitom: number;
  menor: boolean;
  bemol: boolean;
};

type Texto = string | null | undefined;

const naOitava = (semitons: number) => ((semitons % 12) + 12) % 12;

/** Reads a key as people type it: "G", "c#m", "A♭ min", "Bb/D" (the bass does not count). */
export function analisarTom(texto: Texto): TomAnalisado | null {
  const [semBaixo = ''] = (texto ?? '').split('/');
  const partes = /^([A-Ga-g])([#b♯♭]?)(m|min|-)?$/.exec(semBaixo.replace(/\s/g, ''));
  const letra = partes?.[1]?.toUpperCase() ?? '';
  const natural = SEMITOM_DA_LETRA.get(letra);
  if (!partes || natural === undefined) return null;
  const sustenido = partes[2] === '#' || partes[2] === '♯';
  const bemol = partes[2] === 'b' || partes[2] === '♭';
  const menor = partes[3] !== undefined;
  return {
    tonica: `${letra}${sustenido ? '#' : ''}${bemol ? 'b' : ''}`,
    semitom: naOitava(natural + Number(sustenido) - Number(bemol)),
    menor,
    bemol: bemol || (letra === 'F' && !sustenido && !menor),
  };
}

/** The pad of a key, 0 to 11: a minor one has that of its tonic. */
export const indiceDoTom = (texto: Texto): number | undefined => analisarTom(texto)?.semitom;

const textoDoTom = ({ tonica, menor }: TomAnalisado) => `${tonica}${menor ? 'm' : ''}`;

/** "Mi bemol" for "Eb" */
export const notaPorExtenso = (nota: string): string => NOME_DA_NOTA.get(nota) ?? nota;

const nomeDoTomAnalisado = ({ tonica, menor }: TomAnalisado) =>
  `${notaPorExtenso(tonica)} ${menor ? 'menor' : 'Maior'}`;

export function normalizarTom(texto: Texto): string | undefined {
  const tom = analisarTom(texto);
  return tom ? textoDoTom(tom) : undefined;
}

/** "Ré bemol Maior", "Lá menor" */
export function nomeDoTom(texto: Texto): string | undefined {
  const tom = analisarTom(texto);
  return tom ? nomeDoTomAnalisado(tom) : undefined;
}

/** C# and Db are the same key; a major key and its relative are not. */
export function mesmoTom(a: Texto, b: Texto): boolean {
  const tomA = analisarTom(a);
  const tomB = analisarTom(b);
  return !!tomA && !!tomB && tomA.semitom === tomB.semitom && tomA.menor === tomB.menor;
}

/** Is a song played in another key than its own? Without both, nobody knows. */
export function tomMudou(tom: Texto, original: Texto): boolean {
  const [agora, antes] = [tom?.trim(), original?.trim()];
  // A key that only people can read ("tom da Ana") is the same as itself all the same.
  return !!agora && !!antes && agora !== antes && !mesmoTom(agora, antes);
}

/** Semitones upwards, 0 to 11. */
export function distanciaEntreTons(de: Texto, para: Texto): number | undefined {
  const origem = analisarTom(de);
  const destino = analisarTom(para);
  return origem && destino ? naOitava(destino.semitom - origem.semitom) : undefined;
}

/** Always in the spelling of the key lists, also for a move by nothing. */
export function transporTom(texto: Texto, semitons: number): string | undefined {
  const tom = analisarTom(texto);
  if (!tom) return undefined;
  return (tom.menor ? TONS_MENORES : TONS_MAIORES)[naOitava(tom.semitom + semitons)];
}

/** Tonic, subdominant, dominant. */
export type FuncaoHarmonica = 'T' | 'SD' | 'D';
export type AcordeDoCampo = {
  grau: string;
  acorde: string;
  notas: string[];
  funcao: FuncaoHarmonica;
};
export type CampoHarmonico = {
  tom: string;
  nome: string;
  relativa: string;
  triades: AcordeDoCampo[];
  tetrades: AcordeDoCampo[];
};

type Grau = {
  grau: string;
  funcao: FuncaoHarmonica;
  /** Semitones from the tonic to root, third, fifth and seventh. */
  notas: [number, number, number, number];
  triade: string;
  tetrade: string;
};

const GRAUS_DO_MAIOR: readonly Grau[] = [
  { grau: 'I', funcao: 'T', notas: [0, 4, 7, 11], triade: '', tetrade: '7M' },
  { grau: 'ii', funcao: 'SD', notas: [2, 5, 9, 12], triade: 'm', tetrade: 'm7' },
  { grau: 'iii', funcao: 'T', notas: [4, 7, 11, 14], triade: 'm', tetrade: 'm7' },
  { grau: 'IV', funcao: 'SD', notas: [5, 9, 12, 16], triade: '', tetrade: '7M' },
  { grau: 'V', funcao: 'D', notas: [7, 11, 14, 17], triade: '', tetrade: '7' },
  { grau: 'vi', funcao: 'T', notas: [9, 12, 16, 19], triade: 'm', tetrade: 'm7' },
  { grau: 'vii°', funcao: 'D', notas: [11, 14, 17, 21], triade: '°', tetrade: 'm7(b5)' },
];

/** The natural minor scale. */
const GRAUS_DO_MENOR: readonly Grau[] = [
  { grau: 'i', funcao: 'T', notas: [0, 3, 7, 10], triade: 'm', tetrade: 'm7' },
  { grau: 'ii°', funcao: 'SD', notas: [2, 5, 8, 12], triade: '°', tetrade: 'm7(b5)' },
  { grau: 'III', funcao: 'T', notas: [3, 7, 10, 14], triade: '', tetrade: '7M' },
  { grau: 'iv', funcao: 'SD', notas: [5, 8, 12, 15], triade: 'm', tetrade: 'm7' },
  { grau: 'v', funcao: 'D', notas: [7, 10, 14, 17], triade: 'm', tetrade: 'm7' },
  { grau: 'VI', funcao: 'SD', notas: [8, 12, 15, 19], triade: '', tetrade: '7M' },
  { grau: 'VII', funcao: 'D', notas: [10, 14, 17, 20], triade: '', tetrade: '7' },
];

const TONS_SEM_SINAL_COM_BEMOIS = ['F', 'Dm', 'Gm', 'Cm', 'Fm'];

/** The chords of a key. One list spells the whole field: the third degree of C# is "Fm". */
export function campoHarmonico(texto: Texto): CampoHarmonico | null {
  const tom = analisarTom(texto);
  if (!tom) return null;
  const escrito = textoDoTom(tom);
  const comBemois = tom.tonica.includes('b') || TONS_SEM_SINAL_COM_BEMOIS.includes(escrito);
  const nota = (intervalo: number) =>
    (comBemois ? BEMOIS : SUSTENIDOS)[naOitava(tom.semitom + intervalo)] ?? '';

  const acordes = (tipo: 'triade' | 'tetrade'): AcordeDoCampo[] =>
    (tom.menor ? GRAUS_DO_MENOR : GRAUS_DO_MAIOR).map((grau) => ({
      grau: grau.grau,
      acorde: `${nota(grau.notas[0])}${grau[tipo]}`,
      notas: grau.notas.slice(0, tipo === 'triade' ? 3 : 4).map(nota),
      funcao: grau.funcao,
    }));

  return {
    tom: escrito,
    nome: nomeDoTomAnalisado(tom),
    relativa: tom.menor ? nota(3) : `${nota(9)}m`,
    triades: acordes('triade'),
    tetrades: acordes('tetrade'),
  };
}

/** Seconds as "3:05" or "1:02:03"; nothing for no duration. */
export function formatarDuracao(segundos: number | null | undefined): string | undefined {
  if (!segundos || segundos < 0) return undefined;
  const doisDigitos = (numero: number) => String(Math.floor(numero)).padStart(2, '0');
  const horas = Math.floor(segundos / 3600);
  const minutos = Math.floor((segundos % 3600) / 60);
  const resto = doisDigitos(segundos % 60);
  return horas ? `${horas}:${doisDigitos(minutos)}:${resto}` : `${minutos}:${resto}`;
}

/** "4:30", "62:05": as people type the length of a song. */
export function minutosESegundos(segundos: number): string {
  const total = Math.round(segundos);
  return `${Math.floor(total / 60)}:${String(total % 60).padStart(2, '0')}`;
}

/** Reads "3:30" and "1:02:03" as typed; a missing part counts as 0 and none has an upper bound. */
export function segundosDaDuracao(texto: Texto): number | undefined {
  const partes = (texto ?? '').trim().split(':').map(Number);
  if (partes.length < 2 || partes.length > 3) return undefined;
  if (!partes.every((parte) => Number.isFinite(parte) && parte >= 0)) return undefined;
  const total = partes.reduce((soma, parte) => soma * 60 + parte, 0);
  return total === 0 ? undefined : Math.round(total);
}
