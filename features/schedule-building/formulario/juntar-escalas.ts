import { juntarCampos, juntarListas, type Mudancas, mesmo } from '@/core/domain/juntar-mudancas';
import { chaveDaFuncao } from '@/core/domain/mesma-funcao';
import type {
  ItemDaEscala,
  RascunhoDaEscala,
} from '@/features/schedule-building/formulario/rascunho';
import type { ListasDoCulto } from '@/features/services/gravar-culto';

/** What the schedule's own write carries. Its songs and its order of service have writes of their own. */
export type Escala = Omit<RascunhoDaEscala, 'repetir' | 'repetirAte' | keyof ListasDoCulto>;

export const escalaDe = (rascunho: Escala): Escala => {
  const { nome, data, hora, local, observacoes, publicar, pedirConfirmacao, itens } = rascunho;
  return { nome, data, hora, local, observacoes, publicar, pedirConfirmacao, itens };
};

type Itens = readonly ItemDaEscala[];

const lugarDe = ({ pessoaId, funcao }: ItemDaEscala) => `${pessoaId} ${chaveDaFuncao(funcao)}`;

/** Somebody may serve in two roles: each place is one of its own. */
const MARCAS_DO_ITEM = {
  id: lugarDe,
  juntar: ({ deles }: Mudancas<ItemDaEscala>) => deles,
};

function semOs(itens: Itens, outros: Itens): Itens {
  const lugares = new Set(outros.map(lugarDe));
  return itens.filter((item) => !lugares.has(lugarDe(item)));
}

/** Whom both have put somewhere serves once, where I have put them. */
function juntarItens({ antes, deles, minha }: Mudancas<Itens>): Itens {
  const meus = new Set(semOs(minha, antes).map(({ pessoaId }) => pessoaId));
  const emOutroLugar = semOs(semOs(deles, antes), minha).filter(({ pessoaId }) =>
    meus.has(pessoaId),
  );
  return juntarListas({ antes, deles: semOs(deles, emOutroLugar), minha }, MARCAS_DO_ITEM);
}

export const juntarEscalas = (mudancas: Mudancas<Escala>): Escala =>
  juntarCampos(mudancas, { itens: juntarItens });

/** Whom others have placed, and my draft doesn't show. */
export function escaladosPorOutros({ antes, deles, minha }: Mudancas<Escala>): string[] {
  const meus = new Set(minha.itens.map(({ pessoaId }) => pessoaId));
  const novos = semOs(deles.itens, antes.itens).map(({ pessoaId }) => pessoaId);
  return novos.filter((pessoaId) => !meus.has(pessoaId));
}

/** The church may list a schedule's people in an order of its own. */
export function dizemOMesmo(uma: Escala, outra: Escala): boolean {
  const emOrdem = (escala: Escala) => ({ ...escala, itens: escala.itens.map(lugarDe).sort() });
  return mesmo(emOrdem(uma), emOrdem(outra));
}
