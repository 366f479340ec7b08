import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import type { Escrita } from '@/core/data/escrita';
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Cartao } from '@/design/kit/Cartao';
import type { Exclusoes } from '@/features/management/lista-editavel';

type CartaoComApagarProps = {
  registro: { readonly id: string };
  /** The list's. */
  exclusoes: Exclusoes;
  /** As in "Apagar o banner Encontro". */
  nome: string;
  pergunta: string;
  exclusao: Escrita<unknown>;
  /** Said once it is deleted. */
  apagado: string;
  /** Buttons before "Apagar"; the question takes their place. */
  acoes?: ReactNode;
  children: ReactNode;
};

/** A record of the group's life that can be deleted. */
export function CartaoComApagar({
  registro,
  exclusoes: { acao, apagando, perguntar, apagar },
  nome,
  pergunta,
  exclusao,
  apagado,
  acoes,
  children,
}: CartaoComApagarProps) {
  const estilos = useEstilosDaGestao();
  // In a long list the card may go while it asks, and come back: the page doesn't follow it then.
  const [tocado, setTocado] = useState(false);
  return (
    <Cartao style={estilos.cartao}>
      {children}
      {apagando(registro) ? (
        <ConfirmarNaLinha
          pergunta={pergunta}
          ocupado={acao.ocupado}
          deVolta={!tocado}
          aoConfirmar={() => apagar(registro, exclusao, () => apagado)}
          aoCancelar={() => perguntar(registro, false)}
        />
      ) : (
        <View style={estilos.acoes}>
          {acoes}
          <BotaoPequeno
            label="Apagar"
            rotuloAcessivel={`Apagar ${nome}`}
            disabled={acao.ocupado}
            onPress={() => {
              setTocado(true);
              perguntar(registro, true);
            }}
          />
        </View>
      )}
    </Cartao>
  );
}
