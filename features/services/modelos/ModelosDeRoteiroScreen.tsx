/*
 * Lets a ministry's leaders see, create, clone, change and delete its templates. The screen makes
 * the reading and passes it, with the `gestao` that the frame provides, to the inner component.
 * There `modelosDe` prepares each write without running it, and `lista.salvar` or `escrever` takes
 * it together with the function that words its notice. `useListaEditavel` holds the sheet and what
 * it was opened with; the only state kept here is the notice that was left behind in a closed
 * sheet.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { ModeloDeRoteiro } from '@/core/data/services';
import { escrever } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida } from '@/design/feedback/Lida';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Cartao } from '@/design/kit/Cartao';
import { Folha } from '@/design/kit/Folha';
import { LinhaDeEditor } from '@/design/kit/LinhaDeEditor';
import type { Gestao } from '@/features/management/gestao';
import { useLeituraDaGestao } from '@/features/management/leitura';
import { useListaEditavel } from '@/features/management/lista-editavel';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { BotaoDaLinha } from '@/features/services/editores/BotaoDaLinha';
import { modelosOptions, useRelerModelos } from '@/features/services/leituras';
import { FormularioDoModelo } from '@/features/services/modelos/FormularioDoModelo';
import { modelosDe, type RascunhoDoModelo } from '@/features/services/modelos/gravar-modelo';
import { tamanhoDoRoteiro } from '@/features/services/roteiro';
import { useTextosDaLinha } from '@/features/services/textos-da-linha';
import type { Leitura } from '@/session/leitura';

/** The orders of service that a ministry's leaders keep ready. */
export function ModelosDeRoteiroScreen({ ministerioId }: { ministerioId: string }) {
  // Read out here and not in `Modelos`, because the frame needs its `refetch` too. It may be
  // undefined, which the list below has to bear.
  const leitura = useLeituraDaGestao(ministerioId, modelosOptions);
  return (
    <TelaDaGestao
      ministerioId={ministerioId}
      titulo="Modelos de roteiro"
      aoAtualizar={leitura?.refetch}
    >
      {(gestao) => <Modelos gestao={gestao} leitura={leitura} />}
    </TelaDaGestao>
  );
}

type ModelosProps = { gestao: Gestao; leitura: Leitura<ModeloDeRoteiro[]> | undefined };

/**
 * A component of its own because its hooks need the ministry and the resources, which only the
 * frame's render function receives.
 */
function Modelos({ gestao: { resources, ministerio }, leitura }: ModelosProps) {
  const { acao, folha, ...lista } = useListaEditavel({
    ministerioId: ministerio.id,
    lista: leitura,
    reserva: 'Não foi possível salvar o modelo. Verifique a conexão e tente de novo.',
    reler: useRelerModelos(ministerio.id),
  });
  /** What stood in the sheet when it was closed, and went with it. */
  const [deixado, setDeixado] = useState(acao.aviso);
  // Compares by identity: the notice that was up when the sheet closed stays off the page, and one
  // that is not that same notice shows.
  const naPagina = lista.avisoNaPagina === deixado ? null : lista.avisoNaPagina;
  // Built again at each render, and it remembers nothing between tries. What has to last from one
  // try to the next is in `edicao` and `envios`, which come from the open sheet.
  const { criar, clonar, mudar, apagar } = modelosDe(resources, ministerio.id);
  // Serves for new templates and for copies. The name comes from the finished write, since that of
  // a copy is made up only while it is being saved.
  const criado = ({ agora }: { agora: ModeloDeRoteiro }) => `${agora.nome} criado.`;
  const estilos = useEstilosDaGestao();
  // Empty until the list has been read; `registro` is undefined for as long.
  const modelos = leitura?.data ?? [];
  // Nothing is there before the sheet has first been opened, so all three may be undefined.
  const { registro: aberto, edicao, envios } = folha.com ?? {};
  // Someone else may delete the template that stands open here: what is typed makes a new one then.
  const registro = modelos.some(({ id }) => id === aberto?.id) ? aberto : undefined;

  // A change needs both the record and its edit; otherwise the draft is created as a new template.
  // Spreading the draft over `edicao.antes` keeps the id and replaces the rest: id "a" named
  // "Domingo" with a draft named "Manhã" gives id "a" named "Manhã".
  const salvar = (rascunho: RascunhoDoModelo, temMais: () => boolean) =>
    registro && edicao
      ? lista.salvar(
          mudar(edicao, { ...edicao.antes, ...rascunho }),
          ({ agora }) => `${agora.nome} salvo.`,
          temMais,
        )
      : lista.salvar(criar(rascunho, envios), criado, temMais);

  // For the form, a name counts as used only if its template is in `envios.vistos` and isn't the
  // one being edited. Say "a" and "b" are in there and the form's own first try has since added
  // "c": the name of "c" is then not refused when the same draft is saved again.
  return (
    <>
      <Text style={estilos.textoSecundario}>
        Os momentos que se repetem em todo culto. No roteiro de uma escala, “Aplicar modelo” traz
        tudo de uma vez — e dá para ajustar depois.
      </Text>
      <BotaoLargo testID="novo-modelo" disabled={acao.ocupado} onPress={() => lista.abrir()}>
        Novo modelo
      </BotaoLargo>
      <CaixaDeAviso
        acao={acao}
        aviso={naPagina}
        // Also of a copy made far down in the list.
        deFolha={lista.avisoDaFolha || naPagina?.volta !== undefined}
      />
      <Lida
        leitura={leitura}
        falha="Não foi possível carregar os modelos. Verifique a conexão."
        vazio={{
          titulo: 'Nenhum modelo ainda',
          texto: 'Comece pelo culto de domingo: oração de abertura, músicas, palavra e avisos.',
        }}
      >
        {(todos) => (
          <Cartao>
            {todos.map((modelo, indice) => (
              <LinhaDeEditor
                key={modelo.id}
                primeira={indice === 0}
                fim={
                  <BotaoPequeno
                    label="Clonar"
                    rotuloAcessivel={`Clonar ${modelo.nome}`}
                    disabled={acao.ocupado}
                    onPress={() => escrever(acao, clonar(modelo), criado)}
                    style={{ marginHorizontal: 10 }}
                  />
                }
              >
                <Modelo modelo={modelo} aoAbrir={() => lista.abrir(modelo)} />
              </LinhaDeEditor>
            ))}
          </Cartao>
        )}
      </Lida>
      <Folha
        {...lista.propriedadesDaFolha}
        aoMudar={() => {
          // Kept as the sheet closes, so that an error shown in it doesn't turn up on the page
          // afterwards.
          setDeixado(acao.aviso);
          lista.fechar();
        }}
        titulo={registro ? `Editar ${registro.nome}` : 'Novo modelo'}
        subtitulo="Título, responsável e duração de cada momento. A ordem é a do culto."
        testID="folha-do-modelo"
      >
        <FormularioDoModelo
          key={folha.numero}
          modelo={registro}
          // One that the form has sent itself may be among them by now.
          nomesUsados={modelos.flatMap(({ id, nome }) =>
            id !== registro?.id && envios?.vistos.has(id) ? nome : [],
          )}
          acao={acao}
          aoSalvar={salvar}
          aoApagar={() =>
            registro && lista.salvar(apagar(registro), () => `${registro.nome} apagado.`)
          }
        />
      </Folha>
    </>
  );
}

/**
 * One row of the list; pressing it opens the template in the sheet, while "Clonar" stands beside
 * it as the row's `fim`.
 */
function Modelo({ modelo, aoAbrir }: { modelo: ModeloDeRoteiro; aoAbrir: () => void }) {
  const { id, nome, itens } = modelo;
  const textos = useTextosDaLinha();
  const tamanho = tamanhoDoRoteiro(itens);
  // The ellipsis depends on the full count, not on these: four moments show three titles and "…",
  // three show no ellipsis.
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
