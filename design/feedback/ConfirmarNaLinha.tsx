import { Text, View } from 'react-native';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { useAVista } from '@/design/list/a-vista';

type ConfirmarNaLinhaProps = {
  pergunta: string;
  confirmar?: string;
  /** A second button that does more, such as deleting a whole series. */
  mais?: { rotulo: string; aoConfirmar: () => void };
  /** Nothing is lost by it. */
  semPerigo?: boolean;
  ocupado: boolean;
  /** In a long list: it stood there before, and comes back with its row. The page doesn't follow. */
  deVolta?: boolean;
  aoConfirmar: () => void;
  aoCancelar: () => void;
};

/** Asks before something is deleted, or done for good, inside the row or sheet that holds it. */
export function ConfirmarNaLinha({
  pergunta,
  confirmar = 'Apagar',
  mais,
  semPerigo = false,
  ocupado,
  deVolta = false,
  aoConfirmar,
  aoCancelar,
}: ConfirmarNaLinhaProps) {
  const estilos = useEstilosDaGestao();
  const caixa = useAVista(!deVolta);
  return (
    <View ref={caixa} style={estilos.confirmar}>
      <View accessible role="status" aria-live="polite">
        <Text style={estilos.textoDoAviso}>{pergunta}</Text>
      </View>
      <View style={estilos.acoes}>
        <BotaoPequeno
          perigo={!semPerigo}
          destaque={semPerigo}
          label={confirmar}
          disabled={ocupado}
          onPress={aoConfirmar}
        />
        {mais ? (
          <BotaoPequeno perigo label={mais.rotulo} disabled={ocupado} onPress={mais.aoConfirmar} />
        ) : null}
        <BotaoPequeno label="Cancelar" disabled={ocupado} onPress={aoCancelar} />
      </View>
    </View>
  );
}
