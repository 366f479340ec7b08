/*
 * Form with a new member's first questions, starting with whether they are a member; the others
 * appear once that is answered or skipped. The answers, the skipped questions and the save state
 * are kept apart, and `campo` ties them together for each question. Sending builds a request,
 * checks it and calls `save`; skipping everything calls the same `save` with another kind. After a
 * successful save the form stays locked and offers only to confirm again or go back.
 */
import { type ReactNode, useState } from 'react';
import { Text, View } from 'react-native';
import {
  hojeCivilUtc,
  montarPedidoOnboarding,
  ONBOARDING_PERGUNTA_MEMBRO,
  type OnboardingRecord,
  respostaErrada,
  type Sexo,
} from '@/core/domain/signup';
import { useAcao } from '@/design/feedback/acao';
import { useCampos } from '@/design/form/campos';
import { NativeBirthDateField } from '@/design/form/NativeBirthDateField';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { AuthCard } from '@/session/auth/kit/AuthCard';
import { AuthChoiceGroup, AuthSexChoice } from '@/session/auth/kit/AuthChoiceGroup';
import { AuthFeedback } from '@/session/auth/kit/AuthFeedback';
import { AuthInput } from '@/session/auth/kit/AuthInput';
import { AuthLabel } from '@/session/auth/kit/AuthLabel';
import { AuthScreenContainer } from '@/session/auth/kit/AuthScreenContainer';
import { AuthTextAction } from '@/session/auth/kit/AuthTextAction';
import { useAuthStyles } from '@/session/auth/kit/auth-styles';
import type { OnboardingHandle } from '@/session/session-value';
import { useBackButton } from '@/session/use-back-button';

type Respostas = { nome: string; nascimento: string; sexo: Sexo | undefined; telefone: string };

/**
 * Both the starting state and what a skipped question is reset to.
 */
const SEM_RESPOSTAS: Respostas = { nome: '', nascimento: '', sexo: undefined, telefone: '' };

const SIM_OU_NAO = [
  { label: 'Sim', value: 'sim' },
  { label: 'Não', value: 'nao' },
] as const;

type OnboardingFormProps = Omit<OnboardingHandle, 'key'> & { onClose: () => void };

/** The optional first questions. Each can be skipped, and so can all of them. */
export function OnboardingForm({ save, confirm, confirmationError, onClose }: OnboardingFormProps) {
  const estilos = useAuthStyles();
  // Undefined means not answered yet, which hides the other questions and disables sending.
  // 'pulada' is a choice of its own and lets the member go on.
  const [membro, setMembro] = useState<'sim' | 'nao' | 'pulada'>();
  const { valores, erros, mudar, deTexto, lugar, conferir } = useCampos(SEM_RESPOSTAS);
  // Skipping is recorded apart from the values, because an empty value alone can't tell a skipped
  // question from one not filled in yet.
  const [puladas, setPuladas] = useState<readonly (keyof Respostas)[]>([]);
  const { ocupado: salvando, aviso, setAviso, executar } = useAcao(null, NAO_SALVO);
  // Read from the notice instead of kept in a state of its own: the answers count as registered
  // for as long as an 'ok' notice stands. Clearing that notice would unlock the form again.
  const registrado = aviso?.tipo === 'ok';

  const hoje = hojeCivilUtc(new Date());
  const ehMembro = membro === 'sim';
  // Unlike `salvando`, this stays true after a successful save, so registered answers can't be
  // changed on screen.
  const travado = salvando || registrado;
  // Serves the phone's back button and the link at the bottom alike; neither leaves while a save
  // is running. After the save, leaving is allowed.
  const voltar = () => {
    if (!salvando) onClose();
  };
  useBackButton(voltar);

  const responder = (resposta: 'sim' | 'nao') => {
    setMembro(resposta);
    if (resposta === 'sim') {
      // A member must give these two, so an earlier skip is withdrawn for good. Going back to
      // 'nao' afterwards shows them as open questions, not as skipped.
      setPuladas((antes) => antes.filter((p) => p !== 'nascimento' && p !== 'sexo'));
    }
  };

  // Used for sending and for skipping the whole form. The returned text becomes the notice that
  // `registrado` looks at, so it may be returned only after `save` has resolved.
  const salvar = (registro: OnboardingRecord) =>
    executar(async () => {
      await save(registro);
      return 'Respostas registradas. Confirmando seu acesso…';
    });

  const enviar = () => {
    if (!membro) return;
    // Three answers go in as three values: 'sim' gives true, 'nao' gives false and 'pulada' gives
    // null, so a skipped question isn't sent as a no.
    const answers = montarPedidoOnboarding({
      membro: membro === 'pulada' ? null : ehMembro,
      nomeCompleto: valores.nome,
      dataNascimento: valores.nascimento,
      sexo: valores.sexo,
      telefone: valores.telefone,
    });
    // At most one wrong answer comes back. Its `campo` becomes the key under which the error is
    // looked up, as in `erros.nascimento`.
    const errada = respostaErrada(answers, hoje);
    setAviso(null);
    // With nothing wrong, `conferir` gets an empty object and its truthy result lets the save
    // start.
    if (conferir(errada ? { [errada.campo]: errada.texto } : {})) {
      salvar({ kind: 'submit', answers });
    }
  };

  // Everything `OptionalField` needs to know about skipping one question, ready to be spread. The
  // key must be the one used in `Respostas`, as it selects both the value and the entry in
  // `puladas`.
  const campo = (pergunta: keyof Respostas) => ({
    pulada: puladas.includes(pergunta),
    travado,
    aoPular: () => {
      // Empties the answer too; otherwise text typed before skipping would still go out with the
      // request.
      mudar({ [pergunta]: SEM_RESPOSTAS[pergunta] });
      setPuladas((antes) => [...antes, pergunta]);
    },
    // Only lifts the skip. The field comes back empty, since skipping has already cleared it.
    aoResponder: () => setPuladas((antes) => antes.filter((outra) => outra !== pergunta)),
  });

  // `lugar` and `erro` are passed just for birth date and sex, the two that can be required. The
  // error and the confirmation error have separate places, so a failed confirmation can show
  // beside the notice that the answers were registered.
  return (
    <AuthScreenContainer boasVindas={{}}>
      <AuthCard style={{ gap: 18 }}>
        <View>
          <Text role="heading" style={estilos.cardTitle}>
            Conte à igreja sobre você
          </Text>
          <Text style={estilos.cardSubtitle}>
            Respostas para a equipe da igreja. Você pode pular qualquer pergunta, ou o cadastro
            inteiro — só quem é membro precisa informar a data de nascimento e o sexo.
          </Text>
        </View>

        <View style={estilos.field}>
          <AuthLabel>{ONBOARDING_PERGUNTA_MEMBRO}</AuthLabel>
          <AuthChoiceGroup
            accessibilityLabel={ONBOARDING_PERGUNTA_MEMBRO}
            options={SIM_OU_NAO}
            value={membro}
            onSelect={responder}
            disabled={travado}
          />
          {membro === 'pulada' && <Text style={estilos.helperText}>Pergunta pulada.</Text>}
          <AuthTextAction
            label="Pular pergunta de membro"
            align="left"
            disabled={travado}
            onPress={() => setMembro('pulada')}
          />
        </View>

        {membro && (
          <>
            <OptionalField rotulo="Nome completo" {...campo('nome')}>
              <AuthInput
                aria-label="Nome completo"
                autoComplete="name"
                autoCapitalize="words"
                maxLength={200}
                editable={!travado}
                {...deTexto('nome')}
              />
            </OptionalField>
            <OptionalField
              rotulo="Data de nascimento"
              obrigatorio={ehMembro}
              lugar={lugar('nascimento')}
              erro={erros.nascimento}
              {...campo('nascimento')}
            >
              <NativeBirthDateField
                value={valores.nascimento}
                maxIso={hoje}
                comErro={Boolean(erros.nascimento)}
                disabled={travado}
                onChange={(nascimento) => mudar({ nascimento })}
              />
            </OptionalField>
            <OptionalField
              rotulo="Sexo"
              obrigatorio={ehMembro}
              lugar={lugar('sexo')}
              erro={erros.sexo}
              {...campo('sexo')}
            >
              <AuthSexChoice
                value={valores.sexo}
                onSelect={(sexo) => mudar({ sexo })}
                disabled={travado}
              />
            </OptionalField>
            {!ehMembro && (
              <OptionalField rotulo="Telefone" {...campo('telefone')}>
                <AuthInput
                  aria-label="Telefone"
                  autoComplete="tel"
                  keyboardType="phone-pad"
                  placeholder="(11) 98888-7777"
                  maxLength={40}
                  editable={!travado}
                  {...deTexto('telefone')}
                />
              </OptionalField>
            )}
          </>
        )}

        <AuthFeedback error={registrado ? undefined : aviso?.texto} />
        <AuthFeedback error={confirmationError} />
        <AuthFeedback notice={registrado ? aviso.texto : undefined} />
        {registrado ? (
          <BotaoLargo onPress={confirm}>Verificar novamente</BotaoLargo>
        ) : (
          <>
            <BotaoLargo disabled={!membro} ocupado={salvando} onPress={enviar}>
              {salvando ? 'Enviando…' : 'Enviar respostas'}
            </BotaoLargo>
            <BotaoLargo secundaria disabled={salvando} onPress={() => salvar({ kind: 'skip' })}>
              Pular cadastro
            </BotaoLargo>
          </>
        )}
        <AuthTextAction label="Voltar ao perfil" disabled={salvando} onPress={voltar} />
      </AuthCard>
    </AuthScreenContainer>
  );
}

const NAO_SALVO = 'Não foi possível salvar suas respostas. Verifique a conexão e tente novamente.';

type OptionalFieldProps = {
  rotulo: string;
  /** Can't be skipped, not even when it was before. */
  obrigatorio?: boolean;
  /** Where it stands, and what is wrong with it, unless the control tells that itself. */
  lugar?: (campo: View | null) => void;
  /**
   * Null, undefined and '' all stand for no error here.
   */
  erro?: string | null;
  pulada: boolean;
  travado: boolean;
  aoPular: () => void;
  aoResponder: () => void;
  children: ReactNode;
};

/**
 * Frame around one question, in two shapes: skipped, with only a link to answer it after all, or
 * open, with its control, error and a link to skip. It keeps no state; both links report to the
 * form, which changes `pulada`.
 */
function OptionalField({
  rotulo,
  obrigatorio = false,
  lugar,
  erro,
  pulada,
  travado,
  aoPular,
  aoResponder,
  children,
}: OptionalFieldProps) {
  const estilos = useAuthStyles();
  // For use inside the link labels: 'Data de nascimento' becomes 'Responder data de nascimento' or
  // 'Pular data de nascimento'.
  const emMinusculas = rotulo.toLowerCase();
  // Being required beats having been skipped, so the control is shown even if `pulada` is still
  // true. In the collapsed shape `children` isn't rendered at all, so the control unmounts and any
  // state of its own is lost.
  if (pulada && !obrigatorio) {
    return (
      <View style={estilos.field}>
        <AuthLabel>{rotulo}</AuthLabel>
        <Text style={estilos.helperText}>Pergunta pulada.</Text>
        <AuthTextAction
          label={`Responder ${emMinusculas}`}
          align="left"
          disabled={travado}
          onPress={aoResponder}
        />
      </View>
    );
  }
  return (
    <View ref={lugar} style={estilos.field}>
      <AuthLabel>
        {rotulo}
        {obrigatorio && <Text style={estilos.cardSubtitle}> · obrigatório para membro</Text>}
      </AuthLabel>
      {children}
      <TextoDeErro texto={erro} />
      {!obrigatorio && (
        <AuthTextAction
          label={`Pular ${emMinusculas}`}
          align="left"
          disabled={travado}
          onPress={aoPular}
        />
      )}
    </View>
  );
}
