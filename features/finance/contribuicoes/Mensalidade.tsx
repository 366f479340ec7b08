/*
 * Draws a year's dues as a card: a chip with the overall state, a grid with one cell for each
 * month, and a closing text with the amounts. Everything comes from the one `dues` record; nothing
 * is fetched here. A month's situation picks its word from one table and its colours from another,
 * both with the same keys.
 */
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { rotuloDoMes } from '@/core/domain/datas';
import { corComOpacidade, misturarCores } from '@/design/colors';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Check } from '@/design/icons';
import { BlocoDeCartao, CabecalhoDeCartao, Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';
import type { MesDaPessoa, MinhaMensalidade, SituacaoDoMes } from '@/features/finance/registros';
import { formatarReais } from '@/features/finance/regras/dinheiro';

type MensalidadeProps = { dues: MinhaMensalidade; accentColor: string };

/** A year's dues, month by month. */
export function Mensalidade({ dues, accentColor }: MensalidadeProps) {
  const { ano, meses, mesAtual, mesesEmAtraso } = dues;
  // The chip's state and its words both go by `mesesEmAtraso`, so they cannot disagree. The accent
  // colour reaches only the cell equal to `mesAtual`; if no month of the year matches, no cell is
  // marked.
  return (
    <Cartao>
      <CabecalhoDeCartao
        titulo={`Mensalidade ${ano}`}
        acao={
          <Chip estado={mesesEmAtraso.length > 0 ? 'aguardando' : 'confirmada'}>
            {situacao(dues)}
          </Chip>
        }
      />
      <BlocoDeCartao style={estilos.bloco}>
        <View style={estilos.grade}>
          {meses.map((mes) => (
            <Mes
              key={mes.mes}
              mes={mes}
              destaque={mes.mes === mesAtual ? accentColor : undefined}
            />
          ))}
        </View>
        <Resumo dues={dues} />
      </BlocoDeCartao>
    </Cartao>
  );
}

/**
 * Open months go before `emDiaAte`: one gives “1 mês em aberto” and three give “3 meses em
 * aberto”. With none open and no `emDiaAte`, the bare “Em dia” is left.
 */
function situacao({ mesesEmAtraso, emDiaAte }: MinhaMensalidade): string {
  const quantos = mesesEmAtraso.length;
  if (quantos > 0) return quantos === 1 ? '1 mês em aberto' : `${quantos} meses em aberto`;
  return emDiaAte ? `Em dia até ${rotuloDoMes(emDiaAte)}` : 'Em dia';
}

/**
 * The `Record` type asks for a word for each situation, so one added to `SituacaoDoMes` does not
 * compile until it is named here.
 */
const PALAVRA: Readonly<Record<SituacaoDoMes, string>> = {
  pago: 'pago',
  parcial: 'pago em parte',
  aberto: 'em aberto',
  isento: 'isento',
  futuro: 'a vencer',
  fora: 'fora da cobrança',
};

/** `destaque`: the border of the current month. */
function Mes({ mes, destaque }: { mes: MesDaPessoa; destaque: string | undefined }) {
  const { fundo, borda, texto } = porTema[useEsquemaDeCor()][mes.situacao];
  const { fontScale } = useWindowDimensions();
  const palavra = PALAVRA[mes.situacao];
  const cor = { color: texto };
  // Three cells to a row, or two from a font scale of 1.4 up; three times 33.33% stays just under
  // the full width, so the third does not wrap. The accent goes before the situation's own border,
  // and with neither the border is transparent but keeps its width. The label gives the month and
  // its word as one phrase.
  return (
    <View style={[estilos.lugar, { width: fontScale < 1.4 ? '33.33%' : '50%' }]}>
      <View
        accessible
        aria-label={`${rotuloDoMes(mes.mes)}: ${palavra}`}
        style={[
          estilos.mes,
          { backgroundColor: fundo, borderColor: destaque ?? borda ?? 'transparent' },
          // A thicker border must not move the words.
          destaque ? estilos.atual : undefined,
        ]}
      >
        <View style={estilos.nome}>
          {mes.situacao === 'pago' ? <Check size={12} strokeWidth={3} color={texto} /> : null}
          <Text style={[estilos.textoDoNome, cor]}>{rotuloDoMes(mes.mes, true)}</Text>
        </View>
        <Text style={[estilos.palavra, cor]}>{palavra}</Text>
      </View>
    </View>
  );
}

function Resumo({ dues }: { dues: MinhaMensalidade }) {
  const { texto, forte } = useEstilosDaGestao();
  const { ano, valorAtualCentavos, mesesEmAtraso, emAtrasoCentavos, creditoCentavos } = dues;
  const emAberto = mesesEmAtraso.length > 0;
  // Tests the same three conditions as the parts below, so it returns null exactly when all of
  // them would be blank. An empty text would still take up the block's gap of 14.
  if (valorAtualCentavos === undefined && !emAberto && creditoCentavos <= 0) return null;
  // Each part is independent and ends in a full stop and a space, so it can stand alone or be
  // followed by another.
  return (
    <Text style={texto}>
      {valorAtualCentavos === undefined
        ? ''
        : `Valor mensal vigente de ${formatarReais(valorAtualCentavos)}. `}
      {emAberto ? (
        <>
          {'Em aberto: '}
          <Text style={forte}>{formatarReais(emAtrasoCentavos)}</Text>
          {` (${mesesEmAtraso.map((mes) => rotuloDoMes(mes)).join(', ')}). `}
        </>
      ) : null}
      {creditoCentavos > 0
        ? `Você tem ${formatarReais(creditoCentavos)} de crédito em ${ano}. `
        : ''}
    </Text>
  );
}

/**
 * The grid's margin of -3 cancels the cells' padding at the outer edges, leaving 6 points between
 * neighbours. In `atual` a border of 2 and padding of 4 add up to the same 6 as the ordinary 1 and
 * 5; change one and the other must follow.
 */
const estilos = StyleSheet.create({
  bloco: { gap: 14 },
  grade: { flexDirection: 'row', flexWrap: 'wrap', margin: -3 },
  lugar: { padding: 3 },
  mes: {
    flexGrow: 1,
    minHeight: 48,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 5,
    borderWidth: 1,
    borderRadius: raios.controle,
  },
  atual: { borderWidth: 2, padding: 4 },
  nome: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  textoDoNome: { fontFamily: theme.fonts.semibold, fontSize: 14, lineHeight: 19 },
  palavra: {
    fontFamily: theme.fonts.medium,
    fontSize: 11.5,
    lineHeight: 15,
    textAlign: 'center',
  },
});

/**
 * A month without `fundo` has no fill, and one without `borda` gets a transparent border unless it
 * is the current month.
 */
type AparenciaDoMes = { fundo?: string; borda?: string; texto: string };

/**
 * The declared return type keeps the table complete, with an entry for each situation. `isento`
 * and `futuro` share one muted look and are told apart by their word, while `fora` has an outline
 * and no fill. In the light scheme the text of an open month is mixed with black instead of the
 * text colour.
 */
const porTema = porEsquema(
  ({ cores, esquema }): Readonly<Record<SituacaoDoMes, AparenciaDoMes>> => {
    const { ok, compromisso, destrutivo, superficie2, linha, texto, textoSecundario } = cores;
    const escuro = esquema === 'dark';
    const apagado = { fundo: superficie2, texto: textoSecundario };
    return {
      pago: {
        fundo: corComOpacidade(ok, escuro ? 0.22 : 0.14),
        texto: misturarCores(ok, 0.82, texto),
      },
      parcial: {
        fundo: corComOpacidade(compromisso, escuro ? 0.22 : 0.14),
        texto: misturarCores(compromisso, 0.82, texto),
      },
      aberto: {
        fundo: corComOpacidade(destrutivo, escuro ? 0.18 : 0.1),
        borda: corComOpacidade(destrutivo, escuro ? 0.65 : 0.5),
        texto: escuro
          ? misturarCores(destrutivo, 0.82, texto)
          : misturarCores(destrutivo, 0.9, '#000000'),
      },
      isento: apagado,
      futuro: apagado,
      fora: { borda: linha, texto: textoSecundario },
    };
  },
);
