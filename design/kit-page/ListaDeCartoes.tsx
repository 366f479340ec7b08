/*
 * Builds a screen with as many made-up event cards as asked for, to try the long list under load.
 * `criarEvento` derives each event from its index alone, so a redraw yields the same ids and the
 * list can match its rows by key.
 */
import type { ItemDaAgenda } from '@/core/data/agenda';
import { CartaoDeEvento } from '@/design/cards/CartaoDeEvento';
import { CAPA } from '@/design/kit-page/imagens';
import { ListaLonga } from '@/design/list/ListaLonga';
import { Copy, Screen, Title } from '@/design/screen';

/**
 * Every third title, from index 0 on, is the long one, which makes the card heights uneven. The
 * cover's address cycles through 20 query endings: events 0 and 20 share one, while 0 and 1 count
 * as different images although the file is the same.
 */
const criarEvento = (i: number): ItemDaAgenda => ({
  id: `igreja:${i}`,
  data: '2025-03-09',
  origem: 'igreja',
  titulo: `Retiro de número ${i + 1}, ${i % 3 ? 'com a igreja toda' : 'com a igreja toda reunida no sítio e o ônibus saindo da porta do templo'}`,
  hora: '09:30',
  horaFim: '10:35',
  local: 'Sítio Boa Esperança',
  tipo: 'evento',
  capa: `${CAPA}?${i % 20}`,
  cancelado: true,
});

/**
 * Kept outside the component so that all cards get the same object on every redraw.
 */
const SIRVO = { funcao: '🎸 Guitarra', confirmada: true };

/** The kit's heaviest card with all that it can show, in a list as long as one likes. */
export function ListaDeCartoes({ quantos }: { quantos: number }) {
  // A count of 0 gives an empty list.
  const eventos = Array.from({ length: quantos }, (_, i) => criarEvento(i));
  return (
    <Screen topInset>
      <Title>Retiros</Title>
      <Copy>{quantos} cartões, de alturas diferentes, abaixo de outro conteúdo.</Copy>
      <ListaLonga
        semEstado
        itens={eventos}
        chave={({ id }) => id}
        intervalo={10}
        linha={(evento) => <CartaoDeEvento evento={evento} sirvo={SIRVO} baseUrl="" />}
      />
    </Screen>
  );
}
