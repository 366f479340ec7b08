/*
 * Draws a field for each datum that is missing, sends the answers through `save`, and lets the
 * outcome decide what the main button does next. Each outcome is stored with the confirmation
 * version it belongs to, and `vale` decides on every render whether it still counts. After a
 * saved, conflicting or ineligible outcome the button calls `confirm` instead of saving again; any
 * other outcome leaves it ready for another try.
 */
import { useRef, useState } from 'react';
import { View } from 'react-native';
import { hojeCivilUtc, type Sexo } from '@/core/domain/signup';
import { NativeBirthDateField } from '@/design/form/NativeBirthDateField';
import { AuthCard } from '@/session/auth/kit/AuthCard';
import { AuthSexChoice } from '@/session/auth/kit/AuthChoiceGroup';
import { AuthFeedback } from '@/session/auth/kit/AuthFeedback';
import { AuthGateButton } from '@/session/auth/kit/AuthGateButton';
import { AuthLabel } from '@/session/auth/kit/AuthLabel';
import { AuthScreenContainer } from '@/session/auth/kit/AuthScreenContainer';
import { AuthTextAction } from '@/session/auth/kit/AuthTextAction';
import { useAuthStyles } from '@/session/auth/kit/auth-styles';
import type { RequiredDataResult } from '@/session/required-data';
import type { RequiredDataHandle } from '@/session/session-value';
import { useBackButton } from '@/session/use-back-button';

type RequiredDataFormProps = Omit<RequiredDataHandle, 'key'> & { onClose: () => void };

/** Asks a member for what the church's record lacks, and for nothing else. */
export function RequiredDataForm({
  missing,
  save,
  confirm,
  confirmationError,
  confirmationVersion,
  onClose,
}: RequiredDataFormProps) {
  const estilos = useAuthStyles();
  // A field that isn't missing isn't drawn, but its state goes to `save` all the same, as it
  // stands.
  const [nascimento, setNascimento] = useState('');
  const [sexo, setSexo] = useState<Sexo>();
  const [salvando, setSalvando] = useState(false);
  const [ultimo, setUltimo] = useState<{ resultado: RequiredDataResult; versao: number }>();
  // A second press may come before the render that disables the button, and its handler would
  // still see `salvando` as false. The ref changes at once and stops it.
  const emAndamento = useRef(false);
  useBackButton(onClose);

  // What the church said about its record holds until the access has been confirmed anew.
  const resultado = vale(ultimo, confirmationVersion) ? ultimo?.resultado : undefined;
  const salvo = resultado?.kind === 'saved';
  const conflito = resultado?.kind === 'conflict';
  const inelegivel = resultado?.kind === 'ineligible';
  // An ineligible outcome leaves the fields open to typing, yet `salvar` refuses to send while it
  // holds.
  const travado = salvando || salvo || conflito;

  const salvar = async () => {
    if (travado || inelegivel || emAndamento.current) return;
    emAndamento.current = true;
    setSalvando(true);
    // Takes the last error off the screen before the new try, so that it doesn't stand beside
    // "Salvando…".
    setUltimo(undefined);
    const novo = await save({ birthDate: nascimento, sex: sexo });
    // The version is the one from the render in which the button was pressed. If it goes from 3 to
    // 4 during the save, a conflict is stored under 3 and has lapsed by the time it would show.
    setUltimo({ resultado: novo, versao: confirmationVersion });
    emAndamento.current = false;
    setSalvando(false);
  };

  // A conflict has no notice here; what there is to say about it comes with the `message` of the
  // result, if it has one.
  const aviso = salvo
    ? 'Dados salvos. Confirmando seu acesso…'
    : inelegivel
      ? 'Atualizando seu cadastro…'
      : undefined;
  const erro = resultado && 'message' in resultado ? resultado.message : undefined;

  return (
    <AuthScreenContainer
      title="Complete seu cadastro"
      subtitle="Preencha os dados obrigatórios na sua ficha."
    >
      <AuthCard style={estilos.formStack}>
        {missing.birthDate && (
          <View style={estilos.field}>
            <AuthLabel>Data de nascimento</AuthLabel>
            <NativeBirthDateField
              value={nascimento}
              maxIso={hojeCivilUtc(new Date())}
              disabled={travado}
              onChange={setNascimento}
            />
          </View>
        )}
        {missing.sex && (
          <View style={estilos.field}>
            <AuthLabel>Sexo</AuthLabel>
            <AuthSexChoice stacked value={sexo} onSelect={setSexo} disabled={travado} />
          </View>
        )}
        <AuthFeedback
          error={confirmationError ?? erro}
          notice={confirmationError ? undefined : aviso}
        />
        {salvo || conflito || inelegivel ? (
          <AuthGateButton
            label={salvo ? 'Verificar acesso' : 'Atualizar cadastro'}
            onPress={confirm}
          />
        ) : (
          <AuthGateButton
            label={salvando ? 'Salvando…' : 'Salvar e continuar'}
            disabled={salvando}
            onPress={salvar}
          />
        )}
        <AuthTextAction label="Voltar ao perfil" onPress={onClose} />
      </AuthCard>
    </AuthScreenContainer>
  );
}

/**
 * Conflict and ineligible lapse as soon as the version differs; saved and all other outcomes stand
 * until the next save clears them. A conflict stored at 3 is void at 4, which unlocks the fields,
 * while a save stored at 3 still counts. With no outcome yet it answers true, harmlessly, as the
 * caller then reads `undefined`.
 */
function vale(
  ultimo: { resultado: RequiredDataResult; versao: number } | undefined,
  versao: number,
): boolean {
  const passageiro =
    ultimo?.resultado.kind === 'conflict' || ultimo?.resultado.kind === 'ineligible';
  return !passageiro || ultimo?.versao === versao;
}
