/*
 * Shows a folder with its songs and, for those who may manage it, the means to change it. Small
 * changes, such as moving or taking out an entry, are written straight from the list, while
 * editing and adding go through two sheets that close only once the write has succeeded. All
 * writes share one action, so being busy and the notice are common to list and sheets. After a
 * deletion the same component stays and shows a farewell with the way back.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { type Edicao, novaEdicao } from '@/core/data/mudanca';
import { type ItemDaPasta, type Musica, type Pasta, pastaDoDto } from '@/core/data/repertoire';
import { contagem } from '@/core/domain/contagem';
import { ROTA_DOS_MINISTERIOS, rotaDaMusica } from '@/core/rotas';
import { voltar } from '@/design/abrir-rota';
import { ApagarComPergunta } from '@/design/feedback/ApagarComPergunta';
import { escrever } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEdicaoDe } from '@/design/feedback/edicao';
import { Folder } from '@/design/icons';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPilula } from '@/design/kit/BotaoPilula';
import { Cartao } from '@/design/kit/Cartao';
import { GradeDeChips } from '@/design/kit/ChipDeEscolha';
import { Folha } from '@/design/kit/Folha';
import { Marca } from '@/design/kit/Marca';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import type { Gestao } from '@/features/management/gestao';
import { useAcaoDoRepertorio } from '@/features/repertoire/leituras';
import { AdicionarMusicas } from '@/features/repertoire/pastas/AdicionarMusicas';
import { FormularioDaPasta } from '@/features/repertoire/pastas/FormularioDaPasta';
import { exclusaoDaPasta, mudancaDaPasta } from '@/features/repertoire/pastas/gravar-pasta';
import { LinhaDaPasta } from '@/features/repertoire/pastas/LinhaDaPasta';
import { juntarMusicas, resolverItens, trocarItens } from '@/features/repertoire/pastas/pastas';

/** A sheet, and what is sent from it. */
type FolhaAberta = {
  /**
   * Both sheets are driven by one opening, and this tells them apart, so they can't be open at the
   * same time.
   */
  qual: 'editar' | 'adicionar';
  /**
   * Begun when the sheet opens. Its `antes` is the folder that the sheet's change starts from,
   * even if `pasta` has changed in the meantime.
   */
  edicao: Edicao<Pasta>;
};

type ConteudoDaPastaProps = {
  ministerioId: string;
  pasta: Pasta;
  /** All of the repertoire. */
  musicas: readonly Musica[];
  /** Missing for who may only look. */
  gestao: Gestao | null;
  /** It has just been deleted from here. */
  apagada: boolean;
  /** Before it goes: its reply may be lost, and the way back must still show. */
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
  // Shared by the list and both sheets: while one write is running, `ocupado` holds for all of
  // them.
  const acao = useAcaoDoRepertorio(ministerioId);
  const { ocupado, aviso, setAviso } = acao;
  const [organizando, setOrganizando] = useState(false);
  // The `chave` of the entry whose removal is being asked about, or null. Being a single value, it
  // lets only one row ask at a time.
  const [tirando, setTirando] = useState<string | null>(null);
  // Its `numero` is the key of both forms, so a new number mounts them afresh, without the text or
  // marks of before.
  const folha = useAbertura<FolhaAberta>();
  // For changes made directly in the list. The sheets don't use it; they bring their own from the
  // moment they were opened.
  const edicao = useEdicaoDe(pasta);
  const itens = resolverItens(pasta.itens, musicas);

  // Only an error is cleared; any other notice stays when a sheet opens.
  const abrirFolha = (qual: FolhaAberta['qual']) => {
    // What failed before is not about what is begun now.
    if (aviso?.tipo === 'erro') setAviso(null);
    folha.abrir({ qual, edicao: novaEdicao(pasta) });
  };

  // Falsy for those who may only look. Every function that writes stops at this check, whatever
  // the buttons show.
  const lugar = gestao && { resources: gestao.resources, ministerioId };
  // Sends a copy of the folder in which only the entries differ. `novos` has to be built from
  // `pasta.itens`, not from the resolved `itens` on screen, because it replaces the folder's whole
  // list. `soOrdem` tells the write that nothing but the order changed.
  const mudar = (texto: string, novos: ItemDaPasta[], soOrdem = false) => {
    if (!lugar) return;
    const minha = { ...pasta, itens: novos };
    escrever(acao, mudancaDaPasta(lugar, edicao, minha, { soOrdem }), () => texto);
  };

  /** A change that is made in a sheet, which stays open when it fails. */
  const mudarNaFolha = async (texto: string, minha: (antes: Pasta) => Pasta) => {
    if (!lugar || !folha.com) return;
    // Taken before the wait, so edition and starting folder belong together. `minha` gets `antes`
    // rather than the current `pasta`: added songs join the entries as they were when the sheet
    // opened.
    const daFolha = folha.com.edicao;
    const escrita = mudancaDaPasta(lugar, daFolha, minha(daFolha.antes));
    // A falsy result leaves the sheet open with what was entered, ready for another try.
    if (await escrever(acao, escrita, () => texto)) folha.fechar();
  };

  // `aoApagar` has to run before the write, and it isn't taken back here when the write fails.
  // `aoRefazer` goes along with the write, for the case that the deletion is undone later.
  const apagar = async () => {
    if (!lugar) return;
    aoApagar(pasta);
    const escrita = exclusaoDaPasta(lugar, pasta, aoRefazer);
    if (await escrever(acao, escrita, () => `${pasta.nome} apagada.`)) folha.fechar();
  };

  // One element for both branches below, so the notice about the deletion still has a place once
  // the folder's content is gone.
  const caixa = <CaixaDeAviso acao={acao} />;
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
                    // Switching in either direction also drops an open question, or it would be
                    // back when organizing starts again.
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
                    aoMover={(passo) => {
                      // The neighbour is looked up in the list as shown, with a negative `passo`
                      // for up. Past either end there is none: at index 0 a step of -1 reads
                      // `itens[-1]`, which is undefined, and the entry is paired with itself.
                      const vizinha = itens[indice + passo] ?? mostrado;
                      // The pair comes from the shown list, but the swap is made in `pasta.itens`,
                      // the list that gets saved.
                      const novos = trocarItens(pasta.itens, mostrado.item, vizinha.item);
                      const texto = `${mostrado.musica.titulo} ${passo < 0 ? 'subiu' : 'desceu'}.`;
                      mudar(texto, novos, true);
                    }}
                    aoPerguntar={(pergunta) => setTirando(pergunta ? mostrado.chave : null)}
                    aoTirar={() => {
                      // The question is closed before the write starts, so it doesn't linger while
                      // the entry is being taken out.
                      setTirando(null);
                      // Compared by reference, not by song: if the same song is in the folder
                      // twice, only the touched entry goes. This needs `mostrado.item` to be the
                      // very object held in `pasta.itens`.
                      mudar(
                        `${mostrado.musica.titulo} saiu da pasta.`,
                        pasta.itens.filter((item) => item !== mostrado.item),
                      );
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
          <Folha
            aberta={folha.aberta && folha.com?.qual === 'editar'}
            aoMudar={folha.fechar}
            titulo="Editar pasta"
          >
            <FormularioDaPasta
              key={folha.numero}
              pasta={pasta}
              rotulo="Salvar"
              acao={acao}
              aoSalvar={(dados) =>
                mudarNaFolha(`${dados.nome.trim()} salva.`, (antes) => pastaDoDto.com(antes, dados))
              }
              depois={
                <ApagarComPergunta
                  rotulo="Apagar pasta"
                  pergunta={`Apagar a pasta ${pasta.nome}? As músicas continuam no repertório.`}
                  ocupado={ocupado}
                  aoApagar={apagar}
                />
              }
            />
          </Folha>
          <Folha
            aberta={folha.aberta && folha.com?.qual === 'adicionar'}
            aoMudar={folha.fechar}
            titulo={`Adicionar em ${pasta.nome}`}
            subtitulo="Toque nas músicas para marcar. As que já estão na pasta aparecem com ✓."
          >
            <AdicionarMusicas
              key={folha.numero}
              pasta={pasta}
              musicas={musicas}
              acao={acao}
              aoAdicionar={(ids) =>
                mudarNaFolha(
                  ids.length === 1 ? '1 música adicionada.' : `${ids.length} músicas adicionadas.`,
                  (antes) => ({ ...antes, itens: juntarMusicas(antes.itens, ids) }),
                )
              }
            />
          </Folha>
        </>
      ) : null}
    </>
  );
}

/**
 * `quantas` is the number of entries shown, which is why it is passed in rather than read from
 * `pasta.itens`.
 */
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

/**
 * `flex: 1` gives the names the width left beside the icon, so a long folder name wraps instead of
 * running off the screen.
 */
const estilos = StyleSheet.create({
  cabecalho: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  nomes: { flex: 1 },
});
