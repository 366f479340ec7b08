import { useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Musica, Pasta } from '@/core/data/repertoire';
import { contagem } from '@/core/domain/contagem';
import { juntarCampos } from '@/core/domain/juntar-mudancas';
import { Folder } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import { CaixaDeAviso } from '@/features/management/CaixaDeAviso';
import type { Gestao } from '@/features/management/gestao';
import { BotaoPilula } from '@/features/repertoire/BotaoPilula';
import { GradeDeChips } from '@/features/repertoire/ChipDeEscolha';
import { useAcaoDoRepertorio } from '@/features/repertoire/leituras';
import { Marca } from '@/features/repertoire/Marca';
import { FolhaDaPasta } from '@/features/repertoire/pastas/FolhaDaPasta';
import { FolhaDeAdicionar } from '@/features/repertoire/pastas/FolhaDeAdicionar';
import { type DadosDaPasta, dadosDaPasta } from '@/features/repertoire/pastas/FormularioDaPasta';
import {
  apagarPasta,
  criarPastaNoRepertorio,
  type MudancaDaPasta,
  mudarPasta,
} from '@/features/repertoire/pastas/gravar-pasta';
import { LinhaDaPasta } from '@/features/repertoire/pastas/LinhaDaPasta';
import {
  devolverItem,
  type ItemDaPastaResolvido,
  juntarMusicas,
  moverItem,
  resolverItens,
  tirarItem,
} from '@/features/repertoire/pastas/pastas';
import { rotasDoRepertorio } from '@/features/repertoire/rotas';

type ConteudoDaPastaProps = {
  ministerioId: string;
  pasta: Pasta;
  /** All of the repertoire. */
  musicas: readonly Musica[];
  /** Missing for who may only look. */
  gestao: Gestao | null;
  /** It has just been deleted from here. */
  apagada: boolean;
  aoApagar: (pasta: Pasta) => void;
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
  const [folha, setFolha] = useState<'editar' | 'adicionar' | null>(null);
  const itens = resolverItens(pasta.itens, musicas);

  const abrirFolha = (qual: typeof folha) => {
    // What failed before is not about what is begun now.
    if (aviso?.tipo === 'erro') setAviso(null);
    setFolha(qual);
  };

  /**
   * What the folder showed at a change that failed. It may have arrived all the same; pressed again, the
   * change is the same one, and its undo leads to before the first try.
   */
  const emDuvida = useRef<Pasta | null>(null);

  /** `voltar` makes the undo from the folder as it was. */
  const mudar = async (
    texto: string,
    mudanca: MudancaDaPasta,
    voltar: (antes: Pasta) => MudancaDaPasta,
  ) => {
    if (!gestao) return false;
    const lugar = { resources: gestao.resources, ministerioId };
    return executar(async () => {
      const deNovo = emDuvida.current === pasta;
      emDuvida.current = pasta;
      const lida = await mudarPasta(lugar, pasta.id, mudanca);
      emDuvida.current = null;
      const antes = deNovo ? pasta : lida;
      return {
        texto,
        desfazer: async () => {
          await mudarPasta(lugar, pasta.id, voltar(antes));
        },
      };
    });
  };

  const mover = ({ chave, musica }: ItemDaPastaResolvido, passo: -1 | 1) => {
    const vizinha = itens[itens.findIndex((outro) => outro.chave === chave) + passo]?.chave;
    const andar =
      (quanto: -1 | 1): MudancaDaPasta =>
      (atual, todas) => ({ itens: moverItem(atual.itens, todas, { chave, vizinha }, quanto) });
    return mudar(`${musica.titulo} ${passo === -1 ? 'subiu' : 'desceu'}.`, andar(passo), () =>
      andar(passo === -1 ? 1 : -1),
    );
  };

  const tirar = ({ chave, musica }: ItemDaPastaResolvido) => {
    setTirando(null);
    return mudar(
      `${musica.titulo} saiu da pasta.`,
      (atual) => ({ itens: tirarItem(atual.itens, chave) }),
      (antes) => (atual) => ({ itens: devolverItem(atual.itens, antes.itens, chave) }),
    );
  };

  const adicionar = async (ids: readonly string[]) => {
    const feito = await mudar(
      ids.length === 1 ? '1 música adicionada.' : `${ids.length} músicas adicionadas.`,
      (atual) => ({ itens: juntarMusicas(atual.itens, ids) }),
      (antes) => {
        const ja = new Set(antes.itens.map(({ musicaId }) => musicaId));
        const novas = new Set(ids.filter((id) => !ja.has(id)));
        return (atual) => ({ itens: atual.itens.filter(({ musicaId }) => !novas.has(musicaId)) });
      },
    );
    if (feito) setFolha(null);
  };

  const salvar = async (dados: DadosDaPasta, aoAbrir: DadosDaPasta) => {
    const feito = await mudar(
      `${dados.nome} salva.`,
      (atual) => juntarCampos({ antes: aoAbrir, deles: dadosDaPasta(atual), minha: dados }),
      (antes) => {
        const eram = dadosDaPasta(antes);
        const ficaram = juntarCampos({ antes: aoAbrir, deles: eram, minha: dados });
        return (atual) => juntarCampos({ antes: ficaram, deles: dadosDaPasta(atual), minha: eram });
      },
    );
    if (feito) setFolha(null);
  };

  const apagar = async () => {
    if (!gestao) return;
    const lugar = { resources: gestao.resources, ministerioId };
    await executar(async () => {
      const antes = await apagarPasta(lugar, pasta);
      setFolha(null);
      aoApagar(antes);
      return {
        texto: `${antes.nome} apagada.`,
        desfazer: async () => {
          const { nome, descricao = null, itens } = antes;
          aoRefazer((await criarPastaNoRepertorio(lugar, { nome, descricao, itens })).id);
        },
      };
    });
  };

  const caixa = <CaixaDeAviso aviso={aviso} ocupado={ocupado} aoDesfazer={desfazer} />;
  return (
    <>
      {apagada ? (
        <>
          {caixa}
          <Vazio titulo="Pasta apagada">As músicas continuam no repertório.</Vazio>
          <BotaoLargo secundaria onPress={rotasDoRepertorio.voltar}>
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
                      rotasDoRepertorio.musica({
                        ministerio: ministerioId,
                        musica: mostrado.musica.id,
                        versao: mostrado.item.versaoId,
                      })
                    }
                    aoMover={(passo) => mover(mostrado, passo)}
                    aoPerguntar={(pergunta) => setTirando(pergunta ? mostrado.chave : null)}
                    aoTirar={() => tirar(mostrado)}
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
            aberta={folha === 'editar'}
            aoFechar={() => setFolha(null)}
            pasta={pasta}
            acao={acao}
            aoSalvar={salvar}
            aoApagar={apagar}
          />
          <FolhaDeAdicionar
            aberta={folha === 'adicionar'}
            aoFechar={() => setFolha(null)}
            pasta={pasta}
            musicas={musicas}
            acao={acao}
            aoAdicionar={adicionar}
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
