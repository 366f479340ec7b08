import type { VistaDaConversa } from '@/features/communication/conversa/linhas';
import { readNow, write } from '@/platform/secure-storage';

const CHAVE = 'conversa.vista-do-culto';

let lembrada: VistaDaConversa | undefined;

/** Which side of a joint conversation a list opens: the one that the member chose last. */
export function vistaLembrada(): VistaDaConversa {
  lembrada ??= readNow(CHAVE) === 'ministerio' ? 'ministerio' : 'conjunta';
  return lembrada;
}

export function lembrarVista(vista: VistaDaConversa): void {
  lembrada = vista;
  write(CHAVE, vista).catch(() => {});
}
