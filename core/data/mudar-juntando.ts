import { type Escrita, gravarConferindo } from '@/core/data/escrita';
import { juntarCampos, mesmo } from '@/core/domain/juntar-mudancas';

type Registro<Campos> = {
  /** The fields as the church has them now; nothing once the record has gone. */
  ler: () => Promise<Campos | undefined>;
  gravar: (campos: Campos) => Promise<unknown>;
};

/**
 * For a record that goes out whole: saves what was changed since `antes`, over the record as it stands
 * now, so that another leader's changes stay. Gives the undo, which does likewise. The texts must be as
 * the church keeps them, without blanks around.
 */
export function escritaJuntando<Campos extends object>(
  { ler, gravar }: Registro<Campos>,
  antes: Campos,
  minha: Campos,
): Escrita<() => Promise<void>> {
  const levar = async (de: Campos, para: Campos) => {
    const deles = (await ler()) ?? de;
    const juntos = juntarCampos({ antes: de, deles, minha: para });
    await gravarConferindo(
      () => gravar(juntos),
      async () => mesmo(await ler(), juntos),
    );
  };
  const desfazer = () => levar(minha, antes);
  return {
    gravar: async () => {
      await levar(antes, minha);
      return desfazer;
    },
    procurar: async () => {
      const deles = await ler();
      const consta = deles && mesmo(deles, juntarCampos({ antes, deles, minha }));
      return consta ? desfazer : undefined;
    },
    encerrar: () => {},
  };
}

/** `escritaJuntando` for whoever doesn't look for it later. */
export const mudarJuntando = <Campos extends object>(
  registro: Registro<Campos>,
  antes: Campos,
  minha: Campos,
): Promise<() => Promise<void>> => escritaJuntando(registro, antes, minha).gravar();
