/*
 * Sheet in which members edit their own record: name when it is needed, phone, e-mail, birth date
 * and address. The inner form takes a snapshot of the record at mount, validates against it and
 * writes the edit through `escrever`. Typing may go on during a save, so a counter of changes
 * decides afterwards whether the sheet may close. The outer component owns the action state and
 * refuses to close while it is busy.
 */
import { useRef, useState } from 'react';
import { novaEdicao } from '@/core/data/mudanca';
import { hojeCivilUtc } from '@/core/domain/signup';
import { type Acao, escrever, useAcao } from '@/design/feedback/acao';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { CampoRotulado } from '@/design/form/CampoRotulado';
import { useCampos } from '@/design/form/campos';
import { Formulario } from '@/design/form/Formulario';
import { NativeBirthDateField } from '@/design/form/NativeBirthDateField';
import { TravadoContext } from '@/design/form/travado';
import { Folha } from '@/design/kit/Folha';
import {
  cadastroParaEditar,
  edicaoDoCadastro,
  type MeuCadastro,
  type ValoresDoCadastro,
} from '@/features/home/perfil/meu-cadastro';
import {
  EXEMPLO_DE_EMAIL,
  mascararCelular,
  validarMeuCadastro,
} from '@/features/home/perfil/regras-do-cadastro';
import type { MemberResources } from '@/session/member-watcher';

type FolhaMeusDadosProps = {
  aberta: boolean;
  aoMudar: (aberta: boolean) => void;
  resources: MemberResources;
  /**
   * Read once, when the form mounts; a newer record arriving later doesn't replace what is being
   * typed.
   */
  cadastro: MeuCadastro;
};

export function FolhaMeusDados({ aberta, aoMudar, ...dados }: FolhaMeusDadosProps) {
  // The null takes the place of the follow-up callback that the child's sheet passes to the same
  // hook.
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
      <Campos {...dados} acao={acao} aoSalvar={() => aoMudar(false)} />
    </Folha>
  );
}

type CamposProps = Pick<FolhaMeusDadosProps, 'resources' | 'cadastro'> & {
  acao: Acao;
  aoSalvar: () => void;
};

function Campos({ resources, cadastro, acao, aoSalvar }: CamposProps) {
  // The lazy initializer runs at mount only. `edicao.antes` is both the starting value of the
  // fields and the state the edit is built from, so the two must come from the same snapshot.
  const [edicao] = useState(() => novaEdicao(cadastroParaEditar(cadastro)));
  // A ref and not state: `salvar` reads it again after an await, and a state value would still be
  // the one its closure captured at the tap.
  const mudancas = useRef(0);
  const { valores, mudar, deTexto, em, conferir } = useCampos<ValoresDoCadastro>(
    edicao.antes,
    () => {
      // Counts each change so `salvar` can tell whether the fields moved on while a write was out.
      mudancas.current += 1;
      acao.largar();
    },
  );
  // Worked out once per render and used for both the picker's limit and the validation, so a date
  // the picker allows isn't refused for being later than today.
  const hoje = hojeCivilUtc(new Date());
  // Taken from the snapshot and not from the `cadastro` prop, so the name field can't come or go
  // while the sheet is in use.
  const { precisaDeNome, emailDeLogin, telefone } = edicao.antes;
  const { ref: lugarDoNascimento, ...nascimento } = em('dataNascimento');

  const salvar = async () => {
    // Clears the notice of the previous try first, or it would still be there next to new field
    // errors.
    acao.setAviso(null);
    const erros = validarMeuCadastro(valores, { precisaDeNome, hoje, telefoneGuardado: telefone });
    // `conferir` shows the errors on their fields and gives a falsy result when there are any;
    // nothing is sent then.
    if (!conferir(erros)) return;
    // Must be read before the await, together with the `valores` that go out. With 3 changes at
    // the tap and one more during the write, the counter is 4, 4 differs from 3, and the sheet
    // stays open.
    const enviadas = mudancas.current;
    const salvo = await escrever(acao, edicaoDoCadastro(resources, edicao, valores), () => '');
    // What was typed since the tap hasn't gone out: the sheet stays, for another one.
    if (salvo && mudancas.current === enviadas) aoSalvar();
  };

  // The nearest provider wins in React, so the false `TravadoContext` overrides any lock set above
  // it and the fields stay editable during a save. On the phone field `onChangeText` must come
  // after the `deTexto` spread: later props replace earlier ones, and in the other order the mask
  // would be bypassed.
  return (
    <Formulario acao={acao} rotulo="Salvar" aoSalvar={salvar}>
      <TravadoContext value={false}>
        {precisaDeNome && (
          <CampoDeTexto
            rotulo="Nome completo"
            placeholder="Como a igreja conhece você"
            autoCapitalize="words"
            autoComplete="name"
            maxLength={120}
            {...deTexto('nome')}
          />
        )}
        {/* Without a limit: a number pasted with the country code must reach the mask whole. */}
        <CampoDeTexto
          rotulo="Celular"
          placeholder="(11) 98765-4321"
          keyboardType="phone-pad"
          autoComplete="tel"
          {...deTexto('telefone')}
          onChangeText={(texto) => mudar({ telefone: mascararCelular(texto) })}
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
          {...deTexto('email')}
        />
        <CampoRotulado
          ref={lugarDoNascimento}
          ditoPeloCampo
          rotulo="Data de nascimento"
          erro={nascimento.erro}
        >
          <NativeBirthDateField
            value={nascimento.valor}
            maxIso={hoje}
            comErro={Boolean(nascimento.erro)}
            onChange={nascimento.aoMudar}
          />
        </CampoRotulado>
        <CampoDeTexto
          rotulo="Endereço"
          placeholder="Rua, número, bairro, cidade"
          autoComplete="street-address"
          multiline
          numberOfLines={3}
          maxLength={300}
          {...deTexto('endereco')}
        />
      </TravadoContext>
    </Formulario>
  );
}
