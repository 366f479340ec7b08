import {
  formatNoticeRelativeAge,
  parseNoticeBodySegments,
} from '@/features/communication/avisos/links';

/** The links are marked, the rest stays as it is. */
const lido = (corpo: string) =>
  parseNoticeBodySegments(corpo)
    .map((parte) =>
      parte.kind === 'text'
        ? parte.text
        : `[${parte.text}|${parte.destino.kind === 'external' ? parte.destino.url : parte.destino.route}]`,
    )
    .join('');

test.each([
  [
    'Inscrições (https://site.example/a_(b)). Corre!',
    'Inscrições ([https://site.example/a_(b)|https://site.example/a_(b)]). Corre!',
  ],
  ['Veja /app/agenda, e venha', 'Veja [/app/agenda|/(member)/(tabs)/agenda], e venha'],
  ['HTTPS://SITE.example', '[HTTPS://SITE.example|https://site.example/]'],
  // Places that the phone doesn't have, that aren't the app's, or that climb out of it.
  ...[
    '/app/presenca',
    '/application',
    '/APP/agenda',
    '/app/../admin',
    'a/app/agenda',
    'javascript:alert(1)',
    // It opens the second one.
    'https://membros.example@golpe.example/entrar',
    `https://site.example/${'a'.repeat(490)}`,
  ].map((texto) => [texto, texto]),
  ['', ''],
])('"%s" is read as "%s"', (corpo, esperado) => expect(lido(corpo ?? '')).toBe(esperado));

test.each([
  ['2027-03-10T12:00:00Z', 'hoje'],
  ['2027-03-09T11:00:00Z', 'ontem'],
  ['2027-03-08T11:00:00Z', 'há 2 dias'],
  ['2027-03-11T11:00:00Z', 'hoje'],
  ['', ''],
])('a notice of %s reads "%s"', (criadoEm, idade) => {
  expect(formatNoticeRelativeAge(criadoEm, Date.parse('2027-03-10T12:00:00Z'))).toBe(idade);
});
