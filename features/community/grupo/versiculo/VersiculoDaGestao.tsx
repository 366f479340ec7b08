import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { escritaDeExclusao } from '@/core/data/apagar-conferindo';
import {
  criarConferindo,
  type EnviosDoFormulario,
  novosEnvios,
} from '@/core/data/criar-conferindo';
import { gravarConferindo } from '@/core/data/escrita';
import { diaEMes, diaPorExtenso, somarDias } from '@/core/domain/datas';
import { type Acao, escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { EsperaDaLeitura } from '@/design/feedback/EsperaDaLeitura';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { CampoDeDataOuHora } from '@/design/form/CampoDeDataOuHora';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useCampos } from '@/design/form/campos';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { BlocoDeCartao, Cartao } from '@/design/kit/Cartao';
import { Folha } from '@/design/kit/Folha';
import { Linha } from '@/design/kit/Linha';
import { NoRodape } from '@/design/kit/NoRodape';
import { Rotulo } from '@/design/kit/Rotulo';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { apagarVersiculo, criarVersiculo, versiculos } from '@/features/community/grupo/dados';
import type { VersiculoDoDia } from '@/features/community/grupo/registros';
import {
  marcaDoVersiculo,
  validarVersiculo,
  versiculoDeHoje,
} from '@/features/community/grupo/regras';
import type { Gestao } from '@/features/management/gestao';
import { useListaDaGestao } from '@/features/management/ListaDaGestao';
import { useReler } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { useChurchToday } from '@/session/use-church-today';

/** The verse that a group reads each day. */
export function VersiculoDaGestao({ ministerioId }: { ministerioId: string }) {
  const { result, atualizar } = useListaDaGestao(ministerioId, versiculos.opcoes);
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Versículo" aoAtualizar={atualizar}>
      {(gestao) =>
        result?.data ? (
          <Versiculos gestao={gestao} lista={result.data} />
        ) : (
          <EsperaDaLeitura leitura={result} />
        )
      }
    </TelaDaGestao>
  );
}

type Campos = Pick<VersiculoDoDia, 'referencia' | 'data' | 'texto'>;
type Aberto = { dia: string; envios: EnviosDoFormulario<VersiculoDoDia> };

function Versiculos({ gestao, lista }: { gestao: Gestao; lista: VersiculoDoDia[] }) {
  const { resources, ministerio } = gestao;
  const { api, scope } = resources;
  const hoje = useChurchToday();
  const estilos = useEstilosDaGestao();
  const acao = useAcao(
    useReler(ministerio.id),
    'Não foi possível mudar o versículo. Verifique a conexão e tente de novo.',
  );
  const folha = useAbertura<Aberto>();
  const [apagando, setApagando] = useState<string>();
  const doDia = versiculoDeHoje(lista, hoje);
  const jaTemHoje = doDia?.data === hoje;

  const abrir = () => {
    acao.setAviso(null);
    folha.abrir({ dia: jaTemHoje ? somarDias(hoje, 1) : hoje, envios: novosEnvios(lista) });
  };
  const publicar = async (campos: Campos) => {
    if (!folha.com) return;
    const novo = { ...campos, ministerioId: ministerio.id };
    const igual = ({ referencia, data, texto }: VersiculoDoDia) =>
      referencia === campos.referencia && data === campos.data && texto === campos.texto;
    const publicou = await escrever(
      acao,
      criarConferindo<VersiculoDoDia, unknown>({
        scope,
        pedido: ['versiculo', ministerio.id, campos],
        criar: () => criarVersiculo(api, novo),
        listar: () => versiculos.ler(api, ministerio.id),
        igual,
        formulario: {
          envios: folha.com.envios,
          // A verse can't be changed: what an earlier press has sent goes, and this one comes.
          corrigir: async (enviado) => {
            await apagarVersiculo(api, enviado.id);
            await criarVersiculo(api, { ...novo, id: enviado.id });
            return enviado;
          },
        },
      }),
      () =>
        campos.data === hoje
          ? 'Versículo publicado.'
          : `Versículo agendado para ${diaEMes(campos.data)}.`,
    );
    if (publicou) folha.fechar();
  };
  const apagar = async (versiculo: VersiculoDoDia) => {
    const apagou = await escrever(
      acao,
      escritaDeExclusao(api, apagarVersiculo, versiculos, ministerio.id, versiculo.id),
      () => ({
        texto: 'Versículo apagado.',
        desfazer: async () => {
          await gravarConferindo(
            () => criarVersiculo(api, versiculo),
            async () =>
              (await versiculos.ler(api, ministerio.id)).some(({ id }) => id === versiculo.id),
          );
        },
      }),
    );
    if (apagou) setApagando(undefined);
  };

  return (
    <>
      <Cartao style={estilos.cartao}>
        <Rotulo>Hoje no app</Rotulo>
        {doDia ? (
          <View>
            <Text style={[estilos.texto, tela.citado]}>{`“${doDia.texto}”`}</Text>
            <Text style={estilos.textoSecundario}>{doDia.referencia}</Text>
          </View>
        ) : (
          <Text style={estilos.texto}>Nenhum versículo para hoje ainda.</Text>
        )}
        <BotaoLargo testID="versiculo-novo" onPress={abrir}>
          {jaTemHoje ? 'Agendar o de amanhã' : 'Publicar o de hoje'}
        </BotaoLargo>
      </Cartao>
      {folha.aberta ? null : <CaixaDeAviso acao={acao} />}
      {lista.length > 0 ? (
        <>
          <Rotulo role="heading">Agendados e anteriores</Rotulo>
          <Cartao>
            {lista.map((versiculo, indice) => {
              const { id, referencia, texto, data } = versiculo;
              const quando = [diaEMes(data), marcaDoVersiculo(data, hoje)].filter(Boolean);
              return (
                <View key={id}>
                  <Linha
                    primeira={indice === 0}
                    titulo={referencia}
                    subtitulo={`${quando.join(' · ')} — “${texto}”`}
                    fim={
                      apagando === id ? null : (
                        <BotaoPequeno
                          label="Apagar"
                          rotuloAcessivel={`Apagar o versículo ${referencia}`}
                          disabled={acao.ocupado}
                          onPress={() => setApagando(id)}
                        />
                      )
                    }
                  />
                  {apagando === id ? (
                    <BlocoDeCartao>
                      <ConfirmarNaLinha
                        pergunta={`Apagar o versículo ${referencia}?`}
                        ocupado={acao.ocupado}
                        aoConfirmar={() => apagar(versiculo)}
                        aoCancelar={() => setApagando(undefined)}
                      />
                    </BlocoDeCartao>
                  ) : null}
                </View>
              );
            })}
          </Cartao>
        </>
      ) : null}
      <NovoVersiculo
        key={folha.numero}
        aberta={folha.aberta}
        aoFechar={folha.fechar}
        dia={folha.com?.dia ?? hoje}
        acao={acao}
        aoPublicar={publicar}
      />
    </>
  );
}

type NovoVersiculoProps = {
  aberta: boolean;
  aoFechar: () => void;
  /** The day that the form begins with. */
  dia: string;
  acao: Acao;
  aoPublicar: (campos: Campos) => void;
};

function NovoVersiculo({ aberta, aoFechar, dia, acao, aoPublicar }: NovoVersiculoProps) {
  const hoje = useChurchToday();
  const { valores, erros, mudar, deTexto, lugar, conferir } = useCampos<Campos>(
    { referencia: '', data: dia, texto: '' },
    acao.largar,
  );
  const agendar = valores.data > hoje;
  const publicar = () => {
    if (!conferir(validarVersiculo(valores))) return;
    const { referencia, texto, data } = valores;
    aoPublicar({ referencia: referencia.trim(), texto: texto.trim(), data });
  };
  return (
    <Folha
      aberta={aberta}
      aoMudar={aoFechar}
      titulo={agendar ? 'Agendar versículo' : 'Versículo de hoje'}
      subtitulo="Aparece no app no dia escolhido."
    >
      <View style={tela.campos}>
        <CampoDeTexto
          rotulo="Referência"
          {...deTexto('referencia')}
          placeholder="Salmos 23:1"
          autoCapitalize="sentences"
        />
        <View ref={lugar('data')}>
          <CampoDeDataOuHora
            rotulo="Dia"
            modo="date"
            valor={valores.data}
            vazio="Escolher o dia"
            falado={diaPorExtenso(valores.data)}
            aoMudar={(data) => mudar({ data })}
            erro={erros.data ?? undefined}
          />
        </View>
        <CampoDeTexto
          rotulo="Texto"
          {...deTexto('texto')}
          placeholder="O Senhor é o meu pastor; nada me faltará."
          autoCapitalize="sentences"
          multiline
        />
        <NoRodape>
          {acao.aviso?.tipo === 'erro' ? <TextoDeErro texto={acao.aviso.texto} /> : null}
          <BotaoLargo testID="versiculo-publicar" disabled={acao.ocupado} onPress={publicar}>
            {agendar ? 'Agendar' : 'Publicar'}
          </BotaoLargo>
        </NoRodape>
      </View>
    </Folha>
  );
}

const tela = StyleSheet.create({ campos: { gap: 16 }, citado: { fontStyle: 'italic' } });
