import { Vazio } from '@/design/kit/Vazio';
import { Screen, Title } from '@/design/screen';

/** A tab whose part of the app has not been built: its own title over an empty state. */
export function TelaAindaSemConteudo({ titulo }: { titulo: string }) {
  return (
    <Screen>
      <Title>{titulo}</Title>
      <Vazio titulo="Esta parte ainda não está no app">
        Use o painel no computador por enquanto.
      </Vazio>
    </Screen>
  );
}
