import { useRef, useState } from 'react';
import { type TextInput, View } from 'react-native';
import { hojeCivilUtc } from '@/core/domain/signup';
import { useAcaoConferida } from '@/design/feedback/acao-conferida';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { CampoRotulado } from '@/design/form/CampoRotulado';
import { NativeBirthDateField } from '@/design/form/NativeBirthDateField';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Folha } from '@/design/kit/Folha';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import {
  comEdicoes,
  type Edicoes,
  editar,
  ehDisputado,
  textoDaDisputa,
} from '@/features/home/perfil/edicoes';
import {
  type MeuCadastro,
  nomeDePessoa,
  type ValoresDoCadastro,
} from '@/features/home/perfil/meu-cadastro';
import {
  type ErrosDoCadastro,
  EXEMPLO_DE_EMAIL,
  mascararCelular,
  nascimentoPorExtenso,
  validarMeuCadastro,
} from '@/features/home/perfil/regras-do-cadastro';

type FolhaMeusDadosProps = {
  aberta: boolean;
  aoMudar: (aberta: boolean) => void;
  cadastro: MeuCadastro;
  /** False: the office changed one of the typed fields meanwhile, and `cadastro` now says so. */
  salvar: (visto: MeuCadastro, edicoes: Edicoes<ValoresDoCadastro>) => Promise<boolean>;
  /** Whether edits that failed to be saved have arrived all the same. */
  procurar: (edicoes: Edicoes<ValoresDoCadastro>) => Promise<boolean>;
  aoSalvar: () => void;
};

export function FolhaMeusDados({
  aberta,
  aoMudar,
  cadastro,
  salvar,
  procurar,
  aoSalvar,
}: FolhaMeusDadosProps) {
  const [edicoes, setEdicoes] = useState<Edicoes<ValoresDoCadastro>>({});
  const [erros, setErros] = useState<ErrosDoCadastro>({});
  const {
    ocupado: salvando,
    aviso,
    setAviso,
    executar,
    largar,
  } = useAcaoConferida(null, 'Não foi possível salvar agora. Tente de novo.');
  const digitado = useRef(edicoes);
  const entradas = useRef<Partial<Record<keyof ValoresDoCadastro, TextInput | null>>>({});
  const hoje = hojeCivilUtc(new Date());
  const { precisaDeNome, emailDeLogin } = cadastro;
  const registro: ValoresDoCadastro = { ...cadastro, nome: nomeDePessoa(cadastro.nome) };
  const valores = comEdicoes(registro, edicoes);

  const mudar = (campo: keyof ValoresDoCadastro) => (valor: string) => {
    largar();
    digitado.current = editar(registro, digitado.current, campo, valor);
    setEdicoes(digitado.current);
  };

  const erroDe = (campo: keyof ValoresDoCadastro): string | undefined => {
    if (erros[campo]) return erros[campo];
    if (!ehDisputado(registro, edicoes, campo)) return undefined;
    const agora = registro[campo];
    return textoDaDisputa(campo === 'dataNascimento' ? nascimentoPorExtenso(agora) : agora);
  };

  const enviar = () => {
    const problemas = validarMeuCadastro(valores, {
      precisaDeNome,
      hoje,
      telefoneGuardado: cadastro.telefone,
    });
    setErros(problemas);
    setAviso(null);
    if (Object.keys(problemas).length > 0) {
      // It may be out of view, above the keyboard: without this the button would seem dead.
      const primeira = DE_CIMA_PARA_BAIXO.find((campo) => problemas[campo]);
      if (primeira) entradas.current[primeira]?.focus();
      return;
    }
    const terminar = () => {
      // What was typed since the tap hasn't gone out: the sheet stays, for another one.
      if (digitado.current === edicoes) aoSalvar();
      return '';
    };
    executar(
      async () => ((await salvar(cadastro, edicoes)) ? terminar() : MUDOU),
      async () => (await procurar(edicoes)) && terminar(),
    );
  };

  return (
    <Folha
      aberta={aberta}
      aoMudar={(abrir) => {
        // A save that fails behind a closed sheet would pass for done.
        if (!salvando) aoMudar(abrir);
      }}
      titulo="Meus dados"
      subtitulo="A secretaria da igreja vê o que você salvar aqui."
    >
      <View style={{ gap: 16 }}>
        {precisaDeNome && (
          <CampoDeTexto
            ref={(entrada) => {
              entradas.current.nome = entrada;
            }}
            rotulo="Nome completo"
            placeholder="Como a igreja conhece você"
            autoCapitalize="words"
            autoComplete="name"
            maxLength={120}
            value={valores.nome}
            onChangeText={mudar('nome')}
            erro={erroDe('nome')}
          />
        )}
        {/* Without a limit: a number pasted with the country code must reach the mask whole. */}
        <CampoDeTexto
          ref={(entrada) => {
            entradas.current.telefone = entrada;
          }}
          rotulo="Celular"
          placeholder="(11) 98765-4321"
          keyboardType="phone-pad"
          autoComplete="tel"
          value={valores.telefone}
          onChangeText={(texto) => mudar('telefone')(mascararCelular(texto))}
          erro={erroDe('telefone')}
        />
        <CampoDeTexto
          ref={(entrada) => {
            entradas.current.email = entrada;
          }}
          rotulo="E-mail de contato"
          ajuda={
            emailDeLogin ? `Para entrar no app você continua usando ${emailDeLogin}.` : undefined
          }
          placeholder={EXEMPLO_DE_EMAIL}
          keyboardType="email-address"
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete="email"
          maxLength={200}
          value={valores.email}
          onChangeText={mudar('email')}
          erro={erroDe('email')}
        />
        <CampoRotulado ditoPeloCampo rotulo="Data de nascimento" erro={erroDe('dataNascimento')}>
          <NativeBirthDateField
            value={valores.dataNascimento}
            maxIso={hoje}
            comErro={Boolean(erroDe('dataNascimento'))}
            onChange={mudar('dataNascimento')}
          />
        </CampoRotulado>
        <CampoDeTexto
          ref={(entrada) => {
            entradas.current.endereco = entrada;
          }}
          rotulo="Endereço"
          placeholder="Rua, número, bairro, cidade"
          autoComplete="street-address"
          multiline
          numberOfLines={3}
          maxLength={300}
          value={valores.endereco}
          onChangeText={mudar('endereco')}
          erro={erroDe('endereco')}
        />
        <TextoDeErro texto={aviso?.texto} />
        <BotaoLargo ocupado={salvando} onPress={enviar}>
          {salvando ? 'Salvando…' : 'Salvar'}
        </BotaoLargo>
      </View>
    </Folha>
  );
}

const DE_CIMA_PARA_BAIXO = ['nome', 'telefone', 'email', 'endereco'] as const;

const MUDOU =
  'A secretaria mudou seus dados enquanto você escrevia. Confira e salve de novo para ficar com o que escreveu.';
