/*
 * Holds the draft of a service's order and adds to the moment editor what concerns the draft as a
 * whole: applying a template, adding missing songs, clearing, undoing one step and saving. The
 * list lives in itens; EditorDeMomentos shows it and hands back a whole new list through trocar.
 * The sweeping changes go through dar, which keeps the earlier list so that a notice can bring it
 * back. The caller gets the draft when the save button is pressed.
 */
import { useState } from 'react';
import type { ItemDoRoteiro, ModeloDeRoteiro, MusicaDoCulto } from '@/core/data/services';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { AvisoDoRascunho } from '@/features/services/editores/AvisoDoRascunho';
import { EditorDeMomentos } from '@/features/services/editores/EditorDeMomentos';
import { EscolherModelo } from '@/features/services/editores/EscolherModelo';
import type { DescreverMusica, MusicaResolvida } from '@/features/services/musicas-do-culto';
import { acrescentarMusicas, copiarItens, musicasForaDoRoteiro } from '@/features/services/roteiro';

type EditarRoteiroProps = {
  ministerioId: string;
  /** What the editor begins with: the saved order, or the one that the songs suggest. */
  inicial: readonly ItemDoRoteiro[];
  jaSalvo: boolean;
  musicasDoCulto: readonly MusicaDoCulto[];
  buscar: (musica: MusicaDoCulto) => MusicaResolvida | undefined;
  horaInicio?: string;
  descreverMusica: DescreverMusica;
  /** While a save runs. */
  ocupado: boolean;
  /** The last save failed: the order can be handed over again, changed or not. */
  salvarDeNovo: boolean;
  aoMudar: () => void;
  aoSalvar: (itens: ItemDoRoteiro[]) => void;
};

/** The order of one service, to put together on the phone; nothing is saved before the caller does. */
export function EditarRoteiro({
  ministerioId,
  inicial,
  jaSalvo,
  musicasDoCulto,
  buscar,
  horaInicio,
  descreverMusica,
  ocupado,
  salvarDeNovo,
  aoMudar,
  aoSalvar,
}: EditarRoteiroProps) {
  // A suggestion's ids are the same each time, and moments that are kept need their own.
  const [itens, setItens] = useState(() => (jaSalvo ? [...inicial] : copiarItens(inicial)));
  // One step of undo: the notice's text and the list before it. A further change replaces or
  // clears it, so there is no going back two steps.
  const [passo, setPasso] = useState<{ texto: string; antes: ItemDoRoteiro[] } | null>(null);
  const [escolhendo, setEscolhendo] = useState(false);

  // Every change to the draft passes here. Called with the list alone, as the moment editor and
  // the undo do, it drops the notice, because putting back antes later would also wipe out the
  // newer change.
  const trocar = (novos: ItemDoRoteiro[], daqui: typeof passo = null) => {
    aoMudar();
    setPasso(daqui);
    setItens(novos);
  };
  const dar = (texto: string, novos: ItemDoRoteiro[]) => trocar(novos, { texto, antes: itens });
  // While the choice of template is open the moment editor is unmounted, but the draft stays here,
  // so going back loses no moment.
  const aplicar = ({ nome, itens: momentos }: ModeloDeRoteiro) => {
    dar(`Modelo ${nome} aplicado.`, copiarItens(momentos));
    setEscolhendo(false);
  };
  if (escolhendo) {
    return (
      <EscolherModelo
        ministerioId={ministerioId}
        aoEscolher={aplicar}
        aoVoltar={() => setEscolhendo(false)}
      />
    );
  }

  const faltam = musicasForaDoRoteiro(musicasDoCulto, itens);
  const porMusicas = () => {
    const { texto, itens: comMusicas } = acrescentarMusicas(itens, faltam, buscar);
    dar(texto, comMusicas);
  };
  // A saved order is compared as text: moving a moment down and up again leaves nothing to save,
  // while emptying the list does count. An order not saved yet needs just one moment, even an
  // untouched suggestion.
  const mudou = jaSalvo ? JSON.stringify(itens) !== JSON.stringify(inicial) : itens.length > 0;
  return (
    <EditorDeMomentos
      itens={itens}
      aoMudar={trocar}
      horaInicio={horaInicio}
      descreverMusica={descreverMusica}
      ocupado={ocupado}
      acoesExtras={
        <>
          <BotaoPequeno
            label="Aplicar modelo"
            disabled={ocupado}
            onPress={() => setEscolhendo(true)}
          />
          {faltam.length > 0 ? (
            <BotaoPequeno label="Pôr as músicas" disabled={ocupado} onPress={porMusicas} />
          ) : null}
          {itens.length > 0 ? (
            <BotaoPequeno
              label="Limpar"
              disabled={ocupado}
              onPress={() => dar('Roteiro limpo.', [])}
            />
          ) : null}
        </>
      }
      topo={
        passo ? (
          <AvisoDoRascunho
            texto={passo.texto}
            ocupado={ocupado}
            aoDesfazer={() => trocar(passo.antes)}
          />
        ) : null
      }
      rodape={
        <BotaoLargo
          disabled={!mudou && !salvarDeNovo}
          ocupado={ocupado}
          testID="salvar-roteiro"
          onPress={() => aoSalvar(itens)}
        >
          {ocupado ? 'Salvando…' : 'Salvar roteiro'}
        </BotaoLargo>
      }
    />
  );
}
