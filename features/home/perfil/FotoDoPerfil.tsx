/*
 * Draws the member's round photo, or their initials, as a button that opens a sheet for choosing,
 * taking or removing a photo. A chosen source is remembered, the sheet closes, and only then does
 * the picker open; its result goes to `trocar`, which writes it. Removing goes to `trocar`
 * directly with null. The action state dims the photo during a write and holds the error shown
 * beneath it.
 */
import { useContext, useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';
import { uriDaFoto } from '@/core/domain/file-address';
import { escrever, useAcao } from '@/design/feedback/acao';
import { Camera, Image, Trash2 } from '@/design/icons';
import { AvatarDeIniciais } from '@/design/kit/AvatarDeIniciais';
import { useDepoisDeFechar } from '@/design/kit/depois-de-fechar';
import { Folha } from '@/design/kit/Folha';
import { Imagem, useImagem } from '@/design/kit/Imagem';
import { Linha } from '@/design/kit/Linha';
import { iniciais } from '@/design/kit/nomes';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { escolherFotoNativa } from '@/design/photo';
import { porEsquema, theme, useCores, useEsquemaDeCor } from '@/design/theme';
import { type MeuCadastro, trocaDaFoto } from '@/features/home/perfil/meu-cadastro';
import type { OrigemDaFoto, PickedPicture } from '@/platform/image-picker';
import { MemberResourcesContext } from '@/session/member-resources';

/**
 * Also the fallback message of `FotoDeAntes`, so both ways of setting a photo fail with the same
 * sentence.
 */
export const FOTO_NAO_TROCADA = 'Não foi possível trocar a foto agora. Tente de novo.';

type FotoDoPerfilProps = {
  /** For the initials. */
  nome: string;
  /**
   * While undefined the photo can't be pressed, since a change needs the record's present photo.
   */
  cadastro: MeuCadastro | undefined;
};

/** The member's photo, and what changes it. */
export function FotoDoPerfil({ nome, cadastro }: FotoDoPerfilProps) {
  const resources = useContext(MemberResourcesContext);
  const [aberta, setAberta] = useState(false);
  const acao = useAcao(null, FOTO_NAO_TROCADA);
  const { ocupado: trocando, aviso, setAviso } = acao;
  // Holds the step that must wait until the sheet has finished closing; `escolherDepois` sets it
  // and the sheet's `aoTerminarDeFechar` sets it off.
  const depois = useDepoisDeFechar();
  const estilos = porTema[useEsquemaDeCor()];
  const { texto, destrutivo } = useCores();
  const imagem = useImagem(uriDaFoto(cadastro?.foto, resources?.api.baseUrl));
  // Holds the address that has loaded, not a yes or no. After a change the new address differs
  // from the stored one, so the initials come back until the new photo has loaded, with nothing to
  // reset.
  const [carregada, setCarregada] = useState<string>();
  // Blocks the button without a record and during a write, so a second change can't start on top
  // of the first.
  const parada = !cadastro || trocando;

  // Null as `nova` means removing the photo. The present photo goes along with it, as the write is
  // built from both.
  const trocar = async (nova: PickedPicture | null) => {
    if (!resources || !cadastro) return;
    await escrever(acao, trocaDaFoto(resources, cadastro.foto, nova), () => '');
  };

  // Clears the last error, then waits for the picker. A picker that fails leaves its message, or a
  // general one if that is empty, and gives null, the same as no photo, so `trocar` isn't called.
  const escolher = async (origem: OrigemDaFoto) => {
    setAviso(null);
    const foto = await escolherFotoNativa(origem).catch(({ message }: Error) => {
      setAviso({ tipo: 'erro', texto: message || 'Não foi possível abrir o seletor de fotos.' });
      return null;
    });
    if (foto) await trocar(foto);
  };

  // Returns the press handler for one source. The step is stored before the sheet is told to
  // close, so it is already there when closing ends. Calling `escolher` straight away would open
  // the picker while the sheet is still on screen.
  const escolherDepois = (origem: OrigemDaFoto) => () => {
    depois.marcar(() => escolher(origem));
    setAberta(false);
  };

  // While a photo loads it is laid over the initials with `porCima`, whose transparent background
  // lets them show through. Once its address equals `carregada`, the initials go and the photo
  // takes their place in the layout, at the same size, so nothing jumps.
  return (
    <View style={estilos.coluna}>
      <Pressable
        role="button"
        aria-label={imagem ? 'Trocar sua foto' : 'Pôr uma foto'}
        aria-disabled={parada}
        aria-busy={trocando}
        disabled={parada}
        onPress={() => setAberta(true)}
        style={({ pressed }) => pressed && estilos.pressionada}
      >
        {/* The initials stay until the photo is there: on a bad line that takes a while. */}
        {imagem && imagem.endereco === carregada ? null : (
          <AvatarDeIniciais iniciais={iniciais(nome)} tamanho={LADO} fontSize={34} />
        )}
        {imagem && (
          <Imagem
            {...imagem}
            aoCarregar={() => setCarregada(imagem.endereco)}
            style={[estilos.foto, imagem.endereco !== carregada && estilos.porCima]}
          />
        )}
        {trocando && (
          <View style={estilos.veu}>
            <ActivityIndicator color="#ffffff" />
          </View>
        )}
        <View style={estilos.selo}>
          <Camera size={16} color={texto} />
        </View>
      </Pressable>
      <TextoDeErro texto={aviso?.texto} style={estilos.erro} />
      <Folha
        aberta={aberta}
        aoMudar={setAberta}
        aoTerminarDeFechar={depois.seguir}
        titulo="Sua foto"
        subtitulo="Aparece no seu perfil e para a liderança da igreja."
      >
        <Linha
          primeira
          titulo="Escolher da galeria"
          inicio={<Image size={20} color={texto} />}
          onPress={escolherDepois('galeria')}
        />
        <Linha
          titulo="Tirar uma foto"
          inicio={<Camera size={20} color={texto} />}
          onPress={escolherDepois('camera')}
        />
        {cadastro?.foto ? (
          <Linha
            titulo={<Text style={estilos.remover}>Tirar a foto</Text>}
            // Who doesn't see the bin would take it for the camera.
            accessibilityLabel="Remover a foto do perfil"
            inicio={<Trash2 size={20} color={destrutivo} />}
            onPress={() => {
              // No picker opens here, so the removal needn't wait for the sheet to finish closing.
              setAberta(false);
              trocar(null);
            }}
          />
        ) : null}
      </Folha>
    </View>
  );
}

/**
 * Side shared by the initials, the photo and the veil; they cover each other exactly only while
 * all use it.
 */
const LADO = 104;

/**
 * Builds the styles per colour scheme when the module loads; the component picks its set with
 * `useEsquemaDeCor`, so no styles are created during a render.
 */
const porTema = porEsquema(({ cores }) => {
  // Half the side as radius makes the square a circle: 104 gives 52.
  const circulo = { width: LADO, height: LADO, borderRadius: LADO / 2 };
  return StyleSheet.create({
    coluna: { alignItems: 'center', gap: 8 },
    pressionada: { opacity: 0.85 },
    foto: { ...circulo, backgroundColor: cores.superficie2 },
    porCima: { position: 'absolute', backgroundColor: 'transparent' },
    veu: {
      ...circulo,
      position: 'absolute',
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: 'rgba(10, 12, 18, 0.55)',
    },
    selo: {
      position: 'absolute',
      right: -2,
      bottom: -2,
      width: 34,
      height: 34,
      alignItems: 'center',
      justifyContent: 'center',
      borderWidth: 2,
      borderColor: cores.fundo,
      borderRadius: 17,
      backgroundColor: cores.superficie,
    },
    erro: { textAlign: 'center' },
    remover: {
      fontFamily: theme.fonts.regular,
      fontSize: 14,
      lineHeight: 20,
      color: cores.destrutivo,
    },
  });
});
