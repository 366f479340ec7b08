import { kidsCheckoutTime } from '@/core/data/checkin/kids-checkin-rules';
import { collator } from '@/core/domain/collator';
import { comparar } from '@/core/domain/comparar';
import { semanaEData } from '@/core/domain/datas';
import {
  type CriancaNaChamada,
  type CultoDaSala,
  fimDaSala,
  type Sala,
  type Turma,
} from '@/features/kids/gestao/registros';

/**
 * A time as people type it, such as "8h30", "830" or "19", as HH:MM. Empty for none, null for what is no
 * hour of the day.
 */
export function normalizarHora(texto: string): string | null {
  const escrita = texto.trim().toLowerCase().replace('h', ':');
  if (!escrita) return '';
  const [, horas, minutos] =
    /^(\d{1,2}):(\d{0,2})$/.exec(escrita) ?? /^(\d{1,2}?)(\d{2})?$/.exec(escrita) ?? [];
  if (horas === undefined || Number(horas) > 23 || Number(minutos || 0) > 59) return null;
  return `${horas.padStart(2, '0')}:${(minutos || '0').padStart(2, '0')}`;
}

export type FormularioDaSala = {
  culto?: CultoDaSala;
  /** Ids of the chosen classes. */
  turmas: readonly string[];
  capacidade: string;
  horaCheckin: string;
};

type ErrosDaSala = { [campo in keyof FormularioDaSala]?: string };

/** `sala`: the one that is being changed. */
export function validarSala(
  { culto, turmas, capacidade, horaCheckin }: FormularioDaSala,
  sala?: Sala,
): ErrosDaSala {
  const erros: ErrosDaSala = {};
  const hora = normalizarHora(horaCheckin);
  const fim = culto && fimDaSala(culto, sala);
  if (!culto) erros.culto = 'Escolha o culto.';
  if (turmas.length === 0) erros.turmas = 'Marque ao menos uma turma.';
  if (!/^\d{1,3}$/.test(capacidade.trim()) || Number(capacidade) < 1) {
    erros.capacidade = 'Informe quantas crianças cabem.';
  }
  if (hora === null) erros.horaCheckin = 'Use o formato 08:30.';
  // It came with the room from an evening service, and in the morning no child would get in. A service
  // that ends before it begins goes on past midnight.
  else if (
    culto &&
    fim &&
    (fim > culto.horaInicio ? hora >= fim : fim === culto.horaInicio && hora > fim)
  ) {
    const quando = fim === culto.horaInicio ? 'começa às' : 'vai até';
    erros.horaCheckin = `O culto ${quando} ${fim}: abra o check-in antes.`;
  }
  return erros;
}

/** The classes that have no room at this service yet; the room being edited doesn't count. */
export function turmasLivresNoCulto(
  turmas: readonly Turma[],
  salas: readonly Sala[],
  cultoId: string | undefined,
  salaId?: string,
): Turma[] {
  const ocupadas = new Set(
    salas
      .filter(({ id, eventoId }) => eventoId === cultoId && id !== salaId)
      .map(({ turmaId }) => turmaId),
  );
  return turmas.filter(({ id }) => !ocupadas.has(id));
}

const porDiaEHora = (a: CultoDaSala, b: CultoDaSala) =>
  comparar(a.dia, b.dia) || comparar(a.horaInicio, b.horaInicio);

/** Where a room can open: from today on, and where it stands already. */
export const cultosParaSala = (
  cultos: readonly CultoDaSala[],
  hoje: string,
  atual?: string,
): CultoDaSala[] =>
  cultos
    .filter(({ id, dia, cancelado }) => (dia >= hoje && !cancelado) || id === atual)
    .sort(porDiaEHora);

/** "dom, 05/05 · 19:00" */
export const quandoDoCulto = ({ dia, horaInicio }: CultoDaSala): string =>
  [semanaEData(dia).toLowerCase().replace(' ', ', ') || dia, horaInicio]
    .filter(Boolean)
    .join(' · ');

/** "19:00 às 21:00 · check-in às 18:30" */
export const horarioDaSala = ({ horaInicio, horaFim, horaCheckinInicio }: Sala): string =>
  `${horaInicio}${horaFim && ` às ${horaFim}`}${horaCheckinInicio ? ` · check-in às ${horaCheckinInicio}` : ''}`;

export type PeriodoDasSalas = 'hoje' | 'proximas' | 'historico';

/** The rooms of one service, or of a day whose service the agenda no longer has. */
export type GrupoDeSalas = {
  chave: string;
  dia: string;
  hora: string;
  culto?: CultoDaSala;
  salas: Sala[];
};

const NO_PERIODO: Record<PeriodoDasSalas, (dia: string, hoje: string) => boolean> = {
  hoje: (dia, hoje) => dia === hoje,
  proximas: (dia, hoje) => dia > hoje,
  historico: (dia, hoje) => dia < hoje,
};

type Agrupar = {
  salas: readonly Sala[];
  cultos: readonly CultoDaSala[];
  hoje: string;
  periodo: PeriodoDasSalas;
  /** With the services that have no room yet; never in the history. */
  comCultosVazios: boolean;
};

export function agruparSalasPorCulto({
  salas,
  cultos,
  hoje,
  periodo,
  comCultosVazios,
}: Agrupar): GrupoDeSalas[] {
  const porId = new Map(cultos.map((culto) => [culto.id, culto]));
  const grupos = new Map<string, GrupoDeSalas>();
  const abrir = (dia: string, hora: string, culto?: CultoDaSala) => {
    const chave = culto?.id ?? `dia:${dia}`;
    const grupo = grupos.get(chave) ?? { chave, dia, hora, culto, salas: [] };
    grupos.set(chave, grupo);
    return grupo;
  };

  for (const sala of salas) {
    const culto = porId.get(sala.eventoId ?? '');
    const dia = culto?.dia ?? sala.data.slice(0, 10);
    if (!NO_PERIODO[periodo](dia, hoje)) continue;
    abrir(dia, culto?.horaInicio ?? sala.horaInicio, culto).salas.push(sala);
  }
  if (comCultosVazios && periodo !== 'historico') {
    for (const culto of cultos) {
      if (culto.cancelado || !NO_PERIODO[periodo](culto.dia, hoje)) continue;
      abrir(culto.dia, culto.horaInicio, culto);
    }
  }

  const emOrdem = [...grupos.values()].sort(
    (a, b) => comparar(a.dia, b.dia) || comparar(a.hora, b.hora),
  );
  for (const { salas: doGrupo } of emOrdem) {
    doGrupo.sort((a, b) => comparar(a.horaInicio, b.horaInicio));
  }
  return periodo === 'historico' ? emOrdem.reverse() : emOrdem;
}

/** Who has checked the child in. */
export const origemDaPresenca = ({ origem, responsavelNome }: CriancaNaChamada): string =>
  origem === 'responsavel' ? (responsavelNome ?? 'responsável') : 'equipe';

/** "Ana Souza · 9h05", "saiu às 11h · equipe", "pendente" */
export function situacaoNaChamada(crianca: CriancaNaChamada): string {
  const { presente, registradoEm, saidaEm, saidaOrigem } = crianca;
  if (presente) {
    const hora = registradoEm && kidsCheckoutTime(registradoEm);
    return [origemDaPresenca(crianca), hora].filter(Boolean).join(' · ');
  }
  if (!saidaEm) return 'pendente';
  return [`saiu às ${kidsCheckoutTime(saidaEm)}`, saidaOrigem].filter(Boolean).join(' · ');
}

const lugarNaChamada = ({ presente, saidaEm }: CriancaNaChamada) =>
  presente ? 0 : saidaEm ? 1 : 2;

/** Who is in the room, who has left and who hasn't come, each by name. */
export const ordemDaChamada = (criancas: readonly CriancaNaChamada[]): CriancaNaChamada[] =>
  [...criancas].sort(
    (a, b) => lugarNaChamada(a) - lugarNaChamada(b) || collator.compare(a.nome, b.nome),
  );
