/*
 * Walks the app's Android script through long visits on a simulated phone, against a church server
 * that runs in this process. `visit` prepares the script, signs in as one account after another
 * and hands the phone to the tours, which press labels and wait for texts; where the screen proves
 * too little, it reads the church's own data and requests. The tours depend on their order: many
 * start on the page where the one before ended, and what they change in the church stays. A new
 * phone starts the app afresh, but the church and the sign-in carry over. The first error or
 * timeout ends the process with code 1.
 */
import { readFileSync } from 'node:fs';
import { setTimeout as sleep } from 'node:timers/promises';
import { inspect } from 'node:util';
import { MESES, rotuloDoMes } from '@/core/domain/datas';
import { somarMeses } from '@/core/domain/meses';
import { startChurch } from '@/local-church/server';
import { startPhone } from './phone';

/** The app's Android script. Without one it is built here, and all the phone hears is shown. */
const [given] = process.argv.slice(2);

const heard: string[] = [];
/**
 * Kept outside `visit` so that `fail` can print what the screen shows; each restart of the app
 * replaces it.
 */
let phone: ReturnType<typeof startPhone> | undefined;

/**
 * With a given script the lines are only collected, and the last ten come out if something fails.
 * Without one they are printed at once as well.
 */
function log(text: string) {
  heard.push(text);
  if (!given) console.log(text);
}

/** The first error tells most. */
function fail(error: unknown) {
  // `inspect` also shows the stack and any cause; twenty lines keep the start of it readable.
  const lines = inspect(error).split('\n').slice(0, 20);
  console.error([...heard.slice(-10), '', ...lines].join('\n'));
  console.error(`\nOn the screen: ${phone?.texts().join(' | ')}`);
  process.exit(1);
}

/**
 * Used both ways: opened in an app that is already running, and as the link that starts a new one.
 */
const LINK = 'orvu://cadastro?convite=convite-da-lia';
/** Android has two ways to tell an app which link opened it, and both are asked. */
const openedByLink = {
  IntentAndroid: { getInitialURL: async () => LINK },
  ExpoLinking: { getLinkingURL: () => LINK },
};

/**
 * Asks every 100 ms, the first time at once. When the limit has passed, the signal makes `sleep`
 * reject, so a condition that never comes true ends in an error and not in an endless loop.
 */
async function until(isSo: () => boolean, limit = 30_000) {
  const signal = AbortSignal.timeout(limit);
  while (!isSo()) await sleep(100, undefined, { signal });
}

/** Sounds go on, fade and end while another app is in front and the app's own timers stand still. */
async function makeMusic({ press, leave, comeBack, speaker }: ReturnType<typeof startPhone>) {
  // What sounds must match in number and order, each by a part of its name. Without names this
  // waits for silence.
  const hear = (...files: string[]) =>
    until(() => {
      const heard = speaker.hear();
      return heard.length === files.length && files.every((file, i) => heard[i]?.includes(file));
    });
  // Without a title this waits until the lock screen shows nothing.
  const showsOnLockScreen = (title?: string) => until(() => speaker.lockScreen() === title);

  if (speaker.isLoaded()) throw new Error('The app loads its sounds before anybody wants one.');
  await press('Ferramentas');
  await press('Tocar o pad em G');
  await hear('padg');
  leave();
  // The app is behind another one here, so Pause and Play reach it from outside its own screen.
  speaker.press('Pause');
  await hear();
  speaker.press('Play');
  await hear('padg');
  comeBack();
  await press('Tom A');
  // The old pad fades out while the new one fades in, so for a time both sound. After `leave` only
  // A may remain, which shows that the fade ends without the app in front.
  await hear('padg', 'pada');
  leave();
  await hear('pada');
  comeBack();

  await press('Começar o metrônomo');
  await hear('pada', 'made by the app');
  leave();
  // Pause silences the pad alone. The metronome goes on and gives the lock screen its title; once
  // it stops, the title returns to the pad, which is still paused.
  speaker.press('Pause');
  await hear('made by the app');
  await showsOnLockScreen('Metrônomo');
  comeBack();
  await press('Parar o metrônomo');
  await showsOnLockScreen('Pad em A');
  await press('Tocar o pad em A');
  await hear('pada');
  await press('Parar o pad');
  leave();
  // With the pad and the metronome both stopped, the lock screen must be empty.
  await showsOnLockScreen();
  comeBack();
  speaker.plug();
  await press('Tocar o pad em A');
  await hear('pada');
  // The interruption silences the pad, and its end brings the pad back without a press in the app.
  speaker.interrupt('began');
  await hear();
  speaker.plug();
  speaker.interrupt('ended', true);
  await hear('pada');
  await press('Parar o pad');
  await hear();
  await press('Lá, A');
  await hear('piano');
}

/** A treasurer books an offering, and reverses it. */
async function keepTheBooks(phone: ReturnType<typeof startPhone>, day: string) {
  await phone.press('Ministérios');
  await phone.press('Jovens, Ministério de convivência');
  await phone.press('Gestão');
  await phone.press('Caixa. Entradas, saídas e o saldo');
  await phone.press('Nova entrada');
  await phone.type('Ex.: Oferta do culto dos homens', 'Oferta do culto');
  // Typed digits count as whole reais: 80 becomes R$ 80,00 on the button, not R$ 0,80.
  await phone.type('0,00', '80');
  await phone.press('Lançar R$ 80,00');
  await phone.see('Entrada lançada.');
  // The day is written as year, month, day, so 2026-03-08 appears in the label as 08/03.
  await phone.press(`Oferta do culto, ${day.slice(8)}/${day.slice(5, 7)}, + R$ 80,00`);
  await phone.press('Estornar Oferta do culto');
  await phone.type('Ex.: lançado em duplicidade', 'Lançada duas vezes');
  await phone.press('Estornar');
  await phone.see('Lançamento estornado. Os dois ficam no extrato, riscados.');
}

/** She books this month's dues of somebody who is in arrears, and reverses that. */
async function keepTheDues({ press, see, type }: ReturnType<typeof startPhone>, day: string) {
  const month = rotuloDoMes(day);
  // Starts on the cash page of Jovens, where `keepTheBooks` ends.
  await press('Voltar para Jovens');
  await press('Mensalidades. Quem pagou e quem está em atraso');
  await press('João Pedro Macedo: 9 meses · R$ 200,00. Abrir');
  await press(`${month}: em aberto. Registrar pagamento`);
  await press('Registrar R$ 25,00');
  await see('Pagamento de R$ 25,00 registrado.');
  // The payment must show in the list at once: 9 months become 8, and 200 − 25 leaves R$ 175,00.
  // The reversal is made from this same entry.
  await press('João Pedro Macedo: 8 meses · R$ 175,00. Abrir');
  await press(`Estornar Mensalidade de ${month}`);
  await type('Ex.: registrado na pessoa errada', 'Era da Ana');
  await press('Estornar');
  await see('Pagamento estornado. Os meses dele voltaram a ficar em aberto.');
}

/** And she opens a bazaar, with somebody who takes part and pays. */
async function runAnAction({ press, see, type, back }: ReturnType<typeof startPhone>) {
  // The sheet of the person from `keepTheDues` is still open; it has to go before the page's own
  // way back can be pressed.
  back();
  await press('Voltar para Jovens');
  await press('Ações. Acampamentos, eventos e arrecadações');
  await press('Nova ação');
  await type('Ex.: Acampamento 2026', 'Bazar');
  await type('0,00', '30');
  await press('Criar ação');
  await press('Participantes');
  await press('Ana Souza');
  await press('Salvar participantes');
  await press('Ana Souza, Sem pagamento. Abrir a ficha');
  await press('Registrar pagamento');
  // Nobody types an amount here: the 30 given as the price of the action is what the payment
  // proposes.
  await press('Registrar R$ 30,00');
  await see('Contribuição de R$ 30,00 registrada.');
}

/** A leader records when somebody can't serve, takes that back, and asks the team about a month. */
async function askTheTeam(phone: ReturnType<typeof startPhone>, month: string) {
  await phone.press('Indisponibilidades. Quem não pode em cada dia');
  await phone.press('Registrar indisponibilidade');
  await phone.press('Escolher Bruna Martins');
  await phone.press('Toda semana');
  await phone.press('Toda quarta');
  // The label has changed from choosing to replacing, so Bruna is still chosen after the steps
  // about the weekday.
  await phone.see('Trocar Bruna Martins por outra pessoa');
  await phone.press('Registrar');
  await phone.press('Desfazer');
  await phone.see('Pronto, voltou como estava.');
  await phone.press('Voltar para Louvor');
  await phone.press('Disponibilidade. Pedir e ver em quais cultos cada um pode');
  await phone.press(`Pedir para ${month}`);
  // Counts the team as it is before `lookAfterTheTeam` adds Sara, so the order of the two tours
  // matters.
  await phone.press('Enviar para 11 pessoas');
  await phone.see('Pergunta enviada pelo app para 11 pessoas.');
}

/** Back leaves a step of the form before it leaves the form, and then the app asks first. */
async function planARehearsal({ press, type, see, back, answer }: ReturnType<typeof startPhone>) {
  await press('Escalas');
  await press('Nova escala');
  await press('Só do ministério: ensaio, reunião ou evento interno. Só o Louvor vê');
  await type('Ex.: Ensaio', 'Ensaio geral');
  // The title is already typed, so leaving would lose it and the app asks.
  back();
  await answer('Continuar editando');
  await press('Roteiro');
  await press('Novo momento');
  await see('Pôr no roteiro');
  // This closes the new moment but not the form, as the next press still finds its button.
  back();
  await press('Novo momento');
  await type('Oração de abertura, Palavra, Avisos…', 'Afinação');
  await press('Salvar escala');
  await see('Roteiro, 1 momento');
  await press('Editar escala');
  await see('Editar escala');
  // Nothing was changed this time, so back leaves the editor without a question.
  back();
  await see('Roteiro, 1 momento');
  back();
}

/** The kids' team takes a child out of its room, by the roll call. */
async function takeAChildOut(phone: ReturnType<typeof startPhone>) {
  // A new phone still has the leader's session, so he has to sign out before the kids' team can
  // sign in.
  await phone.press('Perfil');
  await phone.press('Sair');
  await phone.type('Senha', 'igreja-local');
  await phone.type('E-mail', 'kezia@orvu.test');
  await phone.press('Entrar');
  await phone.press('Ministérios');
  await phone.press('Kids, Ministério de serviço');
  await phone.press('Gestão');
  await phone.press('Salas. Que sala abre em cada culto');
  // The label holds the room's times and its head count, so it must be kept in step with the
  // church's data.
  await phone.press('Primários. 22:30 às 23:59 · check-in às 00:00 · 4/3 crianças. Ver presença');
  await phone.press('Dar saída de Bento Nogueira');
  await phone.press('Confirmar saída');
  await phone.see('Saída de Bento Nogueira registrada.');
}

/** A leader lets somebody into the team, takes them out and brings them back. */
async function lookAfterTheTeam(phone: ReturnType<typeof startPhone>) {
  await phone.press('Ministérios');
  await phone.press('Louvor, Ministério de serviço');
  await phone.press('Gestão');
  await phone.press('Equipe. Quem faz parte, funções e vínculo');
  await phone.press('Adicionar pessoa');
  // Written in lower case on purpose of the search: it has to find Sara Melo all the same.
  await phone.type('Digite o nome', 'sara');
  await phone.press('Adicionar Sara Melo à equipe');
  await phone.see('Sara entrou na equipe.');
  phone.back();
  await phone.type('Buscar na equipe', 'sara');
  await phone.press('Opções de Sara Melo');
  // The first press picks the entry in the menu, the second confirms it. After the undo Sara stays
  // in the team.
  await phone.press('Tirar da equipe. Pede confirmação e dá para desfazer');
  await phone.press('Tirar da equipe');
  await phone.see('Não está mais na equipe.');
  await phone.press('Desfazer');
  await phone.see('Pronto, voltou como estava.');
}

/** The church asks its members to move to the store; the page below the notice stays current. */
async function heedTheNotice(script: string, church: Awaited<ReturnType<typeof startChurch>>) {
  const opened: unknown[] = [];
  const openURL = async (url: unknown) => void opened.push(url);
  // Set before the phone starts, so that the app meets the notice on its first look.
  church.church.distribuicao.publicada = { playStore: { disponivel: true } };
  phone = startPhone(script, { onError: fail, log, answers: { IntentAndroid: { openURL } } });
  await phone.press('Abrir a Play Store');
  // Until the app opens something, the first entry is undefined; `String` turns that into a text
  // that doesn't match.
  await until(() => String(opened[0]).startsWith('market://details?id='));
  const checks = () => church.requests.filter(({ path }) => path === '/api/atualizacoes').length;
  const before = checks();
  // Asks for two further checks, not one: with 3 before, it waits for the fifth. A single one
  // could have been under way already.
  await until(() => checks() > before + 1);
  phone.back();
  await phone.see('Ministérios');
  // Taken back so that the phones started later don't meet the notice.
  church.church.distribuicao.publicada = undefined;
  return phone;
}

async function visit() {
  const { androidBuild, CHURCH } = await import('../lib/android-build.mjs');
  const church = await startChurch();
  // The build carries a fixed address for the church. The server's own is known only once it runs,
  // so it is put into the text here. A build is made only when no script was given.
  const script = readFileSync(given ?? (await androidBuild('.cache/phone')), 'utf8').replaceAll(
    CHURCH,
    church.url,
  );
  phone = startPhone(script, { onError: fail, log });

  // Compares the end, as it is used on the paths that the church received and on the addresses
  // that the phone lost.
  const isCheck = (address: string) => address.endsWith('/api/atualizacoes');
  const checksHeard = () => church.requests.filter(({ path }) => isCheck(path)).length;

  await phone.press('Esqueci minha senha');
  await phone.see('Voltar');
  phone.back();

  await phone.type('Senha', 'igreja-local');
  await phone.type('E-mail', 'ana@orvu.test');
  await phone.press('Entrar');

  // The regular checks, of the access and of what the screens show, are lost while a sheet is open.
  // They are soon made up for, and the member notices nothing.
  await phone.press('Novidades');
  await until(() => checksHeard() >= 2);
  // The returned list goes on growing while the line is cut, so the next step can wait for two
  // lost checks.
  const lost = phone.cutLine();
  await until(() => lost.filter(isCheck).length >= 2);
  phone.mendLine();
  // Counted after the line is mended, so that only a new check satisfies the wait; its limit is 10
  // seconds instead of the usual 30.
  const before = checksHeard();
  await until(() => checksHeard() > before, 10_000);
  await phone.see('Fechar');
  phone.back();

  await phone.press('Ministérios');
  await phone.press('Louvor, Ministério de serviço');
  // The ministry's page holds one live stream. It must close while the app is away, and coming
  // back must open exactly one again.
  await until(() => church.streams.open().length === 1);
  phone.leave();
  await until(() => church.streams.open().length === 0);
  phone.comeBack();
  await until(() => church.streams.open().length === 1);

  // Back leaves a page of the filters before it leaves them.
  await phone.press('Escalas');
  await phone.press('Filtrar escalas');
  await phone.press('Tipo: Cultos e só do Louvor');
  await phone.press('Só do Louvor');
  phone.back();
  // The choice shows in the list of filters, so back went up one page and kept it.
  await phone.see('Tipo: Só do Louvor');
  phone.back();
  await phone.press('Modo de ver: Linha do tempo');
  await phone.press('Calendário');
  await phone.see('Próximo mês');
  await phone.press('Repertório');
  // Back leaves an artist's songs before it leaves the ministry.
  await phone.press('Artistas');
  await phone.press('Coral da Serra');
  await phone.see('Voltar para todos os artistas');
  phone.back();
  await phone.press('Músicas');
  // The touched search field goes to the top of the page.
  await phone.type('Buscar música, artista ou álbum', 'amanhece nos');
  await phone.press('Amanhece em Nós');
  await phone.press('Tom C. Ver o campo harmônico');
  // The fifth degree of C is G, whose chord is G, B and D.
  await phone.see('V: G, Dominante, notas G, B, D');
  phone.back();
  await phone.press('Voltar para Repertório');
  await makeMusic(phone);
  await phone.press('Conversa (5)');
  await phone.press('Geral');
  await phone.type('Mensagem', 'Cheguei!');
  await phone.press('Enviar');
  // Looks in the church's data, since the text on the screen wouldn't prove that the message was
  // delivered.
  const arrived = () => church.church.mensagens.rows().some(({ texto }) => texto === 'Cheguei!');
  await until(arrived);
  await phone.press('Voltar');
  await phone.press('Voltar para Ministérios');

  await phone.press('Ativar modo escuro');
  await phone.see('Ativar modo claro');
  phone.reopen();

  // No sign-in comes first, so the session has outlived the reopening.
  for (const tab of ['Agenda', 'Ministérios', 'Início', 'Perfil']) await phone.press(tab);
  await phone.press('Novidades');
  phone.leave();
  // The account is closed while the app is away; coming back must be enough for it to notice,
  // without a press.
  church.church.perfis.change('conta-ana', { ativo: false });
  phone.comeBack();
  await phone.see('Conta inativa');
  await phone.press('Sair');
  await phone.see('E-mail');
  phone.openLink(LINK);
  await phone.see('Você foi convidado');

  // Now the app isn't running yet, so it has to ask Android for the link by itself.
  phone = startPhone(script, { onError: fail, log, answers: openedByLink });
  await phone.see('Você foi convidado');

  // Back leaves a form of the profile before it leaves the profile.
  phone = startPhone(script, { onError: fail, log });
  await phone.type('Senha', 'igreja-local');
  await phone.type('E-mail', 'novo@orvu.test');
  await phone.press('Entrar');
  await phone.press('Perfil');
  await phone.press('Responder ao cadastro opcional');
  await phone.see('Pular cadastro');
  phone.back();
  // Pressing this also proves that back ended on the profile.
  await phone.press('Sair');

  // A leader listens to a song and takes it into the repertoire.
  await phone.type('Senha', 'igreja-local');
  await phone.type('E-mail', 'davi@orvu.test');
  await phone.press('Entrar');
  await phone.press('Ministérios');
  await phone.press('Louvor, Ministério de serviço');
  await phone.press('Repertório');
  await phone.press('Adicionar música');
  await phone.type('Buscar música no Deezer', 'manhã graça');
  await phone.press('Ouvir prévia de Manhã de Graça');
  await phone.see('Parar prévia');
  await phone.press('Manhã de Graça');
  await phone.press('Escolher o tom');
  await phone.press('Tom D');
  await phone.press('Cadastrar música');
  await phone.see('Editar música');
  phone.back();

  // Back leaves the choice of a person before it leaves the service.
  for (const { id } of church.church.escalas.rows()) church.church.escalas.delete(id);
  // The schedules were deleted just above, so the Sunday still has its vocal post open.
  await phone.press('Gestão');
  await phone.press('Gerenciar escalas');
  await phone.press('Próximo mês');
  await phone.press('Domingo');
  await phone.press('Escolher Vocal');
  await phone.see('Voltar aos postos');
  phone.back();
  await phone.press('Escolher Vocal');
  await phone.press('Escolher Bruna Martins');
  await phone.see('Bruna em vocal');
  await phone.press('Desfazer');
  await phone.see('Pronto, voltou como estava.');
  phone.back();
  await phone.press('Montar automaticamente');
  await phone.press('Dividir por igual');
  phone.back();
  await phone.press('Voltar para Louvor');
  // The day comes from the church's clock, not from the machine's, so that labels with dates agree
  // with its data.
  const { dia } = church.church.agora();
  // Names the month two months ahead: from 2026-11 that is 2027-01, whose "01" gives index 0, the
  // first name in the list.
  await askTheTeam(phone, MESES[Number(somarMeses(dia.slice(0, 7), 2).slice(5)) - 1] ?? '');
  await phone.press('Voltar para Louvor');
  await planARehearsal(phone);

  // A new start leaves behind whatever page was open; the leader stays signed in, as the stored
  // session is kept.
  phone = startPhone(script, { onError: fail, log });
  await lookAfterTheTeam(phone);
  phone = await heedTheNotice(script, church);
  await keepTheBooks(phone, dia);
  await keepTheDues(phone, dia);
  await runAnAction(phone);
  phone = startPhone(script, { onError: fail, log });
  await takeAChildOut(phone);
  // The church's server is still running and would keep the process alive, so success has to end
  // it explicitly.
  process.exit();
}

// Registered before `visit` starts. Nobody awaits that call, so a failed step arrives as an
// unhandled rejection, and an error thrown in a timer as an uncaught exception.
process.on('uncaughtException', fail);
process.on('unhandledRejection', fail);
visit();
