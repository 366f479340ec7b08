import { View } from 'react-native';
import type { ApiClient } from '@/core/api/client';
import { dataComSemana, diaPorExtenso } from '@/core/domain/datas';
import type { Acao } from '@/design/feedback/acao';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { CampoDeDataOuHora } from '@/design/form/CampoDeDataOuHora';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { CampoRotulado } from '@/design/form/CampoRotulado';
import { useCampos } from '@/design/form/campos';
import { useEnvioDeImagem } from '@/design/form/envio-de-imagem';
import { Formulario } from '@/design/form/Formulario';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { camposDoBanner } from '@/features/community/grupo/banners/gravar-banner';
import { ImagemDoBanner } from '@/features/community/grupo/banners/ImagemDoBanner';
import type { BannerDoMinisterio, CamposDoBanner } from '@/features/community/grupo/registros';
import { validarBanner } from '@/features/community/grupo/regras';
import type { OrigemDaFoto } from '@/platform/image-picker';
import { useChurchToday } from '@/session/use-church-today';

type FormularioDoBannerProps = {
  /** Missing for a new one. */
  banner?: BannerDoMinisterio;
  api: ApiClient;
  acao: Acao;
  aoSalvar: (campos: CamposDoBanner) => Promise<void>;
};

export function FormularioDoBanner({ banner, api, acao, aoSalvar }: FormularioDoBannerProps) {
  const hoje = useChurchToday();
  const { valores, erros, mudar, deTexto, em, lugar, conferir } = useCampos(
    () => camposDoBanner(banner),
    acao.largar,
  );
  const envio = useEnvioDeImagem(api, { aspect: [16, 9] });
  const estilos = useEstilosDaGestao();
  const { ativoAte, imagem } = valores;
  const escolher = (origem: OrigemDaFoto) => () =>
    envio.escolher(origem, (caminho) => mudar({ imagem: caminho }));
  const salvar = () =>
    conferir(validarBanner(valores, hoje, banner?.ativoAte)) && aoSalvar(valores);

  return (
    <Formulario
      acao={acao}
      testID="banner-salvar"
      rotulo={banner ? 'Salvar alterações' : 'Publicar banner'}
      disabled={envio.enviando}
      aoSalvar={salvar}
    >
      <CampoRotulado
        ref={lugar('imagem')}
        rotulo="Imagem"
        ajuda={envio.enviando ? 'Enviando a imagem…' : undefined}
        erro={envio.erro ?? erros.imagem ?? undefined}
      >
        <ImagemDoBanner caminho={imagem} baseUrl={api.baseUrl} />
        <View style={estilos.acoes}>
          <BotaoPequeno
            label={imagem ? 'Trocar pela galeria' : 'Escolher da galeria'}
            disabled={envio.enviando}
            onPress={escolher('galeria')}
          />
          <BotaoPequeno label="Tirar foto" disabled={envio.enviando} onPress={escolher('camera')} />
        </View>
      </CampoRotulado>
      <CampoDeTexto
        rotulo="Título"
        {...deTexto('titulo')}
        placeholder="Encontro de Casais"
        autoCapitalize="sentences"
      />
      <CampoDeTexto
        rotulo="Etiqueta no canto"
        {...deTexto('etiqueta')}
        placeholder="Batismo"
        maxLength={20}
        autoCapitalize="sentences"
      />
      <CampoDeTexto
        rotulo="Subtítulo"
        {...deTexto('subtitulo')}
        placeholder="15 de novembro, 19h"
        maxLength={80}
        autoCapitalize="sentences"
      />
      <CampoDeDataOuHora
        opcional
        rotulo="Aparece até"
        modo="date"
        {...em('ativoAte')}
        minimo={hoje}
        vazio="Sem data"
        escrito={dataComSemana(ativoAte)}
        falado={diaPorExtenso(ativoAte)}
        ajuda={ativoAte ? 'Some sozinho depois desse dia.' : 'Sem data, fica até ser apagado.'}
      />
      <CampoDeTexto
        rotulo="Link"
        {...deTexto('link')}
        placeholder="/app/agenda ou https://…"
        ajuda="Para onde o banner leva quando tocado. Opcional."
        keyboardType="url"
        autoCapitalize="none"
        autoCorrect={false}
      />
    </Formulario>
  );
}
