/*
 * Shows a sheet with a search for people, and adds the one who is tapped to the ministry. The
 * search and the write use the same resources and ministry id, and both the notice box and the
 * busy state come from the `acao` that is handed in. Choosing somebody doesn't close the sheet, so
 * several people can be added one after the other.
 */
import { useRef } from 'react';
import { type TextInput, View } from 'react-native';
import type { PessoaDaEquipe } from '@/core/data/equipe';
import { type Acao, escrever } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { BuscaDePessoa } from '@/design/form/BuscaDePessoa';
import type { Abertura } from '@/design/kit/abertura';
import { Folha } from '@/design/kit/Folha';
import { primeiroNome } from '@/design/kit/nomes';
import type { Gestao } from '@/features/management/gestao';
import { buscarCandidatas } from '@/features/team/equipe/dados';
import { entrada } from '@/features/team/equipe/gravar-pessoa';
import { vinculoPadrao } from '@/features/team/equipe/regras';
import { termosDaEquipe } from '@/features/team/equipe/termos';

/**
 * The most results that the search is told to show at once.
 */
const MOSTRADAS = 8;

type FolhaDeAdicionarProps = {
  abertura: Abertura;
  gestao: Gestao;
  /**
   * Their ids tell the search who is in already.
   */
  equipe: readonly PessoaDaEquipe[];
  acao: Acao;
};

/** Looks for somebody among all whom the church knows: one tap on the name, and the person is in. */
export function FolhaDeAdicionar({
  abertura,
  gestao: { resources, ministerio },
  equipe,
  acao,
}: FolhaDeAdicionarProps) {
  // Shared by the sheet, which takes it as its initial field, and the search box that fills it.
  const campo = useRef<TextInput>(null);
  const estilos = useEstilosDaGestao();
  // Ready-made pieces of text for this ministry, which go straight after a verb or a name in the
  // title, the labels and the notice.
  const { a, de, em } = termosDaEquipe(ministerio);
  const onde = { ...resources, ministerioId: ministerio.id };
  return (
    <Folha
      aberta={abertura.aberta}
      aoMudar={() => {
        // `acao` belongs to the caller and outlives the sheet, so a notice left in it would still
        // be there at the next opening.
        acao.setAviso(null);
        abertura.fechar();
      }}
      titulo={`Adicionar ${a}`}
      subtitulo="Um toque no nome e a pessoa já entra."
      campoInicial={campo}
    >
      <View style={estilos.folha}>
        <CaixaDeAviso acao={acao} />
        <BuscaDePessoa
          key={abertura.numero}
          ref={campo}
          rotulo="Nome da pessoa"
          placeholder="Digite o nome"
          ajuda="Digite ao menos 2 letras do nome."
          buscando="Procurando…"
          procurar={(texto, signal) => buscarCandidatas(onde, texto, signal)}
          pausaMs={250}
          jaEstao={new Set(equipe.map(({ id }) => id))}
          maximo={MOSTRADAS}
          baseUrl={resources.api.baseUrl}
          oQueFaz={({ nome }) => `Adicionar ${nome} ${a}`}
          aoEscolher={(pessoa) =>
            escrever(
              acao,
              entrada(onde, pessoa, vinculoPadrao(ministerio)),
              () => `${primeiroNome(pessoa.nome)} entrou ${em}.`,
            )
          }
          ocupado={acao.ocupado}
          ninguem={`Ninguém de fora ${de} com esse nome.`}
          falha={() => 'Não foi possível buscar agora. Verifique a conexão.'}
        />
      </View>
    </Folha>
  );
}
