import { StyleSheet, Text, View } from 'react-native';
import { escrever } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida } from '@/design/feedback/Lida';
import { SetasDeOrdem } from '@/design/kit/BotaoDeSeta';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Chip } from '@/design/kit/Chip';
import { Folha } from '@/design/kit/Folha';
import { FormularioDoBanner } from '@/features/community/grupo/banners/FormularioDoBanner';
import {
  edicaoDoBanner,
  mudancaDeLugarDoBanner,
  publicacao,
} from '@/features/community/grupo/banners/gravar-banner';
import { ImagemDoBanner } from '@/features/community/grupo/banners/ImagemDoBanner';
import { CartaoComApagar } from '@/features/community/grupo/CartaoComApagar';
import { banners } from '@/features/community/grupo/dados';
import type { BannerDoMinisterio, CamposDoBanner } from '@/features/community/grupo/registros';
import { situacaoDoBanner } from '@/features/community/grupo/regras';
import type { Gestao } from '@/features/management/gestao';
import { useLeituraDaGestao } from '@/features/management/leitura';
import { useListaEditavel } from '@/features/management/lista-editavel';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import type { Leitura } from '@/session/leitura';
import { useChurchToday } from '@/session/use-church-today';

/** The images at the top of a group's area, in the order in which they show. */
export function BannersDaGestao({ ministerioId }: { ministerioId: string }) {
  const leitura = useLeituraDaGestao(ministerioId, banners.opcoes);
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Banners" aoAtualizar={leitura?.refetch}>
      {(gestao) => <Banners gestao={gestao} leitura={leitura} />}
    </TelaDaGestao>
  );
}

type BannersProps = { gestao: Gestao; leitura: Leitura<BannerDoMinisterio[]> | undefined };

function Banners({ gestao: { resources, ministerio }, leitura }: BannersProps) {
  const estilos = useEstilosDaGestao();
  const lista = useListaEditavel({
    ministerioId: ministerio.id,
    lista: leitura,
    reserva: 'Não foi possível mudar os banners. Verifique a conexão e tente de novo.',
  });
  const { acao, folha } = lista;
  const onde = `no topo da área de ${ministerio.nome}`;

  const salvar = async (campos: CamposDoBanner) => {
    if (!folha.com) return;
    const { edicao, envios } = folha.com;
    if (edicao) {
      const escrita = edicaoDoBanner(resources, edicao, campos);
      await lista.salvar(escrita, () => 'Banner atualizado no app.');
    } else {
      const escrita = publicacao(resources, ministerio.id, campos, envios);
      await lista.salvar(escrita, () => 'Banner publicado no app.');
    }
  };

  return (
    <>
      <Text style={estilos.textoSecundario}>
        {`Aparecem ${onde}, nesta ordem. Sem banner, o carrossel não aparece no app.`}
      </Text>
      <BotaoLargo testID="banner-novo" onPress={() => lista.abrir()}>
        Novo banner
      </BotaoLargo>
      <CaixaDeAviso acao={acao} aviso={lista.avisoNaPagina} deFolha={lista.avisoDaFolha} />
      <Lida
        leitura={leitura}
        vazio={{
          titulo: 'Nenhum banner publicado',
          texto: 'Enquanto não houver, o carrossel não aparece no app.',
        }}
      >
        {(todos) =>
          todos.map((banner, indice) => {
            const nome = banner.titulo ?? 'Sem título';
            return (
              <CartaoComApagar
                key={banner.id}
                registro={banner}
                exclusoes={lista}
                nome={`o banner ${nome}`}
                pergunta={`Apagar o banner ${nome}? Ele sai ${onde}. Não dá para desfazer.`}
                exclusao={banners.exclusao(resources.api, banner)}
                apagado="Banner apagado."
                acoes={
                  <>
                    <SetasDeOrdem
                      nome={`o banner ${nome}`}
                      indice={indice}
                      total={todos.length}
                      disabled={acao.ocupado}
                      aoMover={(passo) =>
                        escrever(
                          acao,
                          mudancaDeLugarDoBanner(resources, todos, banner, passo),
                          () => `Banner ${passo < 0 ? 'subiu' : 'desceu'} na ordem.`,
                        )
                      }
                    />
                    <BotaoPequeno
                      label="Editar"
                      rotuloAcessivel={`Editar o banner ${nome}`}
                      disabled={acao.ocupado}
                      onPress={() => lista.abrir(banner)}
                    />
                  </>
                }
              >
                <Banner banner={banner} nome={nome} baseUrl={resources.api.baseUrl} />
              </CartaoComApagar>
            );
          })
        }
      </Lida>
      <Folha
        {...lista.propriedadesDaFolha}
        titulo={folha.com?.registro ? 'Editar banner' : 'Novo banner'}
        subtitulo={`Aparece ${onde}.`}
      >
        <FormularioDoBanner
          key={folha.numero}
          banner={folha.com?.registro}
          api={resources.api}
          acao={acao}
          aoSalvar={salvar}
        />
      </Folha>
    </>
  );
}

type BannerProps = { banner: BannerDoMinisterio; nome: string; baseUrl: string };

function Banner({ banner, nome, baseUrl }: BannerProps) {
  const estilos = useEstilosDaGestao();
  const { noAr, texto } = situacaoDoBanner(banner, useChurchToday());
  return (
    <>
      <ImagemDoBanner caminho={banner.imagem} baseUrl={baseUrl} />
      <View>
        <Text style={estilos.forte}>{nome}</Text>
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
    </>
  );
}

const tela = StyleSheet.create({ chip: { alignSelf: 'flex-start' } });
