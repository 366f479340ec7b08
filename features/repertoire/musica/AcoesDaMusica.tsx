/*
 * Gives leaders two buttons for a song: one opens its editor, the other sends it to the trash
 * after a question. The deletion runs through `escrever` with an `acao` received from the parent,
 * which also feeds the notice box and the busy state of the delete button.
 */
import { router } from 'expo-router';
import { Text, View } from 'react-native';
import type { Musica } from '@/core/data/repertoire';
import { rotaDoEditorDaMusica } from '@/core/rotas';
import { ApagarComPergunta } from '@/design/feedback/ApagarComPergunta';
import { type Acao, escrever } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Pencil } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { useCores } from '@/design/theme';
import type { Gestao } from '@/features/management/gestao';
import { idaParaLixeira } from '@/features/repertoire/lixeira';

type AcoesDaMusicaProps = {
  gestao: Gestao;
  musica: Musica;
  /**
   * Belongs to FichaDaMusica, which stays on screen when these buttons unmount, so the outcome of
   * a deletion still has a place to show.
   */
  acao: Acao;
  /** Before it goes: its reply may be lost, and the way back must still show. */
  aoExcluir: (musica: Musica) => void;
};

/** What a song's leaders can do with it. */
export function AcoesDaMusica({ gestao, musica, acao, aoExcluir }: AcoesDaMusicaProps) {
  const { resources, ministerio } = gestao;
  const estilos = useEstilosDaGestao();
  const { texto } = useCores();

  // The order matters: the parent is told first, then the write starts. `musica` is held by this
  // closure, so the message can still name the song after it has left the repertoire's cache.
  const excluir = () => {
    aoExcluir(musica);
    escrever(
      acao,
      idaParaLixeira(resources, ministerio.id, musica),
      () => `${musica.titulo} foi para a lixeira.`,
    );
  };

  return (
    <View style={{ gap: 10 }}>
      <CaixaDeAviso acao={acao} />
      <BotaoLargo
        secundaria
        testID="editar-musica"
        onPress={() =>
          router.navigate(rotaDoEditorDaMusica({ ministerio: ministerio.id, musica: musica.id }))
        }
      >
        <Pencil size={18} color={texto} />
        <Text style={estilos.forte}>Editar música</Text>
      </BotaoLargo>
      <ApagarComPergunta
        rotulo="Excluir música"
        pergunta={`Mandar ${musica.titulo} para a lixeira? Ela sai do repertório e das pastas; dá para restaurar depois.`}
        confirmar="Excluir"
        ocupado={acao.ocupado}
        aoApagar={excluir}
      />
    </View>
  );
}
