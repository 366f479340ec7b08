/*
 * Draws one service with its rooms: a heading with name, day, hour and place, a button to open a
 * further room, and a row for each room that leads to its roll call. The group arrives ready made
 * and the presses go back to the screen by id. Each row reads the presence of its own room, and
 * falls back on the children listed in the room while that reading has nothing to give.
 */
import { StyleSheet, Text, View } from 'react-native';
import { diaPorExtenso } from '@/core/domain/datas';
import { ChevronRight } from '@/design/icons';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import { CorDaTurma } from '@/features/kids/gestao/CorDaTurma';
import { usePresencaDaSala } from '@/features/kids/gestao/leituras';
import type { Sala, Turma } from '@/features/kids/gestao/registros';
import { type GrupoDeSalas, horarioDaSala } from '@/features/kids/gestao/salas/regras';

type GrupoDoCultoProps = {
  ministerioId: string;
  /** Children may come and go now. */
  hoje: boolean;
  /**
   * Its culto can be missing. The heading then says 'Sem culto', and there is no button for a
   * further room, as there is no id to open it at.
   */
  grupo: GrupoDeSalas;
  /** Missing while they haven't been read. */
  turmas: readonly Turma[] | undefined;
  /** Missing where no room can open any more. */
  aoAbrirSala?: (cultoId: string) => void;
  aoVerSala: (salaId: string) => void;
};

/** The rooms of one service. */
export function GrupoDoCulto({
  ministerioId,
  hoje,
  grupo,
  turmas,
  aoAbrirSala,
  aoVerSala,
}: GrupoDoCultoProps) {
  const textos = useTextos();
  const { culto, dia, hora, salas } = grupo;
  // Day, hour and place in one line; whichever is missing or empty falls out together with its
  // separator.
  const quando = [diaPorExtenso(dia), hora, culto?.local].filter(Boolean).join(' · ');
  return (
    <View style={estilos.grupo}>
      <View style={estilos.cabeca}>
        <View style={estilos.titulo}>
          <Text role="heading" style={textos.forte}>
            {culto?.nome ?? 'Sem culto'}
          </Text>
          <Text style={textos.textoSecundario}>{quando}</Text>
        </View>
        {culto && aoAbrirSala ? (
          <BotaoPequeno
            label="+ Sala"
            rotuloAcessivel={`Abrir sala no culto ${culto.nome}`}
            onPress={() => aoAbrirSala(culto.id)}
          />
        ) : null}
      </View>
      {salas.length === 0 ? (
        <Text style={textos.textoSecundario}>Nenhuma sala aberta neste culto ainda.</Text>
      ) : (
        <Cartao>
          {salas.map((sala, indice) => (
            <LinhaDaSala
              key={sala.id}
              ministerioId={ministerioId}
              hoje={hoje}
              sala={sala}
              turma={turmas?.find(({ id }) => id === sala.turmaId)}
              semTurma={turmas ? 'Turma removida' : 'Sala'}
              primeira={indice === 0}
              aoVer={() => aoVerSala(sala.id)}
            />
          ))}
        </Cartao>
      )}
    </View>
  );
}

/**
 * A class that isn't found means two things. Once the classes are read it has been removed, and
 * semTurma says so; before that nothing is known, and the neutral 'Sala' stands there.
 */
type LinhaDaSalaProps = Pick<GrupoDoCultoProps, 'ministerioId' | 'hoje'> & {
  sala: Sala;
  turma: Turma | undefined;
  /** Stands there in place of the class's name. */
  semTurma: string;
  primeira: boolean;
  aoVer: () => void;
};

/**
 * A component of its own because it calls a hook for its room. Called within the map above, the
 * number of hooks would change with the number of rooms, which React doesn't allow.
 */
function LinhaDaSala({
  ministerioId,
  hoje,
  sala,
  turma,
  semTurma,
  primeira,
  aoVer,
}: LinhaDaSalaProps) {
  const textos = useTextos();
  const { textoSecundario } = useCores();
  const { id, criancasIds, capacidade } = sala;
  // The rooms of all years are too much to be read again for each child at the door.
  const chamada = usePresencaDaSala(ministerioId, id, hoje)?.data;
  // A roll call that counts 0 is believed: ?? falls back only when there is no number. With five
  // children listed in the room and none present, 0 is shown, not 5.
  const dentro = chamada?.presentes ?? criancasIds.length;
  // Used for the eye and for the screen reader alike. At 15/15 the row already turns to the error
  // style, for a full room counts the same as one above its capacity.
  const subtitulo = `${horarioDaSala(sala)} · ${dentro}/${capacidade} crianças`;
  return (
    <Linha
      primeira={primeira}
      inicio={turma ? <CorDaTurma cor={turma.cor} tamanho={18} /> : undefined}
      titulo={turma?.nome ?? semTurma}
      subtitulo={
        dentro >= capacidade ? <Text style={textos.erroDoCampo}>{subtitulo}</Text> : subtitulo
      }
      fim={<ChevronRight size={18} color={textoSecundario} />}
      accessibilityLabel={`${turma?.nome ?? 'Sala'}. ${subtitulo}. Ver presença`}
      onPress={aoVer}
    />
  );
}

const estilos = StyleSheet.create({
  grupo: { gap: 10, marginTop: 8 },
  cabeca: { flexDirection: 'row', alignItems: 'flex-start', gap: 12 },
  titulo: { flex: 1 },
});
