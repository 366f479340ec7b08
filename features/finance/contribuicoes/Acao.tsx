/*
 * Draws a card for one action: name, date and kind at the top, the member's own part below, and
 * the amount raised at the foot, with a bar when there is a percentage of the goal. `MinhaParte`
 * picks one of four forms from whether the member takes part, has instalments and has paid. The
 * strip of instalments takes its colours from a table built for the colour scheme.
 */
import { StyleSheet, Text, View } from 'react-native';
import { diaEMes, mesDeHoje } from '@/core/domain/datas';
import { corComOpacidade } from '@/design/colors';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Barra } from '@/design/kit/Barra';
import { BlocoDeCartao, Cartao } from '@/design/kit/Cartao';
import { porEsquema, useCores, useEsquemaDeCor } from '@/design/theme';
import { situacaoDasMinhasParcelas } from '@/features/finance/contribuicoes/minhas-parcelas';
import type { MinhaAcao, Parcela } from '@/features/finance/registros';
import { formatarReais } from '@/features/finance/regras/dinheiro';

type AcaoProps = { action: MinhaAcao; accentColor: string };

/** An action, and the member's own part in it. */
export function Acao({ action, accentColor }: AcaoProps) {
  const textos = useEstilosDaGestao();
  const { linha } = useCores();
  const { nome, data, modo, encerrada, arrecadadoCentavos, metaCentavos, porcento } = action;
  const arrecadado = formatarReais(arrecadadoCentavos);
  // Absent parts of the subtitle are filtered out before joining, so no stray separator is left.
  // `porcento` is compared with undefined because 0 is a real value and still gets its text and
  // bar; 45 becomes a fraction of 0.45. A goal of zero reads like no goal.
  return (
    <Cartao>
      <BlocoDeCartao style={estilos.bloco}>
        <View style={estilos.cabeca}>
          <Text role="heading" style={textos.forte}>
            {nome}
          </Text>
          <Text style={textos.ajudaDoCampo}>
            {[
              data && diaEMes(data),
              modo === 'inscricao' ? 'Inscrição' : 'Arrecadação',
              encerrada && 'encerrada',
            ]
              .filter(Boolean)
              .join(' · ')}
          </Text>
        </View>
        <MinhaParte action={action} />
      </BlocoDeCartao>
      <BlocoDeCartao style={[estilos.rodape, { borderTopColor: linha }]}>
        <View style={estilos.total}>
          <Text style={textos.textoSecundario}>
            {metaCentavos
              ? `${arrecadado} de ${formatarReais(metaCentavos)}`
              : `${arrecadado} arrecadados`}
          </Text>
          {porcento === undefined ? null : (
            <Text style={textos.textoSecundario}>{`${porcento}% da meta`}</Text>
          )}
        </View>
        {porcento === undefined ? null : (
          <Barra
            fracao={porcento / 100}
            cor={accentColor}
            rotulo={`${nome}: ${porcento}% da meta`}
          />
        )}
      </BlocoDeCartao>
    </Cartao>
  );
}

/**
 * The cases run from the most particular to the most general, and their order matters: a
 * participant with instalments would also satisfy the second test. An empty list of instalments
 * falls through to that one, as there would be no segments to draw.
 */
function MinhaParte({ action }: { action: MinhaAcao }) {
  const textos = useEstilosDaGestao();
  const { participa, parcelas, pagoCentavos, deveCentavos, faltaCentavos } = action;
  const pago = <Text style={textos.forte}>{formatarReais(pagoCentavos)}</Text>;
  if (participa && parcelas && parcelas.length > 0) {
    return (
      <>
        <Segmentos parcelas={parcelas} />
        <Text style={textos.forte}>{situacaoDasMinhasParcelas(action, parcelas, mesDeHoje())}</Text>
      </>
    );
  }
  // A missing amount of 0 reads as settled, another amount is named, and undefined adds nothing.
  // With 9000 paid of 24000 and 15000 missing, the sentence gives all three figures; with 24000
  // paid and 0 missing it ends in “quitado”.
  if (participa) {
    return (
      <Text style={textos.texto}>
        {'Você pagou '}
        {pago}
        {deveCentavos === undefined ? '' : ` de ${formatarReais(deveCentavos)}`}
        {faltaCentavos === 0 ? ' · quitado' : ''}
        {faltaCentavos ? ` · faltam ${formatarReais(faltaCentavos)}` : ''}
      </Text>
    );
  }
  // Only somebody who does not take part gets this far, so there is no amount due to mention. A
  // sum of zero or less reads as no contribution.
  if (pagoCentavos <= 0) {
    return <Text style={textos.textoSecundario}>Você ainda não contribuiu.</Text>;
  }
  return (
    <Text style={textos.texto}>
      {'Você contribuiu '}
      {pago}
    </Text>
  );
}

/**
 * One segment of equal width for each instalment, keyed by its number, which must not repeat
 * within an action. The strip is hidden from screen readers, since it speaks through colour alone
 * and the sentence after it puts the situation into words.
 */
function Segmentos({ parcelas }: { parcelas: readonly Parcela[] }) {
  const cores = porTema[useEsquemaDeCor()];
  return (
    <View aria-hidden style={estilos.segmentos}>
      {parcelas.map(({ numero, situacao }) => (
        <View key={numero} style={[estilos.segmento, { backgroundColor: cores[situacao] }]} />
      ))}
    </View>
  );
}

const estilos = StyleSheet.create({
  bloco: { gap: 10 },
  cabeca: { gap: 2 },
  rodape: { gap: 8, paddingVertical: 12, borderTopWidth: 1 },
  total: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    columnGap: 12,
  },
  segmentos: { flexDirection: 'row', gap: 3 },
  segmento: { flex: 1, height: 8, borderRadius: 4 },
});

/**
 * Keyed by the instalment's `situacao`, so a new one needs a colour here. A part-paid instalment
 * has the paid colour at lower opacity, 0.45 in light and 0.85 in dark. The table may stand below
 * the components because they read it only when they render.
 */
const porTema = porEsquema(({ cores, esquema }) => {
  const escuro = esquema === 'dark';
  return {
    paga: cores.ok,
    parcial: corComOpacidade(cores.ok, escuro ? 0.85 : 0.45),
    aberta: corComOpacidade(cores.destrutivo, escuro ? 0.9 : 0.6),
    futura: escuro ? cores.textoSecundario : cores.superficie2,
  };
});
