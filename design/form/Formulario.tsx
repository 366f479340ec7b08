import {
  type ReactNode,
  useContext,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import type { Acao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { TravadoContext } from '@/design/form/travado';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { NoRodape } from '@/design/kit/NoRodape';
import { AoFecharContext } from '@/design/kit/presenca-da-folha';
import { TextoDeErro } from '@/design/kit/TextoDeErro';

type FormularioProps = {
  /** The screen's, shared with its other sheets. */
  acao: Acao;
  /** What the button says, and while it saves. */
  rotulo: string;
  salvando?: string;
  /** Checks what was typed, and saves it. */
  aoSalvar: () => unknown;
  disabled?: boolean;
  /** Said above the button where the action has nothing to say. */
  erro?: string;
  testID?: string;
  /** Below the button, such as "Apagar". */
  depois?: ReactNode;
  /** One of several on a page or in a sheet: its foot stands below its fields. Give the others no notice. */
  noLugar?: boolean;
  secundaria?: boolean;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/**
 * The fields of a form, and its foot: what went wrong or is asked, and the button. The fields are locked
 * while it saves.
 */
export function Formulario({
  acao,
  rotulo,
  salvando = 'Salvando…',
  aoSalvar,
  disabled = false,
  erro,
  testID,
  depois,
  noLugar = false,
  secundaria = false,
  style,
  children,
}: FormularioProps) {
  const estilos = useEstilosDaGestao();
  /** How many presses haven't ended: the last one may still look for its lost reply when the next one saves. */
  const [emCurso, setEmCurso] = useState(0);
  // A lost reply is looked for with the fields free, so that it can be corrected.
  const travado = emCurso > 0 && acao.ocupado;
  const apertado = useRef(false);
  useLayoutEffect(() => {
    apertado.current = false;
  });

  const salvar = async () => {
    // Two taps can come before the next drawing.
    if (apertado.current) return;
    apertado.current = true;
    setEmCurso((quantos) => quantos + 1);
    await aoSalvar();
    setEmCurso((quantos) => quantos - 1);
  };

  const { aviso } = acao;
  const levarAPergunta = useEffectEvent(() => {
    if (emCurso > 0 && aviso?.tipo === 'pergunta') acao.largar();
  });
  // On the page behind nobody sees what it was about.
  const aoFechar = useContext(AoFecharContext);
  useEffect(() => {
    const levar = () => levarAPergunta();
    aoFechar?.add(levar);
    return () => void aoFechar?.delete(levar);
  }, [aoFechar]);

  const pe = (
    <View style={estilos.folha}>
      {aviso && aviso.tipo !== 'ok' ? (
        <CaixaDeAviso acao={acao} noRodape={!noLugar} />
      ) : (
        <TextoDeErro texto={erro} />
      )}
      <BotaoLargo
        testID={testID}
        secundaria={secundaria}
        ocupado={travado}
        disabled={disabled}
        onPress={salvar}
      >
        {travado ? salvando : rotulo}
      </BotaoLargo>
      {depois}
    </View>
  );
  return (
    <TravadoContext value={travado}>
      <View style={[estilos.folha, style]}>
        {children}
        {noLugar ? pe : null}
      </View>
      {noLugar ? null : <NoRodape>{pe}</NoRodape>}
    </TravadoContext>
  );
}
