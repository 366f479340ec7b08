/*
 * Checks the cards and the event sheet by pressing them as a member would. The first group runs
 * them inside a small router with tabs and a stack, to see where each press leads and when. The
 * rest render a card alone, with `Linking.openURL` replaced where an address is opened. Timers are
 * fake throughout, so a sheet opens or finishes closing only when a test moves the clock.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { Stack } from 'expo-router/stack';
import { Tabs } from 'expo-router/tabs';
import { renderRouter } from 'expo-router/testing-library';
import { useState } from 'react';
import { Linking, Text } from 'react-native';
import type { ItemDaAgenda } from '@/core/data/agenda';
import { AtalhoDaDisponibilidade } from '@/design/cards/AtalhoDaDisponibilidade';
import { CartaoDeEvento } from '@/design/cards/CartaoDeEvento';
import { CartaoDeMinisterio } from '@/design/cards/CartaoDeMinisterio';
import { EventCard } from '@/design/cards/EventCard';
import { FolhaDoEvento } from '@/design/cards/FolhaDoEvento';
import { RostoDaCrianca } from '@/design/cards/RostoDaCrianca';

const base = 'https://igreja.example';
/**
 * Its link is a route of the app, so the sheet offers "Saiba mais"; the site test swaps in an
 * outside address to get "Abrir site".
 */
const retiro: ItemDaAgenda = {
  id: 'igreja:1',
  data: '2025-03-09',
  origem: 'igreja',
  titulo: 'Retiro de jovens',
  hora: '09:30',
  local: 'Sítio',
  mapsUrl: 'https://mapas.example/sitio',
  link: '/app/agenda',
};

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const tocar = (nome: RegExp | string) =>
  fireEvent.press(screen.getByRole('button', { name: nome }));
/** Its sheet comes in the next frame. */
const abrirEvento = (titulo: RegExp) => {
  tocar(titulo);
  act(() => jest.advanceTimersByTime(16));
};
/**
 * One second is ample for the sheet to close; `act` lets React apply what the end of the animation
 * sets off.
 */
const fimDaAnimacao = () => act(() => jest.advanceTimersByTime(1000));

/**
 * Serves both as the first tab and as a ministry's screen, so that an event can also be opened
 * from above the tabs. The ministry has no slug, which makes its address fall back to the id.
 */
function Cartoes() {
  return (
    <>
      <CartaoDeEvento evento={retiro} baseUrl={base} />
      <CartaoDeMinisterio
        ministerio={{ id: 'm-7', nome: 'Som e Imagem', servico: true, cor: '' }}
        baseUrl={base}
      />
      <AtalhoDaDisponibilidade de="perfil" />
    </>
  );
}

/**
 * Unmounts the sheet as soon as it asks to close, so its closing animation never gets to finish.
 */
function FolhaQueSome() {
  const [aberta, setAberta] = useState(true);
  return (
    <>{aberta && <FolhaDoEvento evento={retiro} aberta aoMudar={setAberta} baseUrl={base} />}</>
  );
}

describe('in the member area', () => {
  const abrirApp = (Inicio = Cartoes) =>
    renderRouter({
      '(member)/_layout': () => <Stack />,
      '(member)/(tabs)/_layout': () => <Tabs />,
      '(member)/(tabs)/index': Inicio,
      '(member)/(tabs)/agenda': () => <Text>Agenda</Text>,
      '(member)/ministries/[slug]': Cartoes,
      '(member)/ministries/availability': () => <Text>Disponibilidade</Text>,
    });

  test('a ministry without a slug opens by what is its own alone', () => {
    const app = abrirApp();
    tocar('Som e Imagem, Ministério de serviço');
    expect(app.getPathname()).toBe('/ministries/m-7');
  });

  test('the availability knows that it was opened from the profile', () => {
    const app = abrirApp();
    tocar(/^Minha disponibilidade/);
    expect(app.getPathnameWithParams()).toBe('/ministries/availability?de=perfil');
  });

  test('the link of an event is followed when its sheet has gone', () => {
    const app = abrirApp();
    abrirEvento(/Retiro/);
    tocar('Saiba mais');
    // The route is only marked so far: the path stays put until the sheet has closed. The `/app`
    // of the event's link is not part of the router's path.
    expect(app.getPathname()).toBe('/');
    fimDaAnimacao();
    expect(app.getPathname()).toBe('/agenda');
  });

  test('it is followed too when the screen takes the sheet away at once', () => {
    const app = abrirApp(FolhaQueSome);
    tocar('Saiba mais');
    // No time is advanced here, so the route has to be followed by the unmounting itself.
    expect(app.getPathname()).toBe('/agenda');
  });

  test('from a screen above the tabs it leads back to them', () => {
    const app = abrirApp();
    tocar(/^Som e Imagem/);
    abrirEvento(/Retiro/);
    tocar('Saiba mais');
    fimDaAnimacao();
    expect(app.getPathname()).toBe('/agenda');
    // Nothing left to dismiss means that the ministry's screen was taken off the stack, not
    // covered by a second set of tabs.
    expect(router.canDismiss()).toBe(false);
  });
});

test('an address that the phone refuses is said in the sheet of that event, until the next attempt', async () => {
  const openURL = jest.spyOn(Linking, 'openURL').mockRejectedValue(new Error('no app'));
  render(<CartaoDeEvento evento={retiro} baseUrl={base} />);
  abrirEvento(/Retiro/);
  // The asynchronous `act` waits for the rejected promise, so the error is on screen before the
  // next check.
  const abrirMapa = () =>
    act(async () => fireEvent.press(screen.getByRole('link', { name: 'Abrir no mapa' })));

  await abrirMapa();
  expect(openURL).toHaveBeenLastCalledWith('https://mapas.example/sitio');
  expect(screen.getByRole('alert')).toHaveTextContent('Não foi possível abrir o endereço agora.');

  // A long list hands the card to another event, under the open sheet.
  const ceia = { ...retiro, id: 'igreja:2', titulo: 'Santa Ceia' };
  // The sheet must keep the event it was opened with, and its error, although the card beneath now
  // belongs to another.
  screen.rerender(<CartaoDeEvento evento={ceia} baseUrl={base} />);
  expect(screen.getByRole('heading', { name: 'Retiro de jovens' })).toBeTruthy();
  expect(screen.getByRole('alert')).toBeTruthy();
  abrirEvento(/Ceia/);
  expect(screen.getByRole('heading', { name: 'Santa Ceia' })).toBeTruthy();
  // The error belonged to the former event and must not show up in this one's sheet.
  expect(screen.queryByRole('alert')).toBeNull();

  await abrirMapa();
  expect(screen.getByRole('alert')).toBeTruthy();
  // From here on the phone accepts the address, and the next attempt removes the message.
  openURL.mockResolvedValue(true);
  await abrirMapa();
  expect(screen.queryByRole('alert')).toBeNull();
});

test('the sheet stays until the site has opened', async () => {
  // Only the first attempt is refused.
  const openURL = jest.spyOn(Linking, 'openURL').mockRejectedValueOnce(new Error('no app'));
  const comSite = { ...retiro, link: 'https://retiro.example' };
  render(<CartaoDeEvento evento={comSite} baseUrl={base} />);
  abrirEvento(/Retiro/);
  const abrirSite = () => act(async () => tocar('Abrir site'));

  await abrirSite();
  // Gives the sheet the time it would need to close, so finding the alert afterwards proves that
  // it stayed.
  fimDaAnimacao();
  expect(screen.getByRole('alert')).toHaveTextContent('Não foi possível abrir o endereço agora.');
  openURL.mockResolvedValue(true);
  await abrirSite();
  fimDaAnimacao();
  expect(screen.queryByRole('heading', { name: 'Retiro de jovens' })).toBeNull();
});

// In March, Brasília is three hours behind UTC and Lisbon is level with it, so 09:30 at the church
// is 12:30 on the phone. A role that is nothing but an emoji leaves no text and so no pill. An
// hour that can't be read takes the duration and the phone's line away with it, even though an end
// is given.
test.each([
  [
    {},
    '🎸 Guitarra',
    '09:30 · horário de Brasília12:30 no horário do aparelhoSítioVocê serve · Guitarra',
  ],
  [
    { horaFim: '10:15' },
    '🎸',
    '09:30 · horário de Brasília · 45min12:30 no horário do aparelhoSítio',
  ],
  [{ hora: 'manhã', horaFim: '10:15' }, '', 'Horário a confirmarSítio'],
])('the card of an event with %j for a "%s" in Lisbon reads %s', (campos, funcao, texto) => {
  render(
    <EventCard
      event={{ ...retiro, ...campos }}
      serving={{ funcao }}
      open={() => {}}
      deviceZone="Europe/Lisbon"
    />,
  );
  // The texts of the button are compared as one string, which is why the lines run together
  // without spaces.
  expect(screen.getByRole('button')).toHaveTextContent(`Retiro de jovens${texto}`);
});

test('a picture that can not be loaded gives way for good, but not to another one', () => {
  // The name starts with a space and a small letter, and still has to give the initial "D".
  const rosto = (foto: string) => (
    <RostoDaCrianca nome=" davi" foto={foto} indice={7} baseUrl={base} />
  );
  const inicial = () => screen.queryByText('D', { includeHiddenElements: true });
  render(rosto('/api/arquivos/a.png'));
  expect(inicial()).toBeNull();
  // Finds the picture by a prop that `Imagem` sets and makes it report a failed load, which leads
  // to `aoFalhar`.
  fireEvent(screen.UNSAFE_getByProps({ contentFit: 'cover' }), 'error');
  // The same address again must keep the initial, since the failed address is remembered; `b.png`
  // differs from it and gets its own chance.
  screen.rerender(rosto('/api/arquivos/a.png'));
  expect(inicial()).not.toBeNull();
  screen.rerender(rosto('/api/arquivos/b.png'));
  expect(inicial()).toBeNull();
});
