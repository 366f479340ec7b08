/*
 * Shows a ministry's balance, the chosen month's income and spending and its entries, and lets new
 * entries be added. The outer component supplies the management frame, and the content inside
 * holds the month and the filter. The month decides what is read, while the filter only narrows
 * entries already read. One `acao` is shared by the entry sheet, the rows and the notice box, so a
 * write started in one place can be reported in another.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { novosEnvios } from '@/core/data/criar-conferindo';
import { mesDeHoje, nomeDoMes } from '@/core/domain/datas';
import { somarMeses } from '@/core/domain/meses';
import { NavegacaoDoMes } from '@/design/calendar/NavegacaoDoMes';
import { escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { LeituraAntiga, Lida } from '@/design/feedback/Lida';
import { Opcoes } from '@/design/form/Opcoes';
import { Minus, Plus } from '@/design/icons';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { GradeDeNumeros, Numero } from '@/design/kit/Numero';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import { falhaDaLeitura } from '@/features/finance/controles/leitura';
import { escritaDoLancamento } from '@/features/finance/dados/gravar-lancamento';
import { caixaOptions, lancamentosVistos } from '@/features/finance/dados/leituras';
import {
  FolhaDeLancamento,
  type LancamentoAberto,
} from '@/features/finance/lancamentos/FolhaDeLancamento';
import type { Extrato } from '@/features/finance/lancamentos/gestos';
import { LinhaDoLancamento } from '@/features/finance/lancamentos/LinhaDoLancamento';
import { useLinhasAbertas } from '@/features/finance/lancamentos/linhas-abertas';
import type { CaixaDoMes, TipoDeLancamento } from '@/features/finance/registros';
import { formatarReais } from '@/features/finance/regras/dinheiro';
import type { Gestao } from '@/features/management/gestao';
import { useReler } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { useLeitura } from '@/session/leitura';

/** A ministry's cash book, month by month. */
export function CaixaScreen({ ministerioId }: { ministerioId: string }) {
  const reler = useReler(ministerioId);
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Caixa" exige="financeiro" aoAtualizar={reler}>
      {(gestao) => <ConteudoDoCaixa gestao={gestao} />}
    </TelaDaGestao>
  );
}

/**
 * “tudo” belongs to the filter and not to the entries, which is why `Lancamentos` tests for it
 * before comparing types.
 */
type Filtro = 'tudo' | TipoDeLancamento;

const FILTROS: readonly { valor: Filtro; rotulo: string }[] = [
  { valor: 'tudo', rotulo: 'Tudo' },
  { valor: 'entrada', rotulo: 'Entradas' },
  { valor: 'saida', rotulo: 'Saídas' },
];

const ERRO = 'Não foi possível mudar o caixa. Verifique a conexão e tente de novo.';

function ConteudoDoCaixa({ gestao }: { gestao: Gestao }) {
  const { resources, ministerio } = gestao;
  const acao = useAcao(useReler(ministerio.id), ERRO);
  // Held here and not in the list, which is unmounted whenever the month or the filter leaves
  // nothing to show.
  const linhas = useLinhasAbertas();
  const folha = useAbertura<LancamentoAberto>();
  // The function itself is passed, so the current month is worked out at mount only. A screen left
  // open into the next month stays on the one it was showing.
  const [mes, setMes] = useState(mesDeHoje);
  const [filtro, setFiltro] = useState<Filtro>('tudo');
  const leitura = useLeitura(({ api, scope }) => caixaOptions(api, scope, ministerio.id, mes));
  const { textoSecundario } = useTextos();
  const cores = useCores();
  const caixa = leitura?.data;
  // Keeps what comes before “ de ”, so that “março de 2027” would give “março” and the labels stay
  // short.
  const doMes = nomeDoMes(mes).split(' de ')[0];
  // The dash stands for figures not read yet. The test is on `caixa` and not on the amount,
  // because zero is a real balance and must be shown as one.
  const quanto = (centavos: number | undefined) => (caixa ? formatarReais(centavos) : '—');

  // The old notice is cleared before the sheet opens, since the sheet is given the same `acao` and
  // would otherwise start with the outcome of an earlier write.
  const abrir = (tipo: TipoDeLancamento) => {
    acao.setAviso(null);
    // Made at each opening from the entries already seen for this ministry, and kept in the
    // sheet's state. It therefore lasts as long as that opening and is not made anew by a render.
    folha.abrir({ tipo, envios: novosEnvios(lancamentosVistos(resources, ministerio.id)) });
  };

  // The notice box gives way while the sheet is open and returns when it closes. The figures above
  // it need no such care: they fall back to a dash on their own, while the list below waits inside
  // `Lida`.
  return (
    <>
      <LeituraAntiga leitura={leitura} />
      <GradeDeNumeros>
        <Numero cartao rotulo="Saldo do ministério" valor={quanto(caixa?.saldoCentavos)} />
        <Numero
          cartao
          rotulo={`Entradas em ${doMes}`}
          valor={quanto(caixa?.entradasDoMesCentavos)}
          cor={cores.ok}
        />
        <Numero
          cartao
          rotulo={`Saídas em ${doMes}`}
          valor={quanto(caixa?.saidasDoMesCentavos)}
          cor={cores.destrutivo}
        />
      </GradeDeNumeros>
      <View style={estilos.botoes}>
        <BotaoLargo style={estilos.botao} onPress={() => abrir('entrada')}>
          <Plus size={18} color={cores.sobrePrimaria} />
          Nova entrada
        </BotaoLargo>
        <BotaoLargo secundaria style={estilos.botao} onPress={() => abrir('saida')}>
          <Minus size={18} color={cores.destrutivo} />
          Nova saída
        </BotaoLargo>
      </View>
      {folha.aberta ? null : <CaixaDeAviso acao={acao} />}
      <NavegacaoDoMes mes={mes} aoTrocarMes={(passo) => setMes(somarMeses(mes, passo))} />
      <Opcoes
        botoes
        rotuloOculto
        rotulo="Mostrar"
        opcoes={FILTROS}
        valor={filtro}
        aoMudar={setFiltro}
      />
      <Lida leitura={leitura} carregando="Carregando o caixa…" falha={falhaDaLeitura}>
        {(lido) => (
          <Lancamentos
            caixa={lido}
            filtro={filtro}
            extrato={{ resources, ministerioId: ministerio.id, acao, linhas }}
          />
        )}
      </Lida>
      <Text style={textoSecundario}>
        Nada se apaga: um lançamento errado é estornado, com o motivo, e os dois ficam no extrato.
        Toque num lançamento para ver o comprovante, anexar um ou estornar.
      </Text>
      <FolhaDeLancamento
        folha={folha}
        api={resources.api}
        acao={acao}
        aoLancar={async (novo, envios) => {
          // After a successful write the screen moves to the month of the new entry: a date of
          // 2027-03-14 is cut to 2027-03. `mes` is the month on screen when this handler was made
          // and `agora` the one at the time of the update, so comparing them shows whether
          // somebody has moved on. After a failure the month is left alone.
          const lancou = await escrever(
            acao,
            escritaDoLancamento(resources, ministerio.id, novo, envios),
            () => (novo.tipo === 'entrada' ? 'Entrada lançada.' : 'Saída lançada.'),
          );
          // Whoever has gone on to another month meanwhile stays there.
          if (lancou) setMes((agora) => (agora === mes ? novo.data.slice(0, 7) : agora));
          // Handed back so that the sheet can tell a saved entry from a failed one.
          return lancou;
        }}
      />
    </>
  );
}

type LancamentosProps = {
  caixa: CaixaDoMes;
  filtro: Filtro;
  extrato: Extrato;
};

/**
 * The month comes with the reading and not from the screen's state, so the message for an empty
 * month names the month these entries belong to.
 */
function Lancamentos({ caixa: { lancamentos, mes }, filtro, extrato }: LancamentosProps) {
  const mostrados = lancamentos.filter(({ tipo }) => filtro === 'tudo' || tipo === filtro);
  // The unfiltered length tells the two empty cases apart: a month with entries but none of the
  // chosen type, and a month with none at all.
  if (mostrados.length === 0) {
    return (
      <Vazio titulo="Nada por aqui">
        {lancamentos.length > 0
          ? 'Nenhum lançamento deste tipo no mês.'
          : `Nenhum lançamento em ${nomeDoMes(mes)}.`}
      </Vazio>
    );
  }
  // The index counts the entries shown, so the first one left by the filter is drawn as the first
  // row.
  return (
    <Cartao>
      <ListaLonga
        itens={mostrados}
        chave={({ id }) => id}
        linha={(lancamento, indice) => (
          <LinhaDoLancamento lancamento={lancamento} primeira={indice === 0} extrato={extrato} />
        )}
      />
    </Cartao>
  );
}

/**
 * Two bases of 150 and the gap of 10 need 310 points. In a narrower row the second button wraps,
 * and each then grows to the full width.
 */
const estilos = StyleSheet.create({
  // One above the other where large letters need the room.
  botoes: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  botao: { flexGrow: 1, flexShrink: 1, flexBasis: 150, width: 'auto', paddingHorizontal: 8 },
});
