/*
 * Checks what the child's form says before anything is sent: which class it suggests, and which
 * problem it names first. Today is passed in as 2027-03-10, so no result depends on the clock.
 */
import { fichaFilho, mensagemTurma, validarFichaNova } from '@/features/home/perfil/ficha-do-filho';

test('one class fits the age, or the team decides; grown-ups have none', () => {
  const turma = (nome: string, faixa_min: number, faixa_max: number) => ({
    nome,
    faixa_min,
    faixa_max,
  });
  const turmas = [turma('Berçário', 0, 2), turma('Maternal', 2, 4)];
  const sugerida = (nascimento: string) =>
    mensagemTurma({ hoje: '2027-03-10', turmas, filhos: [] }, nascimento);
  expect(sugerida('2026-01-01')).toBe('Turma sugerida por idade · Berçário');
  // At 2 the child fits both 0–2 and 2–4; at 12, the next one fits neither. Both leave the choice
  // to the team.
  expect(sugerida('2025-01-01')).toBe('A equipe Kids vai orientar sobre a turma.');
  expect(sugerida('2015-01-01')).toBe('A equipe Kids vai orientar sobre a turma.');
  expect(sugerida('2009-03-10')).toBe('');
});

test('a new child is under 18, and whoever may fetch it has a name', () => {
  // Turns 18 the day after, so still 17 here; born one day earlier, the same child is refused.
  const ficha = {
    ...fichaFilho(),
    nome: 'Íris',
    sexo: 'F' as const,
    data_nascimento: '2009-03-11',
  };
  expect(validarFichaNova(ficha, '2027-03-10')).toBeUndefined();
  for (const errada of [{ data_nascimento: '2009-03-10' }, { nome: ' ' }, { sexo: undefined }]) {
    expect(validarFichaNova({ ...ficha, ...errada }, '2027-03-10')).toMatch(/^Confira o nome/);
  }
  const terceiros = { ...ficha, autoriza_terceiros: true, pessoas_autorizadas: ' ' };
  expect(validarFichaNova(terceiros, '2027-03-10')).toMatch(/^Informe as pessoas/);
});
