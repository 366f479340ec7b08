/*
 * Lists the contributors of an action in the order they arrive, each with a name and a total, and
 * passes the person's id to `aoAbrir` when a row is pressed. With nobody to list, a message takes
 * the place of the card. The id is also the row's key, so a person should come once, with their
 * gifts already summed.
 */
import { Text } from 'react-native';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { Rotulo } from '@/design/kit/Rotulo';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import type { DetalheDaAcao } from '@/features/finance/registros';
import { formatarReais } from '@/features/finance/regras/dinheiro';

type QuemContribuiuProps = { detalhe: DetalheDaAcao; aoAbrir: (pessoaId: string) => void };

/** Who has given to a fund-raising, and how much. */
export function QuemContribuiu({ detalhe, aoAbrir }: QuemContribuiuProps) {
  const estilos = useEstilosDaGestao();
  const { contribuintes } = detalhe;
  return (
    <>
      <Rotulo style={estilos.rotuloSecao}>Quem contribuiu</Rotulo>
      {contribuintes.length === 0 ? (
        <Vazio titulo="Nenhuma contribuição ainda" />
      ) : (
        <Cartao>
          <ListaLonga
            semEstado
            itens={contribuintes}
            chave={({ pessoaId }) => pessoaId}
            linha={({ pessoaId, nome, totalCentavos }, indice) => {
              // Formatted once because the same text is shown at the end of the row and spoken in
              // its label.
              const total = formatarReais(totalCentavos);
              return (
                <Linha
                  primeira={indice === 0}
                  titulo={nome}
                  fim={<Text style={estilos.forte}>{total}</Text>}
                  accessibilityLabel={`${nome}, ${total}. Abrir a ficha`}
                  onPress={() => aoAbrir(pessoaId)}
                />
              );
            }}
          />
        </Cartao>
      )}
    </>
  );
}
