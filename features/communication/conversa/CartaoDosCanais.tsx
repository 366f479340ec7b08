/*
 * Lists a ministry's channels in one card, with a `LinhaDoCanal` for each. A tap joins three
 * things into a route: the ministry's id, the channel and the remembered side, which
 * `canalDaVista` turns into the conversation to open. The side is read at the tap and not while
 * drawing, so a choice made after the list was drawn still counts.
 */
import { router } from 'expo-router';
import type { Canal } from '@/core/data/conversa/conversations';
import type { MinistrySummary } from '@/core/data/ministries';
import { rotaDaConversa } from '@/core/rotas';
import { corSegura } from '@/design/colors';
import { Cartao } from '@/design/kit/Cartao';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useCores } from '@/design/theme';
import { LinhaDoCanal } from '@/features/communication/conversa/LinhaDoCanal';
import { canalDaVista } from '@/features/communication/conversa/linhas';
import { vistaLembrada } from '@/features/communication/conversa/vista-lembrada';

type CartaoDosCanaisProps = { ministerio: MinistrySummary; canais: readonly Canal[] };

/** Conversations of a ministry, in this order. Each opens on the side that the member chose last. */
export function CartaoDosCanais({ ministerio, canais }: CartaoDosCanaisProps) {
  // Goes to `corSegura` as the second choice, behind the ministry's own colour.
  const { primaria } = useCores();
  return (
    <Cartao>
      <ListaLonga
        semEstado
        itens={canais}
        chave={({ canal }) => canal}
        linha={(canal, lugar) => (
          <LinhaDoCanal
            canal={canal}
            primeira={lugar === 0}
            cor={corSegura(ministerio.cor, primaria)}
            ministerioNome={ministerio.nome}
            onPress={() =>
              router.navigate(rotaDaConversa(ministerio.id, canalDaVista(canal, vistaLembrada())))
            }
          />
        )}
      />
    </Cartao>
  );
}
