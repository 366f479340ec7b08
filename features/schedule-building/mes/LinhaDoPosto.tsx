/*
 * Draws one place of a service as a row: role and person in the title, a chip for how the answer
 * stands, and what a leader can press at the end. It keeps no state: `tirando` comes in from
 * outside and decides between the buttons and the question, and presses go out through the
 * callbacks. A block without an item is an open place, which mutes the name, drops the chip and
 * leaves only the button to choose.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Chip } from '@/design/kit/Chip';
import { Linha } from '@/design/kit/Linha';
import { Rotulo } from '@/design/kit/Rotulo';
import { useCores } from '@/design/theme';
import {
  type BlocoDoCulto,
  type EstadoDaLinha,
  estadoDaLinha,
  ROTULO_DA_LINHA,
  rotuloDoBloco,
} from '@/features/schedule-building/mes/postos';

/**
 * Keyed by the whole of `EstadoDaLinha`, so a state added there doesn't compile until it has a
 * look for its chip here.
 */
const ESTADO: Readonly<Record<EstadoDaLinha, 'confirmada' | 'aguardando' | 'substituto'>> = {
  confirmou: 'confirmada',
  aguardando: 'aguardando',
  substituto: 'substituto',
};

type LinhaDoPostoProps = {
  bloco: BlocoDoCulto;
  /** Of who is in the place, where the team knows the person. */
  nome: string | undefined;
  primeira: boolean;
  /** The service is over: there is nothing to be done. */
  fechado: boolean;
  /**
   * Disables choosing, swapping and taking out; "Não" stays pressable, so the question can still
   * be put away.
   */
  parado: boolean;
  /** Asks whether to leave the place open. */
  tirando: boolean;
  /**
   * "Tirar" only sends true here, and "Não" sends false; `aoTirar` comes with the "Sim" in
   * between.
   */
  aoPerguntar: (perguntar: boolean) => void;
  aoEscolher: () => void;
  aoTirar: () => void;
};

/** One place of a service, who fills it, and what a leader can do about it. */
export function LinhaDoPosto({
  bloco,
  nome,
  primeira,
  fechado,
  parado,
  tirando,
  aoPerguntar,
  aoEscolher,
  aoTirar,
}: LinhaDoPostoProps) {
  const { forte, textoSecundario } = useEstilosDaGestao();
  const cores = useCores();
  const { item } = bloco;
  const rotulo = rotuloDoBloco(bloco);
  // Undefined for an open place, which then gets no subtitle.
  const estado = item && estadoDaLinha(item);

  // The question takes the place of the buttons, so one press on an ordinary row can't empty it.
  const acoes = tirando ? (
    <View style={estilos.acoes}>
      <Text style={textoSecundario}>Deixar vago?</Text>
      <BotaoPequeno perigo label="Sim" disabled={parado} onPress={aoTirar} />
      <BotaoPequeno label="Não" onPress={() => aoPerguntar(false)} />
    </View>
  ) : (
    <View style={estilos.acoes}>
      <BotaoPequeno
        label={item ? 'Trocar' : 'Escolher'}
        rotuloAcessivel={`${item ? 'Trocar' : 'Escolher'} ${rotulo}`}
        destaque={!item}
        disabled={parado}
        onPress={aoEscolher}
      />
      {item ? (
        <BotaoPequeno
          label="Tirar"
          rotuloAcessivel={`Deixar ${rotulo} vago`}
          disabled={parado}
          onPress={() => aoPerguntar(true)}
        />
      ) : null}
    </View>
  );

  // A placed person without a `nome` still fills the place and reads "Fora da equipe"; "Vago" is
  // kept for a block without an item.
  return (
    <Linha
      primeira={primeira}
      testID={`posto-${bloco.chave}`}
      titulo={
        <>
          <Rotulo>{rotulo}</Rotulo>
          <Text style={[forte, !item && { color: cores.textoSecundario }]}>
            {item ? (nome ?? 'Fora da equipe') : 'Vago'}
          </Text>
        </>
      }
      subtitulo={
        estado ? (
          <View style={estilos.estado}>
            <Chip estado={ESTADO[estado]}>{ROTULO_DA_LINHA[estado]}</Chip>
            {estado === 'substituto' && item?.motivoSubstituto ? (
              <Text style={[textoSecundario, estilos.motivo]}>{item.motivoSubstituto}</Text>
            ) : null}
          </View>
        ) : undefined
      }
      fim={fechado ? undefined : acoes}
    />
  );
}

const estilos = StyleSheet.create({
  acoes: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  estado: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 6 },
  motivo: { flexShrink: 1 },
});
