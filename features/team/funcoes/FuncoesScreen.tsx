import { StyleSheet, Text } from 'react-native';
import { type EnviosDoFormulario, novosEnvios } from '@/core/data/criar-conferindo';
import { escrever } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { comVolta } from '@/design/feedback/com-volta';
import { EsperaDaLeitura } from '@/design/feedback/EsperaDaLeitura';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { useAbertura } from '@/design/kit/abertura';
import { SetasDeOrdem } from '@/design/kit/BotaoDeSeta';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { Folha } from '@/design/kit/Folha';
import { LinhaComBotoes } from '@/design/kit/LinhaComBotoes';
import { Marca } from '@/design/kit/Marca';
import { Vazio } from '@/design/kit/Vazio';
import { theme, useCores } from '@/design/theme';
import type { Gestao } from '@/features/management/gestao';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import type { FuncaoDoMinisterio } from '@/features/team/equipe/dados';
import { useAcaoDaEquipe, useFuncoesDaGestao } from '@/features/team/equipe/leituras';
import { FormularioDaFuncao } from '@/features/team/funcoes/FormularioDaFuncao';
import { passagem } from '@/features/team/funcoes/mudar-funcoes';
import { marcaDaFuncao, resumoDaFuncao } from '@/features/team/funcoes/regras';

/** What people do when a ministry serves: each role is a post on its schedules. */
export function FuncoesScreen({ ministerioId }: { ministerioId: string }) {
  const { result } = useFuncoesDaGestao(ministerioId);
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Funções" aoAtualizar={result?.refetch}>
      {(gestao) =>
        gestao.ministerio.servico ? (
          <Funcoes gestao={gestao} leitura={result} />
        ) : (
          <Vazio titulo="Só ministérios de serviço têm funções" />
        )
      }
    </TelaDaGestao>
  );
}

type FuncoesProps = { gestao: Gestao; leitura: ReturnType<typeof useFuncoesDaGestao>['result'] };

type Aberta = { funcao?: FuncaoDoMinisterio; envios: EnviosDoFormulario<FuncaoDoMinisterio> };

function Funcoes({ gestao: { resources, ministerio }, leitura }: FuncoesProps) {
  const estilos = useEstilosDaGestao();
  const acao = useAcaoDaEquipe(
    ministerio.id,
    'Não foi possível salvar a função. Verifique a conexão e tente de novo.',
  );
  const folha = useAbertura<Aberta>();
  const funcoes = leitura?.data;
  const onde = { api: resources.api, ministerioId: ministerio.id };
  const editada = folha.com?.funcao;
  const existe = !editada || !funcoes || funcoes.some(({ id }) => id === editada.id);
  const aberta = folha.aberta && existe;

  const abrir = (funcao?: FuncaoDoMinisterio) => {
    acao.setAviso(null);
    folha.abrir({ funcao, envios: novosEnvios(funcoes) });
  };
  const fechar = () => {
    acao.setAviso(null);
    folha.fechar();
  };
  const mover = ({ id, nome }: FuncaoDoMinisterio, vizinha: string | undefined, passo: -1 | 1) =>
    escrever(acao, passagem(onde, id, vizinha, passo), () =>
      comVolta(
        `${nome} ${passo < 0 ? 'subiu' : 'desceu'}.`,
        passagem(onde, id, vizinha, passo < 0 ? 1 : -1),
      ),
    );

  return (
    <>
      <Text style={estilos.textoSecundario}>
        O que se faz em {ministerio.nome}. Cada função vira um posto no quadro da escala.
      </Text>
      <BotaoLargo disabled={acao.ocupado} onPress={() => abrir()}>
        Nova função
      </BotaoLargo>
      {aberta ? null : <CaixaDeAviso acao={acao} />}
      {!funcoes ? (
        <EsperaDaLeitura
          leitura={leitura}
          falha="Não foi possível carregar as funções. Verifique a conexão."
        />
      ) : funcoes.length === 0 ? (
        <Vazio titulo="Nenhuma função ainda">Comece pelo que a equipe faz todo domingo.</Vazio>
      ) : (
        <Cartao>
          {funcoes.map((funcao, indice) => (
            <LinhaComBotoes
              key={funcao.id}
              primeira={indice === 0}
              inicio={<MarcaDaFuncao funcao={funcao} />}
              titulo={funcao.nome}
              subtitulo={resumoDaFuncao(funcao)}
              rotuloAcessivel={`${funcao.nome}, ${resumoDaFuncao(funcao)}. Editar`}
              onPress={() => abrir(funcao)}
              fim={
                <SetasDeOrdem
                  nome={funcao.nome}
                  indice={indice}
                  total={funcoes.length}
                  disabled={acao.ocupado}
                  aoMover={(passo) => mover(funcao, funcoes[indice + passo]?.id, passo)}
                />
              }
            />
          ))}
        </Cartao>
      )}
      <Folha
        aberta={aberta}
        aoMudar={fechar}
        titulo={editada ? `Editar ${editada.nome}` : 'Nova função'}
        subtitulo="Uma pessoa pode ter quantas funções precisar — quem toca violão também canta."
      >
        {folha.com ? (
          <FormularioDaFuncao
            key={folha.numero}
            {...folha.com}
            onde={onde}
            scope={resources.scope}
            funcoes={funcoes ?? []}
            acao={acao}
            aoTerminar={folha.fechar}
          />
        ) : null}
      </Folha>
    </>
  );
}

function MarcaDaFuncao({ funcao }: { funcao: FuncaoDoMinisterio }) {
  const { texto } = useCores();
  return (
    <Marca tamanho={40}>
      <Text allowFontScaling={false} style={[tela.marca, { color: texto }]}>
        {marcaDaFuncao(funcao)}
      </Text>
    </Marca>
  );
}

const tela = StyleSheet.create({ marca: { fontFamily: theme.fonts.semibold, fontSize: 18 } });
