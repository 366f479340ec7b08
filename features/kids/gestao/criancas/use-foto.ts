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

/** The photo in a form, which is sent with the rest of the record. */
export function useFoto(inicial: string | undefined, aoMudar: () => void) {
  const [foto, setFoto] = useState(inicial);
  const [erro, setErro] = useState<string>();
  const [escolhendo, setEscolhendo] = useState(false);
  const por = (nova: string | undefined) => {
    aoMudar();
    setFoto(nova);
  };
  return {
    foto,
    erro,
    escolhendo,
    tirar: () => {
      setErro(undefined);
      por(undefined);
    },
    trocar: async (origem: OrigemDaFoto) => {
      if (escolhendo) return;
      setErro(undefined);
      setEscolhendo(true);
      const { foto: nova, erro: falha } = await escolher(origem);
      setEscolhendo(false);
      setErro(falha);
      if (nova) por(nova);
    },
  };
}
