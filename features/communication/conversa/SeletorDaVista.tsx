/*
 * Draws a switch between the joint conversation and the ministry's own, and marks the side that
 * isn't open with the number of its new messages. It keeps no state: the open side comes in as
 * vista, and a press goes out through aoEscolher.
 */
import { contagem } from '@/core/domain/contagem';
import { Segmentos } from '@/design/kit/Segmentos';
import { SeloDeNaoLidas } from '@/design/kit/SeloDeNaoLidas';
import { useCores } from '@/design/theme';
import type { VistaDaConversa } from '@/features/communication/conversa/linhas';

type SeletorDaVistaProps = {
  vista: VistaDaConversa;
  rotulos: Readonly<Record<VistaDaConversa, string>>;
  naoLidas: Readonly<Record<VistaDaConversa, number>>;
  cor: string;
  aoEscolher: (vista: VistaDaConversa) => void;
};

/** The two sides of a service's conversation. What is new on the other one, it tells. */
export function SeletorDaVista({ vista, rotulos, naoLidas, cor, aoEscolher }: SeletorDaVistaProps) {
  const { tintaSelecao } = useCores();
  return (
    <Segmentos<VistaDaConversa>
      rotulo="Quem lê a conversa"
      valor={vista}
      aoMudar={aoEscolher}
      corDoAtivo={tintaSelecao}
      opcoes={(['conjunta', 'ministerio'] as const).map((valor) => {
        const rotulo = rotulos[valor];
        // The open side counts as read, since its messages are on the screen. With vista
        // 'conjunta' and 3 and 2 unread, only 'ministerio' gets a badge, with 2.
        const novas = valor === vista ? 0 : naoLidas[valor];
        if (novas === 0) return { valor, rotulo };
        return {
          valor,
          rotulo,
          rotuloAcessivel: `${rotulo}, ${contagem(novas, 'mensagem nova', 'mensagens novas')}`,
          selo: <SeloDeNaoLidas quantas={novas} cor={cor} />,
        };
      })}
    />
  );
}
