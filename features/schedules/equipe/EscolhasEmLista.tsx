/*
 * Lets any number of people, songs or roles be ticked in a searchable list. The caller owns the
 * ticks and gets a whole new list of ids after each tap.
 */
import { AvatarDeIniciais } from '@/design/kit/AvatarDeIniciais';
import { EscolherDaLista } from '@/design/kit/EscolherDaLista';
import { iniciais } from '@/design/kit/nomes';
import type { OpcoesDosFiltros } from '@/features/schedules/equipe/filtros-das-escalas';
import {
  escolhasDoFiltro,
  type FiltroDeLista,
} from '@/features/schedules/equipe/filtros-em-palavras';

/**
 * The Record type demands a text for each list filter, so a new filter doesn't compile without
 * one.
 */
const BUSCAR: Readonly<Record<FiltroDeLista, string>> = {
  pessoas: 'Buscar pessoa',
  musicas: 'Buscar música',
  funcoes: 'Buscar função',
};

type EscolhasEmListaProps = {
  filtro: FiltroDeLista;
  opcoes: OpcoesDosFiltros;
  /** In the order in which they were chosen. */
  marcadas: readonly string[];
  aoMudar: (marcadas: string[]) => void;
};

/** All people, songs or roles of the ministry's schedules, any of them to be ticked. */
export function EscolhasEmLista({ filtro, opcoes, marcadas, aoMudar }: EscolhasEmListaProps) {
  // Only people get an avatar with initials; for songs and roles inicio is false, which React
  // draws as nothing.
  const itens = escolhasDoFiltro(filtro, opcoes).map((escolha) => ({
    ...escolha,
    inicio: filtro === 'pessoas' && (
      <AvatarDeIniciais iniciais={iniciais(escolha.texto)} tamanho={32} fontSize={12} />
    ),
  }));
  // A tap takes out an id that is there and appends one that isn't. From ['a', 'b'], tapping 'a'
  // gives ['b'] and tapping 'c' gives ['a', 'b', 'c'].
  return (
    <EscolherDaLista
      itens={itens}
      marcadas={marcadas}
      aoEscolher={(id) =>
        aoMudar(
          marcadas.includes(id) ? marcadas.filter((outra) => outra !== id) : [...marcadas, id],
        )
      }
      placeholder={BUSCAR[filtro]}
    />
  );
}
