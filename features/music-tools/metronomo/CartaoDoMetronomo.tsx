/*
 * Shows the metronome as a card: a field to type the tempo, step buttons, an area to tap, the
 * clicks of the bar and a way to the full screen. useMetronomo holds the state, and typing,
 * stepping and tapping all end in its setBpm. While somebody types, the field keeps a text of its
 * own, so the handlers that depend on the tempo call bpmAtual first, which concludes the typing.
 * Without that, the field's later blur would overwrite what a button has just set.
 */
import { router, useFocusEffect } from 'expo-router';
import { useCallback, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { rotaDoMetronomo } from '@/core/rotas';
import { Maximize2, Pause, Play, Timer } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoRedondo } from '@/design/kit/BotaoRedondo';
import { Cartao } from '@/design/kit/Cartao';
import { porEsquema, raios, theme, useCores, useEsquemaDeCor } from '@/design/theme';
import { CabecalhoDaFerramenta } from '@/features/music-tools/CabecalhoDaFerramenta';
import { AreaDeToque } from '@/features/music-tools/metronomo/AreaDeToque';
import { nomeDoAndamento } from '@/features/music-tools/metronomo/andamento';
import { BotaoDeBpm } from '@/features/music-tools/metronomo/BotaoDeBpm';
import { CampoDoBpm, LIMITE_DA_LETRA } from '@/features/music-tools/metronomo/CampoDoBpm';
import { acentosNoEndereco } from '@/features/music-tools/metronomo/compasso';
import { TemposDoCompasso } from '@/features/music-tools/metronomo/TemposDoCompasso';
import { useMetronomo } from '@/features/music-tools/metronomo/use-metronomo';
import { useToques } from '@/features/music-tools/metronomo/use-toques';

export function CartaoDoMetronomo() {
  const estilos = porTema[useEsquemaDeCor()];
  const cores = useCores();
  const metronomo = useMetronomo();
  const { bpm, compasso, acentos, batida, tocando, parar, setBpm } = metronomo;
  const { aoEncostar } = useToques(setBpm);
  // True from focus until the typing is concluded. The step buttons get no bpm meanwhile: with 300
  // set and 90 typed, the old tempo says nothing about whether plus may go on.
  const [editando, setEditando] = useState(false);
  // Null until the field is mounted, hence the fallback in bpmAtual. An empty or zero entry also
  // comes back as the bpm from before.
  const campo = useRef<{ concluir: () => number }>(null);
  /** What is typed counts for every button, though the field still has the cursor. */
  const bpmAtual = () => campo.current?.concluir() ?? bpm;

  // Nothing happens on focus; the effect only returns parar as its cleanup, which runs when the
  // screen loses focus or goes away. It would run too if parar changed while in focus, so parar
  // has to keep its identity between renders, or the beat would stop midway.
  useFocusEffect(useCallback(() => parar, [parar]));

  // The full screen makes a metronome of its own, so this one hands over its tempo and accents in
  // the address and stops.
  function abrirEmTelaCheia() {
    // The returned number counts, not bpm: the field may just have called setBpm, but in this
    // render bpm is still the old one.
    const digitado = bpmAtual();
    parar();
    router.navigate(rotaDoMetronomo({ bpm: digitado, acentos: acentosNoEndereco(acentos) }));
  }

  const IconeDeTocar = tocando ? Pause : Play;
  // With 120 set and 90 typed, plus sets 90 first and then 90 + 1 = 91, and the later call holds.
  const somar = (quanto: number) => setBpm(bpmAtual() + quanto);
  return (
    <Cartao style={estilos.cartao}>
      <CabecalhoDaFerramenta
        icone={Timer}
        titulo="Metrônomo"
        subtitulo="Marque o andamento para ensaiar"
      />
      <View style={estilos.painel}>
        <View style={estilos.linha}>
          <View style={estilos.andamento}>
            <CampoDoBpm
              ref={campo}
              testID="ferramentas-metronomo-bpm"
              bpm={bpm}
              aoMudar={setBpm}
              aoEditar={setEditando}
              style={estilos.bpm}
            />
            <Text maxFontSizeMultiplier={LIMITE_DA_LETRA} style={estilos.resumo}>
              {`BPM · ${compasso.rotulo} · ${nomeDoAndamento(bpm)}`}
            </Text>
          </View>
          <BotaoRedondo
            testID="ferramentas-metronomo-tocar"
            rotulo={tocando ? 'Parar o metrônomo' : 'Começar o metrônomo'}
            tamanho={56}
            aparencia="primaria"
            onPress={() => {
              // The number goes unused here. The call is made for what it does: it passes the
              // typed tempo to setBpm before the toggle, and takes the cursor out of the field.
              bpmAtual();
              metronomo.alternar();
            }}
          >
            <IconeDeTocar size={24} color={cores.sobrePrimaria} fill={cores.sobrePrimaria} />
          </BotaoRedondo>
        </View>
        <TemposDoCompasso
          testID="ferramentas-metronomo-tempo"
          compasso={compasso}
          batida={batida}
          acentos={acentos}
          aoAlternar={metronomo.alternarAcento}
          aoTirarTodos={metronomo.tirarAcentos}
        />
        <View style={estilos.linha}>
          <BotaoDeBpm
            sentido={-1}
            bpm={editando ? undefined : bpm}
            aoSomar={somar}
            aparencia="contorno"
          />
          <AreaDeToque
            testID="ferramentas-metronomo-tap"
            aoEncostar={(evento) => {
              // Else the field would put its own back once it is left.
              bpmAtual();
              // Comes second, so that the tapped tempo is the last one set: with 90 in the field
              // and two taps 500 ms apart, 120 holds.
              aoEncostar(evento);
            }}
            style={estilos.toque}
            estiloTocada={estilos.tocado}
          >
            <Text style={estilos.textoDoToque}>Toque no ritmo</Text>
          </AreaDeToque>
          <BotaoDeBpm
            sentido={1}
            bpm={editando ? undefined : bpm}
            aoSomar={somar}
            aparencia="contorno"
          />
        </View>
      </View>
      <BotaoLargo
        secundaria
        testID="ferramentas-metronomo-tela-cheia"
        accessibilityLabel="Abrir o metrônomo em tela cheia"
        onPress={abrirEmTelaCheia}
      >
        <Maximize2 size={18} color={cores.texto} />
        Abrir em tela cheia
      </BotaoLargo>
    </Cartao>
  );
}

const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    cartao: { padding: 16, gap: 14 },
    painel: {
      gap: 14,
      padding: 14,
      borderRadius: raios.cartao,
      backgroundColor: cores.superficie2,
    },
    linha: { flexDirection: 'row', alignItems: 'center', gap: 10 },
    andamento: { flex: 1, flexDirection: 'row', alignItems: 'baseline', gap: 8 },
    bpm: { fontFamily: theme.fonts.displaySemiBold, fontSize: 44 },
    resumo: {
      flexShrink: 1,
      fontFamily: theme.fonts.medium,
      fontSize: 13.5,
      lineHeight: 19,
      color: cores.textoSecundario,
    },
    toque: {
      flex: 1,
      minHeight: 44,
      alignItems: 'center',
      justifyContent: 'center',
      paddingVertical: 8,
      paddingHorizontal: 12,
      borderRadius: 22,
      borderWidth: 1,
      borderColor: cores.linha,
      backgroundColor: cores.superficie,
    },
    tocado: { backgroundColor: cores.selecaoSuave },
    textoDoToque: {
      fontFamily: theme.fonts.semibold,
      fontSize: 15,
      lineHeight: 21,
      textAlign: 'center',
      color: cores.texto,
    },
  }),
);
