import { Vazio } from '@/design/kit/Vazio';
import { Screen } from '@/design/screen';

/** What an address shows whose part of the app has not been built. */
export function SecaoSemTelaRoute() {
  return (
    <Screen>
      <Vazio titulo="Esta parte ainda não está no app">
        Use o painel no computador por enquanto.
      </Vazio>
    </Screen>
  );
}
