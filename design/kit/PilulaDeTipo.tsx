/*
 * Draws a `Pilula` that tells the two kinds of ministry apart by wording and by hue, with both
 * colour pairs worked out per colour scheme.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import { corComOpacidade, misturarCores } from '@/design/colors';
import { Pilula } from '@/design/kit/Pilula';
import { porEsquema, useEsquemaDeCor } from '@/design/theme';

type PilulaDeTipoProps = {
  /** A ministry that serves at the services, as against one of fellowship. */
  servico: boolean;
  style?: StyleProp<ViewStyle>;
};

export function PilulaDeTipo({ servico, style }: PilulaDeTipoProps) {
  const cores = porTema[useEsquemaDeCor()];
  return (
    <Pilula
      texto={servico ? 'Ministério de serviço' : 'Ministério de convivência'}
      cores={servico ? cores.servico : cores.convivencia}
      style={style}
    />
  );
}

/**
 * Each hue yields both colours of its pair: a faint fill, stronger in the dark scheme (0.2 against
 * 0.13), and a text colour mixed with the scheme's normal one.
 */
const porTema = porEsquema(({ cores, esquema }) => {
  const pilula = (matiz: string) => ({
    fundo: corComOpacidade(matiz, esquema === 'dark' ? 0.2 : 0.13),
    texto: misturarCores(matiz, 0.82, cores.texto),
  });
  return { servico: pilula(cores.dado), convivencia: pilula(cores.primaria) };
});
