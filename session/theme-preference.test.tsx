/*
 * Renders the theme provider with its button and a text that shows the current colour scheme,
 * while session, storage, window capture and time are in the test's hands. A test sets the
 * session, taps, and moves the fake timers on. It then checks the scheme on screen, the picture
 * that covers a switch, the theme kept on the phone and what was sent to the church.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { AccessibilityInfo, Text } from 'react-native';
import { meDtoToUser, type TemaDoApp } from '@/core/domain/user';
import { useEsquemaDeCor } from '@/design/theme';
import { captureWindow, releaseCapture } from '@/platform/screen-capture';
import type { SessionState } from '@/session/session-kinds';
import {
  BotaoDeTema,
  DURACAO_DA_TROCA_DE_TEMA,
  PreferenciaDeTemaProvider,
} from '@/session/theme-preference';

/**
 * The `mock` prefix is required: Jest lifts `jest.mock` above the declarations and lets its
 * factories use outside variables only under such names.
 */
const mockGuardado = new Map<string, string>();
const mockPut = jest.fn<Promise<unknown>, [string, unknown]>();
let mockSessao: SessionState;

jest.mock('@/session/session-provider', () => ({
  useSession: () => ({
    session: mockSessao,
    api: mockSessao.kind === 'approved' ? { put: mockPut } : null,
  }),
}));
jest.mock('@/platform/secure-storage', () => ({
  readNow: (chave: string) => mockGuardado.get(chave) ?? null,
  write: async (chave: string, valor: string) => void mockGuardado.set(chave, valor),
}));
jest.mock('@/platform/screen-capture', () => ({
  captureWindow: jest.fn(async () => 'file:///tela.jpg'),
  releaseCapture: jest.fn(async () => {}),
}));

const SEM_SESSAO: SessionState = { kind: 'signedOut' };
const membro = (temas: { tema?: TemaDoApp; temaPadrao?: TemaDoApp } = {}): SessionState => ({
  kind: 'approved',
  profile: { ...meDtoToUser({ id: 7 }), ...temas },
});

function Esquema() {
  return <Text>{useEsquemaDeCor()}</Text>;
}
const app = () => (
  <PreferenciaDeTemaProvider>
    <Esquema />
    <BotaoDeTema />
  </PreferenciaDeTemaProvider>
);
/**
 * The mocked `useSession` tells nobody of a change, so the new session is seen only through the
 * rerender.
 */
const sessao = (nova: SessionState) => {
  mockSessao = nova;
  screen.rerender(app());
};
const tocar = () => fireEvent.press(screen.getByTestId('botao-de-tema'));
/**
 * Without the option, the query would pass over a picture that is hidden from accessibility.
 */
const foto = () => screen.queryByTestId('troca-de-tema-foto', { includeHiddenElements: true });
const passar = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

jest.useFakeTimers();

beforeEach(() => {
  mockGuardado.clear();
  // A reset also drops the return values that a test has set, such as a save that never ends. The
  // two capture mocks are only cleared, because a reset would take their answers from the factory
  // as well.
  mockPut.mockReset().mockResolvedValue(null);
  mockSessao = SEM_SESSAO;
  jest.mocked(captureWindow).mockClear();
  jest.mocked(releaseCapture).mockClear();
  jest.spyOn(AccessibilityInfo, 'isReduceMotionEnabled').mockResolvedValue(false);
});

// Nothing is awaited between render and check, so the theme has to be read synchronously.
test('the first picture already has the kept theme', () => {
  mockGuardado.set('orvu.tema', 'escuro');
  render(app());
  screen.getByText('dark');
});

test('a switch goes behind a picture of the old look, and two taps are one switch', async () => {
  mockSessao = membro({ tema: 'claro' });
  render(app());
  tocar();
  tocar();
  await passar(10);
  screen.getByText('light');
  // The look is still the old one until the picture reports that it has loaded; only then does the
  // scheme turn dark beneath it.
  await act(async () => fireEvent(foto() ?? screen.root, 'load', { nativeEvent: {} }));
  screen.getByText('dark');
  screen.getByLabelText('Ativar modo claro');
  expect(foto()).toBeTruthy();
  await passar(DURACAO_DA_TROCA_DE_TEMA + 50);
  expect(foto()).toBeNull();
  expect(releaseCapture).toHaveBeenCalledWith('file:///tela.jpg');
  expect(mockPut.mock.calls).toEqual([['/api/me/tema', { tema: 'escuro' }]]);
  expect(mockGuardado.get('orvu.tema')).toBe('escuro');
});

// No `load` is fired here, and the new profile brings the dark theme by itself. The picture must
// still go, within 400 ms and the length of the switch.
test('the picture goes also when it never loads and the theme was the new one already', async () => {
  mockSessao = membro({ tema: 'claro' });
  render(app());
  tocar();
  await passar(10);
  await act(async () => sessao(membro({ tema: 'escuro' })));
  expect(foto()).toBeTruthy();
  await passar(400);
  await passar(DURACAO_DA_TROCA_DE_TEMA + 50);
  expect(foto()).toBeNull();
  screen.getByText('dark');
});

// The number is how often a capture is tried: not at all with less motion, once where it fails.
test.each([
  [
    'less motion is wanted',
    () => jest.mocked(AccessibilityInfo.isReduceMotionEnabled).mockResolvedValue(true),
    0,
  ],
  [
    'the window cannot be captured',
    () => jest.mocked(captureWindow).mockRejectedValueOnce(new Error()),
    1,
  ],
])('switches at once when %s', async (_, preparar, capturas) => {
  preparar();
  render(app());
  tocar();
  await passar(10);
  screen.getByText('dark');
  expect(foto()).toBeNull();
  expect(captureWindow).toHaveBeenCalledTimes(capturas);
  // Signed out there is no `api`, so the switch stays on the phone.
  expect(mockPut).not.toHaveBeenCalled();
});

test('signed out, the app stays in the last theme, also one that was only the default', async () => {
  render(app());
  await act(async () => sessao(membro({ temaPadrao: 'escuro' })));
  screen.getByText('dark');
  await act(async () => sessao(SEM_SESSAO));
  screen.getByText('dark');
  expect(mockGuardado.get('orvu.tema')).toBe('escuro');
  await act(async () => sessao(membro({ tema: 'claro' })));
  screen.getByText('light');
});

// While the save is open, a profile that still says `claro` is taken for an old answer and the
// screen stays dark. Once the save is through and a profile has said `escuro`, a later `claro`
// counts again.
test('a profile read while the switch is being saved does not undo it', async () => {
  jest.mocked(AccessibilityInfo.isReduceMotionEnabled).mockResolvedValue(true);
  let salvar = (_: unknown) => {};
  mockPut.mockReturnValue(
    new Promise((resolve) => {
      salvar = resolve;
    }),
  );
  mockSessao = membro();
  render(app());
  tocar();
  await passar(10);
  screen.getByText('dark');
  await act(async () => sessao(membro({ tema: 'claro' })));
  screen.getByText('dark');
  await act(async () => salvar(null));
  await act(async () => sessao(membro({ tema: 'escuro' })));
  await act(async () => sessao(membro({ tema: 'claro' })));
  screen.getByText('light');
});

test('of switches on a slow line the church gets the last one last, and none in between', async () => {
  jest.mocked(AccessibilityInfo.isReduceMotionEnabled).mockResolvedValue(true);
  let salvar = (_: unknown) => {};
  mockPut.mockReturnValueOnce(
    new Promise((resolve) => {
      salvar = resolve;
    }),
  );
  mockSessao = membro({ tema: 'claro' });
  render(app());
  // Starting from `claro`, the four taps ask for `escuro`, `claro`, `escuro`, `claro`. The first
  // save is held open, so the other three wait; when it ends, only the last `claro` is sent, which
  // makes two calls for four switches.
  for (let troca = 0; troca < 4; troca += 1) {
    tocar();
    await passar(10);
  }
  expect(mockPut.mock.calls).toEqual([['/api/me/tema', { tema: 'escuro' }]]);
  await act(async () => salvar(null));
  expect(mockPut.mock.calls.slice(1)).toEqual([['/api/me/tema', { tema: 'claro' }]]);
});
