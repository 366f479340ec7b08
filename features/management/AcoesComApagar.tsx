import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import type { Escrita } from '@/core/data/escrita';
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import type { Exclusoes } from '@/features/management/lista-editavel';

type AcoesComApagarProps = {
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
};

/** What can be done with a record of a list, which can be deleted too. */
export function AcoesComApagar({
  registro,
  exclusoes: { acao, apagando, perguntar, apagar },
  nome,
  pergunta,
  exclusao,
  apagado,
  acoes,
}: AcoesComApagarProps) {
  const estilos = useEstilosDaGestao();
  // In a long list the record may go while it asks, and come back: the page doesn't follow it then.
  const [tocado, setTocado] = useState(false);
  if (apagando(registro)) {
    return (
      <ConfirmarNaLinha
        pergunta={pergunta}
        ocupado={acao.ocupado}
        deVolta={!tocado}
        aoConfirmar={() => apagar(registro, exclusao, () => apagado)}
        aoCancelar={() => perguntar(registro, false)}
      />
    );
  }
  return (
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
  );
}
