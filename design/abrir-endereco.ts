import { useState } from 'react';
import { abrirEndereco } from '@/platform/open-url';

/** Opens addresses outside the app, and knows whether the last one could not be opened. */
export function useAbrirEndereco() {
  const [falhou, setFalhou] = useState(false);
  return {
    falhou,
    esquecerFalha: () => setFalhou(false),
    /** Whether it could. */
    abrir: async (endereco: string) => {
      setFalhou(false);
      const abriu = await abrirEndereco(endereco);
      setFalhou(!abriu);
      return abriu;
    },
  };
}
