/*
 * Draws two samples of a ministry's looks from the values handed in: an event as a list row and as
 * a calendar chip, and the cover with the name over it. Each sample passes the colour through
 * corSegura together with the theme's primary colour, then derives its tinted backgrounds, text or
 * shadow from that one result. Neither sets any state or saves anything here, so a new prop simply
 * shows at the next render.
 */
import { StyleSheet, Text, View } from 'react-native';
import { corSegura, fundoDeMatiz, misturarCores, textoSobreMatiz } from '@/design/colors';
import { Clock, MapPin } from '@/design/icons';
import { Imagem, useImagem } from '@/design/kit/Imagem';
import { useTextos } from '@/design/textos';
import { raios, theme, useCores } from '@/design/theme';
import { VeuDaCapa } from '@/features/ministry-shell/cabecalho/VeuDaCapa';

type PreviaDaCorProps = { cor: string; nome: string };

/** How the ministry's events look in a colour, in the list and in the calendar. */
export function PreviaDaCor({ cor, nome }: PreviaDaCorProps) {
  const cores = useCores();
  const textos = useTextos();
  // The colour arrives as a plain string and may be no colour at all, so no style uses it
  // directly. The stripe, both backgrounds and the calendar text all start from this checked
  // value.
  const matiz = corSegura(cor, cores.primaria);
  const titulo = `Culto de ${nome}`;
  return (
    <View style={estilos.previaDaCor}>
      <View style={[estilos.linha, { backgroundColor: fundoDeMatiz(matiz, 0.1) }]}>
        <View style={[estilos.faixa, { backgroundColor: matiz }]} />
        <Text numberOfLines={1} style={textos.forte}>
          {titulo}
        </Text>
        <View style={estilos.detalhes}>
          <Clock size={14} color={cores.textoSecundario} />
          <Text style={textos.textoSecundario}>19:30</Text>
          <MapPin size={14} color={cores.textoSecundario} />
          <Text style={textos.textoSecundario}>Templo Principal</Text>
        </View>
      </View>
      <View style={[estilos.noCalendario, { backgroundColor: fundoDeMatiz(matiz, 0.14) }]}>
        <Text
          numberOfLines={1}
          style={[estilos.textoNoCalendario, { color: textoSobreMatiz(matiz, 0.78, cores) }]}
        >
          {`19:30 ${titulo}`}
        </Text>
      </View>
      <Text style={textos.textoSecundario}>
        Em cima, na lista da Programação; embaixo, no calendário.
      </Text>
    </View>
  );
}

type PreviaDaCapaProps = { uri: string | undefined; cor: string; nome: string; servico: boolean };

/** How the top of the ministry's page looks. */
export function PreviaDaCapa({ uri, cor, nome, servico }: PreviaDaCapaProps) {
  const { primaria } = useCores();
  // Without a picture to show, this gives nothing to draw and the dark ground of the cover stays
  // visible under the veil.
  const imagem = useImagem(uri);
  // One dark tone serves three places: the ground behind the picture, the veil over it and the
  // shadow around the white name. Deriving it once keeps the three matched when the colour
  // changes.
  const escura = misturarCores(corSegura(cor, primaria), 0.3, '#000000');
  return (
    <View style={[estilos.capa, { backgroundColor: escura }]}>
      {imagem ? <Imagem {...imagem} style={StyleSheet.absoluteFill} /> : null}
      <VeuDaCapa cor={escura} />
      <Text style={estilos.tipo}>{`MINISTÉRIO DE ${servico ? 'SERVIÇO' : 'CONVIVÊNCIA'}`}</Text>
      <Text numberOfLines={2} style={[estilos.nome, { textShadowColor: escura }]}>
        {nome}
      </Text>
    </View>
  );
}

/**
 * The stripe is placed absolutely and takes no room, so the row's left padding makes up for it: 16
 * less the stripe's 4 leaves 12, the same as on the right. Hiding the overflow cuts the stripe to
 * the rounded corners.
 */
const estilos = StyleSheet.create({
  previaDaCor: { gap: 8 },
  linha: {
    gap: 2,
    paddingVertical: 10,
    paddingLeft: 16,
    paddingRight: 12,
    borderRadius: raios.pequeno,
    overflow: 'hidden',
  },
  faixa: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 4 },
  detalhes: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 6 },
  noCalendario: {
    alignSelf: 'flex-start',
    maxWidth: '100%',
    paddingVertical: 4,
    paddingHorizontal: 8,
    borderRadius: 6,
  },
  textoNoCalendario: { fontFamily: theme.fonts.semibold, fontSize: 12.5, lineHeight: 17 },
  capa: {
    minHeight: 150,
    justifyContent: 'flex-end',
    gap: 4,
    padding: 16,
    borderRadius: raios.cartao,
    overflow: 'hidden',
  },
  tipo: {
    fontFamily: theme.fonts.mono,
    fontSize: 10.5,
    lineHeight: 14,
    letterSpacing: 1.2,
    color: 'rgba(255, 255, 255, 0.8)',
  },
  nome: {
    fontFamily: theme.fonts.displayLight,
    fontSize: 28,
    lineHeight: 34,
    color: '#ffffff',
    textShadowRadius: 6,
    textShadowOffset: { width: 0, height: 0 },
  },
});
