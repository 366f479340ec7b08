import { useState } from 'react';
import { escolherFotoNativa, fotoComoTexto } from '@/design/photo';
import type { OrigemDaFoto } from '@/platform/image-picker';

/** The photo as the child's record keeps it; nothing when the member goes back without one. */
export async function escolherFotoDaCrianca(origem: OrigemDaFoto): Promise<string | undefined> {
  const foto = await escolherFotoNativa(origem);
  return foto ? fotoComoTexto(foto) : undefined;
}

type Escolhida = { foto?: string; erro?: string };

/** The picker's and the check's own words are fit to show. */
const escolher = (origem: OrigemDaFoto): Promise<Escolhida> =>
  escolherFotoDaCrianca(origem).then(
    (foto) => ({ foto }),
    (erro) => ({ erro: (erro instanceof Error && erro.message) || 'Tente outra foto.' }),
  );

/** Picks the photo of a form, which is sent with the rest of the record. Empty for none. */
export function useFoto(aoMudar: (foto: string) => void) {
  const [erro, setErro] = useState<string>();
  const [escolhendo, setEscolhendo] = useState(false);
  return {
    erro,
    escolhendo,
    tirar: () => {
      setErro(undefined);
      aoMudar('');
    },
    trocar: async (origem: OrigemDaFoto) => {
      if (escolhendo) return;
      setErro(undefined);
      setEscolhendo(true);
      const { foto, erro: falha } = await escolher(origem);
      setEscolhendo(false);
      setErro(falha);
      if (foto) aoMudar(foto);
    },
  };
}
