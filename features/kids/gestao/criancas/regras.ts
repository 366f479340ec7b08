import type { Aviso, Troca } from '@/core/data/mudanca';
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
const quemMaisBusca = ({ autorizaTerceiros, pessoasAutorizadas }: Cuidados) =>
  autorizaTerceiros ? (pessoasAutorizadas ?? '—') : undefined;

/** What parents write too, and what decides at the door. */
const DE_OUTROS_TAMBEM = [
  'apelido',
  'foto',
  'responsaveis',
  'alergias',
  'observacoesSaude',
  'observacoes',
  'autorizaImagem',
  'autorizaTerceiros',
  'pessoasAutorizadas',
] as const;

/** Whether a change touches what must not be joined to an old record. */
export const dependeDeAgora = (antes: Crianca, minha: Crianca): boolean =>
  DE_OUTROS_TAMBEM.some((campo) => !mesmo(antes[campo], minha[campo]));

/** Of a part of what was changed. */
const emParte = <T, P>({ antes, deles, minha }: Mudancas<T>, parte: (inteiro: T) => P): P =>
  minhaOuDeles({ antes: parte(antes), deles: parte(deles), minha: parte(minha) });

const ENTRE_ALERGIAS = /[,;\n]+/;
const ENTRE_LINHAS = /\n+/;

const separar = (texto = '', entre: RegExp) =>
  texto.split(entre).flatMap((nota) => nota.trim() || []);

/** Two people's remarks, each said once: better said twice than an allergy lost. */
const juntarNotas =
  (entre: RegExp, cola: string) =>
  (mudancas: Mudancas<string | undefined>): string | undefined => {
    const { antes, deles, minha } = mudancas;
    // Left alone by one of the two, it stays as the other has written it.
    if (antes === deles || antes === minha) return minhaOuDeles(mudancas);
    const notas = (texto?: string) => separar(texto, entre);
    const juntas = juntarListas(
      { antes: notas(antes), deles: notas(deles), minha: notas(minha) },
      { id: semAcento },
    );
    return juntas.join(cola) || undefined;
  };

/** What two people have written into one record at once. */
export const juntarFichas = (mudancas: Mudancas<Crianca>): Crianca => ({
  ...juntarCampos(mudancas, {
    alergias: juntarNotas(ENTRE_ALERGIAS, ', '),
    observacoesSaude: juntarNotas(ENTRE_LINHAS, '\n'),
    observacoes: juntarNotas(ENTRE_LINHAS, '\n'),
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

/** What may do harm to a child if it goes, or comes back, and nobody has been asked. */
export type Cuidados = Pick<
  Crianca,
  'alergias' | 'observacoesSaude' | 'observacoes' | 'autorizaImagem'
> &
  Partial<Pick<Crianca, 'autorizaTerceiros' | 'pessoasAutorizadas'>>;

const comoPalavras = (texto = '') =>
  ` ${semAcento(texto)
    .replace(/[\s.,;:!?()/-]+/g, ' ')
    .trim()} `;

/** Whether a text still says all that a note did, perhaps with more around it. */
export const contem = (texto: string | undefined, nota = ''): boolean =>
  !nota.trim() || comoPalavras(texto).includes(comoPalavras(nota));

/**
 * Before a record is written where somebody may have said something else meanwhile: who may fetch the child,
 * whether it may be photographed, and the notes on it. A right that was withdrawn comes back, and a note goes,
 * only once the person has been told.
 */
export function perguntarPelosCuidados(
  nome: string,
  { visto, tem, fica, emDuvida, desfaz }: Troca<Cuidados>,
): Aviso | undefined {
  // As one's own write has left it, nobody else was there since.
  const incerto = emDuvida || (desfaz && !mesmo(tem, visto));
  const depois = desfaz ? 'Se desfizer' : 'Se você salvar';
  /** Of a right. It may always be withdrawn by who has seen it. */
  const surpreende = <T>(ver: (cuidados: Cuidados) => T) =>
    ver(fica) !== ver(tem) &&
    (ver(tem) !== ver(visto) || ((incerto || desfaz) && Boolean(ver(fica))));
  const sai = (
    campo: 'alergias' | 'observacoesSaude' | 'observacoes',
    deOnde: string,
    entre: RegExp,
  ) => {
    const notas = separar(tem[campo], entre).filter(
      (nota) => !contem(fica[campo], nota) && (incerto || !contem(visto[campo], nota)),
    );
    const ditas = notas.map((nota) => nota.replace(/\.+$/, '')).join(', ');
    return notas.length > 0 && `Sai ${deOnde}: “${ditas}”.`;
  };
  const mudam = [
    surpreende(quemMaisBusca) &&
      `Podem buscar agora: ${quemBusca(tem)}. ${depois}: ${quemBusca(fica)}.`,
    surpreende(({ autorizaImagem }) => autorizaImagem) &&
      `Fotos e vídeos agora: ${usoDaImagem(tem)}. ${depois}: ${usoDaImagem(fica)}.`,
    sai('alergias', 'das alergias', ENTRE_ALERGIAS),
    sai('observacoesSaude', 'das observações de saúde', ENTRE_LINHAS),
    // Who may not fetch the child is often said there.
    sai('observacoes', 'das observações', ENTRE_LINHAS),
  ].filter((mudanca) => mudanca !== false);
  if (mudam.length === 0) return undefined;
  const porque = desfaz
    ? `Confira a ficha de ${nome} antes de desfazer.`
    : emDuvida
      ? `A ficha de ${nome} pode já ter sido salva. Confira antes de salvar de novo.`
      : `A ficha de ${nome} mudou enquanto estava aberta.`;
  return {
    texto: [porque, ...mudam].join('\n'),
    confirmar: desfaz ? 'Desfazer assim mesmo' : 'Salvar o que escrevi',
  };
}

const quemBusca = (cuidados: Cuidados) => {
  const mais = quemMaisBusca(cuidados);
  return mais ? `os responsáveis e ${mais}` : 'só os responsáveis';
};
const usoDaImagem = ({ autorizaImagem }: Cuidados) =>
  autorizaImagem ? 'autorizados' : 'não autorizados';

const mesmoNome = (uma: Crianca, outra: Crianca) => semAcento(uma.nome) === semAcento(outra.nome);
const mesmoDia = (uma: Crianca, outra: Crianca) => uma.dataNascimento === outra.dataNascimento;

/** By this a child is known, whoever has registered it. */
export const mesmaCrianca = (uma: Crianca, outra: Crianca): boolean =>
  mesmoNome(uma, outra) && mesmoDia(uma, outra);

/** The one or the other may have been corrected; or it is a twin. */
export const pareceAMesma = (uma: Crianca, outra: Crianca): boolean =>
  mesmoNome(uma, outra) || mesmoDia(uma, outra);

/** The church may keep a photo elsewhere, and then gives its address. */
export const dizOMesmo = (achada: Crianca, ficha: Crianca): boolean =>
  mesmo({ ...achada, id: ficha.id, foto: achada.foto && ficha.foto }, ficha);

/**
 * What a form has changed of a record that was found in place of the one it had sent. If it is that one,
 * somebody has corrected it; if it isn't, what the form says of the child's care is still missing there. So
 * theirs stands, all that it lacks is added, and what contradicts it is asked about.
 */
export const aoAchar = (achada: Crianca, enviada: Crianca): Crianca => ({
  ...enviada,
  id: achada.id,
  foto: achada.foto && enviada.foto,
  ...(!dizOMesmo(achada, enviada) && {
    apelido: achada.apelido && enviada.apelido,
    sexo: achada.sexo && enviada.sexo,
    turmaId: achada.turmaId && enviada.turmaId,
    responsaveis: achada.responsaveis.length > 0 ? enviada.responsaveis : [],
    alergias: undefined,
    observacoesSaude: undefined,
    observacoes: undefined,
    // What was sent and stands there, the form can take off again; other names than those it asks about.
    autorizaImagem: enviada.autorizaImagem && achada.autorizaImagem,
    autorizaTerceiros: enviada.autorizaTerceiros && achada.autorizaTerceiros,
    pessoasAutorizadas:
      achada.pessoasAutorizadas === enviada.pessoasAutorizadas
        ? enviada.pessoasAutorizadas
        : undefined,
  }),
});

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
