import { Children, type ReactNode } from 'react';
import { type StyleProp, Text, type TextStyle } from 'react-native';

type Props = { children?: ReactNode; style: StyleProp<TextStyle>; numberOfLines?: number };

const ehTexto = (parte: ReactNode): parte is string | number =>
  typeof parte === 'string' || typeof parte === 'number';

/** What plain text among the children says; nothing where elements say it. */
export const textoSolto = (children: ReactNode): string | undefined =>
  Children.toArray(children).filter(ehTexto).join('').trim() || undefined;

/**
 * Draws every stretch of plain text in the given style and leaves elements as they are.
 * The phone refuses text that stands outside a text element.
 */
export function TextoOuElementos({ children, style, numberOfLines }: Props) {
  if (ehTexto(children)) {
    return (
      <Text style={style} numberOfLines={numberOfLines}>
        {children}
      </Text>
    );
  }
  const partes: ReactNode[] = [];
  for (const parte of Children.toArray(children)) {
    const anterior = partes.at(-1);
    if (ehTexto(parte) && ehTexto(anterior)) partes[partes.length - 1] = `${anterior}${parte}`;
    else partes.push(parte);
  }
  return partes.map((parte, lugar) =>
    ehTexto(parte) ? (
      // biome-ignore lint/suspicious/noArrayIndexKey: a stretch of text has nothing but its place.
      <Text key={lugar} style={style} numberOfLines={numberOfLines}>
        {parte}
      </Text>
    ) : (
      parte
    ),
  );
}
