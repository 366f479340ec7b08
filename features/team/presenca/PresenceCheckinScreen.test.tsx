/*
 * Renders the check-in screen under a session alone, with no member resources provided around it,
 * and expects the register button to appear from the test server's answer.
 */
import '@/session/test-phone-globals';

import { render, screen } from '@testing-library/react-native';
import { createDataCache } from '@/core/data/data-cache';
import { servidorDeTeste } from '@/core/data/test-server';
import { meDtoToUser } from '@/core/domain/user';
import { PresenceCheckinScreen } from '@/features/team/presenca/PresenceCheckinScreen';
import { SessionContext } from '@/session/session-provider';
import { SIGNED_OUT } from '@/session/test-world';

// No navigator surrounds the screen here, so its focus is given by hand; the rest of the module
// stays real.
jest.mock('expo-router/react-navigation', () => ({
  ...jest.requireActual('expo-router/react-navigation'),
  useIsFocused: () => true,
}));

test('outside the member area it reads with what the session has', async () => {
  // With `aberta` true, `registrada` false and one ministry, `canRegister` comes out true. No
  // opening time is sent, so the clock can't contradict `aberta` on that account.
  const { api } = servidorDeTeste({
    'GET /api/minha-presenca': () => ({
      culto: { id: 'c', nome: 'Culto da noite', dia: '2027-03-10' },
      aberta: true,
      registrada: false,
      ministerios: [{ id: 'l', nome: 'Louvor', escalado: true }],
    }),
  });
  const profile = meDtoToUser({
    id: 'ana',
    ativo: true,
    status_aprovacao: 'aprovado',
    roles: ['membro'],
  });
  const cache = createDataCache();
  render(
    <SessionContext
      value={{
        ...SIGNED_OUT,
        session: { kind: 'approved', profile },
        modes: ['member'],
        api,
        cache,
        sessionId: 'sessao',
      }}
    >
      <PresenceCheckinScreen />
    </SessionContext>,
  );
  // The reading is asynchronous: `findByRole` waits while the skeleton is still showing.
  expect(await screen.findByRole('button', { name: 'Registrar presença' })).toBeTruthy();
  cache.clear();
});
