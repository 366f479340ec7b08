/*
 * Runs the real ministry screen inside a test router, with a fake server and fake time, and looks
 * at tabs, rereading, the cache and the way back. Each test opens an address through `abrir`, may
 * change `igreja`, which the server answers from, and lets time pass so that the app notices.
 * `lidas` tells what was read, and `guardadas` what the cache still holds. Both server and session
 * are built again before each test.
 */
import { scope } from '@/core/data/test-scope';
import '@/session/test-phone-globals';

import { act, fireEvent, screen } from '@testing-library/react-native';
import { router, useLocalSearchParams } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { useLayoutEffect } from 'react';
import { Text } from 'react-native';
import { createApiClient } from '@/core/api/client';
import { createDataCache } from '@/core/data/data-cache';
import { ministryShellKeys } from '@/core/data/ministries';
import { meDtoToUser } from '@/core/domain/user';
import { recordMinistryOrigin } from '@/features/ministry-shell/cabecalho/origin';
import type { MinistryTabEntry, MinistryTabScreenProps } from '@/features/ministry-shell/context';
import { useLeituraAoVivo } from '@/features/ministry-shell/leitura-ao-vivo';
import { MinistryShellScreen } from '@/features/ministry-shell/MinistryShellScreen';
import { parseMinistryRouteParams } from '@/features/ministry-shell/route-params';
import { MemberResourcesContext } from '@/session/member-resources';
import type { MemberResources } from '@/session/member-watcher';
import { SessionContext } from '@/session/session-provider';
import type { SessionContextValue } from '@/session/session-value';
import { SIGNED_OUT } from '@/session/test-world';

// The app counts as being in front throughout, and never reports a change of that.
jest.mock('@/session/app-lifecycle', () => ({
  createAppLifecycle: () => ({ isActive: () => true, subscribe: () => () => {} }),
}));

/**
 * The tabs read from the "server", in order. Tests take them out with `splice(0)`, so that the
 * next check sees only what came after.
 */
let lidas: string[] = [];
const TABELAS = ['escalas'];

/**
 * Stands in for the content of a tab: one reading under a key of its own, tied to the table
 * "escalas".
 */
function Leitura({ ministry, aba }: Pick<MinistryTabScreenProps, 'ministry'> & { aba: string }) {
  const leitura = useLeituraAoVivo(
    () => ({
      queryKey: ministryShellKeys.tab(scope, ministry.id, aba),
      // Noting the name inside `queryFn` counts real readings, not draws from the cache. With an
      // endless `staleTime`, age alone never causes a second one.
      queryFn: async () => {
        lidas.push(aba);
        return `${aba} de ${ministry.nome}`;
      },
      staleTime: Number.POSITIVE_INFINITY,
    }),
    TABELAS,
  );
  return <Text>{leitura?.data}</Text>;
}

const Inicio = (props: MinistryTabScreenProps) => <Leitura {...props} aba="inicio" />;
const Conversa = (props: MinistryTabScreenProps) => <Leitura {...props} aba="conversa" />;
const Contribuicoes = (props: MinistryTabScreenProps) => <Leitura {...props} aba="contribuicoes" />;

/**
 * Over 99 on purpose, so that the label has to cut it to "99+".
 */
function CentoEVinte({ onValue }: { onValue: (value: number) => void }) {
  useLayoutEffect(() => onValue(120), [onValue]);
  return null;
}

/**
 * Without this report "Contribuições" would stay out of the tabs, as the ministry doesn't list it
 * among its `abas`.
 */
function TemAlgo({ onValue }: { onValue: (value: boolean) => void }) {
  useLayoutEffect(() => onValue(true), [onValue]);
  return null;
}

/**
 * "Repertório" isn't ready: it shows but can't be opened. No entry is called "escala", so the
 * shell finds no stream adapter and changes reach it through `/atualizacoes`.
 */
const ABAS: MinistryTabEntry[] = [
  { id: 'inicio', label: 'Início', ready: true, Screen: Inicio },
  { id: 'repertorio', label: 'Repertório', ready: false },
  { id: 'conversa', label: 'Conversa', ready: true, Screen: Conversa, Contador: CentoEVinte },
  {
    id: 'contribuicoes',
    label: 'Contribuições',
    ready: true,
    Screen: Contribuicoes,
    Availability: TemAlgo,
  },
];

const banda = { id: 'banda', nome: 'Banda', servico: true, abas: ['repertorio', 'conversa'] };
/**
 * `versao` and `escalas` are the numbers that `/atualizacoes` gives for the two tables. A test
 * raises one to announce a change.
 */
let igreja = { ministerios: [banda], versao: 1, escalas: 1 };
let sessao: SessionContextValue;
let recursos: MemberResources;

function Ministerio() {
  return (
    <SessionContext value={sessao}>
      <MemberResourcesContext value={recursos}>
        <MinistryShellScreen
          {...parseMinistryRouteParams(useLocalSearchParams())}
          entries={ABAS}
          onTabChange={(aba) => router.setParams({ aba })}
        />
      </MemberResourcesContext>
    </SessionContext>
  );
}

/**
 * The async form lets promises settle between timers, and `act` applies the state changes that
 * follow.
 */
const passar = (ms = 1000) => act(() => jest.advanceTimersByTimeAsync(ms));

/** What the cache holds of ministries. */
const guardadas = () =>
  recursos.cache
    .getQueryCache()
    .findAll({ queryKey: ministryShellKeys.all(scope) })
    .map(({ queryKey }) => queryKey.slice(ministryShellKeys.all(scope).length).join(' '));

beforeEach(() => {
  jest.useFakeTimers();
  igreja = { ministerios: [banda], versao: 1, escalas: 1 };
  lidas = [];
  const cache = createDataCache();
  const api = createApiClient({
    baseUrl: 'https://igreja.example',
    // Any address other than `/atualizacoes` is answered with the list of ministries. `igreja` is
    // read at each call, so a test can change it midway.
    fetchImpl: async (url) =>
      Response.json(
        url.endsWith('/atualizacoes')
          ? { instancia: 'a', tabelas: { ministerios: igreja.versao, escalas: igreja.escalas } }
          : igreja.ministerios,
      ),
  });
  const profile = meDtoToUser({
    id: 'ana',
    ativo: true,
    status_aprovacao: 'aprovado',
    roles: ['membro'],
    permissoes_ministerios: {
      banda: { ministerio_id: 'banda', area_do_membro: true, recursos: true },
    },
  });
  recursos = { api, cache, scope };
  sessao = {
    ...SIGNED_OUT,
    session: { kind: 'approved', profile },
    modes: ['member'],
    api,
    cache,
    sessionId: 's',
  };
});
// Gives the real clock back, so that fake timers don't outlast the test.
afterEach(() => jest.useRealTimers());

/**
 * Starts at the index and pushes the address on top, so that `router.back()` has somewhere to go.
 */
async function abrir(endereco: string) {
  const tela = renderRouter({ index: () => null, 'm/[slug]': Ministerio }, { initialUrl: '/' });
  act(() => router.push(endereco));
  await passar();
  return tela;
}

test('the tabs: what is found out about them, which can be chosen, what the address keeps', async () => {
  const tela = await abrir('/m/banda?aba=conversa');
  expect(screen.getAllByRole('tab').map((aba) => aba.props.accessibilityLabel)).toEqual([
    'Início',
    'Repertório',
    'Conversa (99+)',
    'Contribuições',
  ]);
  expect(await screen.findByText('conversa de Banda')).toBeTruthy();

  // A press on a tab that isn't ready changes nothing: the conversation stays.
  fireEvent.press(screen.getByRole('tab', { name: 'Repertório' }));
  await passar();
  expect(screen.getByText('conversa de Banda')).toBeTruthy();
  fireEvent.press(screen.getByRole('tab', { name: 'Contribuições' }));
  expect(await screen.findByText('contribuicoes de Banda')).toBeTruthy();
  expect(screen.queryByText('conversa de Banda')).toBeNull();
  // The address follows the press that worked; the one on "Repertório" left no trace.
  expect(tela.getSearchParams()).toEqual({ slug: 'banda', aba: 'contribuicoes' });

  // A piece of news about this very ministry.
  act(() => router.navigate('/m/banda?aba=conversa'));
  // The last choice was "contribuicoes", yet the link wins because it asks for something else.
  expect(await screen.findByText('conversa de Banda')).toBeTruthy();
});

test('back at a tab nothing is read anew, but what has changed while another one showed', async () => {
  await abrir('/m/banda');
  const irPara = async (aba: RegExp) => {
    fireEvent.press(screen.getByRole('tab', { name: aba }));
    await passar();
  };
  await irPara(/^Conversa/);
  await irPara(/^Início/);
  await irPara(/^Conversa/);
  // Two readings for four showings: the second visit to each tab came from the cache.
  expect(lidas.splice(0)).toEqual(['inicio', 'conversa']);

  // The number goes from 1 to 2 while "Conversa" shows, and 20 seconds are enough for the app to
  // ask and find out.
  igreja.escalas = 2;
  await passar(20_000);
  // Only the visible tab is read again at once. "Início" depends on the same table but waits until
  // it is opened, which the next step checks.
  expect(lidas.splice(0)).toEqual(['conversa']);
  await irPara(/^Início/);
  expect(lidas).toEqual(['inicio']);
});

test('going back leaves nothing of the ministry behind, and the list where it was', async () => {
  await abrir('/m/banda');
  expect(await screen.findByText('inicio de Banda')).toBeTruthy();
  // Keys are shown without their common start: the list, and the one tab that was opened.
  expect(guardadas()).toEqual(['list', 'ministry banda inicio']);
  act(() => router.back());
  await passar();
  expect(guardadas()).toEqual(['list']);
});

// The origin is recorded once and serves one opening. The second visit to the same ministry has
// none, so the button falls back to its general name.
test('the way back names the list that it leads to, and only while it does', async () => {
  recordMinistryOrigin('ministerios', 'banda');
  await abrir('/m/banda');
  expect(screen.getByRole('button', { name: 'Voltar para Ministérios' })).toBeTruthy();
  act(() => router.back());
  await passar();
  // From the home, or from the news.
  act(() => router.navigate('/m/banda'));
  await passar();
  expect(screen.getByRole('button', { name: 'Voltar para a tela anterior' })).toBeTruthy();
});

test('a ministry that is lost while it is open closes, and nothing of it stays', async () => {
  await abrir('/m/banda');
  expect(await screen.findByText('inicio de Banda')).toBeTruthy();
  // The version rises along with the emptied list, because that number is what tells the app to
  // read the list again.
  igreja = { ...igreja, ministerios: [], versao: 2 };
  await passar(20_000);
  expect(await screen.findByText('Ministério não encontrado')).toBeTruthy();
  expect(screen.queryByText('inicio de Banda')).toBeNull();
  // The list itself stays, now empty; the reading of the lost ministry's tab is gone.
  expect(guardadas()).toEqual(['list']);
});
