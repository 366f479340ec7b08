/*
 * Draws a back link whose label also decides how it goes back. With "Voltar" a press calls
 * `voltar` with `destino`; with another label it runs the handler from `useVoltarPara`, and the
 * link is spoken as "Voltar para" and that label.
 */
import type { Href } from 'expo-router';
import { Pressable, Text } from 'react-native';
import { ROTA_DOS_MINISTERIOS } from '@/core/rotas';
import { useVoltarPara, voltar } from '@/design/abrir-rota';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { ChevronLeft } from '@/design/icons';
import { useCores } from '@/design/theme';

type LinkDeVoltarProps = {
  /** Names the place that the member came from; "Voltar" where that differs. */
  rotulo?: string;
  /** That place, for who came from elsewhere. */
  destino?: Href;
  testID?: string;
};

/**
 * The label is compared exactly, so "voltar" in lower case would count as the name of a place.
 */
export function LinkDeVoltar({
  rotulo = 'Ministérios',
  destino = ROTA_DOS_MINISTERIOS,
  testID,
}: LinkDeVoltarProps) {
  const estilos = useEstilosDaGestao();
  const { textoSecundario } = useCores();
  // Hooks must run on every render, so this handler is made even when "Voltar" leaves it unused.
  const irAoLugar = useVoltarPara(destino);
  return (
    <Pressable
      role="button"
      testID={testID}
      aria-label={rotulo === 'Voltar' ? rotulo : `Voltar para ${rotulo}`}
      onPress={rotulo === 'Voltar' ? () => voltar(destino) : irAoLugar}
      style={({ pressed }) => [estilos.linkDeVoltar, pressed && { opacity: 0.75 }]}
    >
      <ChevronLeft size={20} color={textoSecundario} />
      <Text numberOfLines={1} style={[estilos.textoDeVoltar, { flexShrink: 1 }]}>
        {rotulo}
      </Text>
    </Pressable>
  );
}
