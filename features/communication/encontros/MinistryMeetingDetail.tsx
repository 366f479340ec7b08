/*
 * Shows one meeting in a sheet, with its time, place, count and description, the button that
 * answers it and, for leaders, the ways to edit or delete it. The outer component owns the sheet
 * and its closing; the inner one draws the content and puts the outer one's buttons at its end.
 * Answering is left to the caller, who passes in the action, its pending state and its feedback.
 * Leaving for another page takes two steps: the route is marked first and followed once the sheet
 * has finished closing.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { eventTime } from '@/core/domain/church-time';
import { contagem } from '@/core/domain/contagem';
import { diaPorExtenso } from '@/core/domain/datas';
import { rotaDaGestao } from '@/core/rotas';
import { useAbrirEndereco } from '@/design/abrir-endereco';
import { useRotaAdiada } from '@/design/abrir-rota';
import { enderecoExterno, HORARIO_A_CONFIRMAR } from '@/design/cards/evento';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Clock, ExternalLink, MapPin, Users } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Folha } from '@/design/kit/Folha';
import { SeloCancelado } from '@/design/kit/SeloCancelado';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { useCores } from '@/design/theme';
import { rotuloDaCategoria } from '@/features/communication/encontros/categorias';
import { getMeetingCapacityState } from '@/features/communication/encontros/dados';
import type { MeetingFeedback } from '@/features/communication/encontros/responder';
import type { MinistryMeeting } from '@/features/communication/registros';
import { normalizeMinistryColor } from '@/features/ministry-shell/cabecalho/header-model';
import { useDeviceTimeZone } from '@/session/use-device-time-zone';

type MinistryMeetingDetailProps = {
  /** Stays while the sheet goes. */
  meeting: MinistryMeeting | undefined;
  /**
   * Separate from meeting, so that the sheet can close with its content still drawn.
   */
  aberta: boolean;
  aoFechar: () => void;
  ministryColor: string;
  pessoaId: string | undefined;
  pending: boolean;
  feedback: MeetingFeedback | undefined;
  /** Missing for who can't answer. */
  onToggleRsvp: (() => void) | undefined;
  lider: boolean;
};

export function MinistryMeetingDetail({
  meeting,
  aberta,
  aoFechar,
  lider,
  ...resto
}: MinistryMeetingDetailProps) {
  const depois = useRotaAdiada();
  // Has to stay below the hook above, since React needs the same hooks on each drawing, whether
  // there is a meeting or not.
  if (!meeting) return null;
  const { titulo, data, categoria, id, ministerioId } = meeting;
  // Without a category the second entry is empty, and the filter drops it so that no loose " · "
  // follows the date.
  const sobre = [diaPorExtenso(data), categoria && rotuloDaCategoria(categoria)].filter(Boolean);
  // Returns the handler rather than running it. For a meeting with the id m1, ir('apagar') puts {
  // apagar: 'm1' } into the agenda route; nothing is deleted here.
  const ir = (pedido: 'editar' | 'apagar') => () => {
    depois.marcar(rotaDaGestao('agenda', ministerioId, { [pedido]: id }));
    // Marking alone leads nowhere: Folha calls depois.seguir when it has finished closing, so the
    // sheet must be told to close for the route to be followed.
    aoFechar();
  };
  return (
    <Folha
      aberta={aberta}
      aoMudar={aoFechar}
      aoTerminarDeFechar={depois.seguir}
      titulo={titulo}
      subtitulo={sobre.join(' · ')}
    >
      <Detalhes meeting={meeting} {...resto}>
        {lider ? (
          <View style={proprios.lideranca}>
            <BotaoPequeno
              label="Editar"
              rotuloAcessivel={`Editar ${titulo}`}
              onPress={ir('editar')}
            />
            <BotaoPequeno
              label="Apagar"
              rotuloAcessivel={`Apagar ${titulo}`}
              onPress={ir('apagar')}
            />
          </View>
        ) : null}
        <BotaoLargo secundaria onPress={aoFechar}>
          Fechar
        </BotaoLargo>
      </Detalhes>
    </Folha>
  );
}

/**
 * Declares meeting again to narrow it: the outer props allow undefined, the content does not.
 */
type DetalhesProps = Omit<MinistryMeetingDetailProps, 'aberta' | 'aoFechar' | 'lider'> & {
  meeting: MinistryMeeting;
  children: ReactNode;
};

/**
 * A component of its own, so that the hooks in it run only when there is a meeting to read.
 */
function Detalhes({
  meeting,
  ministryColor,
  pessoaId,
  pending,
  feedback,
  onToggleRsvp,
  children,
}: DetalhesProps) {
  const estilos = useEstilosDaGestao();
  const { textoSecundario, tintaSelecao } = useCores();
  const fora = useAbrirEndereco();
  const { data, hora, local, mapsUrl, descricao, cancelado, ministerioCor } = meeting;
  const { confirmedCount, vagas, isConfirmedByMe, isFull } = getMeetingCapacityState(
    meeting,
    pessoaId,
  );
  const quando = eventTime(data, hora, useDeviceTimeZone());
  const mapa = enderecoExterno(mapsUrl);
  const cor = normalizeMinistryColor(ministerioCor, ministryColor);
  // With 12 places, 12 confirmed and isFull set, this reads "12 de 12 vagas preenchidas · lotado".
  // Missing or 0 places leave only the number of people.
  const quantos = vagas
    ? `${confirmedCount} de ${vagas} vagas preenchidas${isFull ? ' · lotado' : ''}`
    : contagem(confirmedCount, 'pessoa confirmada', 'pessoas confirmadas');

  // A cancelled meeting takes no new confirmation but still lets a member who had confirmed
  // withdraw, so the answer button asks for either of the two: not cancelled, or confirmed by me.
  // The map link stands inside the place's row and needs both local and an address that
  // enderecoExterno gave back.
  return (
    <View style={estilos.folha}>
      <View style={[proprios.informacoes, { borderLeftColor: cor }]}>
        <View style={proprios.linha}>
          <Clock size={18} color={textoSecundario} />
          <View style={proprios.textos}>
            <Text style={estilos.forte}>{quando?.church ?? HORARIO_A_CONFIRMAR}</Text>
            {quando?.device ? <Text style={estilos.textoSecundario}>{quando.device}</Text> : null}
          </View>
        </View>
        {local ? (
          <View style={proprios.linha}>
            <MapPin size={18} color={textoSecundario} />
            <View style={proprios.textos}>
              <Text style={estilos.texto}>{local}</Text>
              {mapa ? (
                <Pressable role="link" onPress={() => fora.abrir(mapa)} style={proprios.mapa}>
                  <Text style={[estilos.forte, { color: tintaSelecao }]}>Abrir no mapa</Text>
                  <ExternalLink size={16} color={tintaSelecao} />
                </Pressable>
              ) : null}
            </View>
          </View>
        ) : null}
        <View style={proprios.linha}>
          <Users size={18} color={textoSecundario} />
          <Text style={[estilos.texto, proprios.textos]}>{quantos}</Text>
        </View>
      </View>
      {cancelado ? <SeloCancelado style={proprios.cancelado} /> : null}
      {descricao ? <Text style={estilos.texto}>{descricao}</Text> : null}
      {fora.falhou ? <TextoDeErro texto="Não foi possível abrir o mapa." /> : null}
      <CaixaDeAviso aviso={feedback} />
      {onToggleRsvp && (!cancelado || isConfirmedByMe) ? (
        <BotaoLargo secundaria={isConfirmedByMe} ocupado={pending} onPress={onToggleRsvp}>
          {pending
            ? 'Atualizando...'
            : isConfirmedByMe
              ? 'Remover minha confirmação'
              : 'Confirmar presença'}
        </BotaoLargo>
      ) : null}
      {children}
    </View>
  );
}

/**
 * The box of details has only the width of its edge here; the colour depends on the meeting and is
 * added at drawing.
 */
const proprios = StyleSheet.create({
  informacoes: { gap: 12, paddingLeft: 14, borderLeftWidth: 4 },
  linha: { flexDirection: 'row', gap: 10 },
  textos: { flex: 1 },
  mapa: { flexDirection: 'row', alignItems: 'center', gap: 6, minHeight: 44 },
  cancelado: { alignSelf: 'flex-start' },
  lideranca: { flexDirection: 'row', gap: 8 },
});
