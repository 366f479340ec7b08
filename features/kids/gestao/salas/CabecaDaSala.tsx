/*
 * Draws the card that heads a room's roll call: the class's colour, a title, the service with its
 * day, the room's hours, and the buttons to edit or delete the room. It writes nothing itself, for
 * editing and the confirmed deletion both go out through callbacks. The one state it holds is
 * whether the deletion question stands in place of the two buttons. Without a room there are
 * neither buttons nor question, only the title and what is known of class and service.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { diaPorExtenso } from '@/core/domain/datas';
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Cartao } from '@/design/kit/Cartao';
import { CorDaTurma } from '@/features/kids/gestao/CorDaTurma';
import type { CultoDaSala, Sala, Turma } from '@/features/kids/gestao/registros';
import { horarioDaSala } from '@/features/kids/gestao/salas/regras';

type CabecaDaSalaProps = {
  titulo: string;
  /** Missing while the rooms can't be read: the roll call works without them. */
  sala: Sala | undefined;
  turma: Turma | undefined;
  culto: CultoDaSala | undefined;
  ocupado: boolean;
  /** The services and classes among which it could move have been read. */
  editavel: boolean;
  aoEditar: () => void;
  aoApagar: () => void;
};

/** Which room this is, and what can be done with it. */
export function CabecaDaSala({
  titulo,
  sala,
  turma,
  culto,
  ocupado,
  editavel,
  aoEditar,
  aoApagar,
}: CabecaDaSalaProps) {
  const estilos = useEstilosDaGestao();
  // Pressing the delete button only sets this; aoApagar is called from the confirmation alone.
  // Just cancelling sets it back, so the question still stands after a deletion that failed.
  const [apagando, setApagando] = useState(false);
  // Name and day of the service if it is known, else the room's own date. With neither it is
  // undefined and the line is left out. An empty part is dropped so that no separator stands
  // alone.
  const quando = culto
    ? [culto.nome, diaPorExtenso(culto.dia)].filter(Boolean).join(' · ')
    : sala && diaPorExtenso(sala.data);
  return (
    <Cartao style={estilos.cartao}>
      <View style={tela.qual}>
        {turma ? <CorDaTurma cor={turma.cor} tamanho={22} /> : null}
        <View style={tela.textos}>
          <Text role="heading" style={estilos.subtituloFolha}>
            {titulo}
          </Text>
          {quando ? <Text style={estilos.textoSecundario}>{quando}</Text> : null}
          {sala ? <Text style={estilos.textoSecundario}>{horarioDaSala(sala)}</Text> : null}
        </View>
      </View>
      {sala && !apagando ? (
        <View style={estilos.acoes}>
          <BotaoPequeno label="Editar sala" disabled={ocupado || !editavel} onPress={aoEditar} />
          <BotaoPequeno label="Apagar sala" disabled={ocupado} onPress={() => setApagando(true)} />
        </View>
      ) : null}
      {sala && apagando ? (
        <ConfirmarNaLinha
          pergunta={
            turma
              ? `Apagar a sala da turma ${turma.nome}? A sala sai deste culto. Não dá para desfazer.`
              : 'Apagar esta sala? Não dá para desfazer.'
          }
          ocupado={ocupado}
          aoConfirmar={aoApagar}
          aoCancelar={() => setApagando(false)}
        />
      ) : null}
    </Cartao>
  );
}

const tela = StyleSheet.create({
  qual: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  textos: { flex: 1, gap: 2 },
});
