/*
 * Draws the receipt field of a form from the state that `useComprovante` holds. With a stored path
 * it shows that a photo is attached and offers to take it off; without one it offers gallery and
 * camera. While a photo is being sent, the first button shows it and the second is disabled. An
 * error of the sending appears on the field around them.
 */
import { StyleSheet, Text, View } from 'react-native';
import { CampoRotulado } from '@/design/form/CampoRotulado';
import { Check } from '@/design/icons';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import type { useComprovante } from '@/features/finance/controles/comprovante';

type CampoDeComprovanteProps = { comprovante: ReturnType<typeof useComprovante> };

/** Takes a photo of a bill, or picks one, and sends it at once. */
export function CampoDeComprovante({ comprovante }: CampoDeComprovanteProps) {
  // The state belongs to the form, which can hold back its own button while `enviando`. `tirar`
  // only empties the path, which brings the two buttons back.
  const { caminho, enviando, erro, escolher, tirar } = comprovante;
  const textos = useTextos();
  const { ok } = useCores();
  return (
    <CampoRotulado rotulo="Comprovante (opcional)" erro={erro}>
      <View style={estilos.linha}>
        {caminho ? (
          <>
            <View accessible role="status" aria-live="polite" style={estilos.anexada}>
              <Check size={18} color={ok} aria-hidden />
              <Text style={textos.texto}>Foto anexada</Text>
            </View>
            <BotaoPequeno label="Tirar" rotuloAcessivel="Tirar o comprovante" onPress={tirar} />
          </>
        ) : (
          <>
            <BotaoPequeno
              label={enviando ? 'Enviando…' : 'Da galeria'}
              ocupado={enviando}
              onPress={() => escolher('galeria')}
            />
            <BotaoPequeno
              label="Tirar foto"
              disabled={enviando}
              onPress={() => escolher('camera')}
            />
          </>
        )}
      </View>
    </CampoRotulado>
  );
}

/**
 * `minHeight` keeps the row at least 44 high, with a photo or without.
 */
const estilos = StyleSheet.create({
  linha: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10, minHeight: 44 },
  anexada: { flexDirection: 'row', alignItems: 'center', gap: 6 },
});
