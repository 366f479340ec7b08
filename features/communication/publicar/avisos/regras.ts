/*
 * Holds the rules for a notice's period, the checks before it is saved and the wording shown about
 * it. These are pure functions, and those that depend on the date get today as an argument. Days
 * are compared as plain strings, which gives the right order only while both sides are written
 * year first and zero-padded.
 */
import { diaEMes, diasAte } from '@/core/domain/datas';
import { noticeOnAir } from '@/features/communication/notices';
import type { CamposDoAviso } from '@/features/communication/registros';

export const MAX_TITULO_DO_AVISO = 80;
export const MAX_MENSAGEM_DO_AVISO = 280;

const SITUACOES = {
  'no-ar': { rotulo: 'No ar', chip: 'confirmada' },
  agendado: { rotulo: 'Agendado', chip: 'aguardando' },
  encerrado: { rotulo: 'Encerrado', chip: 'neutro' },
  desligado: { rotulo: 'Desligado', chip: 'neutro' },
} as const;

export function situacaoDoAviso(aviso: CamposDoAviso, hoje: string) {
  // The order matters: a notice that is switched off says so whatever its dates. Past the second
  // check it is not on air, so a first day still to come means scheduled and anything else means
  // over.
  if (!aviso.ativo) return SITUACOES.desligado;
  if (noticeOnAir(aviso, hoje)) return SITUACOES['no-ar'];
  return aviso.inicioEm > hoje ? SITUACOES.agendado : SITUACOES.encerrado;
}

export function periodoDoAviso({ inicioEm, fimEm }: CamposDoAviso): string {
  const fim = fimEm && diaEMes(fimEm);
  if (!inicioEm) return fim ? `Até ${fim}` : 'Fica sempre';
  const inicio = diaEMes(inicioEm);
  return fim ? `De ${inicio} até ${fim}` : `Desde ${inicio} · fica sempre`;
}

/** "hoje", "há 3 dias", "há 2 semanas", "em 03/06" */
export function publicadoHa(criadoEm: string, hoje: string): string {
  // Counts from the day alone, so the hour plays no part. 13 days back gives "há 13 dias", 20
  // gives floor(20 / 7) = 2 weeks, and from 60 on the date itself is shown. A day ahead of today
  // counts as "hoje".
  const dia = criadoEm.slice(0, 10);
  const dias = diasAte(hoje, dia);
  if (dias === undefined) return '';
  if (dias <= 0) return 'hoje';
  if (dias === 1) return 'ontem';
  if (dias < 14) return `há ${dias} dias`;
  return dias < 60 ? `há ${Math.floor(dias / 7)} semanas` : `em ${diaEMes(dia)}`;
}

const passaDe = (valor: string, limite: number) =>
  valor.trim().length > limite ? `Use até ${limite} letras.` : undefined;

/** `guardado`: the last day that an edited notice has; it may stay there though it has passed. */
export function validarAviso(
  { titulo, corpo, inicioEm, fimEm }: CamposDoAviso,
  hoje: string,
  guardado?: string,
) {
  // The last day itself still counts: only a day before today is over.
  const acabou = fimEm && fimEm < hoje && fimEm !== guardado;
  return {
    titulo: titulo.trim() ? passaDe(titulo, MAX_TITULO_DO_AVISO) : 'Escreva o título do aviso.',
    corpo: passaDe(corpo, MAX_MENSAGEM_DO_AVISO),
    fimEm:
      fimEm && inicioEm && fimEm < inicioEm
        ? 'O fim não pode vir antes do começo.'
        : acabou
          ? 'Este dia já passou: ninguém veria o aviso.'
          : undefined,
  };
}

/** What starts today starts at once, and has no first day. */
export const normalizarPeriodo = <C extends CamposDoAviso>(campos: C, hoje: string): C => ({
  ...campos,
  inicioEm: campos.inicioEm > hoje ? campos.inicioEm : '',
});

export const mensagemDePublicar = ({ inicioEm }: CamposDoAviso, hoje: string): string =>
  inicioEm > hoje
    ? `Aviso agendado: aparece no app a partir de ${diaEMes(inicioEm)}.`
    : 'Aviso publicado no app.';
