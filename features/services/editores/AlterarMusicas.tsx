import { useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { Repertorio } from '@/core/data/repertoire';
import type { MusicaDoCulto } from '@/core/data/services';
import { chavesUnicas } from '@/core/domain/chaves-unicas';
import { mover } from '@/core/domain/mover';
import { Carregando } from '@/design/feedback/Carregando';
import { X } from '@/design/icons';
import { SetasDeOrdem } from '@/design/kit/BotaoDeSeta';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoRedondo } from '@/design/kit/BotaoRedondo';
import { Cartao } from '@/design/kit/Cartao';
import { LinhaDeEditor } from '@/design/kit/LinhaDeEditor';
import { usePassoDaFolha } from '@/design/kit/passos-da-folha';
import { Vazio } from '@/design/kit/Vazio';
import { useLugarDaLista } from '@/design/list/lugar-da-lista';
import { useCores } from '@/design/theme';
import { AvisoDoRascunho } from '@/features/services/editores/AvisoDoRascunho';
import { BotaoDaLinha } from '@/features/services/editores/BotaoDaLinha';
import {
  ALTURA_NA_FOLHA,
  BuscarNoRepertorio,
} from '@/features/services/editores/BuscarNoRepertorio';
import { EscolherVersao } from '@/features/services/editores/EscolherVersao';
import { devolver, type Removido } from '@/features/services/editores/removido';
import { resolverMusica } from '@/features/services/musicas-do-culto';
import { SeloDoTom } from '@/features/services/SeloDoTom';
import { useTextosDaLinha } from '@/features/services/textos-da-linha';

type AlterarMusicasProps = {
  /** What the editor begins with. It doesn't begin again when this changes: give it another `key`. */
  inicial: readonly MusicaDoCulto[];
  /** Missing while it is being read, and when it couldn't be. */
  repertorio?: Repertorio;
  carregandoRepertorio: boolean;
  /**
   * The repertoire is being read anew. Nobody chooses a key before that: the one that the phone remembers
   * as the version's own would be stored as none, and the band would read another one.
   */
  conferindoTons?: boolean;
  /** While a save runs. */
  ocupado: boolean;
  /** The last save failed: the list can be handed over again, changed or not. */
  salvarDeNovo?: boolean;
  /** Adds the save button, which hands over the list. */
  aoSalvar?: (musicas: MusicaDoCulto[]) => void;
  /** Gets the whole list after each change. */
  aoMudar?: (musicas: MusicaDoCulto[]) => void;
};

/** What stands in the list's place; an entry without a position is a new one. */
type Vista = 'busca' | { musicaId: string; indice?: number } | null;

/** The songs of a service, to put together on the phone; nothing is saved before the caller does. */
export function AlterarMusicas({
  inicial,
  repertorio,
  carregandoRepertorio,
  conferindoTons = false,
  ocupado,
  salvarDeNovo = false,
  aoSalvar,
  aoMudar,
}: AlterarMusicasProps) {
  const [lista, setLista] = useState<MusicaDoCulto[]>(() => [...inicial]);
  const [vista, setVista] = useState<Vista>(null);
  const [tirada, setTirada] = useState<Removido<MusicaDoCulto> | null>(null);
  useLugarDaLista(vista === null);
  // The sheet neither shrinks with its list nor grows for the search: the songs keep their places.
  const { height } = useWindowDimensions();

  const mudar = (nova: MusicaDoCulto[], removida: Removido<MusicaDoCulto> | null = null) => {
    setLista(nova);
    setTirada(removida);
    aoMudar?.(nova);
  };

  if (vista === 'busca') {
    return (
      <BuscarNoRepertorio
        repertorio={repertorio}
        carregando={carregandoRepertorio}
        jaNoCulto={new Set(lista.map(({ musicaId }) => musicaId))}
        aoEscolher={(musicaId) => setVista({ musicaId })}
        aoVoltar={() => setVista(null)}
      />
    );
  }

  if (vista) {
    const { musicaId, indice } = vista;
    const aoVoltar = () => setVista(indice === undefined ? 'busca' : null);
    if (conferindoTons) return <EsperaDosTons aoVoltar={aoVoltar} />;
    return (
      <EscolherVersao
        key={`${musicaId} ${indice}`}
        musicaId={musicaId}
        repertorio={repertorio}
        existente={indice === undefined ? undefined : lista[indice]}
        aoVoltar={aoVoltar}
        aoConfirmar={(escolhida) => {
          mudar(
            indice === undefined
              ? [...lista, escolhida]
              : lista.map((item, i) => (i === indice ? escolhida : item)),
          );
          setVista(null);
        }}
      />
    );
  }

  const igual = JSON.stringify(lista) === JSON.stringify(inicial);
  // Rows keep their identity while they move, and one song may stand here twice.
  const chaves = chavesUnicas(lista.map(({ musicaId }) => musicaId));
  return (
    <View style={[estilos.editor, aoSalvar && { minHeight: height * ALTURA_NA_FOLHA }]}>
      <BotaoLargo secundaria disabled={ocupado} onPress={() => setVista('busca')}>
        Adicionar música
      </BotaoLargo>
      {lista.length === 0 ? (
        <Vazio titulo="Nenhuma música neste culto">
          Toque em “Adicionar música” para escolher do repertório.
        </Vazio>
      ) : (
        <Cartao>
          {lista.map((item, indice) => (
            <MusicaNaLista
              key={chaves[indice]}
              item={item}
              indice={indice}
              total={lista.length}
              repertorio={repertorio}
              ocupado={ocupado}
              aoAbrir={() => setVista({ musicaId: item.musicaId, indice })}
              aoMover={(passo) => mudar(mover(lista, indice, passo))}
              aoTirar={() =>
                mudar(
                  lista.filter((_, i) => i !== indice),
                  { item, indice },
                )
              }
            />
          ))}
        </Cartao>
      )}
      {/* Above the list it would push another song under the finger than the next one. */}
      <View style={estilos.pe}>
        {tirada ? (
          <AvisoDoRascunho
            texto={`${resolverMusica(tirada.item, repertorio).musica?.titulo ?? 'A música'} saiu do culto.`}
            ocupado={ocupado}
            aoDesfazer={() => mudar(devolver(lista, tirada))}
          />
        ) : null}
        {aoSalvar ? (
          <BotaoLargo
            testID="salvar-musicas"
            ocupado={ocupado}
            disabled={igual && !salvarDeNovo}
            onPress={() => aoSalvar(lista)}
          >
            {ocupado ? 'Salvando…' : 'Salvar músicas'}
          </BotaoLargo>
        ) : null}
      </View>
    </View>
  );
}

function EsperaDosTons({ aoVoltar }: { aoVoltar: () => void }) {
  usePassoDaFolha(aoVoltar);
  return (
    <View style={estilos.editor}>
      <Carregando texto="Conferindo os tons do repertório…" />
      <BotaoLargo secundaria onPress={aoVoltar}>
        Voltar
      </BotaoLargo>
    </View>
  );
}

type MusicaNaListaProps = {
  item: MusicaDoCulto;
  indice: number;
  total: number;
  repertorio?: Repertorio;
  ocupado: boolean;
  aoAbrir: () => void;
  aoMover: (passo: -1 | 1) => void;
  aoTirar: () => void;
};

function MusicaNaLista({
  item,
  indice,
  total,
  repertorio,
  ocupado,
  aoAbrir,
  aoMover,
  aoTirar,
}: MusicaNaListaProps) {
  const { musica, versao, tom } = resolverMusica(item, repertorio);
  const textos = useTextosDaLinha();
  const { textoSecundario } = useCores();
  const nome = musica?.titulo ?? 'Música fora do repertório';
  const detalhe = [versao?.nome, item.observacao].filter(Boolean).join(' · ');
  return (
    <LinhaDeEditor
      primeira={indice === 0}
      fim={
        <>
          <SetasDeOrdem
            nome={nome}
            indice={indice}
            total={total}
            disabled={ocupado}
            aoMover={aoMover}
          />
          <BotaoRedondo rotulo={`Tirar ${nome} do culto`} disabled={ocupado} onPress={aoTirar}>
            <X size={18} color={textoSecundario} />
          </BotaoRedondo>
        </>
      }
    >
      <BotaoDaLinha
        rotulo={`${indice + 1}. ${nome}${tom ? `, tom ${tom}` : ''}. Trocar versão ou tom`}
        disabled={!musica || ocupado}
        onPress={aoAbrir}
      >
        <Text style={textos.numero}>{indice + 1}</Text>
        <View style={textos.coluna}>
          <Text numberOfLines={3} style={textos.titulo}>
            {nome}
          </Text>
          {detalhe ? (
            <Text numberOfLines={1} style={textos.detalhe}>
              {detalhe}
            </Text>
          ) : null}
        </View>
        <SeloDoTom tom={tom} />
      </BotaoDaLinha>
    </LinhaDeEditor>
  );
}

const estilos = StyleSheet.create({ editor: { gap: 14 }, pe: { gap: 14, marginTop: 'auto' } });
