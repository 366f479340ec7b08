import { type Ref, useState } from 'react';
import type { View } from 'react-native';
import { comoDia, dataDoCampo, horaComoDate, paraHora, paraYmd } from '@/core/domain/form-dates';
import { BotaoDeCampo } from '@/design/form/BotaoDeCampo';
import { CampoRotulado } from '@/design/form/CampoRotulado';
import { useTravado } from '@/design/form/travado';
import { Calendar, Clock } from '@/design/icons';
import { BotaoDeTexto } from '@/design/kit/BotaoDeTexto';
import { escolherDataOuHora } from '@/platform/date-time-picker';

type CampoDeDataOuHoraProps = {
  rotulo: string;
  modo: 'date' | 'time';
  /** YYYY-MM-DD or HH:MM, as `modo` says; empty while nothing is chosen. */
  valor: string;
  aoMudar: (valor: string) => void;
  /** Earliest day, YYYY-MM-DD. */
  minimo?: string;
  ajuda?: string;
  erro?: string;
  /** What is wrong is said elsewhere, as of two days together. */
  comErro?: boolean;
  desabilitado?: boolean;
  /** Stands there while nothing is chosen, such as "Sem prazo". */
  vazio?: string;
  /** Spoken in its place, such as "Sem data". */
  vazioFalado?: string;
  /** Stands there in place of the digits, such as "dom., 05 de março de 2027". */
  escrito?: string;
  /** Spoken in place of the digits, such as "domingo, 5 de março". */
  falado?: string;
  /** The day or the hour may be taken out again. */
  opcional?: boolean;
  /** Spoken in place of the label, where that is short. */
  rotuloAcessivel?: string;
  testID?: string;
  /** Of the picker; the field's own with "-seletor" unless given. */
  testIDDoSeletor?: string;
  ref?: Ref<View>;
};

/** Opens the phone's own date or time picker. */
export function CampoDeDataOuHora({
  rotulo,
  modo,
  valor,
  aoMudar,
  minimo,
  ajuda,
  erro,
  comErro = Boolean(erro),
  desabilitado: parado = false,
  vazio = 'Escolher',
  vazioFalado,
  escrito,
  falado,
  opcional = false,
  rotuloAcessivel = rotulo,
  testID,
  testIDDoSeletor,
  ref,
}: CampoDeDataOuHoraProps) {
  const desabilitado = useTravado() || parado;
  const [aberto, setAberto] = useState(false);
  const ehDia = modo === 'date';
  const escolhido = valor !== '';
  const mostrado = !escolhido ? vazio : escrito || (ehDia ? dataDoCampo(valor) : valor);

  const escolher = async () => {
    const primeiroDia = comoDia(minimo);
    setAberto(true);
    const escolhida = await escolherDataOuHora({
      modo: ehDia ? 'data' : 'hora',
      valor: ehDia ? (comoDia(valor) ?? primeiroDia ?? new Date()) : horaComoDate(valor),
      minimo: ehDia ? primeiroDia : undefined,
      testID: testIDDoSeletor ?? (testID && `${testID}-seletor`),
    });
    setAberto(false);
    if (escolhida) aoMudar(ehDia ? paraYmd(escolhida) : paraHora(escolhida));
  };

  return (
    <CampoRotulado ref={ref} ditoPeloCampo rotulo={rotulo} ajuda={ajuda} erro={erro}>
      <BotaoDeCampo
        rotulo={rotuloAcessivel}
        mostrado={mostrado}
        vazio={!escolhido}
        falado={escolhido ? falado : vazioFalado}
        dica={ehDia ? 'Abre o seletor de data' : 'Abre o seletor de hora'}
        icone={ehDia ? Calendar : Clock}
        aberto={aberto}
        comErro={comErro}
        desabilitado={desabilitado}
        testID={testID}
        onPress={escolher}
      />
      {opcional && escolhido && !desabilitado ? (
        <BotaoDeTexto
          rotulo="Tirar"
          rotuloAcessivel={`Tirar ${rotuloAcessivel.toLowerCase()}`}
          onPress={() => aoMudar('')}
          style={{ alignSelf: 'flex-start' }}
        />
      ) : null}
    </CampoRotulado>
  );
}
