import { useRef, useState } from 'react';
import { View } from 'react-native';
import { dataPorExtenso } from '@/core/domain/datas';
import { hojeCivilUtc } from '@/core/domain/signup';
import { type Acao, useAcao } from '@/design/feedback/acao';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { CampoRotulado } from '@/design/form/CampoRotulado';
import { useErros } from '@/design/form/campos';
import { NativeBirthDateField } from '@/design/form/NativeBirthDateField';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Folha } from '@/design/kit/Folha';
import { NoRodape } from '@/design/kit/NoRodape';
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
  EXEMPLO_DE_EMAIL,
  mascararCelular,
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

export function FolhaMeusDados({ aberta, aoMudar, ...dados }: FolhaMeusDadosProps) {
  const acao = useAcao(null, 'Não foi possível salvar agora. Tente de novo.');
  return (
    <Folha
      aberta={aberta}
      aoMudar={(abrir) => {
        // A save that fails behind a closed sheet would pass for done.
        if (!acao.ocupado) aoMudar(abrir);
      }}
      titulo="Meus dados"
      subtitulo="A secretaria da igreja vê o que você salvar aqui."
    >
      <Formulario {...dados} acao={acao} />
    </Folha>
  );
}

type FormularioProps = Omit<FolhaMeusDadosProps, 'aberta' | 'aoMudar'> & { acao: Acao };

function Formulario({ cadastro, salvar, procurar, aoSalvar, acao }: FormularioProps) {
  const [edicoes, setEdicoes] = useState<Edicoes<ValoresDoCadastro>>({});
  const { erros, lugar, conferir, esquecer } = useErros<ValoresDoCadastro>();
  const { ocupado: salvando, aviso, setAviso, executar, largar } = acao;
  const digitado = useRef(edicoes);
  const hoje = hojeCivilUtc(new Date());
  const { precisaDeNome, emailDeLogin } = cadastro;
  const registro: ValoresDoCadastro = { ...cadastro, nome: nomeDePessoa(cadastro.nome) };
  const valores = comEdicoes(registro, edicoes);

  const mudar = (campo: keyof ValoresDoCadastro) => (valor: string) => {
    largar();
    esquecer([campo]);
    digitado.current = editar(registro, digitado.current, campo, valor);
    setEdicoes(digitado.current);
  };

  const erroDe = (campo: keyof ValoresDoCadastro): string | undefined => {
    const errado = erros[campo];
    if (errado) return errado;
    if (!ehDisputado(registro, edicoes, campo)) return undefined;
    const agora = registro[campo];
    return textoDaDisputa(campo === 'dataNascimento' ? dataPorExtenso(agora) : agora);
  };

  const enviar = () => {
    const problemas = validarMeuCadastro(valores, {
      precisaDeNome,
      hoje,
      telefoneGuardado: cadastro.telefone,
    });
    setAviso(null);
    if (!conferir(problemas)) return;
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
    <View style={{ gap: 16 }}>
      {precisaDeNome && (
        <CampoDeTexto
          rotulo="Nome completo"
          placeholder="Como a igreja conhece você"
          autoCapitalize="words"
          autoComplete="name"
          maxLength={120}
          value={valores.nome}
          onChangeText={mudar('nome')}
          ref={lugar('nome')}
          erro={erroDe('nome')}
        />
      )}
      {/* Without a limit: a number pasted with the country code must reach the mask whole. */}
      <CampoDeTexto
        rotulo="Celular"
        placeholder="(11) 98765-4321"
        keyboardType="phone-pad"
        autoComplete="tel"
        value={valores.telefone}
        onChangeText={(texto) => mudar('telefone')(mascararCelular(texto))}
        ref={lugar('telefone')}
        erro={erroDe('telefone')}
      />
      <CampoDeTexto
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
        ref={lugar('email')}
        erro={erroDe('email')}
      />
      <View ref={lugar('dataNascimento')}>
        <CampoRotulado ditoPeloCampo rotulo="Data de nascimento" erro={erroDe('dataNascimento')}>
          <NativeBirthDateField
            value={valores.dataNascimento}
            maxIso={hoje}
            comErro={Boolean(erroDe('dataNascimento'))}
            onChange={mudar('dataNascimento')}
          />
        </CampoRotulado>
      </View>
      <CampoDeTexto
        rotulo="Endereço"
        placeholder="Rua, número, bairro, cidade"
        autoComplete="street-address"
        multiline
        numberOfLines={3}
        maxLength={300}
        value={valores.endereco}
        onChangeText={mudar('endereco')}
        ref={lugar('endereco')}
        erro={erroDe('endereco')}
      />
      <NoRodape>
        <TextoDeErro texto={aviso?.texto} />
        <BotaoLargo ocupado={salvando} onPress={enviar}>
          {salvando ? 'Salvando…' : 'Salvar'}
        </BotaoLargo>
      </NoRodape>
    </View>
  );
}

const MUDOU =
  'A secretaria mudou seus dados enquanto você escrevia. Confira e salve de novo para ficar com o que escreveu.';
