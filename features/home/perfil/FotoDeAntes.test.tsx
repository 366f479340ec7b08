/*
 * Renders `FotoDeAntes` against a test server with a photo left over from before, picks a child
 * and checks that the photo is sent. The picker and file modules are mocked, so the uri and the
 * encoded text are fixed and the request body can be predicted.
 */
import { scope } from '@/core/data/test-scope';
import '@/session/test-phone-globals';

import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { createDataCache } from '@/core/data/data-cache';
import { servidorDeTeste } from '@/core/data/test-server';
import { FotoDeAntes } from '@/features/home/perfil/FotoDeAntes';
import { readBase64 } from '@/platform/file-part';
import { pictureFromBefore, reducePicture } from '@/platform/image-picker';
import { MemberResourcesContext } from '@/session/member-resources';

jest.mock('@/platform/image-picker');
jest.mock('@/platform/file-part');

test('a photo taken while the phone closed the app still reaches the child it was meant for', async () => {
  jest.mocked(pictureFromBefore).mockResolvedValue({ uri: 'file:///foto' });
  // Hands the picture back as it came; the size reduction itself isn't under test.
  jest.mocked(reducePicture).mockImplementation(async (foto) => foto);
  jest.mocked(readBase64).mockResolvedValue('/9j/4AAQ');
  const { api, pedidos } = servidorDeTeste({
    'GET /api/me/filhos': () => ({
      hoje: '2027-03-10',
      filhos: [
        { id: 'theo', nome: 'Théo', pode_editar: true },
        { id: 'miguel', nome: 'Miguel', pode_editar: false },
      ],
    }),
    'PUT /api/me/filhos/theo/foto': () => new Response(null, { status: 204 }),
  });
  const cache = createDataCache();
  render(
    <MemberResourcesContext value={{ api, cache, scope }}>
      <FotoDeAntes cadastro={undefined} />
    </MemberResourcesContext>,
  );
  fireEvent.press(await screen.findByText('De Théo', {}, { timeout: 5000 }));
  // Checked only after Théo's button has appeared: before the family has loaded no child has a
  // button, and the absence would prove nothing. Miguel is left out because his `pode_editar` is
  // false.
  expect(screen.queryByText('De Miguel')).toBeNull();
  // The data address prefix followed by exactly the text the mocked `readBase64` gives.
  const enviada = expect.objectContaining({ body: { foto: 'data:image/jpeg;base64,/9j/4AAQ' } });
  await waitFor(() => expect(pedidos).toContainEqual(enviada), { timeout: 5000 });
  cache.clear();
});
