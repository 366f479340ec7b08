import {
  type EnviosDoFormulario,
  escritaDeCriacao,
  gravarConferindo,
} from '@/core/data/criar-conferindo';
import { juntarListas, mesmo } from '@/core/domain/juntar-mudancas';
import {
  type CamposDaCelula,
  celulas,
  criarCelula,
  editarCelula,
} from '@/features/community/grupo/dados';
import type { Celula } from '@/features/community/grupo/registros';
import type { MemberResources } from '@/session/member-watcher';

type Campos = Partial<CamposDaCelula>;

const diz = (celula: Celula, campos: Campos) =>
  Object.entries(campos).every(([nome, valor]) => {
    const guardado = celula[nome as keyof CamposDaCelula];
    return mesmo(guardado, typeof valor === 'string' ? valor.trim() : valor);
  });

export const novaCelula = (
  { api, scope }: MemberResources,
  ministerioId: string,
  campos: Campos,
  envios: EnviosDoFormulario<Celula>,
) =>
  escritaDeCriacao<Celula, unknown>({
    scope,
    pedido: ['celula', ministerioId, campos],
    criar: () => criarCelula(api, ministerioId, campos),
    listar: () => celulas.ler(api, ministerioId),
    igual: (celula) => diz(celula, campos),
    formulario: {
      envios,
      corrigir: async (celula) => {
        await editarCelula(api, celula.id, campos);
        return celula;
      },
    },
  });

/** The fields in which the form differs from the cell that it was opened with. */
export function camposMudados(aoAbrir: Celula, formulario: Campos): Campos {
  const mudados = Object.entries(formulario).filter(
    ([nome, valor]) => !mesmo(aoAbrir[nome as keyof CamposDaCelula], valor),
  );
  return Object.fromEntries(mudados);
}

const PESSOAS = { id: (pessoa: string) => pessoa };

/**
 * Sends only what was changed, the participants as those who came and went: another leader may be at the
 * same cell. Gives the undo, which does likewise.
 */
export async function mudarCelula(
  { api }: MemberResources,
  aoAbrir: Celula,
  mudados: Campos,
): Promise<() => Promise<void>> {
  const { id, ministerioId } = aoAbrir;
  const ler = async () => (await celulas.ler(api, ministerioId)).find((uma) => uma.id === id);
  const gravar = async (de: Celula, para: Campos) => {
    const agora = (await ler()) ?? de;
    const { participantes: minha } = para;
    const campos = minha
      ? {
          ...para,
          participantes: juntarListas(
            { antes: de.participantes, deles: agora.participantes, minha },
            PESSOAS,
          ),
        }
      : para;
    await gravarConferindo(
      () => editarCelula(api, id, campos),
      async () => {
        const salva = await ler();
        return salva !== undefined && diz(salva, campos);
      },
    );
  };
  await gravar(aoAbrir, mudados);
  const antes = Object.fromEntries(
    Object.keys(mudados).map((nome) => [nome, aoAbrir[nome as keyof CamposDaCelula]]),
  );
  return () => gravar({ ...aoAbrir, ...mudados }, antes);
}
