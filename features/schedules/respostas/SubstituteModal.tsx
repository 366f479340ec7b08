/*
 * Asks for the reason why a member can't serve, checks it on the phone and hands it to the caller
 * to send. The draft and its validation error live here, while the open state, the progress and
 * the server's error come in as props. Both errors share one place under the field, and the local
 * one goes first.
 */
import { useRef, useState } from 'react';
import type { TextInput } from 'react-native';
import { formatScheduleTime } from '@/core/domain/datas';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Folha } from '@/design/kit/Folha';
import { AVista } from '@/design/list/a-vista';
import {
  MAX_MOTIVO_SUBSTITUTO,
  validateSubstituteReason,
} from '@/features/schedules/linha-da-escala';

type SubstituteModalProps = {
  visible: boolean;
  escala: { titulo: string; horaInicio?: string; funcao: string };
  /** The request is on its way. */
  busy: boolean;
  /** Why the last request failed. */
  serverError?: string;
  onClearServerError?: () => void;
  onClose: () => void;
  /** Resolves to whether the request was accepted; only then is the reason forgotten. */
  onSubmit: (motivo: string) => Promise<boolean>;
};

/** Asks the leaders for somebody else, with the reason. */
export function SubstituteModal({
  visible,
  escala,
  busy,
  serverError,
  onClearServerError,
  onClose,
  onSubmit,
}: SubstituteModalProps) {
  const [motivo, setMotivo] = useState('');
  const [erro, setErro] = useState<string>();
  const campo = useRef<TextInput>(null);

  const { titulo, horaInicio, funcao } = escala;
  // The time may be missing; the subtitle drops empty parts before it joins them, so no separator
  // is left over.
  const deQue = [titulo, formatScheduleTime(horaInicio)?.accessibilityLabel, funcao];

  const digitar = (texto: string) => {
    setMotivo(texto);
    setErro(undefined);
    // Either error speaks of the text as it was, so the first change to it takes both away.
    if (serverError) onClearServerError?.();
  };
  // The reason isn't cleared here, so a sheet closed by mistake can still show the draft when it
  // opens again.
  const fechar = () => {
    setErro(undefined);
    onClearServerError?.();
    onClose();
  };
  const enviar = async () => {
    // A press while the request is on its way sends nothing more.
    if (busy) return;
    const conferido = validateSubstituteReason(motivo);
    if (!conferido.valid) {
      setErro(conferido.error);
      campo.current?.focus();
      return;
    }
    setErro(undefined);
    onClearServerError?.();
    // The caller gets the trimmed text. On false the draft stays for another try, and closing the
    // sheet after a success is up to the caller.
    if (await onSubmit(conferido.trimmed)) setMotivo('');
  };

  return (
    <Folha
      aberta={visible}
      aoMudar={fechar}
      titulo="Não vai poder?"
      subtitulo={`${deQue.filter(Boolean).join(' · ')}. A liderança é avisada para encontrar alguém no seu lugar.`}
      campoInicial={campo}
      rodape={
        <BotaoLargo ocupado={busy} onPress={enviar}>
          {busy ? 'Enviando…' : 'Pedir substituto'}
        </BotaoLargo>
      }
    >
      <AVista novidade={erro ?? serverError}>
        <CampoDeTexto
          ref={campo}
          rotulo="Motivo"
          aria-label="Motivo do pedido de substituto"
          placeholder="Ex.: estarei viajando"
          ajuda="Obrigatório."
          erro={erro ?? serverError}
          value={motivo}
          onChangeText={digitar}
          maxLength={MAX_MOTIVO_SUBSTITUTO}
          editable={!busy}
          multiline
        />
      </AVista>
    </Folha>
  );
}
