import { ApiError } from '@/core/api/errors';
import { type Escrita, escritaDeMudanca } from '@/core/data/escrita';
import { abrirSala, alterarSala, apagarSala, lerSalas } from '@/features/kids/gestao/dados';
import { diz, soOMudado } from '@/features/kids/gestao/mudados';
import { type DadosDaSala, linhaDaSala, type Sala } from '@/features/kids/gestao/registros';
import type { MemberResources } from '@/session/member-watcher';

export const JA_TEM_SALA = 'Esta turma já tem uma sala neste culto.';

type LinhaDaSala = ReturnType<typeof linhaDaSala>;

const comoEsta = (sala: Sala) => ({
  turma_id: sala.turmaId,
  evento_id: sala.eventoId,
  data: sala.data.slice(0, 10),
  hora_inicio: sala.horaInicio,
  hora_fim: sala.horaFim,
  hora_checkin_inicio: sala.horaCheckinInicio,
  capacidade: sala.capacidade,
});

const estaAssim = (sala: Sala, linha: Partial<LinhaDaSala>) => diz(comoEsta(sala), linha);

/** "2 salas abertas. Uma não abriu; confira a lista." */
export function textoDasAbertas(abertas: number, pedidas: number): string {
  const abriram = abertas > 1 ? `${abertas} salas abertas.` : 'Sala aberta.';
  const faltam = pedidas - abertas;
  if (faltam === 0) return abriram;
  return `${abriram} ${faltam === 1 ? 'Uma não abriu' : `${faltam} não abriram`}; confira a lista.`;
}

/**
 * Opens a room for each of these classes, one after the other, and tells how many stand. Fails when none
 * does. What another leader has opened meanwhile isn't opened a second time.
 */
export function aberturaDeSalas(
  { api }: MemberResources,
  dados: Omit<DadosDaSala, 'turmaId'>,
  turmas: readonly string[],
): Escrita<number> {
  const pedidas = turmas.map((turmaId) => ({ ...dados, turmaId }));
  const quantasEstao = async () => {
    const salas = await lerSalas(api);
    return pedidas.filter((pedida) => salas.some((sala) => estaAssim(sala, linhaDaSala(pedida))))
      .length;
  };
  return {
    gravar: async () => {
      const antes = await lerSalas(api);
      let abertas = 0;
      let falha: unknown;
      for (const pedida of pedidas) {
        const ja = antes.find(
          ({ turmaId, eventoId }) => turmaId === pedida.turmaId && eventoId === dados.culto.id,
        );
        try {
          if (!ja) await abrirSala(api, pedida);
          else if (!estaAssim(ja, linhaDaSala(pedida))) throw new ApiError(409, JA_TEM_SALA);
          abertas += 1;
        } catch (erro) {
          falha = erro;
        }
      }
      // Some may have arrived although their replies were lost.
      if (falha) abertas = await quantasEstao().catch(() => abertas);
      if (abertas === 0) throw falha;
      return abertas;
    },
    procurar: async () => (await quantasEstao()) || undefined,
    encerrar: () => {},
  };
}

/** Sends what is to be otherwise than the room was when the form opened. */
export function mudancaDaSala(
  { api }: MemberResources,
  aoAbrir: Sala,
  dados: DadosDaSala,
): Escrita<Sala> {
  const mudados = soOMudado(comoEsta(aoAbrir), linhaDaSala(dados, aoAbrir));
  if (Object.keys(mudados).length === 0) {
    return escritaDeMudanca(
      async () => aoAbrir,
      async () => aoAbrir,
    );
  }
  return escritaDeMudanca(
    () => alterarSala(api, aoAbrir.id, mudados),
    async () =>
      (await lerSalas(api)).find((sala) => sala.id === aoAbrir.id && estaAssim(sala, mudados)),
  );
}

export const exclusaoDaSala = ({ api }: MemberResources, salaId: string): Escrita<unknown> =>
  escritaDeMudanca<unknown>(
    () => apagarSala(api, salaId),
    async () => (await lerSalas(api)).every(({ id }) => id !== salaId),
  );
