import { hashKey } from '@tanstack/react-query';
import {
  type RascunhoDaMusica,
  type RascunhoDaVersao,
  versaoParaInput,
} from '@/features/repertoire/rascunho';

const mesmo = (um: unknown, outro: unknown) => hashKey([um]) === hashKey([outro]);

/** Each field as it was changed here, and otherwise as it stands now. */
export function juntar<T extends object>(antes: T, aqui: T, agora: T): T {
  const junto = { ...aqui };
  for (const campo in aqui) if (mesmo(aqui[campo], antes[campo])) junto[campo] = agora[campo];
  return junto;
}

/** With what was put in here and there, without what either has taken out. */
function juntarListas<T>(antes: readonly T[], aqui: readonly T[], agora: readonly T[]): T[] {
  if (mesmo(aqui, antes)) return [...agora];
  const tem = (lista: readonly T[], item: T) => lista.some((outro) => mesmo(outro, item));
  return [
    ...aqui.filter((item) => !tem(antes, item) || tem(agora, item)),
    ...agora.filter((item) => !tem(antes, item) && !tem(aqui, item)),
  ];
}

const juntarVersoes = (
  antes: RascunhoDaVersao,
  aqui: RascunhoDaVersao,
  agora: RascunhoDaVersao,
): RascunhoDaVersao => ({
  ...juntar(antes, aqui, agora),
  chave: aqui.chave,
  classificacoes: juntarListas(antes.classificacoes, aqui.classificacoes, agora.classificacoes),
  referencias: juntarListas(antes.referencias, aqui.referencias, agora.referencias),
});

const comId = (versoes: readonly RascunhoDaVersao[], id: string | undefined) =>
  id === undefined ? undefined : versoes.find((versao) => versao.id === id);

type Lados = {
  /** The song as the form began with it. */
  antes: RascunhoDaMusica;
  aqui: RascunhoDaMusica;
  /** As it stands on the server. */
  agora: RascunhoDaMusica;
};

/**
 * What to save when somebody else has saved the song while its form was open: a save sends the whole
 * song, and would take the other's work back.
 */
export function juntarRascunhos({ antes, aqui, agora }: Lados): RascunhoDaMusica {
  const minhas = aqui.versoes.flatMap((versao) => {
    const original = comId(antes.versoes, versao.id);
    if (!original) return [versao];
    const atual = comId(agora.versoes, versao.id);
    if (atual) return [juntarVersoes(original, versao, atual)];
    // Deleted elsewhere. What was written into it here is kept, as a new version.
    return mesmo(versao, original) ? [] : [{ ...versao, id: undefined }];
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

const conteudo = (versao: RascunhoDaVersao) =>
  hashKey([{ ...versaoParaInput(versao), id: undefined }]);

/**
 * The same sides for a form that has sent the song before, whether or not an answer came. The versions
 * that it has added are its own, not another leader's; one that it has taken out is a new one when it is
 * put back.
 */
export function reconhecerEnvio(enviado: RascunhoDaMusica, { antes, aqui, agora }: Lados): Lados {
  const livres = agora.versoes.filter(({ id }) => !comId(antes.versoes, id));
  const criadas = enviado.versoes.flatMap((versao) => {
    if (comId(antes.versoes, versao.id)) return [];
    const lugar = livres.findIndex((outra) =>
      versao.id ? outra.id === versao.id : conteudo(outra) === conteudo(versao),
    );
    return livres.splice(lugar, lugar < 0 ? 0 : 1).map(({ id }) => ({ ...versao, id }));
  });
  const idDe = ({ id, chave }: RascunhoDaVersao) =>
    comId(enviado.versoes, id) || comId(agora.versoes, id)
      ? id
      : criadas.find((criada) => criada.chave === chave)?.id;
  return {
    antes: { ...antes, versoes: [...antes.versoes, ...criadas] },
    aqui: { ...aqui, versoes: aqui.versoes.map((versao) => ({ ...versao, id: idDe(versao) })) },
    agora,
  };
}
