/** The ways in which a leader starts a schedule. */
export type NovaEscala =
  | { tipo: 'escolherCulto' | 'ministerio' | 'automatica' }
  /** For a service of the church's agenda; `mes` is that service's, YYYY-MM. */
  | { tipo: 'culto'; eventoId: string; mes?: string };

/** The screen that builds such a schedule. */
export function rotaDaNovaEscala(ministryId: string, nova: NovaEscala) {
  switch (nova.tipo) {
    case 'automatica':
      return {
        pathname: '/(member)/ministries/escalar',
        params: { ministerio: ministryId },
      } as const;
    case 'escolherCulto':
      return { pathname: '/(member)/ministries/escolher-culto', params: { ministryId } } as const;
    case 'culto': {
      const { tipo, eventoId, mes } = nova;
      return {
        pathname: '/(member)/ministries/escala-form',
        params: { ministryId, tipo, eventoId, ...(mes && { mes }) },
      } as const;
    }
    default:
      return {
        pathname: '/(member)/ministries/escala-form',
        params: { ministryId, tipo: 'ministerio' },
      } as const;
  }
}
