import { StyleSheet, Text, View } from 'react-native';
import { ApiError } from '@/core/api/errors';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { useTextos } from '@/design/textos';

export const SEM_PERMISSAO = 'Você não tem permissão para acessar as escalas deste ministério.';

/** What the church itself says of a failure. */
export const mensagemDe = (error: Error): string =>
  error instanceof ApiError ? error.message : '';

type FalhaDaLeituraProps = {
  texto: string;
  /** Missing where trying again can't help. */
  aoTentar?: () => void;
};

export function FalhaDaLeitura({ texto, aoTentar }: FalhaDaLeituraProps) {
  const { textoErro } = useTextos();
  return (
    <Cartao style={estilos.cartao}>
      <View accessible role="alert" aria-live="polite">
        <Text style={textoErro}>{texto}</Text>
      </View>
      {aoTentar ? (
        <BotaoLargo secundaria onPress={aoTentar}>
          Tentar novamente
        </BotaoLargo>
      ) : null}
    </Cartao>
  );
}

type FalhaDaPrimeiraLeituraProps = {
  error: Error;
  /** "suas escalas" */
  oQue: string;
  aoTentar: () => void;
};

/** Stands in place of the schedules while there are none to show. */
export function FalhaDaPrimeiraLeitura({ error, oQue, aoTentar }: FalhaDaPrimeiraLeituraProps) {
  const status = error instanceof ApiError ? error.status : 0;
  if (status === 403) return <FalhaDaLeitura texto={SEM_PERMISSAO} />;
  return (
    <FalhaDaLeitura
      texto={
        mensagemDe(error) ||
        `Não foi possível carregar ${oQue}. Verifique a conexão e tente novamente.`
      }
      aoTentar={status === 404 ? undefined : aoTentar}
    />
  );
}

const estilos = StyleSheet.create({ cartao: { gap: 14, padding: 16 } });
