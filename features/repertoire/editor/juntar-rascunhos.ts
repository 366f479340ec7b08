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

type Versoes = readonly RascunhoDaVersao[];

const comId = (versoes: Versoes, id: string | undefined) =>
  id === undefined ? undefined : versoes.find((versao) => versao.id === id);

type Lados = {
  /** The form's draft as it was when the church last held what it says. */
  antes: RascunhoDaMusica;
  aqui: RascunhoDaMusica;
  /** The song as it stands on the server. */
  agora: RascunhoDaMusica;
};

/**
 * What to save when somebody else has saved the song while its form was open: a save sends the whole
 * song, and would take the other's work back.
 */
export function juntarRascunhos({ antes, aqui, agora }: Lados): RascunhoDaMusica {
  const idDe = ({ id, chave }: RascunhoDaVersao) => {
    const salva = antes.versoes.find((versao) => versao.chave === chave)?.id ?? id;
    // Taken out, saved and put back: that makes it a new one.
    return comId(antes.versoes, salva) || comId(agora.versoes, salva) ? salva : undefined;
  };
  const daqui = aqui.versoes.map((versao) => ({ ...versao, id: idDe(versao) }));
  const minhas = daqui.flatMap((versao) => {
    const original = comId(antes.versoes, versao.id);
    if (!original) return [versao];
    const atual = comId(agora.versoes, versao.id);
    if (atual) return [juntarVersoes(original, versao, atual)];
    // Deleted elsewhere. What was written into it here is kept, as a new version.
    return mesmo(versao, original) ? [] : [{ ...versao, id: undefined }];
  });
  const deOutros = agora.versoes.filter(
    ({ id }) => id && !comId(antes.versoes, id) && !comId(daqui, id),
  );
  const versoes = [...minhas, ...deOutros];
  return {
    ...juntar(antes, aqui, agora),
    versoes: versoes.length > 0 ? versoes : daqui,
  };
}

const conteudo = (versao: RascunhoDaVersao) =>
  hashKey([{ ...versaoParaInput(versao), id: undefined }]);

/** A draft that was sent, with the ids that its new versions have got if it has arrived. */
export function reconhecerVersoes({ antes, aqui, agora }: Lados): RascunhoDaMusica {
  const livres = agora.versoes.filter(({ id }) => !comId(antes.versoes, id));
  const versoes = aqui.versoes.map((versao) => {
    const conhecida = antes.versoes.find(({ chave }) => chave === versao.chave);
    if (conhecida) return { ...versao, id: conhecida.id };
    const lugar = livres.findIndex((outra) => conteudo(outra) === conteudo(versao));
    const [gravada] = lugar < 0 ? [] : livres.splice(lugar, 1);
    return gravada ? { ...versao, id: gravada.id } : versao;
  });
  return { ...aqui, versoes };
}
