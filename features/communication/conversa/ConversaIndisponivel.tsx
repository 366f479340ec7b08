/*
 * Shows a fixed text in place of a conversation that can't be shown.
 */
import { Vazio } from '@/design/kit/Vazio';

export const ConversaIndisponivel = () => (
  <Vazio titulo="Conversa indisponível">
    Esta conversa não existe mais ou você não participa dela. Fale com a liderança se precisar.
  </Vazio>
);
