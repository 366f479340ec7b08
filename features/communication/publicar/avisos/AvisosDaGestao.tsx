/*
 * Lets those who manage a ministry publish, correct, switch and delete its notices. The outer
 * component reads the list and passes it down through `TelaDaGestao`; the inner one gets the sheet
 * and a single `acao` from `useListaEditavel`. The form and the switches share that `acao`, so one
 * running write holds up the others, and there is one result to show at a time. `ligado` decides
 * where that result appears: in the card of the notice just switched, or above the list.
 */
import { type ReactNode, useState } from 'react';
import { Text, View } from 'react-native';
import { escrever } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida } from '@/design/feedback/Lida';
import { Interruptor } from '@/design/form/Chave';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import { Folha } from '@/design/kit/Folha';
import { Rotulo } from '@/design/kit/Rotulo';
import { ListaLonga } from '@/design/list/ListaLonga';
import { AcoesDoAviso } from '@/features/communication/AcoesDoAviso';
import { avisos } from '@/features/communication/avisos/dados';
import { FormularioDoAviso } from '@/features/communication/publicar/avisos/FormularioDoAviso';
import {
  edicaoDoAviso,
  exclusaoDoAviso,
  interruptorDoAviso,
  publicacaoDoAviso,
} from '@/features/communication/publicar/avisos/gravar-aviso';
import {
  mensagemDePublicar,
  normalizarPeriodo,
  periodoDoAviso,
  publicadoHa,
  situacaoDoAviso,
} from '@/features/communication/publicar/avisos/regras';
import type { Aviso, CamposDoAviso } from '@/features/communication/registros';
import type { Gestao } from '@/features/management/gestao';
import { useLeituraDaGestao } from '@/features/management/leitura';
import { type Exclusoes, useListaEditavel } from '@/features/management/lista-editavel';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import type { Leitura } from '@/session/leitura';
import { useChurchToday } from '@/session/use-church-today';

type AvisosDaGestaoProps = { ministerioId: string; editar?: string };

/** Every notice of a ministry, on the air or not. */
export function AvisosDaGestao({ ministerioId, editar }: AvisosDaGestaoProps) {
  // Read out here rather than in `Avisos`, because the screen needs `refetch` for its own update
  // and the list needs the same reading.
  const leitura = useLeituraDaGestao(ministerioId, avisos.opcoes);
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Avisos" aoAtualizar={leitura?.refetch}>
      {(gestao) => <Avisos gestao={gestao} leitura={leitura} editar={editar} />}
    </TelaDaGestao>
  );
}

type AvisosProps = {
  gestao: Gestao;
  leitura: Leitura<Aviso[]> | undefined;
  editar: string | undefined;
};

/**
 * Holds the page's state and turns what the form, the switches and the delete buttons ask for into
 * writes. None of them writes by itself: each hands over a prepared write, from `gravar-aviso`,
 * together with the text for its success.
 */
function Avisos({ gestao: { resources, ministerio }, leitura, editar }: AvisosProps) {
  const estilos = useEstilosDaGestao();
  const hoje = useChurchToday();
  const lista = useListaEditavel({
    ministerioId: ministerio.id,
    lista: leitura,
    reserva: 'Não foi possível salvar o aviso. Verifique a conexão e tente de novo.',
    pedido: editar,
  });
  const { acao, folha } = lista;
  // The id of the notice last switched. Saving and deleting clear it, so that their result does
  // not turn up beside an old switch.
  const [ligado, setLigado] = useState<string>();
  // Ends the sentences with "de quem é", so it must keep its preposition: "de quem é da equipe",
  // "de quem é do grupo".
  const deQuem = ministerio.servico ? 'da equipe' : 'do grupo';

  // Serves both uses of the sheet: with `edicao` it corrects a notice, without it publishes a new
  // one. If the sheet holds nothing, it returns before it touches any state.
  const salvar = async (campos: CamposDoAviso) => {
    if (!folha.com) return;
    setLigado(undefined);
    const { edicao, envios } = folha.com;
    if (edicao) {
      // The fields go in as the form gave them, beside `edicao`, so that the write can tell this
      // leader's changes from those another has made meanwhile.
      const escrita = edicaoDoAviso(resources, edicao, campos, hoje);
      await lista.salvar(escrita, () => 'Aviso salvo.');
    } else {
      // The write and the message both take `prontos`, so the text speaks of the same period that
      // was sent.
      const prontos = normalizarPeriodo(campos, hoje);
      // `envios` belongs to the sheet and not to this call: a second try must bring the same one,
      // or an earlier request that got lost could lead to a doubled notice.
      const escrita = publicacaoDoAviso(resources, ministerio.id, prontos, envios);
      await lista.salvar(escrita, () => mensagemDePublicar(prontos, hoje));
    }
  };
  // The spread has to come first, or the list's own `apagar` would replace this one.
  const exclusoes: Exclusoes = {
    ...lista,
    // Clears `ligado` before the deletion starts, then passes arguments and result through
    // unchanged.
    apagar: (...pedido) => {
      setLigado(undefined);
      return lista.apagar(...pedido);
    },
  };
  // The id is set before the write begins, so the box already stands in the right card while the
  // write runs and when it fails.
  const ligar = (aviso: Aviso, ativo: boolean) => {
    setLigado(aviso.id);
    escrever(acao, interruptorDoAviso(resources, aviso, ativo), () =>
      ativo ? 'Aviso ligado: volta ao app no período dele.' : 'Aviso desligado: saiu do app.',
    );
  };
  // What a switch came to stands beside it. All else stands above, and the page goes there: a deleted
  // notice has no other way back.
  const noCartao = leitura?.data?.some(({ id }) => id === ligado) ? ligado : undefined;
  // One element for two places, of which at most one shows it. With `noCartao` it sits in that
  // card; without it, above the list, but only while the sheet is off the screen, since the form
  // has `acao` itself. If the switched notice leaves the list, `noCartao` becomes undefined and
  // the result moves to the top.
  const caixa = <CaixaDeAviso acao={acao} deFolha={!noCartao} />;

  return (
    <>
      <BotaoLargo testID="aviso-novo" disabled={acao.ocupado} onPress={() => lista.abrir()}>
        Novo aviso
      </BotaoLargo>
      <Text style={estilos.textoSecundario}>{`Vai para o app de quem é ${deQuem}.`}</Text>
      {folha.naTela || noCartao ? null : caixa}
      <Rotulo role="heading" style={estilos.rotuloSecao}>
        Publicados
      </Rotulo>
      <Lida
        leitura={leitura}
        antiga="avisar"
        carregando="Carregando avisos…"
        vazio={{
          titulo: 'Nenhum aviso publicado ainda',
          texto: `Escreva um aviso para aparecer no app de quem é ${deQuem}.`,
        }}
      >
        {(todos) => (
          <ListaLonga
            itens={todos}
            chave={({ id }) => id}
            intervalo={14}
            linha={(aviso) => (
              <CartaoDoAviso
                aviso={aviso}
                hoje={hoje}
                ocupado={acao.ocupado}
                aoLigar={(ativo) => ligar(aviso, ativo)}
              >
                {noCartao === aviso.id ? caixa : null}
                <AcoesDoAviso
                  aviso={aviso}
                  exclusoes={exclusoes}
                  consequencia={`Ele some do app de quem é ${deQuem}. Para tirar só por um tempo, desligue.`}
                  exclusao={exclusaoDoAviso(resources, aviso)}
                  aoEditar={() => lista.abrir(aviso)}
                />
              </CartaoDoAviso>
            )}
          />
        )}
      </Lida>
      <Folha
        {...lista.propriedadesDaFolha}
        titulo={folha.com?.registro ? 'Editar aviso' : 'Novo aviso'}
        subtitulo={`Vai para o app de quem é ${deQuem}.`}
      >
        <FormularioDoAviso
          key={folha.numero}
          aviso={folha.com?.registro}
          hoje={hoje}
          acao={acao}
          aoSalvar={salvar}
        />
      </Folha>
    </>
  );
}

type CartaoDoAvisoProps = {
  aviso: Aviso;
  hoje: string;
  /**
   * True while any write of the page runs, not only one for this notice.
   */
  ocupado: boolean;
  aoLigar: (ativo: boolean) => void;
  /**
   * Stands below the period: the result of the switch, if it belongs here, and the actions.
   */
  children: ReactNode;
};

/**
 * Shows one notice and keeps no state. The switch follows `aviso.ativo` and reports the wish
 * through `aoLigar`, so it depends on the list to show the new position. Its label names the
 * action and the title, such as "Desligar o aviso Bazar", to tell the many switches of the page
 * apart by ear.
 */
function CartaoDoAviso({ aviso, hoje, ocupado, aoLigar, children }: CartaoDoAvisoProps) {
  const estilos = useEstilosDaGestao();
  const { titulo, corpo, ativo, criadoEm } = aviso;
  const { rotulo, chip } = situacaoDoAviso(aviso, hoje);
  // An empty `criadoEm` makes this an empty text, so the line below shows the period alone,
  // without a dangling separator.
  const idade = criadoEm && ` · publicado ${publicadoHa(criadoEm, hoje)}`;
  return (
    <Cartao style={estilos.cartao}>
      <View style={estilos.linhaEntre}>
        <View style={{ flex: 1, gap: 2 }}>
          <Text style={[estilos.forte, chip !== 'confirmada' && { opacity: 0.7 }]}>{titulo}</Text>
          {corpo ? (
            <Text numberOfLines={4} style={estilos.textoSecundario}>
              {corpo}
            </Text>
          ) : null}
        </View>
        <Interruptor
          rotulo={`${ativo ? 'Desligar' : 'Ligar'} o aviso ${titulo}`}
          valor={ativo}
          aoMudar={aoLigar}
          desabilitado={ocupado}
        />
      </View>
      <View style={estilos.acoes}>
        <Chip estado={chip}>{rotulo}</Chip>
        <Text style={[estilos.textoSecundario, { flexShrink: 1 }]}>
          {`${periodoDoAviso(aviso)}${idade}`}
        </Text>
      </View>
      {children}
    </Cartao>
  );
}
