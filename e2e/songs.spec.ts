/*
 * Follows people through the repertoire: searching and filtering, browsing artists, walking
 * through the songs of a service, deleting a song and taking that back. A recurring concern is the
 * return, where the search, the filters and the scroll position must be as they were left. The
 * last two tests share the table TELAS and go through its screens, first with reading refused and
 * then with the data emptied. The contents of igreja.church are changed before the app is opened,
 * so that the first reading already finds them.
 */
import type { Page } from '@playwright/test';
import { aba, abrir, botao, expect, test, titulo } from './support/test';

const busca = (page: Page) =>
  page.getByRole('textbox', { name: 'Buscar música, artista ou álbum' });

/**
 * resto is added as it stands and has to bring its own '&', as in '&escala=louvor-2027-03-14'.
 */
const musica = (id: string, resto = '') =>
  `/ministries/musica?ministerio=min-louvor&musica=${id}${resto}`;

test('a song is found while others count in, and the list is as it was after it', async ({
  page,
}) => {
  await abrir(page, 'ana', '/ministries/louvor?aba=repertorio');
  // The list starts with 30 rows and grows while scrolling. The line need not be on the visible
  // part of the screen, so being attached is enough.
  await expect(page.getByText('Mostrando 30 de 63 músicas')).toBeAttached();
  await expect(botao(page, 'Adicionar música')).toHaveCount(0);
  // Finds 'Tua Mão na Minha' although the order of the words, the capitals and the accent differ.
  await busca(page).fill('mao TUA');
  await expect(page.getByText('1 música de 63')).toBeVisible();
  await busca(page).fill('vale voz');
  await expect(page.getByText('14 músicas de 63')).toBeVisible();

  await botao(page, 'Filtros').click();
  const filtros = page.getByTestId('folha-de-filtros');
  await filtros.getByRole('radio', { name: 'Tom G', exact: true }).click();
  await filtros.getByRole('checkbox', { name: 'Ceia' }).click();
  // The button announces the number of hits before the sheet closes, and the list has to agree
  // with it.
  await botao(page, 'Mostrar 2 músicas').click();
  await expect(page.getByText('2 músicas de 63')).toBeVisible();
  await botao(page, /^Tua Mão na Minha/).click();

  await expect(titulo(page, 'Tua Mão na Minha')).toBeVisible();
  await page.getByRole('radio', { name: 'Acústica · D' }).click();
  await expect(botao(page, 'Editar música')).toHaveCount(0);
  await botao(page, 'Tom D. Ver o campo harmônico').click();
  // In D the fifth degree is A, whose chord is made of A, C# and E.
  await expect(page.getByLabel('V: A, Dominante, notas A, C#, E')).toBeVisible();
  await botao(page, 'Fechar').click();

  await botao(page, 'Voltar para Repertório').click();
  await expect(busca(page)).toHaveValue('vale voz');
  await expect(botao(page, 'Filtros, 2 ativos')).toBeVisible();
  await expect(botao(page, /^Tua Mão na Minha/)).toBeVisible();
  await botao(page, 'Tirar o filtro Ceia').click();
  await botao(page, 'Tirar o filtro Tom G').click();
  await botao(page, 'Limpar a busca').click();

  // Far down, where the list has grown by itself.
  const ultima = botao(page, /^Voz no Vale/);
  // Each round scrolls and looks again, since new rows may appear as the list grows. The 200 ms
  // limit keeps a failed look from using up the default waiting time before the next scroll.
  await expect(async () => {
    await page.mouse.wheel(0, 3000);
    await expect(ultima).toBeInViewport({ timeout: 200 });
  }).toPass();
  await ultima.click();
  await expect(page.getByText('Esta versão ainda não tem links.')).toBeVisible();
  await botao(page, 'Voltar para Repertório').click();
  // The list must come back both as long as it had grown and at the same place; with the first 30
  // rows alone this song would not be in view.
  await expect(ultima).toBeInViewport();
});

test('an artist is opened from far down, and the list of artists waits where he stands', async ({
  page,
  igreja,
}) => {
  const { musicas } = igreja.church;
  // The first 40 songs get an artist each, 'Cantora 10' to 'Cantora 49', and the rest share 'Vozes
  // do Vale'. Two-digit numbers sort alike as text and as numbers, and V comes after C, which puts
  // the shared artist far down.
  for (const [ordem, { id }] of musicas.rows().entries()) {
    musicas.change(id, { artista: ordem < 40 ? `Cantora ${ordem + 10}` : 'Vozes do Vale' });
  }
  await abrir(page, 'ana', '/ministries/louvor?aba=repertorio');
  await aba(page, /^Artistas/).click();
  const artista = botao(page, /^Vozes do Vale/);
  await expect(async () => {
    await page.mouse.wheel(0, 3000);
    await expect(artista).toBeInViewport({ timeout: 200 });
  }).toPass();
  await artista.click();
  // The artist's page has to open at its top, although the list before it was scrolled.
  await expect(titulo(page, 'Vozes do Vale')).toBeInViewport();
  await botao(page, 'Voltar para todos os artistas').click();
  await expect(artista).toBeInViewport();
});

test('a service is walked to its end and back, with a song sung twice and one that is gone', async ({
  page,
}) => {
  await abrir(page, 'ana', musica('musica-10', '&escala=louvor-2027-03-14'));
  // The first entry of each row is the title, the others are details that must be seen. 'Descanso'
  // stands here twice with different details, so the place in the service has to tell the two
  // apart, not the song.
  const lugares = [
    ['Depois do Deserto', 'Tom A. Ver o campo harmônico', 'original G'],
    ['Ponte', 'Tom C. Ver o campo harmônico', 'acordes'],
    ['Música não encontrada'],
    ['Descanso', 'Tom G. Ver o campo harmônico', 'acordes'],
    ['Descanso', 'De novo, com a igreja de pé.'],
  ];
  // lugar counts from 0 and the screen from 1: conferir(3) expects 'Música 4 de 5'. A detail may
  // be visible text or the label of a control, hence the two ways of finding it.
  const conferir = async (lugar: number) => {
    await expect(titulo(page, `Música ${lugar + 1} de 5`)).toBeVisible();
    const [nome = '', ...detalhes] = lugares[lugar] ?? [];
    await expect(titulo(page, nome)).toBeVisible();
    for (const detalhe of detalhes) {
      await expect(page.getByText(detalhe).or(page.getByLabel(detalhe))).toBeVisible();
    }
  };
  await conferir(0);
  for (const lugar of [1, 2, 3, 4]) {
    await botao(page, 'Próxima música').click();
    await conferir(lugar);
  }
  // The walk doesn't wrap around: the last place has no next song, and the first has none before
  // it.
  await expect(botao(page, 'Próxima música')).toBeDisabled();
  for (const lugar of [3, 2, 1, 0]) {
    await botao(page, 'Música anterior').click();
    await conferir(lugar);
  }
  await expect(botao(page, 'Música anterior')).toBeDisabled();
});

test('a song goes to the trash on a bad line, and comes back into its folders', async ({
  page,
  igreja,
}) => {
  // Recognises the rows of the folder by ', tem ' or ', sem ' in their names, which keeps other
  // buttons out of the count.
  const naPasta = () => page.getByRole('button', { name: /, (tem|sem) / });
  const { musicas } = igreja.church;
  await abrir(page, 'davi', '/ministries/pasta?ministerio=min-louvor&pasta=pasta-ceia');
  await expect(naPasta()).toHaveCount(3);
  await botao(page, /Mesa Posta/).click();

  // Both times it is done, and the phone doesn't hear of it.
  igreja.disturb('DELETE /api/ministerios/*', { kind: 'half' }, { times: 1 });
  igreja.disturb('POST /api/ministerios/*/restaurar', { kind: 'half' }, { times: 1 });
  await botao(page, 'Excluir música').click();
  await botao(page, 'Excluir').click();
  await expect(page.getByText('Mesa Posta foi para a lixeira.')).toBeVisible();
  // The church has carried out the deletion although its answer was lost, so the notice above told
  // the truth.
  expect(musicas.get('musica-6')?.na_lixeira).toBe(true);
  await botao(page, 'Desfazer').click();
  await expect(page.getByText('Pronto, voltou como estava.')).toBeVisible();
  await expect(titulo(page, 'Mesa Posta')).toBeVisible();
  expect(musicas.get('musica-6')?.na_lixeira).toBe(false);

  await botao(page, 'Voltar para Repertório').click();
  // An array compares number and order as well: the song returns to its old place in the middle,
  // not to the end.
  await expect(naPasta()).toHaveText([/O Pão que Repartimos/, /Mesa Posta/, /Vem Sentar à Mesa/]);
});

/** Each screen, what it says when it can't be read, and when there is nothing. */
const TELAS = [
  [
    '/ministries/louvor?aba=repertorio',
    'Não foi possível carregar o repertório. Verifique a conexão.',
    'O repertório ainda está vazio',
  ],
  [
    musica('musica-7'),
    'Não foi possível carregar a música. Verifique a conexão.',
    'Música não encontrada',
  ],
  [
    'musica-editar?musica=musica-7',
    'Não foi possível carregar. Verifique a conexão.',
    'Música não encontrada',
  ],
  [
    'pasta?pasta=pasta-ceia',
    'Não foi possível carregar. Verifique a conexão.',
    'Pasta não encontrada',
  ],
  [
    'gestao/classificacoes?',
    'Não foi possível carregar. Verifique a conexão.',
    'Nenhuma classificação ainda',
  ],
  [
    'gestao/lixeira?',
    'Não foi possível carregar a lixeira. Verifique a conexão.',
    'A lixeira está vazia',
  ],
  [
    'gestao/mais-tocadas?',
    'Não foi possível carregar o relatório. Verifique a conexão.',
    'Nenhuma música nas escalas do período',
  ],
] as const;

/**
 * Addresses that start with '/' are complete. The others get both ends: 'pasta?pasta=pasta-ceia'
 * becomes '/ministries/pasta?pasta=pasta-ceia&ministerio=min-louvor'.
 */
const endereco = (tela: string) =>
  tela.startsWith('/') ? tela : `/ministries/${tela}&ministerio=min-louvor`;

test('without a line, every screen of the repertoire says so and tries again', async ({
  page,
  igreja,
  relogio,
}) => {
  // The star at the end takes in the addresses below the repertoire, so one refusal covers the
  // whole table.
  const voltar = igreja.disturb('GET /api/ministerios/*/repertorio*', {
    kind: 'refused',
    status: 500,
  });
  await abrir(page, 'davi', '/ministries/louvor');
  for (const [tela, falha] of TELAS) {
    await page.goto(endereco(tela));
    // Each round moves the app's clock on by 10 seconds, so its pauses between attempts pass
    // without real waiting. The message is expected once those attempts are used up.
    await expect(async () => {
      // It has asked several times by then.
      await relogio.avancar(10_000);
      await expect(page.getByText(falha)).toBeVisible({ timeout: 300 });
    }).toPass();
  }
  voltar();
  // The last screen of the table, the most played songs, is still open, so the retry has to fill
  // that report.
  await botao(page, 'Tentar de novo').click();
  await expect(botao(page, /^#1, /)).toBeVisible();
  await page.goto(musica('musica-7'));
  await expect(titulo(page, 'Voz no Vale')).toBeVisible();
});

test('every screen of an empty repertoire says what there is to do', async ({ page, igreja }) => {
  const { musicas, pastas, classificacoes } = igreja.church;
  // The rows are copied first, so the loop doesn't run over a collection that is shrinking under
  // it.
  for (const { id } of [...musicas.rows()]) musicas.delete(id);
  for (const { id } of [...pastas.rows()]) pastas.delete(id);
  classificacoes.put({ id: 'min-louvor', nomes: [] });
  await abrir(page, 'davi', '/ministries/louvor');
  // The gap skips the message for a failed reading; here the reading succeeds and finds nothing.
  for (const [tela, , vazio] of TELAS) {
    await page.goto(endereco(tela));
    await expect(titulo(page, vazio)).toBeVisible();
  }
});
