// Makes every sound that ships with the app, the same ones each time, and the tables that name them.
import { mkdirSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

const ROOT = fileURLToPath(new URL('..', import.meta.url));
const RATE = 24000;

/** Numbers from 0 to 1 that are the same in every run. */
function randomFrom(seed) {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}

const frequency = (note) => 440 * 2 ** ((note - 69) / 12);
const peak = (sound) => sound.reduce((highest, sample) => Math.max(highest, Math.abs(sample)), 0);
const scaled = (sound, factor) => sound.map((sample) => sample * factor);

function write(name, rate, sound) {
  const file = Buffer.alloc(44 + 2 * sound.length);
  file.write('RIFF', 0);
  file.writeUInt32LE(file.length - 8, 4);
  file.write('WAVEfmt ', 8);
  // 16 bytes follow: plain samples, one channel, the rate, bytes a second, bytes and bits a sample.
  file.writeUInt32LE(16, 16);
  file.writeUInt16LE(1, 20);
  file.writeUInt16LE(1, 22);
  file.writeUInt32LE(rate, 24);
  file.writeUInt32LE(2 * rate, 28);
  file.writeUInt16LE(2, 32);
  file.writeUInt16LE(16, 34);
  file.write('data', 36);
  file.writeUInt32LE(2 * sound.length, 40);
  sound.forEach((sample, i) => {
    file.writeInt16LE(Math.round(sample * 32767), 44 + 2 * i);
  });
  writeFileSync(`${ROOT}assets/${name}.wav`, file);
}

/*
 * The pads. Each goes round every eight seconds, and so does every wave in it: no seam is left. There
 * is no third among them, so that one pad serves the major key and the minor one.
 */
const ROUND = 8 * RATE;
const SINE = Float64Array.from({ length: ROUND }, (_, i) => Math.sin((2 * Math.PI * i) / ROUND));

function pad(key, random) {
  const sound = new Float64Array(ROUND);
  for (const [interval, strength] of [
    [0, 1],
    [7, 0.45],
  ]) {
    for (let note = 24 + key + interval; frequency(note) < 3000; note += 12) {
      const pitch = frequency(note);
      // Full where a phone's small speaker begins to sound, soft above, nothing that only rumbles.
      const loudness = strength / (1 + (pitch / 550) ** 2) / (1 + (75 / pitch) ** 6);
      // Many players that are never quite together.
      for (const cents of [-7, -3, 0, 3, 7]) {
        const waves = Math.round(8 * pitch * 2 ** (cents / 1200));
        const begin = Math.floor(random() * ROUND);
        const share = loudness / (1 + Math.abs(cents) / 4);
        for (let i = 0; i < ROUND; i += 1) sound[i] += share * SINE[(begin + i * waves) % ROUND];
      }
    }
  }
  return evened(sound);
}

/** Takes out the slow swelling that many players make by chance. */
function evened(sound) {
  const half = RATE / 2;
  const at = (i) => sound[(i + ROUND) % ROUND] ** 2;
  let energy = 0;
  for (let i = -half; i < half; i += 1) energy += at(i);
  return sound.map((sample, i) => {
    const even = sample / Math.sqrt(energy / (2 * half));
    energy += at(i + half) - at(i - half);
    return even;
  });
}

/** A wave that dies away: it loses all but a third of its strength in `life` seconds. */
function ring(sound, rate, { pitch, strength, life, begin = 0 }) {
  const turn = (2 * Math.PI * pitch) / rate;
  const kept = Math.exp(-1 / (life * rate));
  const [cos, sin] = [kept * Math.cos(turn), kept * Math.sin(turn)];
  let [x, y] = [strength * Math.cos(begin), strength * Math.sin(begin)];
  for (let i = 0; i < sound.length; i += 1) {
    sound[i] += y;
    [x, y] = [x * cos - y * sin, x * sin + y * cos];
  }
}

/** The short noise of the hammer or the stick. */
function knock(sound, rate, { strength, life }, random) {
  let soft = 0;
  for (let i = 0; i < sound.length; i += 1) {
    soft += 0.35 * (2 * random() - 1 - soft);
    sound[i] += strength * soft * Math.exp(-i / (life * rate));
  }
}

function fadeOut(sound, part) {
  const fade = Math.floor(part * sound.length);
  for (let i = 1; i <= fade; i += 1) {
    sound[sound.length - i] *= Math.sin((Math.PI / 2) * ((i - 1) / fade)) ** 2;
  }
}

/* The piano: strings that ring the longer the lower they are, and lose their bright part first. */
const [LOWEST, HIGHEST] = [36, 84];

function piano(note, random) {
  const height = (note - LOWEST) / (HIGHEST - LOWEST);
  const sound = new Float64Array(Math.round((3 - 1.8 * height) * RATE));
  const pitch = frequency(note);
  const stiffness = 0.00012 * 2 ** (3 * height);
  for (let wave = 1; wave <= 40; wave += 1) {
    const own = wave * pitch * Math.sqrt((1 + stiffness * wave ** 2) / (1 + stiffness));
    if (own > 0.45 * RATE) break;
    // The hammer strikes at an eighth of the string, where the eighth wave has a knot.
    const struck = 0.15 + Math.abs(Math.sin((Math.PI * wave) / 8));
    const strength = struck / wave ** 0.8 / (1 + (own / 2200) ** 2);
    const life = (2.4 - 1.5 * height) / (1 + 0.18 * (wave - 1));
    const begin = 2 * Math.PI * random();
    ring(sound, RATE, { pitch: own, strength: 0.6 * strength, life: life / 4, begin });
    ring(sound, RATE, { pitch: own, strength: 0.4 * strength, life, begin });
  }
  knock(sound, RATE, { strength: 0.25, life: 0.006 }, random);
  // The first millisecond swells, or it would crack.
  for (let i = 0; i < RATE / 1000; i += 1) sound[i] *= (1000 * i) / RATE;
  fadeOut(sound, 0.25);
  return sound;
}

/** How loud a sound is without the depths that a phone's speaker leaves out. */
function loudness(sound) {
  let [low, energy] = [0, 0];
  for (const sample of sound) {
    low += 0.07 * (sample - low);
    energy += (sample - low) ** 2;
  }
  return Math.sqrt(energy / sound.length);
}

/**
 * Sounds as loud as each other, the widest swing of all just within the limit. Chance decides how
 * wide one swings: the best of several throws makes them all louder.
 */
function balanced(names, limit, seconds, make) {
  const even = names.map((name) => {
    const throws = Array.from({ length: 8 }, (_, seed) =>
      make(name, randomFrom(100 * name + seed)),
    );
    return throws
      .map((sound) => scaled(sound, 1 / loudness(sound.slice(0, seconds * RATE))))
      .reduce((best, sound) => (peak(sound) < peak(best) ? sound : best));
  });
  const factor = limit / Math.max(...even.map(peak));
  return even.map((sound) => scaled(sound, factor));
}

/* The metronome's two sticks. */
function click(pitch, random) {
  const rate = 48000;
  const sound = new Float64Array(0.05 * rate);
  ring(sound, rate, { pitch, strength: 1, life: 0.009 });
  ring(sound, rate, { pitch: 2.71 * pitch, strength: 0.5, life: 0.004 });
  knock(sound, rate, { strength: 0.8, life: 0.001 }, random);
  fadeOut(sound, 0.3);
  return sound;
}

/** What the app finds the sounds by. */
function table(file, lines) {
  const text = ['// Written by scripts/sons.mjs, like the sounds themselves.', ...lines, ''];
  writeFileSync(`${ROOT}features/music-tools/${file}.ts`, text.join('\n'));
}

const KEYS = ['C', 'Cs', 'D', 'Eb', 'E', 'F', 'Fs', 'G', 'Ab', 'A', 'Bb', 'B'];
const NOTES = Array.from({ length: HIGHEST - LOWEST + 1 }, (_, i) => LOWEST + i);

mkdirSync(`${ROOT}assets/sons`, { recursive: true });

balanced([...KEYS.keys()], 0.35, 8, pad).forEach((sound, key) => {
  write(`sons/pad-${KEYS[key]}`, RATE, sound);
});
table('pad/sons-do-pad', [
  'export const SONS_DO_PAD: readonly number[] = [',
  ...KEYS.map((key) => `  require('@/assets/sons/pad-${key}.wav'),`),
  '];',
]);

balanced(NOTES, 0.2, 1 / 3, piano).forEach((sound, i) => {
  write(`sons/piano-${NOTES[i]}`, RATE, sound);
});
table('piano/sons-do-piano', [
  `export const PIANO_DE = ${LOWEST};`,
  `export const PIANO_ATE = ${HIGHEST};`,
  '',
  'export const SONS_DO_PIANO: Readonly<Record<number, number>> = {',
  ...NOTES.map((note) => `  ${note}: require('@/assets/sons/piano-${note}.wav'),`),
  '};',
]);

for (const [name, pitch, limit] of [
  ['metronomo-acento', 1760, 0.6],
  ['metronomo-clique', 1175, 0.4],
]) {
  const sound = click(pitch, randomFrom(pitch));
  write(name, 48000, scaled(sound, limit / peak(sound)));
}
