import type { Crianca, Impressora, Responsavel, Sala, Turma } from '@/local-church/registros/kids';
import { cultoDeDomingoId, cultoDeHojeId, domingos } from '@/local-church/seed/agenda';
import { caminhoDaImagem } from '@/local-church/seed/imagens';
import { pessoaId } from '@/local-church/seed/pessoas';
import { somarDias } from '@/local-church/tempo';

const TURMAS: Turma[] = [
  {
    id: 'turma-bercario',
    nome: 'Berçário',
    faixa_min: 0,
    faixa_max: 2,
    cor: '#c36fad',
    sala: 'Sala 1',
  },
  {
    id: 'turma-maternal',
    nome: 'Maternal',
    faixa_min: 3,
    faixa_max: 5,
    cor: '#cc7a26',
    sala: 'Sala 2',
  },
  {
    id: 'turma-primarios',
    nome: 'Primários',
    faixa_min: 6,
    faixa_max: 8,
    cor: '#2f8a73',
    sala: 'Sala 3',
  },
  {
    id: 'turma-juniores',
    nome: 'Juniores',
    faixa_min: 9,
    faixa_max: 11,
    cor: '#106fb1',
    sala: null,
  },
];

export const seedTurmas = (): Turma[] => TURMAS;

type Registro = {
  nome: string;
  idade: number;
  sexo: 'M' | 'F';
  /** Each with the kinship. The first one may edit the record. */
  responsaveis: [quem: string, parentesco: string][];
  diferente?: Partial<Crianca>;
};

const REGISTROS: Record<string, Registro> = {
  clara: {
    nome: 'Clara Souza Lima',
    idade: 7,
    sexo: 'F',
    responsaveis: [
      ['ana', 'mae'],
      ['davi', 'pai'],
    ],
    diferente: { apelido: 'Clarinha', foto: caminhoDaImagem('clara') },
  },
  theo: {
    nome: 'Théo Souza Lima',
    idade: 4,
    sexo: 'M',
    responsaveis: [
      ['ana', 'mae'],
      ['davi', 'pai'],
    ],
    diferente: { alergias: 'amendoim', observacoes_saude: 'Usa bombinha quando está gripado.' },
  },
  miguel: {
    nome: 'Miguel Rezende',
    idade: 5,
    sexo: 'M',
    responsaveis: [
      ['tiago', 'pai'],
      ['joana', 'mae'],
    ],
  },
  alice: {
    nome: 'Alice Rezende',
    idade: 1,
    sexo: 'F',
    responsaveis: [
      ['joana', 'mae'],
      ['tiago', 'pai'],
    ],
    diferente: { revisao_pendente: true },
  },
  heitor: { nome: 'Heitor Siqueira', idade: 8, sexo: 'M', responsaveis: [['eduardo', 'pai']] },
  sofia: { nome: 'Sofia Siqueira', idade: 10, sexo: 'F', responsaveis: [['eduardo', 'pai']] },
  davizinho: { nome: 'Davi Valente', idade: 6, sexo: 'M', responsaveis: [['sergio', 'avo']] },
  livia: {
    nome: 'Lívia Mendonça',
    idade: 13,
    sexo: 'F',
    responsaveis: [['carla', 'mae']],
    diferente: { revisao_pendente: true },
  },
};

export function seedCriancas(hoje: string): Crianca[] {
  return Object.entries(REGISTROS).map(([quem, registro]) => ({
    id: `crianca-${quem}`,
    nome: registro.nome,
    apelido: null,
    data_nascimento: somarDias(hoje, -Math.round((registro.idade + 0.5) * 365.25)),
    sexo: registro.sexo,
    foto: null,
    alergias: null,
    observacoes_saude: null,
    observacoes: null,
    autoriza_imagem: true,
    autoriza_terceiros: false,
    pessoas_autorizadas: null,
    turma_id:
      TURMAS.find((t) => t.faixa_min <= registro.idade && registro.idade <= t.faixa_max)?.id ??
      null,
    revisao_pendente: false,
    ativo: true,
    ...registro.diferente,
  }));
}

export const seedResponsaveis = (): Responsavel[] =>
  Object.entries(REGISTROS).flatMap(([crianca, registro]) =>
    registro.responsaveis.map(([quem, parentesco], ordem) => ({
      id: `${crianca}-${quem}`,
      crianca_id: `crianca-${crianca}`,
      pessoa_id: pessoaId(quem),
      parentesco,
      pode_retirar: true,
      pode_editar: ordem === 0,
    })),
  );

export function seedSalas(hoje: string): Sala[] {
  const cultos = [
    ...domingos(hoje, 4, 2).map((data) => ({
      evento_id: cultoDeDomingoId(data),
      data,
      hora_inicio: '10:00',
      hora_fim: '12:15',
      hora_checkin_inicio: '09:30',
    })),
    {
      evento_id: cultoDeHojeId(hoje),
      data: hoje,
      hora_inicio: '22:30',
      hora_fim: '23:59',
      hora_checkin_inicio: '00:00',
    },
  ];
  return cultos.flatMap((culto) =>
    TURMAS.map((turma) => ({
      id: `${culto.evento_id}-${turma.id}`,
      turma_id: turma.id,
      capacidade: 15,
      ...culto,
    })),
  );
}

export const seedImpressora = (): Impressora[] => [
  { id: 'kids', ativa: true, alterado_em: null, alterado_por: null },
];
