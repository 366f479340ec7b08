import { StyleSheet, Switch, Text, View } from 'react-native';
import { misturarCores } from '@/design/colors';
import { estilosDoCampo } from '@/design/form/CampoRotulado';
import { useTravado } from '@/design/form/travado';
import { useCores, useEsquemaDeCor } from '@/design/theme';
import { SwitchRow } from '@/platform/switch-row';

type ChaveProps = {
  rotulo: string;
  /** Spoken in place of the label, where that stands beside several names. */
  rotuloAcessivel?: string;
  ajuda?: string;
  valor: boolean;
  aoMudar: (valor: boolean) => void;
  desabilitado?: boolean;
};

type InterruptorProps = Omit<ChaveProps, 'ajuda' | 'rotuloAcessivel'>;

function Botao({ rotulo, valor, aoMudar, desabilitado }: InterruptorProps) {
  const { selecao, texto, superficie } = useCores();
  const trilho = misturarCores(texto, 0.28, superficie);
  return (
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
  );
}

/** The switch alone, beside what it switches; its label is only spoken. */
export function Interruptor({ rotulo, valor, aoMudar, desabilitado = false }: InterruptorProps) {
  return (
    <SwitchRow
      label={rotulo}
      on={valor}
      disabled={desabilitado}
      onToggle={() => aoMudar(!valor)}
      style={estilos.sozinho}
    >
      <Botao rotulo={rotulo} valor={valor} aoMudar={aoMudar} desabilitado={desabilitado} />
    </SwitchRow>
  );
}

/** Labelled on/off switch. */
export function Chave({
  rotulo,
  rotuloAcessivel = rotulo,
  ajuda,
  valor,
  aoMudar,
  desabilitado: parada = false,
}: ChaveProps) {
  const desabilitado = useTravado() || parada;
  const doCampo = estilosDoCampo[useEsquemaDeCor()];
  return (
    <SwitchRow
      label={rotuloAcessivel}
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
      <Botao rotulo={rotuloAcessivel} valor={valor} aoMudar={aoMudar} desabilitado={desabilitado} />
    </SwitchRow>
  );
}

/** The browser's switch has a name of its own for the thumb of one that is on. */
const BOTAO = { thumbColor: '#ffffff', activeThumbColor: '#ffffff' };

const estilos = StyleSheet.create({
  linha: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 44 },
  sozinho: { minWidth: 52, minHeight: 44, alignItems: 'center', justifyContent: 'center' },
  textos: { flex: 1, gap: 2 },
  apagado: { opacity: 0.6 },
});
