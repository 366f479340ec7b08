import { asStringList, texto, textoCru, umRegistro } from '@/core/api/dto';
import { unreadableReply } from '@/core/api/errors';
import {
  cru,
  de,
  type Lido,
  lista,
  quanto,
  registro,
  sim,
  soODia,
  verdadeiro,
} from '@/core/api/registro';
import { diaLocal } from '@/core/domain/church-time';

/** Whom to call. Who brings and takes the child is another matter: `VinculoDoResponsavel`. */
const contato = registro({ nome: cru, telefone: cru });
export type Contato = Lido<typeof contato>;

/** A child's record. */
export const criancaDaLinha = registro({
  id: cru,
  nome: cru,
  apelido: texto,
  dataNascimento: soODia,
  /** A picture written out as text, or a stored path. */
  foto: texto,
  sexo: texto,
  observacoes: texto,
  /** It came from a guardian, and the kids' team hasn't looked at it yet. */
  revisaoPendente: verdadeiro,
  responsaveis: lista(contato),
  alergias: texto,
  observacoesSaude: texto,
  /** Photos and videos of the child may be used. */
  autorizaImagem: verdadeiro,
  /** Others than the guardians may fetch the child: those whom `pessoasAutorizadas` names. */
  autorizaTerceiros: verdadeiro,
  pessoasAutorizadas: texto,
  turmaId: texto,
  ativo: (valor) => Boolean(valor ?? true),
});
export type Crianca = Lido<typeof criancaDaLinha>;

/** A class by age, in whole years, both ends included. */
export const turmaDaLinha = registro({
  id: cru,
  nome: cru,
  faixaMin: quanto,
  faixaMax: quanto,
  cor: cru,
  /** The room in which it usually meets. */
  sala: texto,
});
export type Turma = Lido<typeof turmaDaLinha>;

/** A class's room at one service. */
export const salaDaLinha = registro({
  id: cru,
  turmaId: cru,
  eventoId: texto,
  data: soODia,
  horaInicio: cru,
  horaFim: cru,
  /** From when on guardians can check their children in; from the start on where it is missing. */
  horaCheckinInicio: texto,
  capacidade: quanto,
  criancasIds: asStringList,
});
export type Sala = Lido<typeof salaDaLinha>;

/** An event of the church's agenda, as rooms belong to it. */
export const cultoDoEvento = registro({
  id: cru,
  nome: cru,
  dia: de('data', (data) => diaLocal(textoCru(data))),
  horaInicio: cru,
  horaFim: texto,
  local: texto,
  cancelado: verdadeiro,
});
export type CultoDaSala = Lido<typeof cultoDoEvento>;

/** A person of the church who sees the child in the app and checks it in. */
export const vinculoDaLinha = registro({
  pessoaId: cru,
  nome: de('pessoa_nome', (nome) => texto(nome) ?? '(pessoa removida)'),
  telefone: de('pessoa_telefone', texto),
  parentesco: cru,
  podeRetirar: sim,
  /** May edit the child's record in the profile, under "Família". */
  podeEditar: sim,
});
export type VinculoDoResponsavel = Lido<typeof vinculoDaLinha>;

const criancaNaChamada = registro({
  criancaId: cru,
  nome: cru,
  presente: sim,
  /** "responsavel", or somebody of the kids' team. */
  origem: texto,
  registradoEm: texto,
  responsavelNome: texto,
  alergias: texto,
  saidaEm: texto,
  /** As the church puts it. */
  saidaOrigem: texto,
});
export type CriancaNaChamada = Lido<typeof criancaNaChamada>;

/** Children who were checked in together, as far as they are still in the room. */
const grupoNaChamada = registro({ grupoId: cru, codigoGrupo: cru, nomes: asStringList });

/** The roll call of one room. */
const presenca = registro({
  salaId: cru,
  turmaId: cru,
  turmaNome: texto,
  capacidade: quanto,
  presentes: quanto,
  acimaDaCapacidade: sim,
  grupos: lista(grupoNaChamada),
  criancas: lista(criancaNaChamada),
});
export type PresencaDaSala = Lido<typeof presenca>;

/** Without its children it is no roll call: an empty one would send everybody home. */
export function presencaDaLinha(resposta: unknown): PresencaDaSala {
  const dto = umRegistro(resposta);
  if (!Array.isArray(dto.criancas)) throw unreadableReply();
  return presenca(dto);
}

/** The printer of the labels that the children wear. */
const impressora = registro({
  ativa: sim,
  pendentes: quanto,
  /** Checked in while it was off: these children get no label. */
  naoSeraoImpressos: quanto,
  alteradoEm: texto,
  alteradoPor: texto,
  urlCheckin: cru,
});
export type ImpressoraKids = Lido<typeof impressora>;
export const impressoraDaLinha = (resposta: unknown) => impressora(umRegistro(resposta));

const qrCode = registro({ pngBase64: de('png_base64', cru), url: cru });
export type QrCodeDaEntrada = Lido<typeof qrCode>;
export const qrCodeDaLinha = (resposta: unknown) => qrCode(umRegistro(resposta));

/** Somebody of the church who may become a guardian. */
export const pessoaDaLinha = registro({ id: cru, nome: cru, foto: texto });
export type PessoaParaVincular = Lido<typeof pessoaDaLinha>;

/**
 * When a room closes: with its service. Where that has no end, the room keeps its own, as long as it
 * stays with the same service.
 */
export const fimDaSala = (culto: CultoDaSala, sala?: Sala): string =>
  culto.horaFim || (sala?.eventoId === culto.id && sala.horaFim) || culto.horaInicio;

/** What a leader says of rooms; day and hours are those of the service. */
export type DadosDaSala = Pick<Sala, 'capacidade' | 'horaCheckinInicio'> & { culto: CultoDaSala };

/** `sala`: the one that is being changed. */
export const salaNoCulto = (
  { culto, capacidade, horaCheckinInicio }: DadosDaSala,
  turmaId: string,
  sala?: Sala,
): Sala => ({
  id: sala?.id ?? '',
  turmaId,
  eventoId: culto.id,
  data: culto.dia,
  horaInicio: culto.horaInicio,
  horaFim: fimDaSala(culto, sala),
  horaCheckinInicio,
  capacidade,
  criancasIds: sala?.criancasIds ?? [],
});
