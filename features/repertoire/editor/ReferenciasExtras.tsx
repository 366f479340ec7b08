/*
 * Edits a list of titled links without holding a copy of it. The texts shown come from
 * `versao.referencias`; typing and adding send a whole new list through `aoMudar`, while removing
 * sends just an index through `aoRemover`. The new texts appear once the parent passes the changed
 * list back in.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Referencia } from '@/core/data/repertoire';
import { useTravado } from '@/design/form/travado';
import { Plus, X } from '@/design/icons';
import { BotaoRedondo } from '@/design/kit/BotaoRedondo';
import { textos } from '@/design/textos';
import { porEsquema, raios, useCores, useEsquemaDeCor } from '@/design/theme';
import { BotaoComIcone } from '@/features/repertoire/editor/BotaoComIcone';
import { TextInput } from '@/platform/text-input';

type ReferenciasExtrasProps = {
  /**
   * Only the links are asked for, so a whole version draft fits here too.
   */
  versao: { referencias: readonly Referencia[] };
  /**
   * Adding appends a link with both texts empty, so the list can hold blank entries until someone
   * fills them in.
   */
  aoMudar: (referencias: Referencia[]) => void;
  /**
   * Counts from 0, unlike the spoken labels, which count from 1. The caller takes the entry out of
   * the list.
   */
  aoRemover: (indice: number) => void;
};

/** Links of any other kind, each with a title of its own. */
export function ReferenciasExtras({
  versao: { referencias },
  aoMudar,
  aoRemover,
}: ReferenciasExtrasProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { textoSecundario } = useCores();
  // While this is true, both inputs of a link refuse typing but still show their text.
  const travado = useTravado();
  const mudar = (indice: number, mudanca: Partial<Referencia>) =>
    aoMudar(referencias.map((outra, i) => (i === indice ? { ...outra, ...mudanca } : outra)));
  return (
    <View style={estilos.campo}>
      <Text style={estilos.rotulo}>Outros links</Text>
      {referencias.map(({ titulo, url }, indice) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: both texts change while they are typed.
        <View key={indice} style={estilos.link}>
          <View style={estilos.entradas}>
            <TextInput
              aria-label={`Título do link ${indice + 1}`}
              placeholder="Título (ex.: Arranjo atualizado)"
              placeholderTextColor={textoSecundario}
              value={titulo}
              editable={!travado}
              onChangeText={(novo) => mudar(indice, { titulo: novo })}
              style={estilos.entrada}
            />
            <TextInput
              aria-label={`Endereço do link ${indice + 1}`}
              placeholder="https://…"
              placeholderTextColor={textoSecundario}
              value={url}
              editable={!travado}
              onChangeText={(novo) => mudar(indice, { url: novo })}
              keyboardType="url"
              autoCapitalize="none"
              autoCorrect={false}
              style={[estilos.entrada, estilos.segunda]}
            />
          </View>
          <BotaoRedondo
            rotulo={`Tirar o link ${titulo.trim() || indice + 1}`}
            onPress={() => aoRemover(indice)}
          >
            <X size={18} color={textoSecundario} />
          </BotaoRedondo>
        </View>
      ))}
      <BotaoComIcone
        rotulo="Adicionar link"
        Icone={Plus}
        onPress={() => aoMudar([...referencias, { titulo: '', url: '' }])}
      />
    </View>
  );
}

/**
 * One style sheet per colour scheme, picked in the component by `useEsquemaDeCor`. In `entradas`,
 * `minWidth: 0` lets the inputs shrink below the width of their text, which leaves room for the
 * remove button beside them.
 */
const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    campo: { gap: 8 },
    rotulo: textos[esquema].rotuloDoCampo,
    link: {
      flexDirection: 'row',
      alignItems: 'center',
      borderWidth: 1,
      borderColor: cores.linha,
      borderRadius: raios.cartao,
      backgroundColor: cores.superficie,
    },
    entradas: { flexGrow: 1, flexShrink: 1, flexBasis: 0, minWidth: 0 },
    entrada: {
      ...textos[esquema].entrada,
      minHeight: 46,
      paddingVertical: 8,
      paddingHorizontal: 14,
    },
    segunda: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: cores.linha },
  }),
);
