/*
 * Cuts requests, replies and lists under creates that look before they send again, and checks
 * which records are left in the end. Two small churches in memory serve most tests: quadro, whose
 * records can be corrected, and livro, whose entries can only be reversed and booked anew. The
 * linha flags are switched between presses to play a connection that fails and recovers. An
 * unfinished create is remembered across calls, so each test uses a name or request of its own to
 * stay apart from the others.
 */
import { ApiError, connectionFailed } from '@/core/api/errors';
import {
  criarConferindo,
  type EnviosDoFormulario,
  novosEnvios,
} from '@/core/data/criar-conferindo';
import { gravarConferindo } from '@/core/data/escrita';

/** As on the phone. */
jest.mock('@/platform/http', () => ({
  ...jest.requireActual('@/platform/http'),
  repeatsWrites: false,
}));

type Aviso = { id: string; titulo: string };

/** A board with one notice "Ensaio", and a line to it that the test cuts. */
function quadro(nome: string) {
  const avisos: Aviso[] = [{ id: '1', titulo: 'Ensaio' }];
  const linha = { ida: true, volta: true, leitura: true };
  // A cut ida throws before the record is stored, a cut volta after it. The caller sees the same
  // error both times; only the list tells the two apart.
  const enviar = async (titulo: string): Promise<Aviso> => {
    if (!linha.ida) throw connectionFailed('cut');
    const aviso = { id: String(avisos.length + 1), titulo };
    avisos.push(aviso);
    if (!linha.volta) throw connectionFailed('cut');
    return aviso;
  };
  const envios = novosEnvios<Aviso>();
  const corrigir = (titulo: string) => async (aviso: Aviso) => {
    if (!linha.ida) throw connectionFailed('cut');
    aviso.titulo = titulo;
    return aviso;
  };
  // conhecidos is a copy taken at the press, because avisos grows while the create runs and would
  // count the new record among the old ones. Only salvar passes envios, which ties its presses
  // together as one form even when the title differs.
  const criar = (titulo: string, sessionId = 'ontem', emFormulario = false) =>
    criarConferindo({
      scope: { baseUrl: 'b', sessionId, userId: 'u', access: 'member' },
      pedido: [nome, titulo],
      criar: () => enviar(titulo),
      listar: async () => {
        if (!linha.leitura) throw connectionFailed('cut');
        return [...avisos];
      },
      igual: (aviso) => aviso.titulo === titulo,
      conhecidos: [...avisos],
      formulario: emFormulario ? { envios, corrigir: corrigir(titulo) } : undefined,
    }).gravar();
  const salvar = (titulo: string) => criar(titulo, 'hoje', true);
  return { linha, criar, salvar, titulos: () => avisos.map(({ titulo }) => titulo) };
}

test('a create whose reply is lost is the new record in the list, not an older equal one', async () => {
  const { linha, criar, titulos } = quadro('a');
  linha.volta = false;
  await expect(criar('Ensaio')).resolves.toEqual({ id: '2', titulo: 'Ensaio' });
  expect(titulos()).toEqual(['Ensaio', 'Ensaio']);
});

test('while its outcome is unknown the next press looks, and sends nothing when it can’t', async () => {
  const { linha, criar, titulos } = quadro('b');
  linha.volta = false;
  linha.leitura = false;
  await expect(criar('Vigília')).rejects.toThrow('Falha de conexão');
  linha.volta = true;
  // The line would carry a create again, so a second sending would have resolved with id 3. The
  // rejection shows that none went out.
  await expect(criar('Vigília')).rejects.toThrow('Falha de conexão');
  linha.leitura = true;
  // This press comes from another session and already has id 2 among its conhecidos. It still gets
  // id 2, since what was known at the first press counts.
  await expect(criar('Vigília', 'hoje')).resolves.toEqual({ id: '2', titulo: 'Vigília' });
  expect(titulos()).toEqual(['Ensaio', 'Vigília']);

  // Known by now: whoever creates an equal one again means a second one.
  await criar('Vigília');
  expect(titulos()).toEqual(['Ensaio', 'Vigília', 'Vigília']);
});

test('a week later the same words are a record of their own', async () => {
  const { linha, criar, titulos } = quadro('f');
  linha.volta = false;
  linha.leitura = false;
  await expect(criar('Ensaio no sábado')).rejects.toThrow();
  linha.volta = true;
  linha.leitura = true;
  const daquiAUmaSemana = Date.now() + 7 * 86_400_000;
  // Moves only Date.now, by 7 × 86,400,000 = 604,800,000 ms. The list can be read and shows id 2,
  // yet that is no longer taken for this create, and id 3 is added.
  const relogio = jest.spyOn(Date, 'now').mockReturnValue(daquiAUmaSemana);
  await criar('Ensaio no sábado');
  relogio.mockRestore();
  expect(titulos()).toEqual(['Ensaio', 'Ensaio no sábado', 'Ensaio no sábado']);
});

test('what never arrived is sent again by the next press', async () => {
  const { linha, criar, titulos } = quadro('c');
  linha.ida = false;
  await expect(criar('Vigília')).rejects.toThrow('Falha de conexão');
  linha.ida = true;
  await criar('Vigília');
  expect(titulos()).toEqual(['Ensaio', 'Vigília']);
});

test('what is corrected in a form after a lost answer is the record that was sent', async () => {
  const { linha, salvar, titulos } = quadro('e');
  linha.volta = false;
  linha.leitura = false;
  await expect(salvar('Vigíla')).rejects.toThrow('Falha de conexão');
  linha.leitura = true;
  linha.ida = false;
  await expect(salvar('Vigília')).rejects.toThrow('Falha de conexão');
  linha.ida = true;
  // volta is still cut, so a new create would have thrown and left a third record. The press
  // resolves because it corrects id 2, which the form's envios lead to although the title has
  // changed twice.
  await expect(salvar('Vigília das 22h')).resolves.toMatchObject({ id: '2' });
  expect(titulos()).toEqual(['Ensaio', 'Vigília das 22h']);
});

test('a second, equal offering is sent, though the first one has only just shown up in the list', async () => {
  const livro: Aviso[] = [];
  const linha = { aberta: false };
  const chegando: Aviso[] = [];
  const lancar = (envios: EnviosDoFormulario<Aviso>) =>
    criarConferindo<Aviso>({
      scope: { baseUrl: 'b', sessionId: 's', userId: 'u', access: 'member' },
      pedido: ['oferta', 80],
      criar: async () => {
        const oferta = { id: `${livro.length + chegando.length + 1}`, titulo: '80' };
        (linha.aberta ? livro : chegando).push(oferta);
        if (!linha.aberta) throw connectionFailed('cut');
        return oferta;
      },
      listar: async () => [...livro],
      igual: ({ titulo }) => titulo === '80',
      formulario: { envios, corrigir: async (oferta) => oferta },
    }).gravar();
  await expect(lancar(novosEnvios(livro))).rejects.toThrow();
  linha.aberta = true;
  livro.push(...chegando.splice(0));
  // The request equals the lost one, but novosEnvios was given a list that already held id 1. That
  // entry therefore isn't taken for this form's own, and the new one gets 1 + 0 + 1 = 2.
  await expect(lancar(novosEnvios(livro))).resolves.toMatchObject({ id: '2' });
  expect(livro).toHaveLength(2);
});

test('a press on a second screen, while the first is still under way, is the same create', async () => {
  const { criar, titulos } = quadro('d');
  const [um, outro] = await Promise.all([criar('Vigília'), criar('Vigília')]);
  expect(outro).toEqual(um);
  expect(titulos()).toEqual(['Ensaio', 'Vigília']);
});

test('a refusal is final: nothing is looked up, then or at the next press', async () => {
  const recusa = new ApiError(422, 'Falta o título.');
  const listar = jest.fn(async () => []);
  const criar = () =>
    criarConferindo({
      scope: { baseUrl: 'b', sessionId: 's', userId: 'u', access: 'member' },
      pedido: ['recusado'],
      criar: () => Promise.reject(recusa),
      listar,
      igual: () => true,
      conhecidos: [],
    }).gravar();
  await expect(criar()).rejects.toBe(recusa);
  await expect(criar()).rejects.toBe(recusa);
  expect(listar).not.toHaveBeenCalled();
});

test('who has left already was taken out by somebody else, where the caller says so', async () => {
  const recusa = new ApiError(409, 'A criança já saiu às 11h05.');
  const sair = () => Promise.reject(recusa);
  const saiu = async () => ({ saida: '11:05' });
  await expect(gravarConferindo(sair, saiu)).resolves.toEqual({ saida: '11:05' });
  // saiu would report the exit again, but recusaVale lets the 409 stand, so the caller learns that
  // this call didn't bring it about.
  await expect(gravarConferindo(sair, saiu, { recusaVale: true })).rejects.toBe(recusa);
});

type Oferta = { id: string; de: string; valor: number; quem?: string; estornada?: boolean };

/** A cash book in which money can't be changed, and in which several treasurers write. */
function livro(nome: string) {
  const ofertas: Oferta[] = [];
  const linha = { ida: true, volta: true, leitura: true, aoEnviar: () => {} };
  const envios = novosEnvios<Oferta>();
  const lancar = (de: string, valor: number, quem?: string) => {
    const oferta = { id: `${ofertas.length + 1}`, de, valor, quem };
    ofertas.push(oferta);
    return oferta;
  };
  // Hands back the create without pressing, so that a test can call gravar repeatedly on the same
  // one. All creates of one livro share its envios and so belong to one form.
  const registrar = (de: string, valor: number, comNome = true) =>
    criarConferindo<Oferta>({
      scope: { baseUrl: 'b', sessionId: 's', userId: 'u', access: 'member' },
      pedido: [nome, de, valor],
      criar: async () => {
        if (!linha.ida) throw connectionFailed('cut');
        linha.aoEnviar();
        const oferta = lancar(de, valor, comNome ? 'Larissa' : undefined);
        if (!linha.volta) throw connectionFailed('cut');
        return oferta;
      },
      // Each person's list is one of its own, and says nothing of whom it is about.
      lista: de,
      listar: async () => {
        if (!linha.leitura) throw connectionFailed('cut');
        return ofertas.filter((oferta) => oferta.de === de);
      },
      // A reversed entry must not pass for the wanted one. The person isn't compared, because
      // listar has already narrowed the list to de.
      igual: (oferta) => !oferta.estornada && oferta.valor === valor,
      formulario: {
        envios,
        // With no corrigir given, a change in the form means reversing the lost entry and booking
        // another. The old one stays in ofertas, and emVigor leaves it out.
        anular: async (oferta) => {
          oferta.estornada = true;
        },
      },
      autoria: {
        de: ({ quem }) => ({ quem }),
        eu: async () => 'Larissa',
        perguntar: ({ quem }) => ({ texto: `Já há uma de ${quem}.`, confirmar: 'Lançar outra' }),
      },
    });
  const emVigor = () =>
    ofertas.flatMap(({ de, valor, quem, estornada }) => (estornada ? [] : [[de, valor, quem]]));
  return { linha, registrar, lancar, emVigor };
}

test.each([
  ['the person', 'Ana', 50],
  ['the amount', 'João', 60],
])(
  '%s of money corrected after a lost answer: only what the form says in the end counts',
  async (_o, de, valor) => {
    const { linha, registrar, emVigor } = livro(`corrigida ${de}`);
    linha.volta = false;
    linha.leitura = false;
    await expect(registrar(de, valor).gravar()).rejects.toThrow();
    Object.assign(linha, { volta: true, leitura: true });
    // The lost entry has to be looked for under what was sent: in the first row it stands in Ana's
    // list, while the form now says João. It is reversed and João's 50 is booked, so one entry
    // counts.
    await registrar('João', 50).gravar();
    expect(emVigor()).toEqual([['João', 50, 'Larissa']]);
  },
);

test('an equal entry of another treasurer is neither taken for the lost one nor reversed', async () => {
  const { linha, registrar, lancar, emVigor } = livro('de outra pessoa');
  linha.ida = false;
  await expect(registrar('João', 50).gravar()).rejects.toThrow();
  linha.ida = true;
  lancar('João', 50, 'Davi');

  const outraVez = registrar('João', 50);
  // The rejection is kept as a value because it carries seguir, the yes to its question. Until
  // that is called, another gravar asks again and sends nothing.
  const pergunta = await outraVez.gravar().catch((erro) => erro);
  expect([pergunta.message, emVigor()]).toEqual(['Já há uma de Davi.', [['João', 50, 'Davi']]]);
  // An impatient second press answers nothing.
  await expect(outraVez.gravar()).rejects.toThrow('Já há uma de Davi.');
  pergunta.seguir();
  await outraVez.gravar();
  expect(emVigor()).toEqual([
    ['João', 50, 'Davi'],
    ['João', 50, 'Larissa'],
  ]);
});

test('another treasurer’s entry stays when the own one is corrected', async () => {
  const { linha, registrar, lancar, emVigor } = livro('corrigida ao lado');
  linha.ida = false;
  await expect(registrar('João', 50).gravar()).rejects.toThrow();
  linha.ida = true;
  lancar('João', 50, 'Davi');
  // The 50 in the list is Davi's, as the own one never arrived. So nothing is reversed, and the 60
  // goes out without a question.
  await registrar('João', 60).gravar();
  expect(emVigor()).toEqual([
    ['João', 50, 'Davi'],
    ['João', 60, 'Larissa'],
  ]);
});

test.each([true, false])(
  'what the same account books on another phone in that moment stays (answered: %s)',
  async (volta) => {
    const { linha, registrar, lancar, emVigor } = livro(`dois celulares ${volta}`);
    linha.volta = volta;
    // Runs just before the own entry is stored: the rival gets id 1 and the own one id 2, alike in
    // person, amount and author. Without a reply they can't be told apart, so neither may be
    // reversed.
    linha.aoEnviar = () => lancar('João', 50, 'Larissa');
    await registrar('João', 50).gravar();
    expect(emVigor()).toHaveLength(2);
  },
);

test('where the church doesn’t say who has booked an entry, the person is asked', async () => {
  const { linha, registrar, emVigor } = livro('sem nome');
  linha.volta = false;
  await expect(registrar('João', 50, false).gravar()).rejects.toThrow('Falha de conexão');
  linha.volta = true;
  // The first entry was stored without a name, so it can't be recognised as the person's own. The
  // press asks instead of sending, and one entry remains.
  await expect(registrar('João', 50).gravar()).rejects.toThrow('Já há uma de');
  expect(emVigor()).toHaveLength(1);
});
