/*
 * Shows a room's roll call, from which children or whole groups leave, and under its heading lets
 * the room be changed or deleted. Rooms, classes, services and presence are read apart, and the
 * roll call waits only for the last, so the rest may fail without emptying it. Writes go through
 * two actions, one for the room and one for departures, each with its own notice and its own way
 * of reading again. Chamada holds the open question and passes a confirmed departure up, where it
 * is written. Changing the room goes through the sheet, which keeps the edicao made when it was
 * opened.
 */
import { useNavigation } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { kidsCheckoutConfirmation } from '@/core/data/checkin/kids-checkin-rules';
import { readOnceMore } from '@/core/data/data-cache';
import { comFim } from '@/core/data/escrita';
import { novaEdicao } from '@/core/data/mudanca';
import { rotaDaGestao } from '@/core/rotas';
import { voltar } from '@/design/abrir-rota';
import { escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida } from '@/design/feedback/Lida';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import { Rotulo } from '@/design/kit/Rotulo';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import { gestaoKidsKeys } from '@/features/kids/gestao/dados';
import {
  useCultos,
  usePresencaDaSala,
  useSalasKids,
  useTurmasKids,
} from '@/features/kids/gestao/leituras';
import {
  type DadosDaSala,
  type PresencaDaSala,
  salaNoCulto,
} from '@/features/kids/gestao/registros';
import { CabecaDaSala } from '@/features/kids/gestao/salas/CabecaDaSala';
import { type SaidaPedida, saidaDaSala } from '@/features/kids/gestao/salas/dar-saida';
import { FolhaDaSala, type SalaAberta } from '@/features/kids/gestao/salas/FolhaDaSala';
import { edicaoDaSala, exclusaoDaSala } from '@/features/kids/gestao/salas/gravar-sala';
import { LinhaDaChamada } from '@/features/kids/gestao/salas/LinhaDaChamada';
import { ordemDaChamada } from '@/features/kids/gestao/salas/regras';
import { useRelerSalas } from '@/features/kids/gestao/salas/reler';
import { SemNoticias } from '@/features/kids/gestao/salas/SemNoticias';
import type { Gestao } from '@/features/management/gestao';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import type { Leitura } from '@/session/leitura';
import { useNaFrenteDesde } from '@/session/use-ao-aparecer';

type SalaKidsScreenProps = { ministerioId: string; sala: string };

/** Who is in a room, who has left and who hasn't come: the team's list at the door. */
export const SalaKidsScreen = ({ ministerioId, sala }: SalaKidsScreenProps) => (
  <TelaDaGestao
    ministerioId={ministerioId}
    titulo="Presença da sala"
    voltar={{ nome: 'Salas', rota: rotaDaGestao('salas', ministerioId) }}
    exige="kids"
    aoAtualizar={useRelerSalas(ministerioId)}
  >
    {(gestao) => <Presenca gestao={gestao} salaId={sala} />}
  </TelaDaGestao>
);

type PresencaProps = { gestao: Gestao; salaId: string };

/**
 * A component of its own because its hooks need gestao, which the surrounding screen hands over
 * only through its child function.
 */
function Presenca({ gestao: { resources, ministerio }, salaId }: PresencaProps) {
  const { cache, scope } = resources;
  const salas = useSalasKids(ministerio.id);
  const turmas = useTurmasKids(ministerio.id)?.data;
  const { cultos } = useCultos();
  const presenca = usePresencaDaSala(ministerio.id, salaId);
  const lidaDasSalas = gestaoKidsKeys.salas(scope, ministerio.id);
  const relerChamada = () =>
    readOnceMore(cache, gestaoKidsKeys.presenca(scope, ministerio.id, salaId));
  // Changing a room can change its class and its capacity, and the roll call shows both. So this
  // action reads the rooms and the presence again, not one of them alone.
  const daSala = useAcao(
    () => Promise.all([readOnceMore(cache, lidaDasSalas), relerChamada()]),
    'Não foi possível salvar a sala. Verifique a conexão.',
  );
  // Somebody stands at the door. The rooms of all years are read again only for who goes back to their list.
  const daChamada = useAcao(() => {
    // With refetchType 'none' the rooms are marked as stale but not fetched, although this screen
    // is showing them. Without it each departure would fetch the whole list at once.
    cache.invalidateQueries({ queryKey: lidaDasSalas, refetchType: 'none' });
    return relerChamada();
  }, 'Não foi possível registrar a saída. Verifique a conexão.');
  // Either write holds the buttons of both, so a room can't be deleted from here while a departure
  // is being saved, nor the other way round.
  const ocupado = daSala.ocupado || daChamada.ocupado;
  const folha = useAbertura<SalaAberta>();
  const navegacao = useNavigation();
  const [atualizando, setAtualizando] = useState(false);
  const estilos = useEstilosDaGestao();
  // After a failed reading older data may still be at hand. It is passed over here, so the heading
  // offers no editing or deleting of a room that may have changed since.
  const sala = salas?.isError ? undefined : salas?.data?.find(({ id }) => id === salaId);
  const turma = turmas?.find(({ id }) => id === sala?.turmaId);
  const naFrenteDesde = useNaFrenteDesde();

  // Said only after a successful reading without this room. While loading or after an error the
  // code goes on, and the roll call still appears. The return has to stay below all the hooks, or
  // their number would differ between renders.
  if (salas?.isSuccess && !sala) {
    return <Vazio titulo="Sala não encontrada">Ela pode ter sido apagada. Volte à lista.</Vazio>;
  }

  // Reads the presence alone, not the rooms. The button has a flag of its own because ocupado
  // speaks of writes: departures remain possible while the list is being refreshed.
  const atualizar = async () => {
    setAtualizando(true);
    await presenca?.refetch();
    setAtualizando(false);
  };
  // The form hands over a list of classes; a changed room has one, so only the first is taken.
  const salvar = async (dados: DadosDaSala, [turmaId]: readonly string[]) => {
    // Read from the opening, not made here: a second try after a failure uses the same edicao as
    // the first. Without an opening, or without a class, nothing is written.
    const { edicao } = folha.com ?? {};
    if (!edicao || !turmaId) return;
    const escrita = edicaoDaSala(resources, edicao, salaNoCulto(dados, turmaId, edicao.antes));
    // The sheet closes only after a write that succeeded. Otherwise it stays open with what was
    // typed.
    if (await escrever(daSala, escrita, () => 'Sala atualizada.')) folha.fechar();
  };
  const apagar = async () => {
    // Without a room that was read there is nothing to delete; the heading shows no button then
    // either.
    if (!sala) return;
    daChamada.setAviso(null);
    // The function given to escrever does two things: it leads back to the list if this screen is
    // still in front, and it supplies the text of the notice.
    await escrever(daSala, exclusaoDaSala(resources, sala), () => {
      // Whoever has left by now stays where he or she is.
      if (navegacao.isFocused()) voltar(rotaDaGestao('salas', ministerio.id));
      return 'Sala apagada.';
    });
  };

  return (
    <>
      <CabecaDaSala
        sala={sala}
        turma={turma}
        titulo={turma?.nome ?? presenca?.data?.turmaNome ?? 'Sala'}
        culto={cultos?.find(({ id }) => id === sala?.eventoId)}
        ocupado={ocupado}
        editavel={cultos !== undefined && turmas !== undefined}
        aoEditar={() => {
          // The sheet uses daSala too, so the notice of an earlier write is cleared before it
          // opens. While it is open, the page doesn't show that action's notice a second time.
          daSala.setAviso(null);
          daChamada.setAviso(null);
          // The edicao is made from the room as it stands at this moment. Its antes is what salvar
          // later builds the changed room upon, even if the rooms have been read again in between.
          folha.abrir({ sala, edicao: sala && novaEdicao(sala) });
        }}
        aoApagar={apagar}
      />
      {folha.aberta ? null : <CaixaDeAviso acao={daSala} />}
      <CaixaDeAviso acao={daChamada} />
      <View style={estilos.linhaEntre}>
        <Rotulo role="heading">Chamada</Rotulo>
        <BotaoPequeno
          label={atualizando ? 'Atualizando…' : 'Atualizar'}
          disabled={atualizando || !presenca}
          onPress={atualizar}
        />
      </View>
      <Lida
        leitura={presenca}
        antiga={presenca && aindaServe(presenca) ? 'mostrar' : 'esconder'}
        naFrenteDesde={naFrenteDesde}
        carregando="Carregando presença…"
        falha="Não foi possível carregar a presença."
      >
        {(chamada) => (
          <>
            {presenca ? (
              <SemNoticias cache={cache} leitura={presenca} naFrenteDesde={naFrenteDesde} />
            ) : null}
            <Chamada
              chamada={chamada}
              ocupado={ocupado}
              aoDarSaida={(saida, aoTerminar) => {
                const onde = { ministerioId: ministerio.id, salaId };
                // The question's own names and id travel in saida, so what is written is what was
                // confirmed. The end of the write is tied to aoTerminar, which takes the question
                // away.
                const escrita = saidaDaSala(resources, onde, saida);
                daSala.setAviso(null);
                // The write yields its own text for the notice, so it is passed on unchanged.
                escrever(daChamada, comFim(escrita, aoTerminar), (texto) => texto);
              }}
            />
          </>
        )}
      </Lida>
      <FolhaDaSala
        folha={folha}
        turmas={turmas ?? []}
        salas={salas?.data ?? []}
        cultos={cultos ?? []}
        acao={daSala}
        aoSalvar={salvar}
      />
    </>
  );
}

/**
 * Three hours in milliseconds, 10,800,000. Presence last read at 9:00 is still shown if reading
 * fails at 10:30; if it fails at 12:00 it is hidden, as the difference must be smaller than the
 * limit.
 */
const DURA_O_CULTO_MS = 3 * 3_600_000;

/**
 * Without a line nobody at the door would know any more who is whose, nor who is allergic to what: a roll call
 * of the same service stays, with the hour until which it is true.
 */
const aindaServe = ({ isError, errorUpdatedAt, dataUpdatedAt }: Leitura<PresencaDaSala>) =>
  isError && errorUpdatedAt - dataUpdatedAt < DURA_O_CULTO_MS;

type ChamadaProps = {
  chamada: PresencaDaSala;
  ocupado: boolean;
  /**
   * aoTerminar is to be called when the write is over; until then the question stays where it is.
   */
  aoDarSaida: (saida: SaidaPedida, aoTerminar: () => void) => void;
};

/**
 * Holds the one open question, for a group or for a child. Setting another replaces it, so two
 * can't be confirmed at once.
 */
function Chamada({ chamada, ocupado, aoDarSaida }: ChamadaProps) {
  const estilos = useEstilosDaGestao();
  // One question at a time. It keeps the names that it was asked with.
  const [pedida, setPedida] = useState<SaidaPedida>();
  const { presentes, capacidade, acimaDaCapacidade, grupos, criancas } = chamada;
  // Type and id must both match: a group and a child with the same id would otherwise show their
  // questions together.
  const perguntando = (tipo: SaidaPedida['tipo'], id: string) =>
    pedida?.tipo === tipo && pedida.id === id;
  const cancelar = () => setPedida(undefined);
  // Doesn't clear the question itself but passes cancelar along, to be called when the departure
  // is done.
  const confirmar = () => {
    if (pedida) aoDarSaida(pedida, cancelar);
  };

  return (
    <>
      <Cartao style={estilos.cartao}>
        <View style={tela.presentes}>
          <Text style={estilos.forte}>{`Presentes ${presentes}/${capacidade}`}</Text>
          {acimaDaCapacidade ? <Chip estado="substituto">acima da capacidade</Chip> : null}
        </View>
      </Cartao>
      {grupos.map(({ grupoId, codigoGrupo, nomes }) => (
        <View key={grupoId} style={tela.grupo}>
          <BotaoLargo
            secundaria
            disabled={ocupado}
            onPress={() => setPedida({ tipo: 'grupo', id: grupoId, codigo: codigoGrupo, nomes })}
          >
            {`Dar saída ao grupo ${codigoGrupo}`}
          </BotaoLargo>
          {pedida && perguntando('grupo', grupoId) ? (
            <ConfirmarNaLinha
              pergunta={kidsCheckoutConfirmation(pedida.nomes.map((nome) => ({ nome })))}
              confirmar="Confirmar saída"
              ocupado={ocupado}
              aoConfirmar={confirmar}
              aoCancelar={cancelar}
            />
          ) : null}
        </View>
      ))}
      {criancas.length === 0 ? (
        <Vazio titulo="Nenhuma criança nesta turma">
          A chamada lista as crianças ativas da turma.
        </Vazio>
      ) : (
        <Cartao>
          <ListaLonga
            itens={ordemDaChamada(criancas)}
            chave={({ criancaId }) => criancaId}
            linha={(crianca, indice) => (
              <LinhaDaChamada
                crianca={crianca}
                primeira={indice === 0}
                ocupado={ocupado}
                confirmando={perguntando('crianca', crianca.criancaId)}
                aoPedirSaida={() =>
                  setPedida({ tipo: 'crianca', id: crianca.criancaId, nomes: [crianca.nome] })
                }
                aoConfirmar={confirmar}
                aoCancelar={cancelar}
              />
            )}
          />
        </Cartao>
      )}
    </>
  );
}

const tela = StyleSheet.create({
  presentes: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 },
  grupo: { gap: 10 },
});
