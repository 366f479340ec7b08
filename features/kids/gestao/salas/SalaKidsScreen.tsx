import { useNavigation } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { kidsCheckoutConfirmation } from '@/core/data/kids-checkin-rules';
import { rotaDaGestao } from '@/core/rotas';
import { voltar } from '@/design/abrir-rota';
import { escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { comFim } from '@/design/feedback/com-volta';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import { Rotulo } from '@/design/kit/Rotulo';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import { LidoAgora } from '@/features/kids/gestao/LidoAgora';
import {
  useCultos,
  usePresencaDaSala,
  useSalasKids,
  useTurmasKids,
} from '@/features/kids/gestao/leituras';
import type { DadosDaSala, PresencaDaSala } from '@/features/kids/gestao/registros';
import { CabecaDaSala } from '@/features/kids/gestao/salas/CabecaDaSala';
import { type SaidaPedida, saidaDaSala } from '@/features/kids/gestao/salas/dar-saida';
import { FolhaDaSala, type SalaAberta } from '@/features/kids/gestao/salas/FolhaDaSala';
import { exclusaoDaSala, mudancaDaSala } from '@/features/kids/gestao/salas/gravar-sala';
import { LinhaDaChamada } from '@/features/kids/gestao/salas/LinhaDaChamada';
import { ordemDaChamada } from '@/features/kids/gestao/salas/regras';
import { useRelerSalas } from '@/features/kids/gestao/salas/reler';
import type { Gestao } from '@/features/management/gestao';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { useAoAparecer } from '@/session/use-ao-aparecer';

type SalaKidsScreenProps = { ministerioId: string; sala: string };

/** Who is in a room, who has left and who hasn't come: the team's list at the door. */
export function SalaKidsScreen({ ministerioId, sala }: SalaKidsScreenProps) {
  const reler = useRelerSalas(ministerioId);
  return (
    <TelaDaGestao
      ministerioId={ministerioId}
      titulo="Presença da sala"
      voltar="Salas"
      exige="kids"
      aoAtualizar={reler}
    >
      {(gestao) => <Presenca gestao={gestao} salaId={sala} reler={reler} />}
    </TelaDaGestao>
  );
}

type PresencaProps = { gestao: Gestao; salaId: string; reler: () => Promise<void> };

function Presenca({ gestao, salaId, reler }: PresencaProps) {
  const { resources, ministerio } = gestao;
  const salas = useSalasKids(ministerio.id);
  const turmas = useTurmasKids(ministerio.id)?.data;
  const { cultos } = useCultos();
  const { result: presenca } = usePresencaDaSala(ministerio.id, salaId);
  const acao = useAcao(reler, 'Não foi possível registrar a saída. Verifique a conexão.');
  const folha = useAbertura<SalaAberta>();
  const navegacao = useNavigation();
  const [atualizando, setAtualizando] = useState(false);
  const estilos = useEstilosDaGestao();
  const sala = salas?.isError ? undefined : salas?.data?.find(({ id }) => id === salaId);
  const turma = turmas?.find(({ id }) => id === sala?.turmaId);

  // After an hour in a pocket it would show children as present who have long left.
  const relerChamada = async () => presenca?.refetch({ cancelRefetch: false });
  useAoAparecer(relerChamada);

  if (salas?.isSuccess && !sala) {
    return <Vazio titulo="Sala não encontrada">Ela pode ter sido apagada. Volte à lista.</Vazio>;
  }

  const atualizar = async () => {
    setAtualizando(true);
    await relerChamada();
    setAtualizando(false);
  };
  const salvar = async (dados: Omit<DadosDaSala, 'turmaId'>, [turmaId]: readonly string[]) => {
    const aoAbrir = folha.com?.sala;
    if (!aoAbrir || !turmaId) return;
    const escrita = mudancaDaSala(resources, aoAbrir, { ...dados, turmaId });
    if (await escrever(acao, escrita, () => 'Sala atualizada.')) folha.fechar();
  };
  const apagar = () =>
    escrever(acao, exclusaoDaSala(resources, salaId), () => {
      // Whoever has left by now stays where he or she is.
      if (navegacao.isFocused()) voltar(rotaDaGestao('salas', ministerio.id));
      return 'Sala apagada.';
    });

  return (
    <>
      <CabecaDaSala
        sala={sala}
        turma={turma}
        titulo={turma?.nome ?? presenca?.data?.turmaNome ?? 'Sala'}
        culto={cultos?.find(({ id }) => id === sala?.eventoId)}
        ocupado={acao.ocupado}
        editavel={cultos !== undefined && turmas !== undefined}
        aoEditar={() => {
          acao.setAviso(null);
          folha.abrir({ sala });
        }}
        aoApagar={apagar}
      />
      {folha.aberta ? null : <CaixaDeAviso acao={acao} />}
      <View style={estilos.linhaEntre}>
        <Rotulo role="heading">Chamada</Rotulo>
        <BotaoPequeno
          label={atualizando ? 'Atualizando…' : 'Atualizar'}
          disabled={atualizando || !presenca}
          onPress={atualizar}
        />
      </View>
      <LidoAgora
        leitura={presenca}
        carregando="Carregando presença…"
        falha="Não foi possível carregar a presença."
      >
        {(chamada) => (
          <Chamada
            chamada={chamada}
            ocupado={acao.ocupado}
            aoDarSaida={(saida, aoTerminar) => {
              const onde = { ministerioId: ministerio.id, salaId };
              const escrita = saidaDaSala(resources, onde, saida);
              escrever(acao, comFim(escrita, aoTerminar), (texto) => texto);
            }}
          />
        )}
      </LidoAgora>
      <FolhaDaSala
        folha={folha}
        turmas={turmas ?? []}
        salas={salas?.data ?? []}
        cultos={cultos ?? []}
        acao={acao}
        aoSalvar={salvar}
      />
    </>
  );
}

type ChamadaProps = {
  chamada: PresencaDaSala;
  ocupado: boolean;
  aoDarSaida: (saida: SaidaPedida, aoTerminar: () => void) => void;
};

function Chamada({ chamada, ocupado, aoDarSaida }: ChamadaProps) {
  const estilos = useEstilosDaGestao();
  // One question at a time. It keeps the names that it was asked with.
  const [pedida, setPedida] = useState<SaidaPedida>();
  const { presentes, capacidade, acimaDaCapacidade, grupos, criancas } = chamada;
  const perguntando = (tipo: SaidaPedida['tipo'], id: string) =>
    pedida?.tipo === tipo && pedida.id === id;
  const cancelar = () => setPedida(undefined);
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
