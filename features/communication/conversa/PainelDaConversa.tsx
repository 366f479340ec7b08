/*
 * Puts one channel together: a header, the messages, and a footer with the field to write in,
 * either as a screen that gives way to the keyboard or as a box of fixed height. One reading from
 * useConversa feeds the list, the question and the field. The question is shared as well: clearing
 * is confirmed in the header, what concerns one message under that message, and an error of either
 * shows in the footer. What is written goes to escrever with the conversation of that reading.
 */
import { type ReactNode, useContext, useEffect } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { corSegura } from '@/design/colors';
import { Archive, Eraser } from '@/design/icons';
import { BotaoDeTexto } from '@/design/kit/BotaoDeTexto';
import { FadeIn } from '@/design/motion';
import { MemberChromeInsetsContext } from '@/design/screen';
import { useTextos } from '@/design/textos';
import { porEsquema, raios, useCores, useEsquemaDeCor } from '@/design/theme';
import { BarraDeEscrever } from '@/features/communication/conversa/BarraDeEscrever';
import { Confirmacao } from '@/features/communication/conversa/Confirmacao';
import { escrever } from '@/features/communication/conversa/escrever';
import { MensagensDaConversa } from '@/features/communication/conversa/MensagensDaConversa';
import { useConversa } from '@/features/communication/conversa/use-conversa';
import { usePergunta } from '@/features/communication/conversa/use-pergunta';
import { useStreamDaConversa } from '@/features/communication/conversa/use-stream-da-conversa';
import { pedirPermissaoNaPrimeiraConversa } from '@/features/communication/push-notifications';
import { KeyboardAvoidingView } from '@/platform/keyboard';

type PainelDaConversaProps = {
  ministerioId: string;
  /** May change while the panel stays open. */
  canal: string;
  cor: string | undefined;
  /** Deletes the messages of others, and all at once. */
  podeModerar: boolean;
  /** Fills the screen, or is a box of a fixed height in a page that scrolls. */
  modo: 'tela' | 'embutido';
  /**
   * Counts only for the box; 520 when left out.
   */
  altura?: number;
  /** Stands above the messages. */
  cabecalho?: ReactNode;
  /** An archived channel. */
  somenteLeitura?: boolean;
  /**
   * When undefined, the panel's own default text stands in the field.
   */
  placeholder?: string;
  /** By the ministries' ids, where several write. */
  coresDosMinisterios?: Readonly<Record<string, string>>;
};

/** The messages of one channel, and the field to write one. */
export function PainelDaConversa({
  ministerioId,
  canal,
  cor: corRecebida,
  podeModerar,
  modo,
  altura = 520,
  cabecalho,
  somenteLeitura = false,
  placeholder = 'Digite aqui…',
  coresDosMinisterios,
}: PainelDaConversaProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const textos = useTextos();
  const cores = useCores();
  const barras = useContext(MemberChromeInsetsContext);
  const leitura = useConversa(ministerioId, canal);
  const { conversa } = leitura;
  const pergunta = usePergunta(leitura, canal);
  // Follows the ministry and not the channel, so a change of canal leaves its argument as it was.
  useStreamDaConversa(ministerioId);
  // Runs once for each mount; a change of channel doesn't ask again.
  useEffect(() => {
    pedirPermissaoNaPrimeiraConversa();
  }, []);

  const cor = corSegura(corRecebida, cores.primaria);
  const embutido = modo === 'embutido';
  // The room at the bottom that the tabs cover. With a bottomPadding of 80 the footer gets 88
  // below it and the keyboard offset is -80; in a box, or without the context, they are 8 and 0.
  const atrasDasAbas = embutido ? 0 : (barras?.bottomPadding ?? 0);
  // Nothing can be cleared in an archived channel or in one without messages, so the button goes
  // away there even for moderators.
  const podeLimpar = podeModerar && !somenteLeitura && leitura.mensagens.length > 0;

  // The messages are keyed by canal: another channel mounts them anew, which fades them in and
  // drops what the old list kept, such as its item builder. The header and the footer stand
  // outside that key and stay mounted, so a switch placed in the header survives its own press.
  const painel = (
    <>
      {cabecalho || podeLimpar ? (
        <View style={estilos.cabecalho}>
          {cabecalho}
          {!podeLimpar ? null : pergunta.aberta?.tipo === 'limpar' ? (
            <Confirmacao pergunta={pergunta} />
          ) : (
            <BotaoDeTexto
              rotulo="Limpar conversa"
              dica="Apaga todas as mensagens deste canal para todo mundo"
              Icone={Eraser}
              onPress={() => pergunta.perguntar({ tipo: 'limpar' })}
              style={estilos.limpar}
            />
          )}
        </View>
      ) : null}
      <FadeIn key={canal} style={estilos.mensagens}>
        <MensagensDaConversa
          leitura={leitura}
          pergunta={pergunta}
          cor={cor}
          podeModerar={podeModerar}
          somenteLeitura={somenteLeitura}
          embutida={embutido}
          coresDosMinisterios={coresDosMinisterios}
        />
      </FadeIn>
      <View style={[estilos.rodape, { paddingBottom: 8 + atrasDasAbas }]}>
        {pergunta.erro ? (
          <View accessible role="alert" aria-live="polite">
            <Text style={textos.erroDoCampo}>{pergunta.erro}</Text>
          </View>
        ) : null}
        {somenteLeitura ? (
          <View style={estilos.arquivada}>
            <Archive size={18} color={cores.textoSecundario} />
            <Text style={[textos.textoSecundario, estilos.textoDaArquivada]}>
              Conversa arquivada: o culto já passou. Fica aqui só para consulta.
            </Text>
          </View>
        ) : conversa ? (
          <BarraDeEscrever
            conversa={conversa}
            cor={cor}
            placeholder={placeholder}
            aoEnviar={(texto) => {
              // An old error would otherwise stand beside the new message as if it were about it.
              pergunta.esquecerErro();
              // Not awaited: a message that doesn't get through stays in the list as 'falhou',
              // where a touch sends it again.
              escrever(conversa, texto);
            }}
          />
        ) : null}
      </View>
    </>
  );

  // The messages take what is left by flex, and in a page that scrolls there is nothing to take it
  // from; hence the fixed height.
  if (embutido) return <View style={[estilos.caixa, { height: altura }]}>{painel}</View>;
  return (
    <KeyboardAvoidingView
      behavior="padding"
      automaticOffset
      // The keyboard covers the tabs too, and with them the room that the field leaves for them.
      keyboardVerticalOffset={-atrasDasAbas}
      style={estilos.tela}
    >
      {painel}
    </KeyboardAvoidingView>
  );
}

/**
 * One set of styles for each colour scheme, made when the module loads; the component only picks
 * the set of the current scheme.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    tela: { flex: 1, backgroundColor: cores.fundo },
    caixa: {
      overflow: 'hidden',
      borderRadius: raios.cartaoApp,
      borderWidth: 1,
      borderColor: cores.linha,
      backgroundColor: cores.fundo,
    },
    cabecalho: {
      gap: 8,
      paddingVertical: 8,
      paddingHorizontal: 12,
      borderBottomWidth: 1,
      borderBottomColor: cores.linha,
      backgroundColor: cores.superficie,
    },
    // As high as a finger needs, and no higher than its text to the eye.
    limpar: { alignSelf: 'flex-end', marginVertical: -8 },
    mensagens: { flex: 1 },
    rodape: {
      gap: 6,
      paddingTop: 8,
      paddingHorizontal: 12,
      borderTopWidth: 1,
      borderTopColor: cores.linha,
      backgroundColor: cores.superficie,
    },
    arquivada: { flexDirection: 'row', alignItems: 'center', gap: 10, paddingBottom: 4 },
    textoDaArquivada: { flex: 1 },
  }),
);
