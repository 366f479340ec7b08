/*
 * Shows a person the check-in of today's service and registers his or her presence there.
 * cultoAtual chooses the service and estado builds the answer around it. Both routes answer with
 * estado, so the client gets the same shape before and after the check-in.
 */
import { Hono } from 'hono';
import { type Env, recusar } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { permissoesNo } from '@/local-church/direitos';
import { escalaDoCulto, lugaresDe } from '@/local-church/escalas';
import { por } from '@/local-church/ordem';
import { janelaDe } from '@/local-church/presenca';
import { presencaId } from '@/local-church/registros/agenda';
import type { Perfil } from '@/local-church/registros/pessoas';

export function rotasDaPresenca(church: Church) {
  /** Today's service whose check-in is open, else the next to open, else the last one. */
  function cultoAtual() {
    const { dia, hora } = church.agora();
    const cultos = church.eventos
      .rows()
      .filter((e) => e.data === dia && e.tipo === 'culto' && !e.cancelado)
      .map((evento) => ({ evento, ...janelaDe(evento) }))
      .sort(por(({ abre }) => abre));
    // The services are sorted by opening, so the first one not yet closed is the open one or the
    // next. With windows 08:00–10:00 and 18:00–20:00, 09:00 gives the first, 10:01 the second, and
    // 21:00 falls back to the last. A day without services gives undefined.
    const atual = cultos.find(({ fecha }) => hora <= fecha) ?? cultos.at(-1);
    return atual && { ...atual, aberta: atual.abre <= hora && hora <= atual.fecha, hora };
  }

  function estado(perfil: Perfil) {
    const atual = cultoAtual();
    // A check-in writes one row per ministry; finding any of them is enough to count as
    // registered.
    const registro = church.presencas
      .rows()
      .find((p) => p.evento_id === atual?.evento.id && p.pessoa_id === perfil.pessoa_id);
    return {
      culto: atual
        ? {
            id: atual.evento.id,
            nome: atual.evento.nome,
            dia: atual.evento.data,
            hora_inicio: atual.evento.hora_inicio,
            local: atual.evento.local,
            capa: atual.evento.capa,
          }
        : null,
      aberta: atual?.aberta ?? false,
      // After the end there is no hour to wait for.
      abre_as: atual && atual.hora <= atual.fecha ? atual.abre : null,
      fecha_as: atual?.fecha ?? null,
      registrada: registro !== undefined,
      registrada_em: registro?.registrada_em ?? null,
      ministerios: ministeriosEmQueConta(perfil, atual?.evento.id),
    };
  }

  function ministeriosEmQueConta(perfil: Perfil, eventoId: string | undefined) {
    return church.ministerios
      .rows()
      .filter((ministerio) => permissoesNo(church, ministerio, perfil).checkin_servico)
      .map(({ id, nome, cor }) => {
        // A place in a draft isn't revealed: the ministry is still listed, but with escalado false
        // and no function.
        const escala = eventoId && escalaDoCulto(church, id, eventoId);
        // Somebody with several places in the schedule is shown with the first one only.
        const [lugar] =
          escala && escala.status === 'publicada' ? lugaresDe(escala, perfil.pessoa_id) : [];
        return { id, nome, cor, escalado: lugar !== undefined, funcao: lugar?.funcao ?? null };
      });
  }

  return new Hono<Env>()
    .get('/minha-presenca', (c) => c.json(estado(c.get('perfil'))))

    .post('/minha-presenca', (c) => {
      const perfil = c.get('perfil');
      const { culto, aberta, registrada, ministerios } = estado(perfil);
      // This comes before the refusals, so that repeating the request after the window has closed
      // returns the state instead of an error, and writes nothing new.
      if (registrada) return c.json(estado(perfil));
      if (ministerios.length === 0) {
        recusar(403, 'O check-in de presença é de quem serve em um ministério.');
      }
      if (!culto || !aberta) return recusar(422, 'O check-in deste culto não está aberto agora.');
      // The presence counts in each ministry with the checkin_servico right, whether or not the
      // person is scheduled there.
      for (const ministerio of ministerios) {
        church.presencas.put({
          id: presencaId(ministerio.id, culto.id, perfil.pessoa_id),
          evento_id: culto.id,
          ministerio_id: ministerio.id,
          pessoa_id: perfil.pessoa_id,
          registrada_em: church.now().toISOString(),
        });
      }
      return c.json(estado(perfil));
    });
}
