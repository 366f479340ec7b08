/*
 * Lets the leaders choose a period, see its figures, settle what is pending and close it, with the
 * closed versions listed below. `ConteudoDaPrestacao` holds the state that the parts share: the
 * period, the open question's `envios`, the notice and the sheet. Choosing a period changes the
 * reading of the figures, while the list of closed versions is read once for the whole ministry.
 * That list serves both `FecharPeriodo`, which needs to know whether the period is closed already,
 * and `JaFeitas`. Both open a version in the same sheet.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { churchToday } from '@/core/domain/church-time';
import { rotaDaGestao } from '@/core/rotas';
import { useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { Lida } from '@/design/feedback/Lida';
import { CampoDeDataOuHora } from '@/design/form/CampoDeDataOuHora';
import { Opcoes } from '@/design/form/Opcoes';
import { ChevronRight } from '@/design/icons';
import { useAbertura } from '@/design/kit/abertura';
import { Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { Navegador } from '@/design/kit/Navegador';
import { Rotulo } from '@/design/kit/Rotulo';
import { useCores } from '@/design/theme';
import { falhaDaLeitura } from '@/features/finance/controles/leitura';
import { prestacaoOptions, prestacoesGuardadasOptions } from '@/features/finance/dados/leituras';
import { FecharPeriodo } from '@/features/finance/prestacao/FecharPeriodo';
import { FolhaDaGuardada, quandoFechou } from '@/features/finance/prestacao/FolhaDaGuardada';
import { ResumoDaPrestacao } from '@/features/finance/prestacao/ResumoDaPrestacao';
import type {
  PeriodoDaPrestacao,
  Prestacao,
  PrestacaoGuardada,
} from '@/features/finance/registros';
import {
  andar,
  mudarTipoDoPeriodo,
  periodoEntre,
  periodoQueContem,
  TIPOS_DE_PERIODO,
  umaPorPeriodo,
} from '@/features/finance/regras/periodos';
import type { Gestao } from '@/features/management/gestao';
import { useReler } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { type Leitura, useLeitura } from '@/session/leitura';

/** What a ministry did with its money in a period, for the church. */
export function PrestacaoScreen({ ministerioId }: { ministerioId: string }) {
  const reler = useReler(ministerioId);
  return (
    <TelaDaGestao
      ministerioId={ministerioId}
      titulo="Prestação de contas"
      exige="financeiro"
      aoAtualizar={reler}
    >
      {(gestao) => <ConteudoDaPrestacao gestao={gestao} />}
    </TelaDaGestao>
  );
}

/**
 * The general text for a failed write, handed to `useAcao` with the rereading.
 */
const ERRO = 'Não foi possível fechar a prestação. Verifique a conexão e tente de novo.';

function ConteudoDaPrestacao({ gestao }: { gestao: Gestao }) {
  const { id } = gestao.ministerio;
  const acao = useAcao(useReler(id), ERRO);
  // One sheet for both ways in: the button on the closing card and the rows of the list.
  const folha = useAbertura<PrestacaoGuardada>();
  // Starts at the month that holds the church's today. The function runs on the first render only,
  // so a chosen period isn't reset when the day changes.
  const [periodo, setPeriodo] = useState(() => periodoQueContem('mes', churchToday()));
  // Kept here and not in `FecharPeriodo`, which is drawn inside `Lida` and may be unmounted while
  // another period loads. The question and its `envios` would be lost with it.
  const [envios, setEnvios] = useState<EnviosDoFormulario<PrestacaoGuardada>>();
  const { de, ate } = periodo;
  // Only the two days and the ministry decide what is read; the period's type and label matter to
  // the drawing alone.
  const leitura = useLeitura(({ api, scope }) => prestacaoOptions(api, scope, id, de, ate));
  // Doesn't depend on the period, so moving between periods leaves this reading as it is.
  const guardadas = useLeitura(({ api, scope }) => prestacoesGuardadasOptions(api, scope, id));

  return (
    <>
      <EscolherPeriodo periodo={periodo} aoMudar={setPeriodo} />
      <CaixaDeAviso acao={acao} />
      <Lida
        leitura={leitura}
        antiga="avisar"
        carregando="Carregando a prestação…"
        falha={falhaDaLeitura}
      >
        {(prestacao) => (
          <>
            <ResumoDaPrestacao prestacao={prestacao} periodo={periodo} />
            <Pendencias prestacao={prestacao} ministerioId={id} />
            <FecharPeriodo
              gestao={gestao}
              acao={acao}
              periodo={periodo}
              prestacao={prestacao}
              guardadas={guardadas}
              envios={envios}
              setEnvios={setEnvios}
              aoVer={folha.abrir}
            />
          </>
        )}
      </Lida>
      <Rotulo style={estilos.rotulo}>Prestações já feitas</Rotulo>
      <JaFeitas guardadas={guardadas} aoVer={folha.abrir} />
      <FolhaDaGuardada folha={folha} ministerioId={id} />
    </>
  );
}

type EscolherPeriodoProps = {
  periodo: PeriodoDaPrestacao;
  aoMudar: (periodo: PeriodoDaPrestacao) => void;
};

/**
 * Keeps no state: every change makes a whole new period and goes up through `aoMudar`. With
 * `datas` there are two date fields, and clearing one is ignored, so a period always has both
 * days; the other types move step by step.
 */
function EscolherPeriodo({ periodo, aoMudar }: EscolherPeriodoProps) {
  const { tipo, de, ate, rotulo } = periodo;
  // The church's day, not the device's, sets the limit for going forward.
  const hoje = churchToday();
  // Worked out before drawing because it decides whether there is a way forward. Days are
  // YYYY-MM-DD, so comparing them as text follows the calendar. On 2025-03-15, from March the next
  // period begins on 2025-04-01, which is later than today, and the button gets no handler. From
  // February it begins on 2025-03-01, and the step is allowed.
  const proximo = andar(periodo, 1);
  return (
    <>
      <Opcoes
        botoes
        rotuloOculto
        rotulo="Período"
        opcoes={TIPOS_DE_PERIODO}
        valor={tipo}
        aoMudar={(novo) => aoMudar(mudarTipoDoPeriodo(periodo, novo, hoje))}
      />
      {tipo === 'datas' ? (
        <View style={estilos.datas}>
          <View style={estilos.data}>
            <CampoDeDataOuHora
              rotulo="De"
              modo="date"
              valor={de}
              aoMudar={(dia) => dia && aoMudar(periodoEntre(dia, ate))}
            />
          </View>
          <View style={estilos.data}>
            <CampoDeDataOuHora
              rotulo="Até"
              modo="date"
              valor={ate}
              aoMudar={(dia) => dia && aoMudar(periodoEntre(de, dia))}
            />
          </View>
        </View>
      ) : (
        <Navegador
          rotulo={rotulo}
          rotuloAnterior="Período anterior"
          rotuloSeguinte="Próximo período"
          aoAnterior={() => aoMudar(andar(periodo, -1))}
          aoSeguinte={proximo.de > hoje ? undefined : () => aoMudar(proximo)}
        />
      )}
    </>
  );
}

/** What the leaders would rather settle before they close, and where. */
function Pendencias({ prestacao, ministerioId }: { prestacao: Prestacao; ministerioId: string }) {
  const { lancamentos, comComprovante, mensalidade } = prestacao;
  const router = useRouter();
  const { textoSecundario } = useCores();
  // With 12 entries of which 9 have a receipt, 3 are pending.
  const semComprovante = lancamentos - comComprovante;
  // Counts as zero where the ministry has no dues or has them switched off, so that the row about
  // late people stays away.
  const emAtraso = mensalidade?.ligada ? mensalidade.emAtraso : 0;
  // Each condition leaves either a row or `false`, and the filter drops the latter. `secao` is
  // both the React key and the section that the row leads to, so two rows must not share one.
  const pendencias = [
    semComprovante > 0 && {
      secao: 'caixa',
      titulo: `${semComprovante} ${semComprovante === 1 ? 'lançamento' : 'lançamentos'} sem comprovante`,
      subtitulo: 'Anexe no Caixa',
    },
    emAtraso > 0 && {
      secao: 'mensalidades',
      titulo: `${emAtraso} ${emAtraso === 1 ? 'pessoa' : 'pessoas'} com mensalidade em atraso`,
      subtitulo: 'Ver nas Mensalidades',
    },
  ].filter((pendencia) => pendencia !== false);
  // Without this an empty card would stand between the summary and the closing card.
  if (pendencias.length === 0) return null;
  return (
    <Cartao>
      {pendencias.map(({ secao, titulo, subtitulo }, indice) => (
        <Linha
          key={secao}
          primeira={indice === 0}
          titulo={titulo}
          subtitulo={subtitulo}
          fim={<ChevronRight size={18} color={textoSecundario} />}
          onPress={() => router.navigate(rotaDaGestao(secao, ministerioId))}
        />
      ))}
    </Cartao>
  );
}

type JaFeitasProps = {
  guardadas: Leitura<PrestacaoGuardada[]> | undefined;
  aoVer: (guardada: PrestacaoGuardada) => void;
};

/**
 * The list passes through `umaPorPeriodo` before it is drawn, since the same days may have been
 * closed more than once. `FecharPeriodo` gets the unreduced list.
 */
function JaFeitas({ guardadas, aoVer }: JaFeitasProps) {
  const { textoSecundario } = useCores();
  return (
    <Lida
      leitura={guardadas}
      antiga="avisar"
      falha={falhaDaLeitura}
      vazio={{
        titulo: 'Nenhuma prestação fechada ainda',
        texto: 'Quando fechar um período, ele aparece aqui, sempre igual.',
      }}
    >
      {(todas) => (
        <Cartao>
          {umaPorPeriodo(todas).map((guardada, indice) => (
            <Linha
              key={guardada.id}
              primeira={indice === 0}
              titulo={guardada.rotulo}
              subtitulo={quandoFechou(guardada)}
              accessibilityLabel={`${guardada.rotulo}. Abrir a versão fechada`}
              fim={<ChevronRight size={18} color={textoSecundario} />}
              onPress={() => aoVer(guardada)}
            />
          ))}
        </Cartao>
      )}
    </Lida>
  );
}

/**
 * `flexGrow` lets the two date fields share the row, and lets each fill its own line once they
 * wrap.
 */
const estilos = StyleSheet.create({
  // One above the other where large letters need the room.
  datas: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  data: { flexGrow: 1 },
  rotulo: { marginTop: 8 },
});
