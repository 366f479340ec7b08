/*
 * Holds the catalogue of management sections and picks from it what one member sees in one
 * ministry. The groups are constants; `gruposDaGestao` puts them in order by the kind of ministry,
 * its modules and the member's rights, and `rotaDaSecao` turns a chosen section into an address. A
 * section's id is thus part of its route: renaming one here means renaming its page too.
 */
import type { MinistrySummary } from '@/core/data/ministries';
import { rotaDaGestao, rotaDeEscalar } from '@/core/rotas';
import type { Exigencia } from '@/features/management/direito';

/**
 * `id` is what `rotaDaSecao` builds the address from, so two groups may share one: "equipe" stands
 * in both `EQUIPE` and `PESSOAS` and leads to the same page.
 */
export type SecaoDaGestao = {
  id: string;
  rotulo: string;
  descricao: string;
  /** What its screen asks for, unless that is the right to write. */
  exige?: Exigencia;
};

export type GrupoDaGestao = { id: string; rotulo: string; secoes: readonly SecaoDaGestao[] };

const secao = (id: string, rotulo: string, descricao: string): SecaoDaGestao => ({
  id,
  rotulo,
  descricao,
});

/**
 * Marks a whole group with one requirement. It copies the sections and leaves those it was given
 * as they were.
 */
const exigindo = (exige: Exigencia, secoes: SecaoDaGestao[]) =>
  secoes.map((s) => ({ ...s, exige }));

/**
 * "escalar" is the one id that `rotaDaSecao` treats apart; the others go through `rotaDaGestao`.
 */
const ESCALAS: GrupoDaGestao = {
  id: 'escalas',
  rotulo: 'Escalas',
  secoes: [
    secao('escalar', 'Escalar', 'Quem serve em cada culto do mês'),
    secao('quantas', 'Quantas vezes', 'Quanto cada um serve no mês'),
    secao('disponibilidade', 'Disponibilidade', 'Pedir e ver em quais cultos cada um pode'),
    secao('indisponibilidades', 'Indisponibilidades', 'Quem não pode em cada dia'),
    secao('metricas', 'Métricas', 'Como as escalas estão indo'),
  ],
};

const EQUIPE: GrupoDaGestao = {
  id: 'equipe',
  rotulo: 'Equipe',
  secoes: [
    secao('equipe', 'Equipe', 'Quem faz parte, funções e vínculo'),
    secao('querem', 'Querem servir', 'Quem pediu pelo app para entrar'),
    secao('funcoes', 'Funções', 'O que cada um faz no culto'),
  ],
};

const PRESENCA: GrupoDaGestao = {
  id: 'presenca',
  rotulo: 'Presença',
  secoes: [
    secao('presenca', 'Lista do mês', 'O check-in de quem serviu'),
    secao('resumo-presenca', 'Resumo', 'A presença de cada um no mês'),
  ],
};

/**
 * Carries no `exige`, so these pages ask for the right to write. The group shows only where the
 * ministry has the "repertorio" module.
 */
const LOUVOR: GrupoDaGestao = {
  id: 'louvor',
  rotulo: 'Louvor',
  secoes: [
    secao('modelos-de-roteiro', 'Modelos de roteiro', 'Os momentos do culto, prontos para usar'),
    secao('mais-tocadas', 'Mais tocadas', 'As músicas mais usadas no período'),
    secao('classificacoes', 'Classificações', 'Adoração, Alegria, Louvor e as outras'),
    secao('lixeira', 'Lixeira', 'Músicas excluídas, para restaurar'),
  ],
};

/**
 * Two groups under one right: they come and go together, and every section in them asks for
 * "kids".
 */
const KIDS: readonly GrupoDaGestao[] = [
  {
    id: 'criancas',
    rotulo: 'Crianças',
    secoes: exigindo('kids', [
      secao('criancas', 'Crianças e responsáveis', 'Cadastro, alergias e quem pode buscar'),
      secao('turmas', 'Turmas', 'Faixa etária e professores'),
    ]),
  },
  {
    id: 'salas',
    rotulo: 'Salas e check-in',
    secoes: exigindo('kids', [
      secao('salas', 'Salas', 'Que sala abre em cada culto'),
      secao('impressora', 'Check-in e impressora', 'Etiquetas e o QR code da entrada'),
    ]),
  },
];

/**
 * Has the same group id as `COMUNICACAO_DO_GRUPO`. The two never meet in one result, so the id
 * still works as a key on the screen.
 */
const COMUNICACAO_DA_EQUIPE: GrupoDaGestao = {
  id: 'comunicacao',
  rotulo: 'Comunicação',
  secoes: [
    secao('avisos', 'Avisos', 'O que a equipe vê no app'),
    secao('agenda', 'Agenda', 'Reuniões, ensaios e treinamentos'),
  ],
};

/**
 * The counterpart of `EQUIPE` for a ministry that isn't a service: the same page under another
 * title, without the requests to serve and the functions.
 */
const PESSOAS: GrupoDaGestao = {
  id: 'pessoas',
  rotulo: 'Participantes',
  secoes: [secao('equipe', 'Participantes', 'Quem faz parte do ministério')],
};

const COMUNICACAO_DO_GRUPO: GrupoDaGestao = {
  id: 'comunicacao',
  rotulo: 'Comunicação',
  secoes: [
    secao('avisos', 'Avisos', 'O que o grupo vê no app'),
    secao('agenda', 'Agenda', 'Encontros e eventos'),
    secao('banners', 'Banners', 'As imagens do topo da área'),
    secao('versiculo', 'Versículo', 'O versículo do dia'),
  ],
};

const VIDA_DO_GRUPO: GrupoDaGestao = {
  id: 'vida',
  rotulo: 'Vida do grupo',
  secoes: [
    secao('estudos', 'Estudos', 'O material para estudar junto'),
    secao('celulas', 'Células', 'Onde e quando o grupo se reúne'),
    secao('oracao', 'Pedidos de oração', 'O que o grupo pediu'),
    secao('testemunhos', 'Testemunhos', 'As histórias que o grupo contou'),
  ],
};

/**
 * Asks for "financeiro" on each section, which is why a treasurer who may not write still gets
 * this group.
 */
const FINANCEIRO: GrupoDaGestao = {
  id: 'financeiro',
  rotulo: 'Financeiro',
  secoes: exigindo('financeiro', [
    secao('caixa', 'Caixa', 'Entradas, saídas e o saldo'),
    secao('mensalidades', 'Mensalidades', 'Quem pagou e quem está em atraso'),
    secao('acoes', 'Ações', 'Acampamentos, eventos e arrecadações'),
    secao('prestacao', 'Prestação de contas', 'Resumo do período'),
  ]),
};

const AJUSTES: GrupoDaGestao = {
  id: 'ajustes',
  rotulo: 'Ajustes',
  secoes: [
    secao('aparencia', 'Aparência', 'Cor, capa e logo do ministério'),
    secao('modulos', 'Módulos', 'Ligar o repertório e a conversa'),
  ],
};

/**
 * The three rights are independent. `escrever` opens the common groups, while the other two each
 * add their own.
 */
type Direitos = { escrever: boolean; financeiro: boolean; kids: boolean };

/** What the member finds in the ministry's "Gestão", in order. */
export function gruposDaGestao(
  { servico, abas }: Pick<MinistrySummary, 'servico' | 'abas'>,
  direitos: Direitos,
): GrupoDaGestao[] {
  // Each optional part is a list, empty when it doesn't apply, so that spreading it below adds
  // nothing and leaves no gap.
  const kids = direitos.kids ? KIDS : [];
  const financeiro = direitos.financeiro ? [FINANCEIRO] : [];
  const louvor = abas.includes('repertorio') ? [LOUVOR] : [];
  // Without the right to write, the kind of ministry and its modules no longer matter. Someone
  // with `financeiro` alone gets one group; with no right at all the result is empty.
  if (!direitos.escrever) return [...kids, ...financeiro];
  // The order here is the order on the screen. A leader of a service with `repertorio` and no
  // further right gets Escalas, Equipe, Presença, Louvor, Comunicação, Ajustes. The second list
  // leaves out `kids` even when that right is given.
  return servico
    ? [ESCALAS, EQUIPE, PRESENCA, ...louvor, ...kids, COMUNICACAO_DA_EQUIPE, ...financeiro, AJUSTES]
    : [PESSOAS, COMUNICACAO_DO_GRUPO, ...louvor, VIDA_DO_GRUPO, ...financeiro, AJUSTES];
}

/** The month builder stands at an address of its own. */
export const rotaDaSecao = ({ id }: SecaoDaGestao, ministerioId: string) =>
  id === 'escalar' ? rotaDeEscalar(ministerioId) : rotaDaGestao(id, ministerioId);
