/*
 * Checks with tables of inputs and results how an event's link, colour and serving line, and a
 * ministry's subtitle, are derived. Each row runs as a test of its own and shares no state with
 * the others. The colours come from the light palette, which `eventColor` uses by default.
 */
import { subtituloDoMinisterio } from '@/design/cards/CartaoDeMinisterio';
import { destinoDoEvento, eventColor, textoDeQuemServe } from '@/design/cards/evento';
import { coresClaras } from '@/design/theme';

const app = (rota: string) => ({ tipo: 'app', rota });

// Query and hash are cut off before trailing slashes, so "/app/agenda/?x=1#topo" is looked up as
// "/app/agenda". A path that the map doesn't hold opens nothing.
test.each([
  ['/app/', app('/(member)/(tabs)')],
  ['/app/agenda/?x=1#topo', app('/(member)/(tabs)/agenda')],
  ['/app/programacao#a?b', app('/(member)/(tabs)/agenda')],
  ['/app/ministerios/disponibilidade', app('/(member)/ministries/availability')],
  ['https://Igreja.example', { tipo: 'externo', url: 'https://igreja.example/' }],
  ['/', undefined],
  ['/APP/AGENDA', undefined],
  ['/app/Oracao', undefined],
  ['/app/biblia/123', undefined],
  ['//igreja.example/app', undefined],
  ['/app\\agenda', undefined],
  [undefined, undefined],
])('the link %s of an event opens %j', (link, destino) => {
  expect(destinoDoEvento(link)).toEqual(destino);
});

// Only a leading emoji goes, with its skin tone, joined parts and the spaces after it.
test.each([
  ['🎸 Guitarra', 'Você serve · Guitarra'],
  ['🎙️ Voz', 'Você serve · Voz'],
  ['👩🏽‍🍳  Cozinha', 'Você serve · Cozinha'],
  ['Som 🎚️', 'Você serve · Som 🎚️'],
  ['🎸', 'Você serve'],
])('who serves as "%s" reads "%s"', (funcao, texto) => {
  expect(textoDeQuemServe(funcao)).toBe(texto);
});

// `ministerioCor` counts only where `origem` is "ministerio"; "azul" is no hex colour, so
// `primaria` stands in.
test.each([
  [{ origem: 'igreja', tipo: 'culto', ministerioCor: '#112233' }, coresClaras.dado],
  [{ origem: 'igreja' }, coresClaras.dado],
  [{ origem: 'igreja', tipo: 'bazar' }, coresClaras.agora],
  [{ origem: 'ministerio', ministerioCor: '#123' }, '#112233'],
  [{ origem: 'ministerio', ministerioCor: 'azul' }, coresClaras.primaria],
] as const)('the event %j has the colour %s', (evento, cor) => {
  expect(eventColor(evento)).toBe(cor);
});

test.each([
  [true, ['repertorio', 'conversa'], 'Escala, repertório e conversa'],
  [false, ['repertorio'], 'Escala, repertório e avisos'],
  [true, ['conversa'], 'Escala, avisos e conversa'],
  [false, ['conversa'], 'Avisos, encontros e conversa'],
  [true, undefined, 'Escala, avisos e equipe'],
  [false, [], 'Avisos, encontros e liderança'],
])('a ministry (serving: %s) with %j reads "%s"', (servico, modulos, texto) => {
  expect(subtituloDoMinisterio({ servico, modulos })).toBe(texto);
});
