// Written by scripts/sons.mjs, like the sounds themselves.
export const SONS_DO_PAD: readonly number[] = [
  require('@/assets/sons/pad-C.wav'),
  require('@/assets/sons/pad-Cs.wav'),
  require('@/assets/sons/pad-D.wav'),
  require('@/assets/sons/pad-Eb.wav'),
  require('@/assets/sons/pad-E.wav'),
  require('@/assets/sons/pad-F.wav'),
  require('@/assets/sons/pad-Fs.wav'),
  require('@/assets/sons/pad-G.wav'),
  require('@/assets/sons/pad-Ab.wav'),
  require('@/assets/sons/pad-A.wav'),
  require('@/assets/sons/pad-Bb.wav'),
  require('@/assets/sons/pad-B.wav'),
];
