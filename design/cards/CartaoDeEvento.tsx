import { memo, useState } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { duracao, type ItemDaAgenda } from '@/core/data/agenda';
import { diaDaSemana, horaCurta } from '@/core/domain/datas';
import { resolverUrlArquivo } from '@/core/domain/file-address';
import {
  eventColor,
  HORARIO_A_CONFIRMAR,
  type PodeAbrir,
  textoDeQuemServe,
} from '@/design/cards/evento';
import { FolhaDoEvento } from '@/design/cards/FolhaDoEvento';
import {
  MolduraDoEvento,
  PilulaDeQuemServe,
  TituloDoEvento,
  useTextosDoEvento,
} from '@/design/cards/MolduraDoEvento';
import { type CorRecebida, degradeDaCapa } from '@/design/colors';
import { useImagem } from '@/design/kit/Imagem';
import { theme, useCores } from '@/design/theme';

type CartaoDeEventoProps = {
  evento: ItemDaAgenda;
  /** Whose event it is. */
  ministerio?: { nome: string; cor?: CorRecebida };
  /** What the member does at it. */
  sirvo?: { funcao: string; confirmada: boolean };
  /** Off where the card stands under the name of its day. */
  mostrarDia?: boolean;
  baseUrl: string;
  /** In place of the event's own sheet. */
  onPress?: () => void;
  /** For the sheet's button. */
  podeAbrir?: PodeAbrir;
  style?: StyleProp<ViewStyle>;
};

/** An event at a glance, for any screen. The agenda's own card, with both clocks, is `EventCard`. */
export const CartaoDeEvento = memo(function CartaoDeEvento({
  evento,
  ministerio,
  sirvo,
  mostrarDia = true,
  baseUrl,
  onPress,
  podeAbrir,
  style,
}: CartaoDeEventoProps) {
  const cores = useCores();
  const capa = useImagem(resolverUrlArquivo(evento.capa, baseUrl));
  const sobreCapa = capa !== undefined;
  const { subtitulo: estiloDoSubtitulo } = useTextosDoEvento(sobreCapa);
  // A long list has hundreds of cards and one open sheet: each gets its own when first asked for.
  const [folha, setFolha] = useState<{ de: ItemDaAgenda; aberta: boolean }>();

  // The touch is answered first, however long a slow phone takes to prepare the sheet.
  const abrir = () => requestAnimationFrame(() => setFolha({ de: evento, aberta: true }));

  const ministerioCor = ministerio?.cor || evento.ministerioCor;
  const tempo = duracao(evento.hora, evento.horaFim);
  // Under the hour, the length would read as the hour at which it ends.
  const comDuracao = (texto: string) =>
    [mostrarDia && diaDaSemana(evento.data), evento.local, tempo && texto, ministerio?.nome]
      .filter(Boolean)
      .join(' · ');
  const subtitulo = comDuracao(tempo ?? '');

  return (
    <>
      <MolduraDoEvento
        capa={capa}
        degrade={DEGRADE}
        faixa={sobreCapa ? undefined : eventColor({ ...evento, ministerioCor }, cores)}
        onPress={onPress ?? abrir}
        style={style}
      >
        <View style={estilos.horario}>
          <Text
            aria-label={horaCurta(evento.hora) || HORARIO_A_CONFIRMAR}
            numberOfLines={1}
            adjustsFontSizeToFit
            minimumFontScale={0.85}
            // The largest letters with which "19h30" fits the column.
            maxFontSizeMultiplier={1.8}
            style={[estilos.hora, { color: sobreCapa ? '#ffffff' : cores.texto }]}
          >
            {horaCurta(evento.hora) || '—'}
          </Text>
        </View>
        <View style={estilos.corpo}>
          <TituloDoEvento evento={evento} sobreCapa={sobreCapa} />
          {subtitulo ? (
            <Text aria-label={comDuracao(`Duração ${tempo}`)} style={estiloDoSubtitulo}>
              {subtitulo}
            </Text>
          ) : null}
          {sirvo ? (
            <PilulaDeQuemServe
              texto={textoDeQuemServe(sirvo.funcao)}
              confirmada={sirvo.confirmada}
              sobreCapa={sobreCapa}
            />
          ) : null}
        </View>
      </MolduraDoEvento>
      {folha && (
        <FolhaDoEvento
          // A long list uses the card again for another event; the sheet stays with the tapped one.
          key={folha.de.id}
          evento={folha.de.id === evento.id ? evento : folha.de}
          aberta={folha.aberta}
          aoMudar={(aberta) => setFolha({ ...folha, aberta })}
          aoTerminarDeFechar={() => setFolha(undefined)}
          podeAbrir={podeAbrir}
          baseUrl={baseUrl}
        />
      )}
    </>
  );
});

const DEGRADE = degradeDaCapa();

const estilos = StyleSheet.create({
  horario: { width: 74, paddingRight: 8 },
  hora: {
    fontFamily: theme.fonts.mono,
    fontSize: 14,
    lineHeight: 20,
    fontVariant: ['tabular-nums'],
  },
  corpo: { flex: 1, alignItems: 'flex-start', gap: 2 },
});
