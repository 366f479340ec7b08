/*
 * Offers a button that plays the pad in a song's key or stops it, and keeps a pad that follows a
 * service in tune with the song in front. The button and the effect both go through `tocarPad` and
 * `pararPad`, and the shared pad state comes back through `usePad` to set the label and the note.
 */
import { useIsFocused } from 'expo-router/react-navigation';
import { useEffect } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { analisarTom } from '@/core/domain/musical-keys';
import { AudioLines, Square } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { useTextos } from '@/design/textos';
import { raios, useCores } from '@/design/theme';
import { pararPad, tocarPad } from '@/features/music-tools/pad';
import { usePad } from '@/features/music-tools/pad-state';

type PadNoTomProps = {
  tom: string;
  /** The pad then follows this service from song to song. */
  escalaId?: string;
};

/** Starts the pad in a song's key, and stops it. */
export function PadNoTom({ tom, escalaId }: PadNoTomProps) {
  const pad = usePad();
  const { primaria } = useCores();
  const { ajudaDoCampo } = useTextos();
  const naFrente = useIsFocused();
  const { semitom, tonica } = analisarTom(tom) ?? {};
  // Without the first check, a song outside a service could match a pad that follows none.
  const segue = escalaId !== undefined && pad.tocando && pad.seguindo === escalaId;

  // Acts only on a pad already playing for this service, so opening a song never starts the sound.
  // From D to A, 9 differs from the pad's 2 and `tocarPad(9)` runs; then both are equal and the
  // effect rests.
  useEffect(() => {
    // Under another page lies perhaps another song of the same service: the one in front counts.
    if (!segue || !naFrente || semitom === undefined || semitom === pad.tom) return;
    tocarPad(semitom, { seguindo: escalaId });
  }, [segue, naFrente, semitom, pad.tom, escalaId]);

  // A key that can't be read gives no button. This return has to stay below the hooks, which must
  // run on each render.
  if (semitom === undefined) return null;
  // A pad sounding in another key doesn't count, so a press then moves it to this key instead of
  // stopping it.
  const nesteTom = pad.tocando && pad.tom === semitom;
  const tocar = `Tocar o pad em ${tonica}`;
  return (
    <View style={estilos.bloco}>
      <BotaoLargo
        secundaria
        testID="musica-pad-no-tom"
        accessibilityLabel={nesteTom ? 'Parar o pad' : tocar}
        onPress={() => (nesteTom ? pararPad() : tocarPad(semitom, { seguindo: escalaId }))}
        style={[estilos.botao, { borderColor: primaria }]}
      >
        {nesteTom ? (
          <Square size={15} color={primaria} fill={primaria} />
        ) : (
          <AudioLines size={18} color={primaria} />
        )}
        {nesteTom ? `Parar o pad em ${tonica}` : tocar}
      </BotaoLargo>
      {escalaId === undefined ? null : (
        <Text style={[ajudaDoCampo, estilos.nota]}>
          {segue
            ? 'O pad segue o culto: na próxima música, ele muda sozinho para o tom dela.'
            : 'Tocado daqui, o pad segue o culto e muda de tom a cada música.'}
        </Text>
      )}
    </View>
  );
}

const estilos = StyleSheet.create({
  bloco: { gap: 8 },
  botao: { borderRadius: raios.pilula, borderWidth: 1.5 },
  nota: { textAlign: 'center' },
});
