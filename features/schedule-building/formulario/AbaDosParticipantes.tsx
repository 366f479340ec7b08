/*
 * Edits who serves in a schedule, grouped by role, with a sheet for adding people and changing
 * roles. The list belongs to the parent; here live only the sheet's step and the last person
 * removed. Adding runs in up to two steps: a person is picked, and the role is asked unless the
 * person has exactly one. Changing a role goes straight to the second step. Each change sends out
 * a new list through mudar, which also decides whether the notice for undoing a removal stays.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { CultoDoMes, VoluntarioDoMes } from '@/core/data/schedule-months';
import { chavesUnicas } from '@/core/domain/chaves-unicas';
import { mesmaFuncao } from '@/core/domain/mesma-funcao';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { useTravado } from '@/design/form/travado';
import { X } from '@/design/icons';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoRedondo } from '@/design/kit/BotaoRedondo';
import { Cartao } from '@/design/kit/Cartao';
import { Folha } from '@/design/kit/Folha';
import { LinhaDeEditor } from '@/design/kit/LinhaDeEditor';
import { Rosto } from '@/design/kit/Rosto';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { Vazio } from '@/design/kit/Vazio';
import { useCores } from '@/design/theme';
import { EscolherFuncao } from '@/features/schedule-building/formulario/EscolherFuncao';
import { EscolherPessoa } from '@/features/schedule-building/formulario/EscolherPessoa';
import {
  funcoesDaPessoa,
  funcoesDisponiveis,
  participantesPorFuncao,
  trocarFuncao,
} from '@/features/schedule-building/formulario/participantes';
import type { ItemDaEscala } from '@/features/schedule-building/formulario/rascunho';
import { iconeDaFuncao } from '@/features/schedules/icone-da-funcao';
import { vagasPorFuncao } from '@/features/services/culto/equipe';
import { AvisoDoRascunho } from '@/features/services/editores/AvisoDoRascunho';
import { BotaoDaLinha } from '@/features/services/editores/BotaoDaLinha';
import { devolver, type Removido } from '@/features/services/editores/removido';

/** Choosing somebody, and then what the person does; `trocando` is the place that gets another role. */
type Passo = 'pessoa' | { pessoaId: string; trocando?: ItemDaEscala };

type AbaDosParticipantesProps = {
  itens: readonly ItemDaEscala[];
  /** Gets the whole new list after each change. */
  aoMudar: (itens: ItemDaEscala[]) => void;
  /**
   * Supplies names, photos and roles. Someone in the schedule who isn't in it still gets a row,
   * under a general name.
   */
  equipe: readonly VoluntarioDoMes[];
  /** The service that the schedule is for. */
  culto?: Pick<CultoDoMes, 'postos' | 'impedimentos'>;
  baseUrl: string;
  erro?: string;
};

/**
 * Stands in for the name of a person whose id the team doesn't have.
 */
const FORA_DA_EQUIPE = 'Alguém fora da equipe';

/** Who serves, role by role. */
export function AbaDosParticipantes({
  itens,
  aoMudar,
  equipe,
  culto,
  baseUrl,
  erro,
}: AbaDosParticipantesProps) {
  const textos = useEstilosDaGestao();
  const ocupado = useTravado();
  // The sheet's state carries the step it is at, so opening it with another step moves it on
  // without closing.
  const folha = useAbertura<Passo>();
  // Only the last removal can be undone.
  const [tirada, setTirada] = useState<Removido<ItemDaEscala>>();

  // By id, since names, photos and roles are looked up again for each row.
  const pessoas = new Map(equipe.map((pessoa) => [pessoa.pessoaId, pessoa]));
  const nomeDe = (pessoaId: string) => pessoas.get(pessoaId)?.nome ?? FORA_DA_EQUIPE;
  const funcoes = funcoesDisponiveis(equipe, culto);
  // An id outside the team passes undefined on, and funcoesDaPessoa has to cope with it.
  const funcoesDe = (pessoaId: string) => funcoesDaPessoa(pessoas.get(pessoaId), funcoes);
  // Without a service there are no places to fill, so no line about vacancies appears.
  const vagas = vagasPorFuncao(culto?.postos ?? [], itens);

  // Any change other than a removal comes without removida and so clears the notice. The kept
  // position refers to the list right after the removal and would no longer fit a later one.
  const mudar = (novos: ItemDaEscala[], removida?: Removido<ItemDaEscala>) => {
    setTirada(removida);
    aoMudar(novos);
  };
  const escolherPessoa = (pessoaId: string) => {
    // Only the first two roles matter: they tell none, one and several apart.
    const [funcao, outra] = funcoesDe(pessoaId);
    // With no role or with several the sheet goes on to the second step, and nothing is added yet.
    // With exactly one the question would be idle, so the person goes in at once.
    if (funcao === undefined || outra !== undefined) return folha.abrir({ pessoaId });
    mudar([...itens, { pessoaId, funcao }]);
    folha.fechar();
  };
  const escolherFuncao = ({ pessoaId, trocando }: Exclude<Passo, string>, funcao: string) => {
    // With trocando set, that one place gets the new role; otherwise a new place is added at the
    // end. The same person may thus hold several places, one for each role.
    mudar(trocando ? trocarFuncao(itens, trocando, funcao) : [...itens, { pessoaId, funcao }]);
    folha.fechar();
  };

  // When the sheet carries no step it falls back to choosing a person, so that its title and
  // content have something to show.
  const passo = folha.com ?? 'pessoa';
  // The groups should hold the very objects of itens, since removing and changing below find a
  // place by identity.
  const grupos = participantesPorFuncao(itens, funcoes, nomeDe);
  return (
    <>
      <BotaoLargo secundaria disabled={ocupado} onPress={() => folha.abrir('pessoa')}>
        Adicionar pessoa
      </BotaoLargo>
      <TextoDeErro texto={erro} />
      {tirada ? (
        <AvisoDoRascunho
          texto={`${nomeDe(tirada.item.pessoaId)} saiu da escala.`}
          ocupado={ocupado}
          aoDesfazer={() => mudar(devolver(itens, tirada))}
        />
      ) : null}
      {vagas.length > 0 ? (
        <Text style={textos.textoSecundario}>
          {`Vagas: ${vagas.map(({ funcao, vagas: quantas }) => `${funcao} (${quantas})`).join(', ')}`}
        </Text>
      ) : null}
      {grupos.length === 0 ? (
        <Vazio titulo="Ninguém na escala ainda">
          Toque em “Adicionar pessoa”. Uma reunião do ministério pode ficar sem ninguém: aí é para o
          time todo.
        </Vazio>
      ) : (
        grupos.map(({ funcao, pessoas: nela }) => {
          // Compared with mesmaFuncao and not ===, because the service's posts and the list may
          // write the same role differently. No matching post means 0 asked for.
          const posto = culto?.postos.find((um) => mesmaFuncao(um.funcao, funcao));
          // The same person can be in a role twice, and the bare id would then give React two
          // equal keys. The result runs parallel to nela and is read by index.
          const chaves = chavesUnicas(nela.map(({ pessoaId }) => pessoaId));
          // Removing filters by identity, so of two equal places only the one pressed goes. Its
          // index is taken in the whole list and not in the group, because that is where devolver
          // puts it back. The change of role is offered only to people with more than one role to
          // choose from.
          return (
            <View key={funcao} style={estilos.grupo}>
              <CabecaDaFuncao
                funcao={funcao}
                quantos={nela.length}
                pedidos={posto?.quantidade ?? 0}
              />
              <Cartao>
                {nela.map((item, indice) => (
                  <Participante
                    key={chaves[indice]}
                    nome={nomeDe(item.pessoaId)}
                    foto={pessoas.get(item.pessoaId)?.foto}
                    baseUrl={baseUrl}
                    funcao={funcao}
                    primeira={indice === 0}
                    ocupado={ocupado}
                    aoTrocar={
                      funcoesDe(item.pessoaId).length > 1
                        ? () => folha.abrir({ pessoaId: item.pessoaId, trocando: item })
                        : undefined
                    }
                    aoTirar={() =>
                      mudar(
                        itens.filter((um) => um !== item),
                        { item, indice: itens.indexOf(item) },
                      )
                    }
                  />
                ))}
              </Cartao>
            </View>
          );
        })
      )}

      <Folha
        aberta={folha.aberta}
        aoMudar={folha.fechar}
        titulo={passo === 'pessoa' ? 'Adicionar à escala' : `Função de ${nomeDe(passo.pessoaId)}`}
        subtitulo={
          passo === 'pessoa'
            ? 'Só aparece quem é voluntário do ministério.'
            : 'O que a pessoa faz nesta escala.'
        }
        testID="folha-dos-participantes"
      >
        {passo === 'pessoa' ? (
          <EscolherPessoa
            key={folha.numero}
            equipe={equipe}
            naEscala={new Set(itens.map(({ pessoaId }) => pessoaId))}
            impedimentos={culto?.impedimentos ?? {}}
            baseUrl={baseUrl}
            aoEscolher={escolherPessoa}
          />
        ) : (
          <EscolherFuncao
            key={folha.numero}
            funcoes={funcoesDe(passo.pessoaId)}
            atual={passo.trocando?.funcao}
            aoEscolher={(funcao) => escolherFuncao(passo, funcao)}
            aoVoltar={passo.trocando ? folha.fechar : () => folha.abrir('pessoa')}
          />
        )}
      </Folha>
    </>
  );
}

type CabecaDaFuncaoProps = { funcao: string; quantos: number; pedidos: number };

/**
 * With 2 people and 3 asked for, the heading ends in "2/3"; with none asked for, just in "2". More
 * people than asked for show as they are, such as "4/3".
 */
function CabecaDaFuncao({ funcao, quantos, pedidos }: CabecaDaFuncaoProps) {
  const Icone = iconeDaFuncao(funcao);
  const { rotuloDoCampo } = useEstilosDaGestao();
  const { textoSecundario } = useCores();
  return (
    <View style={estilos.cabeca}>
      <Icone size={17} color={textoSecundario} />
      <Text role="heading" style={[rotuloDoCampo, estilos.funcao]}>
        {`${funcao} · ${quantos}${pedidos > 0 ? `/${pedidos}` : ''}`}
      </Text>
    </View>
  );
}

/**
 * Names and photos arrive already looked up, so a row knows nothing of the team or of the list.
 */
type ParticipanteProps = {
  nome: string;
  foto?: string;
  baseUrl: string;
  funcao: string;
  primeira: boolean;
  ocupado: boolean;
  /** Missing for who has nothing else to do. */
  aoTrocar?: () => void;
  aoTirar: () => void;
};

function Participante({
  nome,
  foto,
  baseUrl,
  funcao,
  primeira,
  ocupado,
  aoTrocar,
  aoTirar,
}: ParticipanteProps) {
  const { forte, ajudaDoCampo } = useEstilosDaGestao();
  const { textoSecundario } = useCores();
  // Built once and used in both branches below, inside a button or bare, so the row looks the same
  // but for the hint.
  const quem = (
    <>
      <Rosto nome={nome} foto={foto} baseUrl={baseUrl} tamanho={36} fontSize={13} />
      <View style={estilos.textos}>
        <Text numberOfLines={2} style={[forte, estilos.nome]}>
          {nome}
        </Text>
        {aoTrocar ? <Text style={ajudaDoCampo}>Toque para trocar a função</Text> : null}
      </View>
    </>
  );
  // Without aoTrocar the person isn't wrapped in a button, so nothing there invites a tap that
  // would do nothing. The button for removing stands apart at the end of the row and stays in both
  // cases; a lock on the form disables both buttons.
  return (
    <LinhaDeEditor
      primeira={primeira}
      fim={
        <BotaoRedondo rotulo={`Tirar ${nome} da escala`} disabled={ocupado} onPress={aoTirar}>
          <X size={18} color={textoSecundario} />
        </BotaoRedondo>
      }
    >
      {aoTrocar ? (
        <BotaoDaLinha
          rotulo={`${nome}, ${funcao}. Trocar a função`}
          disabled={ocupado}
          onPress={aoTrocar}
        >
          {quem}
        </BotaoDaLinha>
      ) : (
        quem
      )}
    </LinhaDeEditor>
  );
}

/**
 * A basis of 0 with minWidth 0 lets the name take the space left over and wrap, instead of pushing
 * the remove button out of the row.
 */
const estilos = StyleSheet.create({
  grupo: { gap: 8 },
  cabeca: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  funcao: { flexShrink: 1 },
  textos: { flexGrow: 1, flexShrink: 1, flexBasis: 0, minWidth: 0 },
  nome: { fontSize: 15, lineHeight: 21 },
});
