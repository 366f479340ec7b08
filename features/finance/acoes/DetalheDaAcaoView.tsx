import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { novosEnvios } from '@/core/data/criar-conferindo';
import { type Edicao, novaEdicao } from '@/core/data/mudanca';
import { contagem } from '@/core/domain/contagem';
import { escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Cartao } from '@/design/kit/Cartao';
import { useDepoisDeFechar } from '@/design/kit/depois-de-fechar';
import { GradeDeNumeros, Numero } from '@/design/kit/Numero';
import { Rotulo } from '@/design/kit/Rotulo';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useCores } from '@/design/theme';
import { ERRO_DA_ACAO } from '@/features/finance/acoes/erro-da-acao';
import { FolhaDaAcao } from '@/features/finance/acoes/FolhaDaAcao';
import { FolhaDaFicha } from '@/features/finance/acoes/FolhaDaFicha';
import {
  FolhaDeContribuicao,
  type PedidoDeContribuicao,
} from '@/features/finance/acoes/FolhaDeContribuicao';
import {
  FolhaDeParticipantes,
  type ParticipantesAbertos,
} from '@/features/finance/acoes/FolhaDeParticipantes';
import { QuemContribuiu } from '@/features/finance/acoes/QuemContribuiu';
import { QuemParticipa } from '@/features/finance/acoes/QuemParticipa';
import { escritaDosDados, escritaDosParticipantes } from '@/features/finance/dados/gravar-acao';
import { escritaDoGasto } from '@/features/finance/dados/gravar-lancamento';
import { dadosDaAcao, planoAtual } from '@/features/finance/dados/requisicoes';
import {
  FolhaDeLancamento,
  type LancamentoAberto,
} from '@/features/finance/lancamentos/FolhaDeLancamento';
import { LinhaDoLancamento } from '@/features/finance/lancamentos/LinhaDoLancamento';
import { useLinhasAbertas } from '@/features/finance/lancamentos/linhas-abertas';
import type {
  DadosDaAcao,
  DetalheDaAcao,
  Lancamento,
  PagamentoNaAcao,
} from '@/features/finance/registros';
import { formatarReais } from '@/features/finance/regras/dinheiro';
import type { Gestao } from '@/features/management/gestao';
import { useReler } from '@/features/management/leitura';
import type { Leitura } from '@/session/leitura';

type DetalheDaAcaoViewProps = {
  gestao: Gestao;
  detalhe: DetalheDaAcao;
  leitura: Leitura<DetalheDaAcao> | undefined;
};

/** All that leaders see of one action, and do with it. */
export function DetalheDaAcaoView({ gestao, detalhe, leitura }: DetalheDaAcaoViewProps) {
  const { resources, ministerio } = gestao;
  const { id: acaoId, nome, descricao, modo, encerrada, lancamentos } = detalhe;
  const inscricao = modo === 'inscricao';
  const estilos = useEstilosDaGestao();
  const acao = useAcao(useReler(ministerio.id), ERRO_DA_ACAO);
  const linhas = useLinhasAbertas();
  const edicao = useAbertura<Edicao<DadosDaAcao>>();
  const participantes = useAbertura<ParticipantesAbertos>();
  const contribuicao = useAbertura<PedidoDeContribuicao>();
  const gasto = useAbertura<LancamentoAberto>();
  const ficha = useAbertura<string>();
  const depois = useDepoisDeFechar();
  const comFolha = [edicao, participantes, contribuicao, gasto, ficha].some(({ naTela }) => naTela);

  // What was said while a sheet was there is new to the page, which may stand far below the notice.
  const [deFolha, setDeFolha] = useState(acao.aviso);
  if (comFolha && acao.aviso !== deFolha) setDeFolha(acao.aviso);

  // One for all presses on what shows: the second one after a lost answer means the same change.
  const [vista, setVista] = useState(() => verAgora(detalhe));
  if (vista.detalhe !== detalhe) setVista(verAgora(detalhe));

  /** A form begins without what was said before. */
  const abrir = <T,>(folha: { abrir: (com: T) => void }, com: T) => {
    acao.setAviso(null);
    folha.abrir(com);
  };
  const pagar = (pessoaId?: string) =>
    abrir(contribuicao, { pessoaId, envios: novosEnvios<PagamentoNaAcao>(lancamentos) });

  const salvar = (aberta: Edicao<DadosDaAcao>, dados: DadosDaAcao, texto: string) =>
    escrever(acao, escritaDosDados(resources, ministerio.id, acaoId, aberta, dados), () => texto);

  return (
    <>
      {descricao ? <Text style={estilos.texto}>{descricao}</Text> : null}
      {encerrada ? (
        <Cartao style={estilos.cartao}>
          <Text style={estilos.textoDoAviso}>
            Ação encerrada: não aceita contribuição nem gasto. Reabra para lançar de novo — o
            estorno continua valendo.
          </Text>
        </Cartao>
      ) : null}
      <Numeros detalhe={detalhe} />
      {encerrada ? null : (
        <>
          <BotaoLargo onPress={() => pagar()}>Registrar contribuição</BotaoLargo>
          <View style={daTela.botoes}>
            <BotaoLargo
              secundaria
              style={daTela.botao}
              onPress={() =>
                abrir(gasto, { tipo: 'saida', envios: novosEnvios<Lancamento>(lancamentos) })
              }
            >
              Lançar gasto
            </BotaoLargo>
            {inscricao ? (
              <BotaoLargo
                secundaria
                style={daTela.botao}
                onPress={() => abrir(participantes, novaEdicao(planoAtual(detalhe)))}
              >
                Participantes
              </BotaoLargo>
            ) : null}
          </View>
        </>
      )}
      <View style={estilos.acoes}>
        <BotaoPequeno
          label="Editar"
          onPress={() => abrir(edicao, novaEdicao(dadosDaAcao(detalhe)))}
        />
        <BotaoPequeno
          label={encerrada ? 'Reabrir' : 'Encerrar'}
          ocupado={acao.ocupado}
          onPress={() =>
            salvar(
              vista.edicao,
              { ...vista.edicao.antes, encerrada: !encerrada },
              encerrada ? 'Ação reaberta.' : 'Ação encerrada.',
            )
          }
        />
      </View>
      {comFolha ? null : <CaixaDeAviso deFolha={acao.aviso === deFolha} acao={acao} />}
      {inscricao ? (
        <QuemParticipa detalhe={detalhe} aoAbrir={ficha.abrir} />
      ) : (
        <QuemContribuiu detalhe={detalhe} aoAbrir={ficha.abrir} />
      )}
      <Rotulo style={estilos.rotuloSecao}>Lançamentos da ação</Rotulo>
      {lancamentos.length === 0 ? (
        <Text style={estilos.textoSecundario}>Nenhuma contribuição nem gasto lançado ainda.</Text>
      ) : (
        <Cartao>
          <ListaLonga
            itens={lancamentos}
            chave={({ id }) => id}
            linha={(lancamento, indice) => (
              <LinhaDoLancamento
                semAcao
                lancamento={lancamento}
                primeira={indice === 0}
                extrato={{ resources, ministerioId: ministerio.id, acao, linhas }}
              />
            )}
          />
        </Cartao>
      )}
      <Text style={estilos.textoSecundario}>
        Tudo aqui está também no Caixa do ministério. Um lançamento errado é estornado, com o
        motivo, e sai da conta da ação.
      </Text>
      <FolhaDaAcao
        folha={edicao}
        aoTerminarDeFechar={edicao.saiu}
        editando={edicao.com?.antes}
        acao={acao}
        aoSalvar={async (dados) =>
          edicao.com !== undefined && salvar(edicao.com, dados, 'Ação salva.')
        }
      />
      <FolhaDeParticipantes
        folha={participantes}
        acaoDoMinisterio={detalhe}
        acao={acao}
        aoSalvar={(planos, aberta) =>
          escrever(
            acao,
            escritaDosParticipantes(resources, ministerio.id, acaoId, aberta, planos),
            () => 'Participantes salvos.',
          )
        }
      />
      <FolhaDeContribuicao
        folha={contribuicao}
        resources={resources}
        ministerioId={ministerio.id}
        acaoDoMinisterio={detalhe}
        leitura={leitura}
        acao={acao}
      />
      <FolhaDeLancamento
        folha={gasto}
        api={resources.api}
        acao={acao}
        titulo="Lançar gasto"
        explicacao={`Um gasto do ${nome}. Sai do caixa do ministério e conta no saldo da ação.`}
        aoLancar={async ({ categoria, ...novo }, envios) =>
          categoria !== undefined &&
          escrever(
            acao,
            escritaDoGasto(resources, ministerio.id, acaoId, { ...novo, categoria }, envios),
            () => 'Gasto lançado.',
          )
        }
      />
      <FolhaDaFicha
        folha={ficha}
        resources={resources}
        ministerioId={ministerio.id}
        acaoDoMinisterio={detalhe}
        acao={acao}
        aoPagar={(pessoaId) => {
          depois.marcar(() => pagar(pessoaId));
          ficha.fechar();
        }}
        aoTerminarDeFechar={() => {
          ficha.saiu();
          depois.seguir();
        }}
      />
    </>
  );
}

const verAgora = (detalhe: DetalheDaAcao) => ({
  detalhe,
  edicao: novaEdicao(dadosDaAcao(detalhe)),
});

function Numeros({ detalhe }: { detalhe: DetalheDaAcao }) {
  const { ok, destrutivo } = useCores();
  const { modo, metaCentavos, parcelas, emAbertoCentavos = 0, participantes } = detalhe;
  const inscricao = modo === 'inscricao';
  const quantos = contagem(participantes, 'participante', 'participantes');
  return (
    <GradeDeNumeros>
      <Numero
        cartao
        rotulo={inscricao ? `Meta (${quantos})` : 'Meta'}
        valor={metaCentavos === undefined ? '—' : formatarReais(metaCentavos)}
      />
      <Numero
        cartao
        rotulo="Arrecadado"
        valor={formatarReais(detalhe.arrecadadoCentavos)}
        cor={ok}
      />
      {inscricao && parcelas ? (
        <Numero
          cartao
          rotulo="Vencido sem pagamento"
          valor={formatarReais(emAbertoCentavos)}
          cor={emAbertoCentavos > 0 ? destrutivo : undefined}
        />
      ) : null}
      <Numero cartao rotulo="Gasto" valor={formatarReais(detalhe.gastoCentavos)} cor={destrutivo} />
      <Numero cartao rotulo="Saldo da ação" valor={formatarReais(detalhe.saldoCentavos)} />
    </GradeDeNumeros>
  );
}

const daTela = StyleSheet.create({
  // One above the other where large letters need the room.
  botoes: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  botao: { flexGrow: 1, flexShrink: 1, flexBasis: 140, width: 'auto', paddingHorizontal: 8 },
});
