/*
 * Shows one song of the repertoire, and when it was opened from a service, a bar that leads
 * through that service's songs. Two readings feed it, the repertoire for the song and the service
 * for its place in the order. Moving along the bar only changes the route's parameters, so the
 * same screen instance goes on to the next song. That is why what is kept in state has to be
 * checked against the current `musicaId`.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import type { Musica } from '@/core/data/repertoire';
import type { MusicaDoCulto } from '@/core/data/services';
import { rotaDoCulto, rotaDoMinisterio } from '@/core/rotas';
import { Lida } from '@/design/feedback/Lida';
import { LinkDeVoltar } from '@/design/kit/LinkDeVoltar';
import { Vazio } from '@/design/kit/Vazio';
import { usePuxarParaAtualizar } from '@/design/puxar-para-atualizar';
import { Screen } from '@/design/screen';
import { useCultoDaEscala, useRepertorio } from '@/features/repertoire/leituras';
import { BarraDoCulto } from '@/features/repertoire/musica/BarraDoCulto';
import { FichaDaMusica } from '@/features/repertoire/musica/FichaDaMusica';
import { lugarNoCulto, vezDe } from '@/features/repertoire/musica/lugar-no-culto';

type MusicaScreenProps = {
  ministerioId: string;
  musicaId: string;
  versaoId?: string;
  /** The service from which the song was opened; its songs then follow one another. */
  escalaId?: string;
  /** Which time it is sung at the service, from 1 on. */
  vez?: number;
};

export function MusicaScreen({
  ministerioId,
  musicaId,
  versaoId,
  escalaId,
  vez,
}: MusicaScreenProps) {
  // The reading may be missing altogether, hence the optional chaining wherever it is used.
  const leitura = useRepertorio(ministerioId);
  const culto = useCultoDaEscala(ministerioId, escalaId);
  /** Sent to the trash from here. */
  const [excluida, setExcluida] = useState<Musica>();
  // Pulling down reads both again and waits for both. A reading that isn't there counts as
  // finished, since Promise.all accepts a plain undefined.
  const refreshControl = usePuxarParaAtualizar(() =>
    Promise.all([leitura?.refetch(), culto?.refetch()]),
  );

  // Empty until the service has been read, or when there is none. No place is found then, and the
  // bar stays away.
  const musicasDoCulto = culto?.data?.musicas ?? [];
  const noCulto = lugarNoCulto(musicasDoCulto, { musicaId, versaoId, vez });
  const achada = leitura?.data?.musicas.find(({ id }) => id === musicaId);
  // The ids are compared because the screen may have moved on to another song since the deletion.
  // Once the song is found in the repertoire again, the found one wins over the kept copy.
  const naLixeira = !achada && excluida?.id === musicaId;
  const musica = naLixeira ? excluida : achada;
  // Replaces parameters instead of pushing a route, so going back doesn't step through each song.
  // An empty version becomes undefined, or the previous song's version would remain. `vez` is
  // counted anew: in a list A, B, A, index 2 gives "2".
  const irPara = (indice: number, item: MusicaDoCulto) =>
    router.setParams({
      musica: item.musicaId,
      versao: item.versaoId || undefined,
      vez: String(vezDe(musicasDoCulto, indice)),
    });

  return (
    <Screen refreshControl={refreshControl}>
      <LinkDeVoltar
        rotulo={escalaId ? 'Culto' : 'Repertório'}
        destino={
          escalaId
            ? rotaDoCulto(ministerioId, escalaId)
            : rotaDoMinisterio(ministerioId, { aba: 'repertorio' })
        }
      />
      {/* Also over a song that is gone: the ones after it are still to be sung. */}
      {noCulto && leitura?.data && !naLixeira ? (
        <BarraDoCulto musicas={musicasDoCulto} indice={noCulto.indice} aoIr={irPara} />
      ) : null}
      {musica ? (
        <FichaDaMusica
          // Each song begins with the version that was asked for, and with nothing open.
          key={`${musicaId} ${versaoId} ${vez}`}
          ministerioId={ministerioId}
          musica={musica}
          versaoId={versaoId}
          escalaId={escalaId}
          noCulto={noCulto?.item}
          excluida={naLixeira}
          aoExcluir={setExcluida}
        />
      ) : (
        <Lida leitura={leitura} falha="Não foi possível carregar a música. Verifique a conexão.">
          {() => (
            <Vazio titulo="Música não encontrada">
              Ela pode ter ido para a lixeira. Volte e abra o repertório de novo.
            </Vazio>
          )}
        </Lida>
      )}
    </Screen>
  );
}
