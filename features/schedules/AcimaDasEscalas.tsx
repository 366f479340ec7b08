import { useEffect, useState } from 'react';
import { mensagemDoErro } from '@/design/feedback/acao';
import { AvailabilityRequestCards } from '@/features/schedules/disponibilidade/AvailabilityRequestCards';
import {
  disponibilidadeOptions,
  servirJuntoOptions,
} from '@/features/schedules/disponibilidade/availability-data';
import { CoupleScheduleCard } from '@/features/schedules/disponibilidade/CoupleScheduleCard';
import { FaixaDeAviso } from '@/features/schedules/FaixaDeAviso';
import { FalhaDaLeitura } from '@/features/schedules/FalhaDaLeitura';
import type { AvisoDaResposta } from '@/features/schedules/respostas/respostas';
import { useMemberQuery } from '@/session/member-resources';

type AcimaDasEscalasProps = {
  ministerioId: string;
  /** What became of the last answer. */
  aviso: AvisoDaResposta | null;
  /** Requests for a substitute that are still to be made again. */
  recusas?: readonly string[];
  /** Why the schedules may be out of date. */
  falha: Error | null;
  /** "suas escalas" */
  oQue: string;
  aoTentar: () => void;
};

/** What the member is asked, and told, before the schedules of a ministry. */
export function AcimaDasEscalas({
  ministerioId,
  aviso,
  recusas = [],
  falha,
  oQue,
  aoTentar,
}: AcimaDasEscalasProps) {
  return (
    <>
      <AvailabilityRequestCards ministerioId={ministerioId} />
      <CoupleScheduleCard />
      {recusas.map((text) => (
        <FaixaDeAviso key={text} aviso={{ kind: 'error', text }} />
      ))}
      <FaixaDeAviso aviso={aviso} />
      {falha ? (
        <FalhaDaLeitura
          texto={mensagemDoErro(falha, `Não foi possível atualizar ${oQue}.`)}
          aoTentar={aoTentar}
        />
      ) : null}
    </>
  );
}

/** How long the schedules wait for what stands above them. */
const PACIENCIA = 1000;

/**
 * Whether the schedules may be drawn, once they have been read. The leaders' questions and the
 * spouse's card stand above them: coming in later, they would push a button away from under the
 * finger. So they are read beside the schedules, which wait for them a moment and no longer. Once
 * drawn they stay: what stands above them reads again when it appears, and may fail again.
 */
export function useDesenharJunto(chegaram: boolean): boolean {
  const perguntas = useMemberQuery(disponibilidadeOptions);
  const conjuge = useMemberQuery(servirJuntoOptions);
  const faltam = Boolean(perguntas?.isPending || conjuge?.isPending);
  const [podem, setPodem] = useState(false);
  if (chegaram && !faltam && !podem) setPodem(true);
  useEffect(() => {
    if (!chegaram || podem) return;
    const espera = setTimeout(() => setPodem(true), PACIENCIA);
    return () => clearTimeout(espera);
  }, [chegaram, podem]);
  return chegaram && podem;
}
