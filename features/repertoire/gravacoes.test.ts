/*
 * Saves songs and renames classifications through the app's own functions against a church started
 * anew for each test, then looks at the rows that this church holds. Some changes go out through
 * the signed-in client of `abrir`; others are made on the rows directly, as a second leader would
 * make them. `disturb` spoils chosen requests in between. Repeated attempts are tied together by
 * one memory object (`memoria`, `troca`), so a test makes it once and passes the same one to its
 * attempts.
 */
import type { Musica } from '@/core/data/repertoire';
import { novosEnvios } from '@/features/management/criar-conferindo';
import { lerRepertorioAgora } from '@/features/repertoire/ler-repertorio';
import { novaTroca, trocarEmTudo } from '@/features/repertoire/mudar-classificacoes';
import {
  type RascunhoDaMusica,
  rascunhoDaMusica,
  rascunhoDaVersao,
} from '@/features/repertoire/rascunho';
import { comIdsSalvos, salvarRascunho } from '@/features/repertoire/salvar-rascunho';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

const MUSICAS = '/api/ministerios/min-louvor/repertorio/musicas';
const REPERTORIO = 'GET /api/ministerios/min-louvor/repertorio';

let igreja: TestChurch;
beforeEach(async () => {
  igreja = await startTestChurch({ now: () => new Date('2027-03-10T10:00:00-03:00') });
});
afterEach(() => igreja.stop());

/**
 * The songs are read once, here. `musica` searches that reading, so it gives a song as the leader
 * first saw it, even after the church has changed.
 */
async function abrir() {
  const { client: api, cache, scope } = await igreja.entrar('davi');
  const resources = { api, cache, scope };
  const { musicas } = await lerRepertorioAgora(resources, 'min-louvor');
  const musica = (id: string) => {
    const achada = musicas.find((outra) => outra.id === id);
    if (!achada) throw new Error(`No song ${id}.`);
    return achada;
  };
  return { resources, musica };
}

/**
 * Reads the row as it stands at the moment of the call, past the client and its cache.
 */
const naIgreja = (id: string) => igreja.church.musicas.get(id);
const classificacoesDe = (id: string) =>
  naIgreja(id)?.versoes.map(({ classificacoes }) => classificacoes);

test('a title that is corrected after a lost answer belongs to the song that was sent', async () => {
  const { resources } = await abrir();
  const antes = igreja.church.musicas.rows().length;
  const memoria = { envios: novosEnvios<Musica>() };
  const salvar = (titulo: string) =>
    salvarRascunho(
      resources,
      'min-louvor',
      { ...rascunhoDaMusica(), titulo, artista: 'Coral' },
      memoria,
    );

  igreja.disturb(`POST ${MUSICAS}`, { kind: 'nonsense' }, { times: 1 });
  // While reading is refused, the list can't tell whether the first POST arrived, so the second
  // title fails too. This lasts until `semLeitura` is called.
  const semLeitura = igreja.disturb(REPERTORIO, { kind: 'refused', status: 503 });
  await expect(salvar('Porto Seguo')).rejects.toThrow();
  await expect(salvar('Porto Seguro')).rejects.toThrow();
  semLeitura();
  // The song is found, and its correction fails.
  igreja.disturb(`PUT ${MUSICAS}/*`, { kind: 'refused', status: 503 }, { times: 1 });
  await expect(salvar('Porto Seguro')).rejects.toThrow();
  const { musica } = await salvar('Porto Seguro');
  expect(naIgreja(musica.id)?.titulo).toBe('Porto Seguro');
  // Four saves under two titles make one row. A second song for the corrected title would give
  // `antes + 2`.
  expect(igreja.church.musicas.rows()).toHaveLength(antes + 1);
});

test('a song that two leaders have open keeps what each of them did', async () => {
  const { resources, musica } = await abrir();
  const antes = musica('musica-20');
  const inicio = rascunhoDaMusica(antes);
  const [original, acustica, infantil] = naIgreja('musica-20')?.versoes ?? [];
  if (!original || !acustica || !infantil) throw new Error('Three versions were expected.');
  // This comes after `abrir` has read, so `antes` and `inicio` are out of date from here on.
  igreja.church.musicas.change('musica-20', {
    album: 'Ao Vivo',
    // "Acústica" is gone, and a new one has come.
    versoes: [
      { ...original, bpm: 80, classificacoes: ['Natal'] },
      infantil,
      { ...acustica, id: 'de-outra-pessoa', nome: 'Coral' },
    ],
  });

  // Built on the old reading: a new title, another `tom` for "Original", "Com as crianças" taken
  // out and "Só voz" added. "Acústica" is carried along unchanged, and that must not bring it
  // back.
  const meu: RascunhoDaMusica = {
    ...inicio,
    titulo: 'Quando Eu Sorri',
    versoes: [
      ...inicio.versoes.flatMap((versao) => {
        if (versao.nome === 'Original') return [{ ...versao, tom: 'A' }];
        return versao.nome === 'Com as crianças' ? [] : [versao];
      }),
      rascunhoDaVersao(undefined, 'Só voz'),
    ],
  };
  const memoria = { antes, envios: novosEnvios<Musica>() };
  const { ids } = await salvarRascunho(resources, 'min-louvor', meu, memoria);
  const salva = () => naIgreja('musica-20');
  expect(salva()).toMatchObject({
    titulo: 'Quando Eu Sorri',
    album: 'Ao Vivo',
    versoes: [
      { id: original.id, tom: 'A', bpm: 80, classificacoes: ['Natal'] },
      { nome: 'Só voz' },
      { id: 'de-outra-pessoa', nome: 'Coral' },
    ],
  });

  // The same form, saved again: its new version is the one that it has made.
  const primeira = salva()?.versoes;
  // The ids from the first save go into the draft before it is sent again, so that "Só voz" isn't
  // added a second time.
  await salvarRascunho(resources, 'min-louvor', comIdsSalvos(meu, ids), memoria);
  expect(salva()?.versoes).toEqual(primeira);
});

test('a rename that stopped half-way goes on under a third name, and back to before the first', async () => {
  const { resources } = await abrir();
  const classificacoes = () => igreja.church.classificacoes.get('min-louvor')?.nomes;
  const troca = novaTroca();
  // The old name is "Ceia" in each call, even when some songs already say "Mesa"; what went before
  // is known only through `troca`.
  const renomear = (novo: string) =>
    trocarEmTudo(resources, 'min-louvor', { nome: 'Ceia', novo }, troca);

  // Songs 2, 8, 14, 20 … carry it.
  igreja.disturb(`PUT ${MUSICAS}/musica-14`, { kind: 'refused', status: 422 }, { times: 1 });
  await expect(renomear('Mesa')).rejects.toThrow();
  expect([classificacoesDe('musica-8'), classificacoesDe('musica-14')]).toEqual([
    [['Congregacional', 'Mesa']],
    [['Ceia', 'Congregacional']],
  ]);
  const desfazer = await renomear('Santa Ceia');
  expect(classificacoes()?.slice(0, 4)).toEqual(['Adoração', 'Celebração', 'Santa Ceia', 'Oferta']);
  expect([classificacoesDe('musica-8'), classificacoesDe('musica-14')]).toEqual([
    [['Congregacional', 'Santa Ceia']],
    [['Congregacional', 'Santa Ceia']],
  ]);

  // Meanwhile another leader goes on working.
  const [versao] = naIgreja('musica-8')?.versoes ?? [];
  if (!versao) throw new Error('A version was expected.');
  igreja.church.musicas.change('musica-8', {
    titulo: 'Voz na Serra',
    versoes: [{ ...versao, classificacoes: ['Santa Ceia', 'Natal'] }],
  });
  await desfazer();
  expect(classificacoes()?.slice(0, 4)).toEqual(['Adoração', 'Celebração', 'Ceia', 'Oferta']);
  // Nobody has touched song 14 meanwhile, so it has its old order back. Song 8 had become Santa
  // Ceia, Natal: there the new name goes out and the old one is put behind, which gives Natal,
  // Ceia.
  expect(classificacoesDe('musica-14')).toEqual([['Ceia', 'Congregacional']]);
  expect(naIgreja('musica-8')).toMatchObject({
    titulo: 'Voz na Serra',
    versoes: [{ classificacoes: ['Natal', 'Ceia'] }],
  });
  const emUso = new Set(
    igreja.church.musicas.rows().flatMap(({ id }) => classificacoesDe(id)?.flat()),
  );
  expect([emUso.has('Ceia'), emUso.has('Mesa'), emUso.has('Santa Ceia')]).toEqual([
    true,
    false,
    false,
  ]);
});
