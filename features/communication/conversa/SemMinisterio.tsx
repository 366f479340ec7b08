import { Carregando } from '@/design/feedback/Carregando';
import { ErroDeLeitura } from '@/design/feedback/ErroDeLeitura';
import { Screen } from '@/design/screen';
import { ConversaIndisponivel } from '@/features/communication/conversa/ConversaIndisponivel';
import type { useGestao } from '@/features/management/gestao';

type SemMinisterioProps = Pick<ReturnType<typeof useGestao>, 'carregando' | 'tentarDeNovo'>;

/** Stands in place of a conversation whose ministry isn't known: not yet, or not to this member. */
export const SemMinisterio = ({ carregando, tentarDeNovo }: SemMinisterioProps) => (
  <Screen>
    {carregando ? (
      <Carregando />
    ) : tentarDeNovo ? (
      <ErroDeLeitura aoTentar={tentarDeNovo} />
    ) : (
      <ConversaIndisponivel />
    )}
  </Screen>
);
