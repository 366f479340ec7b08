import { router } from 'expo-router';
import { useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Musica, Pasta } from '@/core/data/repertoire';
import { contagem } from '@/core/domain/contagem';
import { ROTA_DOS_MINISTERIOS, rotaDaMusica } from '@/core/rotas';
import { voltar } from '@/design/abrir-rota';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { Folder } from '@/design/icons';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPilula } from '@/design/kit/BotaoPilula';
import { Cartao } from '@/design/kit/Cartao';
import { GradeDeChips } from '@/design/kit/ChipDeEscolha';
import { Marca } from '@/design/kit/Marca';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import type { Gestao } from '@/features/management/gestao';
import { useAcaoDoRepertorio } from '@/features/repertoire/leituras';
import { FolhaDaPasta } from '@/features/repertoire/pastas/FolhaDaPasta';
import { FolhaDeAdicionar } from '@/features/repertoire/pastas/FolhaDeAdicionar';
import {
  apagarPasta,
  criacaoDaPasta,
  type EnvioDaPasta,
  mudarPasta,
  pastaSumiu,
  procurarMudanca,
} from '@/features/repertoire/pastas/gravar-pasta';
import { LinhaDaPasta } from '@/features/repertoire/pastas/LinhaDaPasta';
import {
  moverNaPasta,
  type PassoNaPasta,
  porNaPasta,
  renomearPasta,
  tirarDaPasta,
} from '@/features/repertoire/pastas/passos-na-pasta';
import { resolverItens } from '@/features/repertoire/pastas/pastas';

type ConteudoDaPastaProps = {
  ministerioId: string;
  pasta: Pasta;
  /** All of the repertoire. */
  musicas: readonly Musica[];
  /** Missing for who may only look. */
  gestao: Gestao | null;
  /** It has just been deleted from here. */
  apagada: boolean;
  /** Before it goes: its reply may be lost, and the way back must still show. Null where it stays. */
  aoApagar: (pasta: Pasta | null) => void;
  /** The deletion was taken back: the folder is there again, as another one. */
  aoRefazer: (id: string) => void;
};

export function ConteudoDaPasta({
  ministerioId,
  pasta,
  musicas,
  gestao,
  apagada,
  aoApagar,
  aoRefazer,
}: ConteudoDaPastaProps) {
  const acao = useAcaoDoRepertorio(ministerioId);
  const { ocupado, aviso, setAviso, executar, desfazer } = acao;
  const [organizando, setOrganizando] = useState(false);
  const [tirando, setTirando] = useState<string | null>(null);
  const folha = useAbertura<'editar' | 'adicionar'>();
  const itens = resolverItens(pasta.itens, musicas);

  const abrirFolha = (qual: 'editar' | 'adicionar') => {
    // What failed before is not about what is begun now.
    if (aviso?.tipo === 'erro') setAviso(null);
    folha.abrir(qual);
  };

  /**
   * What the folder showed at a change that failed. It may have arrived all the same; pressed again, the
   * change is the same one, and its undo leads to before the first try.
   */
  const emDuvida = useRef<Pasta | null>(null);

  const mudar = async ({ texto, mudanca, voltar, soOrdem }: PassoNaPasta) => {
    if (!gestao) return false;
    const lugar = { resources: gestao.resources, ministerioId };
    const envio: EnvioDaPasta = {};
    const deNovo = emDuvida.current === pasta;
    const dizer = (lida: Pasta) => {
      emDuvida.current = null;
      const antes = deNovo ? pasta : lida;
      return {
        texto,
        desfazer: async () => {
          await mudarPasta(lugar, pasta.id, voltar(antes), { soOrdem });
        },
      };
    };
    return executar(
      async () => {
        emDuvida.current = pasta;
        return dizer(await mudarPasta(lugar, pasta.id, mudanca, { soOrdem, envio }));
      },
      async () => {
        const lida = await procurarMudanca(lugar, pasta.id, envio);
        return lida ? dizer(lida) : false;
      },
    );
  };

  /** A step that is made in a sheet, which stays open when it fails. */
  const mudarNaFolha = async (passo: PassoNaPasta) => {
    if (await mudar(passo)) folha.fechar();
  };

  const apagar = async () => {
    if (!gestao) return;
    const lugar = { resources: gestao.resources, ministerioId };
    const dizer = (antes: Pasta) => {
      folha.fechar();
      return {
        texto: `${antes.nome} apagada.`,
        desfazer: async () => {
          const { nome, descricao = null, itens } = antes;
          aoRefazer((await criacaoDaPasta(lugar, { nome, descricao, itens }).gravar()).id);
        },
      };
    };
    aoApagar(pasta);
    const apagou = await executar(
      async () => dizer(await apagarPasta(lugar, pasta)),
      async () => (await pastaSumiu(lugar, pasta.id)) && dizer(pasta),
    );
    if (!apagou) aoApagar(null);
  };

  const caixa = <CaixaDeAviso acao={{ aviso, ocupado, desfazer }} />;
  return (
    <>
      {apagada ? (
        <>
          {caixa}
          <Vazio titulo="Pasta apagada">As músicas continuam no repertório.</Vazio>
          <BotaoLargo secundaria onPress={() => voltar(ROTA_DOS_MINISTERIOS)}>
            Voltar ao repertório
          </BotaoLargo>
        </>
      ) : (
        <>
          <Cabecalho pasta={pasta} quantas={itens.length} />
          {gestao ? (
            <GradeDeChips>
              <BotaoPilula destaque rotulo="+ Músicas" onPress={() => abrirFolha('adicionar')} />
              {itens.length > 1 ? (
                <BotaoPilula
                  rotulo={organizando ? 'Pronto' : 'Organizar'}
                  selecionado={organizando}
                  onPress={() => {
                    setOrganizando(!organizando);
                    setTirando(null);
                  }}
                />
              ) : null}
              <BotaoPilula rotulo="Editar" onPress={() => abrirFolha('editar')} />
            </GradeDeChips>
          ) : null}
          {caixa}
          {itens.length === 0 ? (
            <Vazio titulo="Pasta vazia">
              {gestao ? 'Toque em “+ Músicas” para escolher do repertório.' : null}
            </Vazio>
          ) : (
            <Cartao>
              <ListaLonga
                semEstado
                itens={itens}
                chave={({ chave }) => chave}
                linha={(mostrado, indice) => (
                  <LinhaDaPasta
                    mostrado={mostrado}
                    indice={indice}
                    total={itens.length}
                    organizando={organizando}
                    ocupado={ocupado}
                    tirando={tirando === mostrado.chave}
                    aoAbrir={() =>
                      router.navigate(
                        rotaDaMusica({
                          ministerio: ministerioId,
                          musica: mostrado.musica.id,
                          versao: mostrado.item.versaoId,
                        }),
                      )
                    }
                    aoMover={(passo) => mudar(moverNaPasta(itens, mostrado, passo))}
                    aoPerguntar={(pergunta) => setTirando(pergunta ? mostrado.chave : null)}
                    aoTirar={() => {
                      setTirando(null);
                      mudar(tirarDaPasta(mostrado));
                    }}
                  />
                )}
              />
            </Cartao>
          )}
        </>
      )}
      {gestao ? (
        <>
          <FolhaDaPasta
            aberta={folha.aberta && folha.com === 'editar'}
            aoFechar={folha.fechar}
            pasta={pasta}
            acao={acao}
            aoSalvar={(dados, aoAbrir) => mudarNaFolha(renomearPasta(dados, aoAbrir))}
            aoApagar={apagar}
          />
          <FolhaDeAdicionar
            aberta={folha.aberta && folha.com === 'adicionar'}
            aoFechar={folha.fechar}
            pasta={pasta}
            musicas={musicas}
            acao={acao}
            aoAdicionar={(ids) => mudarNaFolha(porNaPasta(ids))}
          />
        </>
      ) : null}
    </>
  );
}

function Cabecalho({ pasta, quantas }: { pasta: Pasta; quantas: number }) {
  const textos = useTextos();
  const { primaria } = useCores();
  return (
    <>
      <View style={estilos.cabecalho}>
        <Marca tamanho={64}>
          <Folder size={28} color={primaria} />
        </Marca>
        <View style={estilos.nomes}>
          <Text role="heading" style={textos.titulo}>
            {pasta.nome}
          </Text>
          <Text style={textos.textoSecundario}>{contagem(quantas, 'música', 'músicas')}</Text>
        </View>
      </View>
      {pasta.descricao ? <Text style={textos.texto}>{pasta.descricao}</Text> : null}
    </>
  );
}

const estilos = StyleSheet.create({
  cabecalho: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  nomes: { flex: 1 },
});
