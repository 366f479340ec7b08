import { StyleSheet } from 'react-native';
import { corComOpacidade } from '@/design/colors';
import { criarTextos } from '@/design/textos';
import { type PaletaDeCores, porEsquema, raios, useEsquemaDeCor } from '@/design/theme';

/** What the management screens share: the app's text roles, and the boxes that the texts stand in. */
export const criarEstilos = (cores: PaletaDeCores) =>
  StyleSheet.create({
    ...criarTextos(cores),
    /** Badge, title and the line under it. */
    cabecalho: { gap: 4, marginBottom: 4 },
    linkDeVoltar: {
      flexDirection: 'row',
      alignItems: 'center',
      alignSelf: 'flex-start',
      gap: 4,
      minHeight: 44,
      maxWidth: '100%',
      // The chevron's own margin would set it off from the texts below.
      marginLeft: -6,
      paddingRight: 8,
    },
    carregando: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 44 },
    cartao: { padding: 16, gap: 12 },
    cartaoErro: { padding: 16, gap: 14 },
    /** A card whose rows go from edge to edge. */
    semPadding: { padding: 0 },
    rotuloSecao: { marginTop: 8 },
    folha: { gap: 14 },
    /** Buttons side by side, in several lines where they must. */
    acoes: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
    linhaEntre: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'space-between',
      gap: 12,
    },
    aviso: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      columnGap: 12,
      minHeight: 48,
      paddingVertical: 2,
      paddingHorizontal: 14,
      borderRadius: raios.cartao,
      borderWidth: 1,
      borderColor: 'transparent',
    },
    // On the page itself the fill alone would hardly show.
    avisoOk: { borderColor: cores.linha, backgroundColor: cores.superficie2 },
    avisoErro: { backgroundColor: corComOpacidade(cores.alerta, 0.14) },
    confirmar: {
      gap: 10,
      padding: 14,
      borderRadius: raios.cartao,
      backgroundColor: corComOpacidade(cores.destrutivo, 0.08),
    },
  });

const porTema = porEsquema(({ cores }) => criarEstilos(cores));

export const useEstilosDaGestao = () => porTema[useEsquemaDeCor()];
