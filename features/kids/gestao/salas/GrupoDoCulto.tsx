import { StyleSheet, Text, View } from 'react-native';
import { diaPorExtenso } from '@/core/domain/datas';
import { ChevronRight } from '@/design/icons';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import { CorDaTurma } from '@/features/kids/gestao/CorDaTurma';
import type { Sala, Turma } from '@/features/kids/gestao/registros';
import { type GrupoDeSalas, horarioDaSala } from '@/features/kids/gestao/salas/regras';

type GrupoDoCultoProps = {
  grupo: GrupoDeSalas;
  /** Missing while they haven't been read. */
  turmas: readonly Turma[] | undefined;
  /** Missing where no room can open any more. */
  aoAbrirSala?: (cultoId: string) => void;
  aoVerSala: (salaId: string) => void;
};

/** The rooms of one service. */
export function GrupoDoCulto({ grupo, turmas, aoAbrirSala, aoVerSala }: GrupoDoCultoProps) {
  const textos = useTextos();
  const { culto, dia, hora, salas } = grupo;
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

type LinhaDaSalaProps = {
  sala: Sala;
  turma: Turma | undefined;
  /** Stands there in place of the class's name. */
  semTurma: string;
  primeira: boolean;
  aoVer: () => void;
};

function LinhaDaSala({ sala, turma, semTurma, primeira, aoVer }: LinhaDaSalaProps) {
  const textos = useTextos();
  const { textoSecundario } = useCores();
  const { criancasIds, capacidade } = sala;
  const subtitulo = `${horarioDaSala(sala)} · ${criancasIds.length}/${capacidade} crianças`;
  return (
    <Linha
      primeira={primeira}
      inicio={turma ? <CorDaTurma cor={turma.cor} tamanho={18} /> : undefined}
      titulo={turma?.nome ?? semTurma}
      subtitulo={
        criancasIds.length >= capacidade ? (
          <Text style={textos.erroDoCampo}>{subtitulo}</Text>
        ) : (
          subtitulo
        )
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
