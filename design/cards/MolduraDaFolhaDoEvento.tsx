/*
 * Builds the sheet around an event's details: title, the caller's own content, description, an
 * error line and the buttons. The caller's content is a function, because the map link is made
 * here but placed there. The event's link leads either to a route in the app, followed once the
 * sheet has closed, or to an outside address, opened while the sheet is still up. The cover and
 * the cancellation notice are separate pieces, so each caller chooses their order.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { ItemDaAgenda } from '@/core/data/agenda';
import { resolverUrlArquivo } from '@/core/domain/file-address';
import { useAbrirEndereco } from '@/design/abrir-endereco';
import { useRotaAdiada } from '@/design/abrir-rota';
import {
  avisoDeCancelamento,
  destinoDoEvento,
  enderecoExterno,
  type PodeAbrir,
} from '@/design/cards/evento';
import { corComOpacidade, misturarCores } from '@/design/colors';
import { ExternalLink } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Folha } from '@/design/kit/Folha';
import { Imagem, useImagem } from '@/design/kit/Imagem';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { textos } from '@/design/textos';
import { porEsquema, raios, theme, useCores, useEsquemaDeCor } from '@/design/theme';

type MolduraDaFolhaDoEventoProps = {
  evento: ItemDaAgenda;
  aberta: boolean;
  /**
   * Called with `false` by the buttons here. The sheet closes only when the caller answers by
   * changing `aberta`.
   */
  aoMudar: (aberta: boolean) => void;
  /**
   * Runs after a waiting route has been followed.
   */
  aoTerminarDeFechar?: () => void;
  podeAbrir?: PodeAbrir;
  subtitulo: string;
  /** When and where the event is. It gets the link to the map, if there is one. */
  children: (mapa: ReactNode) => ReactNode;
};

/** What the sheets of events share: the description, and the ways out of the sheet. */
export function MolduraDaFolhaDoEvento({
  evento,
  aberta,
  aoMudar,
  aoTerminarDeFechar,
  podeAbrir,
  subtitulo,
  children,
}: MolduraDaFolhaDoEventoProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { sobrePrimaria, alerta } = useCores();
  // The map link and the site button share this one opener, so a failure of either shows in the
  // same error line.
  const fora = useAbrirEndereco();
  // Holds the route chosen in the sheet until `seguir` is called.
  const depois = useRotaAdiada();

  const mapa = enderecoExterno(evento.mapsUrl);
  // Without a destination, "Fechar" is the only button.
  const destino = destinoDoEvento(evento.link, podeAbrir);

  // The route must be marked before the sheet is told to close: a caller may unmount it right
  // inside `aoMudar`, and nothing would be waiting then.
  const irAoApp = (rota: string) => {
    depois.marcar(rota);
    aoMudar(false);
  };
  // A site that won't open is said in the sheet, so that stays until the site has opened.
  const irAoSite = async (url: string) => {
    // A refused address gives a false result and leaves the sheet open, with `fora.falhou`
    // bringing up the message.
    if (await fora.abrir(url)) aoMudar(false);
  };

  return (
    <Folha
      aberta={aberta}
      aoMudar={aoMudar}
      aoTerminarDeFechar={() => {
        // The route goes first, because the caller's own callback may unmount this frame, as
        // `EventDetail` does by clearing its event.
        depois.seguir();
        aoTerminarDeFechar?.();
      }}
      titulo={evento.titulo}
      subtitulo={subtitulo}
    >
      <View style={estilos.conteudo}>
        {children(
          mapa && (
            <Pressable role="link" style={estilos.mapa} onPress={() => fora.abrir(mapa)}>
              <Text style={estilos.textoDoMapa}>Abrir no mapa</Text>
            </Pressable>
          ),
        )}
        {evento.descricao ? <Text style={estilos.descricao}>{evento.descricao}</Text> : null}
        {fora.falhou && (
          <TextoDeErro texto="Não foi possível abrir o endereço agora." style={{ color: alerta }} />
        )}
        <View style={estilos.botoes}>
          {destino?.tipo === 'app' && (
            <BotaoLargo onPress={() => irAoApp(destino.rota)}>Saiba mais</BotaoLargo>
          )}
          {destino?.tipo === 'externo' && (
            <BotaoLargo onPress={() => irAoSite(destino.url)}>
              Abrir site
              <ExternalLink size={18} color={sobrePrimaria} />
            </BotaoLargo>
          )}
          <BotaoLargo secundaria onPress={() => aoMudar(false)}>
            Fechar
          </BotaoLargo>
        </View>
      </View>
    </Folha>
  );
}

type CapaDoEventoProps = { evento: Pick<ItemDaAgenda, 'capa'>; baseUrl: string };

/**
 * Renders nothing without a cover or once it failed to load, so no empty box stays behind. The
 * failure is remembered per mounted cover and per address.
 */
export function CapaDoEvento({ evento, baseUrl }: CapaDoEventoProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const capa = useImagem(resolverUrlArquivo(evento.capa, baseUrl));
  return capa ? <Imagem {...capa} style={estilos.capa} /> : null;
}

export function AvisoDeCancelamento({
  evento,
}: {
  evento: Pick<ItemDaAgenda, 'tipo' | 'cancelado'>;
}) {
  const estilos = porTema[useEsquemaDeCor()];
  if (!evento.cancelado) return null;
  return <Text style={estilos.cancelado}>{avisoDeCancelamento(evento)}</Text>;
}

/**
 * The map link is 18 points of text plus 13 of padding above and below, which makes 44; the
 * negative margins take the 26 back, so the layout still counts 18. In the cancellation notice the
 * colour has to follow the spread text style, or that style's own colour could win.
 */
const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    conteudo: { gap: 14 },
    cancelado: {
      paddingVertical: 10,
      paddingHorizontal: 14,
      borderRadius: raios.pequeno,
      overflow: 'hidden',
      ...textos[esquema].textoDoAviso,
      color: misturarCores(cores.alerta, 0.85, cores.texto),
      backgroundColor: corComOpacidade(cores.alerta, esquema === 'dark' ? 0.18 : 0.1),
    },
    capa: {
      width: '100%',
      aspectRatio: 2,
      borderRadius: raios.cartaoApp,
      backgroundColor: cores.superficie2,
    },
    // 44 points to touch around one line of text.
    mapa: { alignSelf: 'flex-start', marginVertical: -13, paddingVertical: 13 },
    textoDoMapa: {
      fontFamily: theme.fonts.semibold,
      fontSize: 12.5,
      lineHeight: 18,
      color: cores.tintaSelecao,
    },
    descricao: textos[esquema].textoSecundario,
    botoes: { gap: 10 },
  }),
);
