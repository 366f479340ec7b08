import type { ReactNode, RefObject } from 'react';
import { StyleSheet, View } from 'react-native';
import { ListaLonga } from '@/design/list/ListaLonga';
import type { EscalaDoMinisterio } from '@/features/schedules/escala-do-ministerio';

type Grupo = { escalas: readonly EscalaDoMinisterio[] };

type ListaDasEscalasProps<G extends Grupo> = {
  grupos: readonly G[];
  cabecalho: (grupo: G) => ReactNode;
  cartao: (escala: EscalaDoMinisterio) => ReactNode;
  /** The id of the schedule that the member came for; `alvoRef` stands where it does. */
  alvo?: string;
  alvoRef: RefObject<View | null>;
};

/** Schedules under the headings of their days or months; those far from the visible part are not drawn. */
export function ListaDasEscalas<G extends Grupo>({
  grupos,
  cabecalho,
  cartao,
  alvo,
  alvoRef,
}: ListaDasEscalasProps<G>) {
  const linhas = grupos.flatMap((grupo) =>
    grupo.escalas.map((escala, i) => ({ escala, abre: i === 0 ? grupo : undefined })),
  );
  return (
    <ListaLonga
      semEstado
      itens={linhas}
      chave={({ escala }) => escala.escalaId}
      intervalo={10}
      alvo={alvo}
      alvoRef={alvoRef}
      linha={({ escala, abre }, indice) => (
        <>
          {abre ? (
            <View style={[estilos.cabecalho, indice > 0 && estilos.depoisDeOutro]}>
              {cabecalho(abre)}
            </View>
          ) : null}
          {cartao(escala)}
        </>
      )}
    />
  );
}

const estilos = StyleSheet.create({
  cabecalho: { paddingBottom: 10 },
  depoisDeOutro: { paddingTop: 12 },
});
