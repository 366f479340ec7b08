import { useState } from 'react';
import { BotaoDeTexto } from '@/design/kit/BotaoDeTexto';
import { ConfirmarNaLinha } from '@/features/management/ConfirmarNaLinha';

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
