/*
 * Plays a confirmation whose outcome the member cannot know at first. The PUT is disturbed, and
 * the list that should settle the matter cannot be read either, so `toggleMinistryMeetingRsvp`
 * answers with an error that still carries `quis`. `respostaAgora` then gets that same answer
 * twice, with the old list and with a fresh one, and only the fresh one turns it into a success.
 */
import { ministryAgendaOptions } from '@/core/data/agenda';
import { selectMinistryMeetings } from '@/features/communication/encontros/dados';
import {
  respostaAgora,
  toggleMinistryMeetingRsvp,
} from '@/features/communication/encontros/responder';
import { startTestChurch } from '@/local-church/test-members';

test('an answer that arrived without a word back counts as given once the list can be read', async () => {
  const igreja = await startTestChurch();
  const { client: api, cache, scope, isActive } = await igreja.entrar('ana');
  const pessoaId = 'pessoa-ana';
  const ler = async () => {
    const linhas = await cache.fetchQuery({ ...ministryAgendaOptions(api, scope), staleTime: 0 });
    // The day only steers the order of hours within a day here; past meetings are not left out.
    return selectMinistryMeetings(linhas, 'min-jovens', '2000-01-01');
  };
  const antes = await ler();
  const meeting = antes.find(({ cancelado }) => !cancelado);
  if (!meeting) throw new Error('The ministry has no meeting.');
  const quis = !meeting.confirmadasPessoaIds.includes(pessoaId);

  igreja.disturb('PUT /api/eventos-ministerio/*/minha-confirmacao', { kind: 'half' });
  const consertar = igreja.disturb('GET /api/eventos-ministerio', { kind: 'refused', status: 500 });
  const pedido = { api, cache, scope, pessoaId, meeting, isActive };
  const resposta = await toggleMinistryMeetingRsvp(pedido);
  // `antes` still lacks the wanted change, so the error has to stand.
  const semLinha = respostaAgora(resposta, antes, pessoaId);
  consertar();
  const depois = respostaAgora(resposta, await ler(), pessoaId);
  await igreja.stop();

  expect(semLinha).toMatchObject({ tipo: 'erro', meetingId: meeting.id });
  expect(depois).toEqual({
    tipo: 'ok',
    texto: quis ? 'Presença confirmada.' : 'Sua confirmação foi removida.',
    meetingId: meeting.id,
  });
});
