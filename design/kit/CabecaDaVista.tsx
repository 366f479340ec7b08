/*
 * Heads a view with its title and a "Voltar" button, which wraps below the title when the row is
 * too narrow. The view's state stays with the caller, who leaves it in aoVoltar.
 */
import { StyleSheet, Text, View } from 'react-native';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { usePassoDaFolha } from '@/design/kit/passos-da-folha';
import { useComecoDaVista } from '@/design/list/lugar-da-lista';
import { useTextos } from '@/design/textos';

/** The title of a view that stands in an editor's place, with the way back. */
export function CabecaDaVista({ titulo, aoVoltar }: { titulo: string; aoVoltar: () => void }) {
  const { subtituloFolha } = useTextos();
  const comeco = useComecoDaVista();
  // Gets the same callback as the button, so both ways back do the same thing.
  usePassoDaFolha(aoVoltar);
  return (
    <View style={estilos.cabeca}>
      <Text ref={comeco} role="heading" style={[subtituloFolha, { flexShrink: 1 }]}>
        {titulo}
      </Text>
      <BotaoPequeno label="Voltar" onPress={aoVoltar} />
    </View>
  );
}

const estilos = StyleSheet.create({
  cabeca: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 10,
  },
});
