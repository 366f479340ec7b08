/*
 * Builds the writes for a study: creating one, and making one the current study of its group. Both
 * return something for the caller to run. The first recognises a study by title and year; the
 * second works on a single value, the id of the current study, and not on the studies themselves.
 */
import { segmento } from '@/core/api/path';
import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { type Coisa, mudanca, novaEdicao } from '@/core/data/mudanca';
import { minhaOuDeles } from '@/core/domain/juntar-mudancas';
import type { Estudo } from '@/features/community/estudo';
import { estudos } from '@/features/community/grupo/dados';
import { estudoAtual } from '@/features/community/grupo/regras';
import type { MemberResources } from '@/session/member-watcher';

export type CamposDoEstudo = Pick<Estudo, 'titulo' | 'ano'>;

const CAPA_PADRAO_DO_ESTUDO = 'linear-gradient(135deg,#c084fc,#f472b6)';

export const novoEstudo = (
  { api, scope }: MemberResources,
  ministerioId: string,
  { titulo, ano }: CamposDoEstudo,
  envios: EnviosDoFormulario<Estudo>,
) => {
  // A function of its own because it is used twice: for the first sending and again by corrigir.
  const criar = () =>
    estudos.criar(api, {
      ministerio_id: ministerioId,
      titulo,
      ano,
      capa: CAPA_PADRAO_DO_ESTUDO,
      licoes: [],
      materiais: [],
    });
  return criarConferindo<Estudo, unknown>({
    scope,
    pedido: ['estudo', ministerioId, titulo, ano],
    criar,
    listar: () => estudos.ler(api, ministerioId),
    // An exact comparison, so spaces around the title must be gone before this point. The cover
    // and the lessons don't count.
    igual: (estudo) => estudo.titulo === titulo && estudo.ano === ano,
    formulario: {
      envios,
      // Its name can't be changed here: what an earlier press has sent goes, and this one comes.
      corrigir: async (enviado) => {
        await estudos.apagar(api, enviado);
        await criar();
        return enviado;
      },
    },
  });
};

/** Makes a study the one that its group studies now. */
export const escolhaDoAtual = (
  { api }: MemberResources,
  lista: readonly Estudo[],
  { id, ministerioId }: Estudo,
) => {
  // Undefined stands for a group without a current study, which is a valid state to start from and
  // to go back to.
  const atual: Coisa<string | undefined> = {
    ler: async () => estudoAtual(await estudos.ler(api, ministerioId))?.id,
    // The church takes the mark off the one that had it.
    gravar: async (fica, era) => {
      // With an id to set, one call is enough. Without one, the mark is taken off era: if no study
      // was current and 'e2' was chosen, going back has fica undefined and era 'e2'. If both are
      // missing, nothing is sent.
      if (fica) await api.post(`/api/estudos/${segmento(fica)}/set-atual`);
      else if (era) await estudos.mudar(api, { id: era }, { atual: false });
    },
    juntar: minhaOuDeles,
  };
  // Starts from the study that the given list shows as current, which may be older than what ler
  // finds.
  return mudanca(atual, novaEdicao(estudoAtual(lista)?.id), id);
};
