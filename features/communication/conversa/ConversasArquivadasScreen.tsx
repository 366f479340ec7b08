/*
 * Shows a ministry's archived conversations, below a link back to its conversation tab. The screen
 * first gets the ministry and the member's permissions from `useGestao`; only with `areaDoMembro`
 * does it mount `Arquivadas`, which reads the list and passes it to the same card that shows
 * channels elsewhere.
 */
import { Text } from 'react-native';
import { arquivadasOptions } from '@/core/data/conversa/conversation-reads';
import type { MinistrySummary } from '@/core/data/ministries';
import { rotaDoMinisterio } from '@/core/rotas';
import { Lida } from '@/design/feedback/Lida';
import { LinkDeVoltar } from '@/design/kit/LinkDeVoltar';
import { Screen, Title } from '@/design/screen';
import { useTextos } from '@/design/textos';
import { CartaoDosCanais } from '@/features/communication/conversa/CartaoDosCanais';
import { ConversaIndisponivel } from '@/features/communication/conversa/ConversaIndisponivel';
import { SemMinisterio } from '@/features/communication/conversa/SemMinisterio';
import { useGestao } from '@/features/management/gestao';
import { useLeitura } from '@/session/leitura';

/** The conversations of the services that are over. */
export function ConversasArquivadasScreen({ ministerioId }: { ministerioId: string }) {
  const { gestao, carregando, tentarDeNovo } = useGestao(ministerioId);
  // Covers the wait as well as a ministry that didn't come; `carregando` tells the two apart.
  // Below this line `gestao` is there.
  if (!gestao) return <SemMinisterio carregando={carregando} tentarDeNovo={tentarDeNovo} />;
  return (
    <Screen>
      <LinkDeVoltar
        rotulo={gestao.ministerio.nome}
        destino={rotaDoMinisterio(ministerioId, { aba: 'conversa' })}
      />
      {gestao.permissoes.areaDoMembro ? (
        <Arquivadas ministerio={gestao.ministerio} />
      ) : (
        <ConversaIndisponivel />
      )}
    </Screen>
  );
}

/**
 * A component of its own because a hook can't be called conditionally: the read starts when this
 * mounts, thus with the ministry known and the permission checked.
 */
function Arquivadas({ ministerio }: { ministerio: MinistrySummary }) {
  const { textoSecundario } = useTextos();
  // `Lida` takes the read as a whole, with the words for waiting, failing and an empty list.
  const leitura = useLeitura(({ api, scope }) => arquivadasOptions(api, scope, ministerio.id));
  return (
    <>
      <Title>Conversas arquivadas</Title>
      <Text style={textoSecundario}>
        As conversas dos cultos que já passaram, para consulta. Não dá para mandar mensagem nelas.
      </Text>
      <Lida
        leitura={leitura}
        carregando="Carregando conversas…"
        falha="Não foi possível carregar as conversas arquivadas. Verifique a conexão."
        vazio={{
          titulo: 'Nenhuma conversa arquivada',
          texto: 'Quando um culto passar, a conversa dele aparece aqui.',
        }}
      >
        {(canais) => <CartaoDosCanais ministerio={ministerio} canais={canais} />}
      </Lida>
    </>
  );
}
