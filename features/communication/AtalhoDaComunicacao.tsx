/*
 * Draws a row with the leadership seal and a button that opens the given management section for
 * the ministry. It checks no permission itself, so whoever renders it has to decide who may see
 * it.
 */
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { rotaDaGestao } from '@/core/rotas';
import { Plus } from '@/design/icons';
import { BotaoPilula } from '@/design/kit/BotaoPilula';
import { SeloDeLideranca } from '@/features/management/SeloDeLideranca';

type AtalhoDaComunicacaoProps = {
  secao: 'avisos' | 'agenda';
  rotulo: string;
  ministerioId: string;
};

/** Leads those who care for the ministry to where its notices and meetings are made. */
export const AtalhoDaComunicacao = ({ secao, rotulo, ministerioId }: AtalhoDaComunicacaoProps) => (
  <View style={estilos.linha}>
    <View>
      <SeloDeLideranca />
    </View>
    <BotaoPilula
      Icone={Plus}
      rotulo={rotulo}
      onPress={() => router.navigate(rotaDaGestao(secao, ministerioId))}
    />
  </View>
);

/**
 * When both don't fit side by side, the button wraps under the seal, with the same gap between
 * them.
 */
const estilos = StyleSheet.create({
  linha: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 10,
  },
});
