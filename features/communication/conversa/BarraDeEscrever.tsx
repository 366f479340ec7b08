import { useState, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { textoSobreCor } from '@/design/colors';
import { SendHorizontal } from '@/design/icons';
import { BotaoRedondo } from '@/design/kit/BotaoRedondo';
import { textos } from '@/design/textos';
import { porEsquema, useCores, useEsquemaDeCor } from '@/design/theme';
import { fieldName } from '@/platform/field-name';
import { growingField } from '@/platform/growing-field';
import { TextInput } from '@/platform/text-input';

/**
 * What is typed in each channel. It changes at once and not with the next drawing: of two quick taps on
 * "Enviar" the second one finds nothing to send.
 */
function criarRascunhos() {
  const textos = new Map<string, string>();
  const ouvintes = new Set<() => void>();
  return {
    ler: (canal: string) => textos.get(canal) ?? '',
    mudar(canal: string, texto: string) {
      textos.set(canal, texto);
      for (const avisar of ouvintes) avisar();
    },
    assinar(ouvinte: () => void) {
      ouvintes.add(ouvinte);
      return () => ouvintes.delete(ouvinte);
    },
  };
}

type BarraDeEscreverProps = {
  canal: string;
  cor: string;
  placeholder: string;
  /** Nothing can be sent yet. */
  desabilitada: boolean;
  aoEnviar: (texto: string) => void;
};

/** Keeps to itself what is typed: the messages above aren't drawn again at each letter. */
export function BarraDeEscrever({
  canal,
  cor,
  placeholder,
  desabilitada,
  aoEnviar,
}: BarraDeEscreverProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { superficie2, textoSecundario } = useCores();
  const [{ ler, mudar, assinar }] = useState(criarRascunhos);
  const digitado = useSyncExternalStore(assinar, () => ler(canal));
  const pronto = !desabilitada && digitado.trim() !== '';

  function enviar() {
    const texto = ler(canal).trim();
    if (!texto) return;
    mudar(canal, '');
    aoEnviar(texto);
  }

  return (
    <View style={estilos.barra}>
      <TextInput
        {...growingField}
        multiline
        maxLength={2000}
        value={digitado}
        onChangeText={(texto) => mudar(canal, texto)}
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
