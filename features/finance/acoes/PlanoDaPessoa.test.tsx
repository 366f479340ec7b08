/*
 * Mounts the plan form for a person with no plan of their own, changes the action's first
 * instalment under it, then saves a total and looks at what was put.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useAcao } from '@/design/feedback/acao';
import { PlanoDaPessoa } from '@/features/finance/acoes/PlanoDaPessoa';
import { detalheDaAcaoDeRow, fichaNaAcaoDeRow } from '@/features/finance/registros';
import type { MemberResources } from '@/session/member-watcher';

const deJoao = { pessoa_id: 'joao', nome: 'João', parcelas: [] };
const put = jest.fn().mockResolvedValue(undefined);
const resources = {
  api: { getPath: async () => deJoao, put },
} as unknown as MemberResources;

function Plano({ primeira }: { primeira: string }) {
  const acao = useAcao(null, 'Não salvou.');
  const camp = {
    id: 'camp',
    modo: 'inscricao',
    valor_por_participante_centavos: 24000,
    parcelas: 3,
    primeira_parcela: primeira,
  };
  return (
    <PlanoDaPessoa
      ficha={fichaNaAcaoDeRow(deJoao)}
      resources={resources}
      ministerioId="min-a"
      acaoDoMinisterio={detalheDaAcaoDeRow(camp)}
      acao={acao}
    />
  );
}

test('whoever follows the action goes on doing so when another leader moves its first instalment', async () => {
  render(<Plano primeira="2027-03" />);
  screen.rerender(<Plano primeira="2027-05" />);
  fireEvent.changeText(screen.getByPlaceholderText('240,00'), '150');
  await act(async () => void fireEvent.press(screen.getByText('Salvar o plano')));
  // The typed 150 becomes 15000 cents and no month goes with it. Had the form copied 2027-03 when
  // it mounted, that would now differ from 2027-05 and be sent as this person's own month, cutting
  // them off from the action's.
  expect(put.mock.calls[0][1]).toEqual({ valor_centavos: 15000 });
});
