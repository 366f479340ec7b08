import type { Sugestao } from '@/local-church/registros/sugestoes';
import { instanteDe, somarDias } from '@/local-church/tempo';

/** Asked for yesterday, about one period only. */
export const seedSugestoes = (hoje: string): Sugestao[] => [
  {
    id: 'sugestao-de-ontem',
    ministerio_id: 'min-louvor',
    tipo: 'equipe',
    meses: 3,
    gerada_em: instanteDe(somarDias(hoje, -1), '21:05'),
    modelo: 'regras-da-igreja-local',
    enviado: 'Pessoa 1: serviu 10 vezes\nPessoa 2: serviu 7 vezes\nBateria: 3 vagas',
    itens: [
      {
        titulo: 'Convide mais alguém para Bateria',
        motivo: 'Só uma pessoa toca, e a função ficou vaga em 3 cultos.',
        secao: 'equipe',
        util: true,
      },
      {
        titulo: 'Dê um domingo de folga para Lucas Amaral',
        motivo: 'Ele esteve em todos os cultos do período.',
        secao: 'quantas',
        util: null,
      },
    ],
  },
];
