import { textoCru } from '@/core/api/dto';
import { cru, de, dito, type Lido, registro, verdadeiro } from '@/core/api/registro';

/** For what is said only where it holds. */
const seFor = (valor: unknown): true | undefined => (valor ? true : undefined);

/** One person in one role of one schedule, with what that schedule says of itself. */
export const mapLinhaDaEscalaDto = registro({
  id: cru,
  escalaId: cru,
  ministerioId: cru,
  nome: textoCru,
  /** A day or an instant: what counts is its church day. */
  data: cru,
  hora: textoCru,
  horaCheckinInicio: textoCru,
  horaCheckinFim: textoCru,
  local: textoCru,
  funcao: cru,
  /** Empty: nobody. */
  pessoaId: cru,
  pessoaNome: textoCru,
  pessoaFoto: textoCru,
  confirmada: verdadeiro,
  precisaSubstituto: verdadeiro,
  motivoSubstituto: textoCru,
  cumpridaEm: textoCru,
  /** Not on the church's agenda. */
  soDoMinisterio: seFor,
  /** Set only where no confirmation is asked. */
  pedirConfirmacao: (valor): false | undefined => (valor === false ? false : undefined),
  observacoes: dito,
  /** Not published yet: only those see it who build the ministry's schedules. */
  rascunho: de('status', (valor) => seFor(valor === 'rascunho')),
  /** Stands for a schedule that has nobody yet. */
  semParticipantes: seFor,
});
export type LinhaDaEscala = Lido<typeof mapLinhaDaEscalaDto>;

export type EstadoNaEscala = 'aguardando' | 'confirmada' | 'substituto';

/** A member's answer: "I'll be there", or "please find somebody else" with the reason. */
export type RespostaDaEscala = {
  confirmada?: boolean;
  precisaSubstituto?: boolean;
  motivoSubstituto?: string;
};

export const MIN_MOTIVO_SUBSTITUTO = 4;
export const MAX_MOTIVO_SUBSTITUTO = 280;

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
