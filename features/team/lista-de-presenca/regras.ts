import { textoCru } from '@/core/api/dto';
import { cru, type Lido, lista, quanto, registro, sim } from '@/core/api/registro';
import { type CultoDaPresenca, cultoDaPresencaFromDto } from '@/core/data/checkin/presence';
import { collator } from '@/core/domain/collator';
import { contagem } from '@/core/domain/contagem';

export const STATUS_DA_PRESENCA = ['presente', 'falta', 'justificada'] as const;
export type StatusDaPresenca = (typeof STATUS_DA_PRESENCA)[number];

export const LETRA = { presente: 'P', falta: 'F', justificada: 'J' } as const;
export const NOME_DO_STATUS = {
  presente: 'Presente',
  falta: 'Falta',
  justificada: 'Justificada',
} as const;

const celulaFromDto = registro({
  eventoId: cru,
  status: (valor) => STATUS_DA_PRESENCA.find((status) => status === valor),
  /** "auto": set when the check-in closed; "manual": by a leader; else the person's own check-in. */
  origem: textoCru,
  escalado: sim,
});
/** Somebody's mark at one service. */
export type CelulaDaPresenca = Lido<typeof celulaFromDto>;

const pessoaFromDto = registro({
  pessoaId: cru,
  nome: cru,
  foto: textoCru,
  diasPresente: quanto,
  celulas: lista(celulaFromDto),
});
export type PessoaDaPresenca = Lido<typeof pessoaFromDto>;

export const listaDePresencaFromDto = registro({
  mes: cru,
  cultos: lista(cultoDaPresencaFromDto),
  pessoas: lista(pessoaFromDto),
});
export type ListaDePresenca = Lido<typeof listaDePresencaFromDto>;

/** A leader's mark; null takes it away, and shows what check-in and schedule say. */
export type MarcaDaLideranca = StatusDaPresenca | null;

export type MudancaDePresenca = { pessoaId: string; status: MarcaDaLideranca };

type Marca = Pick<CelulaDaPresenca, 'status' | 'origem'>;

/** The leaders' mark. To write it back undoes what was written since. */
export const voltaDaCelula = ({ status, origem }: Marca): MarcaDaLideranca =>
  (origem === 'manual' && status) || null;

/** What a tap on the letter of that status writes: a second tap on a leader's own takes it away. */
export const statusAoTocar = (celula: Marca, status: StatusDaPresenca): MarcaDaLideranca =>
  voltaDaCelula(celula) === status ? null : status;

/** The next mark for who goes through them one by one, and none after the last. */
export const proximoStatus = ({ status }: Marca): MarcaDaLideranca =>
  STATUS_DA_PRESENCA[status ? STATUS_DA_PRESENCA.indexOf(status) + 1 : 0] ?? null;

export function descricaoDaCelula({ status, origem, escalado }: CelulaDaPresenca): string {
  if (!status) return escalado ? 'Na escala, sem registro ainda' : 'Sem marca';
  if (origem === 'auto') {
    return status === 'falta'
      ? 'Falta automática: estava na escala e não fez check-in'
      : 'Justificada automaticamente: pediu substituto ou estava indisponível';
  }
  const como = origem === 'manual' ? ' (marcado pela liderança)' : ' pelo check-in';
  return `${NOME_DO_STATUS[status]}${como}`;
}

const diaDe = ({ dia }: CultoDaPresenca) => dia.slice(0, 10);

/** The service that a list opens on: today's, else the last one, else the first to come. */
export function cultoInicial(cultos: readonly CultoDaPresenca[], hoje: string): string | undefined {
  const escolhido =
    cultos.find((culto) => diaDe(culto) === hoje) ??
    cultos.filter((culto) => diaDe(culto) < hoje).at(-1) ??
    cultos[0];
  return escolhido?.id;
}

const celulaNo = ({ celulas }: PessoaDaPresenca, eventoId: string) =>
  celulas.find((celula) => celula.eventoId === eventoId);

const contar = (celulas: readonly (CelulaDaPresenca | undefined)[]) => {
  const quantas = (qual: StatusDaPresenca) =>
    celulas.filter((celula) => celula?.status === qual).length;
  return {
    presentes: quantas('presente'),
    faltas: quantas('falta'),
    justificadas: quantas('justificada'),
  };
};

/** Everybody at one service: those on its schedule first, then by name. */
export function pessoasDoCulto(pessoas: readonly PessoaDaPresenca[], eventoId: string) {
  const listadas = pessoas
    .map((pessoa) => ({
      pessoaId: pessoa.pessoaId,
      nome: pessoa.nome,
      foto: pessoa.foto,
      celula: celulaNo(pessoa, eventoId) ?? { eventoId, escalado: false },
    }))
    .sort(
      (a, b) =>
        Number(b.celula.escalado) - Number(a.celula.escalado) || collator.compare(a.nome, b.nome),
    );
  return { pessoas: listadas, contagem: contar(listadas.map(({ celula }) => celula)) };
}

export const podeMarcarTodos = (culto: CultoDaPresenca, hoje: string): boolean =>
  diaDe(culto) === hoje;

/** Whom "Todos presentes" marks, each with what undoes it. */
export const todosPresentes = (pessoas: readonly PessoaDaPresenca[], eventoId: string) =>
  pessoas.flatMap((pessoa) => {
    const celula = celulaNo(pessoa, eventoId);
    if (!celula || celula.status === 'presente') return [];
    return { pessoaId: pessoa.pessoaId, volta: voltaDaCelula(celula) };
  });

/** Leaders' marks at one service, by person. */
export type Marcas = Readonly<Record<string, MarcaDaLideranca>>;

/** `comCheckin`: who has checked in is as good as marked. */
export const marcasNo = (
  { pessoas }: ListaDePresenca,
  eventoId: string,
  comCheckin = false,
): [pessoaId: string, MarcaDaLideranca][] =>
  pessoas.map((pessoa) => {
    const celula: Marca = celulaNo(pessoa, eventoId) ?? {};
    const presente = comCheckin && celula.status === 'presente';
    return [pessoa.pessoaId, presente ? 'presente' : voltaDaCelula(celula)];
  });

/** Who has checked in at a service since the list was as `antes` has it. */
export const chegaramDesde = (antes: ListaDePresenca, agora: ListaDePresenca, eventoId: string) => {
  const antigas = new Map(marcasNo(antes, eventoId, true));
  return agora.pessoas.filter((pessoa) => {
    const { status, origem } = celulaNo(pessoa, eventoId) ?? {};
    return (
      status === 'presente' && origem !== 'manual' && antigas.get(pessoa.pessoaId) !== 'presente'
    );
  });
};

/** The month as it will be once these marks are written. */
export function comCelulas(
  lista: ListaDePresenca,
  eventoId: string,
  mudancas: readonly MudancaDePresenca[],
): ListaDePresenca {
  const novas = new Map(mudancas.map(({ pessoaId, status }) => [pessoaId, status]));
  return {
    ...lista,
    pessoas: lista.pessoas.map((pessoa) => {
      const status = novas.get(pessoa.pessoaId);
      if (status === undefined) return pessoa;
      const marca = status === null ? {} : { status, origem: 'manual' };
      const celulas = pessoa.celulas.map((celula) =>
        celula.eventoId === eventoId ? { eventoId, escalado: celula.escalado, ...marca } : celula,
      );
      return { ...pessoa, celulas };
    }),
  };
}

/** Below it a rate is low. */
export const TAXA_BAIXA = 60;

export function taxaDePresenca(celulas: readonly CelulaDaPresenca[]): number | null {
  const marcadas = celulas.filter(({ status }) => status);
  if (marcadas.length === 0) return null;
  return Math.round((100 * contar(marcadas).presentes) / marcadas.length);
}

/** The month's figures; `agora` is the church's hour, HH:MM. */
export function resumoDaPresenca(
  { cultos, pessoas }: ListaDePresenca,
  hoje: string,
  agora: string,
) {
  const porPessoa = pessoas
    .map(({ pessoaId, nome, celulas }) => ({
      pessoaId,
      nome,
      taxa: taxaDePresenca(celulas),
      ...contar(celulas),
    }))
    .sort((a, b) => (b.taxa ?? -1) - (a.taxa ?? -1) || collator.compare(a.nome, b.nome));
  return {
    cultos: cultos.filter((culto) => {
      const dia = diaDe(culto);
      return dia < hoje || (dia === hoje && (culto.horaInicio ?? '00:00') <= agora);
    }).length,
    geral: taxaDePresenca(pessoas.flatMap(({ celulas }) => celulas)),
    comRegistro: porPessoa.filter(({ taxa }) => taxa !== null).length,
    porPessoa,
  };
}

type Contagem = { presentes: number; faltas: number; justificadas: number };

/** "1 presente · 0 faltas · 2 justificadas" */
export const fraseDaPessoa = ({ presentes, faltas, justificadas }: Contagem): string =>
  [
    contagem(presentes, 'presente', 'presentes'),
    contagem(faltas, 'falta', 'faltas'),
    contagem(justificadas, 'justificada', 'justificadas'),
  ].join(' · ');

export const fraseDeTodosPresentes = (n: number): string =>
  contagem(n, 'pessoa marcada presente', 'pessoas marcadas presentes');
