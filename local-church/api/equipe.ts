/*
 * Manages who belongs to a ministry and what each person may do there. The vinculo joins a person
 * to a ministry and holds what differs between ministries, such as leadership, treasury and roles;
 * name, phone and level belong to the person. Routes that change a member go through vinculoDo,
 * which checks the caller's right and finds the link before the body is read. The search for
 * people serves the whole church, and the kids' routes use it too.
 */
import { randomUUID } from 'node:crypto';
import type { Context } from 'hono';
import { Hono } from 'hono';
import { z } from 'zod/v4';
import { type Env, lerCorpo, ministerioCom, recusar } from '@/local-church/api/request';
import { responde } from '@/local-church/busca';
import type { Church } from '@/local-church/church';
import { eAdmin } from '@/local-church/direitos';
import { pessoasDo } from '@/local-church/equipe';
import { por } from '@/local-church/ordem';
import { contaDe } from '@/local-church/perfis';
import type { Vinculo } from '@/local-church/registros/ministerios';

const tipo_vinculo = z.enum(['voluntario', 'participante']);
const Entrada = z.object({ pessoa_id: z.string(), tipo_vinculo: tipo_vinculo.optional() });

/** What a search for people answers. Two people may share a name, so the face comes along. */
export const acharPessoas = (church: Church, termo = '') =>
  termo.trim().length < 2
    ? recusar(400, 'Digite ao menos 2 letras do nome.')
    : church.pessoas
        .rows()
        .filter(({ nome }) => nome && responde(nome, termo))
        .sort(por(({ nome }) => nome))
        .map(({ id, nome, foto }) => ({ id, nome, foto }));

/** The people of a ministry. */
export function rotasDaEquipe(church: Church) {
  const equipeDo = (ministerioId: string) =>
    church.vinculos.rows().filter((vinculo) => vinculo.ministerio_id === ministerioId);

  /** The person of the address, for who leads the ministry. */
  function vinculoDo(c: Context<Env>): Vinculo {
    // The right is checked before the team is searched, so a caller without it doesn't learn who
    // belongs.
    const { id } = ministerioCom(church, c, 'pode_escrever');
    return (
      equipeDo(id).find(({ pessoa_id }) => pessoa_id === c.req.param('pessoa')) ??
      recusar(404, 'Esta pessoa não está mais no ministério.')
    );
  }

  /** Nobody locks himself out by mistake. */
  function naoASiMesmo(c: Context<Env>, { lidera, pessoa_id }: Vinculo) {
    const perfil = c.get('perfil');
    // Applies only to one's own link, and only while it leads. Whoever passes eAdmin is exempt.
    if (lidera && pessoa_id === perfil.pessoa_id && !eAdmin(perfil)) {
      recusar(403, 'Peça a outro administrador para tirar você da administração.');
    }
  }

  // Leadership and treasury are given only to people with an account; taking them away doesn't ask
  // for one.
  function comConta({ pessoa_id }: Vinculo) {
    if (!contaDe(church, pessoa_id)) recusar(409, 'Esta pessoa ainda não tem conta no app.');
  }

  return new Hono<Env>()
    .get('/pessoas', (c) => {
      const { id } = ministerioCom(church, c, 'lista_participantes');
      // A null user_id marks a person without an account, to whom comConta would refuse leadership
      // or treasury.
      return c.json(
        pessoasDo(church, id).map(({ pessoa, vinculo }) => ({
          id: pessoa.id,
          nome: pessoa.nome,
          foto: pessoa.foto,
          user_id: contaDe(church, pessoa.id)?.id ?? null,
          lidera: vinculo.lidera,
          tesoureiro: vinculo.tesoureiro,
          tipo_vinculo: vinculo.tipo_vinculo,
          nivel_eclesiastico: pessoa.nivel,
          funcao_ids: vinculo.funcao_ids,
          whatsapp: pessoa.telefone,
        })),
      );
    })

    .get('/pessoas/aniversariantes', (c) => {
      const { id } = ministerioCom(church, c, 'lista_participantes');
      // A missing mes becomes NaN and fails the integer test, as 5.5 does.
      const mes = Number(c.req.query('mes'));
      if (!Number.isInteger(mes) || mes < 1 || mes > 12) recusar(400, 'Informe o mês.');
      // The birth year is left out: 1990-05-12 goes out as --05-12, which also sorts by day within
      // the month. Without a birth date the month is NaN, equal to no number, and the person drops
      // out.
      return c.json(
        pessoasDo(church, id)
          .flatMap(({ pessoa: { id: pessoa_id, nome, foto, data_nascimento } }) =>
            Number(data_nascimento?.slice(5, 7)) === mes
              ? [{ pessoa_id, nome, foto, dia_mes: `-${data_nascimento?.slice(4)}` }]
              : [],
          )
          .sort(por(({ dia_mes }) => dia_mes)),
      );
    })

    .get('/pessoas/candidatas', (c) => {
      // The search goes beyond the ministry's own people, so it asks for pode_escrever where the
      // team list asks only for lista_participantes.
      ministerioCom(church, c, 'pode_escrever');
      return c.json(acharPessoas(church, c.req.query('q')));
    })

    .post('/pessoas', async (c) => {
      const { id, servico } = ministerioCom(church, c, 'pode_escrever');
      const { pessoa_id, tipo_vinculo } = await lerCorpo(c, Entrada);
      if (!church.pessoas.get(pessoa_id)) recusar(404, 'Este cadastro não existe mais.');
      // Link ids are random, so only this check keeps a person from entering the same ministry
      // twice.
      if (equipeDo(id).some((vinculo) => vinculo.pessoa_id === pessoa_id)) {
        recusar(409, 'Esta pessoa já está no ministério.');
      }
      // Without a type in the body, the ministry's servico decides: voluntario when it is set,
      // participante when not. Newcomers start without leadership, treasury or roles.
      church.vinculos.put({
        id: randomUUID(),
        ministerio_id: id,
        pessoa_id,
        tipo_vinculo: tipo_vinculo ?? (servico ? 'voluntario' : 'participante'),
        lidera: false,
        tesoureiro: false,
        funcao_ids: [],
        desde: church.agora().dia,
      });
      return c.body(null, 204);
    })

    .delete('/pessoas/:pessoa', (c) => {
      const vinculo = vinculoDo(c);
      naoASiMesmo(c, vinculo);
      // Leadership, treasury and roles sit on the link and go with it; the person's own record
      // stays.
      church.vinculos.delete(vinculo.id);
      return c.body(null, 204);
    })

    .put('/pessoas/:pessoa/vinculo', async (c) => {
      const { id } = vinculoDo(c);
      church.vinculos.change(id, await lerCorpo(c, z.object({ tipo_vinculo })));
      return c.body(null, 204);
    })

    .put('/pessoas/:pessoa/funcoes', async (c) => {
      const { id, ministerio_id } = vinculoDo(c);
      // The list replaces the earlier one. Repeated ids and roles of other ministries are dropped
      // without an error: a, a and b, with b from another ministry, are stored as just a.
      const { funcao_ids } = await lerCorpo(c, z.object({ funcao_ids: z.array(z.string()) }));
      // A role that was deleted while the list stood open is simply no longer there.
      const existentes = [...new Set(funcao_ids)].filter(
        (funcao) => church.funcoes.get(funcao)?.ministerio_id === ministerio_id,
      );
      church.vinculos.change(id, { funcao_ids: existentes });
      return c.body(null, 204);
    })

    .put('/pessoas/:pessoa/tesouraria', async (c) => {
      const vinculo = vinculoDo(c);
      const { tesoureiro } = await lerCorpo(c, z.object({ tesoureiro: z.boolean() }));
      if (tesoureiro) comConta(vinculo);
      church.vinculos.change(vinculo.id, { tesoureiro });
      return c.body(null, 204);
    })

    .put('/pessoas/:pessoa/lideranca', async (c) => {
      const vinculo = vinculoDo(c);
      const { lidera } = await lerCorpo(c, z.object({ lidera: z.boolean() }));
      // Each direction has its own guard: stepping down is checked against locking oneself out,
      // and being raised requires an account.
      if (!lidera) naoASiMesmo(c, vinculo);
      else comConta(vinculo);
      church.vinculos.change(vinculo.id, { lidera });
      // A new leader whose level is still membro rises to voluntario, and the link's type follows.
      // Other levels leave both untouched, and losing the leadership later doesn't undo the rise.
      if (lidera && church.pessoas.get(vinculo.pessoa_id)?.nivel === 'membro') {
        church.pessoas.change(vinculo.pessoa_id, { nivel: 'voluntario' });
        church.vinculos.change(vinculo.id, { tipo_vinculo: 'voluntario' });
      }
      return c.body(null, 204);
    });
}
