import { Numero } from '@/design/kit/Numero';
import { useCores } from '@/design/theme';

type NumeroContadoProps = {
  valor: string | number;
  legenda: string;
  /** There is something to see to. */
  alerta?: boolean;
};

/** A figure that its caption goes on from: "3" and "postos vagos nesses cultos". */
export function NumeroContado({ valor, legenda, alerta = false }: NumeroContadoProps) {
  const cores = useCores();
  return (
    <Numero
      valor={valor}
      rotulo={legenda}
      rotuloAcessivel={`${valor} ${legenda}`}
      cor={alerta ? cores.alerta : undefined}
    />
  );
}
