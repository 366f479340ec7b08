import { sleep } from '@/core/api/client';
import { isPassing } from '@/core/api/errors';

const PRIMEIRA_ESPERA_MS = 3000;
const MAIOR_ESPERA_MS = 30_000;

/** What is still to be found out about the last write; whatever comes after it ends the search. */
export function criarDuvida() {
  let ultima = 0;
  return {
    largar: () => {
      ultima += 1;
    },
    /**
     * Asks until the church can answer, also a minute after the line went. `procurar` gives false where
     * what it looks for isn't there, and so does this where something else has come after it.
     */
    async tirar<T>(procurar: () => Promise<T | false>): Promise<T | false> {
      ultima += 1;
      const esta = ultima;
      let espera = PRIMEIRA_ESPERA_MS;
      while (ultima === esta) {
        await sleep(espera);
        espera = Math.min(2 * espera, MAIOR_ESPERA_MS);
        if (ultima !== esta) break;
        const resposta = await procurar().catch((erro) => (isPassing(erro) ? undefined : false));
        if (resposta !== undefined) return ultima === esta && resposta;
      }
      return false;
    },
  };
}
