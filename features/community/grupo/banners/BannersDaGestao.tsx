import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { escritaDeExclusao } from '@/core/data/apagar-conferindo';
import { type EnviosDoFormulario, novosEnvios } from '@/core/data/criar-conferindo';
import { escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { useAbertura } from '@/design/kit/abertura';
import { SetasDeOrdem } from '@/design/kit/BotaoDeSeta';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import { Folha } from '@/design/kit/Folha';
import { FormularioDoBanner } from '@/features/community/grupo/banners/FormularioDoBanner';
import {
  edicao,
  mudancaDeLugar,
  publicacao,
} from '@/features/community/grupo/banners/gravar-banner';
import { ImagemDoBanner } from '@/features/community/grupo/banners/ImagemDoBanner';
import { apagarBanner, banners, type CamposDoBanner } from '@/features/community/grupo/dados';
import type { BannerDoMinisterio } from '@/features/community/grupo/registros';
import { situacaoDoBanner } from '@/features/community/grupo/regras';
import type { Gestao } from '@/features/management/gestao';
import { EstadoDaLista, useListaDaGestao } from '@/features/management/ListaDaGestao';
import { useReler } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { useChurchToday } from '@/session/use-church-today';

type Lista = ReturnType<typeof useListaDaGestao<BannerDoMinisterio>>['result'];

/** The images at the top of a group's area, in the order in which they show. */
export function BannersDaGestao({ ministerioId }: { ministerioId: string }) {
  const { result, atualizar } = useListaDaGestao(ministerioId, banners.opcoes);
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Banners" aoAtualizar={atualizar}>
      {(gestao) => <Banners gestao={gestao} result={result} />}
    </TelaDaGestao>
  );
}

type Aberto = { banner?: BannerDoMinisterio; envios: EnviosDoFormulario<BannerDoMinisterio> };

function Banners({ gestao, result }: { gestao: Gestao; result: Lista }) {
  const { resources, ministerio } = gestao;
  const estilos = useEstilosDaGestao();
  const acao = useAcao(
    useReler(ministerio.id),
    'Não foi possível mudar os banners. Verifique a conexão e tente de novo.',
  );
  const folha = useAbertura<Aberto>();
  const [apagando, setApagando] = useState<string>();
  const onde = `no topo da área de ${ministerio.nome}`;

  const abrir = (banner?: BannerDoMinisterio) => {
    acao.setAviso(null);
    folha.abrir({ banner, envios: novosEnvios(result?.data) });
  };
  const salvar = async (campos: CamposDoBanner) => {
    if (!folha.com) return;
    const { banner, envios } = folha.com;
    const salvou = banner
      ? await escrever(acao, edicao(resources, banner, campos), () => 'Banner atualizado no app.')
      : await escrever(
          acao,
          publicacao(resources, ministerio.id, campos, envios),
          () => 'Banner publicado no app.',
        );
    if (salvou) folha.fechar();
  };
  const mover = (banner: BannerDoMinisterio, vizinho: BannerDoMinisterio, passo: -1 | 1) =>
    escrever(acao, mudancaDeLugar(resources, banner, vizinho, passo), () => ({
      texto: `Banner ${passo < 0 ? 'subiu' : 'desceu'} na ordem.`,
      desfazer: async () => {
        await mudancaDeLugar(resources, banner, vizinho, passo < 0 ? 1 : -1).gravar();
      },
    }));
  const apagar = async ({ id }: BannerDoMinisterio) => {
    const apagou = await escrever(
      acao,
      escritaDeExclusao(resources.api, apagarBanner, banners, ministerio.id, id),
      () => 'Banner apagado.',
    );
    if (apagou) setApagando(undefined);
  };

  return (
    <>
      <Text style={estilos.textoSecundario}>
        {`Aparecem ${onde}, nesta ordem. Sem banner, o carrossel não aparece no app.`}
      </Text>
      <BotaoLargo testID="banner-novo" onPress={() => abrir()}>
        Novo banner
      </BotaoLargo>
      {folha.aberta ? null : <CaixaDeAviso acao={acao} />}
      <EstadoDaLista
        result={result}
        vazio={{
          titulo: 'Nenhum banner publicado',
          texto: 'Enquanto não houver, o carrossel não aparece no app.',
        }}
      >
        {(lista) =>
          lista.map((banner, indice) => (
            <CartaoDoBanner key={banner.id} banner={banner} baseUrl={resources.api.baseUrl}>
              {apagando === banner.id ? (
                <ConfirmarNaLinha
                  pergunta={`Apagar o banner ${nomeDo(banner)}? Ele sai ${onde}. Não dá para desfazer.`}
                  ocupado={acao.ocupado}
                  aoConfirmar={() => apagar(banner)}
                  aoCancelar={() => setApagando(undefined)}
                />
              ) : (
                <View style={estilos.acoes}>
                  <SetasDeOrdem
                    nome={`o banner ${nomeDo(banner)}`}
                    indice={indice}
                    total={lista.length}
                    disabled={acao.ocupado}
                    aoMover={(passo) => {
                      const vizinho = lista[indice + passo];
                      if (vizinho) mover(banner, vizinho, passo);
                    }}
                  />
                  <BotaoPequeno
                    label="Editar"
                    rotuloAcessivel={`Editar o banner ${nomeDo(banner)}`}
                    disabled={acao.ocupado}
                    onPress={() => abrir(banner)}
                  />
                  <BotaoPequeno
                    label="Apagar"
                    rotuloAcessivel={`Apagar o banner ${nomeDo(banner)}`}
                    disabled={acao.ocupado}
                    onPress={() => setApagando(banner.id)}
                  />
                </View>
              )}
            </CartaoDoBanner>
          ))
        }
      </EstadoDaLista>
      <Folha
        aberta={folha.aberta}
        aoMudar={folha.fechar}
        titulo={folha.com?.banner ? 'Editar banner' : 'Novo banner'}
        subtitulo={`Aparece no topo da área de ${ministerio.nome}.`}
      >
        <FormularioDoBanner
          key={folha.numero}
          banner={folha.com?.banner}
          api={resources.api}
          acao={acao}
          aoSalvar={salvar}
        />
      </Folha>
    </>
  );
}

const nomeDo = ({ titulo }: BannerDoMinisterio) => titulo ?? 'Sem título';

type CartaoDoBannerProps = {
  banner: BannerDoMinisterio;
  baseUrl: string;
  children: ReactNode;
};

function CartaoDoBanner({ banner, baseUrl, children }: CartaoDoBannerProps) {
  const estilos = useEstilosDaGestao();
  const { noAr, texto } = situacaoDoBanner(banner, useChurchToday());
  return (
    <Cartao style={estilos.cartao}>
      <ImagemDoBanner caminho={banner.imagem} baseUrl={baseUrl} />
      <View>
        <Text style={estilos.forte}>{nomeDo(banner)}</Text>
        {banner.subtitulo ? <Text style={estilos.textoSecundario}>{banner.subtitulo}</Text> : null}
        {banner.link ? (
          <Text numberOfLines={1} style={estilos.textoSecundario}>
            {`Leva para ${banner.link}`}
          </Text>
        ) : null}
      </View>
      <Chip estado={noAr ? 'confirmada' : 'neutro'} style={tela.chip}>
        {texto}
      </Chip>
      {children}
    </Cartao>
  );
}

const tela = StyleSheet.create({ chip: { alignSelf: 'flex-start' } });
