import type { Classificacoes, Musica, Pasta } from '@/local-church/registros/repertorio';
import { instanteDe, somarDias } from '@/local-church/tempo';

const LOUVOR = 'min-louvor';

// biome-ignore format: one title a line would bury the rest of the file
const TITULOS = [
  'Luz na Varanda', 'Semente e Chuva', 'Casa de Portas Abertas', 'O Pão que Repartimos',
  'Amanhece em Nós', 'Barco no Cais', 'Mesa Posta', 'Voz no Vale', 'Lamparina',
  'Cantiga de Gratidão', 'Depois do Deserto', 'Fonte no Quintal', 'Um Só Abraço',
  'Firme o Passo', 'Terra Molhada', 'Sino de Domingo', 'Águas do Meio-Dia', 'Colheita',
  'Quando Eu Chorei', 'Jardim ao Entardecer', 'Tua Mão na Minha', 'Aprendiz', 'Vela Acesa',
  'Ninguém Fica de Fora', 'Manto e Coroa', 'Raiz Profunda', 'Céu de Outubro', 'Primeiro Amor',
  'Todo Fôlego', 'Rede na Outra Margem', 'Descanso', 'Nova Canção da Serra', 'Paz que Fica',
  'Pequenos Começos', 'Ponte', 'Silêncio e Louvor', 'Eu Te Vi de Longe', 'Trigo Dourado',
  'Alegria da Casa', 'Vem Sentar à Mesa', 'Pastor dos Montes', 'Orvalho', 'Fogo no Altar da Vila',
  'Meu Socorro Vem', 'Mil Gerações', 'Barro e Mãos', 'Palavra Viva', 'Noite Sem Medo',
  'O Peso Ficou para Trás', 'Roda de Louvor', 'Espera', 'Corre, Menino', 'Três Estrelas',
  'Presépio de Barro', 'Azeite', 'Perdão Sem Conta', 'Canto dos Simples', 'Travessia',
  'Sol da Justiça', 'Bem Perto', 'Tamborim', 'A Última Palavra', 'Amém da Manhã', 'Cidade Acordada',
];

/** "Cidade Acordada". */
export const NA_LIXEIRA = TITULOS.length - 1;

const ARTISTAS = ['Vozes do Vale', 'Coral da Serra', 'Irmãos Peixoto', 'Grupo Alvorecer', ''];
const TONS = ['G', 'D', 'A', 'E', 'C', 'Em', 'F', 'Bm', 'Bb', 'Db'];
const CLASSIFICACOES = ['Adoração', 'Celebração', 'Ceia', 'Oferta', 'Infantil', 'Natal'];

export const musicaId = (ordem: number) => `musica-${ordem % TITULOS.length}`;
export const versaoId = (ordem: number) => `${musicaId(ordem)}-original`;

const daLista = (lista: string[], posicao: number) => lista[posicao % lista.length] ?? '';

export function seedMusicas(hoje: string): Musica[] {
  return TITULOS.map((titulo, ordem) => {
    const letra = `https://letras.orvu.example/${ordem + 1}`;
    const original = {
      id: versaoId(ordem),
      nome: 'Original',
      tom: ordem === 12 ? 'tom da Ana' : daLista(TONS, ordem),
      bpm: ordem % 7 === 3 ? null : 64 + ((ordem * 11) % 76),
      duracao_segundos: ordem % 9 === 5 ? null : 190 + ((ordem * 37) % 170),
      observacao: null,
      classificacoes: [daLista(CLASSIFICACOES, ordem)],
      video: null,
      letra,
      cifra: ordem % 2 ? `https://cifras.orvu.example/${ordem + 1}` : null,
      audio: null,
      referencias: [],
    };
    const acustica = {
      ...original,
      id: `${musicaId(ordem)}-acustica`,
      nome: 'Acústica',
      tom: daLista(TONS, ordem + 1),
      observacao: 'Só violão e vozes até o segundo refrão.',
      referencias: [{ titulo: 'Ensaio gravado', url: `https://ensaios.orvu.example/${ordem + 1}` }],
    };
    return {
      id: musicaId(ordem),
      ministerio_id: LOUVOR,
      titulo,
      artista: daLista(ARTISTAS, ordem),
      album: ordem % 4 === 0 ? 'Canções da Varanda' : null,
      observacao: null,
      capa: null,
      atualizada_em: instanteDe(somarDias(hoje, -1 - ordem), '20:00'),
      na_lixeira: ordem === NA_LIXEIRA,
      versoes: titulo === 'Aprendiz' ? [] : ordem % 5 === 0 ? [original, acustica] : [original],
    };
  });
}

export const seedClassificacoes = (): Classificacoes[] => [{ id: LOUVOR, nomes: CLASSIFICACOES }];

export const seedPastas = (): Pasta[] => [
  {
    id: 'pasta-ceia',
    ministerio_id: LOUVOR,
    nome: 'Ceia',
    descricao: 'Para o primeiro domingo do mês',
    itens: [3, 6, 39].map((ordem) => ({ musica_id: musicaId(ordem), versao_id: null })),
  },
  {
    id: 'pasta-ensaiar',
    ministerio_id: LOUVOR,
    nome: 'A ensaiar',
    descricao: null,
    itens: [0, 5, 10].map((ordem) => ({
      musica_id: musicaId(ordem),
      versao_id: `${musicaId(ordem)}-acustica`,
    })),
  },
  { id: 'pasta-natal', ministerio_id: LOUVOR, nome: 'Natal', descricao: null, itens: [] },
];
