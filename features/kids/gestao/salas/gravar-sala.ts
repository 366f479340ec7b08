import { ApiError } from '@/core/api/errors';
import type { Escrita } from '@/core/data/escrita';
import { type Edicao, exclusao, existencia, mudanca } from '@/core/data/mudanca';
import { juntarCampos, mesmo } from '@/core/domain/juntar-mudancas';
import { abrirSala, alterarSala, apagarSala, lerSalas } from '@/features/kids/gestao/dados';
import {
  type DadosDaSala,
  type Sala,
  salaDaLinha,
  salaNoCulto,
} from '@/features/kids/gestao/registros';
import type { MemberResources } from '@/session/member-watcher';

export const JA_TEM_SALA = 'Esta turma já tem uma sala neste culto.';

/** Who is inside is another matter. */
const estaAssim = (sala: Sala, { id, criancasIds, ...pedida }: Sala) =>
  mesmo(sala, { ...pedida, id: sala.id, criancasIds: sala.criancasIds });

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
  dados: DadosDaSala,
  turmas: readonly string[],
): Escrita<number> {
  const pedidas = turmas.map((turmaId) => salaNoCulto(dados, turmaId));
  const quantasEstao = async () => {
    const salas = await lerSalas(api);
    return pedidas.filter((pedida) => salas.some((sala) => estaAssim(sala, pedida))).length;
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
          else if (!estaAssim(ja, pedida)) throw new ApiError(409, JA_TEM_SALA);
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
  };
}

const acharSala = async ({ api }: MemberResources, salaId: string) =>
  (await lerSalas(api)).find(({ id }) => id === salaId);

export const edicaoDaSala = (resources: MemberResources, edicao: Edicao<Sala>, minha: Sala) =>
  mudanca(
    {
      ler: async () => {
        const sala = await acharSala(resources, minha.id);
        if (!sala) throw new ApiError(404, 'Esta sala não existe mais.');
        return sala;
      },
      gravar: (fica, era) => alterarSala(resources.api, minha.id, salaDaLinha.diferenca(fica, era)),
      juntar: juntarCampos,
      // Guardians may have checked in by it since.
      definitiva: true,
    },
    edicao,
    minha,
  );

export const exclusaoDaSala = (resources: MemberResources, sala: Sala) =>
  exclusao(
    existencia({
      ler: () => acharSala(resources, sala.id),
      apagar: () => apagarSala(resources.api, sala.id),
    }),
    sala,
  );
