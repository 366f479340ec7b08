import { numero, texto, textoCru } from '@/core/api/dto';
import {
  cru,
  de,
  type Lido,
  listaDeTextos,
  registro,
  sim,
  soODia,
  umDe,
} from '@/core/api/registro';
import { churchDay, wallHour } from '@/core/domain/church-time';

/** Without the blanks around it; empty for none. */
const limpo = (valor: unknown): string => texto(valor) ?? '';
/** The same, but where there is none it goes out as null. */
const opcional = Object.assign((valor: unknown) => limpo(valor), {
  linha: (valor: string) => valor.trim() || null,
});

/** What leaders tell the people of their ministry. */
export const avisoDaLinha = registro({
  id: limpo,
  ministerioId: limpo,
  titulo: cru,
  corpo: cru,
  /** Switched off it shows nowhere, whatever its days say. */
  ativo: (valor) => valor !== false,
  /** First and last day on the air; empty for none. */
  inicioEm: opcional,
  fimEm: opcional,
  criadoEm: de(
    ['criado_em', 'created_at'],
    Object.assign((valor: unknown) => limpo(valor), {
      linha: (instante: string) => instante || undefined,
    }),
  ),
  createdAt: texto,
  autorId: texto,
});
export type Aviso = Lido<typeof avisoDaLinha>;
export type CamposDoAviso = Pick<Aviso, 'titulo' | 'corpo' | 'ativo' | 'inicioEm' | 'fimEm'>;

const hora = (valor: unknown): string => wallHour(textoCru(valor)) ?? '';

const escritoNoEncontro = {
  titulo: cru,
  descricao: opcional,
  data: soODia,
  /** Empty for none. */
  hora,
  local: limpo,
  mapsUrl: opcional,
  categoria: limpo,
  /** 0 for as many as will come. */
  vagas: Object.assign((valor: unknown) => Math.max(0, numero(valor) ?? 0), {
    linha: (vagas: number) => vagas || null,
  }),
  visibilidade: umDe('igreja', 'ministerio'),
  mostrarNoSite: sim,
  cancelado: sim,
};

/** What leaders write of a meeting. */
export const camposDaLinha = registro(escritoNoEncontro);
export type CamposDoEncontro = Lido<typeof camposDaLinha>;

/** As the church keeps them: only what the whole church may see can be on the site. */
export function camposDoEncontro(escritos: CamposDoEncontro): CamposDoEncontro {
  const campos = camposDaLinha.com(escritos, {});
  return { ...campos, mostrarNoSite: campos.visibilidade === 'igreja' && campos.mostrarNoSite };
}

/** A meeting as its leaders see it. */
export const encontroDaLinha = registro({
  ...escritoNoEncontro,
  id: limpo,
  ministerioId: limpo,
  serieId: texto,
  /** How many have said that they will come. */
  confirmadas: de('confirmadas_pessoa_ids', (valor) => listaDeTextos(valor).length),
});
export type Encontro = Lido<typeof encontroDaLinha>;

const lugares = (valor: unknown): number | undefined =>
  Math.max(0, Math.floor(numero(valor) ?? 0)) || undefined;

/** A meeting as the people of its ministry see it. */
export const mapMinistryMeetingDto = registro({
  id: cru,
  ministerioId: limpo,
  titulo: cru,
  descricao: texto,
  /** The church's day. */
  data: (valor) => churchDay(textoCru(valor)),
  /** HH:MM; empty for none. */
  hora,
  local: texto,
  mapsUrl: texto,
  categoria: texto,
  cancelado: sim,
  /** Missing where there is room for all. */
  vagas: lugares,
  serieId: texto,
  confirmadasPessoaIds: listaDeTextos,
  ministerioCor: texto,
});
export type MinistryMeeting = Lido<typeof mapMinistryMeetingDto>;
