import { ApiError } from '@/core/api/errors';
import { textoDeQuemSaiu } from '@/core/data/checkin/kids-checkin-rules';
import { readNow } from '@/core/data/data-cache';
import { type Escrita, gravarConferindo } from '@/core/data/escrita';
import { comparar } from '@/core/domain/comparar';
import { mesmo } from '@/core/domain/juntar-mudancas';
import {
  darSaidaDoGrupo,
  darSaidaNaSala,
  lerPresencaDaSala,
  presencaDaSalaOptions,
} from '@/features/kids/gestao/dados';
import type { CriancaNaChamada, PresencaDaSala } from '@/features/kids/gestao/registros';
import type { MemberResources } from '@/session/member-watcher';

type Chamada = { ministerioId: string; salaId: string };

/** Whom the question named, and nobody else, whatever the roll call shows by now. */
export type SaidaPedida =
  | { tipo: 'crianca'; id: string; nomes: readonly [string] }
  | { tipo: 'grupo'; id: string; codigo: string; nomes: readonly string[] };

const emOrdem = (nomes: readonly string[]) => [...nomes].sort(comparar);

/** These have left since the question was asked; `undefined` where all of them are still in the room. */
function quemSaiu(saida: SaidaPedida, { criancas, grupos }: PresencaDaSala) {
  const doGrupo = grupos.find(({ grupoId }) => grupoId === saida.id)?.nomes ?? [];
  const estao =
    saida.tipo === 'crianca'
      ? criancas.some(({ criancaId, presente }) => presente && criancaId === saida.id)
      : mesmo(emOrdem(doGrupo), emOrdem(saida.nomes));
  if (estao) return undefined;
  // A child of another family may be called like one who is still inside.
  const daSaida = ({ criancaId, nome }: CriancaNaChamada) =>
    saida.tipo === 'crianca'
      ? criancaId === saida.id
      : saida.nomes.includes(nome) && !doGrupo.includes(nome);
  return criancas
    .filter(daSaida)
    .flatMap(({ nome, presente, saidaEm }) => (saidaEm && !presente ? [{ nome, saidaEm }] : []));
}

/**
 * Takes children out of their room, and says so. Somebody else may have taken them home while the screen
 * lay in a pocket: then nothing is sent, for whoever stands at the door must know who went, and when.
 */
export function saidaDaSala(
  { api, cache, scope }: MemberResources,
  { ministerioId, salaId }: Chamada,
  saida: SaidaPedida,
): Escrita<string> {
  const enviar = () =>
    saida.tipo === 'crianca'
      ? darSaidaNaSala(api, salaId, saida.id)
      : darSaidaDoGrupo(api, salaId, saida.id);
  const procurar = async () => {
    const chamada = await lerPresencaDaSala(api, salaId);
    const dentro =
      saida.tipo === 'crianca'
        ? chamada.criancas.some(({ criancaId, presente }) => presente && criancaId === saida.id)
        : chamada.grupos.some(({ grupoId }) => grupoId === saida.id);
    return dentro ? undefined : textoDeQuemSaiu(quemSaiu(saida, chamada) ?? []);
  };
  return {
    gravar: async () => {
      const options = presencaDaSalaOptions(api, scope, ministerioId, salaId);
      const sairam = quemSaiu(saida, await readNow(cache, options));
      if (sairam) throw new ApiError(409, textoDeQuemSaiu(sairam));
      await gravarConferindo(enviar, procurar, { recusaVale: true });
      return saida.tipo === 'crianca'
        ? `Saída de ${saida.nomes[0]} registrada.`
        : `Saída do grupo ${saida.codigo} registrada.`;
    },
    // Found only later, it may have been somebody else's doing: the hour says what is known.
    procurar,
  };
}
