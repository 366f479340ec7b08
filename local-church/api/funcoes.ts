/*
 * Manages the roles of a ministry and how many people hold each. Roles are rows of their own,
 * while the people who hold them are found through the funcao_ids of their vinculos. Schedules
 * store a role's name instead of its id, so names must stay distinct within a ministry, and
 * deleting a role cleans the vinculos but no schedule.
 */
import { randomUUID } from 'node:crypto';
import type { Context } from 'hono';
import { Hono } from 'hono';
import { z } from 'zod/v4';
import { type Env, lerCorpo, ministerioCom, recusar, texto } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { mesmaFuncao } from '@/local-church/escalas';
import type { Funcao } from '@/local-church/registros/ministerios';

const posicao = z.int().min(0);
const NovaFuncao = z.object({
  nome: texto('Dê um nome à função.', 40),
  emoji: z.string().trim().max(16, 'Use um emoji só.').nullable(),
  ordem: posicao.optional(),
  quantidade_padrao: posicao.optional(),
});
const Mudanca = NovaFuncao.partial();

/** What people do when a ministry serves. */
export function rotasDasFuncoes(church: Church) {
  const funcoesDo = (ministerioId: string) =>
    church.funcoes
      .rows()
      .filter((funcao) => funcao.ministerio_id === ministerioId)
      .sort((a, b) => a.ordem - b.ordem);

  // The link is stored on the person's side only, so this goes through all vinculos.
  const quemExerce = ({ id }: Funcao) =>
    church.vinculos.rows().filter(({ funcao_ids }) => funcao_ids.includes(id));

  const naRede = (funcao: Funcao) => {
    const { ministerio_id: _, ...visivel } = funcao;
    return { ...visivel, pessoas_count: quemExerce(funcao).length };
  };

  function funcaoDo(c: Context<Env>): Funcao {
    const { id } = ministerioCom(church, c, 'pode_escrever');
    const funcao = church.funcoes.get(c.req.param('funcao') ?? '');
    // A role of another ministry is answered as if it did not exist.
    return funcao?.ministerio_id === id ? funcao : recusar(404, 'Esta função não existe mais.');
  }

  /** The schedules know a role by its name. */
  function nomeLivre(ministerioId: string, nome: string, propria?: string) {
    // The role being renamed is left out, or saving it under its present name would be refused.
    const outra = funcoesDo(ministerioId).find(
      (f) => f.id !== propria && mesmaFuncao(f.nome, nome),
    );
    if (outra) recusar(409, `Já existe a função ${outra.nome}.`);
  }

  return new Hono<Env>()
    .get('/funcoes', (c) => {
      const { id } = ministerioCom(church, c, 'lista_participantes');
      return c.json(funcoesDo(id).map(naRede));
    })

    .post('/funcoes', async (c) => {
      const { id } = ministerioCom(church, c, 'pode_escrever');
      const nova = await lerCorpo(c, NovaFuncao);
      nomeLivre(id, nova.nome);
      // Defaults come before the body, which may replace them; id and ministry come after it, so
      // the body cannot. After orders 0, 1 and 4 the next is 5; the first role gets -1 + 1 = 0.
      const funcao = church.funcoes.put({
        quantidade_padrao: 1,
        ordem: (funcoesDo(id).at(-1)?.ordem ?? -1) + 1,
        ...nova,
        id: randomUUID(),
        ministerio_id: id,
      });
      return c.json(naRede(funcao));
    })

    .put('/funcoes/:funcao', async (c) => {
      const { id, ministerio_id } = funcaoDo(c);
      const mudanca = await lerCorpo(c, Mudanca);
      if (mudanca.nome) nomeLivre(ministerio_id, mudanca.nome, id);
      church.funcoes.change(id, mudanca);
      return c.body(null, 204);
    })

    .delete('/funcoes/:funcao', (c) => {
      const funcao = funcaoDo(c);
      // Without this, people would keep the id of a role that is gone.
      for (const { id, funcao_ids } of quemExerce(funcao)) {
        church.vinculos.change(id, { funcao_ids: funcao_ids.filter((f) => f !== funcao.id) });
      }
      church.funcoes.delete(funcao.id);
      return c.body(null, 204);
    });
}
