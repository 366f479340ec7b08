import type { ReactNode } from 'react';
import { Text } from 'react-native';
import { arquivadasOptions } from '@/core/data/conversation-reads';
import type { MinistrySummary } from '@/core/data/ministries';
import { Carregando } from '@/design/feedback/Carregando';
import { ErroDeLeitura } from '@/design/feedback/ErroDeLeitura';
import { LinkDeVoltar } from '@/design/kit/LinkDeVoltar';
import { Vazio } from '@/design/kit/Vazio';
import { Screen, Title } from '@/design/screen';
import { useTextos } from '@/design/textos';
import { CartaoDosCanais } from '@/features/communication/conversa/CartaoDosCanais';
import { ConversaIndisponivel } from '@/features/communication/conversa/ConversaIndisponivel';
import { SemMinisterio } from '@/features/communication/conversa/SemMinisterio';
import { useGestao } from '@/features/management/gestao';
import { useConsulta, useOpcoes } from '@/session/leitura';

/** The conversations of the services that are over. */
export function ConversasArquivadasScreen({ ministerioId }: { ministerioId: string }) {
  const { gestao, carregando, tentarDeNovo } = useGestao(ministerioId);
  if (!gestao) return <SemMinisterio carregando={carregando} tentarDeNovo={tentarDeNovo} />;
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
  const { textoSecundario } = useTextos();
  const { result, observer } = useConsulta(
    useOpcoes(({ api, scope }) => arquivadasOptions(api, scope, ministerio.id)),
  );
  const canais = result?.data;
  let lista: ReactNode;
  if (canais?.length === 0) {
    lista = (
      <Vazio titulo="Nenhuma conversa arquivada">
        Quando um culto passar, a conversa dele aparece aqui.
      </Vazio>
    );
  } else if (canais) {
    lista = <CartaoDosCanais ministerio={ministerio} canais={canais} />;
  } else if (result?.isError) {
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
      <Text style={textoSecundario}>
        As conversas dos cultos que já passaram, para consulta. Não dá para mandar mensagem nelas.
      </Text>
      {lista}
    </>
  );
}
