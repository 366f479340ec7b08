/*
 * Draws a ministry as a card to press, with a coloured stripe, a logo or pictogram, the name and a
 * line on what it offers. Optional data has a substitute: without a logo a pictogram is drawn, and
 * without a slug one is derived. The line of text comes from subtituloDoMinisterio, which looks
 * only at the modules and at servico. A press runs onPress or, without one, opens the ministry's
 * route.
 */
import { router } from 'expo-router';
import type { LucideIcon } from 'lucide-react-native';
import { memo } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { resolverUrlArquivo } from '@/core/domain/file-address';
import { enderecoDoMinisterio } from '@/core/domain/ministry-slugs';
import { rotaDoMinisterio } from '@/core/rotas';
import { estilosDoAtalho } from '@/design/cards/atalho';
import { corSegura, fundoDeMatiz, textoSobreMatiz } from '@/design/colors';
import {
  Baby,
  ChevronRight,
  Church,
  Flame,
  HardHat,
  Heart,
  Music,
  Users,
  Video,
} from '@/design/icons';
import { Imagem, useImagem } from '@/design/kit/Imagem';
import { LIMITE_DO_TITULO } from '@/design/textos';
import { useCores, useEsquemaDeCor } from '@/design/theme';

/**
 * Narrows what tem accepts, so a misspelt module fails to compile; modulos itself may hold other
 * names, which are ignored.
 */
type Modulo = 'repertorio' | 'conversa';

/** What the card reads of a ministry; the list's own items have it. */
type MinisterioDoCartao = {
  id: string;
  nome: string;
  /** What opens this very ministry, as the member's own list decides it. */
  slug?: string;
  /** Serves at the services, as against a ministry of fellowship. */
  servico: boolean;
  cor: string;
  /**
   * A key of PICTOGRAMAS; a missing or unknown name shows Church.
   */
  icone?: string;
  logo?: string;
  modulos?: readonly string[];
};

/**
 * The order of the tests decides: repertorio wins whatever servico says, then conversa, then
 * neither. So ['repertorio', 'conversa'] gives "Escala, repertório e conversa", and ['conversa']
 * with servico false gives "Avisos, encontros e conversa".
 */
export function subtituloDoMinisterio({
  modulos = [],
  servico,
}: Pick<MinisterioDoCartao, 'modulos' | 'servico'>): string {
  const tem = (modulo: Modulo) => modulos.includes(modulo);
  if (tem('repertorio')) return `Escala, repertório e ${tem('conversa') ? 'conversa' : 'avisos'}`;
  if (tem('conversa'))
    return servico ? 'Escala, avisos e conversa' : 'Avisos, encontros e conversa';
  return servico ? 'Escala, avisos e equipe' : 'Avisos, encontros e liderança';
}

type CartaoDeMinisterioProps = {
  ministerio: MinisterioDoCartao;
  baseUrl: string;
  onPress?: () => void;
  /** Room to keep free beside the text for what is laid over the card there. */
  folga?: number;
  testID?: string;
  style?: StyleProp<ViewStyle>;
};

/**
 * memo compares props by reference, so a new ministerio object, style or onPress function on each
 * render of the parent makes the card render again.
 */
export const CartaoDeMinisterio = memo(function CartaoDeMinisterio({
  ministerio,
  baseUrl,
  onPress,
  folga = 0,
  testID,
  style,
}: CartaoDeMinisterioProps) {
  const estilos = estilosDoAtalho[useEsquemaDeCor()];
  const cores = useCores();
  // The hook runs with or without a logo, since hooks may not be conditional; a falsy result leads
  // to the pictogram.
  const logo = useImagem(resolverUrlArquivo(ministerio.logo, baseUrl));
  // Stripe, box and pictogram all start from this one colour, so they stay in tune.
  const cor = corSegura(ministerio.cor, cores.primaria);
  // With || an empty slug is replaced too, which ?? would let through. The result names both the
  // route and the default testID.
  const slug = ministerio.slug || enderecoDoMinisterio(ministerio);
  const Pictograma = PICTOGRAMAS.get(ministerio.icone ?? '') ?? Church;
  const tipo = ministerio.servico ? 'serviço' : 'convivência';

  return (
    <Pressable
      role="button"
      testID={testID ?? `ministry-card-${slug}`}
      aria-label={`${ministerio.nome}, Ministério de ${tipo}`}
      onPress={onPress ?? (() => router.navigate(rotaDoMinisterio(slug)))}
      style={({ pressed }) => [
        estilos.cartao,
        proprios.cartao,
        pressed && estilos.pressionado,
        style,
      ]}
    >
      <View style={[proprios.faixa, { backgroundColor: cor }]} />
      {logo ? (
        <Imagem {...logo} testID="ministry-card-logo" style={[estilos.caixa, estilos.logo]} />
      ) : (
        <View style={[estilos.caixa, { backgroundColor: fundoDeMatiz(cor) }]}>
          <Pictograma size={22} color={textoSobreMatiz(cor, 0.8, cores)} />
        </View>
      )}
      <View style={[estilos.textos, { marginRight: folga }]}>
        <Text maxFontSizeMultiplier={LIMITE_DO_TITULO} style={estilos.titulo}>
          {ministerio.nome}
        </Text>
        <Text style={estilos.subtitulo}>{subtituloDoMinisterio(ministerio)}</Text>
      </View>
      <ChevronRight size={18} color={cores.textoSecundario} />
    </Pressable>
  );
});

/** By the names that the church's panel stores. */
const PICTOGRAMAS: ReadonlyMap<string, LucideIcon> = new Map([
  ['HardHat', HardHat],
  ['Baby', Baby],
  ['Music', Music],
  ['Video', Video],
  ['Heart', Heart],
  ['Flame', Flame],
  ['Users', Users],
]);

/**
 * The stripe is positioned absolutely and takes no room, so the card's padding adds its width: 5 +
 * 14 = 19 leaves 14 between stripe and content.
 */
const FAIXA = 5;

const proprios = StyleSheet.create({
  cartao: { paddingLeft: FAIXA + 14 },
  faixa: { position: 'absolute', left: 0, top: 0, bottom: 0, width: FAIXA },
});
