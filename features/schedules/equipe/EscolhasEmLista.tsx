import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { CampoDeBusca } from '@/design/form/CampoDeBusca';
import { Cartao } from '@/design/kit/Cartao';
import { Escolha } from '@/design/kit/Escolha';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useTextos } from '@/design/textos';
import type { OpcoesDosFiltros } from '@/features/schedules/equipe/filtros-das-escalas';
import {
  buscarEscolhas,
  escolhasDoFiltro,
  type FiltroDeLista,
} from '@/features/schedules/equipe/filtros-em-palavras';

/** As many are found at a glance. */
const SEM_BUSCA = 8;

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
  const { textoSecundario } = useTextos();
  const [busca, setBusca] = useState('');
  const todas = escolhasDoFiltro(filtro, opcoes);
  const achadas = buscarEscolhas(todas, busca);
  const alternar = (id: string) =>
    aoMudar(marcadas.includes(id) ? marcadas.filter((outra) => outra !== id) : [...marcadas, id]);

  return (
    <>
      {todas.length > SEM_BUSCA ? (
        <CampoDeBusca
          rotulo="Buscar"
          placeholder={BUSCAR[filtro]}
          valor={busca}
          aoMudar={setBusca}
        />
      ) : null}
      {achadas.length === 0 ? (
        <Text style={[textoSecundario, estilos.nada]}>
          {todas.length > 0 ? 'Nada com esse nome.' : 'Nada para escolher ainda.'}
        </Text>
      ) : (
        <Cartao>
          <ListaLonga
            semEstado
            itens={achadas}
            chave={({ id }) => id}
            linha={({ id, texto }, indice) => (
              <Escolha
                texto={texto}
                marcada={marcadas.includes(id)}
                onPress={() => alternar(id)}
                pessoa={filtro === 'pessoas'}
                ultima={indice === achadas.length - 1}
              />
            )}
          />
        </Cartao>
      )}
    </>
  );
}

const estilos = StyleSheet.create({ nada: { paddingVertical: 20, textAlign: 'center' } });
