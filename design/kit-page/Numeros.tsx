/*
 * Shows summary figures and progress bars with fixed values, and keeps no state. The first figures
 * share one card and the others have a card each; colours for good and alarming values come from
 * the current theme.
 */
import { Barra } from '@/design/kit/Barra';
import { Cartao } from '@/design/kit/Cartao';
import { GradeDeNumeros, Numero } from '@/design/kit/Numero';
import { Amostra, Peca } from '@/design/kit-page/Amostra';
import { useCores } from '@/design/theme';

/**
 * Amounts of money arrive as finished text, so `Numero` gets both numbers and strings here. The
 * bars take a fraction from 0 to 1, not a percentage: the samples cover both ends, a sliver of
 * 0.02 and the middle.
 */
export function Numeros() {
  // Read from the theme, so the highlighted figures and the last bar follow the colour scheme.
  const { alerta, ok } = useCores();
  return (
    <>
      <Peca nome="Numero" quando="Para os números que resumem um mês ou um caixa.">
        <Amostra estado="Num cartão">
          <Cartao style={{ padding: 16 }}>
            <GradeDeNumeros>
              <Numero valor={12} rotulo="pessoas indisponíveis no mês" />
              <Numero valor={4} rotulo="cultos com alguém indisponível" />
              <Numero valor={1} rotulo="posto vago nesses cultos" cor={alerta} />
            </GradeDeNumeros>
          </Cartao>
        </Amostra>
        <Amostra estado="Cada um no seu">
          <GradeDeNumeros>
            <Numero cartao valor="R$ 1.234.567,89" rotulo="Saldo do ministério" />
            <Numero cartao valor="R$ 850,00" rotulo="Entradas em março" cor={ok} />
            <Numero cartao valor="—" rotulo="Ainda sem valor" />
          </GradeDeNumeros>
        </Amostra>
      </Peca>
      <Peca nome="Barra" quando="Quanto já foi feito, de tudo.">
        {[0, 0.02, 0.5, 1].map((fracao) => (
          <Barra key={fracao} fracao={fracao} rotulo="Respostas" />
        ))}
        <Barra fracao={0.7} cor={ok} />
      </Peca>
    </>
  );
}
