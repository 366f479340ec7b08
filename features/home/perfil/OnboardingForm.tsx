import { type ReactNode, useState } from 'react';
import { Text, View } from 'react-native';
import {
  hojeCivilUtc,
  mensagemDeValidacao,
  montarPedidoOnboarding,
  ONBOARDING_PERGUNTA_MEMBRO,
  type OnboardingRecord,
  type Sexo,
} from '@/core/domain/signup';
import { useAcao } from '@/design/feedback/acao';
import { NativeBirthDateField } from '@/design/form/NativeBirthDateField';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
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

type Pergunta = 'nome' | 'nascimento' | 'sexo' | 'telefone';

const SIM_OU_NAO = [
  { label: 'Sim', value: 'sim' },
  { label: 'Não', value: 'nao' },
] as const;

type OnboardingFormProps = Omit<OnboardingHandle, 'key'> & { onClose: () => void };

/** The optional first questions. Each can be skipped, and so can all of them. */
export function OnboardingForm({ save, confirm, confirmationError, onClose }: OnboardingFormProps) {
  const estilos = useAuthStyles();
  const [membro, setMembro] = useState<'sim' | 'nao' | 'pulada'>();
  const [nome, setNome] = useState('');
  const [nascimento, setNascimento] = useState('');
  const [sexo, setSexo] = useState<Sexo>();
  const [telefone, setTelefone] = useState('');
  const [puladas, setPuladas] = useState<readonly Pergunta[]>([]);
  const { ocupado: salvando, aviso, setAviso, executar } = useAcao(null, NAO_SALVO);
  const registrado = aviso?.tipo === 'ok';

  const hoje = hojeCivilUtc(new Date());
  const ehMembro = membro === 'sim';
  const travado = salvando || registrado;
  const voltar = () => {
    if (!salvando) onClose();
  };
  useBackButton(voltar);

  const responder = (resposta: 'sim' | 'nao') => {
    setMembro(resposta);
    if (resposta === 'sim') {
      setPuladas((antes) => antes.filter((p) => p !== 'nascimento' && p !== 'sexo'));
    }
  };

  const salvar = (registro: OnboardingRecord) =>
    executar(async () => {
      await save(registro);
      return 'Respostas registradas. Confirmando seu acesso…';
    });

  const enviar = () => {
    if (!membro) return;
    const answers = montarPedidoOnboarding({
      membro: membro === 'pulada' ? null : ehMembro,
      nomeCompleto: nome,
      dataNascimento: nascimento,
      sexo,
      telefone,
    });
    const problema = mensagemDeValidacao(answers, hoje);
    if (problema) setAviso({ tipo: 'erro', texto: problema });
    else salvar({ kind: 'submit', answers });
  };

  const campo = (pergunta: Pergunta, limpar: () => void) => ({
    pulada: puladas.includes(pergunta),
    travado,
    aoPular: () => {
      limpar();
      setPuladas((antes) => [...antes, pergunta]);
    },
    aoResponder: () => setPuladas((antes) => antes.filter((outra) => outra !== pergunta)),
  });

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
            <OptionalField rotulo="Nome completo" {...campo('nome', () => setNome(''))}>
              <AuthInput
                aria-label="Nome completo"
                autoComplete="name"
                autoCapitalize="words"
                maxLength={200}
                editable={!travado}
                value={nome}
                onChangeText={setNome}
              />
            </OptionalField>
            <OptionalField
              rotulo="Data de nascimento"
              obrigatorio={ehMembro}
              {...campo('nascimento', () => setNascimento(''))}
            >
              <NativeBirthDateField
                value={nascimento}
                maxIso={hoje}
                disabled={travado}
                onChange={setNascimento}
              />
            </OptionalField>
            <OptionalField
              rotulo="Sexo"
              obrigatorio={ehMembro}
              {...campo('sexo', () => setSexo(undefined))}
            >
              <AuthSexChoice value={sexo} onSelect={setSexo} disabled={travado} />
            </OptionalField>
            {!ehMembro && (
              <OptionalField rotulo="Telefone" {...campo('telefone', () => setTelefone(''))}>
                <AuthInput
                  aria-label="Telefone"
                  autoComplete="tel"
                  keyboardType="phone-pad"
                  placeholder="(11) 98888-7777"
                  maxLength={40}
                  editable={!travado}
                  value={telefone}
                  onChangeText={setTelefone}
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
  pulada: boolean;
  travado: boolean;
  aoPular: () => void;
  aoResponder: () => void;
  children: ReactNode;
};

function OptionalField({
  rotulo,
  obrigatorio = false,
  pulada,
  travado,
  aoPular,
  aoResponder,
  children,
}: OptionalFieldProps) {
  const estilos = useAuthStyles();
  const emMinusculas = rotulo.toLowerCase();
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
    <View style={estilos.field}>
      <AuthLabel>
        {rotulo}
        {obrigatorio && <Text style={estilos.cardSubtitle}> · obrigatório para membro</Text>}
      </AuthLabel>
      {children}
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
