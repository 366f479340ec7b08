/*
 * Lets a form choose one person from a list. The form owns the choice as a `pessoaId`, and this
 * component keeps only the search text. If the id is found among the people, that person is shown
 * with a button to change; otherwise the list appears, sorted by name and narrowed by the search.
 * Picking a row reports its id, and changing reports an empty one.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { collator } from '@/core/domain/collator';
import { semAcento } from '@/core/domain/sem-acento';
import { CampoDeBusca } from '@/design/form/CampoDeBusca';
import { CampoRotulado } from '@/design/form/CampoRotulado';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { useTextos } from '@/design/textos';

type Pessoa = { readonly pessoaId: string; readonly nome: string };

/** As many are found at a glance. */
const SEM_BUSCA = 8;
/**
 * The most rows drawn at once; a last line tells how many more were found.
 */
const MOSTRADAS = 40;

type EscolherPessoaProps<P extends Pessoa> = {
  rotulo: string;
  pessoas: readonly P[];
  /** A `pessoaId`; empty while nobody is chosen. */
  escolhida: string;
  /** The one that is shown as chosen counts: nobody else may be sent. */
  aoEscolher: (pessoaId: string) => void;
  /** Tells something of each one, such as what he or she owes. */
  detalhe?: (pessoa: P) => string | undefined;
  erro?: string;
};

/** One of the ministry's people, by name. */
export function EscolherPessoa<P extends Pessoa>({
  rotulo,
  pessoas,
  escolhida,
  aoEscolher,
  detalhe,
  erro,
}: EscolherPessoaProps<P>) {
  // Kept here and not in the list, so the text is still there when the list comes back after a
  // change.
  const [busca, setBusca] = useState('');
  const textos = useTextos();
  // An id that is no longer among `pessoas` counts as no choice: the list is shown again, though
  // the form still holds the id.
  const pessoa = pessoas.find(({ pessoaId }) => pessoaId === escolhida);

  if (pessoa) {
    // Asked anew at each render, so the detail follows the person's current data.
    const texto = detalhe?.(pessoa);
    return (
      <CampoRotulado rotulo={rotulo}>
        <View style={estilos.escolhida}>
          <View style={estilos.textos}>
            <Text style={textos.forte}>{pessoa.nome}</Text>
            {texto ? <Text style={textos.textoSecundario}>{texto}</Text> : null}
          </View>
          <BotaoPequeno
            label="Trocar"
            rotuloAcessivel={`Trocar ${pessoa.nome}`}
            onPress={() => aoEscolher('')}
          />
        </View>
      </CampoRotulado>
    );
  }
  // `erro` is passed on only here, where nobody is shown as chosen.
  return (
    <CampoRotulado rotulo={rotulo} erro={erro}>
      {pessoas.length > SEM_BUSCA ? (
        <CampoDeBusca placeholder="Buscar pelo nome" valor={busca} aoMudar={setBusca} />
      ) : null}
      <Achadas pessoas={pessoas} busca={busca} aoEscolher={aoEscolher} detalhe={detalhe} />
    </CampoRotulado>
  );
}

type AchadasProps<P extends Pessoa> = Pick<
  EscolherPessoaProps<P>,
  'pessoas' | 'aoEscolher' | 'detalhe'
> & { busca: string };

/**
 * Sorts a copy, because `pessoas` is readonly and belongs to the caller. Each person stays paired
 * with the folded name, so the row can show the name as it is written.
 */
function Achadas<P extends Pessoa>({ pessoas, busca, aoEscolher, detalhe }: AchadasProps<P>) {
  // Folding is slow on the phone: once for each list, not for each letter typed.
  const porNome = [...pessoas]
    .sort((a, b) => collator.compare(a.nome, b.nome))
    .map((pessoa) => ({ pessoa, dobrado: semAcento(pessoa.nome) }));
  // The search must be folded by the same function as the names, or the two could not be compared.
  const termo = semAcento(busca);
  // Matches anywhere in the name, so a surname finds someone too; the order by name is kept.
  const achadas = porNome.filter(({ dobrado }) => dobrado.includes(termo));
  // 57 found leave 17 for the last line; with 40 or fewer it is zero or negative and the line is
  // left out.
  const restantes = achadas.length - MOSTRADAS;
  return (
    <Cartao>
      {achadas.slice(0, MOSTRADAS).map(({ pessoa }, indice) => (
        <Linha
          key={pessoa.pessoaId}
          primeira={indice === 0}
          titulo={pessoa.nome}
          subtitulo={detalhe?.(pessoa)}
          accessibilityLabel={`Escolher ${pessoa.nome}`}
          onPress={() => aoEscolher(pessoa.pessoaId)}
        />
      ))}
      {achadas.length === 0 ? <Linha primeira titulo="Ninguém com esse nome." /> : null}
      {restantes > 0 ? <Linha titulo={`E mais ${restantes}. Busque pelo nome.`} /> : null}
    </Cartao>
  );
}

const estilos = StyleSheet.create({
  escolhida: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12 },
  textos: { flexGrow: 1, flexShrink: 1, flexBasis: 160 },
});
