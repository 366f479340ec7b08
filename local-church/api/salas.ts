/*
 * Manages the classes for children, the room each class has at a service, and the departures from
 * those rooms. A room belongs to one class and one event, and its attendance is worked out from
 * the check-ins that carry its id. A check-in without saida_em means that the child is inside; the
 * lists, the count against the capacity and the departure routes all rest on that. Check-ins are
 * only read here, and a departure goes through darSaida.
 */
import { randomUUID } from 'node:crypto';
import { Hono } from 'hono';
import { z } from 'zod/v4';
import { dia, type Env, hora, lerCorpo, recusar, texto } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { darSaida } from '@/local-church/kids';
import { por } from '@/local-church/ordem';
import type { Checkin, Sala, Turma } from '@/local-church/registros/kids';
import { naIgreja } from '@/local-church/tempo';

const idade = z.int().min(0).max(99);
/**
 * The room name is trimmed first, so blanks alone become null, just like an empty text. The order
 * of the two ages is left to faixa, because the PATCH route uses this shape with fields missing.
 */
const NovaTurma = z.object({
  nome: texto('Informe o nome da turma.', 100),
  faixa_min: idade,
  faixa_max: idade,
  cor: z.string().regex(/^#[0-9a-f]{6}$/i),
  sala: z
    .string()
    .trim()
    .max(100)
    .nullable()
    .transform((nome) => nome || null),
});

const NovaSala = z.object({
  turma_id: z.string(),
  evento_id: z.string(),
  data: dia,
  hora_inicio: hora,
  hora_fim: hora,
  hora_checkin_inicio: hora.nullable(),
  capacidade: z.int().min(1, 'Informe quantas crianças cabem.'),
});

/**
 * The words shown for who let the child go. The type demands an entry for each origin, so a new
 * one can't be forgotten.
 */
const SAIU_COM: Record<NonNullable<Checkin['saida_origem']>, string> = {
  responsavel: 'responsável',
  equipe: 'equipe',
};

/** The classes, their rooms at each service, and who is in them. */
export function rotasDasSalas(church: Church) {
  const turma = (id: string): Turma =>
    church.turmas.get(id) ?? recusar(404, 'Esta turma não existe mais.');
  const sala = (id: string): Sala =>
    church.salas.get(id) ?? recusar(404, 'Esta sala não existe mais.');

  // Includes the children who have left; presentesNa narrows it down to those still inside.
  const checkinsDa = ({ id }: Sala) =>
    church.checkins.rows().filter(({ sala_id }) => sala_id === id);
  const presentesNa = (sala: Sala) => checkinsDa(sala).filter(({ saida_em }) => !saida_em);

  /** While the service lasts, those inside count; afterwards, everybody who came. */
  const salaNaRede = (sala: Sala) => ({
    ...sala,
    criancas_ids: (sala.data < church.agora().dia ? checkinsDa : presentesNa)(sala).map(
      ({ crianca_id }) => crianca_id,
    ),
  });

  const nomeDa = (criancaId: string) => church.criancas.get(criancaId)?.nome ?? 'Criança';

  function chamada(sala: Sala) {
    // A child who left and came back has several check-ins, and the Map keeps the last one in row
    // order. Its keys also hold children who have already left, so they stay on the list below.
    const checkins = new Map(checkinsDa(sala).map((checkin) => [checkin.crianca_id, checkin]));
    const presentes = presentesNa(sala);
    // Built from those inside, so a group vanishes once its last child has left. Three children
    // with groups g1, g1 and g2 give two entries.
    const grupos = new Map(presentes.map((checkin) => [checkin.grupo_id, checkin.codigo_grupo]));
    // The capacity only raises a flag: with room for 10, the tenth child leaves it false and the
    // eleventh turns it true.
    return {
      sala_id: sala.id,
      turma_id: sala.turma_id,
      turma_nome: church.turmas.get(sala.turma_id)?.nome ?? null,
      capacidade: sala.capacidade,
      presentes: presentes.length,
      acima_da_capacidade: presentes.length > sala.capacidade,
      grupos: [...grupos].map(([grupo_id, codigo_grupo]) => ({
        grupo_id,
        codigo_grupo,
        nomes: presentes
          .filter((checkin) => checkin.grupo_id === grupo_id)
          .map(({ crianca_id }) => nomeDa(crianca_id)),
      })),
      // Whoever is inside stays on the list, also after a change of class.
      criancas: church.criancas
        .rows()
        .filter(({ id, ativo, turma_id }) =>
          checkins.has(id) ? true : ativo && turma_id === sala.turma_id,
        )
        .sort(por(({ nome }) => nome))
        .map(({ id, nome, alergias }) => {
          const checkin = checkins.get(id);
          // The name is looked up only if a guardian did the check-in; for one done by the team it
          // stays null.
          const trouxe =
            checkin?.origem === 'responsavel' && church.pessoas.get(checkin.registrado_por);
          // presente is false both for a child who never came and for one who left; saida_em tells
          // the two apart.
          return {
            crianca_id: id,
            nome,
            presente: checkin !== undefined && !checkin.saida_em,
            origem: checkin?.origem ?? null,
            registrado_em: checkin?.registrado_em ?? null,
            responsavel_nome: trouxe ? trouxe.nome : null,
            alergias,
            saida_em: checkin?.saida_em ?? null,
            saida_origem: checkin?.saida_origem ? SAIU_COM[checkin.saida_origem] : null,
          };
        }),
    };
  }

  /** Somebody stands at the door and asks for the child: say what has become of it. */
  function naoEsta(sala: Sala, criancaId: string): never {
    // Looks at the child's last check-in in this room. Without any, or with one still open, there
    // is no hour to tell and the second text is used.
    const saiu = checkinsDa(sala)
      .filter(({ crianca_id }) => crianca_id === criancaId)
      .at(-1)?.saida_em;
    return recusar(
      409,
      saiu
        ? `${nomeDa(criancaId)} já saiu às ${naIgreja(new Date(saiu)).hora}.`
        : `${nomeDa(criancaId)} não está nesta sala.`,
    );
  }

  /** A class has one room at a service. */
  function conferir(nova: Pick<Sala, 'turma_id' | 'evento_id'>, propria?: string) {
    // Called only for its 404 when the class is gone.
    turma(nova.turma_id);
    if (!church.eventos.get(nova.evento_id)) {
      recusar(404, 'Este culto não está mais no calendário da igreja.');
    }
    // A changed room skips itself by its id, or else every change that keeps class and service
    // would clash with its own row. A new room passes no id, so all rooms are compared.
    const outra = church.salas
      .rows()
      .some(
        ({ id, turma_id, evento_id }) =>
          id !== propria && turma_id === nova.turma_id && evento_id === nova.evento_id,
      );
    if (outra) recusar(409, 'Esta turma já tem uma sala neste culto.');
  }

  // Equal ages are fine: 4 to 4 is a class for a single age.
  const faixa = ({ faixa_min, faixa_max }: Pick<Turma, 'faixa_min' | 'faixa_max'>) => {
    if (faixa_min > faixa_max) recusar(400, 'A idade mínima passa da máxima.');
  };

  return new Hono<Env>()
    .get('/turmas', (c) => c.json(church.turmas.rows().sort((a, b) => a.faixa_min - b.faixa_min)))

    .post('/turmas', async (c) => {
      const nova = await lerCorpo(c, NovaTurma);
      faixa(nova);
      return c.json(church.turmas.put({ ...nova, id: randomUUID() }));
    })

    .patch('/turmas/:turma', async (c) => {
      const mudanca = await lerCorpo(c, NovaTurma.partial());
      // The change is laid over the stored class before the check, because one age may arrive
      // alone: a new minimum of 8 is refused if the stored maximum is 6.
      const mudada = { ...turma(c.req.param('turma')), ...mudanca };
      faixa(mudada);
      return c.json(church.turmas.put(mudada));
    })

    .get('/salas', (c) =>
      c.json(
        church.salas
          .rows()
          .sort(por(({ data }) => data))
          .map(salaNaRede),
      ),
    )

    .post('/salas', async (c) => {
      const nova = await lerCorpo(c, NovaSala);
      conferir(nova);
      return c.json(salaNaRede(church.salas.put({ ...nova, id: randomUUID() })));
    })

    .patch('/salas/:sala', async (c) => {
      const mudanca = await lerCorpo(c, NovaSala.partial());
      const mudada = { ...sala(c.req.param('sala')), ...mudanca };
      // Checks the merged room, so moving only the service still compares it with the stored
      // class.
      conferir(mudada, mudada.id);
      return c.json(salaNaRede(church.salas.put(mudada)));
    })

    .delete('/salas/:sala', (c) => {
      const apagada = sala(c.req.param('sala'));
      // Only a room of today is held back. On any other day a check-in left open doesn't prevent
      // the deletion.
      if (apagada.data === church.agora().dia && presentesNa(apagada).length > 0) {
        recusar(409, 'Ainda há crianças nesta sala. Dê a saída a elas antes.');
      }
      church.salas.delete(apagada.id);
      return c.body(null, 204);
    })

    .get('/salas/:sala/presenca', (c) => c.json(chamada(sala(c.req.param('sala')))))

    .post('/salas/:sala/presenca/grupos/:grupo/saida', (c) => {
      // Takes only the children of the group who are inside this room; those it has in other rooms
      // aren't passed on.
      const grupo = presentesNa(sala(c.req.param('sala'))).filter(
        ({ grupo_id }) => grupo_id === c.req.param('grupo'),
      );
      // An unknown group ends here too, since it has nobody inside either.
      if (grupo.length === 0) recusar(409, 'As crianças deste grupo já saíram.');
      darSaida(church, grupo, 'equipe');
      return c.body(null, 204);
    })

    .post('/salas/:sala/presenca/:crianca/saida', (c) => {
      const criancaId = c.req.param('crianca');
      const daqui = sala(c.req.param('sala'));
      const checkin = presentesNa(daqui).find(({ crianca_id }) => crianca_id === criancaId);
      // naoEsta throws, so darSaida runs only with a check-in that is still open.
      darSaida(church, [checkin ?? naoEsta(daqui, criancaId)], 'equipe');
      return c.body(null, 204);
    });
}
