/*
 * Turns a class into form text and back, checks that text, and sums up the children of a class for
 * its subtitle. Ages stay strings while they are edited; `turmaDoFormulario` converts them without
 * checking, so `validarTurma` has to pass first.
 */
import { contagem } from '@/core/domain/contagem';
import { idadeEmAnos } from '@/core/domain/datas';
import { faixaDaTurma, textoDaIdade } from '@/features/kids/gestao/criancas/regras';
import { type Crianca, type Turma, turmaDaLinha } from '@/features/kids/gestao/registros';

/** What a class can be marked with, and how that is called. */
export const CORES_DE_TURMA = [
  ['#B0579C', 'Magenta'],
  ['#C76BB3', 'Rosa'],
  ['#8E3A82', 'Ameixa'],
  ['#106FB1', 'Azul'],
  ['#3FA0DC', 'Azul-claro'],
  ['#0A4E80', 'Azul-marinho'],
  ['#64748B', 'Cinza'],
] as const;

export type FormularioDaTurma = Record<'nome' | 'faixaMin' | 'faixaMax' | 'sala' | 'cor', string>;

/**
 * Without a class the form starts at ages 2 to 4 with the first colour of the list.
 */
export const formularioDaTurma = (turma?: Turma): FormularioDaTurma => ({
  nome: turma?.nome ?? '',
  faixaMin: String(turma?.faixaMin ?? 2),
  faixaMax: String(turma?.faixaMax ?? 4),
  sala: turma?.sala ?? '',
  cor: turma?.cor ?? CORES_DE_TURMA[0][0],
});

/** What is wrong with the ages stands under the first one. */
export function validarTurma({
  nome,
  faixaMin,
  faixaMax,
}: FormularioDaTurma): Partial<FormularioDaTurma> {
  const erros: Partial<FormularioDaTurma> = {};
  if (!nome.trim()) erros.nome = 'Informe o nome da turma.';
  // One or two digits once trimmed: "", "-1", "2.5" and "100" all fail. The comparison below
  // therefore only sees whole numbers from 0 to 99, and compares them as numbers, so "10" to "3"
  // is refused although it sorts first as text.
  if (![faixaMin, faixaMax].every((idade) => /^\d{1,2}$/.test(idade.trim()))) {
    erros.faixaMin = 'Informe as idades em números.';
  } else if (Number(faixaMin) > Number(faixaMax)) {
    erros.faixaMin = 'A idade mínima passa da máxima.';
  }
  return erros;
}

/** `turma`: the one that is being edited. */
export const turmaDoFormulario = (
  form: FormularioDaTurma,
  turma: Turma = turmaDaLinha({}),
): Turma =>
  turmaDaLinha.com(turma, {
    ...form,
    faixaMin: Number(form.faixaMin),
    faixaMax: Number(form.faixaMax),
  });

export type ResumoDaTurma = { criancas: number; comAlergia: number; idadeMedia: number | null };

/** Of the active children in the class. */
export function resumoDaTurma(
  { id }: Turma,
  criancas: readonly Crianca[],
  hoje: string,
): ResumoDaTurma {
  const daTurma = criancas.filter(({ ativo, turmaId }) => ativo && turmaId === id);
  // A child without a known age drops out here but still counts in `criancas`: ages 3, 4 and
  // unknown give 3 children and a mean of 4, from 7 / 2. An age of 0 stays, since `??` replaces
  // only null and undefined.
  const idades = daTurma.flatMap(({ dataNascimento }) => idadeEmAnos(dataNascimento, hoje) ?? []);
  const soma = idades.reduce((total, idade) => total + idade, 0);
  return {
    criancas: daTurma.length,
    comAlergia: daTurma.filter(({ alergias }) => alergias).length,
    idadeMedia: idades.length > 0 ? Math.round(soma / idades.length) : null,
  };
}

/** "6–8 anos · Sala 3 · 4 crianças · 1 com alergia"; the figures only once the children are known. */
export function subtituloDaTurma(
  turma: Turma,
  criancas: readonly Crianca[] | undefined,
  hoje: string,
): string {
  const resumo = criancas && resumoDaTurma(turma, criancas, hoje);
  // `filter(Boolean)` drops an empty room and a count of 0 allergies. The mean is tested by its
  // type instead, so that a class of babies with a mean of 0 still shows it.
  return [
    faixaDaTurma(turma),
    turma.sala,
    resumo && contagem(resumo.criancas, 'criança', 'crianças'),
    resumo?.comAlergia && `${resumo.comAlergia} com alergia`,
    typeof resumo?.idadeMedia === 'number' && `média de ${textoDaIdade(resumo.idadeMedia)}`,
  ]
    .filter(Boolean)
    .join(' · ');
}
