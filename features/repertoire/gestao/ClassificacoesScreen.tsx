import { useContext, useRef, useState } from 'react';
import { Text, type TextInput } from 'react-native';
import type { Repertorio } from '@/core/data/repertoire';
import { contagem } from '@/core/domain/contagem';
import { semAcento } from '@/core/domain/sem-acento';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { EsperaDaLeitura } from '@/design/feedback/EsperaDaLeitura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { Folha } from '@/design/kit/Folha';
import { Vazio } from '@/design/kit/Vazio';
import { useTextos } from '@/design/textos';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { usoDasClassificacoes } from '@/features/repertoire/gestao/classificacoes';
import { FormularioDaClassificacao } from '@/features/repertoire/gestao/FormularioDaClassificacao';
import { LinhaDaClassificacao } from '@/features/repertoire/gestao/LinhaDaClassificacao';
import { moverClassificacao } from '@/features/repertoire/gestao/mudar-classificacoes';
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

/** The open form; without a name it is for a new classification. */
type Aberto = { nome?: string; chave: number };

type ListaProps = { ministerioId: string; repertorio: Repertorio };

function Lista({ ministerioId, repertorio: { classificacoes, musicas } }: ListaProps) {
  const resources = useContext(MemberResourcesContext);
  const acao = useAcaoDoRepertorio(ministerioId);
  const [aberto, setAberto] = useState<Aberto | null>(null);
  const campo = useRef<TextInput>(null);
  const textos = useTextos();
  const uso = usoDasClassificacoes(musicas);
  const usoDe = (nome: string) => uso.get(semAcento(nome)) ?? 0;

  const abrir = (nome?: string) => {
    acao.setAviso(null);
    setAberto({ nome, chave: Date.now() });
  };
  const mover = (nome: string, passo: -1 | 1) => {
    if (!resources) return;
    const vizinha = classificacoes[classificacoes.indexOf(nome) + passo];
    acao.executar(async () => ({
      texto: `${nome} ${passo < 0 ? 'subiu' : 'desceu'}.`,
      desfazer: await moverClassificacao(resources, ministerioId, { nome, vizinha }, passo),
    }));
  };

  return (
    <>
      <Text style={textos.textoSecundario}>
        A ordem daqui é a dos filtros do repertório e do formulário da música.
      </Text>
      <BotaoLargo disabled={acao.ocupado} onPress={() => abrir()}>
        Nova classificação
      </BotaoLargo>
      {aberto === null && (
        <CaixaDeAviso aviso={acao.aviso} ocupado={acao.ocupado} aoDesfazer={acao.desfazer} />
      )}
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
        aberta={aberto !== null}
        aoMudar={() => setAberto(null)}
        titulo={aberto?.nome === undefined ? 'Nova classificação' : `Editar ${aberto.nome}`}
        subtitulo={
          aberto?.nome === undefined
            ? undefined
            : 'Renomear e apagar mudam também as músicas que usam esta classificação.'
        }
        campoInicial={aberto?.nome === undefined ? campo : undefined}
      >
        {aberto && (
          <FormularioDaClassificacao
            key={aberto.chave}
            ministerioId={ministerioId}
            nome={aberto.nome}
            uso={aberto.nome === undefined ? 0 : usoDe(aberto.nome)}
            classificacoes={classificacoes}
            acao={acao}
            campo={campo}
            // Another form may have been opened while this one was saving.
            aoTerminar={() => setAberto((agora) => (agora?.chave === aberto.chave ? null : agora))}
          />
        )}
      </Folha>
    </>
  );
}
