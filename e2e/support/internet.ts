import type { BrowserContext } from '@playwright/test';
import { paisagem } from '@/local-church/desenhos';
import { melodia } from '@/local-church/documentos';

const SITES = /^https:\/\/(\w+\.orvu\.example|www\.youtube\.com|i\.ytimg\.com)\//;
/** In hertz: two seconds of music. */
const PREVIEW = [220, 247, 262, 220];

/** The sites that the church's data link to. `visited` holds the addresses asked for. */
export async function openInternet(context: BrowserContext) {
  const visited: string[] = [];
  await context.route(SITES, (route) => {
    const address = route.request().url();
    visited.push(address);
    if (address.includes('perdida')) return route.fulfill({ status: 404 });
    if (address.endsWith('.wav')) {
      return route.fulfill({ contentType: 'audio/wav', body: melodia(PREVIEW) });
    }
    if (/\.(png|jpg)$/.test(address)) {
      const body = paisagem(320, 180, '#cc7a26', '#7c3aed');
      return route.fulfill({ contentType: 'image/png', body });
    }
    return route.fulfill({ contentType: 'text/html', body: `<title>${address}</title>` });
  });
  return { visited };
}
