/*
 * Gives a row of an ordered list two round buttons that ask for a move by one place. SetasDeOrdem
 * works out from the row's index which arrows may be pressed, and BotaoDeSeta turns a direction
 * into an icon and a spoken name. Nothing is reordered here: the caller does that in aoMover.
 */
import { ChevronDown, ChevronUp } from '@/design/icons';
import { BotaoRedondo } from '@/design/kit/BotaoRedondo';
import { useCores } from '@/design/theme';

type BotaoDeSetaProps = {
  direcao: 'subir' | 'descer';
  /** What moves. */
  nome: string;
  disabled?: boolean;
  onPress: () => void;
};

/** Moves an entry of an ordered list by one place. */
export function BotaoDeSeta({ direcao, nome, disabled, onPress }: BotaoDeSetaProps) {
  const { texto } = useCores();
  const Seta = direcao === 'subir' ? ChevronUp : ChevronDown;
  return (
    <BotaoRedondo
      rotulo={`${direcao === 'subir' ? 'Subir' : 'Descer'} ${nome}`}
      disabled={disabled}
      onPress={onPress}
    >
      <Seta size={20} color={texto} />
    </BotaoRedondo>
  );
}

type SetasDeOrdemProps = {
  nome: string;
  /**
   * Counted from 0: with a total of 3, index 0 stops the up arrow and index 2 the down arrow. A
   * single row stops both.
   */
  indice: number;
  total: number;
  disabled?: boolean;
  /**
   * Gets a step relative to indice, not a target position.
   */
  aoMover: (passo: -1 | 1) => void;
};

/** Both arrows of an ordered list's row. */
export function SetasDeOrdem({
  nome,
  indice,
  total,
  disabled = false,
  aoMover,
}: SetasDeOrdemProps) {
  return (
    <>
      <BotaoDeSeta
        direcao="subir"
        nome={nome}
        disabled={disabled || indice === 0}
        onPress={() => aoMover(-1)}
      />
      <BotaoDeSeta
        direcao="descer"
        nome={nome}
        disabled={disabled || indice === total - 1}
        onPress={() => aoMover(1)}
      />
    </>
  );
}
