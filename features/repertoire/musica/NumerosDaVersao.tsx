/*
 * Shows a version's key, tempo and length as three blocks side by side. The main component works
 * out what each block says and whether it can be pressed; the block itself only draws it, as a
 * button when it has a handler and as a plain labelled box when it hasn't. Opening the chords or
 * the metronome is left to the caller.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Versao } from '@/core/data/repertoire';
import { formatarDuracao, tomMudou } from '@/core/domain/musical-keys';
import { misturarCores } from '@/design/colors';
import { Rotulo } from '@/design/kit/Rotulo';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';
import { SeloDoTom } from '@/features/repertoire/SeloDoTom';

type NumerosDaVersaoProps = {
  /**
   * Without a version there is no tempo or length to show, though a key chosen by the service
   * still appears.
   */
  versao?: Versao;
  /** The key that the service has chosen for this version. */
  tomDoCulto?: string;
  aoAbrirCampo: () => void;
  /**
   * Called with the version's tempo, and only when there is one other than zero.
   */
  aoAbrirMetronomo: (bpm: number) => void;
};

/** Key, tempo and length, in letters that can be read from a music stand. */
export function NumerosDaVersao({
  versao,
  tomDoCulto,
  aoAbrirCampo,
  aoAbrirMetronomo,
}: NumerosDaVersaoProps) {
  const original = versao?.tom;
  // The service's key takes precedence over the version's own.
  const tom = tomDoCulto ?? original;
  // When the two differ, the detail names the original in place of "acordes": with G chosen for a
  // version in A, the block shows G and "original A".
  const mudou = tomMudou(tomDoCulto, original);
  // Zero counts as no tempo, just like a missing one: the block shows a dash and can't be pressed.
  const bpm = versao?.bpm;
  const duracao = formatarDuracao(versao?.duracaoSegundos);
  return (
    <View style={estilos.numeros}>
      <Bloco
        rotulo={tomDoCulto ? 'TOM DO CULTO' : 'TOM'}
        valor={tom && <SeloDoTom grande tom={tom} />}
        detalhe={mudou ? `original ${original}` : tom && 'acordes'}
        rotuloAcessivel={tom ? `Tom ${tom}. Ver o campo harmônico` : 'Sem tom'}
        onPress={tom ? aoAbrirCampo : undefined}
      />
      <Bloco
        rotulo="BPM"
        valor={bpm}
        detalhe={bpm ? 'metrônomo' : undefined}
        rotuloAcessivel={bpm ? `${bpm} BPM. Abrir o metrônomo` : 'Sem BPM cadastrado'}
        onPress={bpm ? () => aoAbrirMetronomo(bpm) : undefined}
      />
      <Bloco
        rotulo="DURAÇÃO"
        valor={duracao}
        rotuloAcessivel={duracao ? `Duração ${duracao}` : 'Sem duração cadastrada'}
      />
    </View>
  );
}

type BlocoProps = {
  rotulo: string;
  /** A dash stands for none. */
  valor: ReactNode;
  detalhe?: string;
  /**
   * Read in place of the block's texts, so it has to carry both the value and, for a button, what
   * pressing does.
   */
  rotuloAcessivel: string;
  /**
   * Its presence decides between button and plain box, so a block with nothing to open must get
   * undefined rather than an empty function.
   */
  onPress?: () => void;
};

/**
 * An element given as `valor` is drawn as it is; text and numbers are wrapped in large letters,
 * with the dash for anything empty. Pass undefined for none, not null: `typeof null` is "object"
 * too, so null would skip the dash.
 */
function Bloco({ rotulo, valor, detalhe, rotuloAcessivel, onPress }: BlocoProps) {
  const bloco = porTema[useEsquemaDeCor()];
  const conteudo = (
    <>
      <Rotulo
        numberOfLines={1}
        adjustsFontSizeToFit
        maxFontSizeMultiplier={1.2}
        style={estilos.rotulo}
      >
        {rotulo}
      </Rotulo>
      <View style={estilos.valor}>
        {typeof valor === 'object' ? (
          valor
        ) : (
          <Text
            numberOfLines={1}
            adjustsFontSizeToFit
            maxFontSizeMultiplier={1.3}
            style={bloco.valor}
          >
            {valor || '—'}
          </Text>
        )}
      </View>
      <Text
        numberOfLines={1}
        adjustsFontSizeToFit
        maxFontSizeMultiplier={1.2}
        style={[bloco.detalhe, onPress && bloco.detalheDoBotao]}
      >
        {detalhe}
      </Text>
    </>
  );
  // Both forms hold the same content and take up the same box, so a block keeps its size when its
  // value arrives and it becomes a button.
  return onPress ? (
    <Pressable
      role="button"
      aria-label={rotuloAcessivel}
      onPress={onPress}
      style={({ pressed }) => [bloco.caixa, pressed && bloco.pressionada]}
    >
      {conteudo}
    </Pressable>
  ) : (
    <View accessible role="img" aria-label={rotuloAcessivel} style={bloco.caixa}>
      {conteudo}
    </View>
  );
}

/**
 * The minimum height of 46 exceeds the text's line height of 36, which leaves the same room
 * whether a block holds the key's badge or plain text.
 */
const estilos = StyleSheet.create({
  numeros: { flexDirection: 'row', gap: 8 },
  // "TOM DO CULTO" fits a third of a narrow phone.
  rotulo: { letterSpacing: 0.3 },
  valor: { justifyContent: 'center', maxWidth: '100%', minHeight: 46 },
});

/**
 * A basis of 0 with equal growth shares the width evenly whatever the blocks contain, and
 * `minWidth: 0` lets them shrink below their text, which then adjusts its size.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    caixa: {
      flexGrow: 1,
      flexShrink: 1,
      flexBasis: 0,
      minWidth: 0,
      alignItems: 'center',
      gap: 4,
      paddingVertical: 12,
      paddingHorizontal: 6,
      borderRadius: raios.cartao,
      borderWidth: 1,
      borderColor: cores.linha,
      backgroundColor: cores.superficie,
    },
    pressionada: { backgroundColor: cores.superficie2 },
    valor: {
      fontFamily: theme.fonts.displaySemiBold,
      fontSize: 28,
      lineHeight: 36,
      fontVariant: ['tabular-nums'],
      color: cores.texto,
    },
    detalhe: {
      fontFamily: theme.fonts.medium,
      fontSize: 13,
      lineHeight: 18,
      color: cores.textoSecundario,
    },
    detalheDoBotao: { color: misturarCores(cores.primaria, 0.85, cores.texto) },
  }),
);
