/*
 * Lets a family see which children can be checked in, check them in, follow them during the day
 * and sign them out. Each route starts from filhosDe for the logged-in person, and ids sent by the
 * client are matched against that list before anything is written. The function hoje answers both
 * the day's view and the sign-out, so the client gets the new state without asking again. Whether
 * a child may enter is decided by situacaoDa and fazerCheckin, not here.
 */
import { Hono } from 'hono';
import { z } from 'zod/v4';
import { type Env, lerCorpo, recusar } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import {
  abreAs,
  checkinsDeHoje,
  darSaida,
  fazerCheckin,
  filhosDe,
  nomeDaTurma,
  situacaoDa,
} from '@/local-church/kids';
import { por } from '@/local-church/ordem';
import type { Checkin, Crianca, Sala } from '@/local-church/registros/kids';
import type { Perfil } from '@/local-church/registros/pessoas';

const escolhidas = z.array(z.string()).min(1, 'Selecione ao menos uma criança.');

export function rotasDoKids(church: Church) {
  // Read on each request, so a change to the printer record shows at once. No 'kids' record counts
  // as off.
  const impressaoLigada = () => church.impressora.get('kids')?.ativa ?? false;

  // Also describes the children refused by a check-in, so the client reads the reason in the same
  // shape as in the options list.
  function opcao(crianca: Crianca) {
    const { motivo, mensagem, sala } = situacaoDa(church, crianca);
    return {
      crianca_id: crianca.id,
      crianca_nome: crianca.nome,
      turma_id: crianca.turma_id,
      turma_nome: nomeDaTurma(church, crianca),
      sala_id: sala?.id ?? null,
      sala_horario: sala ? `${sala.hora_inicio} - ${sala.hora_fim}` : null,
      motivo,
      disponivel: motivo === 'Disponivel',
      mensagem,
      data_nascimento: crianca.data_nascimento,
      alergias: crianca.alergias,
      foto: crianca.foto,
    };
  }

  function nomeDaSala(sala: Sala) {
    const turma = church.turmas.get(sala.turma_id);
    // The room name set on the turma wins, then the turma's own name; a missing turma gives null.
    return turma?.sala ?? turma?.nome ?? null;
  }

  const nomeDoCulto = (sala: Sala) => church.eventos.get(sala.evento_id)?.nome ?? 'Culto';

  function hoje(perfil: Perfil) {
    const filhos = filhosDe(church, perfil.pessoa_id);
    // Joins today's check-ins to the family's children. Those of other families give an empty list
    // and disappear, while the spread adds crianca and guarda to the ones that stay.
    const deles = checkinsDeHoje(church).flatMap(({ checkin, sala }) => {
      const filho = filhos.find(({ crianca }) => crianca.id === checkin.crianca_id);
      return filho ? [{ checkin, sala, ...filho }] : [];
    });
    // A check-in without saida_em is a child still in the room. pode_retirar comes from this
    // adult's own guarda, so two adults may see different values for the same child.
    const criancas = deles
      .filter(({ checkin }) => !checkin.saida_em)
      .map(({ checkin, sala, crianca, guarda }) => ({
        crianca_id: crianca.id,
        nome: crianca.nome,
        sala: nomeDaSala(sala),
        foto: crianca.foto,
        checkin_id: checkin.id,
        pode_retirar: guarda.pode_retirar,
        codigo: checkin.codigo,
        codigo_grupo: checkin.codigo_grupo,
        grupo_id: checkin.grupo_id,
        sala_id: sala.id,
        evento: nomeDoCulto(sala),
        data_hora: checkin.registrado_em,
      }));
    // The Map keeps one entry per grupo_id: children in groups A, A and B give two groups, with
    // both children listed under A. Each group's data_hora comes from its last child.
    // proxima_abertura looks at all the person's children, including those already checked in.
    return {
      criancas,
      grupos: [...new Map(criancas.map((crianca) => [crianca.grupo_id, crianca])).values()].map(
        ({ grupo_id, codigo_grupo, data_hora }) => ({
          grupo_id,
          codigo_grupo,
          data_hora,
          criancas: criancas.filter((crianca) => crianca.grupo_id === grupo_id),
        }),
      ),
      codigo_grupo: criancas[0]?.codigo_grupo ?? null,
      saidas: deles
        .filter(({ checkin }) => checkin.saida_em)
        .map(({ checkin, crianca }) => ({
          crianca_id: crianca.id,
          nome: crianca.nome,
          checkin_id: checkin.id,
          saida_em: checkin.saida_em,
        })),
      impressao_ligada: impressaoLigada(),
      proxima_abertura: proximaAbertura(filhos.map(({ crianca }) => crianca)),
    };
  }

  function proximaAbertura(criancas: Crianca[]) {
    const turmas = new Set(criancas.map((crianca) => crianca.turma_id));
    const agora = church.agora();
    // Day and hour are joined and compared as text, so the earliest opening sorts first. The
    // comparison is strict: a room opening at exactly the current time is no longer upcoming. Null
    // means no later opening is registered for these turmas.
    return (
      church.salas
        .rows()
        .filter((sala) => turmas.has(sala.turma_id))
        .map((sala) => ({ data: sala.data, hora: abreAs(sala) }))
        .filter(({ data, hora }) => `${data} ${hora}` > `${agora.dia} ${agora.hora}`)
        .sort(por(({ data, hora }) => `${data} ${hora}`))[0] ?? null
    );
  }

  return new Hono<Env>()
    .get('/checkin/opcoes', (c) =>
      c.json(filhosDe(church, c.get('perfil').pessoa_id).map(({ crianca }) => opcao(crianca))),
    )

    .get('/checkin/hoje', (c) => c.json(hoje(c.get('perfil'))))

    .post('/checkin', async (c) => {
      const { pessoa_id } = c.get('perfil');
      const pedido = await lerCorpo(c, z.object({ crianca_ids: escolhidas }));
      const filhos = filhosDe(church, pessoa_id);
      // The Set drops repeated ids, so one request cannot ask twice for the same child. A single
      // id from outside the family refuses the whole request before fazerCheckin runs.
      const criancas = [...new Set(pedido.crianca_ids)].map(
        (id) =>
          filhos.find(({ crianca }) => crianca.id === id)?.crianca ??
          recusar(403, 'Você só pode fazer o check-in das crianças da sua família.'),
      );
      // A check-in can succeed in part: the reply carries the created ones and, with their
      // reasons, the refused ones. If none was created, codigo_grupo is null.
      const { criados, recusadas } = fazerCheckin(church, criancas, pessoa_id);
      return c.json({
        codigo_grupo: criados[0]?.codigo_grupo ?? null,
        impressao_ligada: impressaoLigada(),
        criados: criados.map((checkin) => criado(checkin)),
        recusados: recusadas.map(opcao),
      });
    })

    .post('/checkin/saida', async (c) => {
      const perfil = c.get('perfil');
      const pedido = await lerCorpo(c, z.object({ checkin_ids: escolhidas }));
      const filhos = filhosDe(church, perfil.pessoa_id);
      // The whole list is checked before darSaida is called, so one refused id means that no child
      // is signed out.
      const saem = pedido.checkin_ids.map((id) => {
        const checkin = church.checkins.get(id) ?? recusar(404, 'Este check-in não existe mais.');
        const filho = filhos.find(({ crianca }) => crianca.id === checkin.crianca_id);
        // A child outside the family has no filho and gets the same 403 as one this adult may not
        // collect.
        if (!filho?.guarda.pode_retirar) {
          recusar(403, 'Só um responsável autorizado pode retirar a criança.');
        }
        return checkin;
      });
      // Check-ins that already have saida_em are skipped, so repeating the request does not
      // overwrite the first exit.
      const naSala = saem.filter(({ saida_em }) => !saida_em);
      darSaida(church, naSala, 'responsavel');
      return c.json(hoje(perfil));
    });

  // Reachable from the routes above although it stands after the return, because function
  // declarations are hoisted; an arrow function in a const would not be. A missing child or room
  // gives empty text.
  function criado(checkin: Checkin) {
    const sala = church.salas.get(checkin.sala_id);
    return {
      id: checkin.id,
      crianca_id: checkin.crianca_id,
      crianca_nome: church.criancas.get(checkin.crianca_id)?.nome ?? '',
      codigo: checkin.codigo,
      sala_id: checkin.sala_id,
      evento: sala ? nomeDoCulto(sala) : '',
    };
  }
}
