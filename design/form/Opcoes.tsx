/*
 * Draws a labelled row of pills to choose from, and speaks them as radios, checkboxes or pressed
 * buttons. It holds no choice of its own: the marks come from valor at each drawing, and a press
 * only reports one option's value through aoMudar, so nothing changes until the parent hands down
 * a new valor. A locked form stops all the pills, an option's desabilitada just its own. Label,
 * help and error are left to CampoRotulado.
 */
import type { Ref } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { CampoRotulado } from '@/design/form/CampoRotulado';
import { useTravado } from '@/design/form/travado';
import type { OpcaoDeEscolha } from '@/design/kit/OpcaoDeEscolha';
import { selecionado } from '@/design/kit/selecionado';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';
import { comEspaco } from '@/platform/space-key';

type OpcoesProps<T> = {
  rotulo: string;
  /**
   * Their values must differ as text too, since String(valor) is the key: 1 and '1' would clash.
   */
  opcoes: readonly OpcaoDeEscolha<T>[];
  /** The chosen value; with `multipla` the list of them. */
  valor: T | readonly T[] | null | undefined;
  /** The value of the pill that was pressed, chosen before or not: the form decides what follows. */
  aoMudar: (valor: T) => void;
  multipla?: boolean;
  /** They choose what a page shows, or how money goes, and are buttons that stay pressed. */
  botoes?: boolean;
  rotuloOculto?: boolean;
  ajuda?: string;
  erro?: string;
  ref?: Ref<View>;
};

/**
 * With multipla the caller adds or removes the value itself: with [1, 2] chosen, pressing 2 calls
 * aoMudar(2), not aoMudar([1]).
 */
export function Opcoes<T>({
  rotulo,
  opcoes,
  valor,
  aoMudar,
  multipla = false,
  botoes = false,
  rotuloOculto,
  ajuda,
  erro,
  ref,
}: OpcoesProps<T>) {
  const estilos = porTema[useEsquemaDeCor()];
  const travado = useTravado();
  // The shape of valor decides here, not multipla: a list marks each option it includes, a single
  // value the one equal to it. Objects match by reference, so an equal copy isn't marked.
  const estaMarcada = (opcao: T) =>
    Array.isArray(valor) ? valor.includes(opcao) : valor === opcao;
  // botoes wins over multipla. Checkboxes get no group role, and then no group label either, as
  // the aria-label below hangs on this value.
  const grupo = botoes ? 'group' : multipla ? undefined : 'radiogroup';
  return (
    <CampoRotulado ref={ref} rotulo={rotulo} rotuloOculto={rotuloOculto} ajuda={ajuda} erro={erro}>
      <View role={grupo} aria-label={grupo && rotulo} style={estilos.pilulas}>
        {opcoes.map((opcao) => {
          const marcada = estaMarcada(opcao.valor);
          const parada = travado || opcao.desabilitada === true;
          const pressionar = () => {
            // The same function goes to onPress and to comEspaco, so it checks for itself and
            // doesn't lean on the Pressable's disabled alone.
            if (!parada) aoMudar(opcao.valor);
          };
          // Later styles win: a marked pill shows the selection's border even when there is an
          // error, and only the unmarked ones turn to the error's colour.
          return (
            <Pressable
              key={String(opcao.valor)}
              aria-label={opcao.rotuloAcessivel ?? opcao.rotulo}
              {...(botoes
                ? { role: 'button', ...selecionado(marcada) }
                : { role: multipla ? 'checkbox' : 'radio', 'aria-checked': marcada })}
              aria-disabled={parada}
              disabled={parada}
              hitSlop={4}
              onPress={pressionar}
              {...(botoes ? undefined : comEspaco(pressionar))}
              style={({ pressed }) => [
                estilos.pilula,
                erro ? estilos.comErro : undefined,
                marcada && estilos.marcada,
                pressed && estilos.pressionada,
                parada && estilos.desabilitada,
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

/**
 * The gap of 8 is twice the hitSlop of 4, so the touch areas of neighbouring pills meet without
 * overlapping.
 */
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
    comErro: { borderColor: cores.destrutivo },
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
