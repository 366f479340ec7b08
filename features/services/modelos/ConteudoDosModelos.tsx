/*
 * Shows a ministry's templates and the sheet in which one is created, changed or deleted. The list
 * comes in from the parent, and opening the sheet takes a snapshot of it in `folha.com`, from
 * which the form and the saves then work. Writes come from `acoesDosModelos` and run through one
 * shared `acao`, which holds the busy state and the notice for both the page and the form. A write
 * that succeeds closes the sheet and leaves its notice to the page; one that fails leaves the
 * sheet open.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { type EnviosDoFormulario, novosEnvios } from '@/core/data/criar-conferindo';
import type { ModeloDeRoteiro } from '@/core/data/services';
import type { Tentativas } from '@/core/domain/tentativas';
import { escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Cartao } from '@/design/kit/Cartao';
import { Folha } from '@/design/kit/Folha';
import { LinhaDeEditor } from '@/design/kit/LinhaDeEditor';
import { Vazio } from '@/design/kit/Vazio';
import type { Gestao } from '@/features/management/gestao';
import { BotaoDaLinha } from '@/features/services/editores/BotaoDaLinha';
import { useRelerModelos } from '@/features/services/leituras';
import { FormularioDoModelo } from '@/features/services/modelos/FormularioDoModelo';
import {
  acoesDosModelos,
  type RascunhoDoModelo,
} from '@/features/services/modelos/modelos-de-roteiro';
import { tamanhoDoRoteiro } from '@/features/services/roteiro';
import { useTextosDaLinha } from '@/features/services/textos-da-linha';

const ERRO = 'Não foi possível salvar o modelo. Verifique a conexão e tente de novo.';

/**
 * An empty list and a missing one are different here: `[]` invites the leader to start, while
 * undefined shows `children`.
 */
type ConteudoDosModelosProps = {
  gestao: Gestao;
  /** Missing until they have been read. */
  modelos?: readonly ModeloDeRoteiro[];
  /** Stands in their place until then. */
  children: ReactNode;
};

/** What the sheet was opened with. Names and moments that come in later don't disturb the form. */
type Aberto = {
  /** Missing for a new template. */
  modelo?: ModeloDeRoteiro;
  /**
   * As it stood at the opening, or empty if it hadn't been read. The names in use are taken from
   * here, so a template that this very form has sent in the meantime doesn't count as a name
   * already taken.
   */
  modelos: readonly ModeloDeRoteiro[];
  /**
   * Made anew at each opening and handed to every try at creating from that opening.
   */
  envios: EnviosDoFormulario<ModeloDeRoteiro>;
  /**
   * Starts empty at each opening, and the same array goes along with every save from it. A new
   * array for each save would lose what the earlier tries had sent, which `procurarMudado` and the
   * undo depend on.
   */
  enviadas: Tentativas<RascunhoDoModelo>;
};

export function ConteudoDosModelos({ gestao, modelos, children }: ConteudoDosModelosProps) {
  const { resources, ministerio } = gestao;
  const acao = useAcao(useRelerModelos(ministerio.id), ERRO);
  const { ocupado, aviso, setAviso, executar, desfazer } = acao;
  const { criar, clonar, criado, mudar, procurarMudado, apagar, procurarApagado } = acoesDosModelos(
    resources,
    ministerio.id,
  );
  const folha = useAbertura<Aberto>();
  const estilos = useEstilosDaGestao();

  // Taken from the snapshot, not from the list. Undefined stands for a new template, and the
  // title, the delete button and `salvar` all go by that.
  const emMudanca = folha.com?.modelo;
  // Someone else may delete the template that stands open here.
  const aberta =
    folha.aberta && (!emMudanca || modelos?.some(({ id }) => id === emMudanca.id) === true);

  // Without an argument it opens for a new template. The button calls it through a function of its
  // own, as the press event would otherwise arrive as `modelo`.
  const abrir = (modelo?: ModeloDeRoteiro) => {
    setAviso(null);
    // The button for a new template works before the list has been read, hence the empty list in
    // its place.
    folha.abrir({ modelo, modelos: modelos ?? [], envios: novosEnvios(modelos), enviadas: [] });
  };
  // After a failure the sheet stays, with what was typed, for another try.
  const fecharSe = (feito: boolean) => {
    if (feito) folha.fechar();
  };
  // Tells whether the template was saved. Both functions of a change must get the same `rascunho`
  // object, because `procurarMudado` compares it by identity with the last one sent.
  const salvar = (rascunho: RascunhoDoModelo): Promise<boolean> => {
    const { modelos: conhecidos, envios, enviadas } = folha.com ?? {};
    return emMudanca
      ? executar(
          () => mudar(emMudanca, rascunho, enviadas),
          () => procurarMudado(emMudanca, rascunho, enviadas),
        )
      : escrever(acao, criar(rascunho, conhecidos, envios), criado);
  };

  // While the sheet is open the page leaves out its notice box, as the form is given the same
  // `acao`. Cloning hands over the id alone, so the copy is made of the template as the church has
  // it, not of the row on this phone.
  return (
    <>
      <Text style={estilos.textoSecundario}>
        Os momentos que se repetem em todo culto. No roteiro de uma escala, “Aplicar modelo” traz
        tudo de uma vez — e dá para ajustar depois.
      </Text>
      <BotaoLargo testID="novo-modelo" disabled={ocupado} onPress={() => abrir()}>
        Novo modelo
      </BotaoLargo>
      {aberta ? null : <CaixaDeAviso acao={{ aviso, ocupado, desfazer }} />}
      {!modelos ? (
        children
      ) : modelos.length === 0 ? (
        <Vazio titulo="Nenhum modelo ainda">
          Comece pelo culto de domingo: oração de abertura, músicas, palavra e avisos.
        </Vazio>
      ) : (
        <Cartao>
          {modelos.map((modelo, indice) => (
            <LinhaDeEditor
              key={modelo.id}
              primeira={indice === 0}
              fim={
                <BotaoPequeno
                  label="Clonar"
                  rotuloAcessivel={`Clonar ${modelo.nome}`}
                  disabled={ocupado}
                  onPress={() => escrever(acao, clonar(modelo.id), criado)}
                  style={{ marginHorizontal: 10 }}
                />
              }
            >
              <Modelo modelo={modelo} aoAbrir={() => abrir(modelo)} />
            </LinhaDeEditor>
          ))}
        </Cartao>
      )}
      <Folha
        aberta={aberta}
        aoMudar={() => {
          folha.fechar();
          // Closed by hand, the sheet takes its notice with it. `fecharSe` doesn't clear it, so
          // the notice of a finished save, with its undo, shows on the page.
          setAviso(null);
        }}
        titulo={emMudanca ? `Editar ${emMudanca.nome}` : 'Novo modelo'}
        subtitulo="Título, responsável e duração de cada momento. A ordem é a do culto."
        testID="folha-do-modelo"
      >
        <FormularioDoModelo
          key={folha.numero}
          modelo={emMudanca}
          nomesUsados={(folha.com?.modelos ?? [])
            .filter(({ id }) => id !== emMudanca?.id)
            .map(({ nome }) => nome)}
          acao={acao}
          aoSalvar={async (nome, itens) => fecharSe(await salvar({ nome, itens }))}
          aoApagar={
            emMudanca &&
            (async () =>
              fecharSe(
                await executar(
                  () => apagar(emMudanca),
                  () => procurarApagado(emMudanca),
                ),
              ))
          }
        />
      </Folha>
    </>
  );
}

/**
 * One row of the list. Its label for screen readers has the name and the size but not the moments
 * shown beneath them.
 */
function Modelo({ modelo, aoAbrir }: { modelo: ModeloDeRoteiro; aoAbrir: () => void }) {
  const { id, nome, itens } = modelo;
  const textos = useTextosDaLinha();
  const tamanho = tamanhoDoRoteiro(itens);
  // Three titles at most: five moments give "A, B, C…", exactly three give no ellipsis, and
  // without moments the line is left out.
  const primeiros = itens.slice(0, 3).map(({ titulo }) => titulo);
  return (
    <BotaoDaLinha testID={`modelo-${id}`} rotulo={`${nome}, ${tamanho}. Editar`} onPress={aoAbrir}>
      <View style={[textos.coluna, { paddingVertical: 4 }]}>
        <Text style={textos.titulo}>{nome}</Text>
        <Text style={textos.detalhe}>{tamanho}</Text>
        {itens.length > 0 ? (
          <Text numberOfLines={1} style={textos.detalhe}>
            {`${primeiros.join(', ')}${itens.length > 3 ? '…' : ''}`}
          </Text>
        ) : null}
      </View>
    </BotaoDaLinha>
  );
}
