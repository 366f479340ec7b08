/*
 * Lays out a month of the team's absences: the calendar, the day chosen in it, the counts, the
 * services affected and the records, with one sheet for a new record and another for the details.
 * The month read feeds all of these, while the calendar stands outside the part that waits for it
 * and so stays usable during a read. Each sheet keeps what it was opened with until it has gone.
 * Both write through the caller's `acao`, whose notice shows on the page only while no sheet is on
 * the screen.
 */
import { type ReactNode, useState } from 'react';
import { novosEnvios } from '@/core/data/criar-conferindo';
import { CalendarioDoMes } from '@/design/calendar/CalendarioDoMes';
import { ItemDaLegenda } from '@/design/calendar/ItemDaLegenda';
import type { MarcaDoDia } from '@/design/calendar/MarcaDoDia';
import type { Acao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida } from '@/design/feedback/Lida';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { Folha } from '@/design/kit/Folha';
import { GradeDeNumeros } from '@/design/kit/Numero';
import { primeiroNome } from '@/design/kit/nomes';
import { useCores } from '@/design/theme';
import type { Gestao } from '@/features/management/gestao';
import { DetalhesDaIndisponibilidade } from '@/features/schedule-building/indisponibilidades/DetalhesDaIndisponibilidade';
import { DiaEscolhido } from '@/features/schedule-building/indisponibilidades/DiaEscolhido';
import { FormularioDaIndisponibilidade } from '@/features/schedule-building/indisponibilidades/FormularioDaIndisponibilidade';
import {
  CultosAfetados,
  RegistrosDoMes,
} from '@/features/schedule-building/indisponibilidades/ListasDoMes';
import type {
  MesDeIndisponibilidades,
  RegistroDeIndisponibilidade,
} from '@/features/schedule-building/indisponibilidades/mes-de-indisponibilidades';
import {
  estadoDaIndisponibilidade,
  indisponiveisNoDia,
  type ResumoDasIndisponibilidades,
  ROTULO_DO_ESTADO,
  resumoDasIndisponibilidades,
} from '@/features/schedule-building/indisponibilidades/quem-nao-pode';
import { NumeroContado } from '@/features/schedule-building/NumeroContado';
import { falhaDaLideranca } from '@/features/schedule-building/textos';
import type { Leitura } from '@/session/leitura';
import { useChurchToday } from '@/session/use-church-today';

function marcaDoDia(
  dados: MesDeIndisponibilidades,
  dia: string,
  primaria: string,
): MarcaDoDia | null {
  const quem = indisponiveisNoDia(dados, dia);
  const cultos = dados.cultos.filter(({ data, cancelado }) => data === dia && !cancelado).length;
  // One dot stands for any number of services; the exact number is told only in the label of a day
  // when nobody is away.
  const pontos = cultos > 0 ? [primaria] : [];
  if (quem.length > 0) {
    const nomes = quem.map(primeiroNome).join(', ');
    return { estado: 'indisponivel', pontos, rotulo: `indisponível: ${nomes}` };
  }
  // Nobody away and no service: the day stays unmarked.
  if (cultos === 0) return null;
  const quantos = cultos === 1 ? '1 culto' : `${cultos} cultos`;
  return { pontos, rotulo: `${quantos}, todos disponíveis` };
}

type IndisponibilidadesDaEquipeProps = {
  gestao: Gestao;
  mes: string;
  leitura: Leitura<MesDeIndisponibilidades> | undefined;
  acao: Acao;
  aoTrocarMes: (passo: -1 | 1) => void;
};

type MesLidoProps = Pick<IndisponibilidadesDaEquipeProps, 'leitura'> & {
  children: (dados: MesDeIndisponibilidades) => ReactNode;
};

/**
 * Shows the loading and failure states of the month, and its children once there is data. The
 * screen also uses it, with children that draw nothing, until the first month has arrived.
 */
export const MesLido = (props: MesLidoProps) => (
  <Lida
    falha={falhaDaLideranca(
      'Não foi possível carregar as indisponibilidades. Verifique a conexão.',
    )}
    carregando="Carregando o mês…"
    {...props}
  />
);

export function IndisponibilidadesDaEquipe({
  gestao,
  mes,
  leitura,
  acao,
  aoTrocarMes,
}: IndisponibilidadesDaEquipeProps) {
  const hoje = useChurchToday();
  const { primaria } = useCores();
  // The day chosen in the calendar, if any. Choosing the same day again clears it.
  const [dia, setDia] = useState<string>();
  // Carries the `envios` of this opening, so they stay the same through each render of the form
  // and are new at the next opening.
  const nova = useAbertura<ReturnType<typeof novosEnvios<RegistroDeIndisponibilidade>>>();
  const detalhes = useAbertura<string>();
  const dados = leitura?.data;
  // The sheet holds only the id, and the record is looked up in the latest data. After a new read
  // the details are therefore current, and if the record is gone the sheet closes instead of
  // showing an old copy.
  const registro = dados?.registros.find(({ id }) => id === detalhes.com);

  return (
    <>
      {nova.naTela || detalhes.naTela ? null : <CaixaDeAviso deFolha acao={acao} />}
      <CalendarioDoMes
        mes={mes}
        hoje={hoje}
        aoTrocarMes={(passo) => {
          // The chosen day belongs to the month being left, and its card would otherwise show
          // under the new one.
          setDia(undefined);
          aoTrocarMes(passo);
        }}
        marca={(cada) => dados && marcaDoDia(dados, cada, primaria)}
        selecionado={dia}
        aoEscolher={(cada) => setDia(cada === dia ? undefined : cada)}
        legenda={
          <>
            <ItemDaLegenda tipo="indisponivel">Alguém indisponível</ItemDaLegenda>
            <ItemDaLegenda tipo="ponto" cor={primaria}>
              Culto
            </ItemDaLegenda>
          </>
        }
      />
      <MesLido leitura={leitura}>
        {(doMes) => {
          // Worked out once for both the counts and the list below, so the number of affected
          // services is the length of the list shown.
          const resumo = resumoDasIndisponibilidades(doMes);
          return (
            <>
              {dia ? <DiaEscolhido dados={doMes} dia={dia} /> : null}
              <NumerosDoMes {...resumo} />
              <BotaoLargo
                disabled={acao.ocupado}
                onPress={() => {
                  // An earlier notice would otherwise appear again inside the form, which shares
                  // this `acao`.
                  acao.setAviso(null);
                  // Built from the records known at the moment of opening, not at the moment of
                  // saving.
                  nova.abrir(novosEnvios<RegistroDeIndisponibilidade>(doMes.registros));
                }}
              >
                Registrar indisponibilidade
              </BotaoLargo>
              <CultosAfetados ministerioId={gestao.ministerio.id} afetados={resumo.afetados} />
              <RegistrosDoMes
                dados={doMes}
                hoje={hoje}
                baseUrl={gestao.resources.scope.baseUrl}
                aoAbrir={detalhes.abrir}
              />
            </>
          );
        }}
      </MesLido>

      <Folha
        aberta={detalhes.aberta && registro !== undefined}
        aoMudar={detalhes.fechar}
        aoTerminarDeFechar={detalhes.saiu}
        titulo={registro?.nome ?? ''}
        subtitulo={registro && ROTULO_DO_ESTADO[estadoDaIndisponibilidade(registro, hoje)]}
      >
        {registro ? (
          <DetalhesDaIndisponibilidade
            key={detalhes.numero}
            gestao={gestao}
            registro={registro}
            acao={acao}
            aoRemover={detalhes.fechar}
          />
        ) : null}
      </Folha>
      <Folha
        aberta={nova.aberta}
        aoMudar={() => {
          // Dismissing the sheet drops the notice of a failed attempt, which would make no sense
          // on the page without its form. A success stays, to be read there once the sheet has
          // gone.
          if (acao.aviso && acao.aviso.tipo !== 'ok') acao.setAviso(null);
          nova.fechar();
        }}
        aoTerminarDeFechar={nova.saiu}
        titulo="Registrar indisponibilidade"
        subtitulo="A pessoa sai das escalas atingidas, de qualquer ministério, e o posto fica vago para você escolher outra."
      >
        {nova.com ? (
          <FormularioDaIndisponibilidade
            key={nova.numero}
            gestao={gestao}
            equipe={dados?.equipe ?? []}
            hoje={hoje}
            envios={nova.com}
            acao={acao}
            aoRegistrar={nova.fechar}
          />
        ) : null}
      </Folha>
    </>
  );
}

/**
 * Each legend agrees with its own number: 1 takes the singular, while 0 and the rest take the
 * plural. Vacant places are the only count that raises an alert, and only above zero.
 */
function NumerosDoMes({ pessoas, afetados, vagos }: ResumoDasIndisponibilidades) {
  const estilos = useEstilosDaGestao();
  const cultos = afetados.length;
  return (
    <Cartao style={estilos.cartao}>
      <GradeDeNumeros>
        <NumeroContado
          valor={pessoas}
          legenda={pessoas === 1 ? 'pessoa indisponível no mês' : 'pessoas indisponíveis no mês'}
        />
        <NumeroContado
          valor={cultos}
          legenda={
            cultos === 1 ? 'culto com alguém indisponível' : 'cultos com alguém indisponível'
          }
        />
        <NumeroContado
          valor={vagos}
          legenda={vagos === 1 ? 'posto vago nesses cultos' : 'postos vagos nesses cultos'}
          alerta={vagos > 0}
        />
      </GradeDeNumeros>
    </Cartao>
  );
}
