import { View } from 'react-native';
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';

type AcoesDoAvisoProps = {
  titulo: string;
  /** Stands in place of the buttons while the notice is about to be deleted. */
  pergunta: string | undefined;
  ocupado: boolean;
  aoEditar: () => void;
  aoPerguntar: (pergunta: boolean) => void;
  aoApagar: () => void;
};

/** What a leader can do with a notice, where the members read it and where all of them are kept. */
export function AcoesDoAviso({
  titulo,
  pergunta,
  ocupado,
  aoEditar,
  aoPerguntar,
  aoApagar,
}: AcoesDoAvisoProps) {
  const estilos = useEstilosDaGestao();
  if (pergunta) {
    return (
      <ConfirmarNaLinha
        pergunta={pergunta}
        ocupado={ocupado}
        aoConfirmar={aoApagar}
        aoCancelar={() => aoPerguntar(false)}
      />
    );
  }
  return (
    <View style={estilos.acoes}>
      <BotaoPequeno
        label="Editar"
        rotuloAcessivel={`Editar o aviso ${titulo}`}
        disabled={ocupado}
        onPress={aoEditar}
      />
      <BotaoPequeno
        label="Apagar"
        rotuloAcessivel={`Apagar o aviso ${titulo}`}
        disabled={ocupado}
        onPress={() => aoPerguntar(true)}
      />
    </View>
  );
}
