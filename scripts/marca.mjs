// Draws the shipped pictures of the church's marks from the vectors in assets/marca/fontes.
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import * as playwright from '@playwright/test';
import { chromium, installChromium } from './lib/chromium.mjs';

const FOLDER = fileURLToPath(new URL('../assets/marca', import.meta.url));

/**
 * Each entry becomes the style of the page's body. The vectors are put into the page as inline
 * SVG, so they inherit these custom properties; as image files they would not.
 */
const COLOURS = {
  light: '',
  dark: '--corpo:#cf78bd;--asa-da-frente:#3b99d8;--asa-de-tras:#8fc6ec',
  white: '--corpo:#fff;--asa-da-frente:#fff;--asa-de-tras:#fff;--letras:#fff',
};
const DUSK = 'linear-gradient(160deg, #6b2f66, #3d3f7a 48%, #1d4f7c)';

/**
 * A part has no height: it takes the given width, and its height follows from the SVG's own
 * proportions.
 */
const dove = (x, y, width) => ({ source: 'pomba', x, y, width });

/**
 * Sizes are in CSS pixels, so scale 2 gives a PNG of 1200 by 632. Both parts are centred by hand:
 * 204 + 192 + 204 and 99 + 402 + 99 each make 600.
 */
const FULL_LOGO = {
  size: [600, 316],
  scale: 2,
  parts: [dove(204, -2, 192), { source: 'sigla', x: 99, y: 205, width: 402 }],
};

// Launchers cut this one to any shape; only the middle 264 points always show.
const ADAPTIVE_ICON = { size: [432, 432], colours: 'white', parts: [dove(122, 122, 188)] };

/**
 * Each key is the name of the PNG that is written, so renaming one leaves the old file behind.
 */
const PICTURES = {
  'logo-orvu': { size: [768, 768], parts: [dove(0, 0, 768)] },
  'logo-orvu-completo': FULL_LOGO,
  'splash-logo-dark': { ...FULL_LOGO, colours: 'white' },
  icone: { size: [512, 512], ground: DUSK, colours: 'white', parts: [dove(92, 94, 324)] },
  'icone-adaptavel': ADAPTIVE_ICON,
  'icone-monocromatico': ADAPTIVE_ICON,
  'icone-fundo': { size: [432, 432], ground: DUSK, parts: [] },
  abertura: { size: [720, 720], parts: [dove(0, 0, 720)] },
  'abertura-escura': { size: [720, 720], colours: 'dark', parts: [dove(0, 0, 720)] },
  notificacao: { size: [96, 96], colours: 'white', parts: [dove(4, 4, 88)] },
  favicon: {
    size: [96, 96],
    ground: DUSK,
    corner: 22,
    colours: 'white',
    parts: [dove(13, 14, 70)],
  },
};

const sources = {
  pomba: await readFile(join(FOLDER, 'fontes/pomba.svg'), 'utf8'),
  sigla: await readFile(join(FOLDER, 'fontes/sigla.svg'), 'utf8'),
};

// This comes before `chromium()`, which looks for the folder that the installation fills.
await installChromium();
const browser = await playwright.chromium.launch(chromium());
for (const [name, picture] of Object.entries(PICTURES)) {
  const { size, scale = 1, ground = 'none', corner = 0, colours = 'light', parts } = picture;
  const [width, height] = size;
  // A page's scale is set when it is created, hence a new page for each picture.
  const page = await browser.newPage({ viewport: { width, height }, deviceScaleFactor: scale });
  const drawn = parts.map(
    (part) =>
      `<div style="left:${part.x}px;top:${part.y}px;width:${part.width}px">${sources[part.source]}</div>`,
  );
  // The ground comes first, so that the parts lie on top of it.
  await page.setContent(`
    <style>body{margin:0} div{position:absolute} svg{display:block;width:100%}</style>
    <body style="${COLOURS[colours]}">
    <div style="inset:0;background:${ground};border-radius:${corner}px"></div>${drawn.join('')}`);
  // Where there is no ground, and outside rounded corners, the PNG stays transparent instead of
  // white.
  await page.screenshot({ path: join(FOLDER, `${name}.png`), omitBackground: true });
  await page.close();
}
await browser.close();
