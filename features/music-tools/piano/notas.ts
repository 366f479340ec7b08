import { notaPorExtenso, TONS_MAIORES } from '@/core/domain/musical-keys';

/** "Eb", or "Eb4" with its octave. The note is one as MIDI counts them: 60 is C4. */
export const nomeDaNota = (midi: number, comOitava = false): string =>
  `${TONS_MAIORES[((midi % 12) + 12) % 12]}${comOitava ? Math.floor(midi / 12) - 1 : ''}`;

/** As it is spoken: "Mi bemol, Eb". */
export const rotuloDaNota = (midi: number): string =>
  `${notaPorExtenso(nomeDaNota(midi))}, ${nomeDaNota(midi)}`;
