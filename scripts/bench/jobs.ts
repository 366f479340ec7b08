import type { Page } from '@playwright/test';
import { type RunningChurch, startChurch } from '@/local-church/server';
import { fillWithChildren } from './kids';
import { line, memberAt } from './member';

/** After it both phones have looked at the versions of the tables twice. */
const SETTLED_MS = 40_000;

type Job = {
  name: string;
  who: string;
  /** Has the same in front of them meanwhile. */
  other: string;
  address: string;
  prepare?: (church: RunningChurch) => void;
  /** Up to the moment before the press. */
  begin?: (page: Page) => Promise<unknown>;
  press: (page: Page) => Promise<unknown>;
};

const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).first();

const JOBS: Job[] = [
  {
    name: 'a schedule is answered',
    who: 'ana',
    other: 'davi',
    address: '/ministries/louvor?aba=inicio',
    press: (page) => button(page, /^Confirmar presença em/).click(),
  },
  {
    name: 'an allergy is written down, 100 children',
    who: 'kezia',
    other: 'marta',
    address: '/ministries/kids-ministerio?aba=gestao',
    prepare: (church) => fillWithChildren(church, 100),
    begin: async (page) => {
      await button(page, /^Crianças e responsáveis/).click();
      await button(page, /^Criança de número/).click();
      await button(page, 'Editar ficha').click();
      await page.getByRole('textbox', { name: 'Alergias' }).fill('amendoim');
    },
    press: (page) => button(page, 'Salvar').click(),
  },
  {
    name: 'an offering is booked',
    who: 'larissa',
    other: 'davi',
    address: '/ministries/gestao/caixa?ministerio=min-jovens',
    begin: async (page) => {
      await button(page, 'Nova entrada').click();
      await page.getByLabel('Valor (R$)').fill('80');
      await page.getByLabel('Descrição').fill('Oferta');
    },
    press: (page) => button(page, 'Lançar R$ 80,00').click(),
  },
];

/** Requests and bytes of the church's replies from now on. */
function count(page: Page) {
  const seen = { requests: 0, bytes: 0 };
  page.on('requestfinished', async (request) => {
    const { pathname } = new URL(request.url());
    if (!pathname.startsWith('/api/') || pathname === '/api/atualizacoes') return;
    seen.requests += 1;
    // Added up after the wait: others have come in meanwhile.
    const sizes = await request.sizes().catch(() => undefined);
    seen.bytes += sizes?.responseBodySize ?? 0;
  });
  return () => `${seen.requests} / ${(seen.bytes / 1000).toFixed(0)} kB`;
}

/** What a whole job costs on the line: the phone of who does it, and one that has the same open. */
export async function jobs(files: string, executablePath?: string) {
  line('requests / bytes, without the versions', 'own phone', 'another');
  for (const { name, who, other, address, prepare, begin, press } of JOBS) {
    const church = await startChurch({ files });
    prepare?.(church);
    const phones = [];
    for (const quem of [who, other]) {
      const phone = await memberAt(church.url, `${quem}@orvu.test`, executablePath);
      await phone.page.goto(church.url + address);
      phones.push(phone);
    }
    const [own, another] = phones.map(({ page }) => page);
    if (!own || !another) continue;
    await begin?.(own);
    await own.waitForTimeout(5000);
    const counts = [count(own), count(another)];
    await press(own);
    await own.waitForTimeout(SETTLED_MS);
    line(`  ${name}`, ...counts.map((read) => read().padStart(14)));
    for (const { browser } of phones) await browser.close();
    await church.stop();
  }
}

if (require.main === module) jobs(process.argv[2] ?? 'dist', process.env.CHROMIUM_PATH);
