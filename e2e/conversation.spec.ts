/*
 * Plays out ministry conversations between phones, over a failing line and after time away, and
 * compares what is shown with the messages the church holds. Small helpers write messages and find
 * them by the label that is read aloud. Several tests go from the list into a conversation and
 * back, because the counts of new messages change along that path. Reading is reported by a
 * request whose path ends in /lida, and tests wait for it before they rely on a lower count.
 */
import type { Locator, Page } from '@playwright/test';
import type { RunningChurch } from '@/local-church/server';
import { aba, abrir, apertarAntes, botao, expect, test, titulo } from './support/test';

const GERAL = '/ministries/conversa?ministerio=min-louvor';
const ENVIAR = 'POST /api/ministerios/*/mensagens';

/**
 * exact is needed, because the label of a deleted message also contains "mensagem" and a partial
 * match ignores case.
 */
const campo = (page: Page) => page.getByLabel('Mensagem', { exact: true });
/** As it is read aloud: author, text, time. */
const mensagem = (page: Page, quem: string, texto: string) =>
  page.getByLabel(new RegExp(`^${quem}, (.*, )?${texto}, \\d\\d:\\d\\d`));
const naoEnviada = (page: Page) => page.getByText('Não enviada. Toque para tentar de novo.');

async function escrever(page: Page, texto: string) {
  await campo(page).fill(texto);
  await botao(page, 'Enviar').click();
}

/**
 * Holds the mouse down for half a second, since a plain click would be too short to bring up the
 * choice to delete.
 */
async function segurar(page: Page, alvo: Locator) {
  await alvo.hover();
  await page.mouse.down();
  await page.waitForTimeout(500);
  await page.mouse.up();
}

/**
 * Counts exact texts in the church: 0 would mean a message was lost, 2 that it was sent twice.
 */
const naIgreja = ({ church }: RunningChurch, texto: string) =>
  church.mensagens.rows().filter((uma) => uma.texto === texto).length;

test('two people write, delete and clear, and what is new counts on both sides', async ({
  page,
  outroCelular,
  igreja,
}) => {
  await abrir(outroCelular, 'davi', '/ministries/louvor?aba=conversa');
  await expect(aba(outroCelular, 'Conversa (5)')).toBeVisible();
  await botao(outroCelular, /^Geral, 2 mensagens novas, Joana: Levo água/).click();
  await expect(titulo(outroCelular, 'Geral')).toBeVisible();
  await expect.poll(() => igreja.requests.some(({ path }) => path.endsWith('/lida'))).toBe(true);
  await botao(outroCelular, 'Voltar').click();
  // Five were new and the two in Geral have been read, which leaves three. Ana's message then
  // makes four.
  await expect(aba(outroCelular, 'Conversa (3)')).toBeVisible();

  await abrir(page, 'ana', GERAL);
  await escrever(page, '  Cheguei, gente!  ');
  await expect(mensagem(page, 'Você', 'Cheguei, gente!')).toBeVisible();
  await expect(campo(page)).toHaveValue('');
  await expect(aba(outroCelular, 'Conversa (4)')).toBeVisible();
  await botao(outroCelular, /^Geral, 1 mensagem nova, Ana: Cheguei, gente!/).click();
  await expect(mensagem(outroCelular, 'Ana Souza', 'Cheguei, gente!')).toBeVisible();

  // While both look at it, nothing counts as new.
  await escrever(outroCelular, 'Que bom!');
  await expect(mensagem(page, 'Davi Lima', 'Que bom!')).toBeVisible();
  await segurar(page, mensagem(page, 'Você', 'Cheguei, gente!'));
  await botao(page, 'Apagar para todos').click();
  await expect(mensagem(outroCelular, 'Ana Souza', 'mensagem apagada').last()).toBeVisible();
  await expect(mensagem(page, 'Davi Lima', 'Que bom!')).toHaveRole('article');

  await botao(outroCelular, 'Limpar conversa').click();
  await botao(outroCelular, 'Limpar conversa').click();
  for (const celular of [page, outroCelular]) {
    await expect(celular.getByText('Que bom!')).toHaveCount(0);
    // The note of a deleted message outlasts the clearing, though the list then calls the
    // conversation empty.
    await expect(celular.getByText('Mensagem apagada').last()).toBeVisible();
  }
  await botao(outroCelular, 'Voltar').click();
  await expect(botao(outroCelular, 'Geral, Nenhuma mensagem ainda')).toBeVisible();
});

test('what the line makes of it, one message comes of it, and none looks sent before', async ({
  page,
  igreja,
}) => {
  await abrir(page, 'ana', '/ministries/louvor?aba=conversa');
  await botao(page, /^Geral/).click();
  await expect(mensagem(page, 'Joana Pires', 'Levo água e café para todo mundo.')).toBeVisible();

  // The reply is lost, and so is the answer to what became of it.
  const semResposta = igreja.disturb(ENVIAR, { kind: 'reset' });
  const semLeitura = igreja.disturb('GET /api/ministerios/*/mensagens', { kind: 'reset' });
  // The live streams are cut as well, or they could still tell the phone that the message arrived.
  igreja.streams.kill();
  await escrever(page, 'Estou no ônibus');
  await expect(naoEnviada(page)).toBeVisible();
  // Sending works again while reading still fails, so the phone can't yet look up what became of
  // the first message.
  semResposta();
  // Two taps at once, the second one before the app could draw anything.
  await campo(page).fill('Trânsito parado');
  await botao(page, 'Enviar').evaluate((enviar: HTMLElement) => {
    enviar.click();
    enviar.click();
  });
  semLeitura();
  await expect(mensagem(page, 'Você', 'Trânsito parado')).toHaveCount(1);

  // With no connection at all, and the ministry closed meanwhile.
  await page.context().setOffline(true);
  await escrever(page, 'Chego às oito');
  // One or two messages may be marked here, depending on how far the first has got, so no number
  // is expected.
  await expect(naoEnviada(page)).not.toHaveCount(0);
  await botao(page, 'Voltar').click();
  await botao(page, 'Voltar para a tela anterior').click();
  await page.context().setOffline(false);
  await botao(page, /^Louvor/).click();
  await aba(page, /^Conversa/).click();
  await botao(page, /^Geral/).click();
  // The one left is the message written offline, which outlived the closing of the ministry.
  // 'Estou no ônibus' no longer passes for unsent.
  await expect(naoEnviada(page)).toHaveCount(1);
  await mensagem(page, 'Você', 'Chego às oito').click();
  await expect(naoEnviada(page)).toHaveCount(0);
  for (const texto of ['Estou no ônibus', 'Trânsito parado', 'Chego às oito']) {
    expect(naIgreja(igreja, texto), texto).toBe(1);
    await expect(mensagem(page, 'Você', texto)).toHaveCount(1);
  }
});

test('of sixty messages that came while the app slept, each can be read', async ({
  page,
  igreja,
}) => {
  await abrir(page, 'ana', GERAL);
  await expect(mensagem(page, 'Joana Pires', 'Levo água e café para todo mundo.')).toBeVisible();
  // Makes the page believe it is hidden, or visible again. The event is sent by hand, because
  // redefining the property fires none.
  const dormir = (escondida: boolean) =>
    page.evaluate((agora) => {
      // configurable lets the second call redefine the property; without it, waking up would
      // throw.
      Object.defineProperty(document, 'visibilityState', {
        configurable: true,
        get: () => (agora ? 'hidden' : 'visible'),
      });
      document.dispatchEvent(new Event('visibilitychange'));
    }, escondida);
  await dormir(true);
  // The streams must be closed first, or the messages below would arrive live and prove nothing
  // about waking up.
  await expect.poll(() => igreja.streams.open()).toEqual([]);
  const { mensagens } = igreja.church;
  const ultima = mensagens.get('geral-min-louvor-55');
  if (!ultima) throw new Error('The conversation has another end.');
  for (let i = 1; i <= 60; i++) {
    // The copies follow the original one second apart, so their order is certain and Recado 60 is
    // a minute later than it.
    const criada_em = new Date(Date.parse(ultima.criada_em) + i * 1000).toISOString();
    mensagens.put({ ...ultima, id: `noite-${i}`, texto: `Recado ${i}`, criada_em });
  }
  await dormir(false);

  await expect(page.getByText('Recado 60', { exact: true })).toBeVisible();
  // Gathers the texts across scroll steps, so the sixty need not be in the page at the same time.
  const vistos = new Set<string>();
  await page.getByText('Recado 60', { exact: true }).hover();
  // toPass repeats the block until the set is full. The texts are taken before the wheel turns, so
  // the lowest ones are not missed.
  await expect(async () => {
    for (const texto of await page.getByText(/^Recado \d+$/).allTextContents()) vistos.add(texto);
    await page.mouse.wheel(0, -300);
    expect(vistos.size).toBe(60);
  }).toPass();
  await expect(page.getByText('Levo água e café para todo mundo.')).toBeVisible();
});

test('what all ministries of a service read is read in all of them, and the side chosen last opens', async ({
  page,
  igreja,
}) => {
  await abrir(page, 'marta', '/ministries');
  // Stands on the list while Mídia has something new. It must be gone at the end, though Marta
  // does her reading inside Louvor.
  const daMidia = page.getByLabel(/^Mídia e Transmissão: \d+ mensage(m|ns) novas? na conversa$/);
  await expect(daMidia).toBeVisible();
  await botao(page, /^Louvor/).click();
  await aba(page, /^Conversa/).click();
  await botao(page, /^Vigília da família, Qua, 10 mar, Todos, /).click();
  await expect(aba(page, 'Todos')).toHaveAttribute('aria-selected', 'true');
  // The text becomes part of a pattern, so .* stands for the rest of the message.
  await expect(mensagem(page, 'Kézia Prado', 'O Kids vai subir .*')).toBeVisible();
  await expect.poll(() => igreja.requests.some(({ path }) => path.endsWith('/lida'))).toBe(true);

  // What is being written waits on its own side.
  await campo(page).fill('Para todos');
  await aba(page, /^Só Louvor, 2 mensagens novas$/).click();
  await expect(campo(page)).toHaveValue('');
  await escrever(page, 'Só para nós');
  await expect(mensagem(page, 'Você', 'Só para nós')).toBeVisible();
  await aba(page, /^Todos/).click();
  await expect(campo(page)).toHaveValue('Para todos');
  await expect(mensagem(page, 'Você', 'Só para nós')).toHaveCount(0);
  await aba(page, /^Só Louvor/).click();

  await botao(page, 'Voltar').click();
  await botao(page, /^Vigília da família/).click();
  await expect(aba(page, 'Só Louvor')).toHaveAttribute('aria-selected', 'true');
  await botao(page, 'Voltar').click();
  await botao(page, 'Voltar para Ministérios').click();
  await expect(daMidia).toHaveCount(0);
});

test('a service’s conversation can be read after it, and written in no more', async ({
  page,
  igreja,
}) => {
  await abrir(page, 'davi', '/ministries/louvor?aba=conversa');
  await botao(page, /^Conversas arquivadas/).click();
  await botao(page, /^Culto de celebração, Dom, 7 mar, .*Joana: A igreja cantou/).click();
  await expect(page.getByText('Louvor · Dom, 7 mar · arquivada')).toBeVisible();
  await aba(page, /^Só Louvor/).click();
  await expect(mensagem(page, 'Joana Pires', 'A igreja cantou .*')).toBeVisible();
  await expect(page.getByText(/^Conversa arquivada: o culto já passou/)).toBeVisible();
  for (const nome of ['Enviar', 'Limpar conversa']) await expect(botao(page, nome)).toHaveCount(0);
  await expect.poll(() => igreja.requests.some(({ path }) => path.endsWith('/lida'))).toBe(true);
  await botao(page, 'Voltar').click();
  // Nothing but the side may stand between date and author now, so a count of new messages there
  // would break the match.
  await expect(botao(page, /^Culto de celebração, Dom, 7 mar, Todos, Joana: /)).toBeVisible();
});

test('a leader gets into a conversation though the archive can’t be read, and the phone keeps calm', async ({
  page,
  igreja,
}) => {
  igreja.disturb('GET /api/ministerios/*/conversas/arquivadas', { kind: 'refused', status: 500 });
  await abrir(
    page,
    'davi',
    '/ministries/conversa?ministerio=min-louvor&canal=escala:louvor-2027-03-07',
  );
  await expect(campo(page)).toBeVisible();
  // Its opening ends with the read mark.
  await expect.poll(() => igreja.requests.some(({ path }) => path.endsWith('/lida'))).toBe(true);
  // Counts the requests for the archive. Once the opening has settled, five seconds may bring
  // three more at most, which a phone that asked again after each refusal would soon exceed.
  const lidas = () => igreja.requests.filter(({ path }) => path.endsWith('/arquivadas')).length;
  const antes = lidas();
  await page.waitForTimeout(5000);
  expect(lidas() - antes).toBeLessThan(4);
});

const DE_OUTRA_EQUIPE = 'louvor-2027-03-21';

/**
 * Puts Ana on the schedule by copying the first entry under her id, so its other fields are filled
 * in as for somebody who serves there. The entries already present are kept. An empty schedule
 * throws, as there is nothing to copy.
 */
function escalarAna({ church }: RunningChurch) {
  const itens = church.escalas.get(DE_OUTRA_EQUIPE)?.itens ?? [];
  const [alguem] = itens;
  if (!alguem) throw new Error('Nobody serves that day.');
  church.escalas.change(DE_OUTRA_EQUIPE, {
    itens: [...itens, { ...alguem, pessoa_id: 'pessoa-ana' }],
  });
}

test('whoever was put on a schedule a moment ago gets into its conversation', async ({
  page,
  igreja,
}) => {
  // Nobody tells the phone of it.
  igreja.disturb('GET /api/ministerios/*/stream', { kind: 'silent' });
  await abrir(page, 'ana', '/ministries/louvor?aba=conversa');
  await expect(botao(page, /^Geral/)).toBeVisible();
  await aba(page, 'Escalas').click();
  // It is hers to look at, and no longer to confirm, only on a list that was read before.
  const ver = botao(page, 'Ver a escala de Culto de celebração');
  await expect(ver).toBeVisible();
  // Ana is added just as the button is tapped, so she comes in through a list that was read before
  // she belonged to the schedule.
  await apertarAntes(ver, () => escalarAna(igreja));
  await botao(page, /^Conversa da escala/).click();
  await escrever(page, 'Obrigada pelo convite!');
  await expect(mensagem(page, 'Você', 'Obrigada pelo convite!')).toBeVisible();
});

test('a schedule shows the way to its conversation as soon as somebody is put on it', async ({
  page,
  igreja,
}) => {
  const { mensagens } = igreja.church;
  const [alguma] = mensagens.rows();
  if (!alguma) throw new Error('Nobody has written yet.');
  // Written before Ana joins, so it is not among the five counted at first. Adding her makes it
  // six and brings a fourth way into a conversation.
  mensagens.put({ ...alguma, id: 'para-a-escala', conversa: `escala:${DE_OUTRA_EQUIPE}` });
  await abrir(page, 'ana', '/ministries/louvor?aba=escala');
  const conversas = botao(page, /^Conversa de Culto de celebração/);
  await expect(conversas).toHaveCount(3);
  await expect(aba(page, 'Conversa (5)')).toBeVisible();
  escalarAna(igreja);
  await expect(conversas).toHaveCount(4);
  await expect(aba(page, 'Conversa (6)')).toBeVisible();
});

test('half a message waits while the member looks something up', async ({ page }) => {
  await abrir(page, 'ana', '/ministries/louvor?aba=conversa');
  await botao(page, /^Geral/).click();
  await campo(page).fill('O ensaio é às');
  await botao(page, 'Voltar').click();
  await botao(page, /^Geral/).click();
  // Going back takes the field off the screen, so the text must have been kept outside it.
  await expect(campo(page)).toHaveValue('O ensaio é às');
});
