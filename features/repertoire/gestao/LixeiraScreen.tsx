import { Text } from 'react-native';
import { louvorKeys } from '@/core/data/louvor-keys';
import { fetchLixeira, type Musica } from '@/core/data/repertoire';
import { contagem } from '@/core/domain/contagem';
import { useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { EsperaDaLeitura } from '@/design/feedback/EsperaDaLeitura';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Cartao } from '@/design/kit/Cartao';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useTextos } from '@/design/textos';
import { temDireito, useGestao } from '@/features/management/gestao';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { LinhaDaMusica } from '@/features/repertoire/LinhaDaMusica';
import { ERRO_DO_REPERTORIO, useRelerRepertorio } from '@/features/repertoire/leituras';
import { estaNoRepertorio, mandarParaLixeira, tirarDaLixeira } from '@/features/repertoire/lixeira';
import { ordenarMusicas } from '@/features/repertoire/musicas';
import { useConsulta, useOpcoes } from '@/session/leitura';

/** The deleted songs, from where they come back. */
export function LixeiraScreen({ ministerioId }: { ministerioId: string }) {
  const { gestao } = useGestao(ministerioId);
  const { result, observer } = useConsulta(
    useOpcoes(
      temDireito(gestao) &&
        (({ api, scope }) => ({
          queryKey: louvorKeys.lixeira(scope, ministerioId),
          queryFn: ({ signal }: { signal: AbortSignal }) => fetchLixeira(api, ministerioId, signal),
          staleTime: 30_000,
        })),
    ),
  );
  const relerRepertorio = useRelerRepertorio(ministerioId);
  const { ocupado, aviso, executar, desfazer } = useAcao(
    (falha) => Promise.all([observer?.refetch(), relerRepertorio(falha)]),
    ERRO_DO_REPERTORIO,
  );
  const textos = useTextos();
  const musicas = result?.data;

  return (
    <TelaDaGestao
      ministerioId={ministerioId}
      titulo="Lixeira"
      descricao="Músicas excluídas do repertório. Restaure para voltarem à lista."
      aoAtualizar={observer?.refetch}
    >
      {({ resources }) => {
        const restaurar = (musica: Musica) => {
          const voltou = {
            texto: `${musica.titulo} voltou para o repertório.`,
            desfazer: () => mandarParaLixeira(resources, ministerioId, musica),
          };
          executar(
            async () => {
              await tirarDaLixeira(resources, ministerioId, musica);
              return voltou;
            },
            async () => (await estaNoRepertorio(resources, ministerioId, musica.id)) && voltou,
          );
        };
        return (
          <>
            <CaixaDeAviso acao={{ aviso, ocupado, desfazer }} />
            {musicas === undefined ? (
              <EsperaDaLeitura
                leitura={result}
                falha="Não foi possível carregar a lixeira. Verifique a conexão."
              />
            ) : musicas.length === 0 ? (
              <Vazio titulo="A lixeira está vazia">
                Quando alguém excluir uma música, ela fica aqui para ser restaurada.
              </Vazio>
            ) : (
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
                            disabled={ocupado}
                            onPress={() => restaurar(musica)}
                          />
                        }
                      />
                    )}
                  />
                </Cartao>
              </>
            )}
          </>
        );
      }}
    </TelaDaGestao>
  );
}
