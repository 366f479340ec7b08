/*
 * Shows the calendar and the bars that move between periods. The calendar and the month bar share
 * one month, so a step in either moves both, and the chosen day is dropped with the month it
 * belongs to. Marks are looked up by day number alone and today is fixed, so the samples do not
 * depend on when the page is opened.
 */
import { useState } from 'react';
import { somarMeses } from '@/core/domain/meses';
import { CalendarioDoMes } from '@/design/calendar/CalendarioDoMes';
import { ItemDaLegenda } from '@/design/calendar/ItemDaLegenda';
import type { MarcaDoDia } from '@/design/calendar/MarcaDoDia';
import { NavegacaoDoMes } from '@/design/calendar/NavegacaoDoMes';
import { Navegador } from '@/design/kit/Navegador';
import { Amostra, Peca } from '@/design/kit-page/Amostra';
import { coresDosMinisterios } from '@/design/theme';

const { louvor, kids, obreiros, midia, grupoB } = coresDosMinisterios;

/**
 * Keyed by the two digits of the day, so the same marks come up in each month: '2025-03-08' and
 * '2025-04-08' both read '08'. A day with no entry, such as the 11th, gets undefined. The 12th and
 * 14th try out the colour: a light one with a dark dot, and a string that is no colour.
 */
const MARCAS: Record<string, MarcaDoDia> = {
  '02': { estado: 'serve', cor: louvor, rotulo: 'você serve no Louvor' },
  '05': { pontos: [obreiros], rotulo: '1 evento' },
  '08': { pontos: [obreiros, kids, louvor, midia, grupoB], rotulo: '5 eventos' },
  '09': { estado: 'pede', rotulo: 'aguardando sua resposta' },
  '12': { estado: 'serve', cor: '#ffe9a8', pontos: ['#13161a'], rotulo: 'cor clara' },
  '14': { estado: 'serve', cor: 'sem cor', rotulo: 'sem cor própria' },
  '16': { estado: 'indisponivel', rotulo: 'você não pode' },
  '17': { estado: 'indisponivel', pontos: [kids], rotulo: 'você não pode, 1 evento' },
  '23': { estado: 'pede', pontos: [louvor, kids], rotulo: 'aguardando sua resposta' },
};

/**
 * as const keeps each tipo a literal rather than any string. tipo is also the React key below, so
 * two entries must not share one.
 */
const LEGENDA = [
  { tipo: 'serve', cor: louvor, rotulo: 'Você serve' },
  { tipo: 'pede', cor: undefined, rotulo: 'Aguardando resposta' },
  { tipo: 'indisponivel', cor: undefined, rotulo: 'Indisponível' },
  { tipo: 'ponto', cor: obreiros, rotulo: 'Culto' },
] as const;

export function Calendario() {
  const [mes, setMes] = useState('2025-03');
  // null means no day is chosen; choosing the selected day again comes back to it.
  const [dia, setDia] = useState<string | null>('2025-03-11');
  // Without clearing the day, dia would still point into a month that is no longer on screen.
  const trocarMes = (passo: number) => {
    setMes(somarMeses(mes, passo));
    setDia(null);
  };
  return (
    <>
      <Peca
        nome="CalendarioDoMes"
        quando="Para ver ou escolher um dia pelo que acontece nele. Num formulário, CampoDeDataOuHora."
      >
        <CalendarioDoMes
          mes={mes}
          hoje="2025-03-20"
          aoTrocarMes={trocarMes}
          marca={(data) => MARCAS[data.slice(-2)]}
          selecionado={dia}
          aoEscolher={(escolhido) => setDia(escolhido === dia ? null : escolhido)}
          legenda={LEGENDA.map(({ tipo, cor, rotulo }) => (
            <ItemDaLegenda key={tipo} tipo={tipo} cor={cor}>
              {rotulo}
            </ItemDaLegenda>
          ))}
        />
        <Amostra estado="Mês que não existe">
          <CalendarioDoMes
            mes="2025-13"
            hoje="2025-03-20"
            aoTrocarMes={() => {}}
            marca={() => null}
          />
        </Amostra>
      </Peca>
      <Peca nome="NavegacaoDoMes" quando="Para passar de um mês ao outro acima de uma lista.">
        <NavegacaoDoMes mes={mes} aoTrocarMes={trocarMes} />
      </Peca>
      <Peca nome="Navegador" quando="Para passar de um período a outro que não é um mês.">
        <Navegador
          rotulo="1º trimestre de 2025"
          rotuloAnterior="Período anterior"
          rotuloSeguinte="Próximo período"
          aoAnterior={() => {}}
        />
      </Peca>
    </>
  );
}
