import { StyleSheet, Text, View } from 'react-native';
import { contagem, noSelo } from '@/core/domain/contagem';
import { CartaoDeMinisterio } from '@/design/cards/CartaoDeMinisterio';
import { corSegura, textoSobreCor } from '@/design/colors';
import { raios, theme } from '@/design/theme';
import type { MinistryListItem } from '@/features/ministry-shell/lista/ministry-list-item';

type MinistryListCardProps = {
  item: MinistryListItem;
  baseUrl: string;
  /** Instead of opening the ministry. */
  onPress?: (item: MinistryListItem) => void;
  naoLidas?: number;
};

export function MinistryListCard({ item, baseUrl, onPress, naoLidas = 0 }: MinistryListCardProps) {
  const cor = corSegura(item.cor);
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
            style={[estilos.selo, { backgroundColor: cor }]}
          >
            <Text
              maxFontSizeMultiplier={1.3}
              style={[estilos.numero, { color: textoSobreCor(cor) }]}
            >
              {noSelo(naoLidas)}
            </Text>
          </View>
        </View>
      ) : null}
    </View>
  );
}

const estilos = StyleSheet.create({
  lugar: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    right: 40,
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  selo: {
    minWidth: 24,
    minHeight: 24,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 6,
    borderRadius: raios.pilula,
  },
  numero: { fontFamily: theme.fonts.bold, fontSize: 12.5, lineHeight: 16 },
});
