/*
 * Reads a month's birthdays among a ministry's people and turns such a list into the rows of a
 * card. Rows from the server pass through a reader that makes a missing date an empty text, and a
 * pattern then drops whatever isn't --MM-DD. The card's half is pure: it takes the day as an
 * argument, and it relies on that pattern, since it cuts month and day out by position.
 */
import type { ApiClient } from '@/core/api/client';
import { asDtoList, texto, textoCru } from '@/core/api/dto';
import { cru, type Lido, registro } from '@/core/api/registro';
import { GOOD_FOR_FIVE_MINUTES, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import { teamQueryKeys } from '@/core/data/equipe';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryPath } from '@/core/data/ministries';
import { churchDay, civilDate } from '@/core/domain/church-time';
import { collator } from '@/core/domain/collator';
import { comparar } from '@/core/domain/comparar';
import { primeiroNome } from '@/design/kit/nomes';

const aniversarianteDaLinha = registro({
  pessoaId: cru,
  nome: cru,
  foto: textoCru,
  /** --MM-DD */
  diaMes: (valor) => texto(valor) ?? '',
});
export type AniversarianteDaEquipe = Lido<typeof aniversarianteDaLinha>;

const DIA_DO_MES = /^--(0[1-9]|1[0-2])-(0[1-9]|[12]\d|3[01])$/;

async function fetchAniversariantes(
  api: ApiClient,
  ministerioId: string,
  mes: number,
  signal: AbortSignal,
): Promise<AniversarianteDaEquipe[]> {
  const path = `${ministryPath(ministerioId)}/pessoas/aniversariantes?mes=${mes}`;
  return asDtoList(await lerAgora(api, path, signal))
    .map(aniversarianteDaLinha)
    .filter(({ diaMes }) => DIA_DO_MES.test(diaMes));
}

/** Whose birthday it is in a month, 1 to 12, among a ministry's people. */
export const aniversariantesDaEquipeQueryOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
  mes: number,
  enabled: boolean,
): QueryOptions<AniversarianteDaEquipe[]> => ({
  queryKey: [...teamQueryKeys.base(scope, ministerioId), 'aniversariantes', mes],
  // Without access as a member, or without a ministry, it settles on an empty list and sends no
  // request.
  queryFn: async ({ signal }) =>
    enabled && scope.access === 'member' && ministerioId !== ''
      ? fetchAniversariantes(api, ministerioId, mes, signal)
      : [],
  ...GOOD_FOR_FIVE_MINUTES,
});

export type AniversarianteNoCartao = {
  pessoaId: string;
  primeiroNome: string;
  nome: string;
  foto?: string;
  dia: number;
  /** "hoje", "dia 12" */
  quando: string;
  hoje: boolean;
};

/** Who was born on 29 February celebrates a day earlier in a year that has none. */
const diaDaFesta = (diaMes: string, ano: string) =>
  diaMes === '--02-29' && !civilDate(`${ano}-02-29`) ? '--02-28' : diaMes;

/** In the order of their days. */
export function aniversariantesNoCartao(
  lista: readonly AniversarianteDaEquipe[],
  hoje: string,
): AniversarianteNoCartao[] {
  // From here on the day is read by position as YYYY-MM-DD: four characters of year, then the
  // rest.
  const dia = churchDay(hoje) || hoje;
  // 2025-02-28 leaves "-02-28" after the year, and one more dash makes "--02-28", the form that
  // diaMes has.
  const diaMesDeHoje = `-${dia.slice(4)}`;
  // The day of the feast has to be settled before the sort: in 2025 --02-29 becomes --02-28 and
  // ties with the others of the 28th, whom the name then puts in order. The first map also makes a
  // new array, so sorting leaves the caller's list as it was.
  return lista
    .map((pessoa) => ({ ...pessoa, diaMes: diaDaFesta(pessoa.diaMes, dia.slice(0, 4)) }))
    .sort((a, b) => comparar(a.diaMes, b.diaMes) || collator.compare(a.nome, b.nome))
    .map(({ pessoaId, nome, foto, diaMes }) => {
      // "--02-05" gives "05" and so 5, without the zero.
      const diaDoMes = Number(diaMes.slice(5));
      const eHoje = diaMes === diaMesDeHoje;
      return {
        pessoaId,
        primeiroNome: primeiroNome(nome),
        nome,
        foto,
        dia: diaDoMes,
        quando: eHoje ? 'hoje' : `dia ${diaDoMes}`,
        hoje: eHoje,
      };
    });
}
