/*
 * Shows the first page of the filters: a switch for the member's own schedules and a row for each
 * other filter, with its present value in words. It works on the copy that the sheet holds and
 * changes nothing itself. The switch reports a whole new copy, while the rows only ask for another
 * page, where that filter is then set.
 */
import type { LucideIcon } from 'lucide-react-native';
import { StyleSheet, Text, View } from 'react-native';
import { Chave } from '@/design/form/Chave';
import { ChevronRight, Guitar, LockKeyhole, Music, UserRoundCheck, Users } from '@/design/icons';
import { BlocoDeCartao, Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { porEsquema, raios, theme, useCores, useEsquemaDeCor } from '@/design/theme';
import type {
  FiltrosDasEscalas,
  OpcoesDosFiltros,
} from '@/features/schedules/equipe/filtros-das-escalas';
import {
  type PaginaDosFiltros,
  valorDoFiltro,
  valorDoTipo,
} from '@/features/schedules/equipe/filtros-em-palavras';

type FiltrosPrincipaisProps = {
  /**
   * Treated as read-only; a change spreads it into a new object, so the other filters are kept.
   */
  copia: FiltrosDasEscalas;
  /**
   * Expects the full set of filters, not only the one that changed.
   */
  aoMudar: (copia: FiltrosDasEscalas) => void;
  aoIr: (pagina: PaginaDosFiltros) => void;
  /**
   * Used to put the chosen ids into words, and to tell whether there are songs to filter by.
   */
  opcoes: OpcoesDosFiltros;
  ministerio: string;
};

/** All filters with what they are set to; each but the first opens a page of its own. */
export function FiltrosPrincipais({
  copia,
  aoMudar,
  aoIr,
  opcoes,
  ministerio,
}: FiltrosPrincipaisProps) {
  // The row for songs is left out when the schedules have none to offer. A list counts as set once
  // it holds one entry, and the kind once it isn't 'todas': with two people and 'cultos', those
  // two rows are emphasised.
  return (
    <>
      <Cartao>
        <BlocoDeCartao style={estilos.chave}>
          <QuadradoDoIcone Icone={UserRoundCheck} />
          <View style={estilos.aoLado}>
            <Chave
              rotulo="Só as que eu participo"
              ajuda="Esconde as escalas sem você"
              valor={copia.soAsMinhas}
              aoMudar={(soAsMinhas) => aoMudar({ ...copia, soAsMinhas })}
            />
          </View>
        </BlocoDeCartao>
      </Cartao>
      <Cartao>
        <LinhaDoFiltro
          primeira
          Icone={Users}
          titulo="Pessoas"
          valor={valorDoFiltro('pessoas', copia, opcoes)}
          ligado={copia.pessoas.length > 0}
          onPress={() => aoIr('pessoas')}
        />
        {opcoes.musicas.length > 0 ? (
          <LinhaDoFiltro
            Icone={Music}
            titulo="Músicas"
            valor={valorDoFiltro('musicas', copia, opcoes)}
            ligado={copia.musicas.length > 0}
            onPress={() => aoIr('musicas')}
          />
        ) : null}
        <LinhaDoFiltro
          Icone={Guitar}
          titulo="Funções"
          valor={valorDoFiltro('funcoes', copia, opcoes)}
          ligado={copia.funcoes.length > 0}
          onPress={() => aoIr('funcoes')}
        />
        <LinhaDoFiltro
          Icone={LockKeyhole}
          titulo="Tipo"
          valor={valorDoTipo(copia.tipo, ministerio)}
          ligado={copia.tipo !== 'todas'}
          onPress={() => aoIr('tipo')}
        />
      </Cartao>
    </>
  );
}

type LinhaDoFiltroProps = {
  Icone: LucideIcon;
  titulo: string;
  valor: string;
  /**
   * Whether the filter narrows anything; it changes only the look of the value.
   */
  ligado: boolean;
  /**
   * Left out on all rows but the top one of the card.
   */
  primeira?: boolean;
  onPress: () => void;
};

/**
 * The label joins title and value, such as "Tipo: " followed by the chosen kind, so a screen
 * reader hears the setting with its name. The value is cut to one line on screen, but the label
 * holds it in full.
 */
function LinhaDoFiltro({ Icone, titulo, valor, ligado, primeira, onPress }: LinhaDoFiltroProps) {
  // Named apart from the estilos of the module, which this row uses as well for its height.
  const doTema = porTema[useEsquemaDeCor()];
  const { textoSecundario } = useCores();
  return (
    <Linha
      primeira={primeira}
      accessibilityLabel={`${titulo}: ${valor}`}
      onPress={onPress}
      style={estilos.linha}
      inicio={<QuadradoDoIcone Icone={Icone} />}
      titulo={<Text style={doTema.titulo}>{titulo}</Text>}
      subtitulo={
        <Text numberOfLines={1} style={[doTema.valor, ligado && doTema.ligado]}>
          {valor}
        </Text>
      }
      fim={<ChevronRight size={18} color={textoSecundario} />}
    />
  );
}

/**
 * Hidden from screen readers, as the icon adds nothing to the title beside it. The prop is
 * capitalised because JSX takes a lowercase name for a built-in element.
 */
function QuadradoDoIcone({ Icone }: { Icone: LucideIcon }) {
  const { texto, superficie2 } = useCores();
  return (
    <View aria-hidden style={[estilos.quadrado, { backgroundColor: superficie2 }]}>
      <Icone size={19} color={texto} />
    </View>
  );
}

/**
 * Sizes and layout only; colours are added where they are drawn or come from the styles by scheme.
 */
const estilos = StyleSheet.create({
  chave: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 10,
    paddingHorizontal: 16,
  },
  aoLado: { flex: 1 },
  linha: { minHeight: 60 },
  quadrado: {
    width: 38,
    height: 38,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: raios.controle,
  },
});

/**
 * The entry ligado is laid over valor and replaces just its font and colour, so size and line
 * height stay the same when a filter is set.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    titulo: {
      fontFamily: theme.fonts.semibold,
      fontSize: 15,
      lineHeight: 21,
      color: cores.texto,
    },
    valor: {
      fontFamily: theme.fonts.regular,
      fontSize: 13.5,
      lineHeight: 19,
      color: cores.textoSecundario,
    },
    ligado: { fontFamily: theme.fonts.semibold, color: cores.tintaSelecao },
  }),
);
