/*
 * Makes the rotas, presences and replacements of past Sundays by rule rather than by hand. The
 * number of the week, counted from the first Sunday in the list, picks the team, the songs, the
 * gaps and the swaps through remainders, so the same day gives the same history each time.
 * Presences are drawn from the slots of the rota just made, which is why all three lists grow in
 * one loop.
 */
import { type Presenca, presencaId } from '@/local-church/registros/agenda';
import type { Escala, Lugar, MusicaDoCulto, Substituicao } from '@/local-church/registros/escalas';
import { cultoDeDomingoId, DOMINGOS_DO_ANO, domingos } from '@/local-church/seed/agenda';
import { comQuemSaiu, EQUIPES, type Equipe } from '@/local-church/seed/equipes';
import { DOMINGOS_DE_PERTO, lugares, musica, NOVA } from '@/local-church/seed/escalas';
import { pessoaId } from '@/local-church/seed/pessoas';
import { instanteDe } from '@/local-church/tempo';

/** Ministries whose people record their presence. Elsewhere nobody knows who came. */
const FAZEM_CHECKIN = ['min-louvor', 'min-kids'];

/**
 * Weeks before this index use the team as comQuemSaiu returns it; from it on, the team stands as
 * listed.
 */
const SEMANA_DA_SAIDA = 30;

/** All that is still sung, but for the two songs that are new to everybody three weeks ago. */
const CONHECIDAS = [1, 2, 3, 4, 5, 7, 8, 9, 10, 12, 13, 14, 16, 18, 19, 25, 28, 31];
/** Each fell out of use after so many weeks. */
const ESQUECIDAS = [
  { ordem: 33, cada: 3, ate: 40 },
  { ordem: 44, cada: 4, ate: 24 },
];

/**
 * Takes turns through a list and returns one item, still in a list: with 18 songs, turn 20 gives
 * index 2. An empty list gives an empty list, so callers need no check before.
 */
const daVez = <T>(lista: T[], vez: number): T[] => lista.slice(vez % lista.length).slice(0, 1);

/**
 * Two familiar songs move on each week, then 30 and 0 alternate, then come the old ones while they
 * last. Week 3 gives 8, 9, 30 and 33.
 */
const cantadas = (semana: number): MusicaDoCulto[] =>
  [
    ...daVez(CONHECIDAS, semana * 2),
    ...daVez(CONHECIDAS, semana * 2 + 1),
    semana % 2 ? 30 : 0,
    ...ESQUECIDAS.filter(({ cada, ate }) => semana % cada === 0 && semana < ate).map(
      ({ ordem }) => ordem,
    ),
  ].map((ordem) => musica(ordem));

/**
 * In weeks 7, 17, 27 and so on the last slot asks for a replacement. Elsewhere a slot is left
 * unanswered when week plus position leaves 4 on division by 9, such as the first slot in week 4.
 */
function itensDa(equipe: Equipe, semana: number): Lugar[] {
  const itens = lugares(semana < SEMANA_DA_SAIDA ? comQuemSaiu(equipe) : equipe, true);
  return itens.map((lugar, ordem) => {
    if (semana % 10 === 7 && ordem === itens.length - 1) {
      return { ...lugar, precisa_substituto: true, motivo_substituto: 'Gripe' };
    }
    return (semana + ordem) % 9 === 4 ? { ...lugar, confirmada: null } : lugar;
  });
}

/** A year of Sundays, up to the weeks that the other seeds tell: what the metrics are made of. */
export function seedHistorico(hoje: string) {
  const escalas: Escala[] = [];
  const presencas: Presenca[] = [];
  const substituicoes: Substituicao[] = [];
  // Cuts the latest Sundays off the end, so that no rota is made twice for the weeks told
  // elsewhere.
  const dias = domingos(hoje, DOMINGOS_DO_ANO, 0).slice(0, -DOMINGOS_DE_PERTO);

  for (const [ministerio_id, equipes] of Object.entries(EQUIPES)) {
    for (const [semana, dia] of dias.entries()) {
      const id = `${ministerio_id.replace('min-', '')}-${dia}`;
      const evento_id = cultoDeDomingoId(dia);
      const itens = itensDa(daVez(equipes, semana)[0] ?? [], semana);
      escalas.push({
        ...NOVA,
        id,
        ministerio_id,
        quando: { evento_id },
        pedir_confirmacao: ministerio_id !== 'min-midia',
        itens,
        musicas: ministerio_id === 'min-louvor' ? cantadas(semana) : [],
      });

      const [primeiro] = itens;
      const [desistiu] = daVez(equipes, semana + 1)[0] ?? [];
      // Weeks 2, 8, 14 and so on get a swap: the first person of the next team in turn is recorded
      // against the function of this rota's first slot.
      if (semana % 6 === 2 && primeiro && desistiu) {
        substituicoes.push({
          id: `${id}-troca`,
          escala_id: id,
          pessoa_id: pessoaId(desistiu[0]),
          funcao: primeiro.funcao,
        });
      }

      if (!FAZEM_CHECKIN.includes(ministerio_id)) continue;
      for (const [ordem, { pessoa_id, precisa_substituto }] of itens.entries()) {
        // Whoever needs a replacement has no presence, and about one slot in eight is missing too,
        // such as the first in week 3.
        if (precisa_substituto || (semana + ordem) % 8 === 3) continue;
        presencas.push({
          id: presencaId(ministerio_id, evento_id, pessoa_id),
          evento_id,
          ministerio_id,
          pessoa_id,
          registrada_em: instanteDe(dia, '09:10'),
        });
      }
    }
  }
  return { escalas, presencas, substituicoes };
}
