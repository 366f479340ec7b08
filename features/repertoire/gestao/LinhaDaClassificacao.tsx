/*
 * Draws one row of the classification list: pressing it edits the name, and the arrows at its end
 * move it. It keeps no state and leaves both actions to its parent.
 */
import { Tag } from '@/design/icons';
import { SetasDeOrdem } from '@/design/kit/BotaoDeSeta';
import { LinhaComBotoes } from '@/design/kit/LinhaComBotoes';
import { Marca } from '@/design/kit/Marca';
import { useCores } from '@/design/theme';

type LinhaDaClassificacaoProps = {
  nome: string;
  /** How many songs carry it, in words. */
  uso: string;
  /**
   * Counted from 0. The first row is drawn differently, and together with `total` it tells the
   * arrows where the list ends.
   */
  indice: number;
  total: number;
  /**
   * Stops the arrows only; the row itself can still be pressed.
   */
  ocupado: boolean;
  aoEditar: () => void;
  /**
   * -1 moves the row up, 1 moves it down.
   */
  aoMover: (passo: -1 | 1) => void;
};

/** One classification in the ministry's order. */
export function LinhaDaClassificacao({
  nome,
  uso,
  indice,
  total,
  ocupado,
  aoEditar,
  aoMover,
}: LinhaDaClassificacaoProps) {
  const { primaria } = useCores();
  return (
    <LinhaComBotoes
      primeira={indice === 0}
      inicio={
        <Marca tamanho={40}>
          <Tag size={18} color={primaria} />
        </Marca>
      }
      titulo={nome}
      subtitulo={uso}
      rotuloAcessivel={`${nome}, ${uso}. Editar`}
      onPress={aoEditar}
      fim={
        <SetasDeOrdem
          nome={nome}
          indice={indice}
          total={total}
          disabled={ocupado}
          aoMover={aoMover}
        />
      }
    />
  );
}
