/*
 * Reads, creates and replaces a schedule as one document, so team, settings and time travel
 * together. Each handler passes the same body through several small schemas and asks only for the
 * parts its branch needs. A null evento_id marks a schedule as the ministry's own, with its own
 * date and place; otherwise it hangs on a service and takes its time from there. Creating may
 * write a whole series at once, while replacing touches the one schedule in the address.
 */
import { randomUUID } from 'node:crypto';
import { Hono } from 'hono';
import { z } from 'zod/v4';
import {
  dia,
  type Env,
  escalaDo,
  hora,
  lerCorpo,
  ministerioCom,
  recusar,
  texto,
} from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { escalaDoCulto, horarioDa, mesmaFuncao, respostaDe } from '@/local-church/escalas';
import { gravarEquipe, lugarPara, novaEscala } from '@/local-church/montar-escala';
import type { Escala, Lugar, QuandoDaEscala } from '@/local-church/registros/escalas';
import { diasDaSerie, MAXIMO_DE_REPETICOES } from '@/local-church/repeticao';

/**
 * Trimming comes first, so outer blanks neither count towards the limit nor survive: "   " becomes
 * "" and then null. A null sent by the client passes only where the field adds .nullable().
 */
const textoCurto = (maximo: number) =>
  z
    .string()
    .trim()
    .max(maximo, `Use até ${maximo} caracteres.`)
    .transform((valor) => valor || null);

const SEM_TITULO = 'Dê um título à escala (ex.: Ensaio, Reunião).';

/** A schedule as the leaders' form reads and writes it: whole. */
export function rotasDaEscalaCompleta(church: Church) {
  // Looked up while the body is parsed, which is why the schemas live inside the function: they
  // need this church's register.
  const pessoa_id = z
    .string()
    .refine((id) => church.pessoas.get(id), 'Uma das pessoas não está mais no cadastro da igreja.');

  // The set joins person and role, trimmed and in lower case. One person as "Voz" and " voz "
  // gives one key for two items and is refused; the same person in two different roles passes.
  const Corpo = z.object({
    nome: textoCurto(80).nullable(),
    status: z.enum(['publicada', 'rascunho']),
    pedir_confirmacao: z.boolean(),
    observacoes: textoCurto(500),
    itens: z
      .array(z.object({ pessoa_id, funcao: texto('Escolha a função de cada pessoa.', 80) }))
      .refine(
        (itens) =>
          new Set(itens.map((i) => `${i.pessoa_id} ${i.funcao.trim().toLowerCase()}`)).size ===
          itens.length,
        'Uma pessoa está duas vezes na mesma função.',
      ),
  });

  // The title is checked again here because Corpo lets it be null. Only the check counts: quandoDe
  // drops nome, and the stored title is the one from Corpo.
  const DoMinisterio = z.object({
    nome: texto(SEM_TITULO, 80),
    data: dia,
    hora: hora.nullable(),
    local: textoCurto(120).nullable(),
  });

  const Serie = z.object({
    repetir: z.enum(['semanal', 'quinzenal', 'mensal']).optional(),
    repetir_ate: dia.optional(),
  });

  const De = z.object({
    so_do_ministerio: z.boolean().default(false),
    evento_id: z.string().default(''),
  });

  // The null evento_id is what the rest of the code tests to tell a ministry's own schedule from a
  // service's.
  const quandoDe = ({ data, hora, local }: z.infer<typeof DoMinisterio>) => ({
    evento_id: null,
    data,
    hora,
    local,
  });

  // Applies to schedules of a service only. Drafts may be empty, and a ministry's own schedule can
  // be published without people, since its branches never call this.
  const exigirAlguem = (status: Escala['status'], itens: unknown[]) => {
    if (status === 'publicada' && itens.length === 0) {
      recusar(400, 'Escale ao menos uma pessoa antes de publicar.');
    }
  };

  /** Who stays in a role keeps the place as it is. */
  const lugares = (antes: Lugar[], itens: z.infer<typeof Corpo>['itens']) =>
    itens.map(
      (item) =>
        antes.find((l) => l.pessoa_id === item.pessoa_id && mesmaFuncao(l.funcao, item.funcao)) ??
        lugarPara(antes, item.pessoa_id, item.funcao),
    );

  // Without repetir the result is the single date and repetir_ate is ignored. The limit's message
  // spells out its number, so a new MAXIMO_DE_REPETICOES needs a new text too.
  function diasDe(data: string, { repetir, repetir_ate }: z.infer<typeof Serie>): string[] {
    if (!repetir) return [data];
    const dias = diasDaSerie(data, repetir, repetir_ate);
    if (dias.length === 0) recusar(400, 'A repetição termina antes de começar.');
    if (dias.length > MAXIMO_DE_REPETICOES) {
      recusar(400, 'No máximo 26 repetições de uma vez. Escolha uma data final mais perto.');
    }
    return dias;
  }

  return new Hono<Env>()
    .get('/escalas/:escala/completa', (c) => {
      const ministerio = ministerioCom(church, c, 'pode_escrever');
      const escala = escalaDo(church, c, ministerio);
      const horario = horarioDa(church, escala);
      // Sends the stored nome, which may be null, where the list in escalas.ts sends the title
      // from horarioDa.
      return c.json({
        id: escala.id,
        ministerio_id: ministerio.id,
        nome: escala.nome,
        data: horario.data,
        hora_inicio: horario.hora_inicio,
        hora_checkin_inicio: horario.hora_checkin_inicio,
        hora_checkin_fim: horario.hora_checkin_fim,
        local: horario.local,
        status: escala.status,
        evento_id: escala.quando.evento_id,
        so_do_ministerio: escala.quando.evento_id === null,
        pedir_confirmacao: escala.pedir_confirmacao,
        observacoes: escala.observacoes,
        recorrencia_id: escala.recorrencia_id,
        itens: escala.itens.map((lugar) => ({
          ...lugar,
          confirmada: respostaDe(escala, lugar) ?? false,
        })),
      });
    })

    .post('/escalas', async (c) => {
      const { id: ministerio_id } = ministerioCom(church, c, 'pode_escrever');
      const { itens, ...escala } = await lerCorpo(c, Corpo);
      const { so_do_ministerio, evento_id } = await lerCorpo(c, De);
      // The order of the spreads matters: the form's fields replace the defaults of novaEscala.
      // Places are built against an empty list, so nobody starts with an answer taken from another
      // schedule.
      const criar = (quando: QuandoDaEscala, recorrencia_id: string | null = null) =>
        church.escalas.put({
          ...novaEscala(ministerio_id, quando),
          ...escala,
          recorrencia_id,
          itens: lugares([], itens),
        }).id;

      if (so_do_ministerio) {
        const quando = quandoDe(await lerCorpo(c, DoMinisterio));
        const dias = diasDe(quando.data, await lerCorpo(c, Serie));
        // Three days give three schedules that share one recorrencia_id; a single day gets null.
        // Everything is validated before the first one is written, and the answer carries the id
        // of the first day.
        const serie = dias.length > 1 ? randomUUID() : null;
        const [id] = dias.map((data) => criar({ ...quando, data }, serie));
        return c.json({ id });
      }

      const evento = church.eventos.get(evento_id);
      if (evento?.tipo !== 'culto' || evento.cancelado) {
        recusar(404, 'Este culto foi cancelado ou não existe mais.');
      }
      exigirAlguem(escala.status, itens);
      // One schedule per ministry and service. No await stands between this check and the put, so
      // two simultaneous requests cannot both get past it.
      if (escalaDoCulto(church, ministerio_id, evento_id)) {
        recusar(409, 'Este culto já tem uma escala. Abra a escala para mudar.');
      }
      return c.json({ id: criar({ evento_id }) });
    })

    .put('/escalas/:escala', async (c) => {
      const ministerio = ministerioCom(church, c, 'pode_escrever');
      const { itens, ...mudanca } = await lerCorpo(c, Corpo);
      const deUmCulto = escalaDo(church, c, ministerio).quando.evento_id !== null;
      if (deUmCulto) exigirAlguem(mudanca.status, itens);
      // A service's schedule keeps its quando, and any date in the body is ignored. Only a
      // ministry's own schedule must send the date again on each save.
      const quando = deUmCulto ? {} : { quando: quandoDe(await lerCorpo(c, DoMinisterio)) };
      // Read again: the list may have changed while the body was on its way.
      const escala = escalaDo(church, c, ministerio);
      // The old places come from the second reading, so an answer given in the meantime is kept
      // for whoever stays in the same role.
      gravarEquipe(church, { ...escala, ...mudanca, ...quando }, lugares(escala.itens, itens));
      return c.json({ id: escala.id });
    });
}
