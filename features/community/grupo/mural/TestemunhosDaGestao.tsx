/*
 * Shows the testimonies of a group and lets a leader delete them; they can't be written or changed
 * here. The reading starts in the outer component and reaches the inner one, which wraps each
 * testimony in a card with the deletion. What stands in the card is drawn by Historia, a component
 * of its own because it calls hooks for each testimony.
 */
import { StyleSheet, Text, View } from 'react-native';
import { resolverUrlArquivo } from '@/core/domain/file-address';
import { useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida } from '@/design/feedback/Lida';
import { Imagem, useImagem } from '@/design/kit/Imagem';
import { ListaLonga } from '@/design/list/ListaLonga';
import { raios, useCores } from '@/design/theme';
import { CartaoComApagar } from '@/features/community/grupo/CartaoComApagar';
import { testemunhos } from '@/features/community/grupo/dados';
import type { Testemunho } from '@/features/community/grupo/registros';
import { diaDoRegistro } from '@/features/community/grupo/regras';
import type { Gestao } from '@/features/management/gestao';
import { useLeituraDaGestao, useReler } from '@/features/management/leitura';
import { useExclusoes } from '@/features/management/lista-editavel';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import type { Leitura } from '@/session/leitura';

/** The stories that a group has told. */
export function TestemunhosDaGestao({ ministerioId }: { ministerioId: string }) {
  // Kept at this level because the screen's refresh uses it as well as the list.
  const leitura = useLeituraDaGestao(ministerioId, testemunhos.opcoes);
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Testemunhos" aoAtualizar={leitura?.refetch}>
      {(gestao) => <Testemunhos gestao={gestao} leitura={leitura} />}
    </TelaDaGestao>
  );
}

type TestemunhosProps = { gestao: Gestao; leitura: Leitura<Testemunho[]> | undefined };

function Testemunhos({ gestao: { resources, ministerio }, leitura }: TestemunhosProps) {
  // Deleting is the one write on this screen, and the message for a failure speaks of nothing
  // else.
  const acao = useAcao(
    useReler(ministerio.id),
    'Não foi possível apagar o testemunho. Verifique a conexão e tente de novo.',
  );
  const exclusoes = useExclusoes(acao);
  // The list is shown in the order in which the reading gives it; nothing is sorted here, unlike
  // the prayer requests.
  return (
    <>
      <CaixaDeAviso acao={acao} />
      <Lida
        leitura={leitura}
        vazio={{
          titulo: 'Nenhum testemunho',
          texto: 'Quando alguém do grupo contar um testemunho pelo app, ele aparece aqui.',
        }}
      >
        {(lista) => (
          <ListaLonga
            itens={lista}
            chave={({ id }) => id}
            intervalo={14}
            linha={(testemunho) => {
              // An empty name also becomes 'Sem nome', which ?? would let through. It is worked
              // out once, so that the card, the question before deleting and the label all say the
              // same.
              const nome = testemunho.autoraNome || 'Sem nome';
              return (
                <CartaoComApagar
                  registro={testemunho}
                  exclusoes={exclusoes}
                  nome={`o testemunho de ${nome}`}
                  pergunta={`Apagar o testemunho de ${nome}? Não dá para desfazer.`}
                  exclusao={testemunhos.exclusao(resources.api, testemunho)}
                  apagado="Testemunho apagado."
                >
                  <Historia {...testemunho} nome={nome} baseUrl={resources.api.baseUrl} />
                </CartaoComApagar>
              );
            }}
          />
        )}
      </Lida>
    </>
  );
}

/**
 * The fields of the testimony are spread in, and nome is added so that the name with its fallback
 * is shown in place of autoraNome.
 */
type HistoriaProps = Testemunho & { nome: string; baseUrl: string };

function Historia({ nome, texto, criadoEm, foto, baseUrl }: HistoriaProps) {
  const estilos = useEstilosDaGestao();
  // Called with or without a photo, as hooks must run in the same order each time. When nothing
  // comes back, the picture is left out and the name takes the whole row.
  const imagem = useImagem(resolverUrlArquivo(foto, baseUrl));
  const { superficie2 } = useCores();
  // Can come out empty, in which case the line under the name isn't drawn at all.
  const dia = diaDoRegistro(criadoEm);
  return (
    <>
      <View style={tela.cabeca}>
        {imagem ? (
          <Imagem {...imagem} style={[tela.foto, { backgroundColor: superficie2 }]} />
        ) : null}
        <View style={{ flex: 1 }}>
          <Text style={estilos.forte}>{nome}</Text>
          {dia ? <Text style={estilos.textoSecundario}>{dia}</Text> : null}
        </View>
      </View>
      <Text style={[estilos.texto, { fontStyle: 'italic' }]}>{`“${texto}”`}</Text>
    </>
  );
}

/**
 * Holds the measures that don't depend on the theme in use. The colour behind the photo does, so
 * Historia adds it while drawing.
 */
const tela = StyleSheet.create({
  cabeca: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  foto: { width: 48, height: 48, borderRadius: raios.cartao },
});
