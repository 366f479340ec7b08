import {
  asDtoList,
  asStringList,
  type Dto,
  numero,
  texto,
  textoCru,
  umRegistro,
} from '@/core/api/dto';
import { unreadableReply } from '@/core/api/errors';
import { diaLocal } from '@/core/domain/church-time';

/** Whom to call. Who brings and takes the child is another matter: `VinculoDoResponsavel`. */
export type Contato = { nome: string; telefone: string };

/** A child's record. */
export type Crianca = {
  id: string;
  nome: string;
  apelido?: string;
  /** YYYY-MM-DD */
  dataNascimento: string;
  /** A picture written out as text, or a stored path. */
  foto?: string;
  sexo?: string;
  observacoes?: string;
  /** It came from a guardian, and the kids' team hasn't looked at it yet. */
  revisaoPendente: boolean;
  responsaveis: Contato[];
  alergias?: string;
  observacoesSaude?: string;
  /** Photos and videos of the child may be used. */
  autorizaImagem: boolean;
  /** Others than the guardians may fetch the child: those whom `pessoasAutorizadas` names. */
  autorizaTerceiros: boolean;
  pessoasAutorizadas?: string;
  turmaId?: string;
  ativo: boolean;
};

/** A class by age, in whole years, both ends included. */
export type Turma = {
  id: string;
  nome: string;
  faixaMin: number;
  faixaMax: number;
  cor: string;
  /** The room in which it usually meets. */
  sala?: string;
};

/** A class's room at one service. */
export type Sala = {
  id: string;
  turmaId: string;
  eventoId?: string;
  data: string;
  horaInicio: string;
  horaFim: string;
  /** From when on guardians can check their children in; from the start on where it is missing. */
  horaCheckinInicio?: string;
  capacidade: number;
  criancasIds: string[];
};

/** An event of the church's agenda, as rooms belong to it. */
export type CultoDaSala = {
  id: string;
  nome: string;
  dia: string;
  horaInicio: string;
  horaFim?: string;
  local?: string;
  cancelado: boolean;
};

/** A person of the church who sees the child in the app and checks it in. */
export type VinculoDoResponsavel = {
  pessoaId: string;
  nome: string;
  telefone?: string;
  parentesco: string;
  podeRetirar: boolean;
  /** May edit the child's record in the profile, under "Família". */
  podeEditar: boolean;
};

export type CriancaNaChamada = {
  criancaId: string;
  nome: string;
  presente: boolean;
  /** "responsavel", or somebody of the kids' team. */
  origem?: string;
  registradoEm?: string;
  responsavelNome?: string;
  alergias?: string;
  saidaEm?: string;
  /** As the church puts it. */
  saidaOrigem?: string;
};

/** Children who were checked in together, as far as they are still in the room. */
export type GrupoNaChamada = { grupoId: string; codigoGrupo: string; nomes: string[] };

/** The roll call of one room. */
export type PresencaDaSala = {
  salaId: string;
  turmaId: string;
  turmaNome?: string;
  capacidade: number;
  presentes: number;
  acimaDaCapacidade: boolean;
  grupos: GrupoNaChamada[];
  criancas: CriancaNaChamada[];
};

/** The printer of the labels that the children wear. */
export type ImpressoraKids = {
  ativa: boolean;
  pendentes: number;
  /** Checked in while it was off: these children get no label. */
  naoSeraoImpressos: number;
  alteradoEm?: string;
  alteradoPor?: string;
  urlCheckin: string;
};

export type QrCodeDaEntrada = { pngBase64: string; url: string };

/** Somebody of the church who may become a guardian. */
export type PessoaParaVincular = { id: string; nome: string; foto?: string };

/** Texts that a record may lack; an empty one, or null, takes them out. */
type TextosOpcionais =
  | 'apelido'
  | 'foto'
  | 'sexo'
  | 'observacoes'
  | 'alergias'
  | 'observacoesSaude'
  | 'pessoasAutorizadas'
  | 'turmaId';

/** What is to change in a child's record. */
export type MudancasDaCrianca = Partial<Omit<Crianca, 'id' | TextosOpcionais>> & {
  [campo in TextosOpcionais]?: string | null;
};

export type DadosDaTurma = Omit<Turma, 'id' | 'sala'> & { sala: string | null };

export type DadosDaSala = {
  turmaId: string;
  culto: CultoDaSala;
  capacidade: number;
  horaCheckinInicio?: string;
};

const cru = (valor: unknown) => textoCru(valor) ?? '';

export const criancaDaLinha = (dto: Dto): Crianca => ({
  id: cru(dto.id),
  nome: cru(dto.nome),
  apelido: texto(dto.apelido),
  dataNascimento: cru(dto.data_nascimento).slice(0, 10),
  foto: texto(dto.foto),
  sexo: texto(dto.sexo),
  observacoes: texto(dto.observacoes),
  revisaoPendente: Boolean(dto.revisao_pendente),
  responsaveis: asDtoList(dto.responsaveis).map(({ nome, telefone }) => ({
    nome: cru(nome),
    telefone: cru(telefone),
  })),
  alergias: texto(dto.alergias),
  observacoesSaude: texto(dto.observacoes_saude),
  autorizaImagem: Boolean(dto.autoriza_imagem),
  autorizaTerceiros: Boolean(dto.autoriza_terceiros),
  pessoasAutorizadas: texto(dto.pessoas_autorizadas),
  turmaId: texto(dto.turma_id),
  ativo: Boolean(dto.ativo ?? true),
});

const semBrancos = (valor: string | null | undefined) =>
  valor === undefined ? undefined : valor?.trim() || null;

/** As it goes over the wire: what the changes leave out stays out of the JSON. */
export const linhaDaCrianca = (mudancas: MudancasDaCrianca) => ({
  nome: mudancas.nome?.trim(),
  apelido: semBrancos(mudancas.apelido),
  data_nascimento: mudancas.dataNascimento,
  foto: mudancas.foto,
  sexo: semBrancos(mudancas.sexo),
  observacoes: semBrancos(mudancas.observacoes),
  revisao_pendente: mudancas.revisaoPendente,
  responsaveis: mudancas.responsaveis,
  alergias: semBrancos(mudancas.alergias),
  observacoes_saude: semBrancos(mudancas.observacoesSaude),
  autoriza_imagem: mudancas.autorizaImagem,
  autoriza_terceiros: mudancas.autorizaTerceiros,
  pessoas_autorizadas: semBrancos(mudancas.pessoasAutorizadas),
  turma_id: semBrancos(mudancas.turmaId),
  ativo: mudancas.ativo,
});

export const turmaDaLinha = (dto: Dto): Turma => ({
  id: cru(dto.id),
  nome: cru(dto.nome),
  faixaMin: numero(dto.faixa_min) ?? 0,
  faixaMax: numero(dto.faixa_max) ?? 0,
  cor: cru(dto.cor),
  sala: texto(dto.sala),
});

export const linhaDaTurma = ({ nome, faixaMin, faixaMax, cor, sala }: Partial<DadosDaTurma>) => ({
  nome: nome?.trim(),
  faixa_min: faixaMin,
  faixa_max: faixaMax,
  cor,
  sala: semBrancos(sala),
});

export const salaDaLinha = (dto: Dto): Sala => ({
  id: cru(dto.id),
  turmaId: cru(dto.turma_id),
  eventoId: texto(dto.evento_id),
  data: cru(dto.data),
  horaInicio: cru(dto.hora_inicio),
  horaFim: cru(dto.hora_fim),
  horaCheckinInicio: texto(dto.hora_checkin_inicio),
  capacidade: numero(dto.capacidade) ?? 0,
  criancasIds: asStringList(dto.criancas_ids),
});

/**
 * When a room closes: with its service. Where that has no end, the room keeps its own, as long as it
 * stays with the same service.
 */
export const fimDaSala = (culto: CultoDaSala, sala?: Sala): string =>
  culto.horaFim || (sala?.eventoId === culto.id && sala.horaFim) || culto.horaInicio;

/** A room takes its day and hours from its service. `sala`: the one that is being changed. */
export const linhaDaSala = (
  { turmaId, culto, capacidade, horaCheckinInicio }: DadosDaSala,
  sala?: Sala,
) => ({
  turma_id: turmaId,
  evento_id: culto.id,
  data: culto.dia,
  hora_inicio: culto.horaInicio,
  hora_fim: fimDaSala(culto, sala),
  hora_checkin_inicio: horaCheckinInicio || null,
  capacidade,
});

export const cultoDoEvento = (dto: Dto): CultoDaSala => ({
  id: cru(dto.id),
  nome: cru(dto.nome),
  dia: diaLocal(textoCru(dto.data)),
  horaInicio: cru(dto.hora_inicio),
  horaFim: texto(dto.hora_fim),
  local: texto(dto.local),
  cancelado: Boolean(dto.cancelado),
});

export const vinculoDaLinha = (dto: Dto): VinculoDoResponsavel => ({
  pessoaId: cru(dto.pessoa_id),
  nome: texto(dto.pessoa_nome) ?? '(pessoa removida)',
  telefone: texto(dto.pessoa_telefone),
  parentesco: cru(dto.parentesco),
  podeRetirar: dto.pode_retirar === true,
  podeEditar: dto.pode_editar === true,
});

const criancaNaChamada = (dto: Dto): CriancaNaChamada => ({
  criancaId: cru(dto.crianca_id),
  nome: cru(dto.nome),
  presente: dto.presente === true,
  origem: texto(dto.origem),
  registradoEm: texto(dto.registrado_em),
  responsavelNome: texto(dto.responsavel_nome),
  alergias: texto(dto.alergias),
  saidaEm: texto(dto.saida_em),
  saidaOrigem: texto(dto.saida_origem),
});

/** Without its children it is no roll call: an empty one would send everybody home. */
export function presencaDaLinha(resposta: unknown): PresencaDaSala {
  const dto = umRegistro(resposta);
  if (!Array.isArray(dto.criancas)) throw unreadableReply();
  return {
    salaId: cru(dto.sala_id),
    turmaId: cru(dto.turma_id),
    turmaNome: texto(dto.turma_nome),
    capacidade: numero(dto.capacidade) ?? 0,
    presentes: numero(dto.presentes) ?? 0,
    acimaDaCapacidade: dto.acima_da_capacidade === true,
    grupos: asDtoList(dto.grupos).map((grupo) => ({
      grupoId: cru(grupo.grupo_id),
      codigoGrupo: cru(grupo.codigo_grupo),
      nomes: asStringList(grupo.nomes),
    })),
    criancas: asDtoList(dto.criancas).map(criancaNaChamada),
  };
}

export function impressoraDaLinha(resposta: unknown): ImpressoraKids {
  const dto = umRegistro(resposta);
  return {
    ativa: dto.ativa === true,
    pendentes: numero(dto.pendentes) ?? 0,
    naoSeraoImpressos: numero(dto.nao_serao_impressos) ?? 0,
    alteradoEm: texto(dto.alterado_em),
    alteradoPor: texto(dto.alterado_por),
    urlCheckin: cru(dto.url_checkin),
  };
}

export function qrCodeDaLinha(resposta: unknown): QrCodeDaEntrada {
  const { png_base64, url } = umRegistro(resposta);
  return { pngBase64: cru(png_base64), url: cru(url) };
}

export const pessoaDaLinha = (dto: Dto): PessoaParaVincular => ({
  id: cru(dto.id),
  nome: cru(dto.nome),
  foto: texto(dto.foto),
});
