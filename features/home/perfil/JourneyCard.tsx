/*
 * Card with the member's progress through a journey, or a line saying why there is none to show.
 * What is known and whether the last read failed are judged separately, so an error is added below
 * older data instead of replacing them.
 */
import { Text } from 'react-native';
import type { Jornada } from '@/core/data/home-data';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BlocoDeCartao, CabecalhoDeCartao, Cartao } from '@/design/kit/Cartao';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { useTextos } from '@/design/textos';

type JourneyCardProps = {
  /**
   * Undefined both before the first read and when there is no journey; `loaded` tells the two
   * apart.
   */
  journey: Jornada | undefined;
  /** The home's data are there, with or without a journey. */
  loaded: boolean;
  /** Their last read failed. */
  error: boolean;
  retry: () => void;
};

export function JourneyCard({ journey, loaded, error, retry }: JourneyCardProps) {
  const textos = useTextos();
  // The journey is tested first, then `loaded`, then `error`. With a journey, `loaded` and `error`
  // all set, the steps stay and the message says 'atualizar'. With only `error` set, the loading
  // line is dropped, and just the 'carregar' message and the retry button remain.
  return (
    <Cartao>
      <CabecalhoDeCartao titulo="Minha jornada" />
      <BlocoDeCartao style={{ gap: 6 }}>
        {journey ? (
          <Etapas journey={journey} />
        ) : loaded ? (
          <Text style={textos.textoSecundario}>Nenhuma jornada vinculada.</Text>
        ) : error ? null : (
          <Text style={textos.textoSecundario}>Carregando jornada…</Text>
        )}
        {error && (
          <>
            <TextoDeErro
              texto={`Não foi possível ${loaded ? 'atualizar' : 'carregar'} sua jornada.`}
            />
            <BotaoLargo secundaria onPress={retry} style={{ marginTop: 6 }}>
              Tentar novamente
            </BotaoLargo>
          </>
        )}
      </BlocoDeCartao>
    </Cartao>
  );
}

function Etapas({ journey }: { journey: Jornada }) {
  const textos = useTextos();
  const { trilhaNome, concluidas, total, proximaEtapa, concluida } = journey;
  // A finished journey wins over any next step still named. Unfinished and without a next step,
  // the value is falsy and the line isn't drawn.
  const adiante = concluida
    ? 'Jornada concluída'
    : proximaEtapa && `Próxima etapa · ${proximaEtapa}`;
  return (
    <>
      <Text style={textos.forte}>{trilhaNome}</Text>
      <Text style={textos.textoSecundario}>{`${concluidas} de ${total} etapas concluídas`}</Text>
      {adiante ? <Text style={textos.textoSecundario}>{adiante}</Text> : null}
    </>
  );
}
