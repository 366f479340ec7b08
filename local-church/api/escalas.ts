/*
 * Lists a ministry's schedules as flat rows and takes a member's own answer to being scheduled.
 * The list repeats the schedule's common fields in each row, one row for each place, and can add a
 * row for a schedule without people. What a row reveals depends on whether the caller may write in
 * the ministry. An answer becomes a partial place, which is merged into the places the caller
 * holds and into no others.
 */
import { Hono } from 'hono';
import { z } from 'zod/v4';
import { type Env, escalaDo, lerCorpo, ministerioCom, recusar } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { permissoesNo } from '@/local-church/direitos';
import {
  escalasEmOrdem,
  type HorarioDaEscala,
  lugaresDe,
  publicada,
  respostaDe,
} from '@/local-church/escalas';
import type { Escala, Lugar } from '@/local-church/registros/escalas';

/**
 * Everything is optional here; mudancaDa decides which combinations make an answer.
 */
const Resposta = z.object({
  confirmada: z.boolean().optional(),
  precisa_substituto: z.boolean().optional(),
  motivo_substituto: z.string().trim().max(280, 'Use até 280 caracteres no motivo.').optional(),
});

/** What an answer changes in each place that the person has in the schedule. */
function mudancaDa(resposta: z.infer<typeof Resposta>): Partial<Lugar> {
  // The default makes a missing reason fail the length check below just like a short one.
  const { confirmada, precisa_substituto, motivo_substituto = '' } = resposta;
  if (precisa_substituto) {
    if (motivo_substituto.length < 4)
      recusar(400, 'Conte por que você não pode, em poucas palavras.');
    // A confirmada sent along with the request is dropped, and the stored one stays as it was.
    return { precisa_substituto, motivo_substituto };
  }
  // A false precisa_substituto alone is a valid answer: it withdraws the request for a substitute.
  if (confirmada === undefined && precisa_substituto === undefined) {
    recusar(400, 'Diga se você confirma ou se precisa de substituto.');
  }
  // With confirmada left out, its key is missing too, so the merge keeps the stored value. A false
  // is stored as null, not as false.
  return {
    ...(confirmada === undefined ? {} : { confirmada: confirmada || null }),
    precisa_substituto: false,
    motivo_substituto: null,
  };
}

export function rotasDasEscalas(church: Church) {
  // The status is sent only while the schedule is unpublished; a row without it is a published
  // one.
  const daEscala = (escala: Escala, horario: HorarioDaEscala) => ({
    escala_id: escala.id,
    ministerio_id: escala.ministerio_id,
    nome: horario.titulo,
    data: horario.data,
    hora: horario.hora_inicio,
    hora_checkin_inicio: horario.hora_checkin_inicio,
    hora_checkin_fim: horario.hora_checkin_fim,
    local: horario.local,
    so_do_ministerio: escala.quando.evento_id === null,
    pedir_confirmacao: escala.pedir_confirmacao,
    observacoes: escala.observacoes,
    ...(publicada(escala) ? {} : { status: escala.status }),
  });

  // The id needs the role as well, since a person with two roles in one schedule has two rows.
  // Name and photo are null when the person is no longer in the register.
  const linha = (escala: Escala, horario: HorarioDaEscala, lugar: Lugar, verMotivo: boolean) => {
    const pessoa = church.pessoas.get(lugar.pessoa_id);
    return {
      id: `${escala.id} ${lugar.pessoa_id} ${lugar.funcao}`,
      ...daEscala(escala, horario),
      funcao: lugar.funcao,
      pessoa_id: lugar.pessoa_id,
      pessoa_nome: pessoa?.nome ?? null,
      pessoa_foto: pessoa?.foto ?? null,
      confirmada: respostaDe(escala, lugar) ?? false,
      precisa_substituto: lugar.precisa_substituto,
      motivo_substituto: verMotivo ? lugar.motivo_substituto : null,
      sem_participantes: false,
    };
  };

  // Has the same fields as linha, so the client reads one shape and tells the rows apart by
  // sem_participantes.
  const linhaSemPessoas = (escala: Escala, horario: HorarioDaEscala) => ({
    id: `${escala.id} vazia`,
    ...daEscala(escala, horario),
    funcao: '',
    pessoa_id: '',
    pessoa_nome: null,
    pessoa_foto: null,
    confirmada: false,
    precisa_substituto: false,
    motivo_substituto: null,
    sem_participantes: true,
  });

  return new Hono<Env>()
    .get('/escalas', (c) => {
      const ministerio = ministerioCom(church, c, 'recursos');
      const perfil = c.get('perfil');
      const escreve = permissoesNo(church, ministerio, perfil).pode_escrever;
      const comVazias = c.req.query('incluir_vazias') === 'true';
      // A service's draft waits in the month's builder; only here is a ministry's own found again.
      const daLista = (escala: Escala) =>
        publicada(escala) || (escreve && comVazias && escala.quando.evento_id === null);
      // An empty schedule disappears unless incluir_vazias is "true", because mapping no places
      // gives no rows. The reason for a substitute goes to those who may write and to the person
      // who gave it; others get null.
      return c.json(
        escalasEmOrdem(church, ministerio.id, daLista).flatMap(({ escala, horario }) =>
          escala.itens.length === 0 && comVazias
            ? [linhaSemPessoas(escala, horario)]
            : escala.itens.map((lugar) =>
                linha(escala, horario, lugar, escreve || lugar.pessoa_id === perfil.pessoa_id),
              ),
        ),
      );
    })

    .patch('/escalas/:escala', async (c) => {
      const ministerio = ministerioCom(church, c, 'recursos');
      const escala = escalaDo(church, c, ministerio);
      const { pessoa_id } = c.get('perfil');
      // Asked before the body is read, so someone outside the schedule gets the 403 whatever they
      // send.
      if (lugaresDe(escala, pessoa_id).length === 0) {
        recusar(403, 'Você não está mais nesta escala.');
      }
      const mudanca = mudancaDa(await lerCorpo(c, Resposta));
      // Read again: the list may have changed while the body was on its way.
      const { id, itens } = escalaDo(church, c, ministerio);
      // The answer reaches every role the person holds here. If they were taken off in between, no
      // place matches and the list is written back unchanged.
      church.escalas.change(id, {
        itens: itens.map((lugar) =>
          lugar.pessoa_id === pessoa_id ? { ...lugar, ...mudanca } : lugar,
        ),
      });
      return c.body(null, 204);
    });
}
