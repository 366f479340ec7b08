/*
 * Computes what a ministry sang in a period and in the equally long one before it, and what is
 * planned next. Two maps hold each song's first service and its last singing, and feed both the
 * list of songs and the details of each service. They rely on the services coming in order: the
 * first map keeps its earliest hit, the second its latest.
 */
import type { Church } from '@/local-church/church';
import { passou } from '@/local-church/escalas';
import {
  type CultoServido,
  cultosEscalados,
  cultosServidos,
  noPeriodo,
  periodoDe,
} from '@/local-church/metricas';
import { por } from '@/local-church/ordem';
import type { MusicaDoCulto } from '@/local-church/registros/escalas';

/** What a ministry has sung, what it sings next, and what is new or gone. */
export function metricasDoRepertorio(church: Church, ministerioId: string, meses: number) {
  const periodo = periodoDe(church, meses);
  const servidos = cultosServidos(church, ministerioId);
  const cultos = servidos.filter(noPeriodo(periodo.inicio, periodo.fim));
  const antes = servidos.filter(noPeriodo(periodo.inicio_anterior, periodo.fim_anterior));
  // Takes schedules of any status, drafts included, as long as the service is still to come.
  const proximas = cultosEscalados(church, ministerioId, () => true).filter(
    ({ evento }) => !passou(church, evento),
  );

  /** The first service of each song, to come or long past. */
  const estreias = new Map<string, CultoServido>();
  /** The last time that it was sung, and how. */
  const ultimas = new Map<string, { dia: string; item: MusicaDoCulto }>();
  // Services already served go first, so a coming service is a debut only for a song that none of
  // them had.
  for (const culto of [...servidos, ...proximas]) {
    for (const item of culto.escala.musicas) {
      if (!estreias.has(item.musica_id)) estreias.set(item.musica_id, culto);
    }
  }
  // Each `set` overwrites the one before, so the latest service wins. Coming services are left
  // out: a song that is merely planned still counts in `nunca_tocadas`.
  for (const { escala, evento } of servidos) {
    for (const item of escala.musicas) ultimas.set(item.musica_id, { dia: evento.data, item });
  }

  // Falls back to the song's first version when the named one isn't found, and to undefined when
  // there is none.
  const versaoDe = ({ musica_id, versao_id }: MusicaDoCulto) => {
    const versoes = church.musicas.get(musica_id)?.versoes ?? [];
    return versoes.find(({ id }) => id === versao_id) ?? versoes[0];
  };
  // The key chosen for the service goes before that of the version.
  const tomDe = (item: MusicaDoCulto) => item.tom ?? versaoDe(item)?.tom ?? null;

  // Counts services, not singings: a song listed twice in one service adds 1.
  const vezesEm = (lista: CultoServido[], musicaId: string) =>
    lista.filter(({ escala }) => escala.musicas.some((item) => item.musica_id === musicaId)).length;

  // The debut is compared by identity, which works because `estreias` holds the same objects as
  // `cultos` and `proximas`. Rebuilding either list would turn the flags false.
  const cultoNaRede = (culto: CultoServido) => ({
    escala_id: culto.escala.id,
    dia: culto.evento.data,
    musicas: culto.escala.musicas.map((item, ordem, todas) => ({
      musica_id: item.musica_id,
      titulo: church.musicas.get(item.musica_id)?.titulo ?? '',
      tom: tomDe(item),
      bpm: versaoDe(item)?.bpm ?? null,
      duracao_segundos: versaoDe(item)?.duracao_segundos ?? null,
      // Sung twice, it is new once.
      estreia:
        estreias.get(item.musica_id) === culto &&
        todas.findIndex(({ musica_id }) => musica_id === item.musica_id) === ordem,
    })),
  });

  // A song in the trash is missing from these counts, but if it was sung in either period it still
  // shows in `musicas`, which is built from `ultimas`.
  const repertorio = church.musicas
    .rows()
    .filter((musica) => musica.ministerio_id === ministerioId && !musica.na_lixeira);
  // The first version speaks for the song; a song without versions counts as lacking both duration
  // and bpm.
  const principais = repertorio.map(({ versoes }) => versoes[0]);
  const classificacoes = repertorio.map(({ versoes }) => versoes.flatMap((v) => v.classificacoes));
  // Takes the first two distinct values: `outra` is set only if the songs differ, and `unica` is
  // null if there are none.
  const [unica = null, outra] = new Set(classificacoes.flat());
  // One song without a classification is enough to make this false. For an empty repertoire it is
  // true, but then `unica` is null anyway.
  const todasIguais = !outra && classificacoes.every((daMusica) => daMusica.length > 0);

  return {
    ...periodo,
    cultos: cultos.length,
    cultos_anterior: antes.length,
    cultos_com_musica_anterior: antes.filter(({ escala }) => escala.musicas.length > 0).length,
    musicas_diferentes_anterior: new Set(
      antes.flatMap(({ escala }) => escala.musicas.map(({ musica_id }) => musica_id)),
    ).size,
    no_repertorio: repertorio.length,
    sem_duracao: principais.filter((versao) => !versao?.duracao_segundos).length,
    sem_bpm: principais.filter((versao) => !versao?.bpm).length,
    nunca_tocadas: repertorio.filter(({ id }) => !ultimas.has(id)).length,
    classificacao_unica: todasIguais ? unica : null,
    musicas: [...ultimas]
      .map(([musica_id, { dia, item }]) => {
        // `estreias` reaches beyond the period, so a debut before it gives null instead of a date.
        const estreia = estreias.get(musica_id);
        const musica = church.musicas.get(musica_id);
        return {
          musica_id,
          titulo: musica?.titulo ?? '',
          artista: musica?.artista ?? null,
          vezes: vezesEm(cultos, musica_id),
          vezes_anterior: vezesEm(antes, musica_id),
          ultima_vez: dia,
          tom: tomDe(item),
          estreia:
            estreia && noPeriodo(periodo.inicio, periodo.fim)(estreia) ? estreia.evento.data : null,
        };
      })
      .filter(({ vezes, vezes_anterior }) => vezes + vezes_anterior > 0)
      .sort(por(({ titulo }) => titulo))
      .sort((a, b) => b.vezes - a.vezes),
    por_culto: cultos.map(cultoNaRede),
    proximas: proximas.map(cultoNaRede),
  };
}
