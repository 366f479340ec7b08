import {
  leaderInitials,
  normalizeLeaderWhatsApp,
  normalizeMinistryLeaders,
  openLeaderWhatsApp,
} from '@/features/ministry-shell/cabecalho/leaders';

test.each([
  ['(11) 98765-4321', '5511987654321'],
  ['+55 11 98765-4321', '5511987654321'],
  ['11 8765-4321', '551187654321'],
  // Area code 55, not the country's.
  ['(55) 99876-5432', '5555998765432'],
  ['+1 415 555 0100', undefined],
  ['0800 123 4567', undefined],
  ['11 98765-4321 (Ana)', undefined],
  ['11987654321?x=1', undefined],
  [`11 98765-4321${' '.repeat(18)}0`, undefined],
  ['', undefined],
])('the number %s is called as %s', (texto, digits) => {
  expect(normalizeLeaderWhatsApp(texto)?.digits).toBe(digits);
});

test.each([
  ['Ana da Silva', 'AS'],
  ['bia', 'BI'],
  ['João Pedro de Souza Lima', 'JL'],
  ['de da', 'D'],
  ['Ana de', 'AN'],
  [' ', '?'],
])('%s is short for %s', (nome, sigla) => {
  expect(leaderInitials(nome)).toBe(sigla);
});

test('each leader once, with a colour by place', () => {
  const lideres = normalizeMinistryLeaders([
    { userId: 'a', nome: ' Ana   Souza ' },
    { userId: 'a', nome: 'Outra' },
    { userId: '', nome: 'Caio' },
    { userId: ' ', nome: 'CAIO' },
    { userId: 'x', nome: ' ' },
    { userId: 'b', nome: 'Bia', whatsapp: '11987654321' },
  ]);
  expect(
    lideres.map(({ fullName, avatarColor, contactAccessibilityLabel }) => [
      fullName,
      avatarColor,
      contactAccessibilityLabel,
    ]),
  ).toEqual([
    ['Ana Souza', '#2f8a73', 'Ana Souza, sem WhatsApp cadastrado'],
    ['Caio', '#cc7a26', 'Caio, sem WhatsApp cadastrado'],
    ['Bia', '#7a5ccc', 'Conversar com Bia no WhatsApp'],
  ]);
});

test.each([
  [{ hasWhatsapp: false }, true, 'Este líder não possui WhatsApp cadastrado.'],
  [
    { hasWhatsapp: true, whatsappUrl: 'https://wa.me/5511987654321?text=x' },
    true,
    'O link de contato do WhatsApp é inválido.',
  ],
  [
    { hasWhatsapp: true, whatsappUrl: 'https://wa.me/5511987654321' },
    false,
    'Não foi possível abrir o WhatsApp para este contato.',
  ],
  [{ hasWhatsapp: true, whatsappUrl: 'https://wa.me/5511987654321' }, true, undefined],
])('opening a chat with %j', async (lider, abre, errorMessage) => {
  const resultado = await openLeaderWhatsApp(lider, async () => abre);
  expect(resultado.ok ? undefined : resultado.errorMessage).toBe(errorMessage);
});
