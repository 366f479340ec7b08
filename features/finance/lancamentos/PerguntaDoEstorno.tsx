import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';

type PerguntaDoEstornoProps = {
  motivo: string;
  erro: string | undefined;
  /** Of a reason. */
  exemplo: string;
  /** What the reversal does. */
  pergunta: string;
  ocupado: boolean;
  /** It stood there before, and has come back with its row. */
  deVolta: boolean;
  aoMudar: (motivo: string) => void;
  aoConfirmar: () => void;
  aoCancelar: () => void;
};

/** Asks why something is reversed, under what it is about. The text belongs outside of the row. */
export const PerguntaDoEstorno = ({
  motivo,
  erro,
  exemplo,
  aoMudar,
  ...confirmacao
}: PerguntaDoEstornoProps) => (
  <>
    <CampoDeTexto
      rotulo="Por que está sendo estornado?"
      placeholder={exemplo}
      maxLength={200}
      value={motivo}
      erro={erro}
      onChangeText={aoMudar}
    />
    <ConfirmarNaLinha confirmar="Estornar" {...confirmacao} />
  </>
);

export const FALTA_O_MOTIVO = 'Diga por que está sendo estornado.';
