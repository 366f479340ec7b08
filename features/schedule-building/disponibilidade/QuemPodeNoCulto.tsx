/*
 * Shows who can serve at one service, who can't and who hasn't answered. respostasDoCulto divides
 * the team into the three groups from the month's data, and each group goes through ListaDeNomes
 * with its own title and its own text for when it is empty. Nothing is read or written here; the
 * view follows its props.
 */
import { Text, View } from 'react-native';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { Rosto } from '@/design/kit/Rosto';
import { Rotulo } from '@/design/kit/Rotulo';
import { ListaLonga } from '@/design/list/ListaLonga';
import type { DisponibilidadeDoMes } from '@/features/schedule-building/disponibilidade/disponibilidade-do-mes';
import { respostasDoCulto } from '@/features/schedule-building/disponibilidade/respostas-da-equipe';
import type { PessoaDaEquipeDoMes } from '@/features/schedule-building/equipe-do-mes';

/**
 * The data covers a whole month, and eventoId picks the one service out of it.
 */
type QuemPodeNoCultoProps = { dados: DisponibilidadeDoMes; eventoId: string; baseUrl: string };

/** What each one of the team has answered for one service. */
export function QuemPodeNoCulto({ dados, eventoId, baseUrl }: QuemPodeNoCultoProps) {
  const estilos = useEstilosDaGestao();
  const { podem, naoPodem, semResposta } = respostasDoCulto(dados, eventoId);
  // Fixes baseUrl once, so that the three calls below differ only in title, people and empty text.
  const lista = (titulo: string, pessoas: PessoaDaEquipeDoMes[], vazia: string) => (
    <ListaDeNomes titulo={titulo} pessoas={pessoas} vazia={vazia} baseUrl={baseUrl} />
  );
  return (
    <View style={estilos.folha}>
      {lista('Podem', podem, 'Ninguém disse que pode ainda.')}
      {lista('Não podem', naoPodem, 'Ninguém disse que não pode.')}
      {lista('Não responderam', semResposta, 'Todo mundo respondeu.')}
    </View>
  );
}

type ListaDeNomesProps = {
  titulo: string;
  pessoas: readonly PessoaDaEquipeDoMes[];
  /**
   * Takes the place of the card when pessoas is empty; the heading stays and counts zero, as in
   * "Podem (0)".
   */
  vazia: string;
  /**
   * Passed down to Rosto, which gets it along with each person's foto.
   */
  baseUrl: string;
};

function ListaDeNomes({ titulo, pessoas, vazia, baseUrl }: ListaDeNomesProps) {
  const estilos = useEstilosDaGestao();
  return (
    <>
      <Rotulo role="heading">{`${titulo} (${pessoas.length})`}</Rotulo>
      {pessoas.length === 0 ? (
        <Text style={estilos.textoSecundario}>{vazia}</Text>
      ) : (
        <Cartao>
          <ListaLonga
            semEstado
            itens={pessoas}
            chave={({ pessoaId }) => pessoaId}
            linha={({ nome, foto }, indice) => (
              <Linha
                primeira={indice === 0}
                inicio={<Rosto nome={nome} foto={foto} baseUrl={baseUrl} tamanho={28} />}
                titulo={nome}
              />
            )}
          />
        </Cartao>
      )}
    </>
  );
}
