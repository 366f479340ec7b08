import { asDtoList, type Dto, numero, textoCru } from '@/core/api/dto';
import { type CultoDaPresenca, cultoDaPresencaFromDto } from '@/core/data/presence';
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

/** Somebody's mark at one service. */
export type CelulaDaPresenca = {
  eventoId: string;
  status?: StatusDaPresenca;
  /** "auto": set when the check-in closed; "manual": by a leader; else the person's own check-in. */
  origem?: string;
  escalado: boolean;
};

export type PessoaDaPresenca = {
  pessoaId: string;
  nome: string;
  foto?: string;
  diasPresente: number;
  celulas: CelulaDaPresenca[];
};

export type ListaDePresenca = {
  mes: string;
  cultos: CultoDaPresenca[];
  pessoas: PessoaDaPresenca[];
};

const celulaFromDto = (dto: Dto): CelulaDaPresenca => ({
  eventoId: textoCru(dto.evento_id) ?? '',
  status: STATUS_DA_PRESENCA.find((status) => status === dto.status),
  origem: textoCru(dto.origem),
  escalado: dto.escalado === true,
});

export const listaDePresencaFromDto = (dto: Dto): ListaDePresenca => ({
  mes: textoCru(dto.mes) ?? '',
  cultos: asDtoList(dto.cultos).map(cultoDaPresencaFromDto),
  pessoas: asDtoList(dto.pessoas).map((pessoa) => ({
    pessoaId: textoCru(pessoa.pessoa_id) ?? '',
    nome: textoCru(pessoa.nome) ?? '',
    foto: textoCru(pessoa.foto),
    diasPresente: numero(pessoa.dias_presente) ?? 0,
    celulas: asDtoList(pessoa.celulas).map(celulaFromDto),
  })),
});

/** A leader's mark; null takes it away, and shows what check-in and schedule say. */
export type MarcaDaLideranca = StatusDaPresenca | null;

export type MudancaDePresenca = { pessoaId: string; status: MarcaDaLideranca };

type Marca = Pick<CelulaDaPresenca, 'status' | 'origem'>;

const daLideranca = ({ status, origem }: Marca): MarcaDaLideranca =>
  (origem === 'manual' && status) || null;

/** What a tap on the letter of that status writes: a second tap on a leader's own takes it away. */
export const statusAoTocar = (celula: Marca, status: StatusDaPresenca): MarcaDaLideranca =>
  daLideranca(celula) === status ? null : status;

/** What undoes a write; taken before it. */
export const voltaDaCelula = daLideranca;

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

/** Those of the marks that still stand as they were written; another leader may have changed some. */
export function aindaComoEscritas(
  { pessoas }: ListaDePresenca,
  eventoId: string,
  escritas: readonly MudancaDePresenca[],
): MudancaDePresenca[] {
  return escritas.filter(({ pessoaId, status }) => {
    const pessoa = pessoas.find((uma) => uma.pessoaId === pessoaId);
    return pessoa !== undefined && daLideranca(celulaNo(pessoa, eventoId) ?? {}) === status;
  });
}

/** Below it a rate is low. */
export const TAXA_BAIXA = 60;

function taxaDePresenca(celulas: readonly CelulaDaPresenca[]): number | null {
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
