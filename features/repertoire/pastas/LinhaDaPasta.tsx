/*
 * Draws one song of a folder, either as a plain row that opens the song or as a row with controls
 * for moving and removing it. It keeps no state: position, mode and the open question come from
 * the parent, and each press goes back through a callback. Removing takes two steps, first the
 * question and then the confirmation.
 */
import { StyleSheet, View } from 'react-native';
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { X } from '@/design/icons';
import { SetasDeOrdem } from '@/design/kit/BotaoDeSeta';
import { BotaoRedondo } from '@/design/kit/BotaoRedondo';
import { useCores } from '@/design/theme';
import { LinhaDaMusica } from '@/features/repertoire/LinhaDaMusica';
import type { ItemDaPastaResolvido } from '@/features/repertoire/pastas/pastas';

type LinhaDaPastaProps = {
  mostrado: ItemDaPastaResolvido;
  /**
   * Counted from zero; the row shows one more, so index 0 reads "1".
   */
  indice: number;
  total: number;
  organizando: boolean;
  ocupado: boolean;
  /** The member is being asked whether it shall go. */
  tirando: boolean;
  aoAbrir: () => void;
  /**
   * -1 moves the song up, 1 moves it down.
   */
  aoMover: (passo: -1 | 1) => void;
  /**
   * `true` opens the question for this row, `false` withdraws it. The parent must answer by
   * changing `tirando`, or nothing appears.
   */
  aoPerguntar: (pergunta: boolean) => void;
  aoTirar: () => void;
};

/** A song in a folder. While the folder is put in order it has buttons, and opens nothing. */
export function LinhaDaPasta({
  mostrado: { musica, versao },
  indice,
  total,
  organizando,
  ocupado,
  tirando,
  aoAbrir,
  aoMover,
  aoPerguntar,
  aoTirar,
}: LinhaDaPastaProps) {
  const { destrutivo } = useCores();
  const linha = { musica, versao, primeira: indice === 0, prefixo: String(indice + 1) };
  // The press handler is given in this branch alone, so a tap between the buttons can't leave the
  // folder while it is being rearranged.
  if (!organizando) return <LinhaDaMusica {...linha} onPress={aoAbrir} />;
  return (
    <>
      <LinhaDaMusica
        {...linha}
        fim={
          <>
            <SetasDeOrdem
              nome={musica.titulo}
              indice={indice}
              total={total}
              disabled={ocupado}
              aoMover={aoMover}
            />
            <BotaoRedondo
              rotulo={`Tirar ${musica.titulo} da pasta`}
              disabled={ocupado}
              onPress={() => aoPerguntar(true)}
            >
              <X size={20} color={destrutivo} />
            </BotaoRedondo>
          </>
        }
      />
      {tirando ? (
        <View style={estilos.pergunta}>
          <ConfirmarNaLinha
            pergunta={`Tirar ${musica.titulo} desta pasta? Ela continua no repertório.`}
            confirmar="Tirar"
            ocupado={ocupado}
            aoConfirmar={aoTirar}
            aoCancelar={() => aoPerguntar(false)}
          />
        </View>
      ) : null}
    </>
  );
}

const estilos = StyleSheet.create({ pergunta: { paddingHorizontal: 14, paddingBottom: 14 } });
