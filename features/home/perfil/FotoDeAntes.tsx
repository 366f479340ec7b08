/*
 * On mount asks the platform for a photo left from before the app was closed and, if there is one,
 * opens a sheet asking whose it is. The member can take it for their own profile or for a child
 * they may edit. Either choice runs through `enviar`, which locks the sheet during the write,
 * closes it on success and keeps it open with the error on failure, so that the member can choose
 * again.
 */
import { useContext, useEffect, useState } from 'react';
import { View } from 'react-native';
import type { FilhoDaFamilia } from '@/core/data/familia';
import { mensagemDoErro } from '@/design/feedback/acao';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Folha } from '@/design/kit/Folha';
import { Imagem } from '@/design/kit/Imagem';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { fotoComoTexto } from '@/design/photo';
import { FOTO_NAO_TROCADA } from '@/features/home/perfil/FotoDoPerfil';
import { atualizarFamilia, trocaDaFotoDoFilho } from '@/features/home/perfil/gravar-filho';
import { type MeuCadastro, trocaDaFoto } from '@/features/home/perfil/meu-cadastro';
import { type PickedPicture, pictureFromBefore } from '@/platform/image-picker';
import { MemberResourcesContext, useNativeFamilia } from '@/session/member-resources';

/**
 * A phone short of memory closes the app behind its camera. The photo is still there when the
 * member comes back, but nobody knows any more whose it was to be.
 */
export function FotoDeAntes({ cadastro }: { cadastro: MeuCadastro | undefined }) {
  const resources = useContext(MemberResourcesContext);
  // An empty list until the family has been read; the children's buttons appear when it arrives,
  // with the sheet already open.
  const filhos = useNativeFamilia()?.data?.filhos ?? [];
  // Null means not asked yet, none there or unreadable; in all three nothing is drawn.
  const [foto, setFoto] = useState<PickedPicture | null>(null);
  // Starts open, so the sheet shows as soon as a photo is found, without a tap.
  const [aberta, setAberta] = useState(true);
  const [enviando, setEnviando] = useState(false);
  const [erro, setErro] = useState('');

  // The empty dependency list makes this one request per mount.
  useEffect(() => {
    // One that can't be read any more is as good as none.
    pictureFromBefore().then(setFoto, () => {});
  }, []);

  // Stands below the hooks on purpose: React needs the same hooks in the same order on every
  // render, so the early return can't come before them.
  if (!foto || !resources) return null;
  const { cache, scope } = resources;

  // Takes a function and not a promise, so the write starts only after the old error is gone and
  // the buttons are disabled. Both outcomes become a text: '' for success, otherwise the message
  // to show.
  const enviar = async (gravar: () => Promise<unknown>) => {
    setErro('');
    setEnviando(true);
    // The name tells the kinds of error apart: a plain `Error` has the name 'Error' and its
    // message is shown as it is, while a `TypeError`, for example, goes to `mensagemDoErro` with
    // the general sentence at hand.
    const falha = await gravar().then(
      () => '',
      // What is wrong with the photo itself is said in our own words.
      (motivo: Error) =>
        motivo.name === 'Error' ? motivo.message : mensagemDoErro(motivo, FOTO_NAO_TROCADA),
    );
    setEnviando(false);
    setErro(falha);
    // An empty text closes the sheet, any other keeps it open beside its message.
    setAberta(Boolean(falha));
  };
  // Passes the present photo along with the new one, or '' when the record has none. Its button is
  // drawn only when there is a `cadastro`.
  const porNoPerfil = () => trocaDaFoto(resources, cadastro?.foto ?? '', foto).gravar();
  // The conversion to text happens in here so that its failure, too, ends up in `enviar`.
  // `atualizarFamilia` comes last and is skipped if the write rejects.
  const porEm = async (filho: FilhoDaFamilia) => {
    const texto = await fotoComoTexto(foto);
    await trocaDaFotoDoFilho(resources, filho, texto).gravar();
    atualizarFamilia(cache, scope);
  };

  return (
    <Folha
      aberta={aberta}
      aoMudar={(abrir) => {
        // While a photo is being sent, a request to close is ignored, so a failure doesn't land in
        // a closed sheet.
        if (!enviando) setAberta(abrir);
      }}
      titulo="De quem é esta foto?"
      subtitulo="O celular fechou o app antes de ela ser enviada."
    >
      <View style={{ gap: 10 }}>
        <Imagem
          endereco={foto.uri}
          aoFalhar={() => {}}
          style={{ alignSelf: 'center', width: 144, height: 144, borderRadius: 72 }}
        />
        {cadastro && (
          <BotaoLargo secundaria disabled={enviando} onPress={() => enviar(porNoPerfil)}>
            Minha
          </BotaoLargo>
        )}
        {filhos
          .filter(({ pode_editar }) => pode_editar)
          .map((filho) => (
            <BotaoLargo
              key={filho.id}
              secundaria
              disabled={enviando}
              onPress={() => enviar(() => porEm(filho))}
            >
              {`De ${filho.nome}`}
            </BotaoLargo>
          ))}
        <TextoDeErro texto={erro} />
        <BotaoLargo
          secundaria
          ocupado={enviando}
          onPress={() => setAberta(false)}
          style={{ borderColor: 'transparent' }}
        >
          {enviando ? 'Enviando…' : 'Não usar'}
        </BotaoLargo>
      </View>
    </Folha>
  );
}
