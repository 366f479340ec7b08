/*
 * Draws the check-in for one service and sends the member's presence when the button is pressed.
 * What may be shown comes from `buildPresenceViewModel`, worked out anew from `presenca` in each
 * render, so the button, the closed notice and the cover all follow the last reading. A press goes
 * through `registrarPresenca`, whose banner is kept in state; when the outcome is in doubt,
 * `acharPresenca` looks the presence up and may replace that banner. Two refs hold what must be
 * known at once rather than at the next render: whether the screen is still mounted, and whether a
 * send is under way.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type {
  CultoDaPresenca,
  MinisterioDaPresenca,
  PresencaDoMembro,
} from '@/core/data/checkin/presence';
import { criarDuvida } from '@/core/data/duvida';
import { CHURCH_TIME_LABEL } from '@/core/domain/church-time';
import { formatarHoraCurta } from '@/core/domain/datas';
import { resolverUrlArquivo } from '@/core/domain/file-address';
import { corSegura } from '@/design/colors';
import { RetornoDoCheckin } from '@/design/feedback/RetornoDoCheckin';
import { Check } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Imagem, useImagem } from '@/design/kit/Imagem';
import { Rotulo } from '@/design/kit/Rotulo';
import { Card, Copy, Title } from '@/design/screen';
import { useTextos } from '@/design/textos';
import { porEsquema, raios, theme, useCores, useEsquemaDeCor } from '@/design/theme';
import {
  acharPresenca,
  type RetornoDaPresenca,
  registrarPresenca,
} from '@/features/team/presenca/registrar';
import { buildPresenceViewModel, type PresenceViewModel } from '@/features/team/presenca/visao';
import type { MemberResources } from '@/session/member-watcher';

type CheckinDoCultoProps = {
  resources: MemberResources;
  presenca: PresencaDoMembro;
  /**
   * Handed over apart from `presenca`, where it may be missing: the caller has already checked
   * that there is one.
   */
  culto: CultoDaPresenca;
};

export function CheckinDoCulto({ resources, presenca, culto }: CheckinDoCultoProps) {
  const { api, cache, scope } = resources;
  const textos = useTextos();
  const visao = buildPresenceViewModel(presenca);
  const { registrada, ministerios } = presenca;
  const [retorno, setRetorno] = useState<RetornoDaPresenca>();
  const [enviando, setEnviando] = useState(false);
  // A ref and not state, because `isActive` has to read the present value after an await, long
  // after the render that created the closure.
  const aberta = useRef(true);
  const enviado = useRef(false);
  // The function itself is given to `useState`, so React calls it for the first render and the
  // same object stays for the life of the component. Writing `criarDuvida()` would build another
  // one in each render.
  const [duvida] = useState(criarDuvida);
  useEffect(() => {
    // Set again although the ref starts as true: in React's strict mode the effect is cleaned up
    // and run once more on mount, and the ref would otherwise stay false and silence each outcome.
    aberta.current = true;
    return () => {
      aberta.current = false;
      duvida.largar();
    };
  }, [duvida]);

  const registrar = async () => {
    // Two taps can come before the next drawing has disabled the button.
    if (enviado.current) return;
    // Set before the first await. `enviando` can't do this job, since its new value is seen only
    // by the next render.
    enviado.current = true;
    setEnviando(true);
    // A new attempt takes the earlier banner away, so an old failure doesn't stand beside a button
    // that says it is sending.
    setRetorno(undefined);
    // The doubt of an earlier attempt is let go before the new send, whose own outcome is the one
    // to show.
    duvida.largar();
    const quem = { client: api, cache, scope, isActive: () => aberta.current };
    // Needs no try/finally: a failed send comes back as a banner, so the lines that free the
    // button are reached either way. The result is undefined when the screen was unmounted in the
    // meantime.
    const novo = await registrarPresenca(quem, registrada);
    // The button is freed before any doubt is looked into, so the member can try again while the
    // search below goes on.
    enviado.current = false;
    setEnviando(false);
    setRetorno(novo);
    // The search runs only after an ambiguous failure, such as an answer that never came for a
    // write that may have arrived. The failure banner is already showing by then, and it stays
    // unless the presence is found.
    const achada = novo?.emDuvida && (await duvida.tirar(() => acharPresenca(quem)));
    if (achada) setRetorno(achada);
  };

  // The banner is drawn only for the service it speaks of: if the outcome was for service `a` and
  // a new reading brings service `b`, it disappears without the state being cleared. Below the
  // ministries comes the button, the closed notice or nothing; a member already registered gets
  // neither of the first two.
  return (
    <>
      <View>
        <Rotulo>Check-in de serviço</Rotulo>
        <Title>{registrada ? 'Presença registrada' : culto.nome}</Title>
        <Text style={textos.textoSecundario}>{`Horários no ${CHURCH_TIME_LABEL}`}</Text>
      </View>
      {retorno?.cultoId === culto.id ? (
        <RetornoDoCheckin
          tone={retorno.tone}
          title={retorno.title}
          details={retorno.detail ? [retorno.detail] : undefined}
        />
      ) : null}
      <Capa culto={culto} visao={visao} baseUrl={api.baseUrl} />
      <Rotulo role="heading">{registrada ? 'Entrou em' : 'Entra em'}</Rotulo>
      {ministerios.map((ministerio) => (
        <Ministerio key={ministerio.id} ministerio={ministerio} registrada={registrada} />
      ))}
      {visao.canRegister ? (
        <BotaoLargo ocupado={enviando} onPress={registrar}>
          {enviando ? 'Registrando…' : 'Registrar presença'}
        </BotaoLargo>
      ) : visao.closedWindowMessage ? (
        <Card>
          <Copy style={estilos.centrado}>{visao.closedWindowMessage}</Copy>
        </Card>
      ) : null}
    </>
  );
}

type CapaProps = { culto: CultoDaPresenca; visao: PresenceViewModel; baseUrl: string };

function Capa({ culto: { nome, horaInicio, local, capa }, visao, baseUrl }: CapaProps) {
  // Without a picture to show, the cover keeps its dark background colour, on which the white text
  // can still be read.
  const imagem = useImagem(resolverUrlArquivo(capa, baseUrl));
  // Missing parts are dropped before joining, so no separator is left hanging: a place alone gives
  // just its name, and place plus window gives the two with one dot between.
  const detalhes = [local, visao.windowSummary, visao.cultoTime?.device].filter(Boolean);
  return (
    <View style={estilos.capa}>
      {imagem ? <Imagem {...imagem} style={[StyleSheet.absoluteFill, estilos.foto]} /> : null}
      {horaInicio ? (
        <Text maxFontSizeMultiplier={1.4} style={[estilos.branco, estilos.hora]}>
          {formatarHoraCurta(horaInicio)}
        </Text>
      ) : null}
      <Text style={[estilos.branco, estilos.nome]}>{nome}</Text>
      {detalhes.length > 0 ? (
        <Text style={[estilos.branco, estilos.detalhes]}>{detalhes.join(' · ')}</Text>
      ) : null}
    </View>
  );
}

type MinisterioProps = { ministerio: MinisterioDaPresenca; registrada: boolean };

/**
 * The row is a single accessible element, so a screen reader speaks the ministry, the role and the
 * mark together. `registrada` belongs to the whole presence, not to one ministry, so the mark
 * appears on each row at once; `escalado` only decides its wording.
 */
function Ministerio({ ministerio, registrada }: MinisterioProps) {
  const { nome, cor, escalado, funcao } = ministerio;
  // The scheme is read by a hook during render, so switching between light and dark picks the
  // other ready-made sheet.
  const cartao = porTema[useEsquemaDeCor()];
  const textos = useTextos();
  const { ok } = useCores();
  return (
    <View accessible style={cartao.ministerio}>
      <View style={[estilos.faixa, { backgroundColor: corSegura(cor) }]} />
      <View style={estilos.textos}>
        <Text style={textos.forte}>{nome}</Text>
        <Text style={textos.textoSecundario}>
          {escalado ? `Na escala · ${funcao ?? 'neste culto'}` : 'Presença na lista do ministério'}
        </Text>
      </View>
      {registrada ? (
        <View style={estilos.feito}>
          <Check size={18} color={ok} />
          <Text style={[textos.rotuloDoCampo, { color: ok }]}>
            {escalado ? 'Escala cumprida' : 'Presente'}
          </Text>
        </View>
      ) : null}
    </View>
  );
}

/**
 * Styles that don't change with the colour scheme. `faixa` is laid over the left edge of the
 * ministry card, 5 wide; the card's left padding of 20 therefore leaves 15 between the stripe and
 * the text.
 */
const estilos = StyleSheet.create({
  centrado: { textAlign: 'center' },
  capa: {
    justifyContent: 'flex-end',
    minHeight: 170,
    gap: 2,
    padding: 18,
    borderRadius: raios.cartaoApp,
    backgroundColor: '#191c26',
    overflow: 'hidden',
  },
  foto: { opacity: 0.6 },
  branco: {
    color: '#ffffff',
    // Over a bright picture.
    textShadowColor: 'rgba(0, 0, 0, 0.65)',
    textShadowRadius: 6,
    textShadowOffset: { width: 0, height: 1 },
  },
  hora: {
    fontFamily: theme.fonts.displaySemiBold,
    fontSize: 44,
    lineHeight: 52,
    fontVariant: ['tabular-nums'],
  },
  nome: { fontFamily: theme.fonts.semibold, fontSize: 18, lineHeight: 24 },
  detalhes: { fontFamily: theme.fonts.medium, fontSize: 14, lineHeight: 20 },
  faixa: { position: 'absolute', top: 0, bottom: 0, left: 0, width: 5 },
  textos: { flexGrow: 1, flexShrink: 1, flexBasis: 140, gap: 2 },
  feito: { flexDirection: 'row', alignItems: 'center', gap: 6 },
});

/**
 * One sheet per colour scheme, for the card that takes its border and background from the theme.
 * `flexWrap` works with the basis of 140 in `estilos.textos`: when text and mark don't fit side by
 * side, the mark moves to a second line. `overflow` clips the stripe to the rounded corners.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    ministerio: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      columnGap: 12,
      rowGap: 6,
      paddingVertical: 14,
      paddingRight: 14,
      paddingLeft: 20,
      borderWidth: 1,
      borderRadius: raios.cartaoApp,
      borderColor: cores.linha,
      backgroundColor: cores.superficie,
      overflow: 'hidden',
    },
  }),
);
