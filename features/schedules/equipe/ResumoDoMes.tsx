/*
 * Sums up a month's posts in one row: the month's cultos come from the hook, `postosDoMes` counts
 * their posts, and the row shows the filled ones of the total beside a chip for the vacant ones.
 * It draws nothing while there is no data or no post to count.
 */
import { StyleSheet, Text, View } from 'react-native';
import { contagem } from '@/core/domain/contagem';
import { tituloDoMes } from '@/core/domain/datas';
import { ShieldCheck } from '@/design/icons';
import { Chip } from '@/design/kit/Chip';
import { porEsquema, theme, useCores, useEsquemaDeCor } from '@/design/theme';
import { postosDoMes } from '@/features/schedules/equipe/postos-do-mes';
import { useMesDeEscalas } from '@/features/schedules/use-mes-de-escalas';

type ResumoDoMesProps = {
  ministerioId: string;
  /** YYYY-MM */
  mes: string;
  hoje: string;
};

/** Tells leaders in one line whether the month's posts are filled. Nothing for a month that is over. */
export function ResumoDoMes({ ministerioId, mes, hoje }: ResumoDoMesProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { textoSecundario } = useCores();
  // Both sides are YYYY-MM, so comparing text compares months: '2025-01' < '2025-02'. The current
  // month is not over.
  const passou = mes < hoje.slice(0, 7);
  // Hooks must run on each render, so a past month passes null here instead of returning earlier.
  const result = useMesDeEscalas(passou ? null : ministerioId, mes);
  const postos = result?.data && postosDoMes(result.data.cultos);
  if (!postos) return null;

  const { total, preenchidos, vagos } = postos;
  const [nome] = tituloDoMes(mes).split(' de ');
  const emVagos = contagem(vagos, 'vago', 'vagos');
  // With 13 posts and 3 vacant, a title like "Março de 2027" gives "Março: 10 de 13 postos".
  const conta = `${nome}: ${preenchidos} de ${total} postos`;
  return (
    <View accessible aria-label={`${conta} preenchidos, ${emVagos}`} style={estilos.linha}>
      <ShieldCheck size={18} color={textoSecundario} />
      <Text style={estilos.conta}>{conta}</Text>
      <Chip estado={vagos > 0 ? 'substituto' : 'confirmada'}>
        {vagos > 0 ? emVagos : 'Completo'}
      </Chip>
    </View>
  );
}

const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    linha: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      gap: 8,
      paddingHorizontal: 4,
    },
    conta: {
      flexShrink: 1,
      fontFamily: theme.fonts.medium,
      fontSize: 14,
      lineHeight: 20,
      fontVariant: ['tabular-nums'],
      color: cores.texto,
    },
  }),
);
