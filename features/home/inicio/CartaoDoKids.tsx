/*
 * Draws the card of the children's check-in in one of two states. While it is open, the children
 * who can go in are listed before those already in their rooms; once it is done, only the latter
 * are. Each child gets a row, and each group that `checkedInGroups` returns gets a slip with its
 * code. The data comes in as props and no state is held here. Card, rows and slips take their
 * colours from `porTema`, by the current scheme.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, Text, View } from 'react-native';
import type { CheckinDeHoje } from '@/core/data/checkin/kids-checkin';
import { codigoParaLeitor, quemNaoPodeBuscar } from '@/core/data/checkin/kids-checkin-rules';
import type { FilhoDoInicio } from '@/core/data/home-data';
import { eventTime } from '@/core/domain/church-time';
import { horaCurta } from '@/core/domain/datas';
import { juntarNomes } from '@/core/domain/juntar-nomes';
import { ROTA_DO_KIDS } from '@/core/rotas';
import { RostoDaCrianca } from '@/design/cards/RostoDaCrianca';
import { corComOpacidade, misturarCores } from '@/design/colors';
import { Baby, Check } from '@/design/icons';
import { textos } from '@/design/textos';
import { coresClaras, porEsquema, theme, tipografia, useEsquemaDeCor } from '@/design/theme';
import { BotaoQueLeva } from '@/features/home/inicio/BotaoQueLeva';
import type { KidsDoInicio } from '@/features/home/inicio/momento';
import { PulsoDot } from '@/features/home/inicio/PulsoDot';
import { checkedInGroups } from '@/features/home/inicio/selecao';

type CartaoDoKidsProps = {
  kids: KidsDoInicio;
  /** Today, at the church. */
  dia: string;
  /** The children who are in their rooms. */
  feitos: readonly FilhoDoInicio[];
  /** Absent while it isn't read: then there are neither photos nor codes. */
  hoje?: CheckinDeHoje;
  /** Whether they are still to come. */
  esperaCodigos: boolean;
  baseUrl: string;
};

/** Which children can go in, which ones are in their rooms, and the codes to show at the door. */
export function CartaoDoKids(props: CartaoDoKidsProps) {
  const { kids, dia, feitos, hoje, esperaCodigos, baseUrl } = props;
  const { estilos, pilula, botao, lavado } = porTema[useEsquemaDeCor()];
  // TypeScript narrows `kids` through this constant, so `kids.hora` and `kids.filhos` can be read
  // only where `aberto` is true. It also picks the words, the pill's colours and the button.
  const aberto = kids.tipo === 'aberto';
  const estado = aberto ? 'Check-in aberto' : 'Check-in feito';
  const tinta = aberto ? pilula.aberto : pilula.feito;
  const hora = aberto ? kids.hora : undefined;
  // With no hour this stays undefined and `eventTime` isn't called; a missing result from it is
  // passed over too. The second line of time is drawn only when `device` has text.
  const noAparelho = hora && eventTime(dia, hora)?.device;
  // Both lists go through the same row component, and this set tells it who is in a room. The rows
  // are keyed by `criancaId` across both lists, so a child must not be in `kids.filhos` and
  // `feitos` at once.
  const naSala = new Set(feitos.map(({ criancaId }) => criancaId));
  return (
    <View role="group" aria-label={estado} style={estilos.cartao}>
      <LinearGradient colors={lavado} style={estilos.lavado} />
      <View style={estilos.topo}>
        {/* The card itself is called so. */}
        <View aria-hidden style={[estilos.pilula, { backgroundColor: tinta.fundo }]}>
          <PulsoDot color={tinta.texto} active={aberto} />
          <Text style={[estilos.textoDaPilula, { color: tinta.texto }]}>{estado}</Text>
        </View>
        {hora ? (
          <View style={estilos.quando}>
            <Text style={estilos.hora}>{`Culto das ${horaCurta(hora)}`}</Text>
            {noAparelho ? <Text style={estilos.detalhe}>{noAparelho}</Text> : null}
          </View>
        ) : null}
      </View>
      <View style={estilos.filhos}>
        {[...(aberto ? kids.filhos : []), ...feitos].map((filho, indice) => (
          <LinhaDoFilho
            key={filho.criancaId}
            filho={filho}
            naSala={naSala.has(filho.criancaId)}
            indice={indice}
            hoje={hoje}
            baseUrl={baseUrl}
          />
        ))}
      </View>
      {checkedInGroups(hoje, feitos).map(({ grupoId, codigoGrupo, criancas }) => (
        <Bilhete
          key={grupoId}
          criancas={criancas}
          codigo={codigoGrupo}
          naoPode={quemNaoPodeBuscar(criancas)}
        />
      ))}
      {/* Its place is kept, so that nothing moves under the finger when it comes. */}
      {!hoje && esperaCodigos && feitos.length > 0 ? <Bilhete criancas={feitos} /> : null}
      <BotaoQueLeva
        label={aberto ? 'Ir para o check-in' : 'Abrir o Kids'}
        to={ROTA_DO_KIDS}
        icone={Baby}
        cores={aberto ? BOTAO_ABERTO : botao}
      />
    </View>
  );
}

type LinhaDoFilhoProps = {
  filho: FilhoDoInicio;
  naSala: boolean;
  /** The child's place in the card. */
  indice: number;
  hoje: CheckinDeHoje | undefined;
  baseUrl: string;
};

/**
 * Joins the child from the home data with the same child's entry in today's check-in, by
 * `criancaId`. Without an entry the row still has the name and, for a child not yet in a room, the
 * class.
 */
function LinhaDoFilho({ filho, naSala, indice, hoje, baseUrl }: LinhaDoFilhoProps) {
  const { estilos } = porTema[useEsquemaDeCor()];
  const { criancaId, nome, turmaNome } = filho;
  const entrada = hoje?.criancas.find((crianca) => crianca.criancaId === criancaId);
  const turma = turmaNome && `Turma ${turmaNome}`;
  const sala = entrada?.sala ?? '';
  // A child in a room shows the room, any other the class. 'Sala 3' already begins with the word
  // and gives 'Na Sala 3'; '3' gives 'Na sala 3'. An empty room gives 'Na sala', because `trim`
  // takes off the space left at the end. Without a class name `turma` is falsy, and a child still
  // to go in gets no second line.
  const onde = naSala ? `Na ${/^sala\b/i.test(sala) ? sala : `sala ${sala}`.trim()}` : turma;
  return (
    <View style={estilos.filho}>
      <RostoDaCrianca
        nome={nome}
        foto={entrada?.foto}
        indice={indice}
        baseUrl={baseUrl}
        tamanho="medio"
      />
      <View accessible style={estilos.textos}>
        <Text style={estilos.nome}>{nome}</Text>
        {onde ? <Text style={estilos.detalhe}>{onde}</Text> : null}
      </View>
      {naSala ? (
        <View accessible role="img" aria-label="Na sala" style={estilos.marca}>
          <Check size={15} color={BRANCO} />
        </View>
      ) : null}
    </View>
  );
}

type BilheteProps = {
  /**
   * Only the names are read, so the children of a check-in group and the plain `FilhoDoInicio`
   * list of the waiting slip both fit.
   */
  criancas: readonly { nome: string }[];
  /** Absent while it is read. */
  codigo?: string;
  /**
   * The text from `quemNaoPodeBuscar`. It takes a whole row of its own under the names and the
   * code, and nothing is drawn when it is empty or absent.
   */
  naoPode?: string;
};

/** What the room wants to see before it gives the children back. */
function Bilhete({ criancas, codigo, naoPode }: BilheteProps) {
  // Only an undefined `codigo` draws the waiting block; an empty string would count as a code.
  // Screen readers get the form made by `codigoParaLeitor` instead of the drawn text. The drawn
  // code stays on one line, shrinks to fit, and grows with the system's letter size up to 1.4
  // times.
  const { estilos } = porTema[useEsquemaDeCor()];
  return (
    <View style={estilos.bilhete}>
      <View accessible style={estilos.deQuem}>
        <Text style={estilos.detalhe}>Mostre na porta da sala</Text>
        <Text style={estilos.nome}>{juntarNomes(criancas.map(({ nome }) => nome))}</Text>
      </View>
      {codigo === undefined ? (
        <View accessible role="status" aria-label="Carregando o código" style={estilos.queVem} />
      ) : (
        <Text
          aria-label={`Código do check-in: ${codigoParaLeitor(codigo)}`}
          numberOfLines={1}
          adjustsFontSizeToFit
          maxFontSizeMultiplier={1.4}
          style={estilos.codigo}
        >
          {codigo}
        </Text>
      )}
      {naoPode ? <Text style={[estilos.nome, estilos.naoPode]}>{naoPode}</Text> : null}
    </View>
  );
}

const BRANCO = '#ffffff';
/**
 * Comes from the light palette in both schemes, so the white letters stand on the same `agora` in
 * light and dark. The button of the done state follows the scheme, which is why its colours are
 * made in `porTema` instead.
 */
const BOTAO_ABERTO = { fundo: coresClaras.agora, tinta: BRANCO };

/**
 * Holds one set of colours and styles per scheme. The styles are made in here because many of them
 * contain colours of the scheme; a component must pick its set with `useEsquemaDeCor()` while
 * rendering to follow a change.
 */
const porTema = porEsquema(({ cores, esquema }) => {
  const { agora, ok, texto, linha, superficie, superficie2 } = cores;
  // Derives both colours of a pill from one: the letters by mixing it with the scheme's text
  // colour, the ground by giving it an opacity of 0.14. Another state would need only its base
  // colour.
  const naPilula = (cor: string) => ({
    texto: misturarCores(cor, 0.85, texto),
    fundo: corComOpacidade(cor, 0.14),
  });
  // The gradient ends in `superficie`, the card's own background, so no edge shows where its 92
  // points of height stop. The tuple type keeps the count of two known, where inference would give
  // a plain `string[]`.
  const lavado: [string, string] = [misturarCores(agora, 0.12, superficie), superficie];
  return {
    lavado,
    pilula: { aberto: naPilula(agora), feito: naPilula(ok) },
    botao: { fundo: superficie2, tinta: texto },
    estilos: StyleSheet.create({
      cartao: {
        gap: 14,
        padding: 16,
        borderRadius: 22,
        borderWidth: 1,
        borderColor: misturarCores(agora, 0.3, linha),
        backgroundColor: superficie,
        overflow: 'hidden',
      },
      lavado: { position: 'absolute', left: 0, right: 0, top: 0, height: 92 },
      topo: {
        flexDirection: 'row',
        flexWrap: 'wrap',
        alignItems: 'center',
        justifyContent: 'space-between',
        columnGap: 12,
        rowGap: 6,
      },
      pilula: {
        flexDirection: 'row',
        alignItems: 'center',
        gap: 7,
        paddingVertical: 5,
        paddingHorizontal: 11,
        borderRadius: 16,
      },
      textoDaPilula: { fontFamily: theme.fonts.semibold, fontSize: 13, lineHeight: 18 },
      quando: { flexShrink: 1 },
      hora: { fontFamily: theme.fonts.semibold, fontSize: 14, lineHeight: 20, color: texto },
      filhos: { gap: 12 },
      filho: { flexDirection: 'row', alignItems: 'center', gap: 12 },
      textos: { flex: 1 },
      nome: { fontFamily: theme.fonts.semibold, fontSize: 15, lineHeight: 20, color: texto },
      detalhe: { ...textos[esquema].textoSecundario, fontSize: 13, lineHeight: 18 },
      marca: {
        width: 26,
        height: 26,
        borderRadius: 13,
        alignItems: 'center',
        justifyContent: 'center',
        backgroundColor: coresClaras.ok,
      },
      // With large letters the code moves under the names, and stays whole.
      bilhete: {
        flexDirection: 'row',
        flexWrap: 'wrap',
        alignItems: 'center',
        justifyContent: 'space-between',
        columnGap: 14,
        rowGap: 4,
        paddingVertical: 12,
        paddingHorizontal: 14,
        borderRadius: 16,
        borderWidth: 1.5,
        borderStyle: 'dashed',
        borderColor: misturarCores(ok, 0.45, linha),
      },
      deQuem: { flexGrow: 1, flexShrink: 1, flexBasis: 110 },
      naoPode: { flexBasis: '100%' },
      codigo: {
        maxWidth: '100%',
        fontFamily: theme.fonts.mono,
        fontSize: tipografia.tamanhos.codigoDoCheckin,
        lineHeight: 52,
        fontVariant: ['tabular-nums'],
        color: texto,
      },
      queVem: {
        width: 130,
        height: 32,
        marginVertical: 10,
        borderRadius: 10,
        backgroundColor: superficie2,
      },
    }),
  };
});
