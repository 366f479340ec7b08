import { Hono } from 'hono';
import { type Env, ministerioCom, recusar } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { por } from '@/local-church/ordem';

/** What one member gives to a ministry. No ministry charges a monthly due so far. */
export const rotasDasContribuicoes = (church: Church) =>
  new Hono<Env>().get('/financeiro/minhas', (c) => {
    const { id } = ministerioCom(church, c, 'area_do_membro');
    const { pessoa_id } = c.get('perfil');
    const ano = c.req.query('ano') ?? church.agora().dia.slice(0, 4);
    if (!/^\d{4}$/.test(ano)) recusar(400, 'Informe um ano válido.');
    const pagamentos = church.lancamentos
      .rows()
      .filter((l) => l.ministerio_id === id && l.pessoa_id === pessoa_id && !l.estorno_de)
      .sort(por(({ data }) => data))
      .reverse();
    const vinculos = church.vinculos.rows().filter((v) => v.ministerio_id === id);
    const tesouraria = vinculos.filter((v) => v.tesoureiro);
    const recebem = tesouraria.length ? tesouraria : vinculos.filter((v) => v.lidera);
    return c.json({
      tem_algo: pagamentos.length > 0,
      acoes: [],
      pagamentos: pagamentos
        .filter(({ data }) => data.startsWith(ano))
        .map(({ data, valor_centavos, descricao, estornado_por }) => ({
          data,
          valor_centavos,
          descricao,
          estornado: estornado_por !== null,
        })),
      a_quem_pagar: recebem.flatMap((v) => church.pessoas.get(v.pessoa_id)?.nome ?? []),
    });
  });
