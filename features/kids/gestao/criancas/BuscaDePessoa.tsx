/*
 * Searches the church's people while a name is typed and offers those found as rows to press, each
 * of which links that person as a guardian. The hook behind the field holds the text, the state of
 * the search and what was found; this component leaves out whoever is linked already and draws the
 * rest. A press hands the person to aoEscolher, and the answer decides whether the field is
 * emptied. The write itself belongs to the caller, who also reports through ocupado that one is
 * running.
 */
import { Text, View } from 'react-native';
import { mensagemDoErro } from '@/design/feedback/acao';
import { Carregando } from '@/design/feedback/Carregando';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { useBuscaAoDigitar } from '@/design/form/busca-ao-digitar';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { UserRoundPlus } from '@/design/icons';
import { Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { Rosto } from '@/design/kit/Rosto';
import { useAVista } from '@/design/list/a-vista';
import { useCores } from '@/design/theme';
import { buscarPessoasParaVincular, buscaValida } from '@/features/kids/gestao/dados';
import type { PessoaParaVincular } from '@/features/kids/gestao/registros';
import type { Gestao } from '@/features/management/gestao';

type BuscaDePessoaProps = {
  gestao: Gestao;
  /** The ids of those who are guardians already. */
  jaLigadas: ReadonlySet<string>;
  /**
   * While this is true the rows are dimmed and their presses ignored, but the field still takes
   * text.
   */
  ocupado: boolean;
  /** Whether the link was made. */
  aoEscolher: (pessoa: PessoaParaVincular) => Promise<boolean>;
};

/** Finds somebody of the church to become a guardian. */
export function BuscaDePessoa({ gestao, jaLigadas, ocupado, aoEscolher }: BuscaDePessoaProps) {
  const { api } = gestao.resources;
  // The hook asks buscaValida whether a text is enough to search for, and the help text below the
  // field asks the same function, so the hint and the search follow one rule.
  const { texto, buscar, estado, achados, tentarDeNovo } = useBuscaAoDigitar({
    procurar: (termo, signal) => buscarPessoasParaVincular(api, termo, signal),
    basta: buscaValida,
    pausaMs: 300,
  });
  const { textoSecundario } = useEstilosDaGestao();
  const cores = useCores();
  // Runs on what the search brought, so the text for nobody found goes by what is left here. With
  // a, b and c found and b linked already, a and c are drawn; with all three linked, none is, and
  // that text appears.
  const pessoas = achados.filter(({ id }) => !jaLigadas.has(id));
  // They come in below the field, where the keyboard would lie over them.
  const resultados = useAVista(pessoas.length > 0 && achados);

  // A link that wasn't made leaves the text as it was, so the same person can be pressed again
  // without a new search. Once it was made, the empty text goes through buscar, the same way as
  // typing.
  const escolher = async (pessoa: PessoaParaVincular) => {
    if (await aoEscolher(pessoa)) buscar('');
  };

  return (
    <>
      <CampoDeTexto
        rotulo="Vincular responsável"
        value={texto}
        onChangeText={buscar}
        onSubmitEditing={tentarDeNovo}
        placeholder="Buscar pessoa pelo nome…"
        autoCapitalize="words"
        autoCorrect={false}
        returnKeyType="search"
        ajuda={buscaValida(texto) ? undefined : 'Digite ao menos 2 letras.'}
        erro={
          estado.tipo === 'erro'
            ? mensagemDoErro(estado.erro, 'Não foi possível buscar. Verifique a conexão.')
            : undefined
        }
      />
      {estado.tipo === 'buscando' ? <Carregando texto="Buscando…" /> : null}
      {estado.tipo === 'pronto' && pessoas.length === 0 ? (
        <Text style={textoSecundario}>
          Nenhuma pessoa encontrada. O responsável precisa ter cadastro em Pessoas.
        </Text>
      ) : null}
      {pessoas.length > 0 ? (
        <View ref={resultados}>
          <Cartao>
            {pessoas.map((pessoa, indice) => (
              <Linha
                key={pessoa.id}
                primeira={indice === 0}
                // Two people may share a name.
                inicio={
                  <Rosto nome={pessoa.nome} foto={pessoa.foto} baseUrl={api.baseUrl} tamanho={40} />
                }
                titulo={pessoa.nome}
                fim={<UserRoundPlus size={18} color={cores.textoSecundario} />}
                accessibilityLabel={`Vincular ${pessoa.nome}`}
                onPress={() => {
                  // The row gets no disabled state, only a paler look, so this check is what keeps
                  // a second press from starting another link while one is being written.
                  if (!ocupado) escolher(pessoa);
                }}
                style={ocupado && { opacity: 0.45 }}
              />
            ))}
          </Cartao>
        </View>
      ) : null}
    </>
  );
}
