import type { ApiClient } from '@/core/api/client';
import { asDtoList, type Dto, texto, umRegistro } from '@/core/api/dto';
import { cru, type Lido, lista, quanto, registro } from '@/core/api/registro';
import { GOOD_FOR_FIVE_MINUTES, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import { escalasPath } from '@/core/data/schedule-months';
import { collator } from '@/core/domain/collator';
import { comparar } from '@/core/domain/comparar';
import { contagem } from '@/core/domain/contagem';
import { comMaiuscula, diaMes, diasAte, mesSemAno } from '@/core/domain/datas';
import { primeiroNome } from '@/design/kit/nomes';
import { chaveDaGestao } from '@/features/management/chave-da-gestao';
import { umaCasa } from '@/features/schedule-building/textos';

const pessoaDasMetricas = registro({
  pessoaId: cru,
  nome: cru,
  /** How often he or she served in the period. */
  vezes: quanto,
  /** Perhaps before the period. */
  ultimaVez: texto,
  /** Belongs to the team since then. */
  desde: texto,
});
export type PessoaDasMetricas = Lido<typeof pessoaDasMetricas>;

const funcaoDasMetricas = registro({
  funcao: cru,
  /** How many of the team do it. */
  pessoas: quanto,
  postos: quanto,
  /** Of those, how many stayed empty. */
  vagas: quanto,
  cultosComVaga: quanto,
  /** The most times that one person served in it. */
  maiorCarga: quanto,
});
export type FuncaoDasMetricas = Lido<typeof funcaoDasMetricas>;

/** As the church counts it; what ends in `_anterior` is of as many months before. */
const contagens = registro({
  meses: quanto,
  cultos: quanto,
  postos: quanto,
  preenchidos: quanto,
  pedidas: quanto,
  confirmaram: quanto,
  sem_resposta: quanto,
  com_checkin: quanto,
  compareceram: quanto,
  faltaram: quanto,
  substitutos: quanto,
  sem_ninguem: quanto,
  cultos_anterior: quanto,
  postos_anterior: quanto,
  preenchidos_anterior: quanto,
  substitutos_anterior: quanto,
});

const mesDasMetricas = registro({ mes: cru, postos: quanto, preenchidos: quanto });

const resto = registro({
  /** First and last month. */
  inicio: cru,
  fim: cru,
  porMes: (valor) =>
    asDtoList(valor)
      .filter(({ anterior }) => anterior !== true)
      .map(mesDasMetricas),
  pessoas: lista(pessoaDasMetricas),
  funcoes: lista(funcaoDasMetricas),
});

/** How a ministry's schedules went in some months. */
const mapearMetricas = (dto: Dto) => ({ ...resto(dto), contagens: contagens(dto) });
export type MetricasDasEscalas = Lido<typeof mapearMetricas>;

export const metricasOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
  meses: number,
): QueryOptions<MetricasDasEscalas> => ({
  ...GOOD_FOR_FIVE_MINUTES,
  queryKey: chaveDaGestao({ scope }, ministerioId, 'metricas', meses),
  queryFn: async ({ signal }) => {
    const path = `${escalasPath(ministerioId)}/metricas?meses=${meses}`;
    return mapearMetricas(umRegistro(await lerAgora(api, path, signal)));
  },
});

/** Nothing of nothing. */
export const porcento = (parte: number, total: number): number | undefined =>
  // Multiplied first: 23 of 40 are 57.5, and 0.575 is a little less than it says.
  total > 0 ? Math.round((parte * 100) / total) : undefined;

export const textoPorcento = (valor: number | undefined): string =>
  valor === undefined ? '—' : `${valor}%`;

/** "+3", "−3", "0" */
export const comSinal = (valor: number): string =>
  valor < 0 ? `−${-valor}` : valor > 0 ? `+${valor}` : '0';

/** "Março de 2027", "Janeiro a março de 2027", "Novembro de 2026 a janeiro de 2027" */
export function periodoPorExtenso(inicio: string, fim: string): string {
  const [de, ate] = [inicio.slice(0, 4), fim.slice(0, 4)];
  const ultimo = `${mesSemAno(fim)} de ${ate}`;
  if (inicio === fim) return comMaiuscula(ultimo);
  return comMaiuscula(`${mesSemAno(inicio)}${de === ate ? '' : ` de ${de}`} a ${ultimo}`);
}

/** By how many points more, or fewer, places were filled than before. */
export function variacaoDoPreenchido({ contagens: c }: MetricasDasEscalas): number | undefined {
  const agora = porcento(c.preenchidos, c.postos);
  const antes = porcento(c.preenchidos_anterior, c.postos_anterior);
  return agora === undefined || antes === undefined ? undefined : agora - antes;
}

/** Who hasn't served for more whole weeks than that is idle. */
const SEMANAS_PARADO = 6;

const semanasDesde = (dia: string, hoje: string): number =>
  Math.floor(-(diasAte(dia, hoje) ?? 0) / 7);

/** Whoever has only just joined the team isn't. */
export function parado({ ultimaVez, desde }: PessoaDasMetricas, hoje: string): boolean {
  const dia = ultimaVez ?? desde;
  return dia === undefined || semanasDesde(dia, hoje) > SEMANAS_PARADO;
}

/** "nunca serviu", "há 9 semanas", "5 mar" */
export function textoDaUltimaVez(pessoa: PessoaDasMetricas, hoje: string): string {
  if (!pessoa.ultimaVez) return 'nunca serviu';
  return parado(pessoa, hoje)
    ? `há ${semanasDesde(pessoa.ultimaVez, hoje)} semanas`
    : diaMes(pessoa.ultimaVez);
}

export const mediaDeVezes = ({ pessoas }: Pick<MetricasDasEscalas, 'pessoas'>): number =>
  pessoas.reduce((soma, { vezes }) => soma + vezes, 0) / Math.max(1, pessoas.length);

const SOBRECARGA_MINIMA = 4;
const SOBRECARGA_EM_MEDIAS = 2;

/** More than twice what the others do. */
export const sobrecarregado = (vezes: number, media: number): boolean =>
  vezes >= SOBRECARGA_MINIMA && vezes > SOBRECARGA_EM_MEDIAS * media;

export const pessoasPorVezes = ({
  pessoas,
}: Pick<MetricasDasEscalas, 'pessoas'>): PessoaDasMetricas[] =>
  [...pessoas].sort(
    (a, b) =>
      b.vezes - a.vezes ||
      comparar(b.ultimaVez ?? '', a.ultimaVez ?? '') ||
      collator.compare(a.nome, b.nome),
  );

export type SituacaoDaFuncao = 'falta' | 'desigual' | 'coberta' | 'sem-postos';

/** From this share of the services with an empty place on, a role lacks people. */
const FALTA_GENTE = 0.2;

export function situacaoDaFuncao(funcao: FuncaoDasMetricas, cultos: number): SituacaoDaFuncao {
  const { pessoas, postos, vagas, cultosComVaga, maiorCarga } = funcao;
  if (postos === 0) return 'sem-postos';
  if (cultosComVaga >= 2 && cultos > 0 && cultosComVaga / cultos >= FALTA_GENTE) return 'falta';
  const media = (postos - vagas) / Math.max(1, pessoas);
  return pessoas >= 2 && sobrecarregado(maiorCarga, media) ? 'desigual' : 'coberta';
}

/** How often each one who does a role has served in it: "1,5" */
export const vezesPorPessoa = ({ pessoas, postos, vagas }: FuncaoDasMetricas): string =>
  pessoas === 0 ? '—' : umaCasa((postos - vagas) / pessoas);

/** One point that needs a leader's attention, and where it is seen to. */
export type AlertaDasMetricas = {
  id: string;
  gravidade: 'alta' | 'media';
  titulo: string;
  detalhe: string;
  /** What the row does. */
  acao: string;
  /** A section of the ministry's management, or "escalar". */
  secao: string;
  /** For the month builder. */
  mes?: string;
  musicaId?: string;
};

const faltaNaFuncao = (
  { funcao, pessoas, cultosComVaga }: FuncaoDasMetricas,
  cultos: number,
): AlertaDasMetricas => ({
  id: `funcao:${funcao}`,
  gravidade: 'alta',
  titulo:
    pessoas === 0
      ? `Ninguém da equipe faz ${funcao}`
      : pessoas <= 2
        ? `${funcao} tem só ${contagem(pessoas, 'pessoa', 'pessoas')}`
        : `Falta gente em ${funcao}`,
  detalhe: `Ficou vaga em ${cultosComVaga} dos ${contagem(cultos, 'culto', 'cultos')}`,
  secao: 'equipe',
  acao: 'Ver equipe',
});

function semServir(parados: readonly PessoaDasMetricas[], hoje: string): AlertaDasMetricas[] {
  const [primeiro, segundo] = parados;
  if (!primeiro) return [];
  const alerta = { id: 'parados', gravidade: 'media', secao: 'quantas', acao: 'Ver quem' } as const;
  const tempo = `há mais de ${SEMANAS_PARADO} semanas`;
  if (!segundo) {
    return [
      {
        ...alerta,
        titulo: `${primeiroNome(primeiro.nome)} não serve ${tempo}`,
        detalhe: primeiro.ultimaVez
          ? `A última vez foi ${textoDaUltimaVez(primeiro, hoje)}`
          : 'Ainda não serviu nenhuma vez',
      },
    ];
  }
  const dois = [primeiro, segundo].map(({ nome }) => primeiroNome(nome));
  return [
    {
      ...alerta,
      titulo: `${parados.length} pessoas sem servir ${tempo}`,
      detalhe:
        parados.length === 2 ? dois.join(' e ') : `${dois.join(', ')} e mais ${parados.length - 2}`,
    },
  ];
}

export function alertasDasMetricas(
  metricas: MetricasDasEscalas,
  hoje: string,
): AlertaDasMetricas[] {
  const { pessoas, funcoes, contagens } = metricas;
  const { cultos, faltaram, com_checkin } = contagens;
  const media = mediaDeVezes(metricas);
  const demais = [...pessoas]
    .sort((a, b) => b.vezes - a.vezes)
    .filter(({ vezes }) => sobrecarregado(vezes, media))
    .slice(0, 2);
  return [
    ...funcoes
      .filter((funcao) => situacaoDaFuncao(funcao, cultos) === 'falta')
      .map((funcao) => faltaNaFuncao(funcao, cultos)),
    ...demais.map(
      ({ pessoaId, nome, vezes }): AlertaDasMetricas => ({
        id: `sobrecarga:${pessoaId}`,
        gravidade: 'alta',
        titulo: `${primeiroNome(nome)} serviu ${vezes} vezes`,
        detalhe: `Mais que o dobro da média (${umaCasa(media)})`,
        secao: 'quantas',
        acao: 'Quantas vezes',
      }),
    ),
    ...semServir(
      pessoas.filter((pessoa) => parado(pessoa, hoje)),
      hoje,
    ),
    // Where nobody has said who came, nobody was missing either.
    ...(faltaram > 0 && com_checkin > 0
      ? [
          {
            id: 'faltas',
            gravidade: 'media',
            titulo:
              faltaram === 1
                ? '1 pessoa confirmou e não veio'
                : `${faltaram} confirmaram e não vieram`,
            detalhe: 'Sem check-in nem presença marcada',
            secao: 'resumo-presenca',
            acao: 'Ver presença',
          } as const,
        ]
      : []),
  ];
}
