import { Image, type ImageStyle } from 'expo-image';
import { useState } from 'react';
import type { StyleProp } from 'react-native';

export type ImagemDisponivel = { endereco: string; aoFalhar: () => void };

/**
 * What `Imagem` needs to show the picture at an address; nothing without an address, and nothing
 * more once that picture could not be loaded.
 */
export function useImagem(endereco: string | undefined): ImagemDisponivel | undefined {
  const [falhou, setFalhou] = useState<string>();
  if (!endereco || endereco === falhou) return undefined;
  return { endereco, aoFalhar: () => setFalhou(endereco) };
}

type ImagemProps = ImagemDisponivel & {
  aoCarregar?: () => void;
  style: StyleProp<ImageStyle>;
  testID?: string;
};

/** A picture of the church's that fills its box. What it shows is said beside it. */
export function Imagem({ endereco, aoFalhar, aoCarregar, style, testID }: ImagemProps) {
  const cacheKey = chaveDaImagem(endereco);
  return (
    <Image
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      testID={testID}
      source={{ uri: endereco, cacheKey }}
      // Children's photos come written out as text with each read: the phone would leave them in files.
      cachePolicy={cacheKey ? 'memory-disk' : 'memory'}
      // A row that a long list uses again must not show the face of the one before. The phone looks only
      // whether both are named, and otherwise: a picture written out as text is named by its end.
      recyclingKey={cacheKey ?? `${endereco.length} ${endereco.slice(-64)}`}
      contentFit="cover"
      onLoad={aoCarregar}
      onError={aoFalhar}
      style={style}
    />
  );
}

const ASSINATURA =
  /([?&])(x-(amz|goog)-[^=&]+|expires|signature|policy|key-pair-id|awsaccesskeyid|googleaccessid)=[^&]*/gi;

/**
 * The name under which the phone keeps a picture. File stores sign their addresses anew for each
 * reader; by its whole address the same picture would be loaded again each time.
 */
export const chaveDaImagem = (endereco: string): string | undefined =>
  endereco.startsWith('data:') ? undefined : endereco.replace(ASSINATURA, '$1');
