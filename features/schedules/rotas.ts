import { rotaDeEscalar, rotaDeEscolherCulto, rotaDoFormularioDaEscala } from '@/core/rotas';

/** The ways in which a leader starts a schedule. */
export type NovaEscala =
  | { tipo: 'escolherCulto' | 'automatica' }
  | { tipo: 'ministerio' }
  /** For a service of the church's agenda; `mes` is that service's, YYYY-MM. */
  | { tipo: 'culto'; eventoId: string; mes?: string };

/** The screen that builds such a schedule. */
export function rotaDaNovaEscala(ministerioId: string, nova: NovaEscala) {
  switch (nova.tipo) {
    case 'automatica':
      return rotaDeEscalar(ministerioId);
    case 'escolherCulto':
      return rotaDeEscolherCulto(ministerioId);
    default:
      return rotaDoFormularioDaEscala(ministerioId, nova);
  }
}
