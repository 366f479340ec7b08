import { hashKey } from '@tanstack/react-query';
import { juntarCampos, juntarListas, type Mudancas, mesmo } from '@/core/domain/juntar-mudancas';
import {
  type RascunhoDaMusica,
  type RascunhoDaVersao,
  versaoParaInput,
} from '@/features/repertoire/rascunho';

const juntarVersao = (mudancas: Mudancas<RascunhoDaVersao>): RascunhoDaVersao =>
  juntarCampos(mudancas, {
    id: ({ deles }) => deles,
    chave: ({ minha }) => minha,
    classificacoes: (nomes) => juntarListas(nomes, { id: (nome) => nome }),
    referencias: (links) => juntarListas(links, { id: ({ titulo, url }) => `${url} ${titulo}` }),
  });

/** The church gives a new version its id, and the answer that tells it may be lost. */
const conteudo = (versao: RascunhoDaVersao) =>
  hashKey([{ ...versaoParaInput(versao), id: undefined }]);

const MARCAS_DA_VERSAO = {
  id: ({ id, chave }: RascunhoDaVersao) => id ?? `nova ${chave}`,
  nome: conteudo,
  juntar: juntarVersao,
};

function juntarVersoes({ antes, deles, minha }: Mudancas<RascunhoDaVersao[]>): RascunhoDaVersao[] {
  const naIgreja = new Set(deles.flatMap((versao) => [versao.id, conteudo(versao)]));
  const minhas = minha.map((versao) => {
    const original = antes.find(({ chave }) => chave === versao.chave);
    const id = original?.id ?? versao.id;
    // What was written here into a version that is gone is kept, as a new one.
    const ficou =
      naIgreja.has(id) ||
      (original && naIgreja.has(conteudo(original))) ||
      mesmo({ ...versao, id }, original);
    return { ...versao, id: ficou ? id : undefined };
  });
  // And what others have written into one that was taken out here.
  const mudada = (versao: RascunhoDaVersao) =>
    naIgreja.has(versao.id) && !naIgreja.has(conteudo(versao));
  const conhecidas = antes.filter(
    (versao) => minha.some(({ chave }) => chave === versao.chave) || !mudada(versao),
  );
  const juntas = juntarListas({ antes: conhecidas, deles, minha: minhas }, MARCAS_DA_VERSAO);
  return juntas.length > 0 ? juntas : minhas.map((versao) => ({ ...versao, id: undefined }));
}

/**
 * What to save when somebody else has saved the song while its form was open: a save sends the whole
 * song, and would take the other's work back.
 */
export const juntarRascunhos = (mudancas: Mudancas<RascunhoDaMusica>): RascunhoDaMusica =>
  juntarCampos(mudancas, { versoes: juntarVersoes });
