import { router } from 'expo-router';
import type { ReactNode } from 'react';
import { Text } from 'react-native';
import { arquivadasOptions } from '@/core/data/conversation-reads';
import type { Canal } from '@/core/data/conversations';
import type { MinistrySummary } from '@/core/data/ministries';
import { rotaDaConversa } from '@/core/rotas';
import { corSegura } from '@/design/colors';
import { Carregando } from '@/design/feedback/Carregando';
import { ErroDeLeitura } from '@/design/feedback/ErroDeLeitura';
import { Cartao } from '@/design/kit/Cartao';
import { LinkDeVoltar } from '@/design/kit/LinkDeVoltar';
import { Vazio } from '@/design/kit/Vazio';
import { Screen, Title } from '@/design/screen';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import { ConversaIndisponivel } from '@/features/communication/conversa/ConversaIndisponivel';
import { LinhaDoCanal } from '@/features/communication/conversa/LinhaDoCanal';
import { canalDaVista } from '@/features/communication/conversa/linhas';
import { vistaLembrada } from '@/features/communication/conversa/vista-lembrada';
import { useGestao } from '@/features/management/gestao';
import { useConsulta, useOpcoes } from '@/features/management/leitura';

/** The conversations of the services that are over. */
export function ConversasArquivadasScreen({ ministerioId }: { ministerioId: string }) {
  const { gestao, carregando, tentarDeNovo } = useGestao(ministerioId);
  if (!gestao) {
    return (
      <Screen>
        {carregando ? (
          <Carregando />
        ) : tentarDeNovo ? (
          <ErroDeLeitura aoTentar={tentarDeNovo} />
        ) : (
          <ConversaIndisponivel />
        )}
      </Screen>
    );
  }
  return (
    <Screen>
      <LinkDeVoltar rotulo={gestao.ministerio.nome} />
      {gestao.permissoes.areaDoMembro ? (
        <Arquivadas ministerio={gestao.ministerio} />
      ) : (
        <ConversaIndisponivel />
      )}
    </Screen>
  );
}

function Arquivadas({ ministerio }: { ministerio: MinistrySummary }) {
  const textos = useTextos();
  const { result, observer } = useConsulta(
    useOpcoes(({ api, scope }) => arquivadasOptions(api, scope, ministerio.id)),
  );
  let lista: ReactNode;
  if (result?.data) lista = <Lista ministerio={ministerio} canais={result.data} />;
  else if (result?.isError) {
    lista = (
      <ErroDeLeitura
        texto="Não foi possível carregar as conversas arquivadas. Verifique a conexão."
        aoTentar={() => observer?.refetch()}
      />
    );
  } else lista = <Carregando texto="Carregando conversas…" />;

  return (
    <>
      <Title>Conversas arquivadas</Title>
      <Text style={textos.textoSecundario}>
        As conversas dos cultos que já passaram, para consulta. Não dá para mandar mensagem nelas.
      </Text>
      {lista}
    </>
  );
}

type ListaProps = { ministerio: MinistrySummary; canais: readonly Canal[] };

function Lista({ ministerio, canais }: ListaProps) {
  const cores = useCores();
  if (canais.length === 0) {
    return (
      <Vazio titulo="Nenhuma conversa arquivada">
        Quando um culto passar, a conversa dele aparece aqui.
      </Vazio>
    );
  }
  return (
    <Cartao>
      {canais.map((canal, lugar) => (
        <LinhaDoCanal
          key={canal.canal}
          canal={canal}
          primeira={lugar === 0}
          cor={corSegura(ministerio.cor, cores.primaria)}
          ministerioNome={ministerio.nome}
          onPress={() =>
            router.navigate(rotaDaConversa(ministerio.id, canalDaVista(canal, vistaLembrada())))
          }
        />
      ))}
    </Cartao>
  );
}
