import { Image, type ImageStyle } from 'expo-image';
import { useState } from 'react';
import type { StyleProp } from 'react-native';

type ImagemDisponivel = { endereco: string; aoFalhar: () => void };

/**
 * What `Imagem` needs to show the picture at an address; nothing without an address, and nothing
 * more once that picture could not be loaded.
 */
export function useImagem(endereco: string | undefined): ImagemDisponivel | undefined {
  const [falhou, setFalhou] = useState<string>();
  if (!endereco || endereco === falhou) return undefined;
  return { endereco, aoFalhar: () => setFalhou(endereco) };
}

type ImagemProps = ImagemDisponivel & { style: StyleProp<ImageStyle>; testID?: string };

/** A picture of the church's that fills its box. What it shows is said beside it. */
export function Imagem({ endereco, aoFalhar, style, testID }: ImagemProps) {
  const cacheKey = endereco.startsWith('data:') ? undefined : semAssinatura(endereco);
  return (
    <Image
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      testID={testID}
      source={{ uri: endereco, cacheKey }}
      cachePolicy="memory-disk"
      // A row that a long list uses again must not show the face of the one before.
      recyclingKey={cacheKey}
      contentFit="cover"
      onError={aoFalhar}
      style={style}
    />
  );
}

const DA_ASSINATURA =
  /^(x-(amz|goog)-.+|expires|signature|policy|key-pair-id|awsaccesskeyid|googleaccessid)$/i;

/**
 * File stores sign their addresses anew for each reader, which would have the phone load the same
 * picture again each time.
 */
function semAssinatura(endereco: string): string {
  const [arquivo = '', consulta] = endereco.split('?', 2);
  if (!consulta) return endereco;
  const parametros = consulta
    .split('&')
    .filter((p) => !DA_ASSINATURA.test(p.split('=', 1)[0] ?? ''));
  return [arquivo, ...parametros].join('?');
}
