import type { ApiClient } from '@/core/api/client';
import { isAmbiguousWriteError } from '@/core/api/errors';
import type { FilhoDaFamilia } from '@/core/data/familia';
import { mensagemDoErro } from '@/design/feedback/acao';
import { escolherFotoNativa, fotoComoTexto } from '@/design/photo';
import { fotoGravada, gravarFotoFilho } from '@/features/home/perfil/familia';
import type { OrigemDaFoto, PickedPicture } from '@/platform/image-picker';

/** Where to take it from, or the picture itself. */
export type NovaFoto = OrigemDaFoto | PickedPicture | 'remover';

const FALHOU = 'Não foi possível atualizar a foto.';

const escolher = (nova: OrigemDaFoto | PickedPicture) =>
  typeof nova === 'string' ? escolherFotoNativa(nova) : Promise.resolve(nova);

export type FimDaTroca = {
  texto: string;
  falhou: boolean;
  /** Where the reply was lost: what to say instead, once the child's record shows that it has arrived. */
  seChegou?: (agora: FilhoDaFamilia) => string | false;
};

/**
 * What to tell the member in the end; nothing when the member went back without a photo, or when
 * nobody waits for it any more (`vale`).
 */
export async function mudarFotoDoFilho(
  api: ApiClient,
  filho: FilhoDaFamilia,
  nova: NovaFoto,
  vale: () => boolean,
): Promise<FimDaTroca | undefined> {
  let foto: string | null = null;
  if (nova !== 'remover') {
    try {
      const escolhida = await escolher(nova);
      if (!escolhida) return undefined;
      foto = await fotoComoTexto(escolhida);
    } catch (erro) {
      // Of the picker's and the check's own making, so fit to show.
      return { texto: (erro instanceof Error && erro.message) || FALHOU, falhou: true };
    }
  }
  if (!vale()) return undefined;
  const feito = foto ? 'Foto atualizada.' : 'Foto removida.';
  try {
    await gravarFotoFilho(api, filho, foto);
  } catch (erro) {
    return {
      texto: mensagemDoErro(erro, FALHOU),
      falhou: true,
      seChegou: (agora) => isAmbiguousWriteError(erro) && fotoGravada(filho, foto, agora) && feito,
    };
  }
  return { texto: feito, falhou: false };
}
