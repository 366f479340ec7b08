import { useRef } from 'react';
import { Text, type TextInput } from 'react-native';
import { type Edicao, novaEdicao } from '@/core/data/mudanca';
import type { Repertorio } from '@/core/data/repertoire';
import { contagem } from '@/core/domain/contagem';
import { mover as moverItem } from '@/core/domain/mover';
import { semAcento } from '@/core/domain/sem-acento';
import { escrever } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEdicaoDe } from '@/design/feedback/edicao';
import { Lida } from '@/design/feedback/Lida';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { Folha } from '@/design/kit/Folha';
import { Vazio } from '@/design/kit/Vazio';
import { useTextos } from '@/design/textos';
import type { Gestao } from '@/features/management/gestao';
import { useLeituraDaGestao } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { usoDasClassificacoes } from '@/features/repertoire/gestao/classificacoes';
import { FormularioDaClassificacao } from '@/features/repertoire/gestao/FormularioDaClassificacao';
import {
  novaTroca,
  type TrocaEmCurso,
  trocaEmTudo,
} from '@/features/repertoire/gestao/gravar-classificacao';
import { LinhaDaClassificacao } from '@/features/repertoire/gestao/LinhaDaClassificacao';
import { mudancaDaLista } from '@/features/repertoire/gravar-musica';
import { repertorioDeAgora, useAcaoDoRepertorio } from '@/features/repertoire/leituras';

/** The names by which a ministry sorts its songs, in the order in which they are offered. */
export function ClassificacoesScreen({ ministerioId }: { ministerioId: string }) {
  const leitura = useLeituraDaGestao(ministerioId, repertorioDeAgora);
  return (
    <TelaDaGestao
      ministerioId={ministerioId}
      titulo="Classificações"
      aoAtualizar={leitura?.refetch}
    >
      {(gestao) => (
        <Lida leitura={leitura}>
          {(repertorio) => <Lista gestao={gestao} repertorio={repertorio} />}
        </Lida>
      )}
    </TelaDaGestao>
  );
}

/** What the sheet is open for, and what it has sent. */
type Aberta = {
  /** The name to change; missing for a new classification. */
  nome?: string;
  edicao: Edicao<readonly string[]>;
  troca: TrocaEmCurso;
};

type ListaProps = { gestao: Gestao; repertorio: Repertorio };

function Lista({ gestao, repertorio: { classificacoes, musicas } }: ListaProps) {
  const { resources, ministerio } = gestao;
  const acao = useAcaoDoRepertorio(ministerio.id);
  const edicao = useEdicaoDe<readonly string[]>(classificacoes);
  const folha = useAbertura<Aberta>();
  const { nome: aberta, edicao: daFolha = edicao, troca = novaTroca() } = folha.com ?? {};
  const campo = useRef<TextInput>(null);
  const textos = useTextos();
  const uso = usoDasClassificacoes(musicas);
  const usoDe = (nome: string) => uso.get(semAcento(nome)) ?? 0;

  const abrir = (nome?: string) => {
    acao.setAviso(null);
    folha.abrir({ nome, edicao: novaEdicao(classificacoes), troca: novaTroca() });
  };
  const mover = (nome: string, passo: -1 | 1) => {
    const movidas = moverItem(classificacoes, classificacoes.indexOf(nome), passo);
    escrever(
      acao,
      mudancaDaLista(resources, ministerio.id, edicao, movidas, nome),
      () => `${nome} ${passo < 0 ? 'subiu' : 'desceu'}.`,
    );
  };
  const criar = (nome: string) => {
    const lista = [...daFolha.antes, nome];
    const escrita = mudancaDaLista(resources, ministerio.id, daFolha, lista);
    return escrever(acao, escrita, () => `${nome} criada.`);
  };
  /** `novo`: null to delete it. */
  const trocar = (nome: string, novo: string | null) =>
    escrever(acao, trocaEmTudo(resources, ministerio.id, { nome, novo }, troca), ({ mudadas }) => {
      const em = mudadas > 0 && contagem(mudadas, 'música', 'músicas');
      return novo === null
        ? `${nome} apagada${em ? ` e tirada de ${em}` : ''}.`
        : `${nome} agora é ${novo}${em ? `, em ${em}` : ''}.`;
    });
  const fecharSe = async (feito: Promise<boolean>) => {
    if (await feito) folha.fechar();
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
        titulo={aberta === undefined ? 'Nova classificação' : `Editar ${aberta}`}
        subtitulo={
          aberta === undefined
            ? undefined
            : 'Renomear e apagar mudam também as músicas que usam esta classificação.'
        }
        campoInicial={aberta === undefined ? campo : undefined}
      >
        <FormularioDaClassificacao
          key={folha.numero}
          nome={aberta}
          uso={aberta === undefined ? 0 : usoDe(aberta)}
          classificacoes={daFolha.antes}
          acao={acao}
          campo={campo}
          aoSalvar={(nome) => {
            if (aberta === undefined) return fecharSe(criar(nome));
            // Its own name is no change, unless an earlier press may have given it another one.
            if (nome !== aberta || troca.tentados.length > 0) return fecharSe(trocar(aberta, nome));
          }}
          aoApagar={async () => {
            if (aberta !== undefined) await fecharSe(trocar(aberta, null));
          }}
        />
      </Folha>
    </>
  );
}
