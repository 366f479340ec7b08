/*
 * Draws a link that leaves the screen through the navigation history; `rotulo` changes only what
 * is shown and read out, not where it leads.
 */
import { router } from 'expo-router';
import { Pressable, Text } from 'react-native';
import { ChevronLeft } from '@/design/icons';
import { useCores } from '@/design/theme';
import { useEstilosDaGestao } from '@/features/management/estilos';

function voltar() {
  // A screen opened straight from an address may have no history. `replace` then puts the list of
  // ministries in its place, so going back doesn't return here.
  if (router.canGoBack()) router.back();
  else router.replace('/(member)/(tabs)/ministries');
}

/** `rotulo` names the place that the member came from. */
export function LinkDeVoltar({ rotulo = 'Ministérios' }: { rotulo?: string }) {
  const estilos = useEstilosDaGestao();
  const { textoSecundario } = useCores();
  return (
    <Pressable
      role="button"
      aria-label={`Voltar para ${rotulo}`}
      onPress={voltar}
      style={({ pressed }) => [estilos.linkDeVoltar, pressed && { opacity: 0.75 }]}
    >
      <ChevronLeft size={20} color={textoSecundario} />
      <Text numberOfLines={1} style={[estilos.textoDeVoltar, { flexShrink: 1 }]}>
        {rotulo}
      </Text>
    </Pressable>
  );
}
