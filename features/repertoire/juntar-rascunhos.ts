import { hashKey } from '@tanstack/react-query';
import type { RascunhoDaMusica, RascunhoDaVersao } from '@/features/repertoire/rascunho';

/** Each field as it was changed here, and otherwise as it stands now. */
function juntar<T extends object>(antes: T, aqui: T, agora: T): T {
  const junto = { ...aqui };
  for (const campo in aqui) {
    if (hashKey([aqui[campo]]) === hashKey([antes[campo]])) junto[campo] = agora[campo];
  }
  return junto;
}

const comId = (versoes: readonly RascunhoDaVersao[], id: string | undefined) =>
  id === undefined ? undefined : versoes.find((versao) => versao.id === id);

/**
 * What to save when somebody else has saved the song while its form was open: a save sends the whole
 * song, and would take the other's work back.
 */
export function juntarRascunhos(
  antes: RascunhoDaMusica,
  aqui: RascunhoDaMusica,
  agora: RascunhoDaMusica,
): RascunhoDaMusica {
  const minhas = aqui.versoes.flatMap((versao) => {
    const original = comId(antes.versoes, versao.id);
    if (!original) return [versao];
    const atual = comId(agora.versoes, versao.id);
    if (atual) return [juntar(original, versao, atual)];
    // Deleted elsewhere. What was written into it here is kept, as a new version.
    return hashKey([versao]) === hashKey([original]) ? [] : [{ ...versao, id: undefined }];
  });
  const deOutros = agora.versoes.filter(
    ({ id }) => id && !comId(antes.versoes, id) && !comId(aqui.versoes, id),
  );
  const versoes = [...minhas, ...deOutros];
  return {
    ...juntar(antes, aqui, agora),
    versoes: versoes.length > 0 ? versoes : aqui.versoes,
  };
}
