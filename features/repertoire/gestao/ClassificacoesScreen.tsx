/*
 * Shows a ministry's classifications in their order and lets them be created, renamed, deleted and
 * moved. The screen reads the repertoire and hands it to `Lista`, which starts the writes. A move
 * goes straight from a row's arrows to `escrever`, while creating and changing come from the form
 * in the sheet and go through `lista.salvar`. Both ways share the one `acao` of the editable list,
 * so a write in progress disables the page's button, the arrows and the form together.
 */
import { useRef } from 'react';
import { Text, type TextInput } from 'react-native';
import type { Edicao } from '@/core/data/mudanca';
import type { Repertorio } from '@/core/data/repertoire';
import { contagem } from '@/core/domain/contagem';
import { mover as moverItem } from '@/core/domain/mover';
import { semAcento } from '@/core/domain/sem-acento';
import { escrever } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEdicaoDe } from '@/design/feedback/edicao';
import { Lida } from '@/design/feedback/Lida';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { Folha } from '@/design/kit/Folha';
import { Vazio } from '@/design/kit/Vazio';
import { useTextos } from '@/design/textos';
import type { Gestao } from '@/features/management/gestao';
import { useLeituraDaGestao } from '@/features/management/leitura';
import { useListaEditavel } from '@/features/management/lista-editavel';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { usoDasClassificacoes } from '@/features/repertoire/gestao/classificacoes';
import { FormularioDaClassificacao } from '@/features/repertoire/gestao/FormularioDaClassificacao';
import { type TrocaEmCurso, trocaEmTudo } from '@/features/repertoire/gestao/gravar-classificacao';
import { LinhaDaClassificacao } from '@/features/repertoire/gestao/LinhaDaClassificacao';
import { mudancaDaLista } from '@/features/repertoire/gravar-musica';
import {
  ERRO_DO_REPERTORIO,
  repertorioDeAgora,
  useRelerRepertorio,
} from '@/features/repertoire/leituras';

/** The names by which a ministry sorts its songs, in the order in which they are offered. */
export function ClassificacoesScreen({ ministerioId }: { ministerioId: string }) {
  // May be undefined, hence the `?.` below. The same reading feeds `Lida` and the screen's
  // refresh.
  const leitura = useLeituraDaGestao(ministerioId, repertorioDeAgora);
  return (
    <TelaDaGestao
      ministerioId={ministerioId}
      titulo="Classificações"
      aoAtualizar={leitura?.refetch}
    >
      {(gestao) => (
        <Lida leitura={leitura}>
          {(repertorio) => <Lista gestao={gestao} repertorio={repertorio} />}
        </Lida>
      )}
    </TelaDaGestao>
  );
}

type ListaProps = { gestao: Gestao; repertorio: Repertorio };

/**
 * The sheet serves two purposes: opened without a record it creates, opened from a row it edits
 * that name. The songs are needed here only to count how many carry each classification.
 */
function Lista({ gestao, repertorio: { classificacoes, musicas } }: ListaProps) {
  const { resources, ministerio } = gestao;
  // A classification has no id apart from its name, so the name itself stands as the `id` of the
  // record that the sheet opens.
  const lista = useListaEditavel<{ id: string }>({
    ministerioId: ministerio.id,
    // Names, which are written all at once.
    lista: undefined,
    reler: useRelerRepertorio(ministerio.id),
    reserva: ERRO_DO_REPERTORIO,
  });
  const { acao, folha } = lista;
  // Undefined while the sheet holds no record, which is the case for a new classification. The
  // title, the subtitle, the initial focus and the form's mode all follow from it.
  const aberta = folha.com?.registro?.id;
  // Used by the moves alone. The form makes its own edition when it mounts and hands it to
  // `criar`.
  const edicao = useEdicaoDe<readonly string[]>(classificacoes);
  // Tied to the form's text field and given to the sheet only for a new classification, so that
  // editing one doesn't ask for the cursor there.
  const campo = useRef<TextInput>(null);
  const textos = useTextos();
  const uso = usoDasClassificacoes(musicas);
  // The name must pass through `semAcento` before the lookup, to match the form of the map's keys.
  // A name that isn't in the map counts as 0.
  const usoDe = (nome: string) => uso.get(semAcento(nome)) ?? 0;

  // Finds the place by the name, which therefore has to be unique in the list, as the rows' keys
  // also require. With Louvor, Ceia in the list, moving Ceia by -1 calls `moverItem` with index 1
  // and step -1, and the notice says "Ceia subiu."
  const mover = (nome: string, passo: -1 | 1) => {
    const movidas = moverItem(classificacoes, classificacoes.indexOf(nome), passo);
    escrever(
      acao,
      mudancaDaLista(resources, ministerio.id, edicao, movidas, nome),
      () => `${nome} ${passo < 0 ? 'subiu' : 'desceu'}.`,
    );
  };
  // Appends to the list as it stood when the form opened, not to the one on the page. If an
  // earlier press did arrive although its answer was lost, the page's list may already hold the
  // name, and appending to that would put it there twice.
  const criar = (nome: string, daFolha: Edicao<readonly string[]>) =>
    lista.salvar(
      mudancaDaLista(resources, ministerio.id, daFolha, [...daFolha.antes, nome]),
      () => `${nome} criada.`,
    );
  // A `novo` of null deletes the name, anything else renames it. The form passes the same `troca`
  // on each press, so that a second try knows what the first one attempted.
  const trocar = (nome: string, novo: string | null, troca: TrocaEmCurso) =>
    lista.salvar(trocaEmTudo(resources, ministerio.id, { nome, novo }, troca), ({ mudadas }) => {
      // False when no song was changed, which leaves the songs out of the notice: renaming Ceia to
      // Santa Ceia then says only "Ceia agora é Santa Ceia."
      const em = mudadas > 0 && contagem(mudadas, 'música', 'músicas');
      return novo === null
        ? `${nome} apagada${em ? ` e tirada de ${em}` : ''}.`
        : `${nome} agora é ${novo}${em ? `, em ${em}` : ''}.`;
    });

  // The form is keyed by `folha.numero`: a new number mounts it afresh. Without that, the typed
  // text, the edition and the `troca`, which it sets up only on mounting, would carry over from
  // one classification to the next.
  return (
    <>
      <Text style={textos.textoSecundario}>
        A ordem daqui é a dos filtros do repertório e do formulário da música.
      </Text>
      <BotaoLargo disabled={acao.ocupado} onPress={() => lista.abrir()}>
        Nova classificação
      </BotaoLargo>
      <CaixaDeAviso acao={acao} aviso={lista.avisoNaPagina} deFolha={lista.avisoDaFolha} />
      {classificacoes.length === 0 ? (
        <Vazio titulo="Nenhuma classificação ainda">
          Ex.: Louvor, Adoração, Ceia, Ofertório, Infantil.
        </Vazio>
      ) : (
        <Cartao>
          {classificacoes.map((nome, indice) => (
            <LinhaDaClassificacao
              key={nome}
              nome={nome}
              uso={contagem(usoDe(nome), 'música', 'músicas')}
              indice={indice}
              total={classificacoes.length}
              ocupado={acao.ocupado}
              aoEditar={() => lista.abrir({ id: nome })}
              aoMover={(passo) => mover(nome, passo)}
            />
          ))}
        </Cartao>
      )}
      <Folha
        {...lista.propriedadesDaFolha}
        titulo={aberta === undefined ? 'Nova classificação' : `Editar ${aberta}`}
        subtitulo={
          aberta === undefined
            ? undefined
            : 'Renomear e apagar mudam também as músicas que usam esta classificação.'
        }
        campoInicial={aberta === undefined ? campo : undefined}
      >
        <FormularioDaClassificacao
          key={folha.numero}
          nome={aberta}
          uso={aberta === undefined ? 0 : usoDe(aberta)}
          classificacoes={classificacoes}
          acao={acao}
          campo={campo}
          aoCriar={criar}
          aoTrocar={trocar}
        />
      </Folha>
    </>
  );
}
