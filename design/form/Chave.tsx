import { StyleSheet, Switch, Text, View } from 'react-native';
import { misturarCores } from '@/design/colors';
import { estilosDoCampo } from '@/design/form/CampoRotulado';
import { useCores, useEsquemaDeCor } from '@/design/theme';
import { SwitchRow } from '@/platform/switch-row';

type ChaveProps = {
  rotulo: string;
  ajuda?: string;
  valor: boolean;
  aoMudar: (valor: boolean) => void;
  desabilitado?: boolean;
};

/** Labelled on/off switch. */
export function Chave({ rotulo, ajuda, valor, aoMudar, desabilitado = false }: ChaveProps) {
  const { selecao, texto, superficie } = useCores();
  const trilho = misturarCores(texto, 0.28, superficie);
  const doCampo = estilosDoCampo[useEsquemaDeCor()];
  return (
    <SwitchRow
      label={rotulo}
      hint={ajuda}
      on={valor}
      disabled={desabilitado}
      onToggle={() => aoMudar(!valor)}
      style={estilos.linha}
    >
      <View style={estilos.textos}>
        <Text style={[doCampo.rotulo, desabilitado && estilos.apagado]}>{rotulo}</Text>
        {ajuda ? <Text style={doCampo.ajuda}>{ajuda}</Text> : null}
      </View>
      <Switch
        // On the phone the row says it all; the browser doesn't know this property.
        importantForAccessibility="no-hide-descendants"
        accessibilityLabel={rotulo}
        value={valor}
        onValueChange={aoMudar}
        disabled={desabilitado}
        trackColor={{ true: selecao, false: trilho }}
        {...BOTAO}
      />
    </SwitchRow>
  );
}

/** The browser's switch has a name of its own for the thumb of one that is on. */
const BOTAO = { thumbColor: '#ffffff', activeThumbColor: '#ffffff' };

const estilos = StyleSheet.create({
  linha: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 44 },
  textos: { flex: 1, gap: 2 },
  apagado: { opacity: 0.6 },
});
