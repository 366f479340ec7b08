import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { type Escrita, Pergunta } from '@/core/data/escrita';
import {
  lerAqui,
  prestacaoGuardada,
  prestacaoOptions,
  prestacoesGuardadas,
} from '@/features/finance/dados/leituras';
import { gerarPrestacao } from '@/features/finance/dados/requisicoes';
import type {
  PeriodoDaPrestacao,
  Prestacao,
  PrestacaoGuardada,
} from '@/features/finance/registros';
import { contasDe, numerosMudados } from '@/features/finance/regras/numeros-do-periodo';
import { doPeriodo } from '@/features/finance/regras/periodos';
import type { MemberResources } from '@/session/member-watcher';

/** The figures that stand beside the button which closes a period, from when they came to stand there. */
export type Vista = { prestacao: Prestacao };

export type Fechada = {
  /** What somebody has booked in the very moment between the last look and the closing. */
  mudou?: readonly string[];
};

/**
 * Closes a period with the figures that were seen, and asks where the church has others by now.
 * `envios`: made with the closed versions that the screen shows: closing again is another version.
 */
export function escritaDaPrestacao(
  { api, cache, scope }: Pick<MemberResources, 'api' | 'cache' | 'scope'>,
  ministerioId: string,
  periodo: PeriodoDaPrestacao,
  envios: EnviosDoFormulario<PrestacaoGuardada>,
  vista: Vista,
): Escrita<Fechada> {
  const { de, ate } = periodo;
  const fechamento = () =>
    criarConferindo({
      scope,
      // With other figures it is another closing.
      pedido: [ministerioId, 'prestacao', de, ate, contasDe(vista.prestacao)],
      criar: () => gerarPrestacao(api, ministerioId, periodo),
      listar: () => prestacoesGuardadas(api, ministerioId),
      igual: (guardada) => guardada.de === de && guardada.ate === ate,
      formulario: { envios },
    });
  const conferir = async (feita: Prestacao | PrestacaoGuardada): Promise<Fechada> => {
    const retrato =
      'id' in feita
        ? await prestacaoGuardada(api, ministerioId, feita.id).catch(() => undefined)
        : feita;
    return { mudou: retrato && numerosMudados(vista.prestacao, retrato) };
  };
  const procurar = async () => {
    const achada = await fechamento().procurar();
    return achada && conferir(achada);
  };
  return {
    gravar: async () => {
      // What an earlier press has closed was seen then.
      const fechada = await procurar();
      if (fechada) return fechada;
      const agora = await lerAqui({ cache }, prestacaoOptions(api, scope, ministerioId, de, ate));
      const mudou = numerosMudados(vista.prestacao, agora);
      if (mudou) {
        const texto = [
          `Os números ${doPeriodo(periodo)} mudaram.`,
          ...mudou,
          'Confira abaixo. Fechar assim?',
        ];
        throw new Pergunta(texto.join('\n'), 'Fechar assim', () => {
          vista.prestacao = agora;
        });
      }
      return conferir(await fechamento().gravar());
    },
    procurar,
    encerrar: () => fechamento().encerrar?.(),
  };
}
