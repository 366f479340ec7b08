/*
 * Lets the user mark, unmark and add a version's classifications. The marked names belong to the
 * parent: a chip or the text field works out a whole new list and hands it to `aoMudar`, and only
 * the text being typed is kept here. Names are compared by what `semAcento` makes of them, but
 * handed on as they were written.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { semAcento } from '@/core/domain/sem-acento';
import { useTravado } from '@/design/form/travado';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { ChipDeEscolha, GradeDeChips } from '@/design/kit/ChipDeEscolha';
import { textos } from '@/design/textos';
import { porEsquema, raios, useCores, useEsquemaDeCor } from '@/design/theme';
import { MAXIMO_DA_CLASSIFICACAO } from '@/features/repertoire/gestao/classificacoes';
import { TextInput } from '@/platform/text-input';

type EscolhaDeClassificacoesProps = {
  /** The ministry's and the song's, so that the version's own are among them. */
  opcoes: readonly string[];
  /** The version's own, in whatever spelling. */
  marcadas: readonly string[];
  /**
   * Gets the complete new list, which takes the place of `marcadas`.
   */
  aoMudar: (nomes: string[]) => void;
};

/** A version's classifications: known ones, and new ones. */
export function EscolhaDeClassificacoes({
  opcoes,
  marcadas,
  aoMudar,
}: EscolhaDeClassificacoesProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { textoSecundario } = useCores();
  const travado = useTravado();
  const [nova, setNova] = useState('');
  // The field itself keeps the text as typed: were it trimmed there, the space between two words
  // could not be written.
  const escrita = nova.trim();
  const daVersao = new Set(marcadas.map(semAcento));

  const alternar = (nome: string) => {
    const dobrado = semAcento(nome);
    // Drops every spelling of the name, not just the one on the chip.
    const resto = marcadas.filter((outra) => semAcento(outra) !== dobrado);
    // A shorter rest means the name was marked and now isn't. With "Ceia" and "Natal" marked,
    // pressing "Natal" leaves 1 of 2, so ["Ceia"] goes out; pressing "Coral" leaves both, so it is
    // added as the third.
    aoMudar(resto.length < marcadas.length ? resto : [...marcadas, nome]);
  };
  const adicionar = () => {
    // Checked here as well as on the button, since the keyboard's own key comes this way too. A
    // name that is marked already is not added twice, and the field is emptied all the same.
    if (escrita && !daVersao.has(semAcento(escrita))) aoMudar([...marcadas, escrita]);
    setNova('');
  };

  return (
    <View style={estilos.campo}>
      <Text style={estilos.rotulo}>Classificações</Text>
      {opcoes.length > 0 && (
        <GradeDeChips>
          {opcoes.map((nome) => (
            <ChipDeEscolha
              key={nome}
              rotulo={nome}
              marcado={daVersao.has(semAcento(nome))}
              aoTocar={() => alternar(nome)}
            />
          ))}
        </GradeDeChips>
      )}
      <View style={estilos.nova}>
        <TextInput
          aria-label="Nova classificação"
          placeholder="Nova classificação"
          placeholderTextColor={textoSecundario}
          value={nova}
          editable={!travado}
          onChangeText={setNova}
          onSubmitEditing={adicionar}
          maxLength={MAXIMO_DA_CLASSIFICACAO}
          autoCapitalize="sentences"
          returnKeyType="done"
          style={estilos.entrada}
        />
        <BotaoPequeno
          label="Adicionar"
          rotuloAcessivel="Adicionar classificação"
          disabled={!escrita}
          onPress={adicionar}
        />
      </View>
    </View>
  );
}

/**
 * The field asks for 160 and grows from there; where the button no longer fits beside it,
 * `flexWrap` moves it to the next line.
 */
const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    campo: { gap: 8 },
    rotulo: textos[esquema].rotuloDoCampo,
    nova: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
    entrada: {
      ...textos[esquema].entrada,
      flexGrow: 1,
      flexShrink: 1,
      flexBasis: 160,
      minWidth: 0,
      minHeight: 44,
      paddingVertical: 8,
      paddingHorizontal: 14,
      borderWidth: 1,
      borderColor: cores.linha,
      borderRadius: raios.cartao,
      backgroundColor: cores.superficie,
    },
  }),
);
