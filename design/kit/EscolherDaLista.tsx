import { type ReactNode, useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { semAcento } from '@/core/domain/sem-acento';
import { CampoDeBusca } from '@/design/form/CampoDeBusca';
import { Cartao } from '@/design/kit/Cartao';
import { Escolha } from '@/design/kit/Escolha';
import { Rosto } from '@/design/kit/Rosto';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';

export type ItemDaLista = {
  id: string;
  texto: string;
  detalhe?: string;
  inicio?: ReactNode;
  desabilitada?: boolean;
  /** Spoken in place of its texts, such as "Escolher Ana". */
  rotuloAcessivel?: string;
};

/** As many are found at a glance. */
const SEM_BUSCA = 8;

type EscolherDaListaProps = {
  itens: readonly ItemDaLista[];
  marcadas: readonly string[];
  /** The one that was pressed, marked before or not: the form decides what follows. */
  aoEscolher: (id: string) => void;
  /** One of them only. */
  radio?: boolean;
  placeholder: string;
  /** The search field's spoken name; with null it is the placeholder. */
  rotuloDaBusca?: string | null;
  /** What is searched for, where that outlasts the list. */
  busca?: readonly [busca: string, setBusca: (busca: string) => void];
  /** In a form, where more goes on below: only so many show, and the search finds the others. */
  maximo?: number;
  /** Says how many more there are than show. */
  haMais?: (quantos: number) => string;
  /** What stands there when the search finds none, and when there is nothing at all. */
  semAchado?: string;
  vazio?: string;
  /** Stands above the list, which may be longer than the screen. */
  erro?: string;
};

const outrosPorNome = (quantos: number) => `+ ${quantos}. Busque pelo nome para achar.`;

/** People, songs or anything else by name, one or several of them to be chosen. */
export function EscolherDaLista({
  itens,
  marcadas,
  aoEscolher,
  radio = false,
  placeholder,
  rotuloDaBusca = 'Buscar',
  busca: guardada,
  maximo,
  haMais = outrosPorNome,
  semAchado = 'Nada com esse nome.',
  vazio = 'Nada para escolher ainda.',
  erro,
}: EscolherDaListaProps) {
  const { textoSecundario } = useTextos();
  const { destrutivo } = useCores();
  const propria = useState('');
  const [busca, setBusca] = guardada ?? propria;
  // Folding is slow on the phone: once for each list, not for each letter typed.
  const dobradas = itens.map(({ texto }) => semAcento(texto));
  const termo = semAcento(busca);
  const achadas = termo ? itens.filter((_, indice) => dobradas[indice]?.includes(termo)) : itens;
  const mostradas = achadas.slice(0, maximo);
  const outras = achadas.length - mostradas.length;

  return (
    <>
      {itens.length > SEM_BUSCA ? (
        <CampoDeBusca
          rotulo={rotuloDaBusca ?? undefined}
          placeholder={placeholder}
          valor={busca}
          aoMudar={setBusca}
          style={erro ? { borderColor: destrutivo } : undefined}
        />
      ) : null}
      <TextoDeErro texto={erro} />
      {achadas.length === 0 ? (
        <Text style={[textoSecundario, estilos.nada]}>{itens.length > 0 ? semAchado : vazio}</Text>
      ) : (
        <Cartao>
          <ListaLonga
            semEstado
            itens={mostradas}
            chave={({ id }) => id}
            linha={({ id, ...item }, indice) => (
              <Escolha
                {...item}
                radio={radio}
                marcada={marcadas.includes(id)}
                onPress={() => aoEscolher(id)}
                ultima={indice === achadas.length - 1}
              />
            )}
          />
          {outras > 0 ? (
            <Text style={[textoSecundario, estilos.outras]}>{haMais(outras)}</Text>
          ) : null}
        </Cartao>
      )}
    </>
  );
}

type Pessoa = { id: string; nome: string; foto?: string | null; detalhe?: string };

/** Two people may share a name: each stands there with the photo that the church has. */
export const pessoaDaLista = (
  { id, nome, foto, detalhe }: Pessoa,
  baseUrl: string,
): ItemDaLista => ({
  id,
  texto: nome,
  detalhe,
  inicio: <Rosto nome={nome} foto={foto} baseUrl={baseUrl} tamanho={36} />,
});

const estilos = StyleSheet.create({
  nada: { paddingVertical: 20, textAlign: 'center' },
  outras: { paddingVertical: 12, paddingHorizontal: 16 },
});
