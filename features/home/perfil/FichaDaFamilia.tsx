/*
 * Sheet with the form for one child of a family: given `filho` it edits that child, without it it
 * registers a new one. The outer component owns the action state, because the closing rule depends
 * on whether a write is running, and hands it to the inner form, which holds the typed values. A
 * save builds a write from those values, passes it through `escrever`, and reports to `aoSalvar`
 * only when that gives a truthy result.
 */
import { useState } from 'react';
import type { Familia, FilhoDaFamilia } from '@/core/data/familia';
import { novaEdicao } from '@/core/data/mudanca';
import { type Acao, escrever, useAcao } from '@/design/feedback/acao';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { CampoRotulado } from '@/design/form/CampoRotulado';
import { Chave } from '@/design/form/Chave';
import { useCampos } from '@/design/form/campos';
import { Formulario } from '@/design/form/Formulario';
import { NativeBirthDateField } from '@/design/form/NativeBirthDateField';
import { Opcoes } from '@/design/form/Opcoes';
import { Folha } from '@/design/kit/Folha';
import {
  camposDeCuidado,
  errosDaFichaNova,
  fichaFilho,
  mensagemTurma,
  validarFichaNova,
} from '@/features/home/perfil/ficha-do-filho';
import {
  atualizarFamilia,
  type Cadastro,
  cadastroDoFilho,
  edicaoDoFilho,
  novaCrianca,
} from '@/features/home/perfil/gravar-filho';
import type { MemberResources } from '@/session/member-watcher';

/**
 * `as const` keeps 'F' and 'M' as literal types instead of widening them to string.
 */
const SEXOS = [
  { valor: 'F', rotulo: 'Feminino' },
  { valor: 'M', rotulo: 'Masculino' },
] as const;

type FichaDaFamiliaProps = {
  aberta: boolean;
  resources: MemberResources;
  /**
   * Its `hoje` caps the birth date and feeds the validation, so both go by the same day, and its
   * `filhos` go into the registration of a new child.
   */
  familia: Familia;
  /** Missing for a new child. */
  filho: FilhoDaFamilia | undefined;
  aoFechar: () => void;
  /** Told what there is to say. */
  aoSalvar: (texto: string) => void;
};

export function FichaDaFamilia({ aberta, aoFechar, ...ficha }: FichaDaFamiliaProps) {
  const { resources, filho } = ficha;
  const { cache, scope } = resources;
  const acao = useAcao(
    () => atualizarFamilia(cache, scope),
    'Não foi possível salvar a ficha. Tente novamente.',
  );
  return (
    <Folha
      aberta={aberta}
      aoMudar={() => {
        // A request to close is dropped while a write is running, so a failure still has an open
        // sheet to appear in.
        if (!acao.ocupado) aoFechar();
      }}
      titulo={filho ? 'Editar criança' : 'Adicionar criança'}
      subtitulo={filho ? filho.nome : 'A equipe Kids revisará a ficha após o cadastro.'}
    >
      <Campos {...ficha} acao={acao} />
    </Folha>
  );
}

/**
 * Derived from the sheet's props, so a prop added there reaches the form through the `ficha`
 * spread; `aberta` and `aoFechar` stay with the sheet.
 */
type CamposProps = Omit<FichaDaFamiliaProps, 'aberta' | 'aoFechar'> & { acao: Acao };

function Campos({ resources, familia, filho, aoSalvar, acao }: CamposProps) {
  // Taken once, at mount, so the edit keeps the child as it was when the form opened, even if a
  // newer `filho` arrives while someone is typing. It stays undefined for a new child, which is
  // what `salvar` branches on.
  const [edicao] = useState(() => filho && novaEdicao(filho));
  // Made once per mount and not per tap: a second try after a failed one hands over the very same
  // value. Creating it inside `cadastrar` would make each try look like a different child.
  const [nova] = useState(novaCrianca);
  const { valores, deTexto, em, conferir } = useCampos(() => fichaFilho(filho), acao.largar);

  // Validates twice for two places: `validarFichaNova` gives the single text for the notice,
  // `errosDaFichaNova` gives what `conferir` marks on the fields. With a problem it returns before
  // any write is built.
  const cadastrar = async () => {
    const problema = validarFichaNova(valores, familia.hoje);
    if (problema) {
      conferir(errosDaFichaNova(valores, familia.hoje));
      return acao.setAviso({ tipo: 'erro', texto: problema });
    }
    // Filled in from inside the `escrever` callback, the only place where the outcome is known.
    // With 'ja estava', for example, `texto` becomes the sentence saying the child is already in
    // the family, and `aoSalvar` receives it once `escrever` has resolved.
    let texto = '';
    const cadastro = cadastroDoFilho(resources, valores, familia.filhos, nova);
    const feito = await escrever(acao, cadastro, (como) => {
      texto = CADASTRADA[como];
      return '';
    });
    if (feito) aoSalvar(texto);
  };
  const salvar = async () => {
    // Without an edit there is no earlier state to compare with, so the same button registers the
    // child instead.
    if (!edicao) return cadastrar();
    const escrita = edicaoDoFilho(resources, edicao, valores);
    if (await escrever(acao, escrita, () => '')) aoSalvar('Dados atualizados.');
  };

  // The ref belongs on the labelled wrapper, while value, error and change handler go to the date
  // control inside it, so the two are split here.
  const { ref: lugarDoNascimento, ...nascimento } = em('data_nascimento');
  return (
    <Formulario acao={acao} rotulo={filho ? 'Salvar' : 'Cadastrar criança'} aoSalvar={salvar}>
      {filho ? (
        <CampoDeTexto rotulo="Apelido" autoComplete="off" maxLength={160} {...deTexto('apelido')} />
      ) : (
        <>
          <CampoDeTexto
            rotulo="Nome completo"
            autoComplete="off"
            autoCapitalize="words"
            maxLength={160}
            {...deTexto('nome')}
          />
          <CampoRotulado
            ref={lugarDoNascimento}
            ditoPeloCampo
            rotulo="Data de nascimento"
            ajuda={mensagemTurma(familia, nascimento.valor)}
            erro={nascimento.erro}
          >
            <NativeBirthDateField
              value={nascimento.valor}
              maxIso={familia.hoje}
              comErro={Boolean(nascimento.erro)}
              onChange={nascimento.aoMudar}
            />
          </CampoRotulado>
          <Opcoes rotulo="Sexo" opcoes={SEXOS} {...em('sexo')} />
        </>
      )}
      {camposDeCuidado.map(({ campo, rotulo, limite }) => (
        <CampoDeTexto
          key={campo}
          rotulo={rotulo}
          autoComplete="off"
          multiline
          maxLength={limite}
          {...deTexto(campo)}
        />
      ))}
      <Chave rotulo="Autorizo o uso de fotos e vídeos pela igreja" {...em('autoriza_imagem')} />
      {!filho && <Chave rotulo="Autorizo a retirada por terceiros" {...em('autoriza_terceiros')} />}
      {!filho && valores.autoriza_terceiros && (
        <CampoDeTexto
          rotulo="Pessoas autorizadas"
          autoComplete="off"
          maxLength={500}
          {...deTexto('pessoas_autorizadas')}
        />
      )}
    </Formulario>
  );
}

/**
 * The `Record` over `Cadastro` makes the type checker demand a text for each outcome. It can stand
 * below the components because it is read only when a registration finishes, long after the module
 * has loaded.
 */
const CADASTRADA: Readonly<Record<Cadastro, string>> = {
  feito: 'Criança cadastrada.',
  'como antes':
    'A criança já estava cadastrada, como no primeiro envio. Peça à equipe Kids para corrigir a ficha.',
  'ja estava': 'Esta criança já está na família. Confira a ficha dela.',
};
