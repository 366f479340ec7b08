/*
 * Describes what can be done inside a folder as steps: a message, a change and the change that
 * takes it back. Nothing is saved here. A change is a function of the folder as it stands at
 * saving time, so entries that others have added meanwhile aren't replaced by an old copy.
 */
import type { Pasta } from '@/core/data/repertoire';
import { juntarCampos } from '@/core/domain/juntar-mudancas';
import { type DadosDaPasta, dadosDaPasta } from '@/features/repertoire/pastas/FormularioDaPasta';
import type { MudancaDaPasta } from '@/features/repertoire/pastas/gravar-pasta';
import {
  devolverItem,
  type ItemDaPastaResolvido,
  juntarMusicas,
  moverItem,
  tirarItem,
} from '@/features/repertoire/pastas/pastas';

/** One step in a folder, made to whatever stands there when it is saved. */
export type PassoNaPasta = {
  /** Says that it is done. */
  texto: string;
  /**
   * Called with the current folder and, for moves, a second argument; it gives back the fields
   * that change.
   */
  mudanca: MudancaDaPasta;
  /** Takes it back, given the folder as it was before. */
  voltar: (antes: Pasta) => MudancaDaPasta;
  soOrdem?: true;
};

/** `itens`: the songs that show. */
export function moverNaPasta(
  itens: readonly ItemDaPastaResolvido[],
  { chave, musica }: ItemDaPastaResolvido,
  passo: -1 | 1,
): PassoNaPasta {
  // The neighbour is taken from the songs on show, not from the stored entries, some of which may
  // be hidden. For the first song moved up, the index is 0 - 1 = -1 and the neighbour is
  // undefined.
  const vizinha = itens[itens.findIndex((outro) => outro.chave === chave) + passo]?.chave;
  const andar =
    (quanto: -1 | 1): MudancaDaPasta =>
    (atual, todas) => ({ itens: moverItem(atual.itens, todas, { chave, vizinha }, quanto) });
  return {
    texto: `${musica.titulo} ${passo === -1 ? 'subiu' : 'desceu'}.`,
    mudanca: andar(passo),
    // Goes the other way past the same neighbour, whose key was fixed when the step was made.
    voltar: () => andar(passo === -1 ? 1 : -1),
    soOrdem: true,
  };
}

export const tirarDaPasta = ({ chave, musica }: ItemDaPastaResolvido): PassoNaPasta => ({
  texto: `${musica.titulo} saiu da pasta.`,
  mudanca: (atual) => ({ itens: tirarItem(atual.itens, chave) }),
  voltar: (antes) => (atual) => ({ itens: devolverItem(atual.itens, antes.itens, chave) }),
});

export const porNaPasta = (ids: readonly string[]): PassoNaPasta => ({
  texto: ids.length === 1 ? '1 música adicionada.' : `${ids.length} músicas adicionadas.`,
  mudanca: (atual) => ({ itens: juntarMusicas(atual.itens, ids) }),
  // Takes out what this step added and nothing else. If the folder held a and the step chose a and
  // b, `novas` is just b; a stays, and so does a song c added by someone later.
  voltar: (antes) => {
    const ja = new Set(antes.itens.map(({ musicaId }) => musicaId));
    const novas = new Set(ids.filter((id) => !ja.has(id)));
    return (atual) => ({ itens: atual.itens.filter(({ musicaId }) => !novas.has(musicaId)) });
  },
});

/** `aoAbrir`: what the form began with. */
export const renomearPasta = (dados: DadosDaPasta, aoAbrir: DadosDaPasta): PassoNaPasta => ({
  texto: `${dados.nome} salva.`,
  // What the form began with is the common base, so a field left untouched doesn't count as this
  // leader's change.
  mudanca: (atual) => juntarCampos({ antes: aoAbrir, deles: dadosDaPasta(atual), minha: dados }),
  voltar: (antes) => {
    const eram = dadosDaPasta(antes);
    // Works out what the save left behind, which becomes the base for going back. Renaming "Natal"
    // to "Páscoa" is undone from "Páscoa" to "Natal", while a description changed by another
    // leader after the save isn't taken for part of this step.
    const ficaram = juntarCampos({ antes: aoAbrir, deles: eram, minha: dados });
    return (atual) => juntarCampos({ antes: ficaram, deles: dadosDaPasta(atual), minha: eram });
  },
});
