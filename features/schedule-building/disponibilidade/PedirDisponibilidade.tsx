import { useState } from 'react';
import { Text, View } from 'react-native';
import { type EnviosDoFormulario, novosEnvios } from '@/core/data/criar-conferindo';
import { contagem } from '@/core/domain/contagem';
import { horaDoCulto, mesComoTitulo, mesSemAno, semanaEData } from '@/core/domain/datas';
import type { Acao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { EsperaDaLeitura } from '@/design/feedback/EsperaDaLeitura';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { CampoDeDataOuHora } from '@/design/form/CampoDeDataOuHora';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useErros } from '@/design/form/campos';
import { Opcoes } from '@/design/form/Opcoes';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { NoRodape } from '@/design/kit/NoRodape';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { Vazio } from '@/design/kit/Vazio';
import type { Gestao } from '@/features/management/gestao';
import {
  type DisponibilidadeDoMes,
  disponibilidadeOptions,
  type PedidoDaEquipe,
} from '@/features/schedule-building/disponibilidade/disponibilidade-do-mes';
import {
  erroDoPrazo,
  mensagemDoPedido,
  prazoSugerido,
  recadoPadrao,
} from '@/features/schedule-building/disponibilidade/pergunta';
import {
  desfazerPergunta,
  jaTemRespostas,
  perguntarAEquipe,
  procurarPergunta,
} from '@/features/schedule-building/disponibilidade/perguntar';
import { useConsulta, useOpcoes } from '@/session/leitura';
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
  const [mes, setMes] = useState(() => {
    const abertos = meses.filter(({ jaPedido }) => !jaPedido).map((cada) => cada.mes);
    return abertos.includes(mesInicial) ? mesInicial : abertos[0];
  });
  /** What the leader has changed: the deadline of each month, and the words for all. */
  const [prazos, setPrazos] = useState<Readonly<Record<string, string>>>({});
  const [recadoEscrito, setRecado] = useState<string>();
  const { erros, lugar, conferir, esquecer } = useErros<{ prazo: string }>();
  const [envios] = useState(() => new Map<string, EnviosDoFormulario<PedidoDaEquipe>>());
  const leitura = useConsulta(
    useOpcoes(
      mes !== undefined &&
        (({ api, scope }) => disponibilidadeOptions(api, scope, ministerio.id, mes)),
    ),
  ).result;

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
  const prazo = prazos[mes] ?? (dados && prazoSugerido(dados.cultos[0]?.data, mes, hoje)) ?? '';
  const recado = recadoEscrito ?? (prazo ? recadoPadrao(mes, prazo) : '');

  const enviar = async () => {
    if (!dados || !conferir({ prazo: erroDoPrazo(prazo, hoje) })) return;
    const pergunta = { mes, respostasAte: prazo, recado: recado.trim() || undefined };
    const doMes = envios.get(mes) ?? novosEnvios<PedidoDaEquipe>();
    envios.set(mes, doMes);
    const dizer = ({ pedido, pessoas }: { pedido: PedidoDaEquipe; pessoas: number }) => ({
      texto: mensagemDoPedido(pessoas),
      desfazer: async () => {
        if (await jaTemRespostas(resources, ministerio.id, pedido)) {
          aoJaTerRespostas(pedido.id);
          return 'A equipe já começou a responder. Confirme se quer mesmo desfazer o pedido.';
        }
        await desfazerPergunta(resources, ministerio.id, pedido);
        return undefined;
      },
    });
    const enviou = await acao.executar(
      async () => dizer(await perguntarAEquipe(resources, ministerio.id, pergunta, dados, doMes)),
      async () => {
        const perguntada = await procurarPergunta(resources, ministerio.id, pergunta);
        return perguntada ? dizer(perguntada) : false;
      },
    );
    if (enviou) aoPedir(mes);
  };

  return (
    <View style={estilos.folha}>
      <Opcoes
        rotulo="Mês"
        opcoes={meses.map(({ mes: valor, jaPedido }) => ({
          valor,
          rotulo: `${mesComoTitulo(valor)}${jaPedido ? ' · já pedido' : ''}`,
          desabilitada: jaPedido || acao.ocupado,
        }))}
        valor={mes}
        aoMudar={(novo) => {
          acao.largar();
          esquecer(['prazo']);
          setMes(novo);
        }}
      />
      {dados ? (
        <>
          <View ref={lugar('prazo')}>
            <CampoDeDataOuHora
              rotulo="Responder até"
              modo="date"
              valor={prazo}
              minimo={hoje}
              erro={erros.prazo ?? undefined}
              desabilitado={acao.ocupado}
              aoMudar={(dia) => {
                acao.largar();
                esquecer(['prazo']);
                setPrazos({ ...prazos, [mes]: dia });
              }}
            />
          </View>
          <CampoDeTexto
            rotulo="Recado"
            value={recado}
            onChangeText={(texto) => {
              acao.largar();
              setRecado(texto);
            }}
            multiline
            maxLength={MAX_RECADO}
            editable={!acao.ocupado}
          />
          <Text style={estilos.rotuloDoCampo}>
            {`Em quais cultos de ${mesSemAno(mes)} você pode servir?`}
          </Text>
          <CultosDaPergunta cultos={dados.cultos} />
        </>
      ) : (
        <EsperaDaLeitura
          leitura={leitura}
          falha="Não foi possível carregar os cultos do mês."
          carregando="Carregando os cultos do mês…"
        />
      )}
      {acao.aviso?.tipo === 'erro' ? <CaixaDeAviso aviso={acao.aviso} /> : null}
      <NoRodape>
        <BotaoLargo
          disabled={!dados || dados.cultos.length === 0}
          ocupado={acao.ocupado}
          onPress={enviar}
        >
          {acao.ocupado ? 'Enviando…' : dados ? enviarPara(dados.equipe.length) : 'Enviar'}
        </BotaoLargo>
      </NoRodape>
    </View>
  );
}

/** What each one of the team will be asked. */
function CultosDaPergunta({ cultos }: Pick<DisponibilidadeDoMes, 'cultos'>) {
  if (cultos.length === 0) return <TextoDeErro texto="Nenhum culto neste mês." />;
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
