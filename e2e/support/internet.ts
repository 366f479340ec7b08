import type { BrowserContext } from '@playwright/test';
import { paisagem } from '@/local-church/desenhos';

const SITES = /^https:\/\/(\w+\.orvu\.example|www\.youtube\.com|i\.ytimg\.com)\//;
const SAMPLES_PER_SECOND = 8000;

/** Two seconds of a soft note. */
function preview(): Buffer {
  const samples = Buffer.from(
    Array.from({ length: 2 * SAMPLES_PER_SECOND }, (_, sample) =>
      Math.round(128 + 20 * Math.sin((2 * Math.PI * 220 * sample) / SAMPLES_PER_SECOND)),
    ),
  );
  const header = Buffer.alloc(44);
  header.write('RIFF');
  header.writeUInt32LE(36 + samples.length, 4);
  header.write('WAVEfmt ', 8);
  header.writeUInt32LE(16, 16);
  header.writeUInt16LE(1, 20);
  header.writeUInt16LE(1, 22);
  header.writeUInt32LE(SAMPLES_PER_SECOND, 24);
  header.writeUInt32LE(SAMPLES_PER_SECOND, 28);
  header.writeUInt16LE(1, 32);
  header.writeUInt16LE(8, 34);
  header.write('data', 36);
  header.writeUInt32LE(samples.length, 40);
  return Buffer.concat([header, samples]);
}

/** The sites that the church's data link to. `visited` holds the addresses asked for. */
export async function openInternet(context: BrowserContext) {
  const visited: string[] = [];
  await context.route(SITES, (route) => {
    const address = route.request().url();
    visited.push(address);
    if (address.includes('perdida')) return route.fulfill({ status: 404 });
    if (address.endsWith('.wav')) {
      return route.fulfill({ contentType: 'audio/wav', body: preview() });
    }
    if (/\.(png|jpg)$/.test(address)) {
      const body = paisagem(320, 180, '#cc7a26', '#7c3aed');
      return route.fulfill({ contentType: 'image/png', body });
    }
    return route.fulfill({ contentType: 'text/html', body: `<title>${address}</title>` });
  });
  return { visited };
}
