import type { ApiClient } from '@/core/api/client';
import { asStringList, type Dto, textoCru, umRegistro } from '@/core/api/dto';
import { unreadableReply } from '@/core/api/errors';
import { segmento } from '@/core/api/path';
import {
  comoVeio,
  cru,
  type Lido,
  lista,
  quanto,
  registro,
  umDe,
  verdadeiro,
} from '@/core/api/registro';
import { GOOD_FOR_A_MINUTE, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryPath, ministryShellKeys } from '@/core/data/ministries';
import { ehRegistro } from '@/core/domain/registro';

/** How many people a service needs in one role. */
export const postoDoCulto = registro({ funcao: comoVeio(cru), quantidade: quanto });
export type PostoDoCulto = Lido<typeof postoDoCulto>;

const simOuNao = (valor: unknown) => (typeof valor === 'boolean' ? valor : undefined);

/** One person in one role of a service. */
export const itemDoCulto = registro({
  pessoaId: cru,
  funcao: comoVeio(cru),
  /** Absent: not answered yet. */
  confirmada: simOuNao,
  precisaSubstituto: verdadeiro,
  motivoSubstituto: comoVeio(textoCru),
  /** Placed by hand: the automatic month leaves such a place alone. */
  manual: verdadeiro,
});
export type ItemDoCulto = Lido<typeof itemDoCulto>;

/** Without it, a month would look like one of nobody. */
const listaQueVem =
  <T>(item: (dto: Dto) => T) =>
  (valor: unknown) => {
    if (!Array.isArray(valor)) throw unreadableReply();
    return lista(item)(valor);
  };

const textosPorPessoa = (valor: unknown): Record<string, string> | undefined =>
  ehRegistro(valor)
    ? Object.fromEntries(
        Object.entries(valor).flatMap(([id, texto]) =>
          typeof texto === 'string' ? [[id, texto]] : [],
        ),
      )
    : undefined;

/** A church service as those see it who fill its places. */
const cultoDoMes = registro({
  eventoId: cru,
  nome: cru,
  data: cru,
  hora: cru,
  horaFim: textoCru,
  local: textoCru,
  cancelado: verdadeiro,
  /** Has happened already; the server decides. */
  passou: verdadeiro,
  /** Absent while the service has no schedule. */
  escalaId: textoCru,
  status: (valor): 'publicada' | 'rascunho' | undefined =>
    valor === 'publicada' || valor === 'rascunho' ? valor : undefined,
  situacao: umDe('publicada', 'rascunho', 'vaga', 'passou', 'cancelado', 'vazio'),
  vagas: quanto,
  totalDePostos: quanto,
  postos: lista(postoDoCulto),
  itens: listaQueVem(itemDoCulto),
  /** Who can't serve that day, by person, with the reason to show. */
  impedimentos: (valor) => textosPorPessoa(valor) ?? {},
  /** What each person has answered: "pode", "sem" (nothing yet) or else. */
  disponibilidade: textosPorPessoa,
});
export type CultoDoMes = Lido<typeof cultoDoMes>;
export type SituacaoDoCulto = CultoDoMes['situacao'];

/** A member of the ministry's team in one month. */
const voluntarioDoMes = registro({
  pessoaId: cru,
  nome: cru,
  foto: textoCru,
  funcoes: asStringList,
  escalasNoMes: quanto,
  conjugeId: textoCru,
  conjugeNome: textoCru,
  servemJuntos: verdadeiro,
  pediuServirJunto: verdadeiro,
  conjugeNaEquipe: verdadeiro,
});
export type VoluntarioDoMes = Lido<typeof voluntarioDoMes>;

const mesDeEscalas = registro({
  mes: cru,
  cultos: listaQueVem(cultoDoMes),
  equipe: listaQueVem(voluntarioDoMes),
});
/** One ministry's month for those who build its schedules. */
export type MesDeEscalas = Lido<typeof mesDeEscalas>;

export const escalasPath = (ministerioId: string): string =>
  `${ministryPath(ministerioId)}/escalas`;
export const escalaPath = (ministerioId: string, escalaId: string): string =>
  `${escalasPath(ministerioId)}/${segmento(escalaId)}`;

export const ESCALAR_TABLES = [
  'escalas',
  'eventos',
  'pessoas',
  'funcoes_ministerio',
  'indisponibilidades',
] as const;

export const escalarKeys = {
  /** The head of the keys of all months. */
  meses: (scope: MemberScope, ministerioId: string) =>
    ministryShellKeys.tab(scope, ministerioId, 'escalar'),
  mes: (scope: MemberScope, ministerioId: string, mes: string) =>
    ministryShellKeys.tab(scope, ministerioId, 'escalar', mes),
};

export async function lerMesDeEscalas(
  api: ApiClient,
  ministerioId: string,
  mes: string,
  signal?: AbortSignal,
): Promise<MesDeEscalas> {
  const path = `${escalasPath(ministerioId)}/mes?${new URLSearchParams({ mes })}`;
  return mesDeEscalas({ mes, ...umRegistro(await lerAgora(api, path, signal)) });
}

/** For leaders only: the server refuses everybody else. */
export const mesDeEscalasOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
  mes: string,
): QueryOptions<MesDeEscalas> => ({
  queryKey: escalarKeys.mes(scope, ministerioId, mes),
  queryFn: ({ signal }) => lerMesDeEscalas(api, ministerioId, mes, signal),
  ...GOOD_FOR_A_MINUTE,
  meta: { tabelas: ESCALAR_TABLES },
});
