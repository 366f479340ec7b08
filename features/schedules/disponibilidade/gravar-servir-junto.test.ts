/*
 * Checks that a refused change of the servir-junto wish ends with the church's present state on
 * the screen, with an observer in the role of the card. The PUT handler itself changes the other
 * person's wish and has the card read again before it answers 409, so the value from before the
 * press is already old when it is put back.
 */
import { QueryObserver } from '@tanstack/react-query';
import { createDataCache } from '@/core/data/data-cache';
import { scope } from '@/core/data/test-scope';
import { servidorDeTeste } from '@/core/data/test-server';
import { servirJuntoOptions } from '@/features/schedules/disponibilidade/availability-data';
import { mudarServirJunto } from '@/features/schedules/disponibilidade/gravar-servir-junto';
import { settle } from '@/session/test-world';

test('a refusal brings back what both wish now, not what they wished before', async () => {
  const igreja = { ativo: false, conjuge_pediu: true, conjuge_id: 'davi' };
  const { api } = servidorDeTeste({
    'GET /api/me/servir-junto': () => igreja,
    'PUT /api/me/servir-junto': async () => {
      // The other of the two changes his mind, and the phone hears of it.
      igreja.conjuge_pediu = false;
      // The observer is declared further down, which works because this handler first runs when
      // the change is sent.
      await cartao.refetch();
      return Response.json({ detail: 'Agora não.' }, { status: 409 });
    },
  });
  const cache = createDataCache();
  const cartao = new QueryObserver(cache, servirJuntoOptions(api, scope));
  // Without a subscriber the query isn't active, and an invalidation wouldn't read it again.
  const fechar = cartao.subscribe(() => {});
  const { data: antes } = await cartao.refetch();
  if (!antes) throw new Error('Sem preferência.');
  await expect(mudarServirJunto({ api, cache, scope }, antes, true, 'Ana')).rejects.toThrow(
    'Agora não.',
  );
  // The read after the refusal isn't awaited by the change itself, so it needs time to land.
  await settle();
  expect(cartao.getCurrentResult().data).toMatchObject({ ativo: false, conjugePediu: false });
  fechar();
});
