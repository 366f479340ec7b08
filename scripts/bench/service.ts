/*
 * Times how long a member waits to open one schedule and its tabs, first with a small service and
 * then with a large one. Each size gets its own local church: `fill` puts the schedule there,
 * `measure` signs a member in, repeats the same round of presses and gathers the readings under a
 * name. `service` then prints one row for each name, with a column for each size.
 */
import { type RunningChurch, startChurch } from '@/local-church/server';
import { line, memberAt, ms, pressUntil } from './member';

const ROUNDS = 7;
const SIZES = [
  { songs: 3, people: 5 },
  { songs: 30, people: 40 },
];
/**
 * Each key ends the test id of a tab, and its value is the test id of an element whose appearance
 * ends that tab's timing.
 */
const TABS = {
  musicas: 'musica-do-culto-1',
  equipe: 'pessoa-da-escala-1',
  roteiro: 'editar-roteiro',
};

/** Leaves the ministry one schedule, tomorrow's. */
function fill({ church }: RunningChurch, { songs, people }: (typeof SIZES)[number]) {
  // The model is taken before the deletions below, because the schedule it comes from may be among
  // those deleted. It supplies any field that the new one does not set.
  const [model] = church.escalas.rows();
  if (!model) throw new Error('No schedule to copy.');
  for (const { id, ministerio_id } of church.escalas.rows()) {
    if (ministerio_id === 'min-louvor') church.escalas.delete(id);
  }
  // Songs without a version are passed over, since each entry needs a `versao_id`. If fewer remain
  // than the size asks for, `slice` gives just those.
  const repertoire = church.musicas.rows().filter(({ versoes }) => versoes.length > 0);
  const persons = church.pessoas.rows();
  // People are taken in turn and repeat once they run out: with 12 persons, entry 14 would be
  // person 2. Entries 0, 3, 6 and so on are confirmed and the rest hold null, so 5 people give 2
  // confirmed and 40 give 14.
  church.escalas.put({
    ...model,
    id: 'medida',
    ministerio_id: 'min-louvor',
    nome: 'Culto medido',
    quando: {
      evento_id: null,
      data: new Date(Date.now() + 86_400_000).toISOString().slice(0, 10),
      hora: '19:00',
      local: 'Templo',
    },
    status: 'publicada',
    roteiro: [],
    musicas: repertoire.slice(0, songs).map(({ id, versoes }) => ({
      musica_id: id,
      versao_id: versoes[0]?.id ?? '',
      tom: null,
      observacao: null,
    })),
    itens: Array.from({ length: people }, (_, i) => ({
      pessoa_id: persons[i % persons.length]?.id ?? '',
      funcao: `Função ${i % 9}`,
      confirmada: i % 3 === 0 || null,
      precisa_substituto: false,
      motivo_substituto: null,
      manual: true,
    })),
  });
}

async function measure(files: string, size: (typeof SIZES)[number], executablePath?: string) {
  const church = await startChurch({ files });
  fill(church, size);
  const { browser, page, slowDown } = await memberAt(church.url, 'davi@orvu.test', executablePath);
  await page.goto(`${church.url}/ministries/louvor?aba=escala`);
  // Finds the schedule by the name that `fill` gave it, so the two texts must change together.
  const schedule = '[aria-label*="Culto medido. "]';
  await page.locator(schedule).first().waitFor();
  await page.waitForTimeout(1000);
  await slowDown();

  const tab = (name: string) => `[data-testid="aba-do-culto-${name}"]`;
  const times = new Map<string, number[]>();
  const note = (name: string, time: number) => times.set(name, [...(times.get(name) ?? []), time]);
  for (let round = 0; round < ROUNDS; round++) {
    const title = await pressUntil(page, schedule, tab('detalhes'));
    // The first opening has a row of its own, so that it doesn't blur the six later ones. The tabs
    // keep all seven readings in one row.
    note(round === 0 ? 'tap to title, first time' : 'tap to title, read before', title);
    await page.waitForTimeout(700);
    for (const [name, first] of Object.entries(TABS)) {
      note(
        `tab "${name}" to its rows`,
        await pressUntil(page, tab(name), `[data-testid="${first}"]`),
      );
      await page.waitForTimeout(500);
    }
    await page.getByRole('button', { name: 'Voltar para Louvor' }).click();
    // The next round's timing ends when this same tab appears, so the old one must be gone first.
    await page.locator(tab('detalhes')).waitFor({ state: 'detached' });
    await page.waitForTimeout(700);
  }
  await browser.close();
  await church.stop();
  return times;
}

/** How long the band waits for its page on a cheap phone, at a large service beside a small one. */
export async function service(files: string, executablePath?: string) {
  const results: Map<string, number[]>[] = [];
  for (const size of SIZES) results.push(await measure(files, size, executablePath));
  line('service of songs/people', ...SIZES.map(({ songs, people }) => `${songs}/${people}`));
  // A Map keeps the order of insertion, so the rows come out in the order they were measured.
  for (const name of results[0]?.keys() ?? []) {
    line(`  ${name}`, ...results.map((times) => ms(times.get(name) ?? [])));
  }
}

if (require.main === module) service(process.argv[2] ?? 'dist', process.env.CHROMIUM_PATH);
