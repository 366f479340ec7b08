/*
 * Times the app's own functions for reading and arranging data, in Node and without a browser or
 * server. The builders at the top make replies and figures from counters, so two runs work on the
 * same data. The loops at the bottom prepare the data outside the clock, then pass a function to
 * medir, which prints its median. Everything runs when the module is loaded, and nothing is
 * exported.
 */
import { performance } from 'node:perf_hooks';
import { porDia, selectAgenda } from '@/core/data/agenda';
import { repertorioDoDto } from '@/core/data/repertoire';
import type { MesDeEscalas } from '@/core/data/schedule-months';
import { quemPode } from '@/features/schedule-building/mes/candidatos';
import { blocosDoCulto } from '@/features/schedule-building/mes/postos';
import {
  alertasDasMetricas,
  type MetricasDasEscalas,
} from '@/features/schedule-building/metricas/equipe';
import {
  alertasDoRepertorio,
  type RepertorioDasMetricas,
} from '@/features/schedule-building/metricas/repertorio';
import { opcoesDosFiltros } from '@/features/schedules/equipe/filtros-das-escalas';
import {
  agruparPorDia,
  escalasDoPeriodo,
  montarEscalasDoMinisterio,
} from '@/features/schedules/escala-do-ministerio';
import { mapLinhaDaEscalaDto } from '@/features/schedules/linha-da-escala';

/** How long the largest replies of a busy church take to read. Doubled, to show how it grows. */

const musicas = (quantas: number) =>
  JSON.stringify({
    musicas: Array.from({ length: quantas }, (_, i) => ({
      id: `musica-${i}`,
      titulo: `Canção de número ${i}`,
      artista: `Artista ${i % 90}`,
      capa: `https://capas.example/${i}.jpg`,
      atualizada_em: '2026-03-01T22:05:00Z',
      versoes: Array.from({ length: 3 }, (_, v) => ({
        id: `versao-${i}-${v}`,
        nome: v === 0 ? 'Original' : `Versão ${v}`,
        tom: 'G',
        bpm: 72,
        duracao_segundos: 245,
        classificacoes: ['Adoração', 'Ceia'],
        letra: `https://letras.example/${i}`,
        cifra: `https://cifras.example/${i}`,
        referencias: [{ titulo: 'Ao vivo', url: `https://videos.example/${i}` }],
      })),
    })),
    classificacoes: ['Adoração', 'Ceia'],
    pastas: [],
  });

/**
 * Steps of 37 days scatter the events over the year, so they don't arrive sorted: event 1 falls on
 * 7 February and event 10 on 6 January. Both namings of title and time are filled in, as the same
 * builder serves the church's list and the ministries'.
 */
const eventos = (quantos: number) =>
  Array.from({ length: quantos }, (_, i) => ({
    id: String(i),
    nome: `Evento ${i}`,
    titulo: `Evento ${i}`,
    data: new Date(Date.UTC(2026, 0, 1 + ((i * 37) % 365))).toISOString().slice(0, 10),
    hora_inicio: `${i % 24}:30`,
    hora: `${i % 24}:30`,
    local: 'Templo',
    visibilidade: i % 2 ? 'igreja' : 'ministerio',
  }));

/** Twelve people each, in the server's order of time. */
const linhasDasEscalas = (quantas: number) =>
  Array.from({ length: quantas * 12 }, (_, i) => {
    // Twelve rows in a row share a schedule: rows 0 to 11 belong to schedule 0, and row 25 to
    // schedule 2. Their people differ, because steps of 7 through 60 don't repeat within twelve.
    const escala = Math.floor(i / 12);
    // 22:00 UTC is 19:00 three hours behind it, which agrees with the hora below.
    const instante = new Date(Date.UTC(2026, 0, 1 + escala, 22));
    return mapLinhaDaEscalaDto({
      id: `linha-${i}`,
      escala_id: `escala-${escala}`,
      data: instante.toISOString(),
      hora: '19:00',
      funcao: `Função ${i % 9}`,
      pessoa_id: `pessoa-${(i * 7) % 60}`,
      pessoa_nome: `Pessoa ${(i * 7) % 60}`,
      confirmada: i % 3 === 0,
    });
  });

/** Nine roles for two people each, of which half are placed; every fifth person can't come. */
function mesDeEscalas(cultos: number, pessoas: number): MesDeEscalas {
  // The spouse's number is i ^ 1, which pairs 0 with 1 and 2 with 3 both ways. The number of
  // people has to be even, or the last one's spouse would not be in the team.
  const equipe = Array.from({ length: pessoas }, (_, i) => ({
    pessoaId: `pessoa-${i}`,
    nome: `Pessoa ${i}`,
    funcoes: [`Função ${i % 9}`],
    escalasNoMes: i % 4,
    conjugeId: `pessoa-${i ^ 1}`,
    servemJuntos: i % 3 === 0,
    pediuServirJunto: false,
    conjugeNaEquipe: true,
  }));
  // Nine roles of two places make the 18 in totalDePostos. One item for each role fills nine of
  // them and leaves the nine in vagas, so these numbers must change together.
  const postos = Array.from({ length: 9 }, (_, i) => ({ funcao: `Função ${i}`, quantidade: 2 }));
  return {
    mes: '2026-03',
    equipe,
    cultos: Array.from({ length: cultos }, (_, i) => ({
      eventoId: `culto-${i}`,
      nome: 'Culto',
      data: '2026-03-01',
      hora: '19:00',
      cancelado: false,
      passou: false,
      situacao: 'vaga',
      vagas: 9,
      totalDePostos: 18,
      postos,
      itens: postos.map(({ funcao }, posto) => ({
        pessoaId: `pessoa-${(i + posto) % pessoas}`,
        funcao,
        precisaSubstituto: false,
        manual: true,
      })),
      impedimentos: Object.fromEntries(
        equipe.flatMap(({ pessoaId }, n) => (n % 5 === 0 ? [[pessoaId, 'Viagem']] : [])),
      ),
    })),
  };
}

/** What the rules read of a period's figures. */
function metricas(quantosCultos: number, quantasPessoas: number) {
  // The counts run from 0 to 8 and the last dates fall in January or May, so the rules meet people
  // who serve rarely and people who serve often.
  const pessoas = Array.from({ length: quantasPessoas }, (_, n) => ({
    pessoaId: `pessoa-${n}`,
    nome: `Pessoa ${n}`,
    vezes: n % 9,
    ultimaVez: n % 3 === 0 ? '2026-01-04' : '2026-05-10',
  }));
  const canticos = Array.from({ length: quantasPessoas }, (_, n) => ({
    musicaId: `musica-${n}`,
    titulo: `Música ${n}`,
    vezes: n % 5,
    vezesAnterior: n % 4,
    estreia: n % 7 === 0,
  }));
  // A service takes every tenth song, shifted by one from the service before: service 1 has songs
  // 9, 19 and so on. With 50 songs that is five for a service, with 200 it is twenty.
  const cultos = Array.from({ length: quantosCultos }, (_, n) => ({
    escalaId: `culto-${n}`,
    dia: `2026-05-${String((n % 28) + 1).padStart(2, '0')}`,
    musicas: canticos.filter((_, m) => (n + m) % 10 === 0),
  }));
  // The casts go through unknown because the objects hold just part of their types; a rule that
  // reads a further field needs it added here. The coming services reuse the first three, with
  // "-b" on their ids to keep them apart from the past ones.
  return {
    equipe: {
      pessoas,
      funcoes: [],
      contagens: { cultos: quantosCultos, faltaram: 0, com_checkin: 0 },
    } as unknown as MetricasDasEscalas,
    repertorio: {
      meses: 3,
      fim: '2026-05',
      musicas: canticos.map(({ estreia: _, ...cantico }) => cantico),
      porCulto: cultos,
      proximas: cultos.slice(0, 3).map((culto) => ({ ...culto, escalaId: `${culto.escalaId}-b` })),
    } as unknown as RepertorioDasMetricas,
  };
}

/**
 * Sorts 30 runs and prints the one at index 15, the upper of the two in the middle, so a slow
 * first run or a pause hardly moves the figure.
 */
function medir(nome: string, trabalho: () => unknown) {
  const tempos = Array.from({ length: 30 }, () => {
    const inicio = performance.now();
    trabalho();
    return performance.now() - inicio;
  }).sort((a, b) => a - b);
  console.log(`${nome.padEnd(44)} ${(tempos[15] ?? 0).toFixed(1).padStart(6)} ms`);
}

for (const quantas of [1000, 2000]) {
  // The text is made outside the clock, while JSON.parse is inside it, as reading a reply includes
  // parsing.
  const texto = musicas(quantas);
  medir(`repertoire, ${quantas} songs of 3 versions`, () => repertorioDoDto(JSON.parse(texto)));
}
for (const quantos of [2000, 4000]) {
  // The size is split evenly: 2000 events are 1000 of the church and 1000 of the ministries.
  const [igreja, ministerios] = [eventos(quantos / 2), eventos(quantos / 2)];
  medir(`agenda, ${quantos} events joined and by day`, () =>
    porDia(selectAgenda(igreja, ministerios, 'member')),
  );
}
for (const quantas of [200, 400]) {
  const linhas = linhasDasEscalas(quantas);
  medir(`schedules, ${quantas} of 12 people grouped`, () => {
    // pessoa-7 is in every fifth schedule (rows 1, 61, 121), so there are schedules with and
    // without the member to tell apart.
    const escalas = montarEscalasDoMinisterio(linhas, 'pessoa-7');
    agruparPorDia(escalasDoPeriodo(escalas, 'proximas', '2026-01-01'), '2026-01-01');
    return opcoesDosFiltros(escalas);
  });
}
for (const [cultos, pessoas] of [
  [10, 50],
  [40, 200],
] as const) {
  // Built once and shared by both measurements, so the measured functions must leave the month as
  // it is.
  const mes = mesDeEscalas(cultos, pessoas);
  medir(`month, the places of ${cultos} services`, () => mes.cultos.map(blocosDoCulto));
  const [culto] = mes.cultos;
  // The first block of the first service stands for the rest. The check on culto satisfies the
  // type, which allows an empty list.
  const bloco = culto && blocosDoCulto(culto)[0];
  medir(`month, who of ${pessoas} people can fill one`, () => {
    return bloco && quemPode(culto, bloco, mes.equipe);
  });
  const { equipe, repertorio } = metricas(cultos, pessoas);
  medir(`metrics, ${cultos} services, ${pessoas} people and songs`, () => [
    alertasDasMetricas(equipe, '2026-05-31'),
    alertasDoRepertorio(repertorio),
  ]);
}
