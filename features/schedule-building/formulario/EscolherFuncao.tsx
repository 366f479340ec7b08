/*
 * Shows the ministry's roles as a list of buttons and reports the one pressed by its name. It
 * keeps no state: the parent gives the list and the current role, and decides what follows a
 * choice or a step back. An empty list gives way to a hint, while the way back stays on screen in
 * both cases.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { mesmaFuncao } from '@/core/domain/mesma-funcao';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { usePassoDaFolha } from '@/design/kit/passos-da-folha';
import { selecionado } from '@/design/kit/selecionado';
import { Vazio } from '@/design/kit/Vazio';
import { porEsquema, raios, useCores, useEsquemaDeCor } from '@/design/theme';
import { iconeDaFuncao } from '@/features/schedules/icone-da-funcao';

type EscolherFuncaoProps = {
  /**
   * Each name serves as React key, label and reported value, so a name may stand in the list only
   * once.
   */
  funcoes: readonly string[];
  /** The role that is being replaced. */
  atual?: string;
  /**
   * Gets the name as the list spells it, also when the role already marked is pressed again.
   */
  aoEscolher: (funcao: string) => void;
  aoVoltar: () => void;
};

/** What a person does in the schedule. */
export function EscolherFuncao({ funcoes, atual = '', aoEscolher, aoVoltar }: EscolherFuncaoProps) {
  const { folha, forte } = useEstilosDaGestao();
  const estilos = porTema[useEsquemaDeCor()];
  const { texto, tintaSelecao } = useCores();
  // The same callback serves the "Voltar" button and the step registered here, so both ways back
  // end alike.
  usePassoDaFolha(aoVoltar);
  return (
    <View style={folha}>
      {funcoes.length === 0 ? (
        <Vazio titulo="Este ministério ainda não tem funções">
          Cadastre as funções na Gestão do ministério para escalar por aqui.
        </Vazio>
      ) : (
        funcoes.map((funcao) => {
          // The capital letter matters: JSX takes a lowercase tag for a native element, not for a
          // component held in a variable.
          const Icone = iconeDaFuncao(funcao);
          // Compared through mesmaFuncao, the domain's own rule for equal roles, rather than with
          // ===.
          const escolhida = mesmaFuncao(funcao, atual);
          return (
            <Pressable
              key={funcao}
              role="button"
              aria-label={funcao}
              {...selecionado(escolhida)}
              onPress={() => aoEscolher(funcao)}
              style={({ pressed }) => [
                estilos.funcao,
                escolhida && estilos.escolhida,
                pressed && estilos.pressionada,
              ]}
            >
              <Icone size={20} color={escolhida ? tintaSelecao : texto} />
              <Text style={[forte, estilos.texto, escolhida && { color: tintaSelecao }]}>
                {funcao}
              </Text>
            </Pressable>
          );
        })
      )}
      <BotaoLargo secundaria onPress={aoVoltar}>
        Voltar
      </BotaoLargo>
    </View>
  );
}

/**
 * Built once per colour scheme when the module loads; the component picks its set with
 * useEsquemaDeCor.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    funcao: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 56,
      paddingVertical: 10,
      paddingHorizontal: 16,
      borderWidth: 1,
      borderColor: cores.linha,
      borderRadius: raios.cartao,
      backgroundColor: cores.superficie,
    },
    escolhida: { borderColor: cores.selecao, backgroundColor: cores.selecaoSuave },
    pressionada: { opacity: 0.75 },
    texto: { flexShrink: 1 },
  }),
);
