/*
 * Declares the pictures and documents of the seed and gives their paths to the other seeds. An id
 * is a hash of the name plus the extension, so a path is known without making the content and
 * stays the same between runs. The content itself is made on the first call of conteudo and kept.
 */
import { createHash } from 'node:crypto';
import { paisagem, recibo, retrato } from '@/local-church/desenhos';
import { melodia, pagina } from '@/local-church/documentos';
import type { Arquivo } from '@/local-church/registros/arquivos';

/** A file is made when somebody first opens it. */
function arquivo(
  nome: string,
  [extensao, tipo]: [extensao: string, tipo: string],
  fazer: () => Buffer<ArrayBuffer>,
  comprovante = false,
): Arquivo {
  // Kept per file and filled by the first call; later calls get the same buffer, so writing into
  // it would change the file for whoever reads it next.
  let pronto: Buffer<ArrayBuffer> | undefined;
  return {
    id: `${createHash('md5').update(nome).digest('hex')}.${extensao}`,
    tipo,
    comprovante,
    conteudo: () => {
      pronto ??= fazer();
      return pronto;
    },
  };
}

/**
 * The annotation keeps this a pair; inferred as string[], it would not fit the second parameter of
 * arquivo.
 */
const PNG: [string, string] = ['png', 'image/png'];

const capa = (nome: string, ceu: string, chao: string) =>
  arquivo(nome, PNG, () => paisagem(960, 540, ceu, chao));
const disco = (nome: string, ceu: string, chao: string) =>
  arquivo(nome, PNG, () => paisagem(300, 300, ceu, chao));
const rosto = (nome: string, fundo: string, pele: string, cabelo: string, roupa: string) =>
  arquivo(nome, PNG, () => retrato(fundo, pele, cabelo, roupa));

/**
 * Left without a type annotation so that NomeDaImagem is the exact set of keys, and a wrong name
 * fails to compile. The name passed in, not the key, makes the id, so it must not repeat for the
 * same extension.
 */
const IMAGENS = {
  vigilia: capa('vigilia', '#1b2a4a', '#243f66'),
  domingo: capa('domingo', '#2989c8', '#15803d'),
  retiro: capa('retiro', '#cc7a26', '#7c3aed'),
  jovens: capa('jovens', '#7a5ccc', '#106fb1'),
  louvor: capa('louvor', '#7c3aed', '#2b1a4f'),
  varanda: disco('varanda', '#cc7a26', '#be123c'),
  serra: disco('serra', '#0f766e', '#1b2a4a'),
  ana: rosto('ana', '#b0579c', '#c98d66', '#2b1a12', '#f6e3f1'),
  davi: rosto('davi', '#106fb1', '#8d5a3b', '#17110e', '#dcebf7'),
  kezia: rosto('kezia', '#cc7a26', '#7a4a30', '#120d0b', '#fff0dd'),
  caio: rosto('caio', '#2f8a73', '#e0ac86', '#5b3a22', '#e2f4ee'),
  rebeca: rosto('rebeca', '#7a5ccc', '#e8bd9c', '#8a4b2a', '#ece6fb'),
  jose: rosto('jose', '#0f766e', '#a86f4c', '#9a9a9a', '#dff3f0'),
  recibo: arquivo('recibo', PNG, recibo, true),
  clara: rosto('clara', '#c36fad', '#c08460', '#2b1a12', '#fff7c9'),
};

export type NomeDaImagem = keyof typeof IMAGENS;

export const caminhoDaImagem = (nome: NomeDaImagem) => `/api/arquivos/${IMAGENS[nome].id}`;

const DOCUMENTOS = {
  guia: arquivo('guia', ['pdf', 'application/pdf'], () => pagina('Guia para os encontros')),
  cantico: arquivo('cantico', ['wav', 'audio/wav'], () => melodia([262, 330, 392, 330, 262])),
};

export const caminhoDoDocumento = (nome: keyof typeof DOCUMENTOS) =>
  `/api/arquivos/${DOCUMENTOS[nome].id}`;

/**
 * Paths are handed out from these same two objects, so a new entry in either is also seeded here.
 */
export const seedArquivos = (): Arquivo[] => [
  ...Object.values(IMAGENS),
  ...Object.values(DOCUMENTOS),
];
