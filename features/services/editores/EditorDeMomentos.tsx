/*
 * Lets moments be added, edited, moved, removed and put back, without owning the list. It shows
 * either the form for one moment or the list with its times, depending on aberto. Each change
 * builds a new list from itens and goes through mudar to the caller, whose next itens brings the
 * result on screen. Local state covers just the open moment and the last one removed.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { ItemDoRoteiro } from '@/core/data/services';
import { mover } from '@/core/domain/mover';
import { SetasDeOrdem } from '@/design/kit/BotaoDeSeta';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Cartao } from '@/design/kit/Cartao';
import { LinhaDeEditor } from '@/design/kit/LinhaDeEditor';
import { Vazio } from '@/design/kit/Vazio';
import { useLugarDaLista } from '@/design/list/lugar-da-lista';
import { useTextos } from '@/design/textos';
import { vezDe } from '@/features/repertoire/musica/lugar-no-culto';

import { AvisoDoRascunho } from '@/features/services/editores/AvisoDoRascunho';
import { BotaoDaLinha } from '@/features/services/editores/BotaoDaLinha';
import { FormularioDoMomento } from '@/features/services/editores/FormularioDoMomento';
import { devolver, type Removido } from '@/features/services/editores/removido';
import { duracaoDoMomento, duracaoEmMinutos } from '@/features/services/horario';
import type { DescreverMusica } from '@/features/services/musicas-do-culto';
import { calcularRoteiro, type MomentoCalculado } from '@/features/services/roteiro';
import { useTextosDaLinha } from '@/features/services/textos-da-linha';

type EditorDeMomentosProps = {
  itens: readonly ItemDoRoteiro[];
  /** Gets the whole new list after each change. The editor keeps none of its own. */
  aoMudar: (itens: ItemDoRoteiro[]) => void;
  /** When the service begins; without it the moments show no times. */
  horaInicio?: string;
  /** What to say of the song that a moment stands for. */
  descreverMusica?: DescreverMusica;
  /** While a save runs. */
  ocupado: boolean;
  /** Buttons beside "Novo momento". */
  acoesExtras?: ReactNode;
  /** Stands above the moments. */
  topo?: ReactNode;
  /** Stands below them. */
  rodape?: ReactNode;
  /** In a sheet whose own button stands in its foot: that of an open moment takes its place. */
  emFolha?: boolean;
};

/** An order of service to put together, moment by moment. */
export function EditorDeMomentos({
  itens,
  aoMudar,
  horaInicio,
  descreverMusica,
  ocupado,
  acoesExtras,
  topo,
  rodape,
  emFolha = false,
}: EditorDeMomentosProps) {
  // The open moment is kept by id, not as an object, so that it is found again when the caller
  // hands in a list with fresh objects.
  const [aberto, setAberto] = useState<'novo' | { id: string } | null>(null);
  // The last moment removed, with its old place. It stays until the next change made here or until
  // a moment of the list is opened; opening the form for a new one leaves it, so coming back
  // without saving still offers the undo.
  const [tirado, setTirado] = useState<Removido<ItemDoRoteiro> | null>(null);
  const { textoSecundario } = useTextos();

  // When the id is gone from itens this is undefined, and the setAberto below makes React render
  // again at once with the form closed. Setting state while rendering can't loop here, because the
  // condition no longer holds the second time.
  const emMudanca =
    aberto && aberto !== 'novo' ? itens.find(({ id }) => id === aberto.id) : undefined;
  // Whoever keeps the list may have replaced it meanwhile.
  if (aberto && aberto !== 'novo' && !emMudanca) setAberto(null);
  const noFormulario = aberto === 'novo' || emMudanca !== undefined;
  useLugarDaLista(!noFormulario, tirado !== null);

  // Clears the undo unless a removal passes one in, and closes the form. Edits of the list made
  // here must go through it, or an old notice could put a moment back at a place that no longer
  // fits.
  const mudar = (novos: ItemDoRoteiro[], removido: Removido<ItemDoRoteiro> | null = null) => {
    setTirado(removido);
    setAberto(null);
    aoMudar(novos);
  };

  // An edited moment takes the place of the object it came from; a new one goes to the end.
  // Removing notes the index before the filter: taking Palavra out of Abertura, Palavra, Avisos
  // leaves two moments and indice 1, the place that devolver gets for the undo.
  if (noFormulario) {
    return (
      <FormularioDoMomento
        item={emMudanca}
        noRodape={emFolha}
        aoVoltar={() => setAberto(null)}
        aoSalvar={(momento) =>
          mudar(
            emMudanca
              ? itens.map((item) => (item === emMudanca ? momento : item))
              : [...itens, momento],
          )
        }
        aoTirar={
          emMudanca &&
          (() =>
            mudar(
              itens.filter((item) => item !== emMudanca),
              { item: emMudanca, indice: itens.indexOf(emMudanca) },
            ))
        }
      />
    );
  }

  // Worked out from itens whenever the list is drawn, not stored, so the times follow each move.
  // Without an end time, the line under the card gives the total alone.
  const { momentos, termino, totalSegundos } = calcularRoteiro(itens, horaInicio);
  const total = duracaoEmMinutos(totalSegundos);
  // It may have come back with a list that took this one's place.
  const faltando = tirado && itens.every(({ id }) => id !== tirado.item.id) ? tirado : null;

  return (
    <View style={estilos.editor}>
      <View style={estilos.acoes}>
        <BotaoPequeno
          destaque
          label="Novo momento"
          disabled={ocupado}
          onPress={() => setAberto('novo')}
        />
        {acoesExtras}
      </View>
      {topo}
      {faltando ? (
        <AvisoDoRascunho
          texto={`${faltando.item.titulo} saiu do roteiro.`}
          ocupado={ocupado}
          aoDesfazer={() => mudar(devolver(itens, faltando))}
        />
      ) : null}
      {itens.length === 0 ? (
        <Vazio titulo="Nenhum momento ainda">
          Comece pela oração de abertura, as músicas, a palavra e os avisos.
        </Vazio>
      ) : (
        <>
          <Cartao>
            {momentos.map((momento, indice) => (
              <LinhaDeEditor
                key={momento.item.id}
                primeira={indice === 0}
                fim={
                  <SetasDeOrdem
                    nome={momento.item.titulo}
                    indice={indice}
                    total={itens.length}
                    disabled={ocupado}
                    aoMover={(passo) => mudar(mover(itens, indice, passo))}
                  />
                }
              >
                <Momento
                  momento={momento}
                  ocupado={ocupado}
                  musica={
                    momento.item.musicaId &&
                    descreverMusica?.(momento.item.musicaId, vezDe(itens, indice))
                  }
                  aoAbrir={() => {
                    setTirado(null);
                    setAberto({ id: momento.item.id });
                  }}
                />
              </LinhaDeEditor>
            ))}
          </Cartao>
          <Text style={textoSecundario}>
            {termino ? `Termina às ${termino} · ${total}` : `Duração total: ${total}`}
          </Text>
        </>
      )}
      {rodape}
    </View>
  );
}

type MomentoProps = {
  momento: MomentoCalculado;
  musica?: string;
  ocupado: boolean;
  aoAbrir: () => void;
};

function Momento({ momento, musica, ocupado, aoAbrir }: MomentoProps) {
  const { item, inicio, duracao, estimada } = momento;
  const textos = useTextosDaLinha();
  // Missing parts drop out together with their separator: a responsavel of Coral, no song and an
  // estimated length give "Coral · sem duração". An estimate is named as such instead of passing
  // for a length that someone entered. The row's label for screen readers reuses this text.
  const detalhe = [item.responsavel, musica, estimada ? 'sem duração' : duracaoDoMomento(duracao)]
    .filter(Boolean)
    .join(' · ');
  return (
    <BotaoDaLinha
      rotulo={`${inicio ? `${inicio}, ` : ''}${item.titulo}. ${detalhe}. Editar`}
      disabled={ocupado}
      onPress={aoAbrir}
    >
      {inicio ? <Text style={textos.numero}>{inicio}</Text> : null}
      <View style={textos.coluna}>
        <Text numberOfLines={2} style={textos.titulo}>
          {item.titulo}
        </Text>
        <Text numberOfLines={2} style={textos.detalhe}>
          {detalhe}
        </Text>
      </View>
    </BotaoDaLinha>
  );
}

const estilos = StyleSheet.create({
  editor: { gap: 14 },
  acoes: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
