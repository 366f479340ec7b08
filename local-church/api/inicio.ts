/*
 * Builds the single reply behind the home screen of the logged-in person, computed from the
 * church's tables on each request without writing to them. Schedules and birthdays come back as
 * empty lists unless the profile is aprovado; the other parts do not depend on that. Banners and
 * avisos share one filter by ministry and are compared with the same day, read once per request.
 */
import { Hono } from 'hono';
import type { Env } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { aprovado, permissoesDe } from '@/local-church/direitos';
import { escalasPublicadas, lugaresDe, respostaDe } from '@/local-church/escalas';
import { filhosDe, type Motivo, nomeDaTurma, situacaoDa } from '@/local-church/kids';
import { por } from '@/local-church/ordem';
import type { Perfil } from '@/local-church/registros/pessoas';
import { somarDias } from '@/local-church/tempo';

/** The home knows fewer reasons than the check-in. */
const MOTIVOS: Record<Motivo, string> = {
  Disponivel: 'disponivel',
  SemTurma: 'sem_turma',
  SemSalaAberta: 'sem_sala_aberta',
  JaSaiu: 'sem_sala_aberta',
  JaFezCheckin: 'ja_fez_checkin',
};

/**
 * Today is one of the seven, so the offsets run from 0 to 6.
 */
const DIAS_DOS_ANIVERSARIOS = 7;

export function rotasDoInicio(church: Church) {
  // A function, not a constant: the routes are built once, and a stored day would go stale at
  // midnight.
  const hoje = () => church.agora().dia;

  // Goes through every ministry and lets lugaresDe pick out the person's places, so two places in
  // one escala give two rows. Rows are sorted by day and hour as text; one without an hour comes
  // before the timed ones of its day.
  const escalasDe = (perfil: Perfil) =>
    church.ministerios
      .rows()
      .flatMap((ministerio) =>
        escalasPublicadas(church, ministerio.id, hoje()).flatMap(({ escala, horario }) =>
          lugaresDe(escala, perfil.pessoa_id).map((lugar) => ({
            escala_id: escala.id,
            titulo: horario.titulo,
            funcao: lugar.funcao,
            data: horario.data,
            hora_inicio: horario.hora_inicio,
            hora_checkin_inicio: horario.hora_checkin_inicio,
            local: horario.local,
            confirmada: respostaDe(escala, lugar),
            precisa_substituto: lugar.precisa_substituto,
            ministerio_id: ministerio.id,
            ministerio_nome: ministerio.nome,
            ministerio_cor: ministerio.cor,
          })),
        ),
      )
      .sort(por(({ data, hora_inicio }) => `${data} ${hora_inicio ?? ''}`));

  function aniversariantes() {
    // Holds the month-and-day part of the coming days in order, so a position in this list is also
    // the number of days ahead.
    const proximos = Array.from({ length: DIAS_DOS_ANIVERSARIOS }, (_, dias) =>
      somarDias(hoje(), dias).slice(4),
    );
    // Only members with a birth date take part, and the year never leaves the server. A birth on 5
    // March becomes '--03-05'; without its first dash it is looked up in proximos. indexOf gives 2
    // when that is the day after tomorrow, and -1, filtered out, when it is not near.
    return church.pessoas
      .rows()
      .filter((pessoa) => pessoa.membro && pessoa.data_nascimento)
      .map((pessoa) => ({ nome: pessoa.nome, dia_mes: `-${pessoa.data_nascimento?.slice(4)}` }))
      .map((pessoa) => ({ ...pessoa, daqui_a_dias: proximos.indexOf(pessoa.dia_mes.slice(1)) }))
      .filter(({ daqui_a_dias }) => daqui_a_dias >= 0)
      .sort((a, b) => a.daqui_a_dias - b.daqui_a_dias);
  }

  function jornadaDe(perfil: Perfil) {
    const jornada = church.jornadas.get(perfil.pessoa_id);
    if (!jornada) return null;
    const { trilha_nome, etapas } = jornada;
    // The first open step in stored order is the next one, even if later steps are done. With the
    // first of 3 steps done, the reply says 1 of 3 and names the second.
    const proxima = etapas.find((etapa) => !etapa.concluida);
    return {
      trilha_nome,
      concluidas: etapas.filter((etapa) => etapa.concluida).length,
      total: etapas.length,
      proxima_etapa: proxima?.nome ?? null,
      concluida: !proxima,
    };
  }

  return new Hono<Env>().get('/meu-inicio', (c) => {
    const perfil = c.get('perfil');
    const dia = hoje();
    // Only ministries the person is vinculado to count here, not others that appear among the
    // permissions.
    const ministerios = new Set(
      permissoesDe(church, perfil)
        .filter((p) => p.vinculado)
        .map((p) => p.ministerio_id),
    );
    // A banner or aviso with a null ministerio_id is meant for everybody.
    const paraMim = ({ ministerio_id }: { ministerio_id: string | null }) =>
      ministerio_id === null || ministerios.has(ministerio_id);

    // A missing limit falls back to today, so it never excludes: a banner without ativo_ate does
    // not expire, and an aviso may be open at either end. Given limits are inclusive. Avisos are
    // sorted by criado_em and reversed to put the newest first.
    return c.json({
      escalas: aprovado(perfil) ? escalasDe(perfil) : [],
      filhos: filhosDe(church, perfil.pessoa_id).map(({ crianca }) => {
        // The raw motivo is needed for ja_fez_checkin; the translated one sent to the client
        // merges JaSaiu with SemSalaAberta.
        const { motivo } = situacaoDa(church, crianca);
        return {
          crianca_id: crianca.id,
          nome: crianca.nome,
          ja_fez_checkin: motivo === 'JaFezCheckin',
          turma_nome: nomeDaTurma(church, crianca),
          motivo: MOTIVOS[motivo],
        };
      }),
      aniversariantes: aprovado(perfil) ? aniversariantes() : [],
      banners: church.banners
        .rows()
        .filter((banner) => paraMim(banner) && (banner.ativo_ate ?? dia) >= dia)
        .sort((a, b) => a.ordem - b.ordem)
        .map(({ id, imagem, titulo, etiqueta, subtitulo, link }) => ({
          id,
          imagem,
          titulo,
          etiqueta,
          subtitulo,
          link,
        })),
      avisos: church.avisos
        .rows()
        .filter(paraMim)
        .filter((a) => a.ativo && (a.inicio_em ?? dia) <= dia && dia <= (a.fim_em ?? dia))
        .sort(por(({ criado_em }) => criado_em))
        .reverse()
        .map(({ id, titulo, corpo }) => ({ id, titulo, corpo })),
      jornada: jornadaDe(perfil),
    });
  });
}
