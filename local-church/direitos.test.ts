import { abrirIgreja } from '@/local-church/test-api';

const LOUVOR = '/api/ministerios/min-louvor';
/**
 * This day is part of the ids of services and rooms in the sample data, so the paths below depend
 * on it.
 */
const HOJE = '2026-03-12';
const SALA = `/api/salas/vigilia-${HOJE}-turma-primarios`;

/**
 * People are tried in this order and the successful ones collected in it. Each expected list must
 * keep the same order, or the comparison fails although the rights are correct.
 */
const TODOS = ['marta', 'davi', 'ana', 'kezia', 'debora', 'sara', 'pedro'];
/** Marta administers the church; Ana serves where Davi leads. */
const LIDERANCA = ['marta', 'davi'];
/**
 * Reading the team and its roles is open to a plain member as well, whereas changing them is for
 * LIDERANCA.
 */
const EQUIPE = [...LIDERANCA, 'ana'];
const FALTA = { pessoa_id: 'pessoa-ana', evento_id: `vigilia-${HOJE}`, status: 'falta' };
/**
 * Sent both to create a notice and to replace an existing one, so it has to be complete for either
 * route.
 */
const AVISO = {
  ministerio_id: 'min-louvor',
  titulo: 'Ensaio',
  corpo: '',
  ativo: true,
  inicio_em: null,
  fim_em: null,
};
/**
 * Serves as the body of a single event and as the model of a series, where the dates are listed
 * separately.
 */
const ENCONTRO = {
  ministerio_id: 'min-louvor',
  titulo: 'Ensaio geral',
  descricao: null,
  data: '2026-04-01',
  hora: '',
  local: '',
  maps_url: null,
  categoria: 'culto',
  vagas: null,
  visibilidade: 'ministerio',
  mostrar_no_site: false,
  cancelado: false,
};
/** Kézia teaches the children; Débora was let into the module. */
const KIDS = ['marta', 'kezia', 'debora'];
/** Lists of the whole church are for everyone who leads somewhere. */
const LIDERAM = [...LIDERANCA, 'kezia'];

const ESTUDO = '/api/estudos/estudo-amizade';
/**
 * Spread into the bodies that create a study and a verse, to name the ministry whose leader must
 * be let in.
 */
const JOVENS = { ministerio_id: 'min-jovens' };
const VERSICULO = { referencia: 'Rute 1:16', texto: 'Aonde você for, eu vou.', data: HOJE };

/**
 * Addresses a schedule through its service, while ESCALA goes by the schedule's own id.
 */
const CULTO = `${LOUVOR}/escalas/culto/oracao-2026-04-08`;
const ESCALA = `${LOUVOR}/escalas/louvor-2026-03-15`;
/**
 * Used alone to fill a place and again within DADOS as the only item of a whole schedule.
 */
const VOCAL = { funcao: 'Vocal', pessoa_id: 'pessoa-lia' };
const POSTO = { funcao: 'Vocal', quantidade: 3 };
/**
 * Has no service in it: the PUT goes to a schedule that exists, and the POST adds evento_id to say
 * which service the new one is for.
 */
const DADOS = {
  nome: null,
  status: 'rascunho',
  pedir_confirmacao: true,
  observacoes: '',
  itens: [VOCAL],
};

const PEDIDO = { mes: '2026-05', respostas_ate: HOJE, recado: null };
/**
 * A fixed absence repeats weekly, so it carries a weekday and leaves both dates null.
 */
const AUSENCIA = {
  pessoa_id: 'pessoa-lia',
  tipo: 'fixa',
  data_inicio: null,
  data_fim: null,
  dia_semana: 3,
  motivo: null,
  observacao: null,
};

/**
 * The body is left out for reads, for deletions and for the actions whose path says everything.
 */
type Linha = [pedido: string, quem: string[], corpo?: object];

// Kézia shows the difference between reading and writing: she finds the lists of banners, verses,
// cells, prayers and testimonies, because she leads somewhere, but is refused when she changes an
// entry of a ministry that isn't hers. The rows on children turn this around: Davi leads a
// ministry and is still kept out, while Débora gets in without being a teacher.
test.each<Linha>([
  [`GET ${LOUVOR}/pessoas`, EQUIPE],
  [`GET ${LOUVOR}/funcoes`, EQUIPE],
  [`GET ${LOUVOR}/pessoas/candidatas?q=sara`, LIDERANCA],
  [`POST ${LOUVOR}/pessoas`, LIDERANCA, { pessoa_id: 'pessoa-sara' }],
  [`DELETE ${LOUVOR}/pessoas/pessoa-caio`, LIDERANCA],
  [`PUT ${LOUVOR}/pessoas/pessoa-caio/vinculo`, LIDERANCA, { tipo_vinculo: 'participante' }],
  [`PUT ${LOUVOR}/pessoas/pessoa-caio/funcoes`, LIDERANCA, { funcao_ids: [] }],
  [`PUT ${LOUVOR}/pessoas/pessoa-caio/tesouraria`, LIDERANCA, { tesoureiro: true }],
  [`PUT ${LOUVOR}/pessoas/pessoa-ana/lideranca`, LIDERANCA, { lidera: true }],
  [`POST ${LOUVOR}/funcoes`, LIDERANCA, { nome: 'Cajón', emoji: null }],
  [`PUT ${LOUVOR}/funcoes/min-louvor-baixo`, LIDERANCA, { nome: 'Contrabaixo', emoji: null }],
  [`DELETE ${LOUVOR}/funcoes/min-louvor-baixo`, LIDERANCA],
  ['DELETE /api/voluntarias-interesse/min-louvor-pedido-sara', LIDERANCA],
  [`GET ${LOUVOR}/presenca?mes=2026-03`, LIDERANCA],
  [`PUT ${LOUVOR}/presenca`, LIDERANCA, FALTA],
  [`GET ${LOUVOR}/presenca/qrcode`, LIDERANCA],

  [`GET ${LOUVOR}/escalas/mes?mes=2026-03`, LIDERANCA],
  [`PUT ${CULTO}/posto`, LIDERANCA, { ...VOCAL, substituir: null }],
  [`DELETE ${CULTO}/posto?funcao=Vocal&pessoa_id=pessoa-ana`, LIDERANCA],
  [`PUT ${CULTO}/postos`, LIDERANCA, { ...POSTO, mesmo_dia_no_mes: false }],
  [`PUT ${CULTO}/restaurar`, LIDERANCA, { existia: false, status: null, postos: [], itens: [] }],
  [`POST ${LOUVOR}/escalas/publicar-mes`, LIDERANCA, { mes: '2026-03' }],
  [`POST ${LOUVOR}/escalas/automatica`, LIDERANCA, { mes: '2026-03', dividir_por_igual: true }],
  [`POST ${ESCALA}/publicar`, LIDERANCA],
  [`GET ${ESCALA}/completa`, LIDERANCA],
  [`POST ${LOUVOR}/escalas`, LIDERANCA, { ...DADOS, evento_id: 'oracao-2026-04-08' }],
  [`PUT ${ESCALA}`, LIDERANCA, DADOS],
  [`DELETE ${ESCALA}`, LIDERANCA],
  [`GET ${LOUVOR}/disponibilidade`, LIDERANCA],
  [`POST ${LOUVOR}/disponibilidade/pedidos`, LIDERANCA, PEDIDO],
  [`DELETE ${LOUVOR}/disponibilidade/pedidos/pedido-deste-mes`, LIDERANCA],
  [`GET ${LOUVOR}/indisponibilidades?mes=2026-03`, LIDERANCA],
  [`POST ${LOUVOR}/indisponibilidades/previa`, LIDERANCA, AUSENCIA],
  [`POST ${LOUVOR}/indisponibilidades`, LIDERANCA, AUSENCIA],
  [`POST ${LOUVOR}/indisponibilidades/indisponivel-aula/desfazer`, LIDERANCA],
  [`DELETE ${LOUVOR}/indisponibilidades/indisponivel-aula`, LIDERANCA],
  [`POST ${LOUVOR}/indisponibilidades/indisponivel-aula/restaurar`, LIDERANCA],
  [`GET ${LOUVOR}/escalas/metricas?meses=3`, LIDERANCA],
  [`GET ${LOUVOR}/escalas/metricas/repertorio?meses=3`, LIDERANCA],
  [`GET ${LOUVOR}/escalas/sugestoes?meses=3&tipo=equipe`, LIDERANCA],
  [`POST ${LOUVOR}/escalas/sugestoes?meses=3&tipo=equipe`, LIDERANCA],
  [
    `PUT ${LOUVOR}/escalas/sugestoes/sugestao-de-ontem/itens/0/avaliacao`,
    LIDERANCA,
    { util: null },
  ],

  ['GET /api/estudos', ['marta', 'davi', 'ana', 'kezia', 'debora', 'sara']],
  [`PUT ${ESTUDO}/meu-progresso`, EQUIPE, { licao_id: 'estudo-amizade-4', concluida: true }],
  ['POST /api/estudos', LIDERANCA, { ...JOVENS, titulo: 'Jonas', ano: 2026, capa: null }],
  [`POST ${ESTUDO}/set-atual`, LIDERANCA],
  [`PATCH ${ESTUDO}`, LIDERANCA, { atual: false }],
  [`DELETE ${ESTUDO}`, LIDERANCA],
  ['GET /api/ministerio-banners', LIDERAM],
  ['PATCH /api/ministerio-banners/banner-jovens', LIDERANCA, { ordem: 0 }],
  ['DELETE /api/ministerio-banners/banner-jovens', LIDERANCA],
  ['GET /api/versiculos-dia', LIDERAM],
  ['POST /api/versiculos-dia', LIDERANCA, { ...JOVENS, ...VERSICULO }],
  ['DELETE /api/versiculos-dia/versiculo-ontem', LIDERANCA],
  ['GET /api/celulas', LIDERAM],
  ['PATCH /api/celulas/celula-vila', LIDERANCA, { hora: '21:00' }],
  ['DELETE /api/celulas/celula-vila', LIDERANCA],
  ['GET /api/pedidos-oracao', LIDERAM],
  ['PATCH /api/pedidos-oracao/pedido-prova', LIDERANCA, { destaque: true }],
  ['DELETE /api/pedidos-oracao/pedido-prova', LIDERANCA],
  ['GET /api/testemunhos', LIDERAM],
  ['DELETE /api/testemunhos/testemunho-paz', LIDERANCA],

  ['POST /api/avisos', LIDERANCA, AVISO],
  ['PUT /api/avisos/aviso-ensaio', LIDERANCA, AVISO],
  ['DELETE /api/avisos/aviso-ensaio', LIDERANCA],
  ['POST /api/eventos-ministerio', LIDERANCA, ENCONTRO],
  ['POST /api/eventos-ministerio/serie', LIDERANCA, { modelo: ENCONTRO, datas: ['2026-04-01'] }],
  ['DELETE /api/eventos-ministerio/serie/serie-jovens', LIDERANCA],
  ['PATCH /api/eventos-ministerio/louvor-reuniao', LIDERANCA, { cancelado: true }],
  ['DELETE /api/eventos-ministerio/louvor-reuniao', LIDERANCA],

  ['GET /api/criancas', KIDS],
  ['POST /api/criancas', KIDS, { nome: 'Íris', data_nascimento: '2023-01-05' }],
  ['PATCH /api/criancas/crianca-clara', KIDS, { apelido: null }],
  ['GET /api/turmas', KIDS],
  ['PATCH /api/turmas/turma-bercario', KIDS, { nome: 'Bebês' }],
  ['GET /api/salas', KIDS],
  [`PATCH ${SALA}`, KIDS, { capacidade: 20 }],
  [`GET ${SALA}/presenca`, KIDS],
  [`POST ${SALA}/presenca/crianca-bento/saida`, KIDS, {}],
  ['GET /api/crianca-responsaveis?criancaId=crianca-clara', KIDS],
  ['GET /api/crianca-responsaveis/candidatas?q=sara', KIDS],
  ['DELETE /api/crianca-responsaveis/crianca-clara/pessoa-davi', KIDS],
  ['GET /api/kids/impressora', KIDS],
  ['POST /api/kids/impressora', KIDS, { ativa: false }],
  ['GET /api/kids/impressora/qrcode', KIDS],
])('%s is for %j', async (...[pedido, quem, corpo]) => {
  const podem: string[] = [];
  for (const pessoa of TODOS) {
    // Each person gets a church of his or her own, because the requests change data: after Marta
    // has deleted a role, Davi would find nothing left to delete and his right could not be seen.
    const { church, como, criarConta } = abrirIgreja();
    const pedir = church.contas.has(`conta-${pessoa}`) ? como(pessoa) : criarConta(pessoa);
    const { status } = await pedir(pedido, corpo);
    // Only a success counts as permission. Any other answer must be 403, so a wrong path or an
    // invalid body breaks the test instead of looking like a refusal; the name in the pair tells
    // whose request it was.
    if (status < 300) podem.push(pessoa);
    else expect([pessoa, status]).toEqual([pessoa, 403]);
  }
  // The whole list is compared, so one person too many fails just as one too few does.
  expect(podem).toEqual(quem);
});

test('a blocked module closes to a teacher, never to the church’s administrator', async () => {
  const { church, como } = abrirIgreja();
  // The module stands in both lists on purpose: for a teacher the block outweighs the grant and
  // the role, and for an administrator neither list is consulted.
  const acessos_de_modulo = { liberados: ['kids'], bloqueados: ['kids'] };
  for (const quem of ['kezia', 'marta'])
    church.perfis.change(`conta-${quem}`, { acessos_de_modulo });
  // Both people have the same access lists now, so the different answers can only come from the
  // administrator's role.
  expect((await como('kezia')('GET /api/criancas')).status).toBe(403);
  expect((await como('marta')('GET /api/criancas')).status).toBe(200);
});
