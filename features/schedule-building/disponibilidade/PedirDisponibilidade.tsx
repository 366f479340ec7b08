/*
 * Holds the form with which a leader asks a team about one month. The chosen month drives a read
 * of its services and team, and from that come the suggested deadline, the default message, the
 * preview of services and the count on the button. What the leader edits is kept apart from what
 * is suggested, so a field shows the edit if there is one and the suggestion otherwise. Sending
 * goes through perguntaAEquipe and escrever, and the month is reported to aoPedir when that
 * succeeds.
 */
import { useState } from 'react';
import { Text } from 'react-native';
import { type EnviosDoFormulario, novosEnvios } from '@/core/data/criar-conferindo';
import { contagem } from '@/core/domain/contagem';
import { horaDoCulto, mesComoTitulo, mesSemAno, semanaEData } from '@/core/domain/datas';
import { type Acao, escrever } from '@/design/feedback/acao';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida } from '@/design/feedback/Lida';
import { CampoDeDataOuHora } from '@/design/form/CampoDeDataOuHora';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useErros } from '@/design/form/campos';
import { Formulario } from '@/design/form/Formulario';
import { Opcoes } from '@/design/form/Opcoes';
import { Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { Vazio } from '@/design/kit/Vazio';
import type { Gestao } from '@/features/management/gestao';
import {
  type DisponibilidadeDoMes,
  disponibilidadeOptions,
  type PedidoDaEquipe,
} from '@/features/schedule-building/disponibilidade/disponibilidade-do-mes';
import { perguntaAEquipe } from '@/features/schedule-building/disponibilidade/gravar-pergunta';
import {
  erroDoPrazo,
  mensagemDoPedido,
  prazoSugerido,
  recadoPadrao,
} from '@/features/schedule-building/disponibilidade/pergunta';
import { useLeitura } from '@/session/leitura';
import { useChurchToday } from '@/session/use-church-today';

const MAX_RECADO = 500;
const CULTOS_A_VISTA = 5;

const enviarPara = (pessoas: number) => `Enviar para ${contagem(pessoas, 'pessoa', 'pessoas')}`;

type PedirDisponibilidadeProps = {
  gestao: Gestao;
  meses: DisponibilidadeDoMes['meses'];
  mesInicial: string;
  acao: Acao;
  /** The request was to be taken back, and somebody has answered it meanwhile. */
  aoJaTerRespostas: (pedidoId: string) => void;
  aoPedir: (mes: string) => void;
};

/** Asks the team at which services of a month each one can serve. Made anew at each opening. */
export function PedirDisponibilidade({
  gestao,
  meses,
  mesInicial,
  acao,
  aoJaTerRespostas,
  aoPedir,
}: PedirDisponibilidadeProps) {
  const estilos = useEstilosDaGestao();
  const { resources, ministerio } = gestao;
  const hoje = useChurchToday();
  // Worked out once, at mount: mesInicial if it is still open, else the first open month of the
  // list. With April asked and May open, a form opened on April starts on May; with no open month
  // the value is undefined.
  const [mes, setMes] = useState(() => {
    const abertos = meses.filter(({ jaPedido }) => !jaPedido).map((cada) => cada.mes);
    return abertos.includes(mesInicial) ? mesInicial : abertos[0];
  });
  /** What the leader has changed: the deadline of each month, and the words for all. */
  const [prazos, setPrazos] = useState<Readonly<Record<string, string>>>({});
  // Undefined until the leader types. From then on the typed words win, even over a change of
  // month.
  const [recadoEscrito, setRecado] = useState<string>();
  const { conferido, conferir, esquecer } = useErros<{ prazo: string }>();
  // One record of sends for each month, in a Map that lives as long as the form. A press after a
  // lost reply must find the record of the press before it, and a send for May must not pass for a
  // correction of April's. Nothing drawn depends on the Map, so it is changed in place without
  // setting state.
  const [envios] = useState(() => new Map<string, EnviosDoFormulario<PedidoDaEquipe>>());
  // Without a month there is nothing to read and false is passed instead of options; the hook
  // still has to run, so the early return comes after it.
  const leitura = useLeitura(
    mes !== undefined &&
      (({ api, scope }) => disponibilidadeOptions(api, scope, ministerio.id, mes)),
  );

  // Reached both with no months at all and with every month asked already; the length of the list
  // tells the two texts apart.
  if (mes === undefined) {
    return (
      <Vazio titulo="Nada para pedir agora">
        {meses.length > 0
          ? 'Todos os próximos meses já foram pedidos.'
          : 'Nenhum culto marcado nos próximos meses.'}
      </Vazio>
    );
  }

  const dados = leitura?.data;
  // The leader's date for this month wins, then the suggestion, then the empty default while the
  // month loads. The first item is taken as the first service, so this relies on the order of
  // cultos; with no services prazoSugerido gets undefined and counts from the start of the month.
  const prazo = prazos[mes] ?? (dados && prazoSugerido(dados.cultos[0]?.data, mes, hoje)) ?? '';
  // Until something is typed, the default follows the month and the deadline, and it waits for a
  // deadline because it names the day.
  const recado = recadoEscrito ?? (prazo ? recadoPadrao(mes, prazo) : '');

  const enviar = async () => {
    if (!dados || !conferir({ prazo: erroDoPrazo(prazo, hoje) })) return;
    const doPedido = envios.get(mes) ?? novosEnvios<PedidoDaEquipe>();
    // Stored before the write starts, so that the next press finds this record even if the write
    // fails.
    envios.set(mes, doPedido);
    // The message goes out trimmed, and one of nothing but spaces goes as undefined, which
    // pedirDisponibilidade posts as null.
    const escrita = perguntaAEquipe(resources, ministerio.id, {
      pergunta: { mes, respostasAte: prazo, recado: recado.trim() || undefined },
      doMes: dados,
      envios: doPedido,
      aoJaTerRespostas,
    });
    if (await escrever(acao, escrita, ({ pessoas }) => mensagemDoPedido(pessoas))) aoPedir(mes);
  };

  return (
    <Formulario
      acao={acao}
      rotulo={dados ? enviarPara(dados.equipe.length) : 'Enviar'}
      salvando="Enviando…"
      disabled={!dados || dados.cultos.length === 0}
      aoSalvar={enviar}
    >
      <Opcoes
        rotulo="Mês"
        opcoes={meses.map(({ mes: valor, jaPedido }) => ({
          valor,
          rotulo: `${mesComoTitulo(valor)}${jaPedido ? ' · já pedido' : ''}`,
          desabilitada: jaPedido,
        }))}
        valor={mes}
        aoMudar={(novo) => {
          acao.largar();
          // The error was about the month being left. The dates in prazos stay, so coming back to
          // a month shows the date picked for it.
          esquecer(['prazo']);
          setMes(novo);
        }}
      />
      <Lida
        leitura={leitura}
        falha="Não foi possível carregar os cultos do mês."
        carregando="Carregando os cultos do mês…"
      >
        {({ cultos }) => (
          <>
            <CampoDeDataOuHora
              rotulo="Responder até"
              modo="date"
              {...conferido('prazo')}
              valor={prazo}
              minimo={hoje}
              aoMudar={(dia) => {
                acao.largar();
                esquecer(['prazo']);
                // Kept under the month, so another month gets its own suggestion and not this
                // date.
                setPrazos({ ...prazos, [mes]: dia });
              }}
            />
            <CampoDeTexto
              rotulo="Recado"
              value={recado}
              onChangeText={(texto) => {
                acao.largar();
                setRecado(texto);
              }}
              multiline
              maxLength={MAX_RECADO}
            />
            <Text style={estilos.rotuloDoCampo}>
              {`Em quais cultos de ${mesSemAno(mes)} você pode servir?`}
            </Text>
            <CultosDaPergunta cultos={cultos} />
          </>
        )}
      </Lida>
    </Formulario>
  );
}

/** What each one of the team will be asked. */
function CultosDaPergunta({ cultos }: Pick<DisponibilidadeDoMes, 'cultos'>) {
  if (cultos.length === 0) return <TextoDeErro texto="Nenhum culto neste mês." />;
  // Zero or less when all fit: 3 services give -2 and no closing line, 7 give 2 and close with "+
  // 2 cultos".
  const outros = cultos.length - CULTOS_A_VISTA;
  return (
    <Cartao>
      {cultos.slice(0, CULTOS_A_VISTA).map(({ eventoId, nome, data, hora }, indice) => (
        <Linha
          key={eventoId}
          primeira={indice === 0}
          titulo={`${semanaEData(data)} · ${horaDoCulto(hora)}`}
          subtitulo={nome}
        />
      ))}
      {outros > 0 ? <Linha titulo={`+ ${contagem(outros, 'culto', 'cultos')}`} /> : null}
    </Cartao>
  );
}
