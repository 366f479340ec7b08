/*
 * Times three steps of filling a schedule: turning to next month, opening a service, and listing
 * who can fill a place. Each size gets a church of its own, in which all services lie in the next
 * month and the team consists of copies of one person. A round takes the three steps and then
 * undoes them, because every step is timed until something appears that must not be there before.
 * The raw times are kept by step, and their medians are printed once both sizes are done.
 */
import { type RunningChurch, startChurch } from '@/local-church/server';
import { line, memberAt, ms, pressUntil } from './member';

const ROUNDS = 7;
const SIZES = [
  { services: 10, people: 50 },
  { services: 40, people: 200 },
];

const row = '[data-testid^="culto-"]';
const place = '[aria-label^="Escolher "]';
const person = '[data-testid^="candidato-"]';

/** Next month with that many services and nobody placed in them, and a team of that many people. */
function fill({ church }: RunningChurch, { services, people }: (typeof SIZES)[number]) {
  const model = church.eventos.rows().find(({ tipo }) => tipo === 'culto');
  const [member] = church.pessoas.rows();
  // Within this function the name means a person's link to the ministry, not the selector above.
  // All three models have to be picked before the deletions below.
  const place = church.vinculos.rows().find((one) => one.ministerio_id === 'min-louvor');
  if (!model || !member || !place) throw new Error('Nothing to copy.');
  for (const { id } of church.eventos.rows()) church.eventos.delete(id);
  for (const { id } of church.escalas.rows()) church.escalas.delete(id);
  const now = new Date();
  for (let i = 0; i < services; i++) {
    // Days run from 1 to 28, which every month has, and a month past December rolls into January.
    // Of 40 services the first 28 start at 10:00; number 28 is on day 1 again, at 11:00. Building
    // the date in UTC keeps toISOString from moving it to a neighbouring day.
    const day = new Date(Date.UTC(now.getFullYear(), now.getMonth() + 1, 1 + (i % 28)));
    church.eventos.put({
      ...model,
      id: `evento-${i}`,
      data: day.toISOString().slice(0, 10),
      hora_inicio: `${10 + Math.floor(i / 28)}:00`,
      cancelado: false,
    });
  }
  const roles = church.funcoes.rows().filter((role) => role.ministerio_id === 'min-louvor');
  for (const { id, ministerio_id } of church.vinculos.rows()) {
    if (ministerio_id === 'min-louvor') church.vinculos.delete(id);
  }
  for (let i = 0; i < people; i++) {
    const id = `pessoa-medida-${i}`;
    const nome = `${String.fromCharCode(65 + (i % 26))} Pessoa ${i}`;
    // Without clearing the spouse, every copy would point to the same one as the model.
    church.pessoas.put({ ...member, id, nome, conjuge_id: null, serve_com_conjuge: false });
    const funcao_ids = roles[i % roles.length]?.id ?? '';
    church.vinculos.put({ ...place, id, pessoa_id: id, funcao_ids: [funcao_ids], lidera: false });
  }
}

async function measure(files: string, size: (typeof SIZES)[number], executablePath?: string) {
  const church = await startChurch({ files });
  fill(church, size);
  const { browser, page, slowDown } = await memberAt(church.url, 'marta@orvu.test', executablePath);
  await page.goto(`${church.url}/ministries/escalar?ministerio=min-louvor`);
  const next = '[aria-label="Próximo mês"]';
  const before = '[aria-label="Mês anterior"]:not([disabled])';
  await page.locator(next).waitFor();
  await page.waitForTimeout(1000);
  await slowDown();

  const times = new Map<string, number[]>();
  // Adds to the times under that name. A Map keeps the order of first entry, so the order of the
  // steps below is also that of the report.
  const note = (name: string, time: number) => times.set(name, [...(times.get(name) ?? []), time]);
  for (let round = 0; round < ROUNDS; round++) {
    // Starts in the current month, which has no services. A row already on the page would end the
    // clock at once.
    note('the month, from the one before', await pressUntil(page, next, row));
    await page.waitForTimeout(700);
    note('a service and its places', await pressUntil(page, row, place));
    await page.waitForTimeout(700);
    note('who can fill a place', await pressUntil(page, place, person));
    await page.waitForTimeout(700);
    await page.getByRole('button', { name: 'Fechar', exact: true }).click();
    await page.getByRole('dialog').waitFor({ state: 'detached' });
    await page.locator(before).click();
    // The rows must be gone before the next round, or its first step would find an old one.
    await page.locator(row).first().waitFor({ state: 'detached' });
    await page.waitForTimeout(700);
  }
  await browser.close();
  await church.stop();
  return times;
}

/** How long leaders wait on a cheap phone for a full month of a large team, beside a small one. */
export async function month(files: string, executablePath?: string) {
  const results: Map<string, number[]>[] = [];
  for (const size of SIZES) results.push(await measure(files, size, executablePath));
  line('month of services/people', ...SIZES.map((size) => `${size.services}/${size.people}`));
  for (const name of results[0]?.keys() ?? []) {
    line(`  ${name}`, ...results.map((times) => ms(times.get(name) ?? [])));
  }
}

if (require.main === module) month(process.argv[2] ?? 'dist', process.env.CHROMIUM_PATH);
