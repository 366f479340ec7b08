import { Pressable, Text } from 'react-native';
import { type ROTA_DO_INICIO, type ROTA_DO_PERFIL, ROTA_DOS_MINISTERIOS } from '@/core/rotas';
import { voltar } from '@/design/abrir-rota';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { ChevronLeft } from '@/design/icons';
import { useCores } from '@/design/theme';

type LinkDeVoltarProps = {
  /** Names the place that the member came from; "Voltar" where that differs. */
  rotulo?: string;
  /** Where it leads when there is no screen to go back to. */
  destino?: typeof ROTA_DO_INICIO | typeof ROTA_DOS_MINISTERIOS | typeof ROTA_DO_PERFIL;
  testID?: string;
};

export function LinkDeVoltar({
  rotulo = 'Ministérios',
  destino = ROTA_DOS_MINISTERIOS,
  testID,
}: LinkDeVoltarProps) {
  const estilos = useEstilosDaGestao();
  const { textoSecundario } = useCores();
  return (
    <Pressable
      role="button"
      testID={testID}
      aria-label={rotulo === 'Voltar' ? rotulo : `Voltar para ${rotulo}`}
      onPress={() => voltar(destino)}
      style={({ pressed }) => [estilos.linkDeVoltar, pressed && { opacity: 0.75 }]}
    >
      <ChevronLeft size={20} color={textoSecundario} />
      <Text numberOfLines={1} style={[estilos.textoDeVoltar, { flexShrink: 1 }]}>
        {rotulo}
      </Text>
    </Pressable>
  );
}
