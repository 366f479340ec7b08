import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { type Escrita, gravarConferindo } from '@/core/data/escrita';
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
  criarConferindo<Celula, unknown>({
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
export function edicaoDaCelula(
  { api }: MemberResources,
  aoAbrir: Celula,
  mudados: Campos,
): Escrita<() => Promise<void>> {
  const { id, ministerioId } = aoAbrir;
  const ler = async () => (await celulas.ler(api, ministerioId)).find((uma) => uma.id === id);
  const juntar = (de: Celula, para: Campos, { participantes: deles }: Celula): Campos => {
    const { participantes: minha } = para;
    if (!minha) return para;
    const participantes = juntarListas({ antes: de.participantes, deles, minha }, PESSOAS);
    return { ...para, participantes };
  };
  const gravar = async (de: Celula, para: Campos) => {
    const campos = juntar(de, para, (await ler()) ?? de);
    await gravarConferindo(
      () => editarCelula(api, id, campos),
      async () => {
        const salva = await ler();
        return salva !== undefined && diz(salva, campos);
      },
    );
  };
  const antes = Object.fromEntries(
    Object.keys(mudados).map((nome) => [nome, aoAbrir[nome as keyof CamposDaCelula]]),
  );
  const desfazer = () => gravar({ ...aoAbrir, ...mudados }, antes);
  return {
    gravar: async () => {
      await gravar(aoAbrir, mudados);
      return desfazer;
    },
    procurar: async () => {
      const agora = await ler();
      return agora && diz(agora, juntar(aoAbrir, mudados, agora)) ? desfazer : undefined;
    },
    encerrar: () => {},
  };
}
