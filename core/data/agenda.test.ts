/*
 * Checks the agenda's pure functions on one small agenda, merged when the module loads from a
 * church list and a ministry list, and its church query against a test server. The tests share
 * that agenda, so they copy an item to alter it, and they compare lists by title.
 */
import {
  churchAgendaOptions,
  diasDaFaixa,
  duracao,
  escalaNoEvento,
  type ItemDaAgenda,
  itensDaAgenda,
  mesesDaJanela,
  porDia,
  rotuloDoDia,
  selectAgenda,
} from '@/core/data/agenda';
import { createDataCache } from '@/core/data/data-cache';
import { scope } from '@/core/data/test-scope';
import { servidorDeTeste } from '@/core/data/test-server';

/**
 * Vigília at 9:30 stands after Culto at 19:00, so list order and hour order differ. "Sem dia" has
 * no readable day and drops out.
 */
const igreja = [
  { id: '1', nome: 'Culto', data: '2026-03-01', hora_inicio: '19:00', tipo: 'culto' },
  { id: '2', nome: 'Vigília', data: '2026-03-01', hora_inicio: '9:30', tipo: '', link: '' },
  { id: '3', nome: 'Retiro', data: '2026-03-02', hora_inicio: null, tipo: 'retiro' },
  { id: '4', nome: 'Sem dia', data: 'em breve', tipo: 'culto' },
];
/**
 * Bazar's time is already 02:30 on 1 March in UTC, but its church day is 28 February. Ensaio
 * states no visibility, so only members see it.
 */
const ministerio = [
  { id: '5', titulo: 'Ensaio', data: '2026-03-01', hora: '20:00', ministerio_id: 'louvor' },
  {
    id: '6',
    titulo: 'Bazar',
    data: '2026-02-28T23:30:00-03:00',
    visibilidade: 'igreja',
    ministerio_id: 'mulheres',
  },
];
const agenda = selectAgenda(igreja, ministerio, 'member');
const item = (titulo: string): ItemDaAgenda => {
  const achado = agenda.find((este) => este.titulo === titulo);
  if (!achado) throw new Error(`Não há ${titulo}.`);
  return achado;
};
const titulos = (itens: ItemDaAgenda[]) => itens.map(({ titulo }) => titulo);

test('one agenda of both lists; a visitor sees what is open to the church', () => {
  // Only the day sorts here; within 1 March the lists' own order stays, church first.
  expect(titulos(agenda)).toEqual(['Bazar', 'Culto', 'Vigília', 'Ensaio', 'Retiro']);
  expect(titulos(selectAgenda(igreja, ministerio, 'visitor'))).not.toContain('Ensaio');
  expect(agenda[0]).toMatchObject({ id: 'ministerio:6', data: '2026-02-28' });
  expect(agenda[2]?.link).toBeUndefined();
});

test('the days in order, each by hour, what has no hour first', () => {
  // The hours are compared as hours: as plain text, "9:30" would come after "19:00".
  expect(porDia(agenda).map(({ dia, itens }) => [dia, titulos(itens)])).toEqual([
    ['2026-02-28', ['Bazar']],
    ['2026-03-01', ['Vigília', 'Culto', 'Ensaio']],
    ['2026-03-02', ['Retiro']],
  ]);
});

// Vigília counts as a service because its empty type reads as none. Bazar is open to the church,
// so it is under "eventos", and its ministry isn't the member's, so it isn't under "meus".
test.each([
  ['tudo', ['Bazar', 'Culto', 'Vigília', 'Ensaio', 'Retiro']],
  ['cultos', ['Culto', 'Vigília']],
  ['eventos', ['Bazar', 'Retiro']],
  ['meus', ['Ensaio']],
  ['sirvo', []],
])('filter %s', (filtro, esperados) => {
  // Both ends of the range count. No `sirvo` is given, so that filter lets nothing pass.
  const itens = itensDaAgenda(agenda, {
    de: '2026-02-28',
    ate: '2026-03-02',
    filtro,
    meuMinisterio: (id) => id === 'louvor',
  });
  expect(titulos(itens)).toEqual(esperados);
});

test('the strip of days crosses the year and marks the days with something on them', () => {
  const faixa = diasDaFaixa('2025-12-31', [{ ...item('Culto'), data: '2026-01-01' }], 3);
  expect(faixa).toEqual([
    { dia: '2025-12-31', rotulo: 'qua', numero: 31, temItem: false },
    { dia: '2026-01-01', rotulo: 'qui', numero: 1, temItem: true },
    { dia: '2026-01-02', rotulo: 'sex', numero: 2, temItem: false },
  ]);
  expect(mesesDaJanela(faixa)).toBe('dezembro e janeiro');
  // 30 February doesn't exist, so the strip is empty instead of sliding into March.
  expect(diasDaFaixa('2025-02-30', agenda)).toEqual([]);
});

// From 9:30 to 10:35 is minute 570 to 635, so 65 minutes: one hour and a padded 05.
test.each([
  ['19:00', '19:45', '45min'],
  ['19:00', '21:00', '2h'],
  ['9:30', '10:35', '1h05'],
  ['09:00', '09:00', undefined],
  ['21:00', '19:00', undefined],
  ['19:00', undefined, undefined],
])('from %s to %s takes %s', (inicio, fim, texto) => {
  expect(duracao(inicio, fim)).toBe(texto);
});

test('days near today have their own names', () => {
  const dias = ['2026-02-28', '2026-03-01', '2026-03-02'];
  expect(dias.map((dia) => rotuloDoDia(dia, '2026-02-28'))).toEqual(['Hoje', 'Amanhã', 'Segunda']);
});

test('the member serves at the service of the same day and hour, unless somebody else is sought', () => {
  const escala = {
    escalaId: 'e',
    titulo: 'Culto',
    funcao: 'Som',
    data: '2026-03-01',
    horaInicio: '19:00:00',
  };
  const culto = item('Culto');
  // `toBe` asks for the very object passed in. The 18:00 one is skipped, and "19:00:00" equals
  // "19:00" once both are read as hours.
  expect(escalaNoEvento(culto, [{ ...escala, horaInicio: '18:00' }, escala])).toBe(escala);
  expect(escalaNoEvento(culto, [{ ...escala, precisaSubstituto: true }])).toBeUndefined();
});

test.each([
  ['a list', () => igreja, igreja],
  ['nothing', () => new Response(null, { status: 204 }), []],
])('the church agenda reads %s', async (_caso, resposta, lido) => {
  const { api, pedidos } = servidorDeTeste({ 'GET /api/eventos?orderBy=data': resposta });
  expect(await createDataCache().query(churchAgendaOptions(api, scope))).toEqual(lido);
  expect(pedidos[0]?.cacheControl).toBe('no-store');
});

test('an agenda that is no list is an error that can be shown', async () => {
  // The body is valid JSON but an object, so it is the reading that fails, not the request.
  const { api } = servidorDeTeste({ 'GET /api/eventos?orderBy=data': () => ({ erro: 1 }) });
  await expect(createDataCache().query(churchAgendaOptions(api, scope))).rejects.toThrow(
    'Não foi possível ler a resposta do servidor.',
  );
});
