/*
 * Joins the service's record, the team's lines, the repertoire and, for those who may write, the
 * month's schedules into the values that the tabs show. Derived values are worked out on each
 * render and handed down, so the tabs agree on hour, place and running order. The state kept here
 * is the chosen tab, the open sheet and the function that looks for new songs. Sheets and their
 * saves share one salvar, whose notice moves between this page and the open sheet.
 */
import type { UseQueryResult } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useEffect, useState } from 'react';
import { escalaCancelada } from '@/core/data/agenda';
import type { Culto, MusicaDoCulto } from '@/core/data/services';
import { churchDay } from '@/core/domain/church-time';
import { rotaDeEscalar, rotaDoFormularioDaEscala } from '@/core/rotas';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { Clock, Info, Music, Users } from '@/design/icons';
import { useAbertura } from '@/design/kit/abertura';
import { useNoProximoQuadro } from '@/design/um-quadro-depois';
import type { Gestao } from '@/features/management/gestao';
import type { LinhaDaEscala } from '@/features/schedules/linha-da-escala';
import { useMesDeEscalas } from '@/features/schedules/use-mes-de-escalas';
import { ComRepertorio, type LeituraDoRepertorio } from '@/features/services/ComRepertorio';
import { AbaDaEquipe } from '@/features/services/culto/AbaDaEquipe';
import { AbaDasMusicas } from '@/features/services/culto/AbaDasMusicas';
import { AbaDeDetalhes } from '@/features/services/culto/AbaDeDetalhes';
import { AbaDoRoteiro } from '@/features/services/culto/AbaDoRoteiro';
import { AbasDaEscala } from '@/features/services/culto/AbasDaEscala';
import { type AbaDoCulto, abasDoCulto, contagensDasAbas } from '@/features/services/culto/abas';
import { CabecalhoDaEscala } from '@/features/services/culto/CabecalhoDaEscala';
import { Esmaecer } from '@/features/services/culto/Esmaecer';
import { participantesDaEscala, vagasPorFuncao } from '@/features/services/culto/equipe';
import { procurarMusicasNovas } from '@/features/services/culto/musicas-novas';
import { useMinhaResposta } from '@/features/services/culto/use-minha-resposta';
import { type FolhaDoCulto, FolhasDoCulto } from '@/features/services/editores/FolhasDoCulto';
import { useSalvarCulto } from '@/features/services/gravar-culto';
import {
  duracaoEmMinutos,
  horaEMinutos,
  periodoDoCulto,
  quandoFalta,
  sobrelinhaDoCulto,
} from '@/features/services/horario';
import { descreverMusicas, resolverMusica } from '@/features/services/musicas-do-culto';
import { calcularRoteiro, roteiroDasMusicas } from '@/features/services/roteiro';
import { useNativeAgenda } from '@/session/member-resources';
import { useChurchToday } from '@/session/use-church-today';

type ConteudoDoCultoProps = {
  gestao: Gestao;
  culto: Culto;
  repertorio: LeituraDoRepertorio;
  /** Of all the ministry's schedules. */
  linhas: UseQueryResult<LinhaDaEscala[]> | undefined;
};

/**
 * Label and icon by tab; the counts are spread over these entries when the options are built.
 */
const ABAS = {
  detalhes: { rotulo: 'Detalhes', Icone: Info },
  musicas: { rotulo: 'Músicas', Icone: Music },
  equipe: { rotulo: 'Equipe', Icone: Users },
  roteiro: { rotulo: 'Roteiro', Icone: Clock },
};

/**
 * One constant array, so the list keeps the same identity from render to render while the lines
 * have not arrived.
 */
const NENHUMA: readonly LinhaDaEscala[] = [];

/** All that the service's record, the ministry's schedules and its repertoire say together. */
export function ConteudoDoCulto({ gestao, culto, repertorio, linhas }: ConteudoDoCultoProps) {
  const { resources, user, ministerio, permissoes } = gestao;
  const { escalaId, musicas, podeEditar } = culto;
  const hoje = useChurchToday();
  const [escolhida, setEscolhida] = useState<AbaDoCulto>('detalhes');
  const abas = abasDoCulto(ministerio.abas);
  // A choice that the ministry no longer offers falls back to the details without being erased;
  // should the tab return, so does the choice.
  const aba = abas.includes(escolhida) ? escolhida : 'detalhes';
  // The tab answers the finger first.
  const mostrada = useNoProximoQuadro(aba);

  const participantes = participantesDaEscala(linhas?.data ?? NENHUMA, escalaId);
  // Undefined while there are no lines. It serves below as the second source for the hour and the
  // place.
  const [primeira] = participantes.linhas;
  const respostas = useMinhaResposta(gestao, participantes.linhas);
  // A failed read counts as an error only when there is nothing to show. If a later refetch fails
  // while data is still held, the team stays ready and the old lines remain.
  const equipe = {
    pronta: linhas?.data !== undefined,
    erro: Boolean(linhas?.error) && linhas?.data === undefined,
    aoTentar: () => {
      linhas?.refetch();
    },
  };

  const aberto = { resources, ministerioId: ministerio.id, escalaId };
  const salvar = useSalvarCulto(aberto);
  // The initialiser runs once per mount, so the function keeps its identity and the schedule it
  // was made for. Called directly in the render, it would be a new function each time and the
  // effect below would run again every time.
  const [conhecerMusicas] = useState(() => procurarMusicasNovas(aberto));
  useEffect(() => {
    conhecerMusicas({ musicas });
  }, [conhecerMusicas, musicas]);
  const folha = useAbertura<FolhaDoCulto>();
  // The notice of an earlier save is cleared first, so that it does not show up in the sheet being
  // opened. Opening also tries the repertoire again, but only if its read failed and left no data.
  const abrir = (qual: FolhaDoCulto) => {
    salvar.acao.setAviso(null);
    if (repertorio?.error && !repertorio.data) repertorio.refetch();
    folha.abrir(qual);
  };

  const dia = churchDay(culto.data);
  // The first seven characters: 2025-01-05 gives 2025-01.
  const mes = dia.slice(0, 7);
  const lidera = permissoes.podeEscrever;
  // The hook has to run on every render, so a viewer who does not lead, or a day without a month,
  // passes null instead of skipping the call.
  const doMes = useMesDeEscalas(lidera && mes ? ministerio.id : null, mes);
  // Undefined until the month has loaded, and also when this schedule is not in it. Then there are
  // no open places to show, and escalar navigates without an event.
  const noMes = doMes?.data?.cultos.find((um) => um.escalaId === escalaId);
  const vagas = noMes ? vagasPorFuncao(noMes.postos, noMes.itens) : [];
  const escalar = () =>
    router.navigate(rotaDeEscalar(ministerio.id, { culto: noMes?.eventoId, mes }));
  const editarEscala = () => router.navigate(rotaDoFormularioDaEscala(ministerio.id, { escalaId }));

  const resolver = (musica: MusicaDoCulto) => resolverMusica(musica, repertorio?.data);
  const resolvidas = musicas.map(resolver);
  // The service's own hour wins; the first team line is asked only when the record has null or
  // undefined. The header, the running order and the cancellation check all start from this value.
  const horaInicio = culto.horaInicio ?? primeira?.hora;
  const inicio = horaEMinutos(horaInicio);
  const { events } = useNativeAgenda();
  // A service that belongs to the ministry alone is not compared with the agenda's events, so it
  // never shows as cancelled here.
  const cancelado = !culto.soDoMinisterio && escalaCancelada({ data: dia, horaInicio }, events);
  // An empty saved order means that nobody has set one. The order made from the songs then takes
  // its place and goes through the same calculation.
  const sugerido = culto.roteiro.length === 0;
  const roteiro = sugerido ? roteiroDasMusicas(musicas, resolver) : culto.roteiro;
  const calculado = calcularRoteiro(roteiro, horaInicio);
  const descreverMusica = descreverMusicas(resolvidas);
  // True only when there are songs and a repertoire read that has no data yet. Without any such
  // read it stays false, and the tabs are not held back.
  const semRepertorio = musicas.length > 0 && repertorio !== undefined && !repertorio.data;
  // Nobody can say when it ends before the songs' own lengths are known.
  const semDuracoes = sugerido && semRepertorio;
  // Left out when there are no moments or the lengths are unknown, because a total would then
  // mislead. Otherwise the text also says where the total comes from.
  const duracao =
    roteiro.length === 0 || semDuracoes
      ? undefined
      : `${duracaoEmMinutos(calculado.totalSegundos)} ${deQue(sugerido, musicas.length)}`;

  // A name made only of spaces trims to an empty string, which ?? would keep; || replaces it with
  // the default.
  const titulo = culto.nome?.trim() || 'Culto';
  const sobrelinha = sobrelinhaDoCulto(dia, inicio);
  const local = culto.local ?? primeira?.local;
  // The count of moments includes suggested ones, so the tab's number matches the rows that it
  // opens.
  const contagens = contagensDasAbas({
    musicas: musicas.length,
    momentos: roteiro.length,
    confirmados: participantes.confirmados,
    total: participantes.total,
    equipePronta: equipe.pronta,
  });
  // The tab strip follows aba at once, while the body follows mostrada, whose change of key
  // remounts Esmaecer and starts the fade again. The save notice is left out here while a sheet is
  // open. For the details, open places are summed over the roles: 2 and 1 give 3.
  return (
    <>
      <CabecalhoDaEscala
        sobrelinha={sobrelinha}
        noite={periodoDoCulto(inicio) === 'noite'}
        titulo={titulo}
        linhaDeBaixo={[local, quandoFalta(dia, hoje)].filter(Boolean).join(' · ')}
      />
      <AbasDaEscala
        opcoes={abas.map((valor) => ({ valor, ...ABAS[valor], ...contagens[valor] }))}
        valor={aba}
        aoMudar={setEscolhida}
      />
      {folha.aberta ? null : <CaixaDeAviso acao={salvar.acao} />}
      <Esmaecer key={mostrada}>
        {mostrada === 'detalhes' ? (
          <AbaDeDetalhes
            culto={culto}
            participantes={participantes}
            equipe={equipe}
            pessoaId={user.pessoaId}
            respostas={respostas}
            inicio={inicio}
            termino={semDuracoes ? undefined : calculado.termino}
            duracao={duracao}
            local={local}
            cancelado={cancelado}
            totalDeVagas={vagas.reduce((soma, vaga) => soma + vaga.vagas, 0)}
            aoVerEquipe={() => setEscolhida('equipe')}
            aoEditarEscala={lidera ? editarEscala : undefined}
          />
        ) : null}
        {mostrada === 'equipe' ? (
          <AbaDaEquipe
            participantes={participantes}
            equipe={equipe}
            vagas={vagas}
            mostrarMotivo={podeEditar}
            euId={user.pessoaId}
            baseUrl={resources.scope.baseUrl}
            aoEscalar={lidera ? escalar : undefined}
          />
        ) : null}
        {mostrada === 'musicas' ? (
          <ComRepertorio leitura={repertorio} falta={semRepertorio}>
            <AbaDasMusicas
              ministerioId={ministerio.id}
              escalaId={escalaId}
              musicas={resolvidas}
              podeEditar={podeEditar}
              aoAlterar={() => abrir('musicas')}
            />
          </ComRepertorio>
        ) : null}
        {mostrada === 'roteiro' ? (
          <ComRepertorio leitura={repertorio} falta={semDuracoes}>
            <AbaDoRoteiro
              calculado={calculado}
              sugerido={sugerido}
              podeEditar={podeEditar}
              descreverMusica={descreverMusica}
              aoEditar={() => abrir('roteiro')}
            />
          </ComRepertorio>
        ) : null}
      </Esmaecer>
      <FolhasDoCulto
        aberto={aberto}
        conhecerMusicas={conhecerMusicas}
        salvar={salvar}
        folha={folha}
        nome={[titulo, sobrelinha].filter(Boolean).join(' · ')}
        musicas={musicas}
        repertorio={repertorio}
        horaInicio={horaInicio}
        descreverMusica={descreverMusica}
      />
    </>
  );
}

/**
 * Completes the sentence about the length: a saved order gives "pelo roteiro", one song "com a
 * música", three songs "com as 3 músicas".
 */
function deQue(sugerido: boolean, musicas: number): string {
  if (!sugerido) return 'pelo roteiro';
  return musicas === 1 ? 'com a música' : `com as ${musicas} músicas`;
}
