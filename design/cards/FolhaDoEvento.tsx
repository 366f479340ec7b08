import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { ItemDaAgenda } from '@/core/data/agenda';
import { diaPorExtenso } from '@/core/domain/church-time';
import { resolverUrlArquivo } from '@/core/domain/file-address';
import { horaCurta } from '@/core/domain/hora-curta';
import { useAbrirEndereco } from '@/design/abrir-endereco';
import { useRotaAdiada } from '@/design/abrir-rota';
import { avisoDeCancelamento, destinoDoEvento, enderecoExterno } from '@/design/cards/evento';
import { corComOpacidade, misturarCores } from '@/design/colors';
import { ArrowUpRight, Clock, MapPin } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { Folha } from '@/design/kit/Folha';
import { Imagem, useImagem } from '@/design/kit/Imagem';
import { Linha } from '@/design/kit/Linha';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { textos } from '@/design/textos';
import { porEsquema, raios, theme, useCores, useEsquemaDeCor } from '@/design/theme';

type FolhaDoEventoProps = {
  evento: ItemDaAgenda;
  aberta: boolean;
  aoMudar: (aberta: boolean) => void;
  baseUrl: string;
};

export function FolhaDoEvento({ evento, aberta, aoMudar, baseUrl }: FolhaDoEventoProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { textoSecundario, sobrePrimaria, alerta } = useCores();
  const capa = useImagem(resolverUrlArquivo(evento.capa, baseUrl));
  const fora = useAbrirEndereco();
  const depois = useRotaAdiada();

  const { local, descricao } = evento;
  const hora = horaCurta(evento.hora);
  const mapa = enderecoExterno(evento.mapsUrl);
  const destino = destinoDoEvento(evento.link);

  const seguirDestino = () => {
    if (destino?.tipo === 'app') depois.marcar(destino.rota);
    aoMudar(false);
    if (destino?.tipo === 'externo') fora.abrir(destino.url);
  };

  return (
    <Folha
      aberta={aberta}
      aoMudar={aoMudar}
      aoTerminarDeFechar={depois.seguir}
      titulo={evento.titulo}
      subtitulo={[diaPorExtenso(evento.data), hora].filter(Boolean).join(' · ')}
    >
      <View style={estilos.conteudo}>
        {evento.cancelado ? (
          <Text style={estilos.cancelado}>{avisoDeCancelamento(evento)}</Text>
        ) : null}
        {capa && <Imagem {...capa} style={estilos.capa} />}
        {local || hora ? (
          <Cartao>
            {local ? (
              <Linha
                primeira
                inicio={<MapPin size={18} color={textoSecundario} />}
                titulo={local}
                subtitulo={
                  mapa && (
                    <Pressable role="link" style={estilos.mapa} onPress={() => fora.abrir(mapa)}>
                      <Text style={estilos.textoDoMapa}>Abrir no mapa</Text>
                    </Pressable>
                  )
                }
              />
            ) : null}
            {hora ? (
              <Linha
                primeira={!local}
                inicio={<Clock size={18} color={textoSecundario} />}
                titulo={hora}
                subtitulo="Chegue 10 minutos antes"
              />
            ) : null}
          </Cartao>
        ) : null}
        {descricao ? <Text style={estilos.descricao}>{descricao}</Text> : null}
        {fora.falhou && (
          <TextoDeErro texto="Não foi possível abrir o endereço agora." style={{ color: alerta }} />
        )}
        <View style={estilos.botoes}>
          {destino && (
            <BotaoLargo onPress={seguirDestino}>
              {destino.tipo === 'app' ? 'Saiba mais' : 'Abrir site'}
              {destino.tipo === 'externo' && <ArrowUpRight size={18} color={sobrePrimaria} />}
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
