/*
 * Draws one ministry of the list and, while it has unread messages, lays a badge over the right
 * side of the card. Card and badge share one wrapper: the badge comes second and is positioned
 * absolutely, so it takes no room in the layout, and the card gets a `folga` of 36 only while the
 * badge is there.
 */
import { StyleSheet, View } from 'react-native';
import { contagem } from '@/core/domain/contagem';
import { CartaoDeMinisterio } from '@/design/cards/CartaoDeMinisterio';
import { corSegura } from '@/design/colors';
import { SeloDeNaoLidas } from '@/design/kit/SeloDeNaoLidas';
import type { MinistryListItem } from '@/features/ministry-shell/lista/ministry-list-item';

type MinistryListCardProps = {
  item: MinistryListItem;
  baseUrl: string;
  /** Instead of opening the ministry. */
  onPress?: (item: MinistryListItem) => void;
  /**
   * Left out or 0, there is no badge.
   */
  naoLidas?: number;
};

/**
 * Without `onPress` the card receives undefined and not a wrapper, so it can tell that nobody has
 * taken over the press.
 */
export function MinistryListCard({ item, baseUrl, onPress, naoLidas = 0 }: MinistryListCardProps) {
  return (
    <View>
      <CartaoDeMinisterio
        ministerio={item}
        baseUrl={baseUrl}
        onPress={onPress && (() => onPress(item))}
        folga={naoLidas > 0 ? 36 : 0}
      />
      {naoLidas > 0 ? (
        <View style={estilos.lugar}>
          <View
            accessible
            role="img"
            aria-label={`${item.nome}: ${contagem(naoLidas, 'mensagem nova', 'mensagens novas')} na conversa`}
          >
            <SeloDeNaoLidas quantas={naoLidas} cor={corSegura(item.cor)} />
          </View>
        </View>
      ) : null}
    </View>
  );
}

/**
 * Stretched from top to bottom with centred content, the badge sits at mid-height. `pointerEvents:
 * 'none'` lets a touch on it reach the card below.
 */
const estilos = StyleSheet.create({
  lugar: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    right: 40,
    justifyContent: 'center',
    pointerEvents: 'none',
  },
});
