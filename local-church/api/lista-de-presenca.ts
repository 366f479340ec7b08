/*
 * Serves a month's attendance grid for one ministry, takes corrections to single cells and
 * provides the QR code poster. Each route first passes through ministerioCom with 'pode_escrever'.
 * The grid is built in two steps: celulasNo prepares one lookup per service, then each person is
 * run through those lookups.
 */
import { Hono } from 'hono';
import { z } from 'zod/v4';
import { cartazDe } from '@/local-church/api/impressora';
import { type Env, lerCorpo, ministerioCom, recusar } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { cultosDoMes } from '@/local-church/disponibilidade';
import { pessoasDo } from '@/local-church/equipe';
import { escalaDoCulto, lugaresDe } from '@/local-church/escalas';
import { corrigirPresenca, presencaNo } from '@/local-church/presenca';
import type { Evento } from '@/local-church/registros/agenda';

/**
 * A null status is valid too and is handed to corrigirPresenca as it is.
 */
const Correcao = z.object({
  pessoa_id: z.string(),
  evento_id: z.string(),
  status: z.enum(['presente', 'falta', 'justificada']).nullable(),
});

/** Who of a ministry came to each service of a month, as its leaders see and correct it. */
export function rotasDaListaDePresenca(church: Church) {
  /** What one service says of a person: nothing of those who neither served nor came. */
  function celulasNo(ministerioId: string, culto: Evento) {
    // The escala and the attendance are fetched once per service; the returned function reuses
    // them for each person.
    const escala = escalaDoCulto(church, ministerioId, culto.id);
    const presenca = presencaNo(church, ministerioId, culto);
    return (pessoaId: string) => {
      // Only a published escala counts, so a place in one still being prepared does not mark the
      // person as escalado.
      const escalado = escala?.status === 'publicada' && lugaresDe(escala, pessoaId).length > 0;
      const { status = null, origem = null } = presenca(pessoaId) ?? {};
      // A person scheduled without a record keeps a cell with null status, and one who came
      // unscheduled keeps one with escalado false. Otherwise the empty list removes the cell.
      return escalado || status ? [{ evento_id: culto.id, status, origem, escalado }] : [];
    };
  }

  return new Hono<Env>()
    .get('/presenca', (c) => {
      const { id } = ministerioCom(church, c, 'pode_escrever');
      const mes = c.req.query('mes') ?? '';
      // Month 00 or 13 is refused, as is a missing parameter.
      if (!/^\d{4}-(0[1-9]|1[0-2])$/.test(mes)) recusar(400, 'Informe o mês.');
      const cultos = cultosDoMes(church, mes).filter(({ cancelado }) => !cancelado);
      const celulas = cultos.map((culto) => celulasNo(id, culto));
      return c.json({
        mes,
        cultos: cultos.map(({ id, nome, data, hora_inicio, local, capa }) => ({
          id,
          nome,
          dia: data,
          hora_inicio,
          local,
          capa,
        })),
        pessoas: pessoasDo(church, id).map(({ pessoa }) => {
          // The cells are sparse, so clients must match them to services by evento_id, not by
          // position. dias_presente counts services: two attended on one day add 2.
          const dela = celulas.flatMap((celulasDe) => celulasDe(pessoa.id));
          return {
            pessoa_id: pessoa.id,
            nome: pessoa.nome,
            foto: pessoa.foto,
            dias_presente: dela.filter(({ status }) => status === 'presente').length,
            celulas: dela,
          };
        }),
      });
    })

    .put('/presenca', async (c) => {
      const { id } = ministerioCom(church, c, 'pode_escrever');
      const { pessoa_id, evento_id, status } = await lerCorpo(c, Correcao);
      // Checks the same list the grid is built from, so only people shown there can be corrected.
      if (!pessoasDo(church, id).some(({ pessoa }) => pessoa.id === pessoa_id)) {
        recusar(404, 'Esta pessoa não está mais no ministério.');
      }
      if (!church.eventos.get(evento_id)) recusar(404, 'Este culto não existe mais.');
      corrigirPresenca(church, id, evento_id, pessoa_id, status);
      return c.body(null, 204);
    })

    .get('/presenca/qrcode', (c) => {
      // Called only for its permission check; the returned ministry is not needed. Without this
      // line the poster would skip the check the other routes make.
      ministerioCom(church, c, 'pode_escrever');
      return c.json(cartazDe(c, '/presence'));
    });
}
