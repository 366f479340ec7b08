/*
 * Puts a period's accountability into words and numbers, for an open period and for a closed
 * version alike. Nothing is read or kept here: all that is drawn comes from `prestacao`, and
 * `periodo` only chooses between "O mês" and "O período". The main numbers come first, then a
 * sentence, the entries and exits by row, the dues, the actions and a closing line of counts and
 * names. Parts with nothing to say are left out.
 */
import { Text, View } from 'react-native';
import { contagem } from '@/core/domain/contagem';
import { isoToBrDate } from '@/core/domain/datas';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Barra } from '@/design/kit/Barra';
import { Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { GradeDeNumeros, Numero } from '@/design/kit/Numero';
import { useCores } from '@/design/theme';
import type {
  MensalidadeNoPeriodo,
  PeriodoDaPrestacao,
  Prestacao,
  ResumoDaAcao,
  SaidaPorCategoria,
} from '@/features/finance/registros';
import { porcento } from '@/features/finance/regras/acoes';
import { formatarReais } from '@/features/finance/regras/dinheiro';
import { fraseDoPeriodo } from '@/features/finance/regras/frase-do-periodo';
import { CATEGORIA_LABEL, rotuloDaOrigem } from '@/features/finance/regras/lancamentos';
import { numerosDoPeriodo } from '@/features/finance/regras/numeros-do-periodo';

type ResumoDaPrestacaoProps = {
  /** With the figures of now, or as they were closed. */
  prestacao: Prestacao;
  /**
   * Only the type is asked for, because a closed version is shown without a full period. The days
   * in the heading come from `prestacao` itself.
   */
  periodo: Pick<PeriodoDaPrestacao, 'tipo'>;
};

/**
 * Drops `false`, undefined and empty strings, so callers can write a condition in place of a part
 * without leaving a stray separator. `['Material', undefined]` gives "Material", with no dot after
 * it.
 */
const juntar = (partes: readonly (string | false | undefined)[]) =>
  partes.filter(Boolean).join(' · ');

/**
 * A category without a label here is shown as the church sent it, so its amount doesn't lose its
 * name. The action's name follows when there is one.
 */
const nomeDaSaida = ({ categoria, acaoNome }: SaidaPorCategoria) =>
  juntar([CATEGORIA_LABEL[categoria] ?? categoria, acaoNome]);

/**
 * A price that is missing or zero leaves out "por mês". The amount owed appears only with somebody
 * late: 2 people owing 6000 centavos give "2 em atraso" with R$ 60 in brackets, while 0 gives "0
 * em atraso" alone.
 */
const mensalidadeEmPalavras = (mensalidade: MensalidadeNoPeriodo) => {
  const { valorAtualCentavos, emDia, emAtraso, emAtrasoCentavos, isentos } = mensalidade;
  return juntar([
    valorAtualCentavos ? `${formatarReais(valorAtualCentavos)} por mês` : false,
    `${emDia} em dia`,
    `${emAtraso} em atraso${emAtraso > 0 ? ` (${formatarReais(emAtrasoCentavos)})` : ''}`,
    contagem(isentos, 'isento', 'isentos'),
    `recebido no período: ${formatarReais(mensalidade.recebidoNoPeriodoCentavos)}`,
  ]);
};

/** What a period's accountability says to the church. */
export function ResumoDaPrestacao({ prestacao, periodo }: ResumoDaPrestacaoProps) {
  const { entradasPorOrigem, saidasPorCategoria, mensalidade, acoes } = prestacao;
  const { lancamentos, comComprovante, estornos, tesouraria, lideranca } = prestacao;
  const estilos = useEstilosDaGestao();
  // A number that has a `lado` is coloured as an entry or an exit; one without it, belonging to
  // neither side, gets no colour from here.
  const cores = useCores();
  // Entries come first and exits after, each in the order received. Both lists are brought to one
  // shape so that a single card can draw them, and the subtitle tells the direction, which the
  // amount alone doesn't.
  const linhas = [
    ...entradasPorOrigem.map(({ origem, acaoNome, centavos }) => ({
      titulo: rotuloDaOrigem(origem, acaoNome),
      subtitulo: 'Entrada',
      centavos,
    })),
    ...saidasPorCategoria.map((saida) => ({
      titulo: nomeDaSaida(saida),
      subtitulo: 'Saída',
      centavos: saida.centavos,
    })),
  ];
  // The sentence and the last line are drawn even for a period without movement. The cards for
  // rows, dues and actions need content, and dues must also be switched on. In the last line,
  // reversals, treasurers and leaders appear only if there are some.
  return (
    <>
      <Text style={estilos.textoSecundario}>
        {`${periodo.tipo === 'mes' ? 'O mês' : 'O período'} em números · ${isoToBrDate(prestacao.de)} a ${isoToBrDate(prestacao.ate)}`}
      </Text>
      <GradeDeNumeros>
        {numerosDoPeriodo(prestacao).map(({ rotulo, valor, lado }) => (
          <Numero
            key={rotulo}
            cartao
            rotulo={rotulo}
            valor={valor}
            cor={lado && (lado === 'entrada' ? cores.ok : cores.destrutivo)}
          />
        ))}
      </GradeDeNumeros>
      <Cartao style={estilos.cartao}>
        <Text style={estilos.texto}>{fraseDoPeriodo(entradasPorOrigem, saidasPorCategoria)}</Text>
      </Cartao>
      {linhas.length > 0 ? (
        <Cartao>
          {linhas.map(({ titulo, subtitulo, centavos }, indice) => (
            <Linha
              // biome-ignore lint/suspicious/noArrayIndexKey: the rows keep nothing of their own.
              key={indice}
              primeira={indice === 0}
              titulo={titulo}
              subtitulo={subtitulo}
              fim={<Text style={estilos.forte}>{formatarReais(centavos)}</Text>}
            />
          ))}
        </Cartao>
      ) : null}
      {mensalidade?.ligada ? (
        <Cartao style={estilos.cartao}>
          <Text role="heading" style={estilos.forte}>
            Mensalidade
          </Text>
          <Text style={estilos.textoSecundario}>{mensalidadeEmPalavras(mensalidade)}</Text>
        </Cartao>
      ) : null}
      {acoes.length > 0 ? (
        <Cartao style={estilos.cartao}>
          <Text role="heading" style={estilos.forte}>
            Ações
          </Text>
          {acoes.map((acao) => (
            <AcaoNoPeriodo key={acao.id} acao={acao} />
          ))}
        </Cartao>
      ) : null}
      <Text style={estilos.textoSecundario}>
        {juntar([
          contagem(lancamentos, 'lançamento', 'lançamentos'),
          `${comComprovante} com comprovante`,
          estornos > 0 && contagem(estornos, 'estorno', 'estornos'),
          tesouraria.length > 0 && `Tesouraria: ${tesouraria.join(', ')}`,
          lideranca.length > 0 && `Liderança: ${lideranca.join(', ')}`,
        ])}
      </Text>
    </>
  );
}

/**
 * A goal that is missing or zero counts as no goal: there is no bar, nothing is divided by zero,
 * and the text says only what was raised. With a goal, `porcento` gives a percentage and the bar
 * takes a fraction, so 25 becomes 0.25.
 */
function AcaoNoPeriodo({ acao }: { acao: ResumoDaAcao }) {
  const { nome, encerrada, metaCentavos, arrecadadoCentavos, gastoCentavos, saldoCentavos } = acao;
  const estilos = useEstilosDaGestao();
  // Formatted once, as both wordings below begin with it.
  const arrecadado = formatarReais(arrecadadoCentavos);
  return (
    <View style={{ gap: 6 }}>
      <Text style={estilos.texto}>{`${nome}${encerrada ? ' (encerrada)' : ''}`}</Text>
      {metaCentavos ? (
        <Barra
          rotulo={`Arrecadado de ${nome}`}
          fracao={porcento(arrecadadoCentavos, metaCentavos) / 100}
        />
      ) : null}
      <Text style={estilos.textoSecundario}>
        {juntar([
          metaCentavos
            ? `${arrecadado} de ${formatarReais(metaCentavos)}`
            : `${arrecadado} arrecadados`,
          `gasto ${formatarReais(gastoCentavos)}`,
          `saldo ${formatarReais(saldoCentavos)}`,
        ])}
      </Text>
    </View>
  );
}
