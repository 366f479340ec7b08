import { useId, useState } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';
import { comoDia, dataDoCampo, horaComoDate, paraHora, paraYmd } from '@/core/domain/form-dates';
import { CampoRotulado } from '@/design/form/CampoRotulado';
import { Calendar, Clock } from '@/design/icons';
import { textos } from '@/design/textos';
import { porEsquema, raios, useCores, useEsquemaDeCor } from '@/design/theme';
import { escolherDataOuHora } from '@/platform/date-time-picker';

type CampoDeDataOuHoraProps = {
  rotulo: string;
  modo: 'date' | 'time';
  /** YYYY-MM-DD or HH:MM, as `modo` says; empty while nothing is chosen. */
  valor: string;
  aoMudar: (valor: string) => void;
  /** Earliest day, YYYY-MM-DD. */
  minimo?: string;
  erro?: string;
  desabilitado?: boolean;
  testID?: string;
};

/** Opens the phone's own date or time picker. */
export function CampoDeDataOuHora({
  rotulo,
  modo,
  valor,
  aoMudar,
  minimo,
  erro,
  desabilitado = false,
  testID,
}: CampoDeDataOuHoraProps) {
  const [aberto, setAberto] = useState(false);
  const idDoValor = useId();
  const estilos = porTema[useEsquemaDeCor()];
  const { textoSecundario } = useCores();
  const ehDia = modo === 'date';
  const mostrado = ehDia ? dataDoCampo(valor) : valor || 'Escolher';
  const Icone = ehDia ? Calendar : Clock;

  const escolher = async () => {
    const primeiroDia = comoDia(minimo);
    setAberto(true);
    const escolhida = await escolherDataOuHora({
      modo: ehDia ? 'data' : 'hora',
      valor: ehDia ? (comoDia(valor) ?? primeiroDia ?? new Date()) : horaComoDate(valor),
      minimo: ehDia ? primeiroDia : undefined,
      testID: testID && `${testID}-seletor`,
    });
    setAberto(false);
    if (escolhida) aoMudar(ehDia ? paraYmd(escolhida) : paraHora(escolhida));
  };

  return (
    <CampoRotulado rotulo={rotulo} erro={erro}>
      <Pressable
        role="button"
        testID={testID}
        aria-label={rotulo}
        // The value is spoken after the label: the phone takes the first, the browser the second.
        aria-valuetext={mostrado}
        aria-describedby={idDoValor}
        accessibilityHint={ehDia ? 'Abre o seletor de data' : 'Abre o seletor de hora'}
        aria-disabled={desabilitado}
        aria-expanded={aberto}
        disabled={desabilitado}
        onPress={escolher}
        style={({ pressed }) => [
          estilos.campo,
          aberto && estilos.aberto,
          Boolean(erro) && estilos.comErro,
          pressed && estilos.pressionado,
          desabilitado && estilos.desabilitado,
        ]}
      >
        <Text id={idDoValor} style={estilos.valor}>
          {mostrado}
        </Text>
        <Icone size={16} color={textoSecundario} />
      </Pressable>
    </CampoRotulado>
  );
}

const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    campo: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'space-between',
      gap: 12,
      minHeight: 48,
      paddingVertical: 10,
      paddingHorizontal: 14,
      borderRadius: raios.cartao,
      borderWidth: 1,
      borderColor: cores.linha,
      backgroundColor: cores.superficie,
    },
    aberto: { borderColor: cores.selecao },
    comErro: { borderColor: cores.destrutivo },
    pressionado: { opacity: 0.75 },
    desabilitado: { opacity: 0.5 },
    valor: {
      ...textos[esquema].entrada,
      flexShrink: 1,
      lineHeight: 22,
    },
  }),
);
