import { useState } from 'react';
import type { ApiClient } from '@/core/api/client';
import { useEnvioDeImagem } from '@/design/form/envio-de-imagem';
import { linkDoComprovante } from '@/features/finance/dados/comprovantes';
import type { OrigemDaFoto } from '@/platform/image-picker';
import { abrirEndereco } from '@/platform/open-url';

/** A bill is sent as it was photographed: whole. */
export const FOTO_DO_COMPROVANTE = { finalidade: 'comprovante', editar: false } as const;

/** The receipt of a form: call it in the component that is made anew at each opening of the sheet. */
export function useComprovante(api: ApiClient) {
  const [caminho, setCaminho] = useState('');
  const { enviando, erro, escolher } = useEnvioDeImagem(api, FOTO_DO_COMPROVANTE);
  return {
    /** Where it is stored; empty without one. */
    caminho,
    /** Then the form's button waits. */
    enviando,
    erro,
    escolher: (origem: OrigemDaFoto) => escolher(origem, setCaminho),
    tirar: () => setCaminho(''),
  };
}

/** Shows a stored receipt outside the app. */
export async function abrirComprovante(
  api: ApiClient,
  ministerioId: string,
  caminho: string,
): Promise<void> {
  const link = await linkDoComprovante(api, ministerioId, caminho);
  if (!(await abrirEndereco(link))) throw new Error('Nothing on this phone opens the receipt.');
}
