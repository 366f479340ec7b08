/*
 * Shows one folder of a ministry, or the form for a new one, inside a screen that can be pulled to
 * refresh. The folder is looked up by id in the repertoire reading, so a changed reading changes
 * what is shown. Local state keeps a folder that was just deleted, and the address is rewritten
 * when a folder is created or comes back under a new id.
 */
import { useNavigation } from 'expo-router';
import { useState } from 'react';
import type { Pasta } from '@/core/data/repertoire';
import { rotaDoMinisterio } from '@/core/rotas';
import { Lida } from '@/design/feedback/Lida';
import { LinkDeVoltar } from '@/design/kit/LinkDeVoltar';
import { Vazio } from '@/design/kit/Vazio';
import { usePuxarParaAtualizar } from '@/design/puxar-para-atualizar';
import { Screen } from '@/design/screen';
import { temDireito } from '@/features/management/direito';
import { useGestao } from '@/features/management/gestao';
import { useRepertorio } from '@/features/repertoire/leituras';
import { ConteudoDaPasta } from '@/features/repertoire/pastas/ConteudoDaPasta';
import { NovaPasta } from '@/features/repertoire/pastas/NovaPasta';

type PastaScreenProps = {
  ministerioId: string;
  pastaId?: string;
  /** Asks for a new folder. */
  nova: boolean;
};

export function PastaScreen({ ministerioId, pastaId, nova }: PastaScreenProps) {
  const { gestao } = useGestao(ministerioId);
  // Null for those without the right to manage. The same value decides whether the creation form
  // appears and is passed to the folder's content.
  const deQuemCuida = temDireito(gestao) ? gestao : null;
  const leitura = useRepertorio(ministerioId, { aoAbrir: deQuemCuida !== null });
  const [apagada, setApagada] = useState<Pasta | null>(null);
  const refreshControl = usePuxarParaAtualizar(async () => leitura?.refetch());

  const achada = leitura?.data?.pastas.find(({ id }) => id === pastaId);
  // The reading goes first. Once a deleted folder has left it, the kept copy stays on screen with
  // `apagada` set, so the view isn't replaced by "Pasta não encontrada" and the deletion can still
  // be undone there.
  const pasta = achada ?? apagada;
  const navegacao = useNavigation<{ setParams: (parametros: object) => void }>();
  /**
   * The address follows the folder, so that the screen opens at it again. Its own address: the answer may
   * come when another screen stands in front.
   */
  const irPara = (id: string) => navegacao.setParams({ pasta: id, nova: undefined });

  return (
    <Screen refreshControl={refreshControl}>
      <LinkDeVoltar
        rotulo="Repertório"
        destino={rotaDoMinisterio(ministerioId, { aba: 'repertorio' })}
      />
      <Lida leitura={leitura}>
        {({ musicas }) =>
          nova && !pastaId ? (
            deQuemCuida ? (
              <NovaPasta gestao={deQuemCuida} aoCriar={irPara} />
            ) : (
              <Vazio titulo="Só a liderança cria pastas" />
            )
          ) : pasta ? (
            <ConteudoDaPasta
              key={pasta.id}
              ministerioId={ministerioId}
              pasta={pasta}
              musicas={musicas}
              gestao={deQuemCuida}
              apagada={!achada}
              aoApagar={setApagada}
              aoRefazer={(id) => {
                // The old copy is dropped before the address changes. If it stayed, it would show
                // again whenever the new id isn't found in the reading.
                setApagada(null);
                irPara(id);
              }}
            />
          ) : (
            <Vazio titulo="Pasta não encontrada">Ela pode ter sido apagada.</Vazio>
          )
        }
      </Lida>
    </Screen>
  );
}
