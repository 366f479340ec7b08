/*
 * Covers the data that a member must still fill in: typing a birth date, finding the gaps in the
 * profile's record, and saving them. The `save` helper runs one save against a church that answers
 * with a chosen status, and reports the result, whether access was confirmed and which bodies were
 * sent.
 */
import { createMobileApi } from '@/core/api/mobile-api';
import {
  birthDateToIso,
  formatBirthDate,
  missingRequiredData,
  saveRequiredData,
} from '@/session/required-data';
import { createTestChurch } from '@/session/test-world';

test('a birth date grows as it is typed', () => {
  expect(['', '1', '123', '12/3a4', '1203199099'].map(formatBirthDate)).toEqual([
    '',
    '1',
    '12/3',
    '12/34',
    '12/03/1990',
  ]);
  // An unfinished date passes through unchanged, and the check before the save turns it down.
  expect(['12/03/1990', '12/03/19'].map(birthDateToIso)).toEqual(['1990-03-12', '12/03/19']);
});

test('only members whose record can be filled in are asked', () => {
  const asked = { pode_preencher: true, pessoa_vinculada: true, membro: true, falta_sexo: true };
  expect(missingRequiredData(asked)).toEqual({ birthDate: false, sex: true });
  expect(missingRequiredData({ ...asked, membro: false })).toBeNull();
  // Only a real `true` counts as a gap; the text 'true' leaves none, so nobody is asked.
  expect(missingRequiredData({ ...asked, falta_sexo: 'true' })).toBeNull();
  expect(missingRequiredData(undefined)).toBeNull();
});

async function save(status: number, birthDate = '1990-03-12', isMissing = true) {
  const church = createTestChurch();
  church.answer('PUT /api/me/dados-obrigatorios', () => ({ status }));
  const { api } = createMobileApi({
    baseUrl: 'https://igreja.example',
    getToken: () => 'token-ana',
    fetchImpl: church.fetchImpl,
  });
  let confirmed = false;
  // Sex is given but not missing, so the expected bodies hold the birth date alone.
  const result = await saveRequiredData(
    api,
    { birthDate: true, sex: false },
    { birthDate, sex: 'F' },
    new AbortController().signal,
    {
      confirm: () => {
        confirmed = true;
      },
      isStillMissing: async () => isMissing,
    },
  );
  return { result, confirmed, bodies: church.requests.map(({ body }) => body) };
}

// Access is confirmed after 'saved' and 'ineligible' only. The 500 stays an error because
// `isStillMissing` answers true here.
test.each([
  [204, 'saved', true],
  [403, 'ineligible', true],
  [409, 'conflict', false],
  [400, 'error', false],
  [500, 'error', false],
])('the answer %i to the save means %s', async (status, kind, confirmed) => {
  expect(await save(status)).toMatchObject({
    result: { kind },
    confirmed,
    bodies: [{ data_nascimento: '1990-03-12' }],
  });
});

test('a save whose reply was lost is one when the church has the data', async () => {
  // `undefined` keeps the default birth date; the church no longer lacks the data, so the 500
  // turns into 'saved'.
  expect(await save(500, undefined, false)).toMatchObject({ result: { kind: 'saved' } });
});

test.each([
  ['', 'Informe a data de nascimento.'],
  ['2999-01-01', 'Informe uma data de nascimento válida até hoje.'],
  ['31/02', 'Informe uma data de nascimento válida até hoje.'],
])('the birth date "%s" is not sent', async (birthDate, message) => {
  // The values are checked before the request, hence no bodies at all.
  expect(await save(204, birthDate)).toEqual({
    result: { kind: 'error', message },
    confirmed: false,
    bodies: [],
  });
});
