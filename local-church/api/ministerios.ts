/*
 * Serves the list of ministries, the settings of a single one and a live stream of its events.
 * Approval is enough for the list. Reading or changing the settings needs pode_escrever and the
 * stream needs area_do_membro, and ministerioCom checks these before anything else happens. The
 * stream outlives that check, so it asks for the rights again at each event that church.live hands
 * to it.
 */
import { Hono } from 'hono';
import { type SSEStreamingApi, streamSSE } from 'hono/streaming';
import { z } from 'zod/v4';
import { type Env, lerCorpo, ministerioCom, recusar } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { canaisDe } from '@/local-church/conversas';
import { aprovado, permissoesNo } from '@/local-church/direitos';
import type { LiveEvent } from '@/local-church/live';
import { por } from '@/local-church/ordem';
import { contaDe } from '@/local-church/perfis';
import type { Perfil } from '@/local-church/registros/pessoas';

/**
 * An empty text matches the last alternative of the pattern and turns into null, so that is how an
 * image is cleared. "/api/x.png" passes unchanged, "x.png" is refused.
 */
const endereco = z
  .string()
  .regex(/^(\/api\/|https?:\/\/|$)/, 'Escolha uma imagem.')
  .max(500)
  .transform((caminho) => caminho || null);

/** One change at a time, so that nobody's older copy overwrites the rest. */
const Mudanca = z.union(
  [
    z.strictObject({ cor: z.string().regex(/^#[0-9a-f]{6}$/i) }),
    z.strictObject({ capa: endereco }),
    z.strictObject({ logo: endereco }),
    z.strictObject({ politica_recursos: z.enum(['padrao', 'zarovav_aprovados', 'vinculados']) }),
    z.strictObject({ abas: z.array(z.string().min(1)) }),
  ],
  'Não foi possível entender esta mudança.',
);

export function rotasDosMinisterios(church: Church) {
  // Goes from the leading links to the person and on to the account. A leader who lacks either is
  // left out, because the entry needs both the name and the account's id.
  function liderancaDo(ministerioId: string) {
    return church.vinculos
      .rows()
      .filter((vinculo) => vinculo.ministerio_id === ministerioId && vinculo.lidera)
      .flatMap(({ pessoa_id }) => {
        const pessoa = church.pessoas.get(pessoa_id);
        const perfil = contaDe(church, pessoa_id);
        if (!pessoa || !perfil) return [];
        // Keeps the digits and puts 55 in front: "(11) 90000-0000" becomes "5511900000000". A
        // missing phone stays as it is, without a prefix.
        const whatsapp = pessoa.telefone && `55${pessoa.telefone.replace(/\D/g, '')}`;
        return [{ user_id: perfil.id, nome: pessoa.nome, foto: pessoa.foto, whatsapp }];
      });
  }

  return new Hono<Env>()
    .get('/ministerios', (c) => {
      if (!aprovado(c.get('perfil'))) recusar(403, 'Seu cadastro ainda aguarda aprovação.');
      return c.json(
        church.ministerios
          .rows()
          .sort(por(({ nome }) => nome))
          .map(({ politica_recursos: _, ...ministerio }) => ({
            ...ministerio,
            lideranca: liderancaDo(ministerio.id),
            pessoas_count: church.vinculos.rows().filter((v) => v.ministerio_id === ministerio.id)
              .length,
          })),
      );
    })

    .get('/ministerios/:ministerio', (c) => {
      const ministerio = ministerioCom(church, c, 'pode_escrever');
      return c.json(ministerio);
    })

    .patch('/ministerios/:ministerio', async (c) => {
      const { id } = ministerioCom(church, c, 'pode_escrever');
      church.ministerios.change(id, await lerCorpo(c, Mudanca));
      return c.body(null, 204);
    })

    .get('/ministerios/:ministerio/stream', (c) => {
      const ministerio = ministerioCom(church, c, 'area_do_membro');
      // Only the id is kept for the stream; the profile itself is looked up anew by comAcesso.
      const { id: perfilId } = c.get('perfil');

      /** The person as of now: rights can end while the stream is open. */
      const comAcesso = (): Perfil | undefined => {
        const perfil = church.perfis.get(perfilId);
        return perfil && permissoesNo(church, ministerio, perfil).area_do_membro
          ? perfil
          : undefined;
      };

      // The promise stays pending as long as the listener lives, because streamSSE closes the
      // stream once this callback settles.
      const listen = (stream: SSEStreamingApi) =>
        new Promise<void>((end) => {
          // Called without an event it sends a ping, which clients skip as an SSE comment. Either
          // way the rights are checked first, and losing them ends the stream.
          const send = (event?: LiveEvent) => {
            const perfil = comAcesso();
            if (!perfil) return stop();
            if (!event) return void stream.write(': ping\n\n');
            // An event that names a channel goes out only if the person has that channel now; one
            // without a channel goes to everybody listening here.
            const alheio =
              'canal' in event &&
              !canaisDe(church, ministerio, perfil).some((canal) => canal.canal === event.canal);
            if (!alheio) void stream.writeSSE({ data: JSON.stringify(event) });
          };
          // Uses leave, which gets its value below, so it must not run before church.live.listen
          // has returned.
          const stop = () => {
            leave();
            end();
          };
          const leave = church.live.listen({
            ministerioId: ministerio.id,
            perfilId,
            send,
            end: stop,
          });
          stream.onAbort(stop);
          // The first ping goes out at once, without waiting for an event.
          send();
        });
      return streamSSE(c, listen);
    });
}
