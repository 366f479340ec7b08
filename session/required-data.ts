import type { ApiClient } from '@/core/api/client';
import { ApiError, isAmbiguousWriteError } from '@/core/api/errors';
import { formatBrDateInput } from '@/core/domain/form-dates';
import { hojeCivilUtc, mensagemDeValidacao, type Sexo } from '@/core/domain/signup';

/** What the church requires of a member and the profile lacks; at least one is true. */
export type RequiredDataGaps = { readonly birthDate: boolean; readonly sex: boolean };

export type RequiredDataValues = {
  /** YYYY-MM-DD or empty. */
  readonly birthDate: string;
  readonly sex?: Sexo;
};

export type RequiredDataResult =
  | { kind: 'saved' }
  /** The church does not ask this person any more. */
  | { kind: 'ineligible' }
  /** The record changed meanwhile. */
  | { kind: 'conflict'; message: string }
  | { kind: 'error'; message: string };

/** What is typed into a birth date field, as DD/MM/YYYY grows. */
export const formatBirthDate = formatBrDateInput;

export function birthDateToIso(text: string): string {
  return text.replace(/^(\d{2})\/(\d{2})\/(\d{4})$/, '$3-$2-$1');
}

/** `dadosObrigatorios` is the profile's record as the server sent it. */
export function missingRequiredData(
  dadosObrigatorios: Record<string, unknown> | undefined,
): RequiredDataGaps | null {
  const dados = dadosObrigatorios;
  if (!(dados?.pode_preencher === true && dados.pessoa_vinculada === true && dados.membro === true))
    return null;
  const gaps = {
    birthDate: dados.falta_data_nascimento === true,
    sex: dados.falta_sexo === true,
  };
  return gaps.birthDate || gaps.sex ? gaps : null;
}

type Body = { data_nascimento?: string; sexo?: Sexo };

const error = (message: string): RequiredDataResult => ({ kind: 'error', message });

/** The request's body, or what is wrong with the values. */
function bodyOf(gaps: RequiredDataGaps, { birthDate, sex }: RequiredDataValues): Body | string {
  const body: Body = {};
  if (gaps.birthDate) {
    if (!birthDate) return 'Informe a data de nascimento.';
    if (mensagemDeValidacao({ data_nascimento: birthDate }, hojeCivilUtc(new Date()))) {
      return 'Informe uma data de nascimento válida até hoje.';
    }
    body.data_nascimento = birthDate;
  }
  if (gaps.sex) {
    if (sex !== 'M' && sex !== 'F') return 'Escolha masculino ou feminino.';
    body.sexo = sex;
  }
  return body;
}

function resultOfFailure(failure: unknown): RequiredDataResult {
  switch (failure instanceof ApiError ? failure.status : undefined) {
    case 403:
      return { kind: 'ineligible' };
    case 409:
      return {
        kind: 'conflict',
        message: 'Seu cadastro foi alterado. Atualize os dados para continuar.',
      };
    case 400:
      return error('Confira os dados informados e tente novamente.');
    default:
      return error('Não foi possível salvar seus dados. Verifique a conexão e tente novamente.');
  }
}

type AccessCheck = {
  confirm: () => void;
  /** Whether the church, asked at this moment, still lacks the same data. */
  isStillMissing: () => Promise<boolean>;
};

/** Sends only what is missing. Never rejects. */
export async function saveRequiredData(
  api: ApiClient,
  gaps: RequiredDataGaps,
  values: RequiredDataValues,
  signal: AbortSignal,
  { confirm, isStillMissing }: AccessCheck,
): Promise<RequiredDataResult> {
  const body = bodyOf(gaps, values);
  if (typeof body === 'string') return error(body);
  const result = await api.put('/api/me/dados-obrigatorios', body, { signal }).then(
    (): RequiredDataResult => ({ kind: 'saved' }),
    async (failure) => {
      // The reply may be all that was lost.
      const isUnsure = isAmbiguousWriteError(failure, () => !signal.aborted);
      if (isUnsure && !(await isStillMissing())) return { kind: 'saved' } as const;
      return resultOfFailure(failure);
    },
  );
  if ((result.kind === 'saved' || result.kind === 'ineligible') && !signal.aborted) confirm();
  return result;
}
