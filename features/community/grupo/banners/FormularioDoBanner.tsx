import { StyleSheet, Text, View } from 'react-native';
import type { ApiClient } from '@/core/api/client';
import { diaPorExtenso } from '@/core/domain/datas';
import type { Acao } from '@/design/feedback/acao';
import { CampoDeDataOuHora } from '@/design/form/CampoDeDataOuHora';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { CampoRotulado } from '@/design/form/CampoRotulado';
import { useCampos } from '@/design/form/campos';
import { useEnvioDeImagem } from '@/design/form/envio-de-imagem';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { NoRodape } from '@/design/kit/NoRodape';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { useTextos } from '@/design/textos';
import { camposDoBanner } from '@/features/community/grupo/banners/gravar-banner';
import { ImagemDoBanner } from '@/features/community/grupo/banners/ImagemDoBanner';
import type { CamposDoBanner } from '@/features/community/grupo/dados';
import type { BannerDoMinisterio } from '@/features/community/grupo/registros';
import { validarBanner } from '@/features/community/grupo/regras';
import type { OrigemDaFoto } from '@/platform/image-picker';
import { useChurchToday } from '@/session/use-church-today';

type FormularioDoBannerProps = {
  /** Missing for a new one. */
  banner?: BannerDoMinisterio;
  api: ApiClient;
  acao: Acao;
  aoSalvar: (campos: CamposDoBanner) => void;
};

export function FormularioDoBanner({ banner, api, acao, aoSalvar }: FormularioDoBannerProps) {
  const hoje = useChurchToday();
  const { valores, erros, mudar, deTexto, lugar, conferir } = useCampos(
    () => camposDoBanner(banner),
    acao.largar,
  );
  const envio = useEnvioDeImagem(api, { aspect: [16, 9] });
  const { textoSecundario } = useTextos();
  const { ativoAte, imagem } = valores;
  const escolher = (origem: OrigemDaFoto) => () =>
    envio.escolher(origem, (caminho) => mudar({ imagem: caminho }));
  const salvar = () => {
    if (conferir(validarBanner(valores, hoje, banner?.ativoAte))) aoSalvar(valores);
  };

  return (
    <View style={estilos.campos}>
      <View ref={lugar('imagem')}>
        <CampoRotulado
          rotulo="Imagem"
          ajuda={envio.enviando ? 'Enviando a imagem…' : undefined}
          erro={envio.erro ?? erros.imagem ?? undefined}
        >
          <ImagemDoBanner caminho={imagem} baseUrl={api.baseUrl} />
          <View style={estilos.botoes}>
            <BotaoPequeno
              label={imagem ? 'Trocar pela galeria' : 'Escolher da galeria'}
              disabled={envio.enviando}
              onPress={escolher('galeria')}
            />
            <BotaoPequeno
              label="Tirar foto"
              disabled={envio.enviando}
              onPress={escolher('camera')}
            />
          </View>
        </CampoRotulado>
      </View>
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
      <View ref={lugar('ativoAte')}>
        <CampoDeDataOuHora
          opcional
          rotulo="Aparece até"
          modo="date"
          valor={ativoAte}
          minimo={hoje}
          vazio="Sem data"
          falado={diaPorExtenso(ativoAte)}
          aoMudar={(dia) => mudar({ ativoAte: dia })}
          erro={erros.ativoAte ?? undefined}
        />
        {erros.ativoAte ? null : (
          <Text style={textoSecundario}>
            {ativoAte ? 'Some sozinho depois desse dia.' : 'Sem data, fica até ser apagado.'}
          </Text>
        )}
      </View>
      <CampoDeTexto
        rotulo="Link"
        {...deTexto('link')}
        placeholder="/app/agenda ou https://…"
        ajuda="Para onde o banner leva quando tocado. Opcional."
        keyboardType="url"
        autoCapitalize="none"
        autoCorrect={false}
      />
      <NoRodape>
        {acao.aviso?.tipo === 'erro' ? <TextoDeErro texto={acao.aviso.texto} /> : null}
        <BotaoLargo
          testID="banner-salvar"
          disabled={acao.ocupado || envio.enviando}
          onPress={salvar}
        >
          {banner ? 'Salvar alterações' : 'Publicar banner'}
        </BotaoLargo>
      </NoRodape>
    </View>
  );
}

const estilos = StyleSheet.create({
  campos: { gap: 16 },
  botoes: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
