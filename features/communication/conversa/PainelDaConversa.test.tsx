/*
 * Renders the embedded panel against a test server that knows two pages of one channel, and checks
 * the texts and their order before and after the older page is asked for. The routes carry their
 * whole query, so they also fix the page size and the cursor the panel has to send.
 */
import '@/session/test-phone-globals';

import { fireEvent, render, screen } from '@testing-library/react-native';
import { createDataCache } from '@/core/data/data-cache';
import { scope } from '@/core/data/test-scope';
import { servidorDeTeste } from '@/core/data/test-server';
import { PainelDaConversa } from '@/features/communication/conversa/PainelDaConversa';
import { MemberResourcesContext } from '@/session/member-resources';

// No navigator surrounds the panel here, so the mock answers for the focus.
jest.mock('expo-router/react-navigation', () => ({ useIsFocused: () => true }));

const MENSAGENS = '/api/ministerios/louvor/conversas/geral/mensagens';
/**
 * A higher number is a newer message, one minute apart: 10 is created at 00:10 UTC.
 */
const mensagem = (n: number) => ({
  id: `m${n}`,
  texto: `texto ${n}`,
  criada_em: new Date(Date.UTC(2027, 2, 10) + n * 60_000).toISOString(),
});

test('in a box of another page the messages go down to the newest, and older ones come when asked for', async () => {
  // Numbers 10 to 59, a full page. The oldest, 10, gives the cursor of the next one.
  const novas = Array.from({ length: 50 }, (_, i) => mensagem(i + 10));
  const { api } = servidorDeTeste({
    [`GET ${MENSAGENS}?limite=50`]: () => novas,
    [`GET ${MENSAGENS}?antes=${encodeURIComponent(mensagem(10).criada_em)}&limite=50`]: () => [
      mensagem(9),
    ],
  });
  const cache = createDataCache();
  const { unmount } = render(
    <MemberResourcesContext value={{ api, cache, scope }}>
      <PainelDaConversa
        modo="embutido"
        ministerioId="louvor"
        canal="geral"
        cor="#b0579c"
        podeModerar={false}
      />
    </MemberResourcesContext>,
  );
  await screen.findByText('texto 10');
  const textos = () => screen.getAllByText(/^texto/).map(({ props }) => props.children);
  expect(textos()).toEqual(novas.map(({ texto }) => texto));
  fireEvent.press(screen.getByRole('button', { name: 'Ver mensagens anteriores' }));
  await screen.findByText('texto 9');
  expect([textos()[0], textos().length]).toEqual(['texto 9', 51]);
  // One message where fifty were asked for means that nothing older is left, so the button goes.
  expect(screen.queryByRole('button', { name: 'Ver mensagens anteriores' })).toBeNull();
  unmount();
  cache.clear();
});
