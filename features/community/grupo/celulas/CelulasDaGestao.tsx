import { useState } from 'react';
import { Text, View } from 'react-native';
import { escritaDeExclusao } from '@/core/data/apagar-conferindo';
import { type EnviosDoFormulario, novosEnvios } from '@/core/data/criar-conferindo';
import { teamRosterQueryOptions } from '@/core/data/equipe';
import { escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Folha } from '@/design/kit/Folha';
import { CartaoComApagar } from '@/features/community/grupo/CartaoComApagar';
import { FormularioDaCelula } from '@/features/community/grupo/celulas/FormularioDaCelula';
import {
  camposMudados,
  edicaoDaCelula,
  novaCelula,
} from '@/features/community/grupo/celulas/gravar-celula';
import { apagarCelula, type CamposDaCelula, celulas } from '@/features/community/grupo/dados';
import type { Celula } from '@/features/community/grupo/registros';
import { quandoEOnde, rotuloDeParticipantes } from '@/features/community/grupo/regras';
import type { Gestao } from '@/features/management/gestao';
import { EstadoDaLista, useListaDaGestao } from '@/features/management/ListaDaGestao';
import { useReler } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { useConsulta, useOpcoes } from '@/session/leitura';

/** Where and when a group meets in small. */
export function CelulasDaGestao({ ministerioId }: { ministerioId: string }) {
  const { result, atualizar } = useListaDaGestao(ministerioId, celulas.opcoes);
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Células" aoAtualizar={atualizar}>
      {(gestao) => <Celulas gestao={gestao} result={result} />}
    </TelaDaGestao>
  );
}

type CelulasProps = {
  gestao: Gestao;
  result: ReturnType<typeof useListaDaGestao<Celula>>['result'];
};

type Aberta = { celula?: Celula; envios: EnviosDoFormulario<Celula> };

function Celulas({ gestao, result }: CelulasProps) {
  const { resources, ministerio, permissoes, admin } = gestao;
  const comParticipantes = permissoes.listaParticipantes || admin;
  const { result: pessoas } = useConsulta(
    useOpcoes(({ api, scope }) => teamRosterQueryOptions(api, scope, ministerio.id, true)),
  );
  const estilos = useEstilosDaGestao();
  const acao = useAcao(
    useReler(ministerio.id),
    'Não foi possível mudar as células. Verifique a conexão e tente de novo.',
  );
  const folha = useAbertura<Aberta>();
  const [apagando, setApagando] = useState<string>();

  const abrir = (celula?: Celula) => {
    acao.setAviso(null);
    folha.abrir({ celula, envios: novosEnvios(result?.data) });
  };
  const salvar = async (campos: Partial<CamposDaCelula>) => {
    if (!folha.com) return;
    const { celula, envios } = folha.com;
    const salvou = celula
      ? await escrever(
          acao,
          edicaoDaCelula(resources, celula, camposMudados(celula, campos)),
          (desfazer) => ({ texto: 'Célula salva.', desfazer }),
        )
      : await escrever(
          acao,
          novaCelula(resources, ministerio.id, campos, envios),
          () => 'Célula criada.',
        );
    if (salvou) folha.fechar();
  };
  const apagar = async ({ id }: Celula) => {
    const apagou = await escrever(
      acao,
      escritaDeExclusao(resources.api, apagarCelula, celulas, ministerio.id, id),
      () => 'Célula apagada.',
    );
    if (apagou) setApagando(undefined);
  };
  const lider = ({ liderUserId }: Celula) =>
    pessoas?.data?.find(({ userId }) => userId && userId === liderUserId)?.nome ?? '—';

  return (
    <>
      <BotaoLargo testID="celula-nova" onPress={() => abrir()}>
        Nova célula
      </BotaoLargo>
      {folha.aberta ? null : <CaixaDeAviso acao={acao} />}
      <EstadoDaLista
        result={result}
        vazio={{
          titulo: 'Nenhuma célula',
          texto: 'Crie uma para o grupo saber onde e quando se reúne.',
        }}
      >
        {(lista) =>
          lista.map((celula) => (
            <CartaoComApagar
              key={celula.id}
              rotuloDoApagar={`Apagar a célula ${celula.nome}`}
              pergunta={`Apagar a célula ${celula.nome}? Ela sai da lista do grupo, com os participantes. Não dá para desfazer.`}
              perguntando={apagando === celula.id}
              ocupado={acao.ocupado}
              aoPerguntar={(pergunta) => setApagando(pergunta ? celula.id : undefined)}
              aoApagar={() => apagar(celula)}
              acoes={
                <BotaoPequeno
                  label="Editar"
                  rotuloAcessivel={`Editar a célula ${celula.nome}`}
                  disabled={acao.ocupado}
                  onPress={() => abrir(celula)}
                />
              }
            >
              <View>
                <Text style={estilos.forte}>{celula.nome}</Text>
                <Text style={estilos.textoSecundario}>{quandoEOnde(celula)}</Text>
                <Text style={estilos.textoSecundario}>
                  {[
                    `Líder: ${lider(celula)}`,
                    comParticipantes && rotuloDeParticipantes(celula.participantes.length),
                  ]
                    .filter(Boolean)
                    .join(' · ')}
                </Text>
              </View>
            </CartaoComApagar>
          ))
        }
      </EstadoDaLista>
      <Folha
        aberta={folha.aberta}
        aoMudar={folha.fechar}
        titulo={folha.com?.celula ? 'Editar célula' : 'Nova célula'}
      >
        <FormularioDaCelula
          key={folha.numero}
          celula={folha.com?.celula}
          pessoas={pessoas}
          comParticipantes={comParticipantes}
          baseUrl={resources.api.baseUrl}
          acao={acao}
          aoSalvar={salvar}
        />
      </Folha>
    </>
  );
}
