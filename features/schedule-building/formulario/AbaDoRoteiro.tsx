/*
 * Edits the order of service and can add in one press the songs of the service that it doesn't
 * have yet. The list itself belongs to the parent, and each change goes out whole through aoMudar.
 * The only state here is the last adding of songs, kept with the list from before it so that it
 * can be undone. Each change passes through mudar, which keeps that step and the list together.
 */
import { useState } from 'react';
import type { Repertorio } from '@/core/data/repertoire';
import type { ItemDoRoteiro, MusicaDoCulto } from '@/core/data/services';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { AvisoDoRascunho } from '@/features/services/editores/AvisoDoRascunho';
import { EditorDeMomentos } from '@/features/services/editores/EditorDeMomentos';
import { descreverMusicas, resolverMusica } from '@/features/services/musicas-do-culto';
import { acrescentarMusicas, musicasForaDoRoteiro } from '@/features/services/roteiro';

type AbaDoRoteiroProps = {
  itens: readonly ItemDoRoteiro[];
  aoMudar: (itens: readonly ItemDoRoteiro[]) => void;
  musicas: readonly MusicaDoCulto[];
  /**
   * undefined while there is no repertoire to look songs up in; the button for adding them is then
   * hidden.
   */
  repertorio: Repertorio | undefined;
  horaInicio: string;
  /** While a save runs. */
  ocupado: boolean;
};

/** The order of service, moment by moment. */
export function AbaDoRoteiro({
  itens,
  aoMudar,
  musicas,
  repertorio,
  horaInicio,
  ocupado,
}: AbaDoRoteiroProps) {
  // The notice's text, and the list to go back to.
  const [passo, setPasso] = useState<{ texto: string; antes: readonly ItemDoRoteiro[] }>();
  const resolver = (musica: MusicaDoCulto) => resolverMusica(musica, repertorio);
  // Without their names and lengths, the songs' moments would stay so for good.
  const faltam = repertorio ? musicasForaDoRoteiro(musicas, itens) : [];

  // Called without a step it clears the last one. After an edit by hand the notice has to go,
  // because undoing would then throw that edit away too.
  const mudar = (novos: readonly ItemDoRoteiro[], novoPasso?: typeof passo) => {
    setPasso(novoPasso);
    aoMudar(novos);
  };
  // itens is still the old list at this point, so it serves as the way back.
  const porMusicas = () => {
    const { texto, itens: comMusicas } = acrescentarMusicas(itens, faltam, resolver);
    mudar(comMusicas, { texto, antes: itens });
  };
  // The editor calls mudar with the list alone, so its edits end the undo, as undoing itself does.
  // An empty start hour is passed on as undefined.
  return (
    <EditorDeMomentos
      itens={itens}
      aoMudar={(novos) => mudar(novos)}
      horaInicio={horaInicio || undefined}
      descreverMusica={descreverMusicas(musicas.map(resolver))}
      ocupado={ocupado}
      acoesExtras={
        faltam.length > 0 ? (
          <BotaoPequeno label="Pôr as músicas" disabled={ocupado} onPress={porMusicas} />
        ) : null
      }
      topo={
        passo ? (
          <AvisoDoRascunho
            texto={passo.texto}
            ocupado={ocupado}
            aoDesfazer={() => mudar(passo.antes)}
          />
        ) : null
      }
    />
  );
}
