import { useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import type { Mensagem } from '@/core/data/conversa/conversations';
import { chaveDaMensagem } from '@/core/data/conversa/mensagens';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { ListaInvertida } from '@/design/list/ListaInvertida';
import { useTextos } from '@/design/textos';
import { BolhaDaMensagem } from '@/features/communication/conversa/BolhaDaMensagem';
import { Confirmacao } from '@/features/communication/conversa/Confirmacao';
import { tentarDeNovo } from '@/features/communication/conversa/escrever';
import { criarItens, type ItemDaConversa } from '@/features/communication/conversa/itens';
import { ListaEmbutida } from '@/features/communication/conversa/ListaEmbutida';
import { SeparadorDeDia } from '@/features/communication/conversa/SeparadorDeDia';
import {
  type LeituraDaConversa,
  useHojeNaConversa,
} from '@/features/communication/conversa/use-conversa';
import type { PerguntaDaConversa } from '@/features/communication/conversa/use-pergunta';

type MensagensDaConversaProps = {
  leitura: LeituraDaConversa;
  pergunta: PerguntaDaConversa;
  cor: string;
  podeModerar: boolean;
  somenteLeitura: boolean;
  /** In a box of a page that scrolls itself. */
  embutida: boolean;
  /**
   * By ministry id. Without it, or for an id that it lacks, the bubble gets no second colour.
   */
  coresDosMinisterios?: Readonly<Record<string, string>>;
};

/** The messages of a channel, or what stands in their place. */
export function MensagensDaConversa({
  leitura,
  pergunta,
  cor,
  podeModerar,
  somenteLeitura,
  embutida,
  coresDosMinisterios,
}: MensagensDaConversaProps) {
  const { conversa, lida } = leitura;
  const hoje = useHojeNaConversa();
  // Passed without calling it, so React runs it once and every render goes through the same
  // builder.
  const [montarItens] = useState(criarItens);
  const itens = montarItens(leitura.mensagens, hoje);

  const tentar = (mensagem: Mensagem) => {
    if (conversa) tentarDeNovo(conversa, mensagem);
  };
  // A message that still has an estado isn't confirmed as sent, so the question is about dropping
  // it; one without is about deleting it for good.
  const segurar = (mensagem: Mensagem) =>
    pergunta.perguntar({ tipo: mensagem.estado ? 'descartar' : 'apagar', mensagem });

  const escolhida = pergunta.aberta?.mensagem;
  // Compared by key and not by object, so the choice holds when a new reading brings other objects
  // for the same messages.
  const chaveDaEscolhida = escolhida && chaveDaMensagem(escolhida);

  const linha = (item: ItemDaConversa) => {
    if (item.tipo === 'dia') return <SeparadorDeDia key={item.chave} rotulo={item.rotulo} />;
    const { chave, mensagem, mostrarNome, fimDoBloco } = item;
    const { estado, minha, ministerioId } = mensagem;
    const selecionada = chave === chaveDaEscolhida;
    // With an estado only 'falhou' can be held: a message with 'enviando' can't be dropped
    // halfway, not even by its writer. Without one, the writer and moderators may.
    const podeSegurar = estado ? estado === 'falhou' : minha || podeModerar;
    return (
      <View key={chave} style={{ paddingBottom: fimDoBloco ? 8 : 2 }}>
        <BolhaDaMensagem
          mensagem={mensagem}
          mostrarNome={mostrarNome}
          fimDoBloco={fimDoBloco}
          cor={cor}
          corDoOutroMinisterio={ministerioId && coresDosMinisterios?.[ministerioId]}
          baseUrl={conversa?.api.baseUrl}
          selecionada={selecionada}
          aoTocar={estado === 'falhou' ? tentar : undefined}
          aoSegurar={podeSegurar ? segurar : undefined}
        />
        {selecionada ? (
          <View style={[estilos.confirmacao, minha ? estilos.daMinha : estilos.deOutro]}>
            <Confirmacao pergunta={pergunta} />
          </View>
        ) : null}
      </View>
    );
  };

  const espera = <Espera leitura={leitura} cor={cor} />;
  // No rows means an empty channel only once the first reading is done; before that the same gap
  // shows the spinner or the error.
  if (itens.length === 0) {
    return (
      <View style={estilos.noMeio}>
        {lida ? <SemMensagens somenteLeitura={somenteLeitura} /> : espera}
      </View>
    );
  }
  // Unsent messages can fill the list before the first reading ends, so that time counts as
  // reading older ones too.
  if (embutida) {
    return (
      <ListaEmbutida
        itens={itens}
        linha={linha}
        temMais={leitura.temMais}
        lendoAntigas={!lida || leitura.lendoAntigas}
        aoPedirAntigas={leitura.lerAntigas}
      />
    );
  }
  return (
    <ListaInvertida
      itens={itens}
      chave={({ chave }) => chave}
      linha={linha}
      aoChegarAoTopo={leitura.lerAntigas}
      // What wasn't sent shows also while nothing else can.
      topo={lida && !leitura.lendoAntigas ? null : espera}
    />
  );
}

function Espera({ leitura, cor }: Pick<MensagensDaConversaProps, 'leitura' | 'cor'>) {
  const { textoErro } = useTextos();
  // The error is for a first reading that failed. Once lida is true this stands only above rows
  // while older ones are read, so it stays a spinner whatever falhou says.
  if (leitura.lida || !leitura.falhou) {
    return (
      <ActivityIndicator color={cor} aria-label="Carregando mensagens" style={estilos.espera} />
    );
  }
  return (
    <View style={estilos.espera}>
      <View accessible role="alert" aria-live="polite">
        <Text style={[textoErro, estilos.centrado]}>Não foi possível carregar a conversa.</Text>
      </View>
      <BotaoPequeno label="Tentar de novo" onPress={leitura.reler} />
    </View>
  );
}

/**
 * The invitation to write is left out where there is no field to write in.
 */
function SemMensagens({ somenteLeitura }: { somenteLeitura: boolean }) {
  const { forte, textoSecundario } = useTextos();
  return (
    <>
      <Text role="heading" style={[forte, estilos.centrado]}>
        Nenhuma mensagem ainda
      </Text>
      {somenteLeitura ? null : (
        <Text style={[textoSecundario, estilos.centrado]}>
          Escreva a primeira — todo mundo do canal vai ver.
        </Text>
      )}
    </>
  );
}

const estilos = StyleSheet.create({
  noMeio: { flex: 1, justifyContent: 'center', gap: 6, padding: 24 },
  espera: { alignItems: 'center', gap: 12, paddingVertical: 16 },
  centrado: { textAlign: 'center' },
  confirmacao: { maxWidth: 360, marginTop: 6 },
  daMinha: { alignSelf: 'flex-end' },
  // Past the faces.
  deOutro: { alignSelf: 'flex-start', marginLeft: 38 },
});
