/*
 * Shows a QR code in a framed box, with its address as selectable text and an optional line of
 * help beneath. The picture arrives as bare base64 and goes through `useImagem`, so a missing
 * picture and one that fails to load both end at the same sentence inside the frame. The address
 * text is left out when the address is empty, while the spoken label then falls back to the
 * check-in.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Imagem, useImagem } from '@/design/kit/Imagem';
import { useTextos } from '@/design/textos';
import { raios, useCores } from '@/design/theme';

type CartaoDoQrProps = {
  pngBase64: string;
  /** What the code opens. */
  url: string;
  ajuda?: string;
  /** Spoken before the address. */
  rotulo?: string;
};

/** A code for others to scan from this phone. */
export function CartaoDoQr({
  pngBase64,
  url,
  ajuda,
  rotulo = 'QR code que abre',
}: CartaoDoQrProps) {
  // An empty string has to become `undefined` here: the prefix alone would count as an address.
  const imagem = useImagem(pngBase64 ? `data:image/png;base64,${pngBase64}` : undefined);
  const { linha } = useCores();
  const textos = useTextos();
  return (
    <View style={estilos.coluna}>
      <View
        accessible
        role="img"
        aria-label={`${rotulo} ${url || 'o check-in'}`}
        style={[estilos.moldura, { borderColor: linha }]}
      >
        {imagem ? (
          <Imagem {...imagem} style={estilos.codigo} />
        ) : (
          <Text style={[textos.texto, estilos.semCodigo]}>Não foi possível mostrar o QR.</Text>
        )}
      </View>
      {url ? (
        <Text selectable style={[textos.forte, estilos.centrado]}>
          {url}
        </Text>
      ) : null}
      {ajuda ? <Text style={[textos.textoSecundario, estilos.centrado]}>{ajuda}</Text> : null}
    </View>
  );
}

/**
 * The frame and the code have fixed sizes: 248 less 224 leaves 12 points of white on each side,
 * one of them under the border.
 */
const estilos = StyleSheet.create({
  coluna: { alignItems: 'center', gap: 12 },
  // White in the dark theme too: a camera needs the contrast.
  moldura: {
    width: 248,
    height: 248,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: raios.cartao,
    backgroundColor: '#ffffff',
  },
  codigo: { width: 224, height: 224 },
  semCodigo: { textAlign: 'center', color: '#1c1c22', padding: 12 },
  centrado: { textAlign: 'center' },
});
