/*
 * Pins down how the class form is checked and converted, and how the subtitle is put together. The
 * current day is passed in as text, so the ages don't change with the clock.
 */
import { criancaDaLinha, turmaDaLinha } from '@/features/kids/gestao/registros';
import {
  formularioDaTurma,
  subtituloDaTurma,
  turmaDoFormulario,
  validarTurma,
} from '@/features/kids/gestao/turmas/regras';

test.each([
  ['', '4', 'Informe as idades em números.'],
  ['10', '3', 'A idade mínima passa da máxima.'],
  ['05', ' 5 ', undefined],
])('a class from "%s" to "%s": %s', (faixaMin, faixaMax, erro) => {
  const form = { ...formularioDaTurma(), nome: ' Sementinhas ', faixaMin, faixaMax };
  expect(validarTurma(form).faixaMin).toBe(erro);
  if (!erro) {
    expect(turmaDoFormulario(form)).toMatchObject({
      nome: 'Sementinhas',
      faixaMin: 5,
      faixaMax: 5,
    });
  }
});

test('a class counts its active children, once they are known', () => {
  const turma = turmaDaLinha({ id: 't', nome: 'T', faixa_min: 2, faixa_max: 4, sala: 'Sala 1' });
  const crianca = (data_nascimento: string, resto = {}) =>
    criancaDaLinha({ id: '', data_nascimento, turma_id: 't', ...resto });
  // On 2027-03-10 the first two are 3 and 4 years old, and their mean of 3.5 rounds up to 4. The
  // third is inactive, so it enters neither the count nor the mean.
  const criancas = [
    crianca('2024-01-01', { alergias: 'ovo' }),
    crianca('2023-01-01'),
    crianca('2020-01-01', { ativo: false }),
  ];
  const dizer = (lista?: typeof criancas) => subtituloDaTurma(turma, lista, '2027-03-10');
  expect(dizer(criancas)).toBe('2–4 anos · Sala 1 · 2 crianças · 1 com alergia · média de 4 anos');
  expect(dizer([])).toBe('2–4 anos · Sala 1 · 0 crianças');
  expect(dizer()).toBe('2–4 anos · Sala 1');
});
