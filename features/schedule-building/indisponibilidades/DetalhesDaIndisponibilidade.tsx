/*
 * Shows one recorded absence in full, with its days, reason, note, affected services and origin,
 * and offers its removal. The removal takes two steps: the button gives way to a question in the
 * same place, and only the answer to that starts the write. The sheet is then closed at once, and
 * the outcome is reported through the `acao` that the caller owns. The wording follows the kind of
 * record, a fixed weekday or a period.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { diaDaSemanaPorExtenso, diaPorExtenso, semanaEDia } from '@/core/domain/datas';
import { type Acao, escrever } from '@/design/feedback/acao';
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { BotaoDeTexto } from '@/design/kit/BotaoDeTexto';
import { Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { primeiroNome } from '@/design/kit/nomes';
import { Rotulo } from '@/design/kit/Rotulo';
import type { Gestao } from '@/features/management/gestao';
import { remocaoDe } from '@/features/schedule-building/indisponibilidades/gravar-indisponibilidade';
import type {
  CultoAtingido,
  RegistroDeIndisponibilidade,
} from '@/features/schedule-building/indisponibilidades/mes-de-indisponibilidades';
import {
  duracao,
  textoDaOrigem,
} from '@/features/schedule-building/indisponibilidades/quem-nao-pode';

type DetalhesDaIndisponibilidadeProps = {
  gestao: Gestao;
  registro: RegistroDeIndisponibilidade;
  /**
   * Called before the write starts, so it says nothing of whether the removal succeeds.
   */
  acao: Acao;
  /** Closes the sheet; the removal goes on. */
  aoRemover: () => void;
};

export function DetalhesDaIndisponibilidade({
  gestao: { resources, ministerio },
  registro,
  acao,
  aoRemover,
}: DetalhesDaIndisponibilidadeProps) {
  const estilos = useEstilosDaGestao();
  // Whether the question stands in place of the button. The parent gives a new key at each
  // opening, so a question left unanswered doesn't come back with the next record.
  const [removendo, setRemovendo] = useState(false);
  const nome = primeiroNome(registro.nome);
  const fixa = registro.tipo === 'fixa';

  // The sheet closes first and the write goes on without it. That works because `acao` belongs to
  // the screen and outlives this component; the success message uses the name already held here,
  // as the record itself may be gone by then.
  const removerRegistro = () => {
    aoRemover();
    escrever(
      acao,
      remocaoDe(resources, ministerio.id, registro),
      () => `Indisponibilidade de ${nome} removida.`,
    );
  };

  return (
    <View style={estilos.folha}>
      <Cartao style={estilos.cartao}>
        <View>
          <Rotulo>{fixa ? 'Repete' : 'Quando'}</Rotulo>
          <Text style={estilos.forte}>{diasPorExtenso(registro)}</Text>
          <Text style={estilos.textoSecundario}>{duracao(registro)}</Text>
        </View>
      </Cartao>
      <Parte rotulo="Motivo" texto={registro.motivo} />
      <Parte rotulo="Observação" texto={registro.observacao} vazio="Nenhuma observação." />
      <Rotulo role="heading">{fixa ? 'Próximos cultos atingidos' : 'Cultos atingidos'}</Rotulo>
      <Atingidos cultos={registro.cultos} />
      <Parte rotulo="Registro" texto={textoDaOrigem(registro)} />
      {removendo ? (
        <ConfirmarNaLinha
          pergunta={`Remover a indisponibilidade de ${nome}? Ela volta a poder ser escalada nesses dias, mas não volta sozinha às escalas.`}
          confirmar="Remover"
          ocupado={acao.ocupado}
          aoConfirmar={removerRegistro}
          aoCancelar={() => setRemovendo(false)}
        />
      ) : (
        <BotaoDeTexto
          perigo
          rotulo="Remover"
          disabled={acao.ocupado}
          onPress={() => setRemovendo(true)}
        />
      )}
    </View>
  );
}

/**
 * A fixed record gives its weekday, a period its first and last day joined by an arrow. From 10 to
 * 12 March both days are written; from 10 to 10 March, or with no end, only the first.
 */
function diasPorExtenso({
  tipo,
  diaSemana,
  dataInicio = '',
  dataFim,
}: RegistroDeIndisponibilidade): string {
  // A fixed record is settled here, before the dates are looked at, so its dates never reach the
  // text.
  if (tipo === 'fixa') return `Toda ${diaDaSemanaPorExtenso(diaSemana)}`;
  const inicio = diaPorExtenso(dataInicio);
  return dataFim && dataFim !== dataInicio ? `${inicio} → ${diaPorExtenso(dataFim)}` : inicio;
}

type ParteProps = { rotulo: string; texto: string | undefined; vazio?: string };

/**
 * An empty text counts as a missing one: `vazio` takes its place in the fainter style. Without a
 * `vazio`, only the label has words.
 */
function Parte({ rotulo, texto, vazio }: ParteProps) {
  const estilos = useEstilosDaGestao();
  return (
    <View style={{ gap: 4 }}>
      <Rotulo>{rotulo}</Rotulo>
      <Text style={texto ? estilos.texto : estilos.textoSecundario}>{texto || vazio}</Text>
    </View>
  );
}

/**
 * Services already past are listed too, faded and worded as having happened; the others say that
 * the person can't be scheduled. An empty list gets a sentence instead of an empty card.
 */
function Atingidos({ cultos }: { cultos: readonly CultoAtingido[] }) {
  const estilos = useEstilosDaGestao();
  if (cultos.length === 0) {
    return <Text style={estilos.textoSecundario}>Nenhum culto nesse período.</Text>;
  }
  return (
    <Cartao>
      {cultos.map(({ eventoId, data, hora, nome, passou }, indice) => (
        <Linha
          key={eventoId}
          primeira={indice === 0}
          titulo={`${semanaEDia(data)} · ${hora}`}
          subtitulo={`${nome} · ${passou ? 'Já aconteceu' : 'Não pode ser escalado'}`}
          style={passou && { opacity: 0.6 }}
        />
      ))}
    </Cartao>
  );
}
