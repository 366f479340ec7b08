/*
 * Keeps the chosen month for the leaders' schedule screen, reads that month's services and hands
 * both to MontarMes inside the management frame. Changing the month changes the options of the
 * read.
 */
import { useState } from 'react';
import { mesDeEscalasOptions } from '@/core/data/schedule-months';
import { somarMeses } from '@/core/domain/meses';
import { useGestao } from '@/features/management/gestao';
import { useLeituraDaGestao } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { MontarMes } from '@/features/schedule-building/mes/MontarMes';
import { useChurchToday } from '@/session/use-church-today';

/**
 * Counted from the current month and inclusive: in 2025-03 the last one is 2026-03.
 */
const MESES_A_FRENTE = 12;

const RECUSA = {
  titulo: 'Só quem lidera este ministério monta a escala',
  texto: 'Se você passou a liderar há pouco, feche e abra o app de novo.',
};

type EscalarScreenProps = {
  ministerioId: string;
  /** The service to begin with, as the agenda's event, and its month, YYYY-MM. */
  culto?: string;
  mes?: string;
};

/** Where leaders decide who serves at each service of a month. */
export function EscalarScreen({ ministerioId, culto, mes: pedido = '' }: EscalarScreenProps) {
  const { gestao } = useGestao(ministerioId);
  const atual = useChurchToday().slice(0, 7);
  const limites = { de: atual, ate: somarMeses(atual, MESES_A_FRENTE) };
  // Runs only when the screen mounts, so a later change of the `mes` prop doesn't move it. A month
  // counts as real if adding zero months gives it back unchanged. YYYY-MM strings sort by time,
  // and an empty request sorts before `limites.de`, so it falls back to the current month.
  const [mes, setMes] = useState(() => {
    const existe = somarMeses(pedido, 0) === pedido;
    return existe && limites.de <= pedido && pedido <= limites.ate ? pedido : atual;
  });
  const leitura = useLeituraDaGestao(ministerioId, (api, scope) =>
    mesDeEscalasOptions(api, scope, ministerioId, mes),
  );

  return (
    <TelaDaGestao
      ministerioId={ministerioId}
      titulo={gestao ? `Escalas · ${gestao.ministerio.nome}` : 'Escalas'}
      descricao="Escolha quem serve em cada culto. A equipe só recebe quando você publica."
      recusa={RECUSA}
      aoAtualizar={leitura?.refetch}
    >
      {(aberta) => (
        <MontarMes
          gestao={aberta}
          mes={mes}
          limites={limites}
          aoTrocarMes={(passo) => setMes(somarMeses(mes, passo))}
          leitura={leitura}
          cultoInicial={culto}
        />
      )}
    </TelaDaGestao>
  );
}
