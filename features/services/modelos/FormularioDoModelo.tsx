/*
 * Edits the name and the moments of one template, new or existing. `useCampos` holds the values
 * and the errors; `salvar` trims and checks them, and only a draft that passes goes to `aoSalvar`.
 * Nothing is written here: the parent does that and shares its `acao`, whose busy state blocks the
 * fields' actions meanwhile. The parents key the form by the number of the sheet, so that each
 * opening starts with values of its own.
 */
import { useContext } from 'react';
import { View } from 'react-native';
import type { ModeloDeRoteiro } from '@/core/data/services';
import { ApagarComPergunta } from '@/design/feedback/ApagarComPergunta';
import type { Acao } from '@/design/feedback/acao';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useCampos } from '@/design/form/campos';
import { Formulario } from '@/design/form/Formulario';
import { PassosDaFolhaContext } from '@/design/kit/passos-da-folha';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { EditorDeMomentos } from '@/features/services/editores/EditorDeMomentos';
import {
  LIMITE_DO_NOME,
  nomeEmUso,
  type RascunhoDoModelo,
} from '@/features/services/modelos/gravar-modelo';

type FormularioDoModeloProps = {
  /** Missing for a new one. */
  modelo?: ModeloDeRoteiro;
  /** Names of the ministry's other templates. */
  nomesUsados: readonly string[];
  acao: Acao;
  /** `temMais`: whether a moment is being typed since, which the save hasn't taken along. */
  aoSalvar: (rascunho: RascunhoDoModelo, temMais: () => boolean) => unknown;
  /**
   * Asked for only through `ApagarComPergunta`, which stands there only when there is a `modelo`.
   */
  aoApagar: () => void;
};

export function FormularioDoModelo({
  modelo,
  nomesUsados,
  acao,
  aoSalvar,
  aoApagar,
}: FormularioDoModeloProps) {
  const passos = useContext(PassosDaFolhaContext);
  // A new template starts without a name and without moments, and `salvar` lets neither through.
  const { valores, erros, mudar, deTexto, lugar, conferir } = useCampos(
    { nome: modelo?.nome ?? '', itens: modelo?.itens ?? [] },
    acao.largar,
  );

  const salvar = () => {
    // Works on a copy, so the field keeps what was typed: "  Culto " is sent as "Culto". A name of
    // nothing but spaces becomes empty and gets the first message below.
    const rascunho = { ...valores, nome: valores.nome.trim() };
    // Undefined means that a field is in order. The missing name is tested before the repeated
    // one, and both fields are checked in one go, so both errors can show together.
    const certo = conferir({
      nome: !rascunho.nome
        ? 'Dê um nome ao modelo.'
        : nomeEmUso(rascunho.nome, nomesUsados)
          ? 'Já existe um modelo com esse nome.'
          : undefined,
      itens: rascunho.itens.length === 0 ? 'Ponha pelo menos um momento.' : undefined,
    });
    // `temMais` is a function so that it answers for the moment when it is called, not for the
    // start of the save. Outside a sheet there is no context, and it answers false.
    return certo && aoSalvar(rascunho, () => passos?.mudou() ?? false);
  };

  return (
    <Formulario
      acao={acao}
      // It may be its deletion.
      disabled={acao.ocupado}
      testID="salvar-modelo"
      rotulo={modelo ? 'Salvar' : 'Criar modelo'}
      aoSalvar={salvar}
    >
      <CampoDeTexto
        rotulo="Nome do modelo"
        testID="nome-do-modelo"
        {...deTexto('nome')}
        placeholder="Culto de domingo, Santa Ceia…"
        maxLength={LIMITE_DO_NOME}
        autoCapitalize="sentences"
      />
      <EditorDeMomentos
        itens={valores.itens}
        aoMudar={(itens) => mudar({ itens })}
        ocupado={acao.ocupado}
        emFolha
        topo={
          erros.itens ? (
            <View ref={lugar('itens')}>
              <TextoDeErro texto={erros.itens} />
            </View>
          ) : null
        }
        rodape={
          modelo ? (
            <ApagarComPergunta
              rotulo="Apagar modelo"
              pergunta={`Apagar o modelo ${modelo.nome}? Os cultos que já usaram continuam com o roteiro deles.`}
              ocupado={acao.ocupado}
              aoApagar={aoApagar}
            />
          ) : null
        }
      />
    </Formulario>
  );
}
