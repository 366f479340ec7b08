/*
 * Checks both directions of a schedule line: how mapLinhaDaEscalaDto reads the server's flags, and
 * what validateScheduleResponse sends back or refuses.
 */
import {
  mapLinhaDaEscalaDto,
  type RespostaDaEscala,
  validateScheduleResponse,
} from '@/features/schedules/linha-da-escala';

// The two flags differ: so_do_ministerio counts when truthy, so 1 is true, while pedir_confirmacao
// counts only when exactly false, so 0 is left undefined.
test.each([
  ['nothing told', {}, undefined, undefined],
  ['null', { so_do_ministerio: null, pedir_confirmacao: null }, undefined, undefined],
  ['zero is not false', { so_do_ministerio: 0, pedir_confirmacao: 0 }, undefined, undefined],
  ['told', { so_do_ministerio: 1, pedir_confirmacao: false }, true, false],
])('who is asked to confirm, and on whose agenda: %s', (_, dto, soDoMinisterio, pedir) => {
  const linha = mapLinhaDaEscalaDto({ id: 'l', confirmada: null, ...dto });
  // A person not told reads as an empty string and a null confirmation as false.
  expect(linha).toMatchObject({ id: 'l', pessoaId: '', confirmada: false });
  expect([linha.soDoMinisterio, linha.pedirConfirmacao]).toEqual([soDoMinisterio, pedir]);
});

const substituto = (motivoSubstituto?: string): RespostaDaEscala => ({
  precisaSubstituto: true,
  motivoSubstituto,
});
/**
 * The same message serves a missing reason and one that is too short.
 */
const SEM_MOTIVO = 'Escreva o motivo para a liderança.';

// An object is the body expected, a string the error's message. The emoji has length 2, so '🎸ok'
// just reaches the minimum of 4.
test.each<[string, RespostaDaEscala, object | string]>([
  ['a confirmation', { confirmada: true }, { confirmada: true }],
  [
    'a blank reason that nobody asked for',
    { precisaSubstituto: false, motivoSubstituto: '  ' },
    { precisa_substituto: false },
  ],
  [
    'a reason without its blanks',
    substituto(' viagem '),
    { precisa_substituto: true, motivo_substituto: 'viagem' },
  ],
  [
    'an emoji counts twice',
    substituto('🎸ok'),
    { precisa_substituto: true, motivo_substituto: '🎸ok' },
  ],
  [
    '280 characters',
    substituto('a'.repeat(280)),
    { precisa_substituto: true, motivo_substituto: 'a'.repeat(280) },
  ],
  ['281 characters', substituto('a'.repeat(281)), 'O motivo pode ter até 280 caracteres.'],
  ['three letters between blanks', substituto('  mau  '), SEM_MOTIVO],
  ['no reason', substituto(), SEM_MOTIVO],
])('what is sent for %s', (_, resposta, esperado) => {
  // The round trip through JSON drops undefined keys, as a request body would. It stays a function
  // because toThrow has to call it.
  const enviar = () => JSON.parse(JSON.stringify(validateScheduleResponse(resposta)));
  if (typeof esperado === 'string') expect(enviar).toThrow(esperado);
  else expect(enviar()).toEqual(esperado);
});
