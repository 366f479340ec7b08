/*
 * Draws one child as a row that works as a checkbox while the child can go in, and otherwise as a
 * dimmed, disabled row with the reason. It holds no tick of its own: `marcada` comes from the
 * parent, and a tap or the space key reports the child's id through `aoTocar`. The tick therefore
 * changes when the parent renders the row again.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { RostoDaCrianca } from '@/design/cards/RostoDaCrianca';
import { Check } from '@/design/icons';
import { useTextos } from '@/design/textos';
import { porEsquema, raios, useCores, useEsquemaDeCor } from '@/design/theme';
import type { KidsView } from '@/features/kids/checkin/visao';
import { comEspaco } from '@/platform/space-key';

type OpcaoDaCriancaProps = {
  /**
   * One entry of `faltam`, so it carries the `resumo` that `partitionKidsView` adds.
   */
  opcao: KidsView['faltam'][number];
  /** The child's place in the family. */
  indice: number;
  baseUrl: string;
  marcada: boolean;
  /**
   * Disables the row for the moment without dimming it or taking away its box.
   */
  ocupada: boolean;
  aoTocar: (criancaId: string) => void;
};

/** A child who isn't in the room: to be ticked, or with the reason why that can't be. */
export function OpcaoDaCrianca({
  opcao,
  indice,
  baseUrl,
  marcada,
  ocupada,
  aoTocar,
}: OpcaoDaCriancaProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const textos = useTextos();
  const { sobreSelecao } = useCores();
  const { criancaId, criancaNome, foto, resumo, mensagem, disponivel } = opcao;
  // An unavailable child shows its `mensagem`, or the summary when that is null or undefined. An
  // empty message is kept by `??`, and then the line is left out both on screen and in the label.
  const linha = disponivel ? resumo : (mensagem ?? resumo);
  const parada = !disponivel || ocupada;
  const tocar = () => aoTocar(criancaId);
  // Empty parts fall out of the label, which may read “Bia. sem turma. Indisponível”. Role and
  // checked state go away together with the box, so that a screen reader doesn't announce a
  // checkbox that can't be ticked.
  return (
    <Pressable
      role={disponivel ? 'checkbox' : undefined}
      aria-label={[criancaNome, linha, !disponivel && 'Indisponível'].filter(Boolean).join('. ')}
      aria-checked={disponivel ? marcada : undefined}
      aria-disabled={parada}
      disabled={parada}
      onPress={tocar}
      {...(disponivel ? comEspaco(tocar) : undefined)}
      style={({ pressed }) => [
        estilos.cartao,
        disponivel && marcada && estilos.marcado,
        !disponivel && estilos.indisponivel,
        pressed && estilos.pressionado,
      ]}
    >
      <RostoDaCrianca nome={criancaNome} foto={foto} indice={indice} baseUrl={baseUrl} />
      <View style={estilos.textos}>
        <Text style={textos.forte}>{criancaNome}</Text>
        {linha ? <Text style={textos.textoSecundario}>{linha}</Text> : null}
      </View>
      {disponivel ? (
        <View style={[estilos.caixa, marcada && estilos.caixaMarcada]}>
          {marcada ? <Check size={17} strokeWidth={3} color={sobreSelecao} /> : null}
        </View>
      ) : null}
    </Pressable>
  );
}

const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    cartao: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 14,
      minHeight: 76,
      padding: 14,
      borderWidth: 1.5,
      borderRadius: raios.cartaoApp,
      borderColor: cores.linha,
      backgroundColor: cores.superficie,
    },
    marcado: { borderColor: cores.selecao, backgroundColor: cores.selecaoSuave },
    indisponivel: { opacity: 0.65 },
    pressionado: { opacity: 0.85 },
    textos: { flex: 1, gap: 2 },
    caixa: {
      width: 28,
      height: 28,
      alignItems: 'center',
      justifyContent: 'center',
      borderWidth: 2,
      borderRadius: 8,
      borderColor: cores.textoSecundario,
    },
    caixaMarcada: { borderColor: cores.selecao, backgroundColor: cores.selecao },
  }),
);
