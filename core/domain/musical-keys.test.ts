/*
 * Covers reading keys as people type them, comparing and transposing them, building their chord
 * fields, and turning song lengths into text and back. Most tables pair good input with text that
 * can't be read, for which the functions give undefined. Spelling matters throughout: C# and Db
 * are one key but two texts.
 */
import {
  analisarTom,
  campoHarmonico,
  distanciaEntreTons,
  formatarDuracao,
  indiceDoTom,
  mesmoTom,
  nomeDoTom,
  normalizarTom,
  segundosDaDuracao,
  tomMudou,
  transporTom,
} from '@/core/domain/musical-keys';

// Only a small "m" means minor, so "CM" isn't read. "Cb" is read but has no Portuguese name, so
// its letters stand in the long form.
test.each([
  ['c#min', 'C#m', 'Dó sustenido menor'],
  ['Bb/D', 'Bb', 'Si bemol Maior'],
  ['Am/C', 'Am', 'Lá menor'],
  [' e  min ', 'Em', 'Mi menor'],
  ['F-', 'Fm', 'Fá menor'],
  ['C♯', 'C#', 'Dó sustenido Maior'],
  ['A♭', 'Ab', 'Lá bemol Maior'],
  ['bbm', 'Bbm', 'Si bemol menor'],
  ['Cb', 'Cb', 'Cb Maior'],
  ['H', undefined, undefined],
  ['C7', undefined, undefined],
  ['CM', undefined, undefined],
  ['/C', undefined, undefined],
  [null, undefined, undefined],
])('%s reads as %s', (texto, tom, nome) => {
  expect(normalizarTom(texto)).toBe(tom);
  expect(nomeDoTom(texto)).toBe(nome);
});

test('analisarTom', () => {
  // F major counts as a flat key although its name has no sign.
  expect(analisarTom('F')).toEqual({ tonica: 'F', semitom: 5, menor: false, bemol: true });
  expect(analisarTom('Fm')).toEqual({ tonica: 'F', semitom: 5, menor: true, bemol: false });
  // Semitones wrap round the octave: Cb is 0 - 1, which becomes 11, and B# is 11 + 1, which
  // becomes 0.
  expect(['Cb', 'B#', 'F#m/A', 'H'].map(indiceDoTom)).toEqual([11, 0, 6, undefined]);
});

test('comparing and moving keys', () => {
  expect(mesmoTom('G#m', 'Abm')).toBe(true);
  expect(mesmoTom('G', 'Gm')).toBe(false);
  expect(mesmoTom('', '')).toBe(false);
  expect([distanciaEntreTons('C', 'A'), distanciaEntreTons('A', 'C')]).toEqual([9, 3]);
  expect(distanciaEntreTons('C', 'x')).toBeUndefined();
});

// Texts that can't be read as keys are compared as trimmed text, and a missing original never
// counts as a change.
test.each([
  ['D', 'C', true],
  ['C#', 'Db', false],
  ['D', undefined, false],
  ['tom da Ana', 'D', true],
  ['tom da Ana', ' tom da Ana', false],
])('%s in place of %s: another key? %s', (tom, original, mudou) => {
  expect(tomMudou(tom, original)).toBe(mudou);
});

// B up 13 is 11 + 13 = 24, which wraps to 0, or C. A move by 0 still changes the spelling to that
// of the pickers.
test.each([
  ['C', 3, 'Eb'],
  ['Am', -2, 'Gm'],
  ['F#', 6, 'C'],
  ['B', 13, 'C'],
  ['D#', 0, 'Eb'],
  ['Dbm', 0, 'C#m'],
  ['x', 1, undefined],
])('transporTom %s %i', (tom, semitons, esperado) => {
  expect(transporTom(tom, semitons)).toBe(esperado);
});

// Each field is spelled with sharps or flats throughout, so Ebm has "B" as its sixth degree and
// not "Cb".
test.each([
  ['F', 'F Gm Am Bb C Dm E°', 'F7M Gm7 Am7 Bb7M C7 Dm7 Em7(b5)', 'Dm'],
  ['Dm', 'Dm E° F Gm Am Bb C', 'Dm7 Em7(b5) F7M Gm7 Am7 Bb7M C7', 'F'],
  ['C#', 'C# D#m Fm F# G# A#m C°', 'C#7M D#m7 Fm7 F#7M G#7 A#m7 Cm7(b5)', 'A#m'],
  ['Ebm', 'Ebm F° Gb Abm Bbm B Db', 'Ebm7 Fm7(b5) Gb7M Abm7 Bbm7 B7M Db7', 'Gb'],
])('campoHarmonico %s', (tom, triades, tetrades, relativa) => {
  const campo = campoHarmonico(tom);
  expect(campo?.triades.map(({ acorde }) => acorde).join(' ')).toBe(triades);
  expect(campo?.tetrades.map(({ acorde }) => acorde).join(' ')).toBe(tetrades);
  expect(campo?.relativa).toBe(relativa);
});

test('the notes of a chord lie where its name says', () => {
  const intervalos = new Map([
    ['', [4, 7]],
    ['m', [3, 7]],
    ['°', [3, 6]],
    ['7M', [4, 7, 11]],
    ['7', [4, 7, 10]],
    ['m7', [3, 7, 10]],
    ['m7(b5)', [3, 6, 10]],
  ]);
  for (const tom of ['G', 'Gm']) {
    const campo = campoHarmonico(tom);
    for (const { acorde, notas } of [...(campo?.triades ?? []), ...(campo?.tetrades ?? [])]) {
      // What follows the root in the chord's name is the key to the expected intervals. In G, the
      // notes of D7 are D, F#, A and C, which lie 4, 7 and 10 semitones above D.
      const [raiz = '', ...outras] = notas;
      expect(outras.map((nota) => distanciaEntreTons(raiz, nota))).toEqual(
        intervalos.get(acorde.slice(raiz.length)),
      );
    }
  }
});

// Fractions are cut off, not rounded: 65.9 seconds show as 1:05.
test.each([
  [59, '0:59'],
  [65.9, '1:05'],
  [3599, '59:59'],
  [3661, '1:01:01'],
  [0, undefined],
  [-5, undefined],
  [null, undefined],
])('formatarDuracao %s', (segundos, texto) => {
  expect(formatarDuracao(segundos)).toBe(texto);
});

// An empty part counts as 0, and seconds may pass 59. Zero is tested before rounding, so "0:00.4"
// gives 0 where "0:00" gives nothing.
test.each([
  ['3:30', 210],
  [' 1:02:03 ', 3723],
  ['3:', 180],
  ['0:90', 90],
  ['0:00.4', 0],
  ['0:00', undefined],
  ['210', undefined],
  ['1:2:3:4', undefined],
  ['-1:00', undefined],
  ['3:xx', undefined],
  ['', undefined],
])('segundosDaDuracao %s', (texto, segundos) => {
  expect(segundosDaDuracao(texto)).toBe(segundos);
});
