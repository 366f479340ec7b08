import { useContext, useRef } from 'react';
import { Text, type TextInput } from 'react-native';
import type { Repertorio } from '@/core/data/repertoire';
import { contagem } from '@/core/domain/contagem';
import { semAcento } from '@/core/domain/sem-acento';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { EsperaDaLeitura } from '@/design/feedback/EsperaDaLeitura';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { Folha } from '@/design/kit/Folha';
import { Vazio } from '@/design/kit/Vazio';
import { useTextos } from '@/design/textos';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { usoDasClassificacoes } from '@/features/repertoire/gestao/classificacoes';
import { FormularioDaClassificacao } from '@/features/repertoire/gestao/FormularioDaClassificacao';
import { LinhaDaClassificacao } from '@/features/repertoire/gestao/LinhaDaClassificacao';
import { jaPassou, moverClassificacao } from '@/features/repertoire/gestao/mudar-classificacoes';
import {
  useAcaoDoRepertorio,
  useAtualizarRepertorio,
  useRepertorio,
} from '@/features/repertoire/leituras';
import { MemberResourcesContext } from '@/session/member-resources';

/** The names by which a ministry sorts its songs, in the order in which they are offered. */
export function ClassificacoesScreen({ ministerioId }: { ministerioId: string }) {
  const atualizar = useAtualizarRepertorio(ministerioId);
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Classificações" aoAtualizar={atualizar}>
      {() => <Classificacoes ministerioId={ministerioId} />}
    </TelaDaGestao>
  );
}

function Classificacoes({ ministerioId }: { ministerioId: string }) {
  const { result } = useRepertorio(ministerioId, { aoAbrir: true });
  if (result?.data) return <Lista ministerioId={ministerioId} repertorio={result.data} />;
  return <EsperaDaLeitura leitura={result} />;
}

type ListaProps = { ministerioId: string; repertorio: Repertorio };

function Lista({ ministerioId, repertorio: { classificacoes, musicas } }: ListaProps) {
  const resources = useContext(MemberResourcesContext);
  const acao = useAcaoDoRepertorio(ministerioId);
  /** The name to change; missing for a new classification. */
  const folha = useAbertura<string | undefined>();
  const nova = folha.com === undefined;
  const campo = useRef<TextInput>(null);
  const textos = useTextos();
  const uso = usoDasClassificacoes(musicas);
  const usoDe = (nome: string) => uso.get(semAcento(nome)) ?? 0;

  const abrir = (nome?: string) => {
    acao.setAviso(null);
    folha.abrir(nome);
  };
  const mover = (nome: string, passo: -1 | 1) => {
    if (!resources) return;
    const passagem = { nome, vizinha: classificacoes[classificacoes.indexOf(nome) + passo] };
    const texto = `${nome} ${passo < 0 ? 'subiu' : 'desceu'}.`;
    const voltar = async () => {
      await moverClassificacao(resources, ministerioId, passagem, passo < 0 ? 1 : -1);
    };
    acao.executar(
      async () => ({
        texto,
        desfazer: await moverClassificacao(resources, ministerioId, passagem, passo),
      }),
      async () =>
        (await jaPassou(resources, ministerioId, passagem, passo)) && { texto, desfazer: voltar },
    );
  };

  return (
    <>
      <Text style={textos.textoSecundario}>
        A ordem daqui é a dos filtros do repertório e do formulário da música.
      </Text>
      <BotaoLargo disabled={acao.ocupado} onPress={() => abrir()}>
        Nova classificação
      </BotaoLargo>
      {!folha.aberta && <CaixaDeAviso acao={acao} />}
      {classificacoes.length === 0 ? (
        <Vazio titulo="Nenhuma classificação ainda">
          Ex.: Louvor, Adoração, Ceia, Ofertório, Infantil.
        </Vazio>
      ) : (
        <Cartao>
          {classificacoes.map((nome, indice) => (
            <LinhaDaClassificacao
              key={nome}
              nome={nome}
              uso={contagem(usoDe(nome), 'música', 'músicas')}
              indice={indice}
              total={classificacoes.length}
              ocupado={acao.ocupado}
              aoEditar={() => abrir(nome)}
              aoMover={(passo) => mover(nome, passo)}
            />
          ))}
        </Cartao>
      )}
      <Folha
        aberta={folha.aberta}
        aoMudar={folha.fechar}
        titulo={nova ? 'Nova classificação' : `Editar ${folha.com}`}
        subtitulo={
          nova
            ? undefined
            : 'Renomear e apagar mudam também as músicas que usam esta classificação.'
        }
        campoInicial={nova ? campo : undefined}
      >
        <FormularioDaClassificacao
          key={folha.numero}
          ministerioId={ministerioId}
          nome={folha.com}
          uso={folha.com === undefined ? 0 : usoDe(folha.com)}
          classificacoes={classificacoes}
          acao={acao}
          campo={campo}
          aoTerminar={folha.fechar}
        />
      </Folha>
    </>
  );
}
