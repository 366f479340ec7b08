/*
 * Runs the hooks for the lines and the answers together, against a test server and a real data
 * cache. The tests count reads to show when lines are fetched again, and swap the live
 * subscription while an answer is still on its way. Everything that a test needs comes from abrir,
 * which builds a new cache and server for it, so no test sees the lines of another.
 */
import { scope } from '@/core/data/test-scope';
import '@/session/test-phone-globals';

import { act, render, renderHook, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Text } from 'react-native';
import { catchUp } from '@/core/data/catch-up';
import { createDataCache, refreshMemberQuery } from '@/core/data/data-cache';
import { memberKeys } from '@/core/data/member-keys';
import { servidorDeTeste } from '@/core/data/test-server';
import { watcherGroupOf } from '@/core/data/watcher-group';
import { meDtoToUser } from '@/core/domain/user';
import {
  MinistryShellContext,
  type MinistryShellContextValue,
  type MinistryShellSubscription,
} from '@/features/ministry-shell/context';
import { useRespostaDaEscala } from '@/features/schedules/respostas/use-resposta-da-escala';
import { useLinhasDaEscala } from '@/features/schedules/use-linhas-da-escala';
import { MemberResourcesContext } from '@/session/member-resources';

const DIREITOS = { areaDoMembro: true, recursos: true };

/**
 * The responder stands for the server's reply to an answer. The ministry "l" has one schedule,
 * "e", with one line of the person "ana", who is also the user in the context.
 */
function abrir(responder: () => unknown) {
  const cache = createDataCache();
  const { api, enviados } = servidorDeTeste({
    'GET /api/ministerios/l/escalas': () => [
      { escala_id: 'e', data: '2025-01-05', pessoa_id: 'ana' },
    ],
    'PATCH /api/ministerios/l/escalas/e': responder,
  });
  let versao = 0;
  const olharVersoes = () => {
    // A higher number at each look makes the schedules table appear changed each time, although
    // the server goes on giving the same lines.
    versao += 1;
    const tabelas = { escalas: versao };
    return watcherGroupOf(cache).ask(async () => ({ instancia: 'a', tabelas }));
  };
  const linhaAoVivo = (): MinistryShellSubscription => {
    // Each subscription has its own flag, and stop turns it off for good. Work begun under an old
    // subscription can thus tell that it has ended, even when a new one is active.
    let viva = true;
    return {
      subscribeBaseline: () => () => {},
      subscribeTables: () => () => {},
      subscribeLiveEvents: () => () => {},
      invalidateQuery: (key) => refreshMemberQuery(cache, key, () => viva),
      notifyTables: async () => {},
      emitLiveEvent: () => {},
      isActive: () => viva,
      stop: () => {
        viva = false;
      },
    };
  };
  // Replaced and not changed in place by trocarLinha. The wrapper reads it when it renders, so a
  // test has to rerender before the hooks see the new subscription.
  let valor: MinistryShellContextValue = {
    state: { status: 'loading' },
    ministry: null,
    permissions: null,
    user: meDtoToUser({ id: 'u', pessoa_id: 'ana' }),
    api,
    cache,
    scope,
    slug: null,
    allowedTabIds: [],
    setActiveTab: () => {},
    retry: () => {},
    subscription: linhaAoVivo(),
  };
  const wrapper = ({ children }: { children: ReactNode }) => (
    <MemberResourcesContext value={{ api, cache, scope }}>
      <MinistryShellContext value={valor}>{children}</MinistryShellContext>
    </MemberResourcesContext>
  );
  const mostrar = () =>
    renderHook(
      ({ ministerioId }: { ministerioId: string }) => {
        const linhas = useLinhasDaEscala(ministerioId, DIREITOS);
        const { lines, canReadSchedule } = linhas;
        const respostas = useRespostaDaEscala({ ministerioId, lines, enabled: canReadSchedule });
        return { ...linhas, ...respostas };
      },
      { initialProps: { ministerioId: 'l' }, wrapper },
    );
  return {
    mostrar,
    wrapper,
    // The one GET route is the ministry's lines, so this is the number of times they were read.
    leituras: () => enviados().filter((pedido) => pedido.startsWith('GET')).length,
    tabelasMudam: async () => {
      await olharVersoes();
      await catchUp(cache, memberKeys.scope(scope));
    },
    trocarLinha() {
      // The old line is stopped first, so the two are never active together.
      valor.subscription?.stop();
      valor = { ...valor, subscription: linhaAoVivo() };
    },
  };
}

test('the lines follow the tables, and are read again after nobody has followed them', async () => {
  const { mostrar, leituras, tabelasMudam } = abrir(() => null);
  // With no screen open yet, this look causes no read: the count of 2 below is one read on opening
  // and one for the change after it.
  await tabelasMudam();
  const tela = mostrar();
  await waitFor(() => expect(tela.result.current.lines).toHaveLength(1));
  const antes = tela.result.current.lines;
  await act(tabelasMudam);
  expect(leituras()).toBe(2);
  // The second read brought equal contents, so the cache keeps the same array and nothing that
  // depends on it has to run again.
  expect(tela.result.current.lines).toBe(antes);
  tela.unmount();
  await tabelasMudam();
  // Nobody shows the lines now, so the change causes no read. The next screen starts with the old
  // array at once and fetches the third read behind it.
  expect(leituras()).toBe(2);
  const deVolta = mostrar();
  expect(deVolta.result.current.lines).toBe(antes);
  await waitFor(() => expect(leituras()).toBe(3));
});

const Aba = () => <Text>{useLinhasDaEscala('l', DIREITOS).lines.length}</Text>;

test('a ministry’s next tab takes over the lines of the one before', async () => {
  const { wrapper, leituras } = abrir(() => null);
  const { rerender, findByText } = render(<Aba key="início" />, { wrapper });
  await findByText('1');
  rerender(<Aba key="início" />);
  // Another key unmounts the first tab and mounts a new one, unlike the rerender before it, which
  // keeps the same tab.
  rerender(<Aba key="escalas" />);
  // Gives a second read the time to start, so that the count below would show it.
  await act(async () => {});
  expect(leituras()).toBe(1);
});

test('a refusal after the live line was replaced is told; another ministry starts afresh', async () => {
  // Taken over by the promise's own resolver, which keeps the reply back until the test lets it
  // through.
  let responder = (_: unknown) => {};
  const resposta = new Promise((chegar) => {
    responder = chegar;
  });
  const { mostrar, trocarLinha } = abrir(() => resposta);
  const { result, rerender } = mostrar();
  await waitFor(() => expect(result.current.lines).toHaveLength(1));
  const { handleRespond } = result.current;
  let fim = Promise.resolve<unknown>(undefined);
  act(() => {
    // The answer isn't awaited here, so the next check sees the card while the server hasn't
    // replied yet.
    fim = handleRespond('e', { confirmada: true });
  });
  expect(result.current.optimisticByScale.e).toBe('confirmada');
  trocarLinha();
  rerender({ ministerioId: 'l' });
  await act(async () => {
    responder(Response.json({ detail: 'Não deu.' }, { status: 422 }));
    // Waiting inside act lets the state changes of the refusal reach the hook before the checks.
    await fim;
  });
  // handleRespond must be the same function as before the swap, and the refusal must still free
  // the schedule and be told.
  expect(result.current).toMatchObject({
    handleRespond,
    busyScales: { e: false },
    feedback: { kind: 'error', text: 'Não deu.' },
  });
  expect(result.current.optimisticByScale.e).toBeUndefined();
  rerender({ ministerioId: 'k' });
  // Checked right after the rerender: what belonged to ministry "l" may not show under "k" even
  // for a moment.
  expect(result.current).toMatchObject({ busyScales: {}, feedback: null });
});
