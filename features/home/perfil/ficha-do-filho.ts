/*
 * Holds a child's form without touching the network: it is filled from a record or left blank, a
 * class is suggested from the age, and a new child's record is checked. Both age rules take today
 * from the caller and go through idadeNaIgreja. The check gives a message for each wrong field,
 * and validarFichaNova turns these into one sentence for the whole form.
 */
import type { Familia, FilhoDaFamilia } from '@/core/data/familia';
import { idadeEmAnos } from '@/core/domain/datas';

/** A child's record as its form holds it. */
export type FichaFilho = {
  nome: string;
  data_nascimento: string;
  sexo: 'F' | 'M' | undefined;
  apelido: string;
  alergias: string;
  observacoes_saude: string;
  observacoes: string;
  autoriza_imagem: boolean;
  autoriza_terceiros: boolean;
  pessoas_autorizadas: string;
};

/**
 * The save in gravar-filho.ts goes through this list too, to compare texts and to word its
 * question, so a field added here must also be one that editavel lets through.
 */
export const camposDeCuidado = [
  { campo: 'alergias', rotulo: 'Alergias', limite: 500 },
  { campo: 'observacoes_saude', rotulo: 'Observações de saúde', limite: 2000 },
  { campo: 'observacoes', rotulo: 'Observações', limite: 2000 },
] as const;

/**
 * The permission for others to fetch the child starts as false and blank even for a known child:
 * it isn't taken from the record.
 */
export const fichaFilho = (filho?: FilhoDaFamilia): FichaFilho => ({
  nome: filho?.nome ?? '',
  data_nascimento: filho?.data_nascimento ?? '',
  sexo: filho?.sexo,
  apelido: filho?.apelido ?? '',
  alergias: filho?.alergias ?? '',
  observacoes_saude: filho?.observacoes_saude ?? '',
  observacoes: filho?.observacoes ?? '',
  autoriza_imagem: filho?.autoriza_imagem ?? false,
  autoriza_terceiros: false,
  pessoas_autorizadas: '',
});

export const idadeNaIgreja = (nascimento: string, hoje: string): number | undefined =>
  idadeEmAnos(nascimento, hoje) ?? undefined;

/** The class that the age suggests; empty for who is no child. */
export function mensagemTurma({ hoje, turmas }: Familia, nascimento: string): string {
  const idade = idadeNaIgreja(nascimento, hoje);
  if (idade === undefined || idade >= 18) return '';
  // Both ends count: with classes of 0–2 and 2–4, a child of 2 matches twice, so outras isn't
  // empty and no class is named.
  const [turma, ...outras] = turmas.filter(
    ({ faixa_min, faixa_max }) => faixa_min <= idade && idade <= faixa_max,
  );
  return turma && outras.length === 0
    ? `Turma sugerida por idade · ${turma.nome}`
    : 'A equipe Kids vai orientar sobre a turma.';
}

type ErrosDaFicha = { readonly [C in keyof FichaFilho]?: string };

/** What is wrong with a new child's record, from top to bottom. */
export function errosDaFichaNova(ficha: FichaFilho, hoje: string): ErrosDaFicha {
  const idade = idadeNaIgreja(ficha.data_nascimento, hoje);
  // Blanks alone name nobody. Without the permission, the list isn't looked at.
  const semPessoas = ficha.autoriza_terceiros && !ficha.pessoas_autorizadas.trim();
  return {
    nome: ficha.nome.trim() ? undefined : 'Escreva o nome da criança.',
    data_nascimento:
      idade === undefined
        ? 'Escolha a data de nascimento.'
        : idade >= 18
          ? 'A ficha é para quem tem menos de 18 anos.'
          : undefined,
    sexo: ficha.sexo ? undefined : 'Escolha uma opção.',
    pessoas_autorizadas: semPessoas ? 'Escreva quem pode buscar a criança.' : undefined,
  };
}

/** The first problem of a new child's record. */
export function validarFichaNova(ficha: FichaFilho, hoje: string): string | undefined {
  const { nome, data_nascimento, sexo, pessoas_autorizadas } = errosDaFichaNova(ficha, hoje);
  if (nome || data_nascimento || sexo) {
    return 'Confira o nome, o sexo e a data de nascimento da criança.';
  }
  // Reached only when the three basics are right; gives undefined when this is right too.
  return pessoas_autorizadas && 'Informe as pessoas autorizadas para a retirada.';
}
