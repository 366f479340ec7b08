import { texto, umRegistro } from '@/core/api/dto';
import { ApiError, unreadableReply } from '@/core/api/errors';
import { segmento } from '@/core/api/path';
import { cru, lista, registro } from '@/core/api/registro';
import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import {
  type Coisa,
  comVolta,
  type Edicao,
  exclusao,
  existencia,
  mudanca,
} from '@/core/data/mudanca';
import { dataLonga } from '@/core/domain/datas';
import { juntarCampos, mesmo } from '@/core/domain/juntar-mudancas';
import { encontros } from '@/features/communication/publicar/encontros/dados';
import {
  type CamposDoEncontro,
  camposDaLinha,
  camposDoEncontro,
  type Encontro,
  encontroDaLinha,
} from '@/features/communication/registros';
import type { MemberResources } from '@/session/member-watcher';

const SERIE = '/api/eventos-ministerio/serie';

const serieDaLinha = registro({
  serieId: texto,
  criados: (valor) => (Array.isArray(valor) ? valor.length : 0),
  pulados: lista(registro({ data: cru, motivo: cru })),
});

/** What one press publishes: a meeting, or all those of a repetition. */
export type Publicacao = {
  /** The meeting's or the series'. */
  id: string;
  repete: boolean;
  encontros: readonly CamposDoEncontro[];
  /** The days that the church has left out, and why. Missing where only the list tells what has come of it. */
  pulados?: readonly { data: string; motivo: string }[];
};

/** One record for each series, and one for each meeting that doesn't repeat. */
function emPublicacoes(todos: readonly Encontro[]): Publicacao[] {
  const publicacoes = new Map<string, Publicacao>();
  for (const encontro of todos) {
    const id = encontro.serieId ?? encontro.id;
    const { encontros: outros = [] } = publicacoes.get(id) ?? {};
    publicacoes.set(id, {
      id,
      repete: encontro.serieId !== undefined,
      encontros: [...outros, camposDoEncontro(encontro)],
    });
  }
  return [...publicacoes.values()];
}

/** Publishes a meeting on its own day, or on each of `datas` if there are any. */
export function publicacaoDoEncontro(
  { api, scope }: MemberResources,
  ministerioId: string,
  campos: CamposDoEncontro,
  datas: readonly string[],
  envios: EnviosDoFormulario<Publicacao>,
) {
  const repete = datas.length > 0;
  const dias = repete ? datas : [campos.data];
  const novo = camposDoEncontro({ ...campos, cancelado: false });
  const modelo = encontroDaLinha.linha({ ministerioId, ...novo });
  const ehComoEste = (outro: CamposDoEncontro) =>
    dias.includes(outro.data) && mesmo({ ...outro, data: novo.data }, novo);

  const criarUm = async (): Promise<Publicacao> => {
    const { id } = encontroDaLinha(umRegistro(await encontros.criar(api, modelo)));
    if (!id) throw unreadableReply();
    return { id, repete, encontros: [novo] };
  };
  const criarSerie = async (): Promise<Publicacao> => {
    const feita = serieDaLinha(umRegistro(await api.post(SERIE, { modelo, datas })));
    const { serieId: id = '', criados, pulados } = feita;
    if (criados > 0 && !id) throw unreadableReply();
    const vieram = datas.filter((dia) => pulados.every(({ data }) => data !== dia));
    return { id, repete, encontros: vieram.map((data) => ({ ...novo, data })), pulados };
  };
  const criar = repete ? criarSerie : criarUm;

  const naIgreja = (publicada: Publicacao) =>
    existencia<Publicacao>({
      ler: async () =>
        emPublicacoes(await encontros.ler(api, ministerioId)).find(({ id }) => id === publicada.id),
      apagar: ({ id }) =>
        publicada.repete ? api.delete(`${SERIE}/${segmento(id)}`) : encontros.apagar(api, { id }),
      // A day that somebody has taken out of the series leaves the others as they were; two on one day don't.
      conteudo: ({ encontros: todos }) =>
        todos.filter(
          (um, i) => !ehComoEste(um) || todos.findIndex(({ data }) => data === um.data) < i,
        ),
    });

  const publicacao = criarConferindo<Publicacao>({
    scope,
    pedido: ['encontro', ministerioId, campos, datas],
    criar,
    listar: async () => emPublicacoes(await encontros.ler(api, ministerioId)),
    igual: (publicada) => publicada.repete === repete && publicada.encontros.every(ehComoEste),
    formulario: {
      envios,
      // Other days, perhaps, or a repetition where there was none: what has arrived makes room.
      corrigir: async (publicada) => {
        await exclusao(naIgreja(publicada), publicada).gravar();
        return criar();
      },
    },
  });
  return comVolta(publicacao, naIgreja);
}

/** All that leaders write of a meeting goes out at once. */
export function edicaoDoEncontro(
  { api }: MemberResources,
  edicao: Edicao<Encontro>,
  campos: CamposDoEncontro,
) {
  const { antes } = edicao;
  const naIgreja: Coisa<Encontro> = {
    ler: () => encontros.lerUm(api, antes),
    gravar: (fica) => encontros.mudar(api, antes, camposDaLinha.linha(fica)),
    juntar: (mudancas) => {
      const juntos = juntarCampos(mudancas);
      return { ...juntos, ...camposDoEncontro(juntos) };
    },
  };
  return mudanca(naIgreja, edicao, { ...antes, ...camposDoEncontro(campos) });
}

/** What is deleted here is gone for good: nothing but what the question has named. */
function comoPerguntado(perguntado: Encontro, agora: Encontro | undefined, agoraSao?: number) {
  const { titulo, data, hora } = agora ?? perguntado;
  const mudou = data !== perguntado.data || hora !== perguntado.hora;
  if (!mudou && agoraSao === undefined) return;
  const oQue = mudou
    ? `${titulo} para ${dataLonga(data)}${hora && ` às ${hora}`}`
    : `a agenda: agora são ${agoraSao} encontros`;
  throw new ApiError(409, `Outra pessoa mudou ${oQue}. Confira antes de apagar.`);
}

export function exclusaoDoEncontro({ api }: MemberResources, encontro: Encontro) {
  const { ministerioId, id } = encontro;
  return exclusao(
    existencia({
      ler: async () => (await encontros.ler(api, ministerioId)).find((outro) => outro.id === id),
      apagar: async (agora) => {
        comoPerguntado(encontro, agora);
        await encontros.apagar(api, agora);
      },
    }),
    encontro,
  );
}

/** Deletes a meeting and those of its series after it: `quantos`, by the question. */
export function exclusaoDesteEmDiante(
  { api }: MemberResources,
  encontro: Encontro,
  quantos: number,
) {
  const { id, serieId = '', ministerioId, data } = encontro;
  const ler = async (): Promise<readonly Encontro[] | undefined> => {
    const todos = await encontros.ler(api, ministerioId);
    const destes = todos.filter(
      (outro) => outro.id === id || (outro.serieId === serieId && outro.data >= data),
    );
    return destes.length > 0 ? destes : undefined;
  };
  const apagar = async (destes: readonly Encontro[]) => {
    const este = destes.find((outro) => outro.id === id);
    comoPerguntado(encontro, este, destes.length > quantos ? destes.length : undefined);
    await api.delete(`${SERIE}/${segmento(serieId)}?${new URLSearchParams({ a_partir_de: data })}`);
  };
  return exclusao(existencia({ ler, apagar }), []);
}
