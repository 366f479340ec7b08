import { useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { type EnviosDoFormulario, novosEnvios } from '@/core/data/criar-conferindo';
import { memberKeys } from '@/core/data/member-keys';
import { semanaEDataNaFrase } from '@/core/domain/datas';
import { escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Repeat } from '@/design/icons';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import { Folha } from '@/design/kit/Folha';
import { Linha } from '@/design/kit/Linha';
import { Rotulo } from '@/design/kit/Rotulo';
import { Vazio } from '@/design/kit/Vazio';
import { useAVista } from '@/design/list/a-vista';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useCores } from '@/design/theme';
import {
  agendaDaGestaoOptions,
  type CamposDoEncontro,
  type Encontro,
} from '@/features/communication/publicar/encontros/dados';
import { FormularioDoEncontro } from '@/features/communication/publicar/encontros/FormularioDoEncontro';
import {
  emPublicacoes,
  exclusaoDaPublicacao,
  exclusaoDesteEmDiante,
  mudancaDoEncontro,
  oQueFoiPublicado,
  type Publicacao,
  publicacaoDoEncontro,
} from '@/features/communication/publicar/encontros/gravar';
import {
  mensagemDaSerie,
  perguntaDeApagar,
  quantosDaSerieAPartir,
  rotuloDaCategoria,
  separarEncontros,
} from '@/features/communication/publicar/encontros/regras';
import type { Gestao } from '@/features/management/gestao';
import { EstadoDaLista, useListaDaGestao } from '@/features/management/ListaDaGestao';
import { useReler } from '@/features/management/leitura';
import { usePedidoDaRota } from '@/features/management/pedido-da-rota';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { useChurchToday } from '@/session/use-church-today';

type AgendaDaGestaoProps = { ministerioId: string; editar?: string; apagar?: string };
type Lista = ReturnType<typeof useListaDaGestao<Encontro>>['result'];

/** A ministry's meetings, those to come and those that have been. */
export function AgendaDaGestao({ ministerioId, ...pedidos }: AgendaDaGestaoProps) {
  const { result, atualizar } = useListaDaGestao(ministerioId, agendaDaGestaoOptions);
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Agenda" aoAtualizar={atualizar}>
      {(gestao) => <Agenda gestao={gestao} result={result} {...pedidos} />}
    </TelaDaGestao>
  );
}

type Aberto = { encontro?: Encontro; envios: EnviosDoFormulario<Publicacao> };
type AgendaProps = { gestao: Gestao; result: Lista; editar?: string; apagar?: string };

function Agenda({ gestao: { resources, ministerio }, result, editar, apagar }: AgendaProps) {
  const { scope } = resources;
  const { id: ministerioId, nome, servico } = ministerio;
  const estilos = useEstilosDaGestao();
  const hoje = useChurchToday();
  // The app's agenda and the ministry's tab show the same meetings.
  const acao = useAcao(
    useReler(ministerioId, [memberKeys.ministryEvents(scope)]),
    'Não foi possível mudar a agenda. Verifique a conexão e tente de novo.',
  );
  const folha = useAbertura<Aberto>();
  const [apagando, setApagando] = useState<string>();
  const [pedido, setPedido] = useState<string>();
  const [comPassados, setComPassados] = useState(false);
  const deQuem = servico ? 'da equipe' : 'do grupo';
  const novo = servico ? 'Nova reunião' : 'Novo encontro';
  const lista = result?.data ?? [];

  const abrir = (encontro?: Encontro) => {
    setApagando(undefined);
    acao.setAviso(null);
    folha.abrir({ encontro, envios: novosEnvios(emPublicacoes(lista)) });
  };
  const daRota = usePedidoDaRota(result, editar ?? apagar, folha.aberta, (encontro) =>
    editar ? abrir(encontro) : setPedido(encontro.id),
  );
  const fechar = () => {
    folha.fechar();
    daRota.encerrar();
  };
  const largar = () => {
    setApagando(undefined);
    setPedido(undefined);
    if (pedido) daRota.encerrar();
  };

  const salvar = async (campos: CamposDoEncontro, datas: readonly string[]) => {
    if (!folha.com) return;
    const { encontro, envios } = folha.com;
    const salvou = encontro
      ? await escrever(acao, mudancaDoEncontro(resources, encontro, campos), (desfazer) => ({
          texto: 'Encontro atualizado.',
          desfazer,
        }))
      : await escrever(
          acao,
          publicacaoDoEncontro(resources, ministerioId, campos, datas, envios),
          (feito) => {
            const repete = datas.length > 0;
            const resultado = oQueFoiPublicado(feito, datas);
            const { id, criados } = resultado;
            const paraQuem = campos.visibilidade === 'igreja' ? 'toda a igreja' : 'o ministério';
            return {
              texto: repete ? mensagemDaSerie(resultado) : `Encontro publicado para ${paraQuem}.`,
              ...(id &&
                criados > 0 && {
                  desfazer: async () => {
                    await exclusaoDaPublicacao(resources, ministerioId, { id, repete }).gravar();
                  },
                }),
            };
          },
        );
    if (salvou) fechar();
  };
  const apagarUm = async (encontro: Encontro) => {
    const este = { id: encontro.id, repete: false };
    const exclusao = exclusaoDaPublicacao(resources, ministerioId, este);
    const apagou = await escrever(acao, exclusao, () => 'Encontro apagado.');
    if (apagou) largar();
  };
  const apagarSeguintes = async (encontro: Encontro) => {
    const quantos = quantosDaSerieAPartir(lista, encontro);
    const apagou = await escrever(
      acao,
      exclusaoDesteEmDiante(resources, encontro),
      () => `${quantos} encontros apagados.`,
    );
    if (apagou) largar();
  };
  const pergunta = (encontro: Encontro, aoCancelar: () => void) => (
    <PerguntaDeApagar
      encontro={encontro}
      quantos={quantosDaSerieAPartir(lista, encontro)}
      ocupado={acao.ocupado}
      aoApagar={() => apagarUm(encontro)}
      aoApagarSeguintes={() => apagarSeguintes(encontro)}
      aoCancelar={aoCancelar}
    />
  );
  const linhas = (encontros: readonly Encontro[]) => (
    <Cartao>
      <ListaLonga
        itens={encontros}
        chave={({ id }) => id}
        linha={(encontro, lugar) => (
          <>
            <LinhaDoEncontro
              encontro={encontro}
              primeira={lugar === 0}
              ocupado={acao.ocupado}
              aoEditar={() => abrir(encontro)}
              aoApagar={apagando === encontro.id ? undefined : () => setApagando(encontro.id)}
            />
            {apagando === encontro.id ? (
              <View style={proprios.pergunta}>
                {pergunta(encontro, () => setApagando(undefined))}
              </View>
            ) : null}
          </>
        )}
      />
    </Cartao>
  );
  const pedidoParaApagar = lista.find(({ id }) => id === pedido);

  return (
    <>
      <BotaoLargo testID="encontro-novo" disabled={acao.ocupado} onPress={() => abrir()}>
        {novo}
      </BotaoLargo>
      <Text style={estilos.textoSecundario}>
        {`Aparece na aba Encontros e na Agenda do app de quem é ${deQuem}. Toque num encontro para editar.`}
      </Text>
      {folha.aberta ? null : (
        <CaixaDeAviso
          acao={acao}
          // Perhaps far above the meeting that was edited: the way back must be seen.
          deFolha={acao.aviso?.volta !== undefined}
        />
      )}
      {pedidoParaApagar ? pergunta(pedidoParaApagar, largar) : null}
      <Rotulo role="heading" style={estilos.rotuloSecao}>
        Próximos
      </Rotulo>
      <EstadoDaLista
        result={result}
        carregando="Carregando a agenda…"
        vazio={{
          titulo: 'Nenhum encontro marcado',
          texto: `Crie um para aparecer na agenda ${deQuem}.`,
        }}
      >
        {(todos) => {
          const { proximos, passados } = separarEncontros(todos, hoje);
          return (
            <>
              {proximos.length > 0 ? (
                linhas(proximos)
              ) : (
                <Vazio titulo="Nenhum encontro marcado">
                  {`Crie um para aparecer na agenda ${deQuem}.`}
                </Vazio>
              )}
              {passados.length > 0 ? (
                <View style={estilos.acoes}>
                  <BotaoPequeno
                    label={
                      comPassados
                        ? 'Esconder os que já passaram'
                        : `Ver os que já passaram (${passados.length})`
                    }
                    onPress={() => setComPassados(!comPassados)}
                  />
                </View>
              ) : null}
              {comPassados && passados.length > 0 ? linhas(passados) : null}
            </>
          );
        }}
      </EstadoDaLista>
      <Folha
        aberta={folha.aberta}
        aoMudar={fechar}
        titulo={folha.com?.encontro ? 'Editar encontro' : novo}
        subtitulo={`Na agenda de ${nome}, na cor do ministério.`}
      >
        <FormularioDoEncontro
          key={folha.numero}
          encontro={folha.com?.encontro}
          hoje={hoje}
          acao={acao}
          aoSalvar={salvar}
        />
      </Folha>
    </>
  );
}

type LinhaDoEncontroProps = {
  encontro: Encontro;
  primeira: boolean;
  ocupado: boolean;
  aoEditar: () => void;
  /** Missing while the question about it stands below. */
  aoApagar: (() => void) | undefined;
};

function LinhaDoEncontro({
  encontro,
  primeira,
  ocupado,
  aoEditar,
  aoApagar,
}: LinhaDoEncontroProps) {
  const estilos = useEstilosDaGestao();
  const cores = useCores();
  const { fontScale } = useWindowDimensions();
  const { titulo, data, hora, local, categoria, cancelado, visibilidade } = encontro;
  const { serieId, confirmadas, vagas } = encontro;
  const dia = semanaEDataNaFrase(data);
  const onde = [local, rotuloDaCategoria(categoria)].filter(Boolean).join(' · ');
  const vem = `${confirmadas}${vagas ? `/${vagas}` : ''}`;
  return (
    <View style={!primeira && { borderTopWidth: 1, borderTopColor: cores.linha }}>
      <Linha
        primeira
        inicio={
          <View style={{ width: LARGURA_DE_QUANDO * Math.min(fontScale, 1.5) }}>
            <Text style={estilos.forte}>{hora || '—'}</Text>
            <Text style={[estilos.textoSecundario, proprios.dia]}>{dia}</Text>
          </View>
        }
        titulo={<Text style={[estilos.forte, cancelado && proprios.cancelado]}>{titulo}</Text>}
        subtitulo={onde}
        accessibilityLabel={`Editar ${titulo}, ${dia}${hora && ` às ${hora}`}`}
        onPress={() => {
          if (!ocupado) aoEditar();
        }}
      />
      <View style={[estilos.acoes, proprios.pe]}>
        {cancelado ? (
          <Chip estado="substituto" style={proprios.chip}>
            Cancelado
          </Chip>
        ) : null}
        {visibilidade === 'igreja' ? (
          <Chip estado="confirmada" style={proprios.chip}>
            Toda a igreja
          </Chip>
        ) : (
          <Chip style={proprios.chip}>Só o ministério</Chip>
        )}
        {serieId ? (
          <Chip style={proprios.chip} icone={<Repeat size={13} color={cores.textoSecundario} />}>
            Repete
          </Chip>
        ) : null}
        <Text style={estilos.textoSecundario}>
          {`${vem} ${confirmadas === 1 ? 'confirmou' : 'confirmaram'}`}
        </Text>
        {aoApagar ? (
          <View style={proprios.noFim}>
            <BotaoPequeno
              label="Apagar"
              rotuloAcessivel={`Apagar ${titulo}`}
              disabled={ocupado}
              onPress={aoApagar}
            />
          </View>
        ) : null}
      </View>
    </View>
  );
}

type PerguntaDeApagarProps = {
  encontro: Encontro;
  quantos: number;
  ocupado: boolean;
  aoApagar: () => void;
  aoApagarSeguintes: () => void;
  aoCancelar: () => void;
};

function PerguntaDeApagar({
  encontro,
  quantos,
  ocupado,
  aoApagar,
  aoApagarSeguintes,
  aoCancelar,
}: PerguntaDeApagarProps) {
  const estilos = useEstilosDaGestao();
  const caixa = useAVista();
  const pergunta = perguntaDeApagar(encontro, quantos);
  if (quantos <= 1) {
    return (
      <ConfirmarNaLinha
        pergunta={pergunta}
        ocupado={ocupado}
        aoConfirmar={aoApagar}
        aoCancelar={aoCancelar}
      />
    );
  }
  return (
    <View ref={caixa} style={estilos.confirmar}>
      <View accessible role="status" aria-live="polite">
        <Text style={estilos.textoDoAviso}>{pergunta}</Text>
      </View>
      <View style={estilos.acoes}>
        <BotaoPequeno perigo label="Só este" disabled={ocupado} onPress={aoApagar} />
        <BotaoPequeno
          perigo
          label={`Este e os próximos (${quantos})`}
          disabled={ocupado}
          onPress={aoApagarSeguintes}
        />
        <BotaoPequeno label="Cancelar" disabled={ocupado} onPress={aoCancelar} />
      </View>
    </View>
  );
}

/** Of the hour and the day, which stand below each other in all rows. */
const LARGURA_DE_QUANDO = 70;

const proprios = StyleSheet.create({
  // On one line with its weekday.
  dia: { fontSize: 12, lineHeight: 17 },
  cancelado: { textDecorationLine: 'line-through', opacity: 0.7 },
  pe: { paddingHorizontal: 16, paddingBottom: 10 },
  chip: { alignSelf: 'center' },
  noFim: { marginLeft: 'auto' },
  pergunta: { paddingHorizontal: 16, paddingBottom: 14 },
});
