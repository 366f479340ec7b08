/*
 * Lets a leader decide whether the month is divided evenly, and hands that choice to `aoMontar`
 * only when the button is pressed.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { mesComoTitulo } from '@/core/domain/datas';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Chave } from '@/design/form/Chave';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { TEXTO_DO_DIVIDIR } from '@/features/schedule-building/mes/mensagens';

type MontarAutomaticaProps = {
  mes: string;
  /**
   * Holds back the button alone; the switch can still be moved.
   */
  parado: boolean;
  aoMontar: (dividirPorIgual: boolean) => void;
};

/** What a leader decides before the server fills a month. */
export function MontarAutomatica({ mes, parado, aoMontar }: MontarAutomaticaProps) {
  const estilos = useEstilosDaGestao();
  // On at first. `MontarMes` keys this form by `automatica.numero`, so a new number mounts it
  // afresh, with the switch on again.
  const [dividir, setDividir] = useState(true);
  return (
    <View style={estilos.folha}>
      <Chave
        rotulo="Dividir por igual"
        ajuda={dividir ? TEXTO_DO_DIVIDIR.ligado : TEXTO_DO_DIVIDIR.desligado}
        valor={dividir}
        aoMudar={setDividir}
      />
      <Text style={estilos.textoSecundario}>
        Cultos já publicados e as escolhas que você fez à mão ficam como estão. Tudo vira rascunho
        até você publicar.
      </Text>
      <BotaoLargo disabled={parado} onPress={() => aoMontar(dividir)}>
        {`Montar ${mesComoTitulo(mes)}`}
      </BotaoLargo>
    </View>
  );
}
