/*
 * Checks how schedule lines become the summary of the member's next service: which service is
 * chosen, who is listed, and how names, times and statuses come out. Lines pass through the real
 * mapper first, so the cases start from the server's form.
 */
import { mapLinhaDaEscalaDto } from '@/features/schedules/linha-da-escala';
import { buildNextScheduleTeamSummary } from '@/features/team/time/resumo-do-time';

/**
 * `mais` is spread last, so a case can replace any default, such as the name.
 */
const linha = (escala_id: string, pessoa_id: string, mais: object) =>
  mapLinhaDaEscalaDto({
    id: `${escala_id}-${pessoa_id}`,
    escala_id,
    pessoa_id,
    pessoa_nome: pessoa_id,
    funcao: 'Vocal',
    ...mais,
  });
const noite = { data: '2025-03-09', hora: '19:00' };
const manha = { data: '2025-03-09', hora: '09:30' };
/**
 * Deliberately out of order: the evening stands before the morning of the same day, and an earlier
 * service has only someone else on it.
 */
const linhas = [
  linha('passada', 'ana', { data: '2025-03-02' }),
  linha('dos outros', 'bia', { data: '2025-03-06' }),
  linha('noite', 'ana', noite),
  linha('manhã', 'bia', { ...manha, precisa_substituto: true, confirmada: true }),
  linha('manhã', 'ana', { ...manha, pessoa_nome: ' ' }),
];

test('the next service is the earliest that the member is on, with all who serve there', () => {
  expect(buildNextScheduleTeamSummary(linhas, 'ana', '2025-03-05', 'America/Manaus')).toMatchObject(
    {
      quando: 'Domingo, 9 de março · 9h30\u00a0·\u00a0Brasília',
      noAparelho: '08:30 no horário do aparelho',
      members: [
        { nome: 'bia', initials: 'B', status: 'substituto' },
        { nome: 'Alguém do time', initials: '?', status: 'aguardando' },
      ],
    },
  );
  // By the 10th all of ana's services are past. Without a person to match, nothing is chosen
  // either.
  expect(buildNextScheduleTeamSummary(linhas, 'ana', '2025-03-10')).toBeUndefined();
  expect(buildNextScheduleTeamSummary(linhas, undefined, '2025-03-05')).toBeUndefined();
});

test('nobody is shown as silent where no answer was asked for', () => {
  const semPergunta = [linha('ceia', 'ana', { data: '2025-03-09', pedir_confirmacao: false })];
  // The service is on `hoje` itself, which still counts as coming.
  const resumo = buildNextScheduleTeamSummary(semPergunta, 'ana', '2025-03-09');
  expect(resumo?.members[0]?.status).toBeUndefined();
});
