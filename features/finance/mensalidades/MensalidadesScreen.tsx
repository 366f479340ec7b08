/*
 * Puts together the page of monthly dues: a summary, the year's figures, a year switcher, the list
 * of people, and three sheets for a person, a payment and the settings. The chosen year drives the
 * reading, and the last year that was read fills the page while another loads. The three sheets
 * share one action with its notice, which the page shows only when no sheet is open. While dues
 * are switched off, only the card that turns them on is drawn.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { contagem } from '@/core/domain/contagem';
import { mesDeHoje, rotuloDoMes } from '@/core/domain/datas';
import { useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { LeituraAntiga, Lida } from '@/design/feedback/Lida';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import { useDepoisDeFechar } from '@/design/kit/depois-de-fechar';
import { Navegador } from '@/design/kit/Navegador';
import { GradeDeNumeros, Numero } from '@/design/kit/Numero';
import { useCores } from '@/design/theme';
import { falhaDaLeitura } from '@/features/finance/controles/leitura';
import { mensalidadesOptions } from '@/features/finance/dados/leituras';
import { Legenda } from '@/features/finance/mensalidades/FaixaDeMeses';
import { FolhaDaPessoa } from '@/features/finance/mensalidades/FolhaDaPessoa';
import { FolhaDeConfiguracao } from '@/features/finance/mensalidades/FolhaDeConfiguracao';
import {
  FolhaDePagamento,
  type PedidoDePagamento,
} from '@/features/finance/mensalidades/FolhaDePagamento';
import { ListaDePessoas } from '@/features/finance/mensalidades/ListaDePessoas';
import type { MensalidadesDoAno } from '@/features/finance/registros';
import { formatarReais } from '@/features/finance/regras/dinheiro';
import type { Gestao } from '@/features/management/gestao';
import { useReler } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { useLeitura } from '@/session/leitura';

/** Who has paid the monthly dues, and who is in arrears. */
export function MensalidadesScreen({ ministerioId }: { ministerioId: string }) {
  const reler = useReler(ministerioId);
  return (
    <TelaDaGestao
      ministerioId={ministerioId}
      titulo="Mensalidades"
      exige="financeiro"
      aoAtualizar={reler}
    >
      {(gestao) => <ConteudoDasMensalidades gestao={gestao} />}
    </TelaDaGestao>
  );
}

/**
 * One wording for the three sheets, since they share the action it is given to.
 */
const ERRO = 'Não foi possível mudar a mensalidade. Verifique a conexão e tente de novo.';

/**
 * The hooks all stand above the early return, as React needs them called in the same order on each
 * render.
 */
function ConteudoDasMensalidades({ gestao }: { gestao: Gestao }) {
  const { resources, ministerio } = gestao;
  const { servico } = ministerio;
  const acao = useAcao(useReler(ministerio.id), ERRO);
  const configuracao = useAbertura();
  // Holds only the person's id. The person is looked up again on each render, so an open sheet
  // follows a fresh reading.
  const daPessoa = useAbertura<string>();
  const pagamento = useAbertura<PedidoDePagamento>();
  const depois = useDepoisDeFechar();
  const estilos = useEstilosDaGestao();

  // The year is the first four characters of a month, "2025" of "2025-03". It is worked out once
  // on mounting, so later renders leave the chosen year alone.
  const [ano, setAno] = useState(() => mesDeHoje().slice(0, 4));
  const leitura = useLeitura(({ api, scope }) =>
    mensalidadesOptions(api, scope, ministerio.id, ano),
  );
  // Most of the page is the same for every year, and stays while the next one is read.
  const [ultima, setUltima] = useState<MensalidadesDoAno>();
  const doAno = leitura?.data;
  // Setting state while rendering is allowed here because of the comparison: the next render finds
  // both the same and stops. Without it the render would loop.
  if (doAno && doAno !== ultima) setUltima(doAno);
  // While 2024 is being read after 2025, this is still 2025's data. Whatever belongs to one year
  // must therefore look at doAno or leitura instead.
  const dados = doAno ?? ultima;
  // Reached only before the first year has arrived; later waits and failures are left to the
  // pieces below, which get leitura.
  if (!dados) {
    return (
      <Lida leitura={leitura} carregando="Carregando as mensalidades…" falha={falhaDaLeitura}>
        {() => null}
      </Lida>
    );
  }

  const { config, mesAtual, pessoas } = dados;
  // Undefined when no person is chosen, and also when the chosen one is not in the newest data.
  const aberta = pessoas.find(({ pessoaId }) => pessoaId === daPessoa.com);
  // The person's sheet counts only while its person is found; otherwise the page would hold back
  // its notice for a sheet with nobody to show.
  const temFolha =
    configuracao.aberta || pagamento.aberta || (daPessoa.aberta && aberta !== undefined);
  const aviso = temFolha ? null : <CaixaDeAviso acao={acao} />;
  // The old notice is cleared before opening, since the sheet is given the same action and could
  // show what belongs to an earlier attempt.
  const configurar = () => {
    acao.setAviso(null);
    configuracao.abrir();
  };
  // The request may be empty, as from the large button, or name a person and a month, as from that
  // person's sheet.
  const pagar = (pedido: PedidoDePagamento) => {
    acao.setAviso(null);
    pagamento.abrir(pedido);
  };

  // The figures and the switcher name the year just read, or the year asked for while it loads.
  // The list takes leitura itself and so waits for its own year, while its count comes from dados
  // and keeps the search field standing.
  return (
    <>
      <LeituraAntiga leitura={leitura} />
      {config.ligada ? (
        <>
          <Cartao style={estilos.cartao}>
            <View style={estilos.acoes}>
              <Chip estado="confirmada">Mensalidade ligada</Chip>
            </View>
            <Text style={estilos.texto}>{descrever(dados)}</Text>
            <BotaoLargo onPress={() => pagar({})}>Registrar pagamento</BotaoLargo>
            <BotaoLargo secundaria onPress={configurar}>
              Configurar
            </BotaoLargo>
          </Cartao>
          {aviso}
          <Numeros dados={dados} ano={doAno?.ano ?? ano} lido={doAno !== undefined} />
          <Navegador
            rotulo={doAno?.ano ?? ano}
            rotuloAnterior="Ano anterior"
            rotuloSeguinte="Próximo ano"
            aoAnterior={() => setAno(String(Number(ano) - 1))}
            aoSeguinte={() => setAno(String(Number(ano) + 1))}
          />
          <ListaDePessoas
            leitura={leitura}
            quantas={pessoas.length}
            servico={servico}
            aoAbrir={daPessoa.abrir}
          />
          <Legenda />
          <Text style={estilos.textoSecundario}>
            Quem está em atraso vem primeiro. Toque numa pessoa para ver os meses, registrar um
            pagamento ou estornar.
          </Text>
        </>
      ) : (
        <>
          {aviso}
          <Cartao style={estilos.cartao}>
            <Text role="heading" style={estilos.forte}>
              A mensalidade está desligada
            </Text>
            <Text style={estilos.textoSecundario}>
              {`Ligue para definir o valor e o mês em que a cobrança começa — ${servico ? 'a equipe inteira passa' : 'todos os participantes passam'} a aparecer aqui, com quem pagou e quem está em atraso.`}
            </Text>
            <BotaoLargo onPress={configurar}>Ligar mensalidade</BotaoLargo>
          </Cartao>
        </>
      )}
      <FolhaDaPessoa
        folha={daPessoa}
        pessoa={aberta}
        ano={leitura}
        mesAtual={mesAtual}
        resources={resources}
        ministerioId={ministerio.id}
        acao={acao}
        aoPagar={(mes) => {
          // The payment is marked first and opened only when the person's sheet reports that it
          // has finished closing, through aoTerminarDeFechar. Closing before marking could leave
          // nothing to run at that moment.
          depois.marcar(() => pagar({ pessoaId: daPessoa.com, mes }));
          daPessoa.fechar();
        }}
        aoTerminarDeFechar={depois.seguir}
      />
      <FolhaDePagamento
        folha={pagamento}
        resources={resources}
        ministerioId={ministerio.id}
        pessoas={pessoas}
        mesAtual={mesAtual}
        acao={acao}
      />
      <FolhaDeConfiguracao
        folha={configuracao}
        gestao={gestao}
        dados={dados}
        leitura={leitura}
        acao={acao}
      />
    </>
  );
}

/**
 * Start and exceptions are left out when there are none, so settings with no value, no start and
 * no exceptions read "Sem valor por mês".
 */
function descrever({ config, excecoes }: MensalidadesDoAno): string {
  const { valorAtualCentavos, inicio } = config;
  // Compared with undefined, not tested for truth, so a value of 0 is still written as an amount.
  const valor = valorAtualCentavos === undefined ? 'Sem valor' : formatarReais(valorAtualCentavos);
  const desde = inicio ? ` desde ${rotuloDoMes(inicio)}` : '';
  const outras =
    excecoes.length > 0 ? ` · ${contagem(excecoes.length, 'exceção', 'exceções')}` : '';
  return `${valor} por mês${desde}${outras}`;
}

/**
 * The year is passed apart from the data because the two can differ while another year is read.
 */
type NumerosProps = {
  dados: MensalidadesDoAno;
  ano: string;
  /** That year's own figure is known. */
  lido: boolean;
};

/**
 * With lido false the received sum becomes a dash, as the data at hand is another year's; the
 * other three figures stay. With nobody in arrears the second card is a plain 0 without colour,
 * otherwise the count, a dot and the sum owed.
 */
function Numeros({ dados: { resumo }, ano, lido }: NumerosProps) {
  const { ok, compromisso } = useCores();
  const { emAtraso, emAtrasoCentavos } = resumo;
  return (
    <GradeDeNumeros>
      <Numero cartao rotulo="Em dia" valor={resumo.emDia} cor={ok} />
      <Numero
        cartao
        rotulo="Em atraso"
        valor={emAtraso > 0 ? `${emAtraso} · ${formatarReais(emAtrasoCentavos)}` : '0'}
        cor={emAtraso > 0 ? compromisso : undefined}
      />
      <Numero cartao rotulo="Isentos" valor={resumo.isentos} />
      <Numero
        cartao
        rotulo={`Recebido em ${ano}`}
        valor={lido ? formatarReais(resumo.recebidoNoAnoCentavos) : '—'}
      />
    </GradeDeNumeros>
  );
}
