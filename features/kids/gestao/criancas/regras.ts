import { contagem } from '@/core/domain/contagem';
import { idadeEmAnos } from '@/core/domain/datas';
import {
  juntarCampos,
  juntarListas,
  type Mudancas,
  mesmo,
  minhaOuDeles,
} from '@/core/domain/juntar-mudancas';
import { semAcento } from '@/core/domain/sem-acento';
import { type Crianca, criancaDaLinha, type Turma } from '@/features/kids/gestao/registros';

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

export function formularioDaCrianca(crianca: Crianca = criancaDaLinha({ autoriza_imagem: true })) {
  const [principal] = crianca.responsaveis;
  return {
    ...criancaDaLinha.noFormulario(crianca),
    responsavelNome: principal?.nome ?? '',
    responsavelTelefone: principal?.telefone ?? '',
  };
}
export type FormularioDaCrianca = ReturnType<typeof formularioDaCrianca>;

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

/** The record as the form says it; `crianca` is the one that is being edited. */
export function fichaDoFormulario(
  { responsavelNome, responsavelTelefone, ...form }: FormularioDaCrianca,
  crianca: Crianca = criancaDaLinha({}),
): Crianca {
  const [, ...outros] = crianca.responsaveis;
  // Whoever says nothing of it must not write over what somebody else has allowed meanwhile.
  const semTerceiros = crianca.autorizaTerceiros ? '' : crianca.pessoasAutorizadas;
  return criancaDaLinha.com(crianca, {
    ...form,
    pessoasAutorizadas: form.autorizaTerceiros ? form.pessoasAutorizadas : semTerceiros,
    responsaveis: mesmoPrincipal({ ...form, responsavelNome, responsavelTelefone }, crianca)
      ? crianca.responsaveis
      : [{ nome: responsavelNome, telefone: responsavelTelefone }, ...outros],
  });
}

/** Whom the record allows to fetch the child besides the guardians; nothing for nobody. */
const quemMaisBusca = ({ autorizaTerceiros, pessoasAutorizadas }: Crianca) =>
  autorizaTerceiros ? (pessoasAutorizadas ?? '—') : undefined;

const cuidados = (crianca: Crianca) => [
  crianca.alergias,
  crianca.observacoesSaude,
  crianca.responsaveis,
  quemMaisBusca(crianca),
];

/** Whether a change touches what must not be joined to an old record. */
export const dependeDeAgora = (antes: Crianca, minha: Crianca): boolean =>
  !mesmo(cuidados(antes), cuidados(minha));

/** Of a part of what was changed. */
const emParte = <T, P>({ antes, deles, minha }: Mudancas<T>, parte: (inteiro: T) => P): P =>
  minhaOuDeles({ antes: parte(antes), deles: parte(deles), minha: parte(minha) });

/** Two people's remarks, each said once: better said twice than an allergy lost. */
const juntarNotas =
  (entre: RegExp, cola: string) =>
  (mudancas: Mudancas<string | undefined>): string | undefined => {
    const { antes, deles, minha } = mudancas;
    // Left alone by one of the two, it stays as the other has written it.
    if (antes === deles || antes === minha) return minhaOuDeles(mudancas);
    const notas = (texto = '') => texto.split(entre).flatMap((nota) => nota.trim() || []);
    const juntas = juntarListas(
      { antes: notas(antes), deles: notas(deles), minha: notas(minha) },
      { id: semAcento },
    );
    return juntas.join(cola) || undefined;
  };

/** What two people have written into one record at once. */
export const juntarFichas = (mudancas: Mudancas<Crianca>): Crianca => ({
  ...juntarCampos(mudancas, {
    alergias: juntarNotas(/[,;\n]+/, ', '),
    observacoesSaude: juntarNotas(/\n+/, '\n'),
    responsaveis: (contatos) => [
      ...emParte(contatos, (lista) => lista.slice(0, 1)),
      ...emParte(contatos, (lista) => lista.slice(1)),
    ],
  }),
  // "Tio Rui e Vera" can't be told apart by a program, so one of the two stands whole.
  ...emParte(mudancas, ({ autorizaTerceiros, pessoasAutorizadas }) => ({
    autorizaTerceiros,
    pessoasAutorizadas,
  })),
});

/** Before a change writes over what somebody else has said of who may fetch the child. */
export function perguntarQuemBusca(nome: string, { antes, deles, minha }: Mudancas<Crianca>) {
  const [aoAbrir, agora, escrito] = [antes, deles, minha].map(quemMaisBusca);
  if (agora === aoAbrir || escrito === aoAbrir || escrito === agora) return undefined;
  const quem = (texto: string | undefined) =>
    texto ? `os responsáveis e ${texto}` : 'só os responsáveis';
  return {
    texto: `Enquanto a ficha estava aberta, mudou quem pode buscar ${nome}. Agora podem: ${quem(agora)}. Com o que você escreveu: ${quem(escrito)}.`,
    confirmar: 'Salvar o que escrevi',
  };
}

/** Somebody may have written two numbers into the field: a number ends with its last four digits. */
const UM_NUMERO = /\+?[\d\s().-]*?\d{4,5}[\s.-]?\d{4}(?!\d)/;

/** The digits to dial: of the first number that stands there. */
export const telefoneParaDiscar = (telefone: string): string =>
  (UM_NUMERO.exec(telefone)?.[0] ?? telefone).replace(/[^\d+]/g, '');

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
