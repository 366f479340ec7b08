import { type Dto, textoCru } from '@/core/api/dto';

/** One person in one role of one schedule, with what that schedule says of itself. */
export type LinhaDaEscala = {
  id: string;
  escalaId: string;
  ministerioId: string;
  nome?: string;
  /** A day or an instant: what counts is its church day. */
  data: string;
  hora?: string;
  horaCheckinInicio?: string;
  horaCheckinFim?: string;
  local?: string;
  funcao: string;
  /** Empty: nobody. */
  pessoaId: string;
  pessoaNome?: string;
  pessoaFoto?: string;
  confirmada: boolean;
  precisaSubstituto: boolean;
  motivoSubstituto?: string;
  cumpridaEm?: string;
  /** Not on the church's agenda. */
  soDoMinisterio?: true;
  /** Set only where no confirmation is asked. */
  pedirConfirmacao?: false;
  observacoes?: string;
  /** Not published yet: only those see it who build the ministry's schedules. */
  rascunho?: true;
  /** Stands for a schedule that has nobody yet. */
  semParticipantes?: true;
};

export type EstadoNaEscala = 'aguardando' | 'confirmada' | 'substituto';

/** A member's answer: "I'll be there", or "please find somebody else" with the reason. */
export type RespostaDaEscala = {
  confirmada?: boolean;
  precisaSubstituto?: boolean;
  motivoSubstituto?: string;
};

export const MIN_MOTIVO_SUBSTITUTO = 4;
export const MAX_MOTIVO_SUBSTITUTO = 280;

export const mapLinhaDaEscalaDto = (dto: Dto): LinhaDaEscala => ({
  id: textoCru(dto.id) ?? '',
  escalaId: textoCru(dto.escala_id) ?? '',
  ministerioId: textoCru(dto.ministerio_id) ?? '',
  nome: textoCru(dto.nome),
  data: textoCru(dto.data) ?? '',
  hora: textoCru(dto.hora),
  horaCheckinInicio: textoCru(dto.hora_checkin_inicio),
  horaCheckinFim: textoCru(dto.hora_checkin_fim),
  local: textoCru(dto.local),
  funcao: textoCru(dto.funcao) ?? '',
  pessoaId: textoCru(dto.pessoa_id) ?? '',
  pessoaNome: textoCru(dto.pessoa_nome),
  pessoaFoto: textoCru(dto.pessoa_foto),
  confirmada: Boolean(dto.confirmada),
  precisaSubstituto: Boolean(dto.precisa_substituto),
  motivoSubstituto: textoCru(dto.motivo_substituto),
  cumpridaEm: textoCru(dto.cumprida_em),
  soDoMinisterio: dto.so_do_ministerio ? true : undefined,
  pedirConfirmacao: dto.pedir_confirmacao === false ? false : undefined,
  observacoes: textoCru(dto.observacoes) || undefined,
  rascunho: dto.status === 'rascunho' ? true : undefined,
  semParticipantes: dto.sem_participantes ? true : undefined,
});

export function estadoDaLinhaDaEscala({
  confirmada,
  precisaSubstituto,
}: Pick<LinhaDaEscala, 'confirmada' | 'precisaSubstituto'>): EstadoNaEscala {
  if (precisaSubstituto) return 'substituto';
  return confirmada ? 'confirmada' : 'aguardando';
}

export const estadoPedido = ({ precisaSubstituto }: RespostaDaEscala): EstadoNaEscala =>
  precisaSubstituto ? 'substituto' : 'confirmada';

/** Only one's own line can be answered. */
export const canRespondToScheduleLine = (
  linha: LinhaDaEscala | undefined,
  pessoaId: string | undefined,
): boolean => Boolean(pessoaId) && linha?.pessoaId === pessoaId;

export type MotivoConferido = { valid: false; error: string } | { valid: true; trimmed: string };

export function validateSubstituteReason(motivo: string | undefined): MotivoConferido {
  const trimmed = motivo?.trim() ?? '';
  if (trimmed.length < MIN_MOTIVO_SUBSTITUTO) {
    return { valid: false, error: 'Escreva o motivo para a liderança.' };
  }
  if (trimmed.length > MAX_MOTIVO_SUBSTITUTO) {
    return {
      valid: false,
      error: `O motivo pode ter até ${MAX_MOTIVO_SUBSTITUTO} caracteres.`,
    };
  }
  return { valid: true, trimmed };
}

/** An answer as the server takes it; fails with what the member has to mend. */
export function validateScheduleResponse({
  confirmada,
  precisaSubstituto,
  motivoSubstituto,
}: RespostaDaEscala) {
  let motivo = motivoSubstituto?.trim() || undefined;
  if (precisaSubstituto) {
    const conferido = validateSubstituteReason(motivo);
    if (!conferido.valid) throw new Error(conferido.error);
    motivo = conferido.trimmed;
  }
  return { confirmada, precisa_substituto: precisaSubstituto, motivo_substituto: motivo };
}
