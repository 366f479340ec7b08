/*
 * Turns the bundled sample pictures into full web addresses, and adds two special ones: a path
 * without a file and an image held in text. The addresses are worked out on import and need
 * `window`, so this module loads only where there is a browser page.
 */
import { Asset } from 'expo-asset';
import arquivoDaCapa from '@/design/kit-page/capa.png';
import arquivoDoRosto from '@/design/kit-page/rosto.png';

/** As the church's data has it: an address on the web. */
const endereco = (arquivo: number) =>
  new URL(Asset.fromModule(arquivo).uri, window.location.href).href;

/**
 * A bundled uri like `/assets/x.png` gains the page's scheme and host; one that is already
 * complete stays unchanged.
 */
export const CAPA = endereco(arquivoDaCapa);
export const ROSTO = endereco(arquivoDoRosto);

/** Stored by nobody. */
export const IMAGEM_QUEBRADA = '/api/arquivos/nao-existe.png';

/**
 * The `#` of each colour is written as %23, since a bare one would start the fragment and cut the
 * image short.
 */
export const ROSTO_EM_TEXTO =
  'data:image/svg+xml,%3Csvg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 10 10"%3E%3Cpath fill="%23ffd9a0" d="M0 0h10v10H0z"/%3E%3Ccircle cx="5" cy="4" r="2" fill="%238d5a3b"/%3E%3Cellipse cx="5" cy="10" rx="4" ry="3" fill="%23106fb1"/%3E%3C/svg%3E';
