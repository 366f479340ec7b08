import { textoCru } from '@/core/api/dto';
import { cru, type Lido, registro } from '@/core/api/registro';

/** A member of a ministry's team, as the leaders' months list them. */
export const pessoaDaEquipe = registro({ pessoaId: cru, nome: cru, foto: textoCru });
export type PessoaDaEquipeDoMes = Lido<typeof pessoaDaEquipe>;
