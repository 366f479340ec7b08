/*
 * Checks that writing a notice respects what others did since it was read, and that each write can
 * be undone. The tests change or disturb a test church between reading and writing, then compare
 * its own rows, not just what the calls return. `davi` prepares the notice the first two work on;
 * the last one publishes its own.
 */
import { novosEnvios } from '@/core/data/criar-conferindo';
import { Pergunta } from '@/core/data/escrita';
import { novaEdicao, VOLTOU } from '@/core/data/mudanca';
import { avisos } from '@/features/communication/avisos/dados';
import {
  edicaoDoAviso,
  exclusaoDoAviso,
  interruptorDoAviso,
  publicacaoDoAviso,
} from '@/features/communication/publicar/avisos/gravar-aviso';
import type { Aviso, CamposDoAviso } from '@/features/communication/registros';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

const HOJE = '2027-03-10';

let igreja: TestChurch;
beforeEach(async () => {
  igreja = await startTestChurch();
});
afterEach(() => igreja.stop());

/**
 * Signs in and fixes the period of the first notice. The notice is read again only after that
 * change, so that object and row agree at the start. Later calls of `mudar` touch the row alone
 * and leave the object outdated, which is what the tests need.
 */
async function davi() {
  const { client: api, cache, scope } = await igreja.entrar('davi');
  const resources = { api, cache, scope };
  const [aviso] = await avisos.ler(api, 'min-louvor');
  if (!aviso) throw new Error('The church has changed.');
  const mudar = (mais: object) => igreja.church.avisos.change(aviso.id, mais);
  mudar({ inicio_em: '2027-03-05', fim_em: null });
  const agora = () => igreja.church.avisos.get(aviso.id);
  return { resources, aviso: await avisos.lerUm(api, aviso), mudar, agora };
}

test('a notice that another leader has put off stays so when somebody corrects its title', async () => {
  const { resources, aviso, mudar, agora } = await davi();
  // Hands in a new title and also today as the start, though the notice began on 2027-03-05, as
  // the form may do with a day nobody meant to change.
  const corrigir = (edicao = novaEdicao<Aviso>(aviso)) =>
    edicaoDoAviso(resources, edicao, { ...aviso, titulo: ' Bazar ', inicioEm: HOJE }, HOJE);

  mudar({ inicio_em: '2027-03-17' });
  const { volta } = await corrigir().gravar();
  expect(agora()).toMatchObject({ titulo: 'Bazar', inicio_em: '2027-03-17' });
  // Undoing restores the title only: the other leader's start on 2027-03-17 stays.
  expect(await volta?.gravar()).toBe(VOLTOU);
  expect(agora()).toMatchObject({ titulo: aviso.titulo, inicio_em: '2027-03-17' });

  // Its switch is no correction of its days.
  mudar({ inicio_em: '2027-03-05' });
  await interruptorDoAviso(resources, aviso, false).gravar();
  expect(agora()).toMatchObject({ ativo: false, inicio_em: '2027-03-05' });
});

test('a deleted notice comes back as it last stood, also where only the list knows of it', async () => {
  const { resources, aviso, mudar, agora } = await davi();
  mudar({ titulo: 'Corrigido por outra pessoa' });
  // Taken after the other person's correction, which `aviso` does not know. Equality with it at
  // the end proves that the row's last state comes back, not the older one from the list.
  const antes = agora();
  // The connection breaks once, yet the deletion must end as done and still offer its way back.
  igreja.disturb('DELETE /api/avisos/*', { kind: 'reset' }, { times: 1 });
  const { volta } = await exclusaoDoAviso(resources, aviso).gravar();
  expect(agora()).toBeUndefined();
  igreja.disturb('POST /api/avisos', { kind: 'reset' }, { times: 1 });
  expect(await volta?.gravar()).toBe(VOLTOU);
  expect(agora()).toEqual(antes);
});

test('after a lost request another leader’s equal notice is neither rewritten nor doubled unasked', async () => {
  const { resources } = await davi();
  // All attempts share one `envios`, as when the same sheet is saved again.
  const envios = novosEnvios<Aviso>();
  const campos: CamposDoAviso = {
    titulo: 'Mutirão',
    corpo: 'Sábado, 8h.',
    ativo: true,
    inicioEm: '',
    fimEm: '',
  };
  const publicar = (mais: Partial<CamposDoAviso> = {}) =>
    publicacaoDoAviso(resources, 'min-louvor', { ...campos, ...mais }, envios).gravar();
  // Gives the bodies of the rows with that title, so one comparison covers both their number and
  // their content.
  const mutiroes = () =>
    igreja.church.avisos.rows().flatMap(({ titulo, corpo }) => (titulo === 'Mutirão' ? corpo : []));

  igreja.disturb('POST /api/avisos', { kind: 'refused', status: 503 }, { times: 1 });
  await expect(publicar()).rejects.toThrow();
  const marta = await igreja.entrar('marta');
  await avisos.criar(marta.client, {
    ministerio_id: 'min-louvor',
    titulo: campos.titulo,
    corpo: campos.corpo,
    ativo: true,
    inicio_em: null,
    fim_em: null,
  });

  // An equal notice is there now, though it is Marta's. The write asks by rejecting with
  // `Pergunta`, and the church still has one row.
  await expect(publicar()).rejects.toBeInstanceOf(Pergunta);
  expect(mutiroes()).toEqual(['Sábado, 8h.']);
  // Another body makes it a different notice, so it is published without a question.
  const { volta } = await publicar({ corpo: 'Sábado, 9h.' });
  expect(mutiroes()).toEqual(['Sábado, 8h.', 'Sábado, 9h.']);
  // Undoing removes only the notice just published; Marta's stays.
  await volta?.gravar();
  expect(mutiroes()).toEqual(['Sábado, 8h.']);
});
