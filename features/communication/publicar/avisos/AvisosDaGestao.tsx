import { type ReactNode, useState } from 'react';
import { Text, View } from 'react-native';
import { type EnviosDoFormulario, novosEnvios } from '@/core/data/criar-conferindo';
import { escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Interruptor } from '@/design/form/Chave';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import { Folha } from '@/design/kit/Folha';
import { Rotulo } from '@/design/kit/Rotulo';
import { ListaLonga } from '@/design/list/ListaLonga';
import { AcoesDoAviso } from '@/features/communication/AcoesDoAviso';
import {
  type Aviso,
  avisosDaGestaoOptions,
  type CamposDoAviso,
} from '@/features/communication/publicar/avisos/dados';
import { FormularioDoAviso } from '@/features/communication/publicar/avisos/FormularioDoAviso';
import {
  exclusaoDoAviso,
  mudancaDoAviso,
  publicacaoDoAviso,
  trazerDeVolta,
} from '@/features/communication/publicar/avisos/gravar';
import {
  mensagemDePublicar,
  normalizarPeriodo,
  periodoDoAviso,
  publicadoHa,
  situacaoDoAviso,
} from '@/features/communication/publicar/avisos/regras';
import type { Gestao } from '@/features/management/gestao';
import { EstadoDaLista, useListaDaGestao } from '@/features/management/ListaDaGestao';
import { useReler } from '@/features/management/leitura';
import { usePedidoDaRota } from '@/features/management/pedido-da-rota';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { useChurchToday } from '@/session/use-church-today';

type AvisosDaGestaoProps = { ministerioId: string; editar?: string };
type Lista = ReturnType<typeof useListaDaGestao<Aviso>>['result'];

/** Every notice of a ministry, on the air or not. */
export function AvisosDaGestao({ ministerioId, editar }: AvisosDaGestaoProps) {
  const { result, atualizar } = useListaDaGestao(ministerioId, avisosDaGestaoOptions);
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Avisos" aoAtualizar={atualizar}>
      {(gestao) => <Avisos gestao={gestao} result={result} editar={editar} />}
    </TelaDaGestao>
  );
}

type Aberto = { aviso?: Aviso; envios: EnviosDoFormulario<Aviso> };
type AvisosProps = { gestao: Gestao; result: Lista; editar: string | undefined };

function Avisos({ gestao: { resources, ministerio }, result, editar }: AvisosProps) {
  const estilos = useEstilosDaGestao();
  const hoje = useChurchToday();
  const acao = useAcao(
    useReler(ministerio.id),
    'Não foi possível salvar o aviso. Verifique a conexão e tente de novo.',
  );
  const folha = useAbertura<Aberto>();
  const [apagando, setApagando] = useState<string>();
  const [ligado, setLigado] = useState<string>();
  const deQuem = ministerio.servico ? 'da equipe' : 'do grupo';

  const abrir = (aviso?: Aviso) => {
    setApagando(undefined);
    setLigado(undefined);
    acao.setAviso(null);
    folha.abrir({ aviso, envios: novosEnvios(result?.data) });
  };
  const { encerrar } = usePedidoDaRota(result, editar, folha.aberta, abrir);
  const fechar = () => {
    folha.fechar();
    encerrar();
  };

  const salvar = async (campos: CamposDoAviso) => {
    if (!folha.com) return;
    const { aviso, envios } = folha.com;
    const prontos = normalizarPeriodo(campos, hoje);
    const salvou = aviso
      ? await escrever(acao, mudancaDoAviso(resources, aviso, prontos), (desfazer) => ({
          texto: 'Aviso salvo.',
          desfazer,
        }))
      : await escrever(
          acao,
          publicacaoDoAviso(resources, ministerio.id, prontos, envios),
          (criado) => ({
            texto: mensagemDePublicar(prontos, hoje),
            ...(criado && {
              desfazer: async () => {
                await exclusaoDoAviso(resources, ministerio.id, criado.id).gravar();
              },
            }),
          }),
        );
    if (salvou) fechar();
  };
  const apagar = async (aviso: Aviso) => {
    setLigado(undefined);
    const apagou = await escrever(
      acao,
      exclusaoDoAviso(resources, ministerio.id, aviso.id),
      () => ({ texto: 'Aviso apagado.', desfazer: () => trazerDeVolta(resources, aviso) }),
    );
    if (apagou) setApagando((qual) => (qual === aviso.id ? undefined : qual));
  };
  const ligar = (aviso: Aviso, ativo: boolean) => {
    setLigado(aviso.id);
    escrever(acao, mudancaDoAviso(resources, aviso, { ...aviso, ativo }), (desfazer) => ({
      texto: ativo
        ? 'Aviso ligado: volta ao app no período dele.'
        : 'Aviso desligado: saiu do app.',
      desfazer,
    }));
  };
  // What a switch came to stands beside it. All else stands above, and the page goes there: a deleted
  // notice has no other way back.
  const noCartao = result?.data?.some(({ id }) => id === ligado) ? ligado : undefined;
  const caixa = <CaixaDeAviso acao={acao} deFolha={!noCartao} />;

  return (
    <>
      <BotaoLargo testID="aviso-novo" disabled={acao.ocupado} onPress={() => abrir()}>
        Novo aviso
      </BotaoLargo>
      <Text style={estilos.textoSecundario}>{`Vai para o app de quem é ${deQuem}.`}</Text>
      {folha.aberta || noCartao ? null : caixa}
      <Rotulo role="heading" style={estilos.rotuloSecao}>
        Publicados
      </Rotulo>
      <EstadoDaLista
        result={result}
        carregando="Carregando avisos…"
        vazio={{
          titulo: 'Nenhum aviso publicado ainda',
          texto: `Escreva um aviso para aparecer no app de quem é ${deQuem}.`,
        }}
      >
        {(lista) => (
          <ListaLonga
            itens={lista}
            chave={({ id }) => id}
            intervalo={14}
            linha={(aviso) => (
              <CartaoDoAviso
                aviso={aviso}
                hoje={hoje}
                ocupado={acao.ocupado}
                pergunta={
                  apagando === aviso.id
                    ? `Apagar o aviso ${aviso.titulo}? Ele some do app de quem é ${deQuem}. Para tirar só por um tempo, desligue.`
                    : undefined
                }
                caixa={noCartao === aviso.id ? caixa : null}
                aoLigar={(ativo) => ligar(aviso, ativo)}
                aoEditar={() => abrir(aviso)}
                aoPerguntar={(pergunta) => setApagando(pergunta ? aviso.id : undefined)}
                aoApagar={() => apagar(aviso)}
              />
            )}
          />
        )}
      </EstadoDaLista>
      <Folha
        aberta={folha.aberta}
        aoMudar={fechar}
        titulo={folha.com?.aviso ? 'Editar aviso' : 'Novo aviso'}
        subtitulo={`Vai para o app de quem é ${deQuem}.`}
      >
        <FormularioDoAviso
          key={folha.numero}
          aviso={folha.com?.aviso}
          hoje={hoje}
          acao={acao}
          aoSalvar={salvar}
        />
      </Folha>
    </>
  );
}

type CartaoDoAvisoProps = {
  aviso: Aviso;
  hoje: string;
  ocupado: boolean;
  /** Stands there while it is about to be deleted. */
  pergunta: string | undefined;
  /** What its switch came to. */
  caixa: ReactNode;
  aoLigar: (ativo: boolean) => void;
  aoEditar: () => void;
  aoPerguntar: (pergunta: boolean) => void;
  aoApagar: () => void;
};

function CartaoDoAviso({
  aviso,
  hoje,
  ocupado,
  pergunta,
  caixa,
  aoLigar,
  aoEditar,
  aoPerguntar,
  aoApagar,
}: CartaoDoAvisoProps) {
  const estilos = useEstilosDaGestao();
  const { titulo, corpo, ativo, criadoEm } = aviso;
  const { rotulo, chip } = situacaoDoAviso(aviso, hoje);
  const idade = criadoEm && ` · publicado ${publicadoHa(criadoEm, hoje)}`;
  return (
    <Cartao style={estilos.cartao}>
      <View style={estilos.linhaEntre}>
        <View style={{ flex: 1, gap: 2 }}>
          <Text style={[estilos.forte, chip !== 'confirmada' && { opacity: 0.7 }]}>{titulo}</Text>
          {corpo ? (
            <Text numberOfLines={4} style={estilos.textoSecundario}>
              {corpo}
            </Text>
          ) : null}
        </View>
        <Interruptor
          rotulo={`${ativo ? 'Desligar' : 'Ligar'} o aviso ${titulo}`}
          valor={ativo}
          aoMudar={aoLigar}
          desabilitado={ocupado}
        />
      </View>
      <View style={estilos.acoes}>
        <Chip estado={chip}>{rotulo}</Chip>
        <Text style={[estilos.textoSecundario, { flexShrink: 1 }]}>
          {`${periodoDoAviso(aviso)}${idade}`}
        </Text>
      </View>
      {caixa}
      <AcoesDoAviso
        titulo={titulo}
        pergunta={pergunta}
        ocupado={ocupado}
        aoEditar={aoEditar}
        aoPerguntar={aoPerguntar}
        aoApagar={aoApagar}
      />
    </Cartao>
  );
}
