/*
 * Checks how the member's news is built from the home's data, and how the ids already seen are
 * kept and shared. The first two tests hand novidadesDe a fixed day, so the clock has no say in
 * them. The third gives the storage functions a small store in memory; the last goes through the
 * mocked storage and a real data cache.
 */
import { createApiClient } from '@/core/api/client';
import { createDataCache } from '@/core/data/data-cache';
import type { EscalaDoInicio, HomeData } from '@/core/data/home-data';
import { scope } from '@/core/data/test-scope';
import {
  gravarVistas,
  lerVistas,
  marcarVistas,
  novidadesDe,
  vistasOptions,
} from '@/features/home/novidades';

// Jest lifts this above the imports. It has to be there first, because novidades.ts takes hold of
// read and write as it loads.
jest.mock('@/platform/secure-storage', () => ({ read: async () => null, write: async () => {} }));

const escala = (escalaId: string, resto: Partial<EscalaDoInicio> = {}): EscalaDoInicio => ({
  escalaId,
  titulo: 'Culto da noite',
  funcao: '',
  data: '2027-03-09',
  ...resto,
});

const filho = (nome: string, motivo: HomeData['filhos'][number]['motivo'] = 'disponivel') => ({
  criancaId: nome,
  nome,
  jaFezCheckin: false,
  motivo,
});

const nada: HomeData = { escalas: [], filhos: [], aniversariantes: [], banners: [], avisos: [] };

// Three of the five duties drop out: one accepted, one refused and one already asking for a
// substitute. Davi has no class, so only Clara and Téo are named.
test('what waits for the member, in order, and where each item leads', () => {
  const home: HomeData = {
    ...nada,
    escalas: [
      escala('a', { funcao: 'Vocal', horaInicio: '19:00', ministerioId: 'm7' }),
      escala('b'),
      escala('aceita', { confirmada: true }),
      escala('recusada', { confirmada: false }),
      escala('de-outro', { precisaSubstituto: true }),
    ],
    filhos: [filho('Clara'), filho('Téo'), filho('Davi', 'sem_turma')],
    avisos: [{ id: 'x', titulo: 'Ensaio mais cedo' }],
  };
  // The notice has no text of its own, so its detalhe is undefined, which toEqual takes as equal
  // to a missing field.
  expect(novidadesDe(home, '2027-03-08')).toEqual([
    {
      id: 'escala:a',
      icone: 'escala',
      titulo: 'Sua escala de 9/3, às 19h, espera resposta',
      detalhe: 'Culto da noite · Vocal',
      destino: { pathname: '/(member)/ministries/[slug]', params: { slug: 'm7' } },
    },
    {
      id: 'escala:b',
      icone: 'escala',
      titulo: 'Sua escala de 9/3 espera resposta',
      detalhe: 'Culto da noite',
      destino: '/(member)/(tabs)',
    },
    {
      id: 'checkin:2027-03-08',
      icone: 'checkin',
      titulo: 'O check-in do Kids está aberto',
      detalhe: 'Clara e Téo',
      destino: '/(member)/(tabs)/check-in',
    },
    { id: 'aviso:x', icone: 'aviso', titulo: 'Ensaio mais cedo', destino: '/(member)/(tabs)' },
  ]);
});

test('no answer is asked for a cancelled service; an evening is of its church day', () => {
  // One in the morning of the 10th in UTC is 22:00 of the 9th for a church three hours behind,
  // hence 9/3 in the title below.
  const home = {
    ...nada,
    escalas: [
      escala('cancelada', { horaInicio: '19:00' }),
      escala('noite', { data: '2027-03-10T01:00:00Z', horaInicio: '22:00' }),
    ],
  };
  // Both services share title and day, so only the hour tells the cancelled one at 19:00 from the
  // one at 22:00.
  const culto = { id: 'c', origem: 'igreja', titulo: 'Culto', data: '2027-03-09' } as const;
  const eventos = [
    { ...culto, hora: '19:00', cancelado: true },
    { ...culto, hora: '22:00' },
  ] as const;
  expect(novidadesDe(home, '2027-03-08', eventos).map(({ titulo }) => titulo)).toEqual([
    'Sua escala de 9/3, às 22h, espera resposta',
  ]);
});

test('what was seen counts for its own person, and nothing counts when it can’t be read', async () => {
  let texto: string | null = null;
  const armazem = {
    read: async () => texto,
    write: async (_chave: string, novo: string) => {
      texto = novo;
    },
  };
  await gravarVistas('ana', ['aviso:x'], armazem);
  expect(await lerVistas('ana', armazem)).toEqual(new Set(['aviso:x']));
  expect(await lerVistas('davi', armazem)).toEqual(new Set());
  // The loop assigns the very variable that the store reads: nothing kept, JSON cut short, a list
  // instead of a record, and ids that aren't a list.
  for (texto of [null, '{', '[]', '{"userId":"ana","ids":"aviso:x"}']) {
    expect(await lerVistas('ana', armazem)).toEqual(new Set());
  }
});

test('what one bell has shown, every bell knows, also while the phone is still reading', async () => {
  const cache = createDataCache();
  const api = createApiClient();
  const vistas = () => cache.getQueryData(vistasOptions(api, scope).queryKey);
  // Left running on purpose, so that marking happens in the middle of the read. Cancelling it may
  // reject this promise, hence the empty catch. The mocked store holds nothing, so a late result
  // would have left an empty set.
  const leitura = cache.fetchQuery(vistasOptions(api, scope)).catch(() => {});
  marcarVistas({ api, cache, scope }, ['aviso:x']);
  await leitura;
  expect(vistas()).toEqual(new Set(['aviso:x']));
});
