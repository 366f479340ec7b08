/*
 * Draws the text field of the sign-in forms in one of two looks: a bare box, or a taller frame
 * that also holds an icon and an accessory. The input is the same in both, but in the frame the
 * border, error and locked styles move to the view around it. The only state is whether it has the
 * focus; text and handlers pass through from the caller, and the error's words stand underneath.
 */
import type { LucideIcon } from 'lucide-react-native';
import { type ComponentProps, type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { misturarCores } from '@/design/colors';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { textos } from '@/design/textos';
import { porEsquema, raios, useCores, useEsquemaDeCor } from '@/design/theme';
import { TextInput } from '@/platform/text-input';

type AuthInputProps = ComponentProps<typeof TextInput> & {
  /** Drawn at the start of the field. */
  icone?: LucideIcon;
  /** Drawn at its end. */
  acessorio?: ReactNode;
  /** Red, with these words under it. */
  erro?: string;
  /** The taller look, which a field with an icon or an accessory has by itself. */
  emMoldura?: boolean;
};

export function AuthInput({
  icone: Icone,
  acessorio,
  erro,
  emMoldura,
  editable = true,
  onFocus,
  onBlur,
  style,
  ...campo
}: AuthInputProps) {
  const [focado, setFocado] = useState(false);
  const cores = useCores();
  const estilos = porTema[useEsquemaDeCor()];
  // Only undefined counts as absent. An accessory of null or false still brings the frame, and
  // emMoldura={false} does not take it away from a field with an icon.
  const moldura = emMoldura || Icone !== undefined || acessorio !== undefined;

  // Keep a field to one look while it is mounted: moving the input into or out of the frame makes
  // React mount it anew, and the focus is lost.
  const entrada = (
    <TextInput
      {...campo}
      accessibilityHint={erro}
      editable={editable}
      placeholderTextColor={cores.textoSecundario}
      onFocus={(evento) => {
        // The caller's handlers are taken out of the props and called from here; left in the
        // spread, they would be replaced by these.
        setFocado(true);
        onFocus?.(evento);
      }}
      onBlur={(evento) => {
        setFocado(false);
        onBlur?.(evento);
      }}
      style={[
        estilos.texto,
        moldura ? estilos.textoNaMoldura : estilos.caixa,
        !moldura && focado && estilos.focada,
        !moldura && Boolean(erro) && estilos.comErro,
        !moldura && !editable && estilos.travada,
        style,
      ]}
    />
  );
  return (
    <>
      {moldura ? (
        <View
          style={[
            estilos.moldura,
            focado && estilos.focada,
            focado && estilos.molduraFocada,
            Boolean(erro) && estilos.comErro,
            !editable && estilos.travada,
          ]}
        >
          {Icone && (
            <Icone
              size={18}
              strokeWidth={1.9}
              color={focado ? cores.primaria : cores.textoSecundario}
              aria-hidden
            />
          )}
          {entrada}
          {acessorio}
        </View>
      ) : (
        entrada
      )}
      <TextoDeErro texto={erro} />
    </>
  );
}

/**
 * The order in which these are applied matters: the error's border comes after the focused one, so
 * a wrong field stays red while it is corrected. The framed input is 50 high because the frame's
 * 52 include a border of 1 above and below. Locking fades the frame as a whole, icon and accessory
 * included, so the input inside is not faded a second time.
 */
const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    texto: {
      ...textos[esquema].entrada,
      // The border already shows the focus; the browser would add its own line.
      outlineWidth: 0,
      outlineStyle: 'solid',
    },
    caixa: {
      minHeight: 44,
      paddingVertical: 10,
      paddingHorizontal: 14,
      borderWidth: 1,
      borderColor: cores.linha,
      borderRadius: raios.controle,
      backgroundColor: cores.superficie,
    },
    moldura: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 10,
      minHeight: 52,
      paddingHorizontal: 14,
      borderWidth: 1,
      borderColor: cores.linha,
      borderRadius: raios.controle,
      backgroundColor: misturarCores(cores.fundo, 0.6, cores.superficie),
    },
    textoNaMoldura: {
      flex: 1,
      minWidth: 0,
      minHeight: 50,
      paddingVertical: 0,
      paddingHorizontal: 0,
    },
    focada: { borderColor: cores.primaria },
    comErro: { borderColor: cores.destrutivo },
    molduraFocada: { backgroundColor: cores.superficie },
    travada: { opacity: 0.6 },
  }),
);
