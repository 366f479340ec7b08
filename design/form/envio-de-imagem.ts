import { useEffect, useRef, useState } from 'react';
import type { ApiClient } from '@/core/api/client';
import { escolherEEnviarImagem } from '@/design/photo';
import type { OrigemDaFoto, PickOptions } from '@/platform/image-picker';

const NAO_ENVIADA = 'Não foi possível enviar a foto. Tente de novo.';

const textoDaFalha = (erro: unknown) =>
  erro instanceof Error && erro.message && !/^HTTP \d/.test(erro.message)
    ? erro.message
    : NAO_ENVIADA;

/**
 * Picks a picture and sends it: its stored path, the words for a failure, or neither when the member goes
 * back without one. For a form take `useEnvioDeImagem`. Never rejects.
 */
export async function enviarImagem(
  api: Pick<ApiClient, 'post'>,
  origem: OrigemDaFoto,
  opcoes: Partial<PickOptions> & { finalidade?: string },
) {
  try {
    return { caminho: await escolherEEnviarImagem(api, origem, opcoes) };
  } catch (erro) {
    return { erro: textoDaFalha(erro) };
  }
}

/**
 * Picks a picture and sends it to the church. It belongs to the form that asked for it: keep it inside
 * the form that is made anew at each opening of its sheet, and what arrives after that has closed
 * doesn't land in the next one.
 */
export function useEnvioDeImagem(
  api: Pick<ApiClient, 'post'> | undefined,
  opcoes: Partial<PickOptions> & { finalidade?: string } = {},
) {
  const [enviando, setEnviando] = useState(false);
  const [erro, setErro] = useState<string>();
  const aberto = useRef(true);
  useEffect(() => {
    aberto.current = true;
    return () => {
      aberto.current = false;
    };
  }, []);

  return {
    enviando,
    erro,
    /** `aoChegar` gets the stored path; it isn't called when the member goes back without a picture. */
    escolher: async (origem: OrigemDaFoto, aoChegar: (caminho: string) => void) => {
      if (!api || enviando) return;
      setErro(undefined);
      setEnviando(true);
      const { caminho, erro: falha } = await enviarImagem(api, origem, opcoes);
      if (!aberto.current) return;
      setEnviando(false);
      setErro(falha);
      if (caminho) aoChegar(caminho);
    },
  };
}
