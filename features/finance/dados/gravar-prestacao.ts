import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import type { Escrita } from '@/core/data/escrita';
import { prestacoesGuardadas } from '@/features/finance/dados/leituras';
import { gerarPrestacao } from '@/features/finance/dados/requisicoes';
import type { PeriodoDaPrestacao, PrestacaoGuardada } from '@/features/finance/registros';
import type { MemberResources } from '@/session/member-watcher';
/** `envios`: made with the closed versions that the screen shows: closing again is another version. */
export function escritaDaPrestacao(
  { api, scope }: Pick<MemberResources, 'api' | 'scope'>,
  ministerioId: string,
  periodo: PeriodoDaPrestacao,
  envios: EnviosDoFormulario<PrestacaoGuardada>,
): Escrita<unknown> {
  const { de, ate } = periodo;
  return criarConferindo({
    scope,
    pedido: [ministerioId, 'prestacao', de, ate],
    criar: () => gerarPrestacao(api, ministerioId, periodo),
    listar: () => prestacoesGuardadas(api, ministerioId),
    igual: (guardada) => guardada.de === de && guardada.ate === ate,
    formulario: { envios },
  });
}
