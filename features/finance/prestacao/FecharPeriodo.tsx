/*
 * Draws the card that closes a period: it asks first, then stores the figures as a new version.
 * Pressing the button creates `envios` from the versions known at that moment, and while `envios`
 * is set the question takes the button's place. Confirming sends those same `envios` with the
 * figures captured by `Confirmacao`; success clears them, and so does cancelling. `envios` belongs
 * to the parent, so an open question outlives this component, whereas `perguntou` doesn't.
 */
import { type Dispatch, type SetStateAction, useState } from 'react';
import { Text, View } from 'react-native';
import { type EnviosDoFormulario, novosEnvios } from '@/core/data/criar-conferindo';
import { type Acao, escrever } from '@/design/feedback/acao';
import { Carregando } from '@/design/feedback/Carregando';
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import {
  escritaDaPrestacao,
  type Fechada,
  type Vista,
} from '@/features/finance/dados/gravar-prestacao';
import { quandoFechou } from '@/features/finance/prestacao/FolhaDaGuardada';
import type {
  PeriodoDaPrestacao,
  Prestacao,
  PrestacaoGuardada,
} from '@/features/finance/registros';
import { numerosDoPeriodo } from '@/features/finance/regras/numeros-do-periodo';
import { doPeriodo, fechadaDoPeriodo } from '@/features/finance/regras/periodos';
import type { Gestao } from '@/features/management/gestao';
import type { Leitura } from '@/session/leitura';

type FecharPeriodoProps = {
  gestao: Gestao;
  acao: Acao;
  periodo: PeriodoDaPrestacao;
  /** With the figures of now. */
  prestacao: Prestacao;
  /** Nothing can be closed before they are known: a closed period would look open. */
  guardadas: Leitura<PrestacaoGuardada[]> | undefined;
  /** While the question stands there, whatever period is looked at: made when it was opened. */
  envios: EnviosDoFormulario<PrestacaoGuardada> | undefined;
  /**
   * Must accept an updater function: `fechar` compares with the value at the time it finishes, not
   * with the one it started from.
   */
  setEnvios: Dispatch<SetStateAction<FecharPeriodoProps['envios']>>;
  aoVer: (guardada: PrestacaoGuardada) => void;
};

/** Keeps a period's figures of now as the version that is presented to the church. */
export function FecharPeriodo({
  gestao,
  acao,
  periodo,
  prestacao,
  guardadas,
  envios,
  setEnvios,
  aoVer,
}: FecharPeriodoProps) {
  const { resources, ministerio } = gestao;
  const estilos = useEstilosDaGestao();
  /** Asked here just now: to a question that comes back with another period the page doesn't follow. */
  const [perguntou, setPerguntou] = useState(false);
  // With no reading yet, `dados` is undefined and `falhou` is false, so the card says it is
  // loading, not that it failed. A failed reading hides the button even if older data is there,
  // except while a question is open.
  const { data: dados, isError: falhou = false } = guardadas ?? {};
  const fechada = fechadaDoPeriodo(dados, periodo);
  const titulo = (
    <Text role="heading" style={estilos.forte}>
      {`Prestação de contas ${doPeriodo(periodo)}`}
    </Text>
  );

  // Who has been asked already may try again.
  if (!dados || (falhou && !envios)) {
    return (
      <Cartao style={estilos.cartao}>
        {titulo}
        {falhou ? (
          <Text style={estilos.textoSecundario}>
            Para fechar, o app precisa ver antes as prestações já feitas. Tente carregar de novo.
          </Text>
        ) : (
          <Carregando texto="Vendo as prestações já feitas…" />
        )}
      </Cartao>
    );
  }

  // `deste` is the `envios` that the question was drawn with. It is passed in so that the whole
  // attempt, including the clean-up after the wait, refers to one and the same object.
  const fechar = async (deste: EnviosDoFormulario<PrestacaoGuardada>, vista: Vista) => {
    // Set inside the success callback, because `escrever` itself only tells whether the write went
    // well; read again once the wait is over.
    let mudou: Fechada['mudou'];
    const fechou = await escrever(
      acao,
      escritaDaPrestacao(resources, ministerio.id, periodo, deste, vista),
      (fechada) => {
        mudou = fechada.mudou;
        return `Prestação ${doPeriodo(periodo)} fechada. É a versão apresentada do período.`;
      },
    );
    // After a failure `envios` stays as it is, so the question remains and another try goes out
    // with the same object instead of a fresh one.
    if (!fechou) return;
    // Clears only its own question. If it was cancelled and asked again during the wait, `agora`
    // is another object and stays open.
    setEnvios((agora) => (agora === deste ? undefined : agora));
    // The second notice replaces the plain success text: one line saying it is closed, then one
    // for each change. Two changes make three lines.
    if (mudou) {
      const fechada = `Prestação ${doPeriodo(periodo)} fechada, já com o que mudou nesse instante. Confira.`;
      // What has gone well isn't brought into view.
      acao.setAviso({ tipo: 'erro', texto: [fechada, ...mudou].join('\n') });
    }
  };
  // Only a notice of type `pergunta` is taken away; an error from an earlier try stays readable
  // after the question is gone.
  const cancelar = () => {
    // What was asked before closing goes too.
    if (acao.aviso?.tipo === 'pergunta') acao.setAviso(null);
    setEnvios(undefined);
  };

  return (
    <Cartao style={estilos.cartao}>
      {titulo}
      <Text style={estilos.textoSecundario}>
        {fechada
          ? `${quandoFechou(fechada)}. É a versão apresentada: fica igual, mesmo que algo do período seja estornado depois.`
          : 'Fechar guarda o retrato do período como a versão oficial, para apresentar à igreja. O PDF sai pelo painel.'}
      </Text>
      {fechada ? (
        <BotaoLargo secundaria onPress={() => aoVer(fechada)}>
          Ver a versão fechada
        </BotaoLargo>
      ) : null}
      {envios ? (
        <Confirmacao
          // Another period has figures of its own to be seen.
          key={`${periodo.de} ${periodo.ate}`}
          prestacao={prestacao}
          pergunta={
            fechada
              ? 'Fechar de novo guarda uma versão nova, com os números de agora. A anterior continua guardada.'
              : `Fechar a prestação ${doPeriodo(periodo)} com os números de agora?`
          }
          ocupado={acao.ocupado}
          deVolta={!perguntou}
          aoConfirmar={(vista) => fechar(envios, vista)}
          aoCancelar={cancelar}
        />
      ) : (
        <BotaoLargo
          secundaria={fechada !== undefined}
          onPress={() => {
            // An old notice, such as the error of a failed try, would otherwise stand beside a new
            // question.
            acao.setAviso(null);
            setPerguntou(true);
            // `dados` is surely there, since the early return above leaves no button to press
            // without it.
            setEnvios(novosEnvios(dados));
          }}
        >
          {fechada ? 'Fechar de novo' : 'Fechar a prestação'}
        </BotaoLargo>
      )}
    </Cartao>
  );
}

type ConfirmacaoProps = {
  prestacao: Prestacao;
  pergunta: string;
  ocupado: boolean;
  deVolta: boolean;
  aoConfirmar: (vista: Vista) => void;
  aoCancelar: () => void;
};

/** The summary stands far above the button: what is closed is said beside it. */
function Confirmacao({ prestacao, ocupado, aoConfirmar, ...pergunta }: ConfirmacaoProps) {
  const estilos = useEstilosDaGestao();
  // Taken once, when the question mounts. A later reading changes the rows drawn below but not
  // `vista`, so confirming hands over the figures that the question opened with. The `key` in
  // `FecharPeriodo` mounts it anew for another period, which takes a new `vista`.
  const [vista] = useState<Vista>(() => ({ prestacao }));
  return (
    <>
      <View>
        {numerosDoPeriodo(prestacao).map(({ rotulo, valor }) => (
          <View key={rotulo} accessible style={[estilos.linhaEntre, { flexWrap: 'wrap' }]}>
            <Text style={estilos.texto}>{rotulo}</Text>
            <Text style={estilos.texto}>{valor}</Text>
          </View>
        ))}
      </View>
      <ConfirmarNaLinha
        {...pergunta}
        semPerigo
        confirmar={ocupado ? 'Fechando…' : 'Fechar'}
        ocupado={ocupado}
        aoConfirmar={() => aoConfirmar(vista)}
      />
    </>
  );
}
