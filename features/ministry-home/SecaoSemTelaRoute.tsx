import { ROTA_DOS_MINISTERIOS } from '@/core/rotas';
import { voltar } from '@/design/abrir-rota';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Vazio } from '@/design/kit/Vazio';
import { Screen } from '@/design/screen';

/** What an address shows whose part of the app has not been built. */
export function SecaoSemTelaRoute() {
  return (
    <Screen>
      <Vazio titulo="Esta parte ainda não está no app">
        Use o painel no computador por enquanto.
      </Vazio>
      {/* Some of these pages have no tab bar either. */}
      <BotaoLargo secundaria onPress={() => voltar(ROTA_DOS_MINISTERIOS)}>
        Voltar
      </BotaoLargo>
    </Screen>
  );
}
