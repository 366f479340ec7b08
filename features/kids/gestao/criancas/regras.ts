import { civilDate } from '@/core/domain/church-time';
import { contagem } from '@/core/domain/contagem';
import { juntarListas } from '@/core/domain/juntar-mudancas';
import { semAcento } from '@/core/domain/sem-acento';
import type { Contato, Crianca, MudancasDaCrianca, Turma } from '@/features/kids/gestao/registros';

/**
 * Whole years on the day `hoje`; null without a birth date that can be. In common years, whoever was born
 * on 29 February turns older on the 28th.
 */
export function idadeEmAnos(nascimento: string | undefined, hoje: string): number | null {
  const nasceu = nascimento?.slice(0, 10) ?? '';
  if (!civilDate(nasceu) || nasceu > hoje) return null;
  const ano = hoje.slice(0, 4);
  const bissexto = civilDate(`${ano}-02-29`) !== undefined;
  const diaEMes = nasceu.slice(5);
  const aniversario = diaEMes === '02-29' && !bissexto ? '02-28' : diaEMes;
  return Number(ano) - Number(nasceu.slice(0, 4)) - (hoje.slice(5) < aniversario ? 1 : 0);
}

export const textoDaIdade = (idade: number | null): string =>
  idade === null ? '' : contagem(idade, 'ano', 'anos');

export const faixaDaTurma = ({ faixaMin, faixaMax }: Turma): string =>
  `${faixaMin}–${faixaMax} anos`;

const aceita = ({ faixaMin, faixaMax }: Turma, idade: number | null) =>
  idade === null || (faixaMin <= idade && idade <= faixaMax);

/** The classes for this age; while it isn't known, all of them. */
export const turmasDaIdade = (turmas: readonly Turma[], idade: number | null): Turma[] =>
  turmas.filter((turma) => aceita(turma, idade));

export type SituacaoDasCriancas = 'ativas' | 'inativas' | 'revisao' | 'todas';

export type FiltroDasCriancas = {
  busca?: string;
  situacao?: SituacaoDasCriancas;
  /** Empty for every class. */
  turmaId?: string;
};

const DA_SITUACAO: Record<SituacaoDasCriancas, (crianca: Crianca) => boolean> = {
  ativas: ({ ativo }) => ativo,
  inativas: ({ ativo }) => !ativo,
  revisao: ({ revisaoPendente }) => revisaoPendente,
  todas: () => true,
};

/** By what a search finds the child. Slow on the phone: once for each list, not for each letter. */
export const nomesParaBusca = ({ nome, apelido = '' }: Crianca): string =>
  `${semAcento(nome)}\n${semAcento(apelido)}`;

export function filtrarCriancas(
  criancas: readonly Crianca[],
  { busca = '', situacao = 'ativas', turmaId }: FiltroDasCriancas,
  nomes: readonly string[] = criancas.map(nomesParaBusca),
): Crianca[] {
  const termo = semAcento(busca);
  return criancas.filter(
    (crianca, indice) =>
      DA_SITUACAO[situacao](crianca) &&
      (!turmaId || crianca.turmaId === turmaId) &&
      nomes[indice]?.includes(termo),
  );
}

export type ResumoDasCriancas = Record<
  'total' | 'comAlergia' | 'semImagem' | 'revisao' | 'inativas',
  number
>;

export function resumoDasCriancas(criancas: readonly Crianca[]): ResumoDasCriancas {
  const ativas = criancas.filter(({ ativo }) => ativo);
  return {
    total: ativas.length,
    comAlergia: ativas.filter(({ alergias }) => alergias).length,
    semImagem: ativas.filter(({ autorizaImagem }) => !autorizaImagem).length,
    revisao: criancas.filter(({ revisaoPendente }) => revisaoPendente).length,
    inativas: criancas.length - ativas.length,
  };
}

/** "7 anos · Primários · Alergia" */
export function subtituloDaCrianca(
  crianca: Crianca,
  turmas: readonly Turma[],
  hoje: string,
): string {
  const { dataNascimento, turmaId, alergias, autorizaImagem, revisaoPendente } = crianca;
  return [
    textoDaIdade(idadeEmAnos(dataNascimento, hoje)),
    turmas.find(({ id }) => id === turmaId)?.nome ?? 'Sem turma',
    alergias && 'Alergia',
    !autorizaImagem && 'Sem imagem',
    revisaoPendente && 'Aguardando revisão',
  ]
    .filter(Boolean)
    .join(' · ');
}

export type FormularioDaCrianca = {
  nome: string;
  dataNascimento: string;
  sexo: string;
  turmaId: string;
  responsavelNome: string;
  responsavelTelefone: string;
  alergias: string;
  observacoesSaude: string;
  observacoes: string;
  pessoasAutorizadas: string;
  autorizaImagem: boolean;
  autorizaTerceiros: boolean;
  revisaoPendente: boolean;
};

export function formularioDaCrianca(crianca?: Crianca): FormularioDaCrianca {
  const principal = crianca?.responsaveis[0];
  return {
    nome: crianca?.nome ?? '',
    dataNascimento: crianca?.dataNascimento.slice(0, 10) ?? '',
    sexo: crianca?.sexo ?? '',
    turmaId: crianca?.turmaId ?? '',
    responsavelNome: principal?.nome ?? '',
    responsavelTelefone: principal?.telefone ?? '',
    alergias: crianca?.alergias ?? '',
    observacoesSaude: crianca?.observacoesSaude ?? '',
    observacoes: crianca?.observacoes ?? '',
    pessoasAutorizadas: crianca?.pessoasAutorizadas ?? '',
    autorizaImagem: crianca?.autorizaImagem ?? true,
    autorizaTerceiros: crianca?.autorizaTerceiros ?? false,
    revisaoPendente: crianca?.revisaoPendente ?? false,
  };
}

const mesmoPrincipal = (form: FormularioDaCrianca, crianca: Crianca) => {
  const { responsavelNome, responsavelTelefone } = formularioDaCrianca(crianca);
  return (
    form.responsavelNome === responsavelNome && form.responsavelTelefone === responsavelTelefone
  );
};

type Conferencia = {
  hoje: string;
  turmas: readonly Turma[];
  /** The one that is being edited. */
  crianca?: Crianca;
};

/** What is wrong, under the name of the field that stands first in its part of the form. */
export function validarCrianca(
  form: FormularioDaCrianca,
  { hoje, turmas, crianca }: Conferencia,
): Partial<Record<keyof FormularioDaCrianca, string>> {
  const idade = idadeEmAnos(form.dataNascimento, hoje);
  const turma = turmas.find(({ id }) => id === form.turmaId);
  const comResponsavel = form.responsavelNome.trim() && form.responsavelTelefone.trim();
  const erros: Partial<Record<keyof FormularioDaCrianca, string>> = {};
  if (!form.nome.trim()) erros.nome = 'Informe o nome da criança.';
  if (!form.dataNascimento) erros.dataNascimento = 'Informe a data de nascimento.';
  else if (idade === null) erros.dataNascimento = 'Confira a data de nascimento.';
  if (turma && !aceita(turma, idade)) {
    erros.turmaId = `Com ${textoDaIdade(idade)}, a criança fica fora da turma ${turma.nome} (${faixaDaTurma(turma)}).`;
  }
  // A record may be older than the rule.
  if (!comResponsavel && !(crianca && mesmoPrincipal(form, crianca))) {
    erros.responsavelNome = 'Informe ao menos um responsável, com telefone.';
  }
  if (form.autorizaTerceiros && !form.pessoasAutorizadas.trim()) {
    erros.pessoasAutorizadas = 'Diga quem mais pode buscar a criança.';
  }
  return erros;
}

/** The form as changes to a record; `crianca` is the one that is being edited. */
export function fichaDoFormulario(
  { responsavelNome, responsavelTelefone, ...form }: FormularioDaCrianca,
  crianca?: Crianca,
): MudancasDaCrianca {
  const ficha: MudancasDaCrianca = {
    ...form,
    nome: form.nome.trim(),
    pessoasAutorizadas: form.autorizaTerceiros ? form.pessoasAutorizadas : '',
  };
  if (crianca && mesmoPrincipal({ ...form, responsavelNome, responsavelTelefone }, crianca)) {
    return ficha;
  }
  const principal = { nome: responsavelNome.trim(), telefone: responsavelTelefone.trim() };
  return { ...ficha, responsaveis: comPrincipal([principal], crianca?.responsaveis ?? []) };
}

/** The contacts that the record has now, with the main one out of another list. */
export const comPrincipal = (de: readonly Contato[], agora: readonly Contato[]): Contato[] => [
  ...de.slice(0, 1),
  ...agora.slice(1),
];

/** What two people may write of at once, with what stands between two remarks and how they are joined. */
const JUNTOS = {
  alergias: [/[,;\n]+/, ', '],
  observacoesSaude: [/\n+/, '\n'],
  pessoasAutorizadas: [/[,;\n]+/, ', '],
} as const;

export type TextosJuntos = Pick<MudancasDaCrianca, keyof typeof JUNTOS>;

/** What was written of these, whatever else has changed. */
export const textosJuntos = (mudados: MudancasDaCrianca): TextosJuntos =>
  Object.fromEntries(
    Object.entries(mudados).filter(([campo, valor]) => campo in JUNTOS && valor !== undefined),
  );

/**
 * What is to be sent of these where a parent has written of them too since the form was opened: better said
 * twice than an allergy lost, and nobody may fetch the child again who has been taken out.
 */
export function juntarTextos(
  antes: Crianca,
  agora: Crianca,
  mudados: MudancasDaCrianca,
): TextosJuntos {
  const juntos: TextosJuntos = {};
  for (const campo of ['alergias', 'observacoesSaude', 'pessoasAutorizadas'] as const) {
    const minha = mudados[campo];
    // Left alone by others, it stays as it was written.
    if (minha === undefined || (agora[campo] ?? '').trim() === (antes[campo] ?? '').trim())
      continue;
    const [entre, cola] = JUNTOS[campo];
    const partes = (texto: string | null | undefined) =>
      (texto ?? '').split(entre).flatMap((parte) => parte.trim() || []);
    juntos[campo] = juntarListas(
      { antes: partes(antes[campo]), deles: partes(agora[campo]), minha: partes(minha) },
      { id: semAcento },
    ).join(cola);
  }
  return juntos;
}

/** The digits to dial. Where somebody has written two numbers into the field, the first of them. */
export function telefoneParaDiscar(telefone: string): string {
  const numeros = telefone.split(/[^\d\s().+-]+/).map((parte) => parte.replace(/[^\d+]/g, ''));
  const numero = numeros.find((parte) => /\d/.test(parte)) ?? '';
  // No number of this country is as long as that: two, with nothing but a blank between them.
  if (numero.length <= 14 || numero.startsWith('+')) return numero;
  return numero.slice(0, numero[2] === '9' ? 11 : 10);
}

const PARENTESCOS: Readonly<Record<string, string>> = {
  responsavel: 'Responsável',
  mae: 'Mãe',
  pai: 'Pai',
  avo: 'Avó/Avô',
  tio: 'Tio',
  tia: 'Tia',
};

export function rotuloDoParentesco(parentesco: string): string {
  const escrito = parentesco.trim();
  const conhecido = escrito.toLocaleLowerCase('pt-BR');
  if (Object.hasOwn(PARENTESCOS, conhecido)) return PARENTESCOS[conhecido] ?? '';
  return escrito.charAt(0).toLocaleUpperCase('pt-BR') + escrito.slice(1);
}
