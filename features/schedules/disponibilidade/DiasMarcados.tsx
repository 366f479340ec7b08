/*
 * Lists the periods a member has marked and asks before one is deleted. The trash button of a row
 * gives way to a small question in the same place, and a yes hands the whole period to the parent,
 * which does the deleting and tells through apagando which one is under way. Only the question is
 * state of this list; the periods themselves change when the parent passes new ones.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { CalendarX, Trash2 } from '@/design/icons';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { BotaoRedondo } from '@/design/kit/BotaoRedondo';
import { Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { Vazio } from '@/design/kit/Vazio';
import { useAVista } from '@/design/list/a-vista';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import {
  formatAvailabilityPeriodLabel,
  type Indisponibilidade,
} from '@/features/schedules/disponibilidade/indisponibilidade';

type DiasMarcadosProps = {
  periodos: readonly Indisponibilidade[];
  /** The period whose deletion is on its way; one at a time. */
  apagando: string | undefined;
  aoApagar: (periodo: Indisponibilidade) => void;
};

/** The member's unavailabilities, each to be deleted where it stands. */
export function DiasMarcados({ periodos, apagando, aoApagar }: DiasMarcadosProps) {
  const { alerta, textoSecundario } = useCores();
  // Holds a single id, so asking about one row takes back the question at another. A confirmed
  // deletion doesn't clear it: the question goes away with its row, and if the deletion fails it
  // is still there to be answered again.
  const [confirmando, setConfirmando] = useState<string>();

  // The parent draws this list only when it has data, so empty means that nothing is marked, not
  // that the reading is still on its way.
  if (periodos.length === 0) {
    return (
      <Vazio icone={<CalendarX size={26} color={textoSecundario} />} titulo="Nenhum dia marcado">
        Você está disponível para todas as escalas.
      </Vazio>
    );
  }
  return (
    <Cartao>
      {periodos.map((periodo, lugar) => {
        const { id, motivo } = periodo;
        const rotulo = formatAvailabilityPeriodLabel(periodo);
        return (
          <Linha
            key={id}
            primeira={lugar === 0}
            inicio={<CalendarX size={20} color={alerta} />}
            titulo={rotulo}
            subtitulo={motivo}
            fim={
              confirmando === id ? (
                <Confirmar
                  rotulo={rotulo}
                  apagando={apagando === id}
                  esperando={apagando !== undefined}
                  aoConfirmar={() => aoApagar(periodo)}
                  aoCancelar={() => setConfirmando(undefined)}
                />
              ) : (
                <BotaoRedondo
                  rotulo={`Apagar indisponibilidade de ${rotulo}`}
                  onPress={() => setConfirmando(id)}
                  style={estilos.lixeira}
                >
                  <Trash2 size={19} color={textoSecundario} />
                </BotaoRedondo>
              )
            }
          />
        );
      })}
    </Cartao>
  );
}

type ConfirmarProps = {
  rotulo: string;
  /**
   * True for this very row. Example: the period a is being deleted while the question stands at b.
   * At b this is false and esperando true, so "Sim" is disabled but "Não" still works. At a both
   * are true, and neither button can be pressed, since the deletion is already on its way.
   */
  apagando: boolean;
  /** Another period is being deleted. */
  esperando: boolean;
  aoConfirmar: () => void;
  aoCancelar: () => void;
};

function Confirmar({ rotulo, apagando, esperando, aoConfirmar, aoCancelar }: ConfirmarProps) {
  const { textoDoAviso } = useTextos();
  // A constant is enough, because this component is mounted only while its question is being
  // asked.
  const caixa = useAVista(true);
  return (
    <View ref={caixa} style={estilos.confirmar}>
      <View accessible aria-live="polite">
        <Text style={textoDoAviso}>Apagar?</Text>
      </View>
      <BotaoPequeno
        perigo
        label={apagando ? '…' : 'Sim'}
        rotuloAcessivel={`Confirmar exclusão de ${rotulo}`}
        ocupado={apagando}
        disabled={esperando}
        onPress={aoConfirmar}
      />
      <BotaoPequeno
        label="Não"
        rotuloAcessivel="Cancelar exclusão"
        disabled={apagando}
        onPress={aoCancelar}
      />
    </View>
  );
}

const estilos = StyleSheet.create({
  // Its picture ends where the other rows' contents do.
  lixeira: { marginRight: -12 },
  confirmar: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
});
