/*
 * Decides whether a child can be checked in now, and records entries and exits. situacaoDa weighs
 * today's check-ins against the open rooms, and fazerCheckin asks it about each child before
 * storing anything for that child. A child counts as inside while its check-in has no saida_em,
 * which darSaida fills in.
 */
import { randomInt, randomUUID } from 'node:crypto';
import type { Church } from '@/local-church/church';
import { por } from '@/local-church/ordem';
import type { Checkin, Crianca, Responsavel, Sala } from '@/local-church/registros/kids';

export type Motivo = 'Disponivel' | 'SemTurma' | 'SemSalaAberta' | 'JaFezCheckin' | 'JaSaiu';

const MENSAGENS: Record<Motivo, string | null> = {
  Disponivel: null,
  SemTurma: 'Ainda sem turma. Procure a equipe do Kids.',
  SemSalaAberta: 'Nenhuma sala da turma está aberta agora.',
  JaFezCheckin: 'O check-in já foi feito.',
  JaSaiu: 'Já saiu da sala hoje. Para voltar, fale com a equipe do Kids.',
};

export const abreAs = (sala: Sala) => sala.hora_checkin_inicio ?? sala.hora_inicio;

function aberta(sala: Sala, agora: { dia: string; hora: string }): boolean {
  // Days and hours are compared as text, so hours need two digits. A room from 22:00 to 01:00 ends
  // no later than it starts, and so stays open until its day is over; after midnight the date no
  // longer matches.
  const ateMeiaNoite = sala.hora_fim <= sala.hora_inicio;
  return (
    sala.data === agora.dia &&
    abreAs(sala) <= agora.hora &&
    (ateMeiaNoite || agora.hora <= sala.hora_fim)
  );
}

/** The active children of a person, by name, each with the link that gives the rights. */
export function filhosDe(church: Church, pessoaId: string) {
  return church.responsaveis
    .rows()
    .filter((guarda) => guarda.pessoa_id === pessoaId)
    .flatMap((guarda): { crianca: Crianca; guarda: Responsavel }[] => {
      const crianca = church.criancas.get(guarda.crianca_id);
      return crianca?.ativo ? [{ crianca, guarda }] : [];
    })
    .sort(por(({ crianca }) => crianca.nome));
}

export const nomeDaTurma = (church: Church, crianca: Crianca) =>
  (crianca.turma_id && church.turmas.get(crianca.turma_id)?.nome) || null;

/** Today's check-ins with their rooms, those of children who have left included. */
export function checkinsDeHoje(church: Church): { checkin: Checkin; sala: Sala }[] {
  // The day is that of the room, not the time at which the check-in was registered.
  const { dia } = church.agora();
  return church.checkins.rows().flatMap((checkin) => {
    const sala = church.salas.get(checkin.sala_id);
    return sala?.data === dia ? [{ checkin, sala }] : [];
  });
}

/** Whether a child can be checked in now, and where. */
export function situacaoDa(
  church: Church,
  crianca: Crianca,
): { motivo: Motivo; mensagem: string | null; sala?: Sala } {
  const daCrianca = checkinsDeHoje(church).filter((c) => c.checkin.crianca_id === crianca.id);
  const sala = church.salas
    .rows()
    .find((s) => s.turma_id === crianca.turma_id && aberta(s, church.agora()));
  // The order decides which reason wins. A child still inside gets JaFezCheckin even when no room
  // is open any more. JaSaiu looks only at the room now open, so a child that left a morning room
  // can enter another in the afternoon.
  const motivo: Motivo = !crianca.turma_id
    ? 'SemTurma'
    : daCrianca.some(({ checkin }) => !checkin.saida_em)
      ? 'JaFezCheckin'
      : !sala
        ? 'SemSalaAberta'
        : daCrianca.some(({ checkin }) => checkin.sala_id === sala.id)
          ? 'JaSaiu'
          : 'Disponivel';
  // The room may be set even when the child can't enter, so callers must go by motivo.
  return { motivo, mensagem: MENSAGENS[motivo], sala };
}

/** Checks children in together. Each goes to the open room of its class. */
export function fazerCheckin(church: Church, criancas: Crianca[], pessoaId: string) {
  const grupo = { grupo_id: randomUUID(), codigo_grupo: codigoNovo(church) };
  const criados: Checkin[] = [];
  const recusadas: Crianca[] = [];
  for (const crianca of criancas) {
    // Judged after the earlier children were stored, so a child listed twice is refused the second
    // time.
    const { motivo, sala } = situacaoDa(church, crianca);
    if (motivo !== 'Disponivel' || !sala) {
      recusadas.push(crianca);
      continue;
    }
    // The number counts accepted children only: if the second of three is refused, the codes end
    // in -1 and -2. The label flag is fixed here, and later changes to the printer don't touch it.
    const checkin: Checkin = {
      id: randomUUID(),
      sala_id: sala.id,
      crianca_id: crianca.id,
      codigo: `${grupo.codigo_grupo}-${criados.length + 1}`,
      ...grupo,
      registrado_em: church.now().toISOString(),
      origem: 'responsavel',
      registrado_por: pessoaId,
      etiqueta: church.impressora.get('kids')?.ativa ?? false,
      saida_em: null,
      saida_origem: null,
    };
    criados.push(church.checkins.put(checkin));
  }
  return { criados, recusadas };
}

/** Takes children out of their rooms, for whoever holds them by the hand. */
export function darSaida(
  church: Church,
  checkins: Checkin[],
  origem: NonNullable<Checkin['saida_origem']>,
) {
  // One time for the whole group. Nothing here checks rights or earlier exits, so a check-in that
  // already has an exit would get its time replaced.
  const saida_em = church.now().toISOString();
  for (const { id } of checkins) church.checkins.change(id, { saida_em, saida_origem: origem });
}

/** Two letters and two digits that are hard to mistake, unused today. */
function codigoNovo(church: Church): string {
  const letras = 'ABCDEFHJKLMNPRTUVWXY';
  const sortear = () => letras[randomInt(letras.length)];
  const usados = new Set(checkinsDeHoje(church).map(({ checkin }) => checkin.codigo_grupo));
  for (;;) {
    // The upper bound of randomInt is excluded, so the number runs from 10 to 99. With 20 letters
    // that makes 20 * 20 * 90 = 36000 codes, and the loop draws until one is free.
    const codigo = `${sortear()}${sortear()}-${randomInt(10, 100)}`;
    if (!usados.has(codigo)) return codigo;
  }
}
