/*
 * Draws a card with the leaders' mark, a heading, an optional summary and one wide button, all
 * from its props. It checks no right itself: whoever renders it decides who sees it.
 */
import { Text } from 'react-native';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { SeloDeLideranca } from '@/features/management/SeloDeLideranca';

type CartaoDaGestaoProps = {
  titulo: string;
  /** How things stand. */
  resumo?: string | null;
  botao: string;
  onPress: () => void;
};

/** In a member's tab: where the ministry's leaders look after what it shows. */
export function CartaoDaGestao({ titulo, resumo, botao, onPress }: CartaoDaGestaoProps) {
  const estilos = useEstilosDaGestao();
  // An empty `resumo` is left out like a missing one, so no blank text stands above the button.
  return (
    <Cartao style={estilos.cartao}>
      <SeloDeLideranca />
      <Text role="heading" style={estilos.subtituloFolha}>
        {titulo}
      </Text>
      {resumo ? <Text style={estilos.textoSecundario}>{resumo}</Text> : null}
      <BotaoLargo onPress={onPress}>{botao}</BotaoLargo>
    </Cartao>
  );
}
