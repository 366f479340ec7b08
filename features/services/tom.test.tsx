/*
 * Renders the key picker and the key badge with different spellings of the same pitch: D#m must
 * tick Ebm, and A# against Bb counts as no change, while D against C does.
 */
import { render, screen } from '@testing-library/react-native';
import { EscolherTom } from '@/features/services/editores/EscolherTom';
import { SeloDoTom } from '@/features/services/SeloDoTom';

test('one pitch is one key, however it is written', () => {
  render(
    <>
      <EscolherTom valor="D#m" tomDaVersao="Db" aoMudar={() => {}} />
      <SeloDoTom tom="A#" original="Bb" />
      <SeloDoTom tom="D" original="C" />
    </>,
  );
  screen.getByRole('radio', { name: 'Tom Ebm', checked: true });
  screen.getByRole('radio', { name: 'Tom C#, o da versão', checked: false });
  screen.getByText('O tom da versão (Db)');
  screen.getByLabelText('Tom A#');
  screen.getByLabelText('Tom D, diferente do original C');
});
