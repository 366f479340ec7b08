import type { UseQueryResult } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { Carregando } from '@/design/feedback/Carregando';
import { ErroDeLeitura } from '@/design/feedback/ErroDeLeitura';
import { Vazio } from '@/design/kit/Vazio';

export type LeituraMostrada<T> = Pick<
  UseQueryResult<T>,
  'data' | 'dataUpdatedAt' | 'error' | 'isError' | 'isFetching'
> & { refetch: () => unknown };

type LidaProps<T> = {
  /** None while it isn't known whether there is anything to read. */
  leitura: LeituraMostrada<T> | undefined;
  /**
   * What becomes of data that couldn't be read again:
   * - "mostrar": they stay, for what hardly changes;
   * - "avisar": they stay below a note, for what somebody may do twice by them;
   * - "esconder": they go, for what mustn't be wrong, such as who may fetch a child.
   */
  antiga?: 'mostrar' | 'avisar' | 'esconder';
  /**
   * With "esconder": since when the screen is in front. Data that were old by then go already while they are
   * being read again.
   */
  naFrenteDesde?: number;
  /** What is being read, such as "Carregando avisos…". */
  carregando?: string;
  /** What a failure says. */
  falha?: string | ((erro: Error | null) => string);
  /** Stands there for an empty list. */
  vazio?: { titulo: string; texto?: string };
  children: (dados: T) => ReactNode;
};

/** Data that were read so shortly before still count as new. */
const NOVA_MS = 60_000;

/** Whether "esconder" keeps back what was read. */
export const naoMostrar = (
  { isError, isFetching, dataUpdatedAt }: LeituraMostrada<unknown>,
  naFrenteDesde = 0,
): boolean => isError || (isFetching && dataUpdatedAt < naFrenteDesde - NOVA_MS);

const NAO_ATUALIZOU = 'Não foi possível atualizar. O que acabou de mudar pode não aparecer aqui.';

/**
 * Says that what shows couldn't be read again, until it can: `Lida` does by itself, with "avisar". For what
 * shows in several places, such as figures above their list.
 */
export function LeituraAntiga({ leitura }: { leitura: LeituraMostrada<unknown> | undefined }) {
  if (!leitura?.isError || leitura.data === undefined) return null;
  return <ErroDeLeitura texto={NAO_ATUALIZOU} aoTentar={leitura.refetch} />;
}

/** What was read, or in its place what there is to say: that it is coming, has failed or is nothing. */
export function Lida<T>({
  leitura,
  antiga = 'mostrar',
  naFrenteDesde,
  carregando,
  falha,
  vazio,
  children,
}: LidaProps<T>) {
  if (!leitura) return <Carregando texto={carregando} />;
  const { data, isError, isFetching } = leitura;
  if (data === undefined || (antiga === 'esconder' && naoMostrar(leitura, naFrenteDesde))) {
    if (!isError || (isFetching && antiga === 'esconder')) {
      return <Carregando texto={carregando} />;
    }
    const texto = typeof falha === 'function' ? falha(leitura.error) : falha;
    return <ErroDeLeitura texto={texto} aoTentar={leitura.refetch} />;
  }
  return (
    <>
      {antiga === 'avisar' ? <LeituraAntiga leitura={leitura} /> : null}
      {vazio && Array.isArray(data) && data.length === 0 ? (
        <Vazio titulo={vazio.titulo}>{vazio.texto}</Vazio>
      ) : (
        children(data)
      )}
    </>
  );
}
