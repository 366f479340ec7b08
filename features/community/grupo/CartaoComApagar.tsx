import type { ReactNode } from 'react';
import { View } from 'react-native';
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Cartao } from '@/design/kit/Cartao';

type CartaoComApagarProps = {
  children: ReactNode;
  /** Buttons before "Apagar"; the question takes their place. */
  acoes?: ReactNode;
  rotuloDoApagar: string;
  pergunta: string;
  /** Kept by the list, by the record's id: a long list gives its rows to other records. */
  perguntando: boolean;
  ocupado: boolean;
  aoPerguntar: (pergunta: boolean) => void;
  aoApagar: () => void;
};

/** A record of the group's life that can be deleted. */
export function CartaoComApagar({
  children,
  acoes,
  rotuloDoApagar,
  pergunta,
  perguntando,
  ocupado,
  aoPerguntar,
  aoApagar,
}: CartaoComApagarProps) {
  const estilos = useEstilosDaGestao();
  return (
    <Cartao style={estilos.cartao}>
      {children}
      {perguntando ? (
        <ConfirmarNaLinha
          pergunta={pergunta}
          ocupado={ocupado}
          aoConfirmar={aoApagar}
          aoCancelar={() => aoPerguntar(false)}
        />
      ) : (
        <View style={estilos.acoes}>
          {acoes}
          <BotaoPequeno
            label="Apagar"
            rotuloAcessivel={rotuloDoApagar}
            disabled={ocupado}
            onPress={() => aoPerguntar(true)}
          />
        </View>
      )}
    </Cartao>
  );
}
