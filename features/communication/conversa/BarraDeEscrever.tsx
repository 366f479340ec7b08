/*
 * Draws the message field and the round send button of one conversation. The typed text isn't
 * component state: each change goes to the draft store through `rascunhar`, the subscription
 * brings it back as `digitado`, and sending reads the store once more. The draft is looked up by
 * `conversa`, so another conversation brings its own text into the field.
 */
import { useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import {
  assinarNaoEnviadas,
  type LugarDaConversa,
  rascunhar,
  rascunhoEm,
} from '@/core/data/conversa/nao-enviadas';
import { textoSobreCor } from '@/design/colors';
import { SendHorizontal } from '@/design/icons';
import { BotaoRedondo } from '@/design/kit/BotaoRedondo';
import { textos } from '@/design/textos';
import { porEsquema, useCores, useEsquemaDeCor } from '@/design/theme';
import { fieldName } from '@/platform/field-name';
import { growingField } from '@/platform/growing-field';
import { TextInput } from '@/platform/text-input';

type BarraDeEscreverProps = {
  conversa: LugarDaConversa;
  cor: string;
  placeholder: string;
  aoEnviar: (texto: string) => void;
};

/** Keeps to itself what is typed: the messages above aren't drawn again at each letter. */
export function BarraDeEscrever({ conversa, cor, placeholder, aoEnviar }: BarraDeEscreverProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { superficie2, textoSecundario } = useCores();
  // The snapshot is a string, compared by value: a signal from the store that leaves this draft as
  // it was causes no new render.
  const digitado = useSyncExternalStore(assinarNaoEnviadas, () => rascunhoEm(conversa));
  // Spaces and line breaks alone are no message. `enviar` trims in the same way, so the button and
  // the handler agree.
  const pronto = digitado.trim() !== '';

  function enviar() {
    // Not what was drawn: of two quick taps the second one finds nothing to send.
    const texto = rascunhoEm(conversa).trim();
    if (!texto) return;
    // Emptied before `aoEnviar` runs, so whatever happens in the callback already finds the draft
    // gone. The trimmed text lives on only in `texto`.
    rascunhar(conversa, '');
    aoEnviar(texto);
  }

  return (
    <View style={estilos.barra}>
      <TextInput
        {...growingField}
        multiline
        maxLength={2000}
        value={digitado}
        onChangeText={(texto) => rascunhar(conversa, texto)}
        placeholder={placeholder}
        placeholderTextColor={textoSecundario}
        aria-label={fieldName('Mensagem', digitado)}
        maxFontSizeMultiplier={1.6}
        style={[growingField.style, estilos.campo]}
      />
      <BotaoRedondo
        rotulo="Enviar"
        disabled={!pronto}
        onPress={enviar}
        tamanho={46}
        style={[estilos.enviar, { backgroundColor: pronto ? cor : superficie2 }]}
      >
        <SendHorizontal size={20} color={pronto ? textoSobreCor(cor) : textoSecundario} />
      </BotaoRedondo>
    </View>
  );
}

const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    barra: { flexDirection: 'row', alignItems: 'flex-end', gap: 8 },
    campo: {
      ...textos[esquema].entrada,
      flex: 1,
      minHeight: 46,
      maxHeight: 130,
      paddingVertical: 11,
      paddingHorizontal: 16,
      borderRadius: 23,
      borderWidth: 1,
      borderColor: cores.linha,
      backgroundColor: cores.superficie,
      textAlignVertical: 'center',
      outlineWidth: 0,
      outlineStyle: 'solid',
    },
    // Beside its fill, the icon tells that there is nothing to send.
    enviar: { opacity: 1 },
  }),
);
