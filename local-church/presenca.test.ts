/*
 * Checks what counts as a person's attendance when several sources speak about it. The first test
 * asks presencaNo directly while the clock moves past the end of a service; the second reads the
 * leader's monthly table through the API and corrects single cells. In both, a correction of null
 * takes the earlier one back and uncovers what was there before.
 */
import { corrigirPresenca, presencaNo } from '@/local-church/presenca';
import { abrirIgreja } from '@/local-church/test-api';

test("the leader's word stands above the check-in, and that above the closed window", async () => {
  const { church, como, hoje, mudarHora } = abrirIgreja('23:00');
  // The clock starts at 23:00, before this end, and is later moved to 23:31, one minute after it.
  church.eventos.change(`vigilia-${hoje}`, { hora_fim: '23:30' });
  const vigilia = church.eventos.get(`vigilia-${hoje}`);
  if (!vigilia) throw new Error('Hoje não tem culto.');
  const presenca = (quem: string) => presencaNo(church, 'min-louvor', vigilia)(`pessoa-${quem}`);
  const corrigir = (quem: string, status: 'presente' | 'falta' | null) =>
    corrigirPresenca(church, 'min-louvor', vigilia.id, `pessoa-${quem}`, status);

  await como('ana')('POST /api/minha-presenca');
  // Until the service is over, a missing check-in means nothing yet, so there is no falta.
  expect(presenca('tiago')).toBeNull();
  mudarHora('23:31');
  const { id = '', itens = [] } = church.escalas.get(`louvor-${hoje}`) ?? {};
  church.escalas.change(id, {
    itens: itens.map((lugar) => ({
      ...lugar,
      precisa_substituto: lugar.pessoa_id === 'pessoa-lucas',
    })),
  });
  // Tiago, still without a check-in, has gone from null to falta, while the wish for a substitute
  // makes Lucas justificada.
  expect(['ana', 'tiago', 'lucas', 'caio'].map(presenca)).toEqual([
    { status: 'presente', origem: 'checkin' },
    { status: 'falta', origem: 'auto' },
    { status: 'justificada', origem: 'auto' },
    null,
  ]);

  // Each correction contradicts what lies below it: falta over Ana's check-in, presente over
  // Tiago's falta and over Caio's null.
  for (const quem of ['ana', 'tiago', 'caio']) {
    const abaixo = presenca(quem);
    const status = quem === 'ana' ? 'falta' : 'presente';
    corrigir(quem, status);
    expect(presenca(quem)).toEqual({ status, origem: 'manual' });
    corrigir(quem, null);
    expect(presenca(quem)).toEqual(abaixo);
  }
});

test('the month of a team: who was expected, who came, what the leader corrects', async () => {
  const { como, church } = abrirIgreja();
  const davi = como('davi');
  const domingo = 'culto-2026-03-08';
  type Celula = { evento_id: string; status: string | null; origem: string; escalado: boolean };
  const mes = async () =>
    (await davi('GET /api/ministerios/min-louvor/presenca?mes=2026-03')).dados;
  // Undefined means that the person is in the table but has no cell for that service; somebody
  // missing from the table makes this throw.
  const celula = async (quem: string, evento = domingo): Promise<Celula | undefined> =>
    (await mes()).pessoas
      .find(({ pessoa_id }: { pessoa_id: string }) => pessoa_id === `pessoa-${quem}`)
      .celulas.find(({ evento_id }: Celula) => evento_id === evento);
  const corrigir = (quem: string, status: string | null) =>
    davi('PUT /api/ministerios/min-louvor/presenca', {
      pessoa_id: `pessoa-${quem}`,
      evento_id: domingo,
      status,
    });

  const { cultos, pessoas } = await mes();
  const dias = cultos.map(({ dia }: { dia: string }) => dia);
  // The copy matters: sort works in place and would otherwise put dias itself in order, so the
  // check could not fail.
  expect(dias).toEqual([...dias].sort());
  expect(pessoas).toHaveLength(11);
  const origens = pessoas.flatMap(({ celulas }: { celulas: Celula[] }) =>
    celulas.flatMap(({ evento_id, origem }) => (evento_id === domingo ? [origem] : [])),
  );
  expect(new Set(origens)).toEqual(new Set(['auto', 'checkin', 'manual']));
  // Expected tonight, and nobody knows yet.
  const hoje = { evento_id: 'vigilia-2026-03-12', status: null, origem: null, escalado: true };
  expect(await celula('ana', hoje.evento_id)).toEqual(hoje);

  expect(await celula('iara')).toBeUndefined();
  await corrigir('iara', 'presente');
  // The correction alone creates this cell, as Iara was not scheduled, and it goes again with the
  // correction.
  expect(await celula('iara')).toMatchObject({ status: 'presente', escalado: false });
  await corrigir('iara', null);
  expect(await celula('iara')).toBeUndefined();
  expect((await corrigir('sara', 'presente')).status).toBe(404);

  church.eventos.change(domingo, { cancelado: true });
  // A cancelled service loses its column even though attendance had been recorded for it.
  expect((await mes()).cultos).toHaveLength(cultos.length - 1);
});
