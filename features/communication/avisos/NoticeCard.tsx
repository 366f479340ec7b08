/*
 * Draws one notice as a card: heading and body when they aren't empty, a line with the author and
 * the age, then whatever the caller puts in `footer`. The body goes through
 * `parseNoticeBodySegments`, whose link segments already carry their destination, so a tap has
 * only to choose between the app's own routes and an outside address.
 */
import type { ReactNode } from 'react';
import { Text } from 'react-native';
import { useAbrirEndereco } from '@/design/abrir-endereco';
import { abrirRota } from '@/design/abrir-rota';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Cartao } from '@/design/kit/Cartao';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { useCores } from '@/design/theme';
import {
  formatNoticeRelativeAge,
  type MobileNoticeDestination,
  parseNoticeBodySegments,
} from '@/features/communication/avisos/links';
import type { Aviso } from '@/features/communication/registros';

type NoticeCardProps = {
  notice: Aviso;
  leaderName: string | undefined;
  /** For leaders: what they can do with it. */
  footer?: ReactNode;
};

export function NoticeCard({ notice, leaderName, footer }: NoticeCardProps) {
  const estilos = useEstilosDaGestao();
  const { tintaSelecao } = useCores();
  // One failure state serves all the links of the card. Only outside addresses go through it; an
  // internal route has no part in `falhou`.
  const fora = useAbrirEndereco();
  const abrir = (destino: MobileNoticeDestination) => {
    if (destino.kind === 'external') fora.abrir(destino.url);
    else abrirRota(destino.route);
  };
  const { titulo, corpo, criadoEm } = notice;
  // A missing name or age goes together with its separator: a name and two days give “name · há 2
  // dias”, no name leaves “há 2 dias”, and with neither the line isn't drawn.
  const quem = [leaderName, formatNoticeRelativeAge(criadoEm)].filter(Boolean).join(' · ');
  return (
    <Cartao style={estilos.cartao}>
      {titulo ? (
        <Text role="heading" style={estilos.forte}>
          {titulo}
        </Text>
      ) : null}
      {corpo ? (
        <Text style={estilos.texto}>
          {parseNoticeBodySegments(corpo).map((parte, lugar) =>
            parte.kind === 'text' ? (
              parte.text
            ) : (
              <Text
                // biome-ignore lint/suspicious/noArrayIndexKey: the same link may stand there twice.
                key={lugar}
                role="link"
                onPress={() => abrir(parte.destino)}
                style={{ color: tintaSelecao, textDecorationLine: 'underline' }}
              >
                {parte.text}
              </Text>
            ),
          )}
        </Text>
      ) : null}
      {fora.falhou ? <TextoDeErro texto="Não foi possível abrir o link." /> : null}
      {quem ? <Text style={estilos.textoSecundario}>{quem}</Text> : null}
      {footer}
    </Cartao>
  );
}
