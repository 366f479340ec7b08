/*
 * Works out from a month's absences who is away on which day, and turns single records into
 * states, labels and sentences. It reads nothing and keeps no state: today's date and the month
 * come in as arguments. Whether a day is covered is decided in one place, on which both the
 * summary and the list of names for a day rest. State and ordering likewise share one notion of
 * when an absence ends, so what is shown as over is also what sorts last.
 */
import { collator } from '@/core/domain/collator';
import { comparar } from '@/core/domain/comparar';
import { contagem } from '@/core/domain/contagem';
import { civilDateOf, diaDaSemanaPorExtenso, diaEMes, diaMes, diasAte } from '@/core/domain/datas';
import { primeiroNome } from '@/design/kit/nomes';
import type { PessoaDaEquipeDoMes } from '@/features/schedule-building/equipe-do-mes';
import type {
  CultoDasIndisponibilidades,
  MesDeIndisponibilidades,
  RegistroDeIndisponibilidade,
} from '@/features/schedule-building/indisponibilidades/mes-de-indisponibilidades';

export type EstadoDaIndisponibilidade = 'agora' | 'logo' | 'fixa' | 'passou';

/**
 * `satisfies` makes a new state without a label a type error.
 */
export const ROTULO_DO_ESTADO = {
  agora: 'Indisponível agora',
  logo: 'Vem aí',
  fixa: 'Toda semana',
  passou: 'Já passou',
} as const satisfies Record<EstadoDaIndisponibilidade, string>;

type Quando = Pick<RegistroDeIndisponibilidade, 'tipo' | 'dataInicio' | 'dataFim' | 'diaSemana'>;

export function cobre({ tipo, dataInicio, dataFim, diaSemana }: Quando, dia: string): boolean {
  if (tipo === 'fixa') {
    // An unset weekday has to be ruled out first: for a day that gives no date the left side is
    // undefined too, and the two would match.
    return diaSemana !== undefined && civilDateOf(dia)?.getUTCDay() === diaSemana;
  }
  // Dates written as YYYY-MM-DD sort as text in calendar order. Both ends count, and without an
  // end the first day stands alone.
  return dataInicio !== undefined && dataInicio <= dia && dia <= (dataFim ?? dataInicio);
}

/**
 * A weekly absence gets an end later than any real day, so it is never over.
 */
const fimDe = ({ tipo, dataInicio = '', dataFim = dataInicio }: Quando): string =>
  tipo === 'fixa' ? '9999-12-31' : dataFim;

export function estadoDaIndisponibilidade(
  registro: Quando,
  hoje: string,
): EstadoDaIndisponibilidade {
  // With today at 12 March, 10 to 12 March is "agora", since the last day still counts; 11 March
  // is "passou" and 13 March "logo".
  if (fimDe(registro) < hoje) return 'passou';
  if (registro.tipo === 'fixa') return 'fixa';
  return (registro.dataInicio ?? '') <= hoje ? 'agora' : 'logo';
}

/** "3 dias" */
export function duracao({ tipo, dataInicio, dataFim = dataInicio }: Quando): string {
  if (tipo === 'fixa' || !dataInicio) return 'Toda semana';
  // Both ends count: 10 to 12 March are two days apart, hence 3 dias.
  return contagem((diasAte(dataFim ?? '', dataInicio) ?? 0) + 1, 'dia', 'dias');
}

/** "Toda quarta", "2 mar", "2 mar → 5 mar" */
export function quando({ tipo, diaSemana, dataInicio = '', dataFim }: Quando): string {
  if (tipo === 'fixa') return `Toda ${diaDaSemanaPorExtenso(diaSemana)}`;
  const inicio = diaMes(dataInicio);
  return dataFim && dataFim !== dataInicio ? `${inicio} → ${diaMes(dataFim)}` : inicio;
}

/** Those that are over come last. */
export function ordenar(
  registros: readonly RegistroDeIndisponibilidade[],
  hoje: string,
): RegistroDeIndisponibilidade[] {
  const passou = (registro: Quando) => Number(fimDe(registro) < hoje);
  // Sorts a copy, as sort would otherwise reorder the caller's list. Each later key matters only
  // where the earlier ones tie.
  return [...registros].sort(
    (a, b) =>
      passou(a) - passou(b) ||
      comparar(a.dataInicio ?? '', b.dataInicio ?? '') ||
      collator.compare(a.nome, b.nome),
  );
}

export type ResumoDasIndisponibilidades = {
  /** The services to come at which somebody of the team can't serve. */
  afetados: { culto: CultoDasIndisponibilidades; quem: PessoaDaEquipeDoMes[] }[];
  /**
   * Everybody with a record in the month, also those whose days are over or who are not in the
   * team, so it can exceed the people named in `afetados`.
   */
  pessoas: number;
  /** Open places at those services. */
  vagos: number;
};

/**
 * A set, so that overlapping records of one person count once.
 */
const quemFaltaEm = ({ registros }: MesDeIndisponibilidades, dia: string): Set<string> =>
  new Set(registros.filter((registro) => cobre(registro, dia)).map(({ pessoaId }) => pessoaId));

export function resumoDasIndisponibilidades(
  dados: MesDeIndisponibilidades,
): ResumoDasIndisponibilidades {
  // Sorted once here; the filter below keeps that order, so each `quem` is already by name.
  const equipe = [...dados.equipe].sort((a, b) => collator.compare(a.nome, b.nome));
  const afetados = dados.cultos
    .filter(({ cancelado, passou }) => !cancelado && !passou)
    .map((culto) => {
      const faltam = quemFaltaEm(dados, culto.data);
      return { culto, quem: equipe.filter(({ pessoaId }) => faltam.has(pessoaId)) };
    })
    .filter(({ quem }) => quem.length > 0);
  return {
    afetados,
    pessoas: new Set(dados.registros.map(({ pessoaId }) => pessoaId)).size,
    vagos: afetados.reduce((soma, { culto }) => soma + culto.postosVagos.length, 0),
  };
}

/** The names of those who can't that day, each person once, also where two share a name. */
export function indisponiveisNoDia({ registros }: MesDeIndisponibilidades, dia: string): string[] {
  // Keyed by person, not by name: a second record of the same person only overwrites the entry,
  // while namesakes keep one each.
  const nomes = new Map(
    registros
      .filter((registro) => cobre(registro, dia))
      .map(({ pessoaId, nome }) => [pessoaId, nome]),
  );
  return [...nomes.values()].sort(collator.compare);
}

export function textoDaOrigem({
  origem,
  nome,
  registradoPor,
  em,
}: Pick<RegistroDeIndisponibilidade, 'origem' | 'nome' | 'registradoPor' | 'em'>): string {
  const quandoFoi = `em ${diaEMes(em)}.`;
  if (origem === 'app') return `Avisada pelo app por ${primeiroNome(nome)} ${quandoFoi}`;
  // Any other origin, or none, gets the date alone; only a leader's record goes on to the name or
  // its general substitute.
  if (origem !== 'painel') return `Registrada ${quandoFoi}`;
  return `Registrada por ${registradoPor ?? 'alguém da liderança'} ${quandoFoi}`;
}
