import { createHash } from 'node:crypto';
import { paisagem, recibo, retrato } from '@/local-church/desenhos';
import type { Arquivo } from '@/local-church/registros/arquivos';

/** A picture is drawn when somebody first looks at it. */
function desenho(nome: string, desenhar: () => Buffer<ArrayBuffer>, comprovante = false): Arquivo {
  let pronto: Buffer<ArrayBuffer> | undefined;
  return {
    id: `${createHash('md5').update(nome).digest('hex')}.png`,
    tipo: 'image/png',
    comprovante,
    conteudo: () => {
      pronto ??= desenhar();
      return pronto;
    },
  };
}

const capa = (nome: string, ceu: string, chao: string) =>
  desenho(nome, () => paisagem(960, 540, ceu, chao));
const disco = (nome: string, ceu: string, chao: string) =>
  desenho(nome, () => paisagem(300, 300, ceu, chao));
const rosto = (nome: string, fundo: string, pele: string, cabelo: string, roupa: string) =>
  desenho(nome, () => retrato(fundo, pele, cabelo, roupa));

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
  recibo: desenho('recibo', recibo, true),
  clara: rosto('clara', '#c36fad', '#c08460', '#2b1a12', '#fff7c9'),
};

export type NomeDaImagem = keyof typeof IMAGENS;

export const caminhoDaImagem = (nome: NomeDaImagem) => `/api/arquivos/${IMAGENS[nome].id}`;

export const seedArquivos = (): Arquivo[] => Object.values(IMAGENS);
