import type { Musica, Versao } from '@/core/data/repertoire';
import type { MusicaDoCulto } from '@/core/data/services';
import { mesmoTom } from '@/core/domain/musical-keys';
import { acharVersao } from '@/features/repertoire/musicas';

/** How a song will be played at a service, while that is being chosen. */
export type Escolha = { versao: Versao; tom?: string; observacao: string };

const eODaVersao = (tom: string, versao: Versao) => tom === versao.tom || mesmoTom(tom, versao.tom);

/** Nothing for a song without any version. */
export function comecarEscolha(musica?: Musica, existente?: MusicaDoCulto): Escolha | undefined {
  const versao = acharVersao(musica, existente?.versaoId);
  return (
    versao && {
      versao,
      tom: existente?.tom || versao.tom,
      observacao: existente?.observacao ?? '',
    }
  );
}

/** The key goes along with the version until somebody has chosen another one. */
export const trocarVersao = (escolha: Escolha, versao: Versao): Escolha => ({
  ...escolha,
  versao,
  tom: !escolha.tom || eODaVersao(escolha.tom, escolha.versao) ? versao.tom : escolha.tom,
});

/** Without a key of its own the service follows the version's, also when that changes later. */
export const concluirEscolha = (
  musicaId: string,
  { versao, tom, observacao }: Escolha,
): MusicaDoCulto => ({
  musicaId,
  versaoId: versao.id,
  tom: tom && !eODaVersao(tom, versao) ? tom : undefined,
  observacao: observacao.trim() || undefined,
});
