/*
 * Shows the question that is open, if there is one, as an inline confirmation. The words come from
 * a table by the question's type; what confirming or cancelling does stays with the `pergunta`
 * object.
 */
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import type { PerguntaDaConversa } from '@/features/communication/conversa/use-pergunta';

/**
 * Each entry is spread into `ConfirmarNaLinha`, so its keys must be that component's prop names.
 */
const PERGUNTAS = {
  descartar: {
    pergunta: 'Descartar esta mensagem que não foi enviada?',
    confirmar: 'Descartar',
  },
  apagar: {
    pergunta:
      'Apagar para todos? A mensagem some para todo mundo e fica “Mensagem apagada”. Não dá para desfazer.',
    confirmar: 'Apagar para todos',
  },
  limpar: {
    pergunta:
      'Limpar a conversa para todos? Todas as mensagens somem para todo mundo deste canal. Não dá para desfazer.',
    confirmar: 'Limpar conversa',
  },
} as const;

/** Asks before messages go. */
export function Confirmacao({ pergunta }: { pergunta: PerguntaDaConversa }) {
  if (!pergunta.aberta) return null;
  return (
    <ConfirmarNaLinha
      {...PERGUNTAS[pergunta.aberta.tipo]}
      ocupado={pergunta.ocupado}
      aoConfirmar={pergunta.confirmar}
      aoCancelar={pergunta.fechar}
    />
  );
}
