import { useState } from 'react';
import { View } from 'react-native';
import type { Familia, FilhoDaFamilia } from '@/core/data/familia';
import { type Acao, useAcao } from '@/design/feedback/acao';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { CampoRotulado } from '@/design/form/CampoRotulado';
import { Chave } from '@/design/form/Chave';
import { useErros } from '@/design/form/campos';
import { NativeBirthDateField } from '@/design/form/NativeBirthDateField';
import { Opcoes } from '@/design/form/Opcoes';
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
  camposDeCuidado,
  errosDaFichaNova,
  type FichaFilho,
  fichaFilho,
  mensagemTurma,
  validarFichaNova,
} from '@/features/home/perfil/ficha-do-filho';

const SEXOS = [
  { valor: 'F', rotulo: 'Feminino' },
  { valor: 'M', rotulo: 'Masculino' },
] as const;

type FichaDaFamiliaProps = {
  aberta: boolean;
  familia: Familia;
  /** As the church has the record now; absent for a new child. */
  filho: FilhoDaFamilia | undefined;
  aoFechar: () => void;
  aoSalvar: (ficha: FichaFilho, filho: FilhoDaFamilia | undefined) => Promise<void>;
  /** Whether a record whose saving failed has arrived all the same; then the sheet is closed too. */
  procurar: (ficha: FichaFilho, filho: FilhoDaFamilia | undefined) => Promise<boolean>;
};

export function FichaDaFamilia({ aberta, aoFechar, ...ficha }: FichaDaFamiliaProps) {
  const acao = useAcao(null, 'Não foi possível salvar a ficha. Tente novamente.');
  const { filho } = ficha;
  return (
    <Folha
      aberta={aberta}
      aoMudar={() => {
        if (!acao.ocupado) aoFechar();
      }}
      titulo={filho ? 'Editar criança' : 'Adicionar criança'}
      subtitulo={filho ? filho.nome : 'A equipe Kids revisará a ficha após o cadastro.'}
    >
      <Formulario {...ficha} acao={acao} />
    </Folha>
  );
}

type FormularioProps = Omit<FichaDaFamiliaProps, 'aberta' | 'aoFechar'> & { acao: Acao };

function Formulario({ familia, filho, aoSalvar, procurar, acao }: FormularioProps) {
  const [edicoes, setEdicoes] = useState<Edicoes<FichaFilho>>({});
  const { erros, lugar, conferido, conferir, esquecer } = useErros<FichaFilho>();
  const { ocupado: salvando, aviso, setAviso, executar, largar } = acao;
  const registro = fichaFilho(filho);
  const ficha = comEdicoes(registro, edicoes);

  const mudar =
    <C extends keyof FichaFilho>(campo: C) =>
    (valor: FichaFilho[C]) => {
      largar();
      esquecer([campo]);
      setEdicoes((antes) => editar(registro, antes, campo, valor));
    };

  const disputa = (campo: 'apelido' | (typeof camposDeCuidado)[number]['campo']) =>
    ehDisputado(registro, edicoes, campo) ? textoDaDisputa(registro[campo]) : undefined;

  const enviar = () => {
    const problema = filho ? undefined : validarFichaNova(ficha, familia.hoje);
    if (problema) {
      conferir(errosDaFichaNova(ficha, familia.hoje));
      return setAviso({ tipo: 'erro', texto: problema });
    }
    executar(
      async () => {
        await aoSalvar(ficha, filho);
        return '';
      },
      async () => (await procurar(ficha, filho)) && '',
    );
  };

  const turma = mensagemTurma(familia, ficha.data_nascimento);
  const comum = { editable: !salvando, autoComplete: 'off' } as const;
  return (
    <View style={{ gap: 16 }}>
      {filho ? (
        <CampoDeTexto
          rotulo="Apelido"
          {...comum}
          maxLength={160}
          value={ficha.apelido}
          onChangeText={mudar('apelido')}
          erro={disputa('apelido')}
        />
      ) : (
        <>
          <CampoDeTexto
            rotulo="Nome completo"
            {...comum}
            autoCapitalize="words"
            maxLength={160}
            value={ficha.nome}
            onChangeText={mudar('nome')}
            {...conferido('nome')}
          />
          <View ref={lugar('data_nascimento')}>
            <CampoRotulado
              ditoPeloCampo
              rotulo="Data de nascimento"
              ajuda={turma}
              erro={erros.data_nascimento ?? undefined}
            >
              <NativeBirthDateField
                value={ficha.data_nascimento}
                maxIso={familia.hoje}
                comErro={Boolean(erros.data_nascimento)}
                disabled={salvando}
                onChange={mudar('data_nascimento')}
              />
            </CampoRotulado>
          </View>
          <View ref={lugar('sexo')}>
            <Opcoes
              rotulo="Sexo"
              opcoes={SEXOS}
              valor={ficha.sexo}
              erro={erros.sexo ?? undefined}
              aoMudar={(sexo) => {
                if (!salvando) mudar('sexo')(sexo);
              }}
            />
          </View>
        </>
      )}
      {camposDeCuidado.map(({ campo, rotulo, limite }) => (
        <CampoDeTexto
          key={campo}
          rotulo={rotulo}
          {...comum}
          multiline
          maxLength={limite}
          value={ficha[campo]}
          onChangeText={mudar(campo)}
          erro={disputa(campo)}
        />
      ))}
      <Chave
        rotulo="Autorizo o uso de fotos e vídeos pela igreja"
        valor={ficha.autoriza_imagem}
        aoMudar={mudar('autoriza_imagem')}
        desabilitado={salvando}
      />
      {!filho && (
        <Chave
          rotulo="Autorizo a retirada por terceiros"
          valor={ficha.autoriza_terceiros}
          aoMudar={mudar('autoriza_terceiros')}
          desabilitado={salvando}
        />
      )}
      {!filho && ficha.autoriza_terceiros && (
        <CampoDeTexto
          rotulo="Pessoas autorizadas"
          {...comum}
          maxLength={500}
          value={ficha.pessoas_autorizadas}
          onChangeText={mudar('pessoas_autorizadas')}
          {...conferido('pessoas_autorizadas')}
        />
      )}
      <NoRodape>
        <TextoDeErro texto={aviso?.texto} />
        <BotaoLargo ocupado={salvando} onPress={enviar}>
          {salvando ? 'Salvando…' : filho ? 'Salvar' : 'Cadastrar criança'}
        </BotaoLargo>
      </NoRodape>
    </View>
  );
}
