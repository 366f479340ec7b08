/*
 * Lays out how a ministry's schedules went over a period, from one set of figures loaded
 * elsewhere. The parent hands the same `dados` to its own sections, which keep no state and leave
 * the reckoning to helpers, so they differ only in what they pick, order and show. Percentages run
 * from 0 to 100 and may be missing: text passes the missing value on to its formatter, while bars
 * need a fraction and fall back to 0. Rows read as one sentence to a screen reader, and their
 * column widths follow the system's font scale.
 */
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { contagem } from '@/core/domain/contagem';
import { mesSemAno } from '@/core/domain/datas';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Barra } from '@/design/kit/Barra';
import { Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import { GradeDeNumeros } from '@/design/kit/Numero';
import { primeiroNome } from '@/design/kit/nomes';
import { Rotulo } from '@/design/kit/Rotulo';
import { useCores } from '@/design/theme';
import {
  alertasDasMetricas,
  type MetricasDasEscalas,
  mediaDeVezes,
  parado,
  pessoasPorVezes,
  porcento,
  situacaoDaFuncao,
  sobrecarregado,
  textoDaUltimaVez,
  textoPorcento,
  variacaoDoPreenchido,
} from '@/features/schedule-building/metricas/equipe';
import { PedeAtencao, Quadro } from '@/features/schedule-building/metricas/pecas';
import { SugestoesDaIA } from '@/features/schedule-building/metricas/SugestoesDaIA';
import { umaCasa } from '@/features/schedule-building/textos';
import type { MemberResources } from '@/session/member-watcher';
import { useChurchToday } from '@/session/use-church-today';

type MetricasDaEquipeProps = {
  dados: MetricasDasEscalas;
  resources: MemberResources;
  ministerioId: string;
  /**
   * Goes only to the suggestions. It doesn't narrow `dados`, so a number that differs from the
   * period loaded there would go unnoticed here.
   */
  meses: number;
};

/** How the team's schedules went. */
export function MetricasDaEquipe({ dados, resources, ministerioId, meses }: MetricasDaEquipeProps) {
  // Taken once and handed to both the alerts and the list of idle people, so that the two judge by
  // the same day.
  const hoje = useChurchToday();
  const estilos = useEstilosDaGestao();
  return (
    <>
      <Quadros dados={dados} />
      <Rotulo role="heading" style={estilos.rotuloSecao}>
        Pede sua atenção
      </Rotulo>
      <PedeAtencao
        ministerioId={ministerioId}
        alertas={alertasDasMetricas(dados, hoje)}
        nada="Nada fora do lugar neste período."
      />
      <SugestoesDaIA
        resources={resources}
        sobre={{ ministerioId, meses, tipo: 'equipe' }}
        cultos={dados.contagens.cultos}
      />
      <MesAMes dados={dados} />
      <QuemMaisServiu dados={dados} hoje={hoje} />
      <PorFuncao dados={dados} />
      <Text style={[estilos.textoSecundario, proprios.fim]}>
        A tabela completa, pessoa por pessoa, fica no painel web.
      </Text>
    </>
  );
}

function Quadros({ dados }: { dados: MetricasDasEscalas }) {
  const { contagens: c } = dados;
  // Undefined means that there is nothing to compare with, and the tile then shows no variation. A
  // change of 0 is still passed on, which a plain truthiness test would drop.
  const preenchido = variacaoDoPreenchido(dados);
  // Who never said "I'll be there" may have stayed away all the same.
  const faltas = `${c.faltaram === 0 ? 'ninguém faltou' : contagem(c.faltaram, 'falta', 'faltas')} sem aviso`;
  // Each percentage has its own base: places, requests for confirmation, or people with a
  // check-in. Where one of the last two is 0, the legend says so in words. Substitutes are
  // compared only if the earlier period had services, since otherwise the whole count would pass
  // for a rise. With 3 now and 5 before, `n` is -2, and `bomQuandoSobe: false` makes that fall
  // good news.
  return (
    <GradeDeNumeros>
      <Quadro
        rotulo="PREENCHIDOS"
        valor={textoPorcento(porcento(c.preenchidos, c.postos))}
        legenda={`${c.preenchidos} de ${c.postos}`}
        variacao={preenchido === undefined ? undefined : { n: preenchido, bomQuandoSobe: true }}
      />
      <Quadro
        rotulo="CONFIRMARAM"
        valor={textoPorcento(porcento(c.confirmaram, c.pedidas))}
        legenda={
          c.pedidas === 0
            ? 'sem pedido de confirmação'
            : `${textoPorcento(porcento(c.sem_resposta, c.pedidas))} sem resposta`
        }
      />
      <Quadro
        rotulo="COMPARECERAM"
        valor={textoPorcento(porcento(c.compareceram, c.com_checkin))}
        legenda={c.com_checkin === 0 ? 'sem check-in no período' : faltas}
      />
      <Quadro
        rotulo="SUBSTITUTOS"
        valor={c.substitutos}
        legenda={c.sem_ninguem === 0 ? 'todos cobertos' : `${c.sem_ninguem} sem ninguém`}
        variacao={
          c.cultos_anterior > 0
            ? { n: c.substitutos - c.substitutos_anterior, bomQuandoSobe: false }
            : undefined
        }
      />
    </GradeDeNumeros>
  );
}

function MesAMes({ dados: { porMes } }: { dados: MetricasDasEscalas }) {
  const estilos = useEstilosDaGestao();
  const { fontScale } = useWindowDimensions();
  return (
    <Cartao style={estilos.cartao}>
      <Text role="heading" style={estilos.forte}>
        Mês a mês
      </Text>
      {porMes.map(({ mes, postos, preenchidos }) => {
        // With 30 of 40 places filled this is 75, and the bar gets 0.75.
        const parte = porcento(preenchidos, postos);
        // Three letters fit the narrow column: "março" is spoken as "mar" and shown as "MAR".
        const nome = mesSemAno(mes).slice(0, 3);
        // `accessible` joins the three parts into one stop for a screen reader, which then reads
        // the label instead. At a font scale of 1.5 the name column grows from 36 to 54, and the
        // bar takes whatever width is left.
        return (
          <View
            key={mes}
            accessible
            aria-label={`${nome}: ${textoPorcento(parte)} dos postos preenchidos`}
            style={proprios.linha}
          >
            <Text style={[estilos.textoSecundario, { width: 36 * fontScale }]}>
              {nome.toUpperCase()}
            </Text>
            <Barra fracao={(parte ?? 0) / 100} style={proprios.barra} />
            <Text style={[estilos.forte, proprios.numero, { width: 48 * fontScale }]}>
              {textoPorcento(parte)}
            </Text>
          </View>
        );
      })}
      <Text style={estilos.textoSecundario}>Postos preenchidos em cada mês</Text>
    </Cartao>
  );
}

function QuemMaisServiu({ dados, hoje }: { dados: MetricasDasEscalas; hoje: string }) {
  const estilos = useEstilosDaGestao();
  const { primaria, linha, texto, textoSecundario } = useCores();
  const { fontScale } = useWindowDimensions();
  const media = mediaDeVezes(dados);
  // The steps below rely on this running from most to fewest times.
  const emOrdem = pessoasPorVezes(dados);
  // Whoever hasn't served is dropped before the cut, so fewer than five may remain, or none.
  const primeiros = emOrdem.filter(({ vezes }) => vezes > 0).slice(0, 5);
  // Searches the whole team, including those with no times at all, whom the list above leaves out.
  const parados = emOrdem.filter((pessoa) => parado(pessoa, hoje));
  // The first person's count is the full bar, so 8, 6 and 2 times give 1, 0.75 and 0.25. In
  // another order a fraction could pass 1. The floor of 1 keeps the divisor above zero when nobody
  // has served.
  const escala = Math.max(1, primeiros[0]?.vezes ?? 0);
  // Idle people show up to four names and then a count: seven give four names and "e mais 3",
  // exactly four give no extra line, and none hides the block with its border.
  return (
    <Cartao style={estilos.cartao}>
      <View style={estilos.linhaEntre}>
        <Text role="heading" style={[estilos.forte, proprios.titulo]}>
          Quem mais serviu
        </Text>
        <Text style={estilos.textoSecundario}>{`média ${umaCasa(media)}`}</Text>
      </View>
      {primeiros.map(({ pessoaId, nome, vezes }) => {
        // Colour alone tells a screen reader nothing, so the label says it too, as "mais que o
        // dobro da média". Those words must change along with the threshold in `sobrecarregado`.
        const demais = sobrecarregado(vezes, media);
        return (
          <View
            key={pessoaId}
            accessible
            aria-label={`${nome}: ${contagem(vezes, 'vez', 'vezes')}${demais ? ', mais que o dobro da média' : ''}`}
            style={proprios.linha}
          >
            <Text numberOfLines={1} style={[estilos.texto, { width: 84 * fontScale }]}>
              {primeiroNome(nome)}
            </Text>
            <Barra
              fracao={vezes / escala}
              cor={demais ? primaria : textoSecundario}
              style={proprios.barra}
            />
            <Text
              style={[
                estilos.forte,
                proprios.numero,
                { width: 28 * fontScale, color: demais ? primaria : texto },
              ]}
            >
              {vezes}
            </Text>
          </View>
        );
      })}
      {parados.length > 0 ? (
        <View style={[proprios.parados, { borderTopColor: linha }]}>
          <Rotulo>Parados</Rotulo>
          {parados.slice(0, 4).map((pessoa) => (
            <Text key={pessoa.pessoaId} style={estilos.textoSecundario}>
              {`${primeiroNome(pessoa.nome)} · ${textoDaUltimaVez(pessoa, hoje)}`}
            </Text>
          ))}
          {parados.length > 4 ? (
            <Text style={estilos.textoSecundario}>{`e mais ${parados.length - 4}`}</Text>
          ) : null}
        </View>
      ) : null}
    </Cartao>
  );
}

/**
 * Keyed by what `situacaoDaFuncao` returns, so a new situation needs an entry here before it can
 * be drawn. `as const` keeps each `chip` a literal, as the chip's `estado` expects, rather than
 * any string.
 */
const SITUACOES = {
  falta: { rotulo: 'Falta gente', chip: 'substituto' },
  desigual: { rotulo: 'Carga desigual', chip: 'aguardando' },
  coberta: { rotulo: 'Bem coberta', chip: 'confirmada' },
  'sem-postos': { rotulo: 'Sem postos', chip: 'neutro' },
} as const;

function PorFuncao({ dados: { funcoes, contagens } }: { dados: MetricasDasEscalas }) {
  const estilos = useEstilosDaGestao();
  const { linha } = useCores();
  const { fontScale } = useWindowDimensions();
  return (
    <Cartao style={estilos.cartao}>
      <Text role="heading" style={estilos.forte}>
        Por função
      </Text>
      {funcoes.map((cada, lugar) => {
        // `vagas` is only spoken, in the row's label; on screen the chip alone hints at open
        // places.
        const { funcao, pessoas, vagas } = cada;
        // A role's own figures aren't enough to judge it: the number of services in the period
        // counts as well.
        const { rotulo, chip } = SITUACOES[situacaoDaFuncao(cada, contagens.cultos)];
        const quantas = contagem(pessoas, 'pessoa', 'pessoas');
        // The role's name is the key, so it must not repeat within `funcoes`. The dividing line
        // goes above each row but the first, where the style is `false` and is ignored.
        return (
          <View
            key={funcao}
            accessible
            aria-label={`${funcao}: ${quantas}, ${contagem(vagas, 'vaga', 'vagas')}, ${rotulo}`}
            style={[
              proprios.funcao,
              lugar > 0 && { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: linha },
            ]}
          >
            <View style={[proprios.nomeDaFuncao, { flexBasis: 120 * fontScale }]}>
              <Text style={estilos.texto}>{funcao}</Text>
              <Text style={estilos.textoSecundario}>{quantas}</Text>
            </View>
            <Chip estado={chip}>{rotulo}</Chip>
          </View>
        );
      })}
    </Cartao>
  );
}

/**
 * Theme colours are missing here because they come from a hook, so the components add them inline.
 */
const proprios = StyleSheet.create({
  fim: { textAlign: 'center' },
  linha: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  barra: { flex: 1 },
  numero: { textAlign: 'right' },
  titulo: { flex: 1 },
  parados: { gap: 4, paddingTop: 12, borderTopWidth: StyleSheet.hairlineWidth },
  // With large letters its state moves under the role.
  funcao: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: 10,
    rowGap: 6,
    paddingTop: 10,
  },
  nomeDaFuncao: { flexGrow: 1, flexShrink: 1 },
});
