import { useState } from 'react';
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { BotaoDeTexto } from '@/design/kit/BotaoDeTexto';

type ApagarComPerguntaProps = {
  rotulo: string;
  pergunta: string;
  /** Label of the button that does it. */
  confirmar?: string;
  ocupado: boolean;
  aoApagar: () => void;
};

/** The last button of a sheet or form: deletes its record, after asking. */
export function ApagarComPergunta({
  rotulo,
  ocupado,
  aoApagar,
  ...pergunta
}: ApagarComPerguntaProps) {
  const [perguntando, setPerguntando] = useState(false);
  return perguntando ? (
    <ConfirmarNaLinha
      {...pergunta}
      ocupado={ocupado}
      aoConfirmar={aoApagar}
      aoCancelar={() => setPerguntando(false)}
    />
  ) : (
    <BotaoDeTexto
      perigo
      rotulo={rotulo}
      disabled={ocupado}
      onPress={() => setPerguntando(true)}
      style={{ alignSelf: 'center' }}
    />
  );
}
