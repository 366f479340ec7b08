/*
 * Draws a round plus button in the primary look; label, handler and test id pass through, while
 * look and size are set after them and stay fixed.
 */
import { Plus } from '@/design/icons';
import { BotaoRedondo } from '@/design/kit/BotaoRedondo';
import { useCores } from '@/design/theme';

type BotaoDeAdicionarProps = { rotulo: string; onPress: () => void; testID?: string };

export function BotaoDeAdicionar(botao: BotaoDeAdicionarProps) {
  const { sobrePrimaria } = useCores();
  return (
    <BotaoRedondo {...botao} aparencia="primaria" tamanho={48}>
      <Plus size={24} strokeWidth={2.4} color={sobrePrimaria} />
    </BotaoRedondo>
  );
}
