import { router } from 'expo-router';
import { useState } from 'react';
import { type EnviosDoFormulario, novosEnvios } from '@/core/data/criar-conferindo';
import { rotaDaGestao } from '@/core/rotas';
import { escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { Lida } from '@/design/feedback/Lida';
import { BotaoDeTexto } from '@/design/kit/BotaoDeTexto';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { useFolhaQueLeva } from '@/design/kit/folha-que-leva';
import { Vazio } from '@/design/kit/Vazio';
import { CartaoDaAcao } from '@/features/finance/acoes/CartaoDaAcao';
import { ERRO_DA_ACAO } from '@/features/finance/acoes/erro-da-acao';
import { FolhaDaAcao } from '@/features/finance/acoes/FolhaDaAcao';
import { falhaDaLeitura } from '@/features/finance/controles/leitura';
import { escritaDaAcao } from '@/features/finance/dados/gravar-acao';
import { acoesOptions } from '@/features/finance/dados/leituras';
import type { DadosDaAcao, ResumoDaAcao } from '@/features/finance/registros';
import type { Gestao } from '@/features/management/gestao';
import { useReler } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { useLeitura } from '@/session/leitura';

/** A ministry's events and campaigns that have money of their own. */
export function AcoesScreen({ ministerioId }: { ministerioId: string }) {
  const reler = useReler(ministerioId);
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Ações" exige="financeiro" aoAtualizar={reler}>
      {(gestao) => <ListaDeAcoes gestao={gestao} />}
    </TelaDaGestao>
  );
}

function ListaDeAcoes({ gestao }: { gestao: Gestao }) {
  const { resources, ministerio } = gestao;
  const acao = useAcao(useReler(ministerio.id), ERRO_DA_ACAO);
  const leitura = useLeitura(({ api, scope }) => acoesOptions(api, scope, ministerio.id));
  const { folha, seguir, levarA } = useFolhaQueLeva<EnviosDoFormulario<ResumoDaAcao>>();
  const rotaDa = ({ id }: ResumoDaAcao) =>
    rotaDaGestao('financeiro-acao', ministerio.id, { acao: id });

  const criar = async (dados: DadosDaAcao) => {
    const escrita = escritaDaAcao(resources, ministerio.id, dados, folha.com ?? novosEnvios());
    return escrever(acao, escrita, (criada) => {
      levarA(rotaDa(criada));
      return 'Ação criada.';
    });
  };

  return (
    <>
      <BotaoLargo
        onPress={() => {
          acao.setAviso(null);
          folha.abrir(novosEnvios(leitura?.data));
        }}
      >
        Nova ação
      </BotaoLargo>
      {folha.naTela ? null : <CaixaDeAviso acao={acao} />}
      <Lida
        leitura={leitura}
        antiga="avisar"
        carregando="Carregando as ações…"
        falha={falhaDaLeitura}
        vazio={{
          titulo: 'Nenhuma ação ainda',
          texto:
            'Um acampamento com inscrição, um evento, uma campanha para comprar algo. Cada ação mostra a meta, o que entrou, de quem e o que foi gasto.',
        }}
      >
        {(acoes) => <Cartoes acoes={acoes} aoAbrir={(qual) => router.navigate(rotaDa(qual))} />}
      </Lida>
      <FolhaDaAcao folha={folha} aoTerminarDeFechar={seguir} acao={acao} aoSalvar={criar} />
    </>
  );
}

type CartoesProps = { acoes: readonly ResumoDaAcao[]; aoAbrir: (acao: ResumoDaAcao) => void };

function Cartoes({ acoes, aoAbrir }: CartoesProps) {
  const [comEncerradas, setComEncerradas] = useState(false);
  const abertas = acoes.filter(({ encerrada }) => !encerrada);
  const encerradas = acoes.filter(({ encerrada }) => encerrada);
  const mostradas = comEncerradas ? [...abertas, ...encerradas] : abertas;
  return (
    <>
      {mostradas.length === 0 ? (
        <Vazio titulo="Nenhuma ação aberta">As ações encerradas estão logo abaixo.</Vazio>
      ) : null}
      {mostradas.map((acao) => (
        <CartaoDaAcao key={acao.id} acao={acao} aoAbrir={() => aoAbrir(acao)} />
      ))}
      {encerradas.length > 0 ? (
        <BotaoDeTexto
          aberto={comEncerradas}
          rotulo={
            comEncerradas
              ? 'Esconder as encerradas'
              : `Ver ${encerradas.length === 1 ? '1 encerrada' : `${encerradas.length} encerradas`}`
          }
          onPress={() => setComEncerradas(!comEncerradas)}
        />
      ) : null}
    </>
  );
}
