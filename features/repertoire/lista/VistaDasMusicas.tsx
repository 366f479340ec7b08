/*
 * Draws the repertoire's songs, narrowed by a search text and a set of filters that the parent
 * owns. The songs go through filtrarMusicas and then usePaginacao, and what the page holds becomes
 * the rows. Each applied filter also becomes a chip that carries the filter set left without it; a
 * tap hands that set to the parent, and the list is worked out again from the new props. The only
 * state here is the paging, inside its hook.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Musica } from '@/core/data/repertoire';
import { contagem } from '@/core/domain/contagem';
import { SlidersHorizontal, X } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPilula } from '@/design/kit/BotaoPilula';
import { Cartao } from '@/design/kit/Cartao';
import { GradeDeChips } from '@/design/kit/ChipDeEscolha';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useTextos } from '@/design/textos';
import { porEsquema, raios, theme, useCores, useEsquemaDeCor } from '@/design/theme';
import {
  type FiltrosDoRepertorio,
  quantosFiltros,
  SEM_FILTROS,
  TIPOS_DE_REFERENCIA,
  type TipoDeReferencia,
} from '@/features/repertoire/filtros';
import { LinhaDaMusica } from '@/features/repertoire/LinhaDaMusica';
import { MaisDaLista } from '@/features/repertoire/lista/MaisDaLista';
import { usePaginacao } from '@/features/repertoire/lista/paginacao';
import { filtrarMusicas, OUTRA_PALAVRA } from '@/features/repertoire/musicas';

type VistaDasMusicasProps = {
  /** All of the repertoire. */
  musicas: readonly Musica[];
  /**
   * As typed, spaces included. It is trimmed here only to decide whether the line of totals shows.
   */
  busca: string;
  filtros: FiltrosDoRepertorio;
  /**
   * Takes the whole new set, not just the part that changed.
   */
  aoMudarFiltros: (filtros: FiltrosDoRepertorio) => void;
  aoAbrirFiltros: () => void;
  aoAbrir: (musica: Musica) => void;
  /** Missing for who may not. */
  aoCriar?: () => void;
};

/**
 * The empty repertoire is tested before the empty result, because without songs the result is
 * empty too and the wrong message would show. The filter button and the chips stand above these
 * cases, so filters can still be taken off when nothing is found. With both a search and filters
 * on, an empty result offers to clear the filters and leaves the search text alone.
 */
export function VistaDasMusicas({
  musicas,
  busca,
  filtros,
  aoMudarFiltros,
  aoAbrirFiltros,
  aoAbrir,
  aoCriar,
}: VistaDasMusicasProps) {
  const { textoSecundario } = useTextos();
  const ativos = quantosFiltros(filtros);
  const achadas = filtrarMusicas(musicas, busca, filtros);
  // The key holds both the search and the filters, so a change in either goes back to the first 30
  // entries, while a change in the songs alone keeps the limit reached. Stringifying drops an
  // undefined `tom`, so a set with it cleared gives the same key as one that never had it.
  const pagina = usePaginacao(achadas, JSON.stringify([busca, filtros]));

  return (
    <View style={estilos.vista}>
      <GradeDeChips>
        <BotaoPilula
          rotulo={ativos > 0 ? `Filtros · ${ativos}` : 'Filtros'}
          rotuloAcessivel={ativos > 0 ? `Filtros, ${ativos} ativos` : 'Filtros'}
          selecionado={ativos > 0}
          Icone={SlidersHorizontal}
          onPress={aoAbrirFiltros}
          testID="repertorio-filtros"
        />
        {umPorUm(filtros).map(({ chave, texto, sem }) => (
          <FiltroAplicado key={chave} texto={texto} aoTirar={() => aoMudarFiltros(sem)} />
        ))}
      </GradeDeChips>
      {musicas.length === 0 ? (
        <Vazio titulo="O repertório ainda está vazio">
          {aoCriar
            ? 'Cadastre a primeira música ou importe a planilha pelo painel.'
            : 'Quando a liderança cadastrar as músicas, elas aparecem aqui.'}
        </Vazio>
      ) : achadas.length === 0 ? (
        <Vazio titulo="Nenhuma música encontrada">
          {ativos > 0 ? (
            <BotaoLargo secundaria onPress={() => aoMudarFiltros(SEM_FILTROS)}>
              Limpar filtros
            </BotaoLargo>
          ) : (
            OUTRA_PALAVRA
          )}
        </Vazio>
      ) : (
        <>
          {busca.trim() !== '' || ativos > 0 ? (
            <Text style={textoSecundario}>
              {contagem(achadas.length, 'música', 'músicas')} de {musicas.length}
            </Text>
          ) : null}
          <Cartao>
            <ListaLonga
              semEstado
              itens={pagina.itens}
              chave={({ id }) => id}
              linha={(musica, indice) => (
                <LinhaDaMusica musica={musica} primeira={indice === 0} onPress={aoAbrir} />
              )}
            />
          </Cartao>
          <MaisDaLista pagina={pagina} singular="música" plural="músicas" />
          {aoCriar ? (
            <BotaoLargo secundaria onPress={aoCriar}>
              Cadastrar outra música
            </BotaoLargo>
          ) : null}
        </>
      )}
    </View>
  );
}

type UmFiltro = {
  /**
   * The React key of the chip. The prefix on classifications keeps one that is called "tom", or
   * like a reference type, from clashing with those keys.
   */
  chave: string;
  texto: string;
  /** What is left without it. */
  sem: FiltrosDoRepertorio;
};

/**
 * Splits the set into one entry for each applied value: `tom`, then classifications, then
 * references. With tom "G" and classificacoes ["Adoração", "Natal"] it gives three entries, and
 * the one for "Natal" carries tom "G" and ["Adoração"]. Each `sem` is a new object, so `filtros`
 * itself stays as it was.
 */
function umPorUm(filtros: FiltrosDoRepertorio): UmFiltro[] {
  const { tom, classificacoes, referencias } = filtros;
  // In lower case because the label follows "Com" inside the chip's text.
  const rotuloDe = (tipo: TipoDeReferencia) =>
    TIPOS_DE_REFERENCIA.find(({ id }) => id === tipo)?.rotulo.toLowerCase();
  return [
    ...(tom ? [{ chave: 'tom', texto: `Tom ${tom}`, sem: { ...filtros, tom: undefined } }] : []),
    ...classificacoes.map((nome) => ({
      chave: `classificação ${nome}`,
      texto: nome,
      sem: { ...filtros, classificacoes: classificacoes.filter((outra) => outra !== nome) },
    })),
    ...referencias.map((tipo) => ({
      chave: tipo,
      texto: `Com ${rotuloDe(tipo)}`,
      sem: { ...filtros, referencias: referencias.filter((outra) => outra !== tipo) },
    })),
  ];
}

/**
 * The whole chip is the button and the X is just a drawing in it. The visible text only names the
 * filter, so the accessible label has to say that a tap takes it off.
 */
function FiltroAplicado({ texto, aoTirar }: { texto: string; aoTirar: () => void }) {
  const chip = porTema[useEsquemaDeCor()];
  const { tintaSelecao } = useCores();
  return (
    <Pressable
      role="button"
      aria-label={`Tirar o filtro ${texto}`}
      onPress={aoTirar}
      style={({ pressed }) => [chip.caixa, pressed && estilos.pressionado]}
    >
      <Text numberOfLines={1} style={chip.texto}>
        {texto}
      </Text>
      <X size={15} color={tintaSelecao} />
    </Pressable>
  );
}

/**
 * No colours in these, so one sheet serves whatever the scheme; those that depend on it are in
 * `porTema`.
 */
const estilos = StyleSheet.create({
  vista: { gap: 12 },
  pressionado: { opacity: 0.75 },
});

/**
 * At normal text size the content needs 20 + 16 of padding + 2 of border = 38, so the minimum of
 * 44 sets the chip's height. `maxWidth` together with `flexShrink` on the text makes a long name
 * get cut short instead of pushing the X out of the chip.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    caixa: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 6,
      maxWidth: '100%',
      minHeight: 44,
      paddingVertical: 8,
      paddingHorizontal: 14,
      borderRadius: raios.pilula,
      borderWidth: 1,
      borderColor: cores.bordaSelecao,
      backgroundColor: cores.selecaoSuave,
    },
    texto: {
      flexShrink: 1,
      fontFamily: theme.fonts.medium,
      fontSize: 14,
      lineHeight: 20,
      color: cores.tintaSelecao,
    },
  }),
);
