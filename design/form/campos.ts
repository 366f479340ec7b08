import { useEffect, useEffectEvent, useState } from 'react';
import type { View } from 'react-native';
import { useMostrar } from '@/design/list/a-vista';

export type Erros<V> = { readonly [K in keyof V]?: string | null };

/** A typed field takes the cursor; any other control, or the `View` around it, is brought into view. */
type Controle = View & { focus?: () => void };

export type Conferido = {
  ref: (controle: Controle | null) => void;
  erro: string | undefined;
};

type ErrosDoFormulario<V> = {
  readonly erros: Erros<V>;
  /** For the `ref` of the field, or of the `View` around a control that isn't typed into. */
  readonly lugar: (campo: keyof V) => (controle: Controle | null) => void;
  /** For a typed field whose value is kept elsewhere: `<CampoDeTexto {...conferido('nome')} />`. */
  readonly conferido: (campo: keyof V) => Conferido;
  /** When a field changes, what it complained of goes. */
  readonly esquecer: (campos: readonly (keyof V)[]) => void;
  /**
   * Shows these errors, named in the order in which the fields stand on the screen, and puts the cursor
   * into the first wrong one. Whether there is none.
   */
  readonly conferir: (erros: Erros<V>) => boolean;
};

/** Above a field stands its label, and below it what is wrong, in two lines perhaps. */
const COM_ROTULO_E_ERRO = { antes: 28, depois: 44 };

/** What is wrong with a form whose values are kept elsewhere; else take `useCampos`. */
export function useErros<V extends object>(): ErrosDoFormulario<V> {
  const [erros, setErros] = useState<Erros<V>>({});
  const [controles] = useState(() => new Map<keyof V, Controle>());
  // An object of its own each time: the second press on the button leads there again.
  const [errado, setErrado] = useState<{ campo: keyof V }>();
  const mostrar = useMostrar();

  const levarA = useEffectEvent((campo: keyof V) => {
    const controle = controles.get(campo);
    controle?.focus?.();
    return mostrar(controle ?? null, COM_ROTULO_E_ERRO);
  });
  useEffect(() => (errado ? levarA(errado.campo) : undefined), [errado]);

  const lugar = (campo: keyof V) => (controle: Controle | null) => {
    if (controle) controles.set(campo, controle);
    else controles.delete(campo);
  };

  return {
    erros,
    lugar,
    conferido: (campo) => ({ ref: lugar(campo), erro: erros[campo] ?? undefined }),
    esquecer: (campos) =>
      setErros((antes) => {
        const restantes = { ...antes };
        for (const campo of campos) delete restantes[campo];
        return restantes;
      }),
    conferir: (novos) => {
      setErros(novos);
      const campo = (Object.keys(novos) as (keyof V)[]).find((nome) => novos[nome]);
      if (campo !== undefined) setErrado({ campo });
      return campo === undefined;
    },
  };
}

type DeTexto<V> = { [K in keyof V]-?: V[K] extends string ? K : never }[keyof V];

export type Campos<V> = Omit<ErrosDoFormulario<V>, 'esquecer'> & CamposLigados<V>;

/** All that the controls of a form need. */
export type CamposLigados<V> = {
  readonly valores: V;
  readonly mudar: (mudancas: Partial<V>) => void;
  /** All that a typed field needs: `<CampoDeTexto rotulo="Nome" {...campos.deTexto('nome')} />`. */
  readonly deTexto: (campo: DeTexto<V>) => Conferido & {
    value: string;
    onChangeText: (texto: string) => void;
  };
  /** The same for any other control: `<CampoDeDataOuHora rotulo="Hora" {...campos.em('hora')} />`. */
  readonly em: <K extends keyof V>(
    campo: K,
  ) => Conferido & {
    valor: V[K];
    aoMudar: (valor: V[K]) => void;
  };
};

/** For values that are kept elsewhere; else take `useCampos`. */
export const ligarCampos = <V extends object>(
  valores: V,
  mudar: (mudancas: Partial<V>) => void,
  conferido: (campo: keyof V) => Conferido,
): CamposLigados<V> => ({
  valores,
  mudar,
  deTexto: (campo) => ({
    ...conferido(campo),
    value: String(valores[campo]),
    onChangeText: (texto) => mudar({ [campo]: texto } as Partial<V>),
  }),
  em: (campo) => ({
    ...conferido(campo),
    valor: valores[campo],
    aoMudar: (valor) => mudar({ [campo]: valor } as unknown as Partial<V>),
  }),
});

/** The values of a form, and what is wrong with them. `aoMudar` hears of each change, as `largar` wants to. */
export function useCampos<V extends object>(
  iniciais: V | (() => V),
  aoMudar?: () => void,
): Campos<V> {
  const [valores, setValores] = useState(iniciais);
  const { esquecer, ...formulario } = useErros<V>();
  const mudar = (mudancas: Partial<V>) => {
    aoMudar?.();
    setValores((antes) => ({ ...antes, ...mudancas }));
    esquecer(Object.keys(mudancas) as (keyof V)[]);
  };
  return { ...formulario, ...ligarCampos(valores, mudar, formulario.conferido) };
}
