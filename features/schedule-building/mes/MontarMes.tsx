/*
 * Shows one month of a ministry's schedule and runs what a leader changes in it. The reading comes
 * from the caller and feeds the summary, the list and the sheet of the opened service. Changes to
 * one service and to the whole month both go through `mudar`, which gets the write from `montagem`
 * and passes it to `escrever` with the one shared `acao`. `mudado` remembers which service the
 * last change was about, and with it whether the message may show in the open sheet.
 */
import type { UseQueryResult } from '@tanstack/react-query';
import { useState } from 'react';
import { ApiError } from '@/core/api/errors';
import type { CultoDoMes, MesDeEscalas } from '@/core/data/schedule-months';
import { mesSemAno, semanaEData } from '@/core/domain/datas';
import { rotaDoCulto } from '@/core/rotas';
import { useRotaAdiada } from '@/design/abrir-rota';
import { NavegacaoDoMes } from '@/design/calendar/NavegacaoDoMes';
import { escrever, useAcao } from '@/design/feedback/acao';
import { Carregando } from '@/design/feedback/Carregando';
import { ErroDeLeitura } from '@/design/feedback/ErroDeLeitura';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { useAbertura } from '@/design/kit/abertura';
import { Folha } from '@/design/kit/Folha';
import { Rotulo } from '@/design/kit/Rotulo';
import { Vazio } from '@/design/kit/Vazio';
import type { Gestao } from '@/features/management/gestao';
import { Andamento } from '@/features/schedule-building/mes/Andamento';
import { CultosDoMes } from '@/features/schedule-building/mes/CultosDoMes';
import { FolhaDoCulto } from '@/features/schedule-building/mes/FolhaDoCulto';
import { MontarAutomatica } from '@/features/schedule-building/mes/MontarAutomatica';
import { criarMontagem } from '@/features/schedule-building/mes/montagem';
import {
  cultoEm,
  type MudancaDoMes,
  montarMes,
  publicarMes,
} from '@/features/schedule-building/mes/mudancas';
import { ResumoDaMontagem } from '@/features/schedule-building/mes/ResumoDaMontagem';

const ERRO = 'Não foi possível mudar a escala. Verifique a conexão e tente de novo.';

type MontarMesProps = {
  gestao: Gestao;
  mes: string;
  limites: { de: string; ate: string };
  aoTrocarMes: (passo: -1 | 1) => void;
  /**
   * Undefined counts as still loading.
   */
  leitura: UseQueryResult<MesDeEscalas> | undefined;
  /**
   * An `eventoId`, the same kind of value that `abrir` hands to the sheet.
   */
  cultoInicial?: string;
};

/** One month, and everything that a leader does to it. */
export function MontarMes({
  gestao: { resources, ministerio },
  mes,
  limites,
  aoTrocarMes,
  leitura,
  cultoInicial,
}: MontarMesProps) {
  const estilos = useEstilosDaGestao();
  const aberto = { resources, ministerioId: ministerio.id, mes };
  // React calls the function for the first render and keeps its result, so changes and rereads
  // share one `montagem` while the screen is mounted.
  const [montagem] = useState(criarMontagem);
  const acao = useAcao(() => montagem.reler(aberto), ERRO);
  /** The service that the last change was made in; none for one of the whole month. */
  const [mudado, setMudado] = useState<string>();
  const folha = useAbertura<string>(cultoInicial);
  const automatica = useAbertura();
  const rota = useRotaAdiada();

  const dados = leitura?.data;
  // Looked up in the current reading, so an open sheet follows a reread. If the service is no
  // longer in it, `naFolha` turns false and the sheet shuts, even with `folha.aberta` still true.
  const culto = dados && folha.com !== undefined ? cultoEm(dados, folha.com) : undefined;
  const naFolha = folha.aberta && culto !== undefined;
  // What shows may be from before the last change: a place that reads open would be filled twice.
  const antiga = leitura?.isError === true && dados !== undefined;
  // The navigation between months looks at `acao.ocupado` alone: with an old reading a leader can
  // still go to another month, though nothing in this one can be changed.
  const parado = acao.ocupado || antiga;
  // Keeps a message out of the sheet of a service that it isn't about: after a change to one
  // service, the sheet of another gets `aviso: null`. `ocupado` goes through untouched, as a
  // change under way holds up both.
  const daFolha = mudado === folha.com ? acao : { ...acao, aviso: null };
  const andamento = { antiga, aoLer: () => leitura?.refetch() };

  // Runs one change. Without an `eventoId` it counts as one of the whole month. `gravar` and
  // `procurar` come from the same call of `montagem.mudar`, so both concern the very same change.
  const mudar = <R,>(mudanca: MudancaDoMes<R>, eventoId?: string) => {
    const { gravar, procurar } = montagem.mudar(aberto, mudanca);
    // Sets `mudado` within the write, so it is right again each time `escrever` calls it, whatever
    // was changed in between.
    const naVez = () => {
      setMudado(eventoId);
      return gravar();
    };
    escrever(acao, { gravar: naVez, procurar }, (feita) => feita);
  };
  // Any earlier message goes as a sheet opens. The sheet is given only the id, not the service,
  // which could grow old in it.
  const abrir = ({ eventoId }: CultoDoMes) => {
    acao.setAviso(null);
    folha.abrir(eventoId);
  };
  // Serves both for dismissing the sheet and for leaving it towards the service's own screen. A
  // message about this service goes with it; one about the month stays, since the `Andamento`
  // above the list was hidden while the sheet was open.
  const fechar = () => {
    // One of the whole month still has to be read.
    if (mudado === folha.com) acao.setAviso(null);
    folha.fechar();
  };
  // The route is only marked here: the sheet calls `rota.seguir` once it has finished closing, so
  // the move waits for that.
  const abrirCulto = (escalaId: string) => () => {
    rota.marcar(rotaDoCulto(ministerio.id, escalaId));
    fechar();
  };
  const { abas } = ministerio;
  // Either of these tabs is enough for the way to the service's screen to be offered, provided
  // that the service has an `escalaId`.
  const temTela = abas.includes('repertorio') || abas.includes('conversa');

  return (
    <>
      <NavegacaoDoMes
        mes={mes}
        limites={limites}
        // The answer to a change belongs to the month in which it was made.
        disabled={acao.ocupado}
        aoTrocarMes={(passo) => {
          // The message is about the month being left, and `acao` would carry it into the next
          // one.
          acao.setAviso(null);
          aoTrocarMes(passo);
        }}
      />
      {naFolha ? null : <Andamento acao={acao} {...andamento} />}
      {!dados ? (
        <EsperaDoMes leitura={leitura} />
      ) : dados.cultos.length === 0 ? (
        <Vazio titulo={`Nenhum culto em ${mesSemAno(mes)}`}>
          Os cultos vêm da Programação da igreja. Quando houver culto neste mês, ele aparece aqui.
        </Vazio>
      ) : (
        <>
          <ResumoDaMontagem
            mes={mes}
            cultos={dados.cultos}
            parado={parado}
            aoPublicar={() => mudar(publicarMes(mes, dados.cultos))}
            aoMontar={() => automatica.abrir()}
          />
          <Rotulo
            role="heading"
            style={estilos.rotuloSecao}
          >{`Cultos de ${mesSemAno(mes)}`}</Rotulo>
          <CultosDoMes cultos={dados.cultos} aoAbrir={abrir} />
        </>
      )}

      <Folha
        aberta={naFolha}
        aoMudar={fechar}
        aoTerminarDeFechar={rota.seguir}
        titulo={culto ? `${semanaEData(culto.data)} · ${culto.hora}` : ''}
        subtitulo={culto?.nome}
        testID="folha-do-culto"
      >
        {dados && culto ? (
          <FolhaDoCulto
            key={folha.numero}
            culto={culto}
            equipe={dados.equipe}
            baseUrl={resources.scope.baseUrl}
            parado={parado}
            andamento={
              antiga || daFolha.ocupado || daFolha.aviso ? (
                <Andamento acao={daFolha} {...andamento} />
              ) : null
            }
            mudar={(mudanca) => mudar(mudanca, culto.eventoId)}
            aoAbrirCulto={culto.escalaId && temTela ? abrirCulto(culto.escalaId) : undefined}
          />
        ) : null}
      </Folha>

      <Folha
        aberta={automatica.aberta}
        aoMudar={automatica.fechar}
        titulo={`Montar ${mesSemAno(mes)} automaticamente`}
        subtitulo="Preenche os postos vagos dos cultos que ainda não foram publicados."
      >
        <MontarAutomatica
          key={automatica.numero}
          mes={mes}
          parado={parado}
          aoMontar={(dividir) => {
            // Closed first, as this sheet has no `Andamento` of its own: progress and message show
            // above the list.
            automatica.fechar();
            mudar(montarMes(mes, dividir));
          }}
        />
      </Folha>
    </>
  );
}

/** Stands in place of a month that has not been read yet, or could not be. */
function EsperaDoMes({ leitura }: Pick<MontarMesProps, 'leitura'>) {
  // True both with no reading at all and with one under way; past this point there is a reading,
  // and it has failed.
  if (!leitura?.isError) {
    return <Carregando texto="Carregando escalas..." rotulo="Carregando escalas" />;
  }
  const { error } = leitura;
  // Both statuses get the text about who leads the ministry; other failures, also those that
  // aren't an `ApiError`, get the one about the connection. Trying again is offered in either
  // case.
  const recusada = error instanceof ApiError && (error.status === 403 || error.status === 404);
  return (
    <ErroDeLeitura
      texto={
        recusada
          ? 'Só quem lidera este ministério monta a escala.'
          : 'Não foi possível carregar as escalas. Verifique a conexão e tente de novo.'
      }
      rotulo="Tentar novamente"
      aoTentar={leitura.refetch}
    />
  );
}
