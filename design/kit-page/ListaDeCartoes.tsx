import { FlashList } from '@shopify/flash-list';
import type { ItemDaAgenda } from '@/core/data/agenda';
import { CartaoDeEvento } from '@/design/cards/CartaoDeEvento';
import { CAPA } from '@/design/kit-page/imagens';
import { useCores } from '@/design/theme';

const EVENTOS: ItemDaAgenda[] = Array.from({ length: 500 }, (_, i) => ({
  id: `igreja:${i}`,
  data: '2025-03-09',
  origem: 'igreja',
  titulo: `Retiro de número ${i + 1}, com a igreja toda reunida`,
  hora: '09:30',
  horaFim: '10:35',
  local: 'Sítio Boa Esperança',
  tipo: 'evento',
  capa: `${CAPA}?${i % 20}`,
  cancelado: true,
}));

const SIRVO = { funcao: '🎸 Guitarra', confirmada: true };

/** The kit's heaviest card, in each of its 500 rows with all that it can show. */
export function ListaDeCartoes() {
  const { fundo } = useCores();
  return (
    <FlashList
      data={EVENTOS}
      keyExtractor={({ id }) => id}
      renderItem={({ item }) => (
        <CartaoDeEvento evento={item} sirvo={SIRVO} baseUrl="" style={{ marginBottom: 10 }} />
      )}
      style={{ flex: 1, backgroundColor: fundo }}
      contentContainerStyle={{ padding: 16 }}
    />
  );
}
