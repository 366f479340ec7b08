/*
 * Serves the routes through which a ministry's leader reads a month of absences and previews,
 * records, undoes, deletes or restores them. Each handler resolves the leader's ministry through
 * doLider, directly or inside registroDe, before touching any record. Preview and recording build
 * their input with the same nova, so both accept and refuse alike. Removed records sit in a second
 * table, indisponibilidadesRemovidas, which undo and restore search after the live one.
 */
import type { Context } from 'hono';
import { Hono } from 'hono';
import { z } from 'zod/v4';
import {
  dia,
  type Env,
  lerCorpo,
  mes,
  ministerioCom,
  recusar,
  SO_QUEM_LIDERA,
} from '@/local-church/api/request';
import {
  cultosAtingidos,
  desfazerAusencia,
  lugaresAtingidos,
  registrarAusencia,
  removerAusencia,
} from '@/local-church/ausencias';
import type { Church } from '@/local-church/church';
import { cultosDoMes } from '@/local-church/disponibilidade';
import { equipeDe, pessoaNaRede } from '@/local-church/equipe';
import { escalaDoCulto, horarioDa, passou, postosDe, vagasNo } from '@/local-church/escalas';
import type { Evento } from '@/local-church/registros/agenda';
import type { Ausencia, Indisponibilidade, Saida } from '@/local-church/registros/disponibilidade';

/**
 * Trimming runs before the length check, so spaces around the text do not count towards maximo.
 * Null is accepted, but the key itself must be sent.
 */
const textoOuNulo = (maximo: number) =>
  z.string().trim().max(maximo, `Use até ${maximo} caracteres.`).nullable();

/**
 * Which fields are required depends on tipo: 'periodo' needs both dates, 'fixa' needs dia_semana.
 * The weekday is compared with null rather than tested for truth, because 0 is a valid day.
 */
const Nova = z
  .object({
    pessoa_id: z.string(),
    tipo: z.enum(['periodo', 'fixa']),
    data_inicio: dia.nullable(),
    data_fim: dia.nullable(),
    dia_semana: z.number().int().min(0).max(6).nullable(),
    motivo: textoOuNulo(280),
    observacao: textoOuNulo(500),
  })
  .refine(({ tipo, dia_semana }) => tipo === 'periodo' || dia_semana !== null, {
    error: 'Escolha o dia da semana.',
  })
  .refine(({ tipo, data_inicio, data_fim }) => tipo === 'fixa' || (data_inicio && data_fim), {
    error: 'Escolha as datas.',
  });

const SEM_MOTIVO = 'Motivo não informado';

/** When people of the team cannot serve, as their leaders see and record it. */
export function rotasDasIndisponibilidades(church: Church) {
  const doLider = (c: Context<Env>) => ministerioCom(church, c, 'pode_escrever', SO_QUEM_LIDERA);

  const cultoNaRede = (evento: Evento) => ({
    evento_id: evento.id,
    nome: evento.nome,
    data: evento.data,
    hora: evento.hora_inicio,
    passou: passou(church, evento),
  });

  // Leaves saidas out of the reply and turns registrado_por from an id into a name. A null
  // registrado_por means origem 'app', an id means 'painel'. The id is put back for
  // cultosAtingidos because the destructuring took it off ausencia.
  function registroNaRede({ saidas: _, registrado_por, ...ausencia }: Indisponibilidade) {
    const pessoa = church.pessoas.get(ausencia.pessoa_id);
    const quem = registrado_por === null ? undefined : church.pessoas.get(registrado_por);
    return {
      ...ausencia,
      nome: pessoa?.nome ?? '',
      foto: pessoa?.foto ?? null,
      origem: registrado_por === null ? 'app' : 'painel',
      registrado_por: quem?.nome ?? null,
      cultos: cultosAtingidos(church, { ...ausencia, registrado_por }).map(cultoNaRede),
    };
  }

  // Turns the places a person left into rows for the screen. outro_ministerio is filled only when
  // the escala belongs to a ministry other than the leader's own.
  const atingidas = (saidas: Saida[], ministerioId: string) =>
    saidas.flatMap(({ escala_id, lugar }) => {
      const escala = church.escalas.get(escala_id);
      // An empty list makes flatMap drop a saida whose escala no longer exists.
      if (!escala) return [];
      const { data, hora_inicio } = horarioDa(church, escala);
      const outro =
        escala.ministerio_id === ministerioId
          ? undefined
          : church.ministerios.get(escala.ministerio_id);
      return [
        { data, hora: hora_inicio, funcao: lugar.funcao, outro_ministerio: outro?.nome ?? null },
      ];
    });

  /** What a leader wants to record, for somebody of the own team. */
  async function nova(c: Context<Env>, ministerioId: string): Promise<Ausencia> {
    const { motivo, observacao, ...corpo } = await lerCorpo(c, Nova);
    const { tipo, pessoa_id } = corpo;
    // pessoa_id comes from the request body, so it must match the leader's team before an Ausencia
    // is built for it.
    if (!equipeDe(church, ministerioId).some(({ pessoa }) => pessoa.id === pessoa_id)) {
      recusar(404, 'Esta pessoa não está mais na equipe.');
    }
    // For 'periodo' the schema has already required both dates, so the fallbacks only satisfy the
    // types. A 'fixa' skips both date checks.
    const fim = corpo.data_fim ?? '';
    if (tipo === 'periodo' && fim < (corpo.data_inicio ?? '')) {
      recusar(400, 'A data final vem antes da inicial.');
    }
    // A period that ends today is still accepted; one that ended yesterday gets 400.
    if (tipo === 'periodo' && fim < church.agora().dia) recusar(400, 'Esse período já passou.');
    // The || operators matter here: a text that was only spaces arrives empty after trimming and
    // must become SEM_MOTIVO or null, which ?? would not do.
    return {
      ...corpo,
      motivo: motivo || SEM_MOTIVO,
      observacao: observacao || null,
      registrado_por: c.get('perfil').pessoa_id,
    };
  }

  /** The record of the address, when it is about somebody of the leader's team. */
  function registroDe(c: Context<Env>, ...onde: (typeof church.indisponibilidades)[]) {
    const { id } = doLider(c);
    // Tables are searched in the order given and the first hit wins; a miss adds nothing to the
    // list.
    const registro = onde.flatMap((tabela) => tabela.get(c.req.param('registro') ?? '') ?? [])[0];
    // An unknown id and a record about somebody outside the team get the same 404, so the reply
    // does not tell them apart.
    return registro && equipeDe(church, id).some(({ pessoa }) => pessoa.id === registro.pessoa_id)
      ? registro
      : recusar(404, 'Este registro não existe mais.');
  }

  return new Hono<Env>()
    .get('/indisponibilidades', (c) => {
      const { id } = doLider(c);
      const doMes = mes.safeParse(c.req.query('mes')).data ?? recusar(400, 'Informe o mês.');
      const equipe = equipeDe(church, id);
      const daEquipe = new Set(equipe.map(({ pessoa }) => pessoa.id));
      // A 'fixa' is listed in every month, while a 'periodo' must overlap the asked one. The
      // bounds are compared as text, so '-31' also closes shorter months: day 30 sorts before it.
      // A period without data_fim counts as ending on data_inicio.
      return c.json({
        mes: doMes,
        equipe: equipe.map(pessoaNaRede),
        cultos: cultosDoMes(church, doMes).map((evento) => {
          const escala = escalaDoCulto(church, id, evento.id);
          // postos_vagos repeats a funcao once per vacancy: a posto with 2 vacancies gives its
          // funcao twice, and a full one gives nothing. Without an escala, vacancies are counted
          // against an empty list of items.
          return {
            ...cultoNaRede(evento),
            cancelado: evento.cancelado,
            postos_vagos: postosDe(church, id, escala).flatMap((posto) =>
              Array.from({ length: vagasNo(posto, escala?.itens ?? []) }, () => posto.funcao),
            ),
          };
        }),
        registros: church.indisponibilidades
          .rows()
          .filter(
            ({ pessoa_id, tipo, data_inicio, data_fim }) =>
              daEquipe.has(pessoa_id) &&
              (tipo === 'fixa' ||
                ((data_inicio ?? '') <= `${doMes}-31` &&
                  (data_fim ?? data_inicio ?? '') >= `${doMes}-01`)),
          )
          .map(registroNaRede),
      });
    })

    .post('/indisponibilidades/previa', async (c) => {
      const { id } = doLider(c);
      // Builds the same Ausencia as the recording route but does not pass it to registrarAusencia.
      // Services already past are left out of the count.
      const ausencia = await nova(c, id);
      return c.json({
        cultos: cultosAtingidos(church, ausencia).filter((evento) => !passou(church, evento))
          .length,
        escalas: atingidas(lugaresAtingidos(church, ausencia), id),
      });
    })

    .post('/indisponibilidades', async (c) => {
      const { id } = doLider(c);
      const registro = registrarAusencia(church, await nova(c, id));
      // registroNaRede strips saidas, so they travel separately, already turned into readable
      // rows.
      return c.json({
        registro: registroNaRede(registro),
        saidas: atingidas(registro.saidas, id),
      });
    })

    .post('/indisponibilidades/:registro/desfazer', (c) =>
      c.json(
        desfazerAusencia(
          church,
          registroDe(c, church.indisponibilidades, church.indisponibilidadesRemovidas),
        ),
      ),
    )

    .delete('/indisponibilidades/:registro', (c) => {
      // Only the live table is searched, so deleting a record that was already removed answers
      // 404.
      removerAusencia(church, registroDe(c, church.indisponibilidades));
      return c.body(null, 204);
    })

    .post('/indisponibilidades/:registro/restaurar', (c) => {
      const registro = registroDe(c, church.indisponibilidades, church.indisponibilidadesRemovidas);
      // Written back before it is taken from the removed table, so the record is never absent from
      // both.
      church.indisponibilidades.put(registro);
      church.indisponibilidadesRemovidas.delete(registro.id);
      return c.body(null, 204);
    });
}
