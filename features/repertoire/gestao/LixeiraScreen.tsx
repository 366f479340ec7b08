/*
 * Lists the songs in the ministry's bin and restores them one at a time. The screen makes the
 * reading and passes it whole to `Lixeira`, which shows its states through `Lida` and owns the
 * action that restores. Each button sends `voltaDaLixeira` through that one action, whose
 * rereading covers both the bin and the repertoire.
 */
import { Text } from 'react-native';
import type { Musica } from '@/core/data/repertoire';
import { contagem } from '@/core/domain/contagem';
import { escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { Lida } from '@/design/feedback/Lida';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Cartao } from '@/design/kit/Cartao';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useTextos } from '@/design/textos';
import type { Gestao } from '@/features/management/gestao';
import { useLeituraDaGestao } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { LinhaDaMusica } from '@/features/repertoire/LinhaDaMusica';
import { ERRO_DO_REPERTORIO, useRelerRepertorio } from '@/features/repertoire/leituras';
import { lixeiraOptions, voltaDaLixeira } from '@/features/repertoire/lixeira';
import { ordenarMusicas } from '@/features/repertoire/musicas';
import type { Leitura } from '@/session/leitura';

/** The deleted songs, from where they come back. */
export function LixeiraScreen({ ministerioId }: { ministerioId: string }) {
  // Handed on even while undefined, since `Lida` takes it in that state too. Here it is needed
  // only for the screen's refresh.
  const leitura = useLeituraDaGestao(ministerioId, lixeiraOptions);
  return (
    <TelaDaGestao
      ministerioId={ministerioId}
      titulo="Lixeira"
      descricao="Músicas excluídas do repertório. Restaure para voltarem à lista."
      aoAtualizar={leitura?.refetch}
    >
      {(gestao) => <Lixeira gestao={gestao} leitura={leitura} />}
    </TelaDaGestao>
  );
}

type LixeiraProps = { gestao: Gestao; leitura: Leitura<Musica[]> | undefined };

/**
 * One `acao` serves all rows, so while one song is being restored the buttons of the others are
 * disabled as well.
 */
function Lixeira({ gestao: { resources, ministerio }, leitura }: LixeiraProps) {
  const relerRepertorio = useRelerRepertorio(ministerio.id);
  // A restored song leaves one list and enters the other, so rereading only the bin would leave
  // the repertoire without it. Both readings start together, and the promise waits for the two of
  // them; the failure is passed on to the repertoire's alone.
  const acao = useAcao(
    (falha) => Promise.all([leitura?.refetch(), relerRepertorio(falha)]),
    ERRO_DO_REPERTORIO,
  );
  const textos = useTextos();
  // The notice stands outside `Lida` on purpose of order: restoring the last song empties the bin,
  // and inside the list the message that it came back would vanish with the rows. The songs are
  // sorted before they reach `ListaLonga`, so index 0, which marks the first row, is the first in
  // sorted order.
  return (
    <>
      <CaixaDeAviso acao={acao} deFolha={acao.aviso?.volta !== undefined} />
      <Lida
        leitura={leitura}
        falha="Não foi possível carregar a lixeira. Verifique a conexão."
        vazio={{
          titulo: 'A lixeira está vazia',
          texto: 'Quando alguém excluir uma música, ela fica aqui para ser restaurada.',
        }}
      >
        {(musicas) => (
          <>
            <Text style={textos.textoSecundario}>
              {`${contagem(musicas.length, 'música', 'músicas')} na lixeira`}
            </Text>
            <Cartao>
              <ListaLonga
                semEstado
                itens={ordenarMusicas(musicas)}
                chave={({ id }) => id}
                linha={(musica, indice) => (
                  <LinhaDaMusica
                    musica={musica}
                    primeira={indice === 0}
                    fim={
                      <BotaoPequeno
                        label="Restaurar"
                        rotuloAcessivel={`Restaurar ${musica.titulo}`}
                        disabled={acao.ocupado}
                        onPress={() =>
                          escrever(
                            acao,
                            voltaDaLixeira(resources, ministerio.id, musica),
                            () => `${musica.titulo} voltou para o repertório.`,
                          )
                        }
                      />
                    }
                  />
                )}
              />
            </Cartao>
          </>
        )}
      </Lida>
    </>
  );
}
