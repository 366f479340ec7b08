import { Pressable, StyleSheet, Text, View } from 'react-native';
import { CampoRotulado } from '@/design/form/CampoRotulado';
import type { OpcaoDeEscolha } from '@/design/kit/OpcaoDeEscolha';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';
import { comEspaco } from '@/platform/space-key';

type OpcoesProps<T> = {
  rotulo: string;
  opcoes: readonly OpcaoDeEscolha<T>[];
  /** The chosen value; with `multipla` the list of them. */
  valor: T | readonly T[] | null | undefined;
  /** The value of the pill that was pressed, chosen before or not: the form decides what follows. */
  aoMudar: (valor: T) => void;
  multipla?: boolean;
  ajuda?: string;
  erro?: string;
};

export function Opcoes<T>({
  rotulo,
  opcoes,
  valor,
  aoMudar,
  multipla = false,
  ajuda,
  erro,
}: OpcoesProps<T>) {
  const estilos = porTema[useEsquemaDeCor()];
  const estaMarcada = (opcao: T) =>
    Array.isArray(valor) ? valor.includes(opcao) : valor === opcao;
  return (
    <CampoRotulado rotulo={rotulo} ajuda={ajuda} erro={erro}>
      <View
        role={multipla ? undefined : 'radiogroup'}
        aria-label={multipla ? undefined : rotulo}
        style={estilos.pilulas}
      >
        {opcoes.map((opcao) => {
          const marcada = estaMarcada(opcao.valor);
          const pressionar = () => {
            if (!opcao.desabilitada) aoMudar(opcao.valor);
          };
          return (
            <Pressable
              key={String(opcao.valor)}
              role={multipla ? 'checkbox' : 'radio'}
              aria-label={opcao.rotuloAcessivel ?? opcao.rotulo}
              aria-checked={marcada}
              aria-disabled={opcao.desabilitada === true}
              disabled={opcao.desabilitada === true}
              hitSlop={4}
              onPress={pressionar}
              {...comEspaco(pressionar)}
              style={({ pressed }) => [
                estilos.pilula,
                marcada && estilos.marcada,
                pressed && estilos.pressionada,
                opcao.desabilitada && estilos.desabilitada,
              ]}
            >
              <Text style={[estilos.texto, marcada && estilos.textoDaMarcada]}>{opcao.rotulo}</Text>
            </Pressable>
          );
        })}
      </View>
    </CampoRotulado>
  );
}

const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    pilulas: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
    pilula: {
      minWidth: 44,
      minHeight: 44,
      maxWidth: '100%',
      alignItems: 'center',
      justifyContent: 'center',
      paddingVertical: 8,
      paddingHorizontal: 14,
      borderRadius: raios.pilula,
      borderWidth: 1,
      borderColor: cores.linha,
      backgroundColor: cores.superficie,
    },
    marcada: { borderColor: cores.selecao, backgroundColor: cores.selecao },
    pressionada: { opacity: 0.75 },
    desabilitada: { opacity: 0.45 },
    texto: {
      fontFamily: theme.fonts.semibold,
      fontSize: 14,
      lineHeight: 19,
      textAlign: 'center',
      color: cores.texto,
    },
    textoDaMarcada: { color: cores.sobreSelecao },
  }),
);
