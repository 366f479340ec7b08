/*
 * Shows the suggested emojis in labelled groups and reports the pressed one to whoever holds the
 * value. No choice is kept here: `valor` decides which emoji is marked, so the mark moves once the
 * parent hands back a new `valor` after `aoMudar`. The styles are prepared per colour scheme
 * outside the component and picked at render.
 */
import type { Ref } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { CampoRotulado } from '@/design/form/CampoRotulado';
import { useTravado } from '@/design/form/travado';
import { useTextos } from '@/design/textos';
import { porEsquema, raios, useEsquemaDeCor } from '@/design/theme';
import { SUGESTOES_DE_EMOJI } from '@/features/team/funcoes/regras';
import { comEspaco } from '@/platform/space-key';

type EscolherEmojiProps = {
  /**
   * May also be text that is none of the suggestions, typed in the form's other emoji field; then
   * no option is marked.
   */
  valor: string;
  aoMudar: (emoji: string) => void;
  ref?: Ref<View>;
};

/** Emojis that suit what people do; pressed again, the chosen one goes. */
export function EscolherEmoji({ valor, aoMudar, ref }: EscolherEmojiProps) {
  const travado = useTravado();
  const estilos = porTema[useEsquemaDeCor()];
  const { ajudaDoCampo } = useTextos();
  return (
    <CampoRotulado ref={ref} rotulo="Emoji (opcional)">
      <View role="radiogroup" aria-label="Emoji" style={estilos.grupos}>
        {SUGESTOES_DE_EMOJI.map(({ grupo, emojis }) => (
          <View key={grupo} style={estilos.grupo}>
            <Text style={ajudaDoCampo}>{grupo}</Text>
            <View style={estilos.emojis}>
              {emojis.map((emoji) => {
                // An exact string comparison: some suggestions end in U+FE0F, and the same picture
                // without it isn't marked.
                const escolhido = emoji === valor;
                // With 🎸 chosen, pressing 🎸 clears the value and pressing 🥁 replaces it, which a
                // plain radio wouldn't allow. `onPress` and `comEspaco` get the same function.
                const escolher = () => aoMudar(escolhido ? '' : emoji);
                return (
                  <Pressable
                    key={emoji}
                    role="radio"
                    aria-label={`Usar ${emoji}`}
                    aria-checked={escolhido}
                    disabled={travado}
                    onPress={escolher}
                    {...comEspaco(escolher)}
                    style={({ pressed }) => [
                      estilos.emoji,
                      escolhido && estilos.escolhido,
                      pressed && estilos.pressionado,
                    ]}
                  >
                    <Text allowFontScaling={false} style={estilos.desenho}>
                      {emoji}
                    </Text>
                  </Pressable>
                );
              })}
            </View>
          </View>
        ))}
      </View>
    </CampoRotulado>
  );
}

/**
 * The border is there at rest, only transparent, so choosing an emoji colours it without shifting
 * the drawing inside its 44 by 44 box.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    grupos: { gap: 10 },
    grupo: { gap: 4 },
    emojis: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
    emoji: {
      width: 44,
      height: 44,
      alignItems: 'center',
      justifyContent: 'center',
      borderWidth: 2,
      borderColor: 'transparent',
      borderRadius: raios.cartao,
      backgroundColor: cores.superficie2,
    },
    escolhido: { borderColor: cores.selecao, backgroundColor: cores.selecaoSuave },
    pressionado: { opacity: 0.75 },
    desenho: { fontSize: 22 },
  }),
);
