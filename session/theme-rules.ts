import { ehTemaDoApp, type TemaDoApp } from '@/core/domain/user';
import type { EsquemaDeCor } from '@/design/theme';

/** Where the device keeps the last theme, in the secure storage. */
export const TEMA_GUARDADO_CHAVE = 'orvu.tema';

type Temas = {
  /** What the device kept, as read. */
  guardado?: string | null;
  /** The member's own choice. */
  escolha?: TemaDoApp;
  /** The church's default for this member. */
  padrao?: TemaDoApp;
};

export function resolverTema({ guardado, escolha, padrao }: Temas): TemaDoApp {
  return escolha ?? padrao ?? (ehTemaDoApp(guardado) ? guardado : 'claro');
}

export const esquemaDoTema = (tema: TemaDoApp): EsquemaDeCor =>
  tema === 'escuro' ? 'dark' : 'light';

export const temaOposto = (tema: TemaDoApp): TemaDoApp => (tema === 'escuro' ? 'claro' : 'escuro');
