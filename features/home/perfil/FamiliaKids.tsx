/*
 * Shows the member's children and lets them be added, edited and given a photo. The form and the
 * photo sheet each have an opening that remembers which child they are for. A photo passes through
 * three stages: the sheet closes, the picker gives a text, and trocarFoto writes it. The outcome
 * of a form is kept in salva and that of a photo in fotos, and retornoDe decides beside which
 * child either is shown.
 */
import { useContext, useState } from 'react';
import { Text, View } from 'react-native';
import type { FilhoDaFamilia } from '@/core/data/familia';
import { type AvisoDaAcao, escrever, mensagemDoErro, useAcao } from '@/design/feedback/acao';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { useDepoisDeFechar } from '@/design/kit/depois-de-fechar';
import { Folha } from '@/design/kit/Folha';
import { Rotulo } from '@/design/kit/Rotulo';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { escolherFotoNativa, fotoComoTexto } from '@/design/photo';
import { useTextos } from '@/design/textos';
import { BlocoDoFilho } from '@/features/home/perfil/BlocoDoFilho';
import { FichaDaFamilia } from '@/features/home/perfil/FichaDaFamilia';
import { atualizarFamilia, trocaDaFotoDoFilho } from '@/features/home/perfil/gravar-filho';
import type { OrigemDaFoto } from '@/platform/image-picker';
import { MemberResourcesContext, useNativeFamilia } from '@/session/member-resources';

const FOTO_NAO_ATUALIZADA = 'Não foi possível atualizar a foto.';

/**
 * Null when no photo came back from the picker.
 */
async function escolherComoTexto(origem: OrigemDaFoto): Promise<string | null> {
  const foto = await escolherFotoNativa(origem);
  return foto && fotoComoTexto(foto);
}

/** The member's children, as the Kids ministry keeps them. */
export function FamiliaKids() {
  const resources = useContext(MemberResourcesContext);
  const leitura = useNativeFamilia();
  const textos = useTextos();
  /** Without a child: for a new one. */
  const ficha = useAbertura<{ filho?: FilhoDaFamilia }>();
  // Holds the child whose photo the sheet is for.
  const foto = useAbertura<FilhoDaFamilia>();
  const fotos = useAcao(async () => {
    if (resources) await atualizarFamilia(resources.cache, resources.scope);
  }, FOTO_NAO_ATUALIZADA);
  // What became of anything is told beside its child: a family's card is longer than a screen.
  const [fotoDe, setFotoDe] = useState<string>();
  // Without filhoId it tells of a child just added, which has no block known here yet.
  const [salva, setSalva] = useState<{ filhoId?: string; texto: string }>();
  /** A photo is being chosen, or made small, which takes an old phone seconds. */
  const [preparando, setPreparando] = useState(false);
  const depois = useDepoisDeFechar();

  // Data read earlier can outlive a failed refresh, so the error and the list may show together.
  // "Carregando família…" is only for when there is neither.
  const familia = leitura?.data;
  const baseUrl = resources?.api.baseUrl ?? '';

  // Clears both kinds of feedback, so that an old message isn't taken for the outcome of this
  // form.
  const abrirFicha = (filho?: FilhoDaFamilia) => {
    fotos.setAviso(null);
    setSalva(undefined);
    ficha.abrir({ filho });
  };
  const terminarFicha = (texto: string) => {
    ficha.fechar();
    // ficha.com is the value of this render, so closing the form first doesn't lose the child.
    setSalva({ filhoId: ficha.com?.filho?.id, texto });
  };

  // A null photo removes the one there is.
  const trocarFoto = async (filho: FilhoDaFamilia, foto: string | null) => {
    if (!resources) return;
    setSalva(undefined);
    setFotoDe(filho.id);
    await escrever(fotos, trocaDaFotoDoFilho(resources, filho, foto), () =>
      foto ? 'Foto atualizada.' : 'Foto removida.',
    );
  };
  const escolherFoto = async (filho: FilhoDaFamilia, origem: OrigemDaFoto) => {
    fotos.setAviso(null);
    setSalva(undefined);
    setFotoDe(filho.id);
    // Set before the picker opens, so the photo buttons of all the children are held back from
    // here on.
    setPreparando(true);
    try {
      const texto = await escolherComoTexto(origem);
      // Without this check, leaving the picker with no photo would pass null on and remove the
      // child's photo. The write isn't awaited: preparando ends below, and fotos.ocupado stands
      // for the rest. The catch is thus for choosing and preparing only.
      if (texto) trocarFoto(filho, texto);
    } catch (erro) {
      // Of the picker's and the check's own making, so fit to show.
      const texto = (erro instanceof Error && erro.message) || FOTO_NAO_ATUALIZADA;
      fotos.setAviso({ tipo: 'erro', texto });
    }
    // Reached after a failure too; otherwise the photo buttons would stay held back.
    setPreparando(false);
  };

  // The sheet's buttons only note what comes next and close it. Folha calls depois.seguir once it
  // has closed, and the picker opens then, not over a sheet still on its way out.
  const escolherDepois = (origem: OrigemDaFoto) => () => {
    const { com: filho } = foto;
    // Noted before closing, so that it is there by the time the sheet has gone. The child is taken
    // now, not looked up later.
    if (filho) depois.marcar(() => escolherFoto(filho, origem));
    foto.fechar();
  };

  // Choosing and writing count as one change: the child in fotoDe gets 'esta', its siblings
  // 'outra'.
  const trocando = preparando || fotos.ocupado;
  const retornoDe = (filho?: FilhoDaFamilia) => {
    // Called without a child, both ids are undefined and match, so the news of an added child
    // appears under "Adicionar criança". After editing, only that child's block matches.
    const daFicha = salva && salva.filhoId === filho?.id;
    if (daFicha) return <TextoDoRetorno tipo="ok" texto={salva.texto} />;
    // The form's outcome goes before the photo's, which needs a child and is never shown under the
    // add button.
    return filho && fotos.aviso && fotoDe === filho.id ? <TextoDoRetorno {...fotos.aviso} /> : null;
  };

  // The form's key is the number of its opening: when that changes, React mounts a new form, and
  // nothing typed for one child is left for the next.
  return (
    <View style={{ gap: 8 }}>
      <Rotulo role="heading">Família</Rotulo>
      <Cartao style={{ gap: 14, padding: 16 }}>
        {leitura?.isError ? (
          <>
            <TextoDeErro
              texto={mensagemDoErro(leitura.error, 'Não foi possível carregar a família.')}
            />
            <BotaoLargo secundaria onPress={() => leitura.refetch()}>
              Tentar novamente
            </BotaoLargo>
          </>
        ) : null}
        {familia ? (
          <>
            <BotaoLargo onPress={() => abrirFicha()}>Adicionar criança</BotaoLargo>
            {retornoDe()}
            {familia.filhos.length === 0 && (
              <Text style={textos.textoSecundario}>Nenhuma criança vinculada à sua família.</Text>
            )}
            {familia.filhos.map((filho) => (
              <BlocoDoFilho
                key={filho.id}
                filho={filho}
                baseUrl={baseUrl}
                trocandoFoto={trocando ? (fotoDe === filho.id ? 'esta' : 'outra') : undefined}
                aoEditar={() => abrirFicha(filho)}
                aoTrocarFoto={() => foto.abrir(filho)}
                aoRemoverFoto={() => trocarFoto(filho, null)}
              >
                {retornoDe(filho)}
              </BlocoDoFilho>
            ))}
          </>
        ) : leitura?.isError ? null : (
          <Text style={textos.textoSecundario}>Carregando família…</Text>
        )}
      </Cartao>

      {ficha.com && familia && resources && (
        <FichaDaFamilia
          key={ficha.numero}
          aberta={ficha.aberta}
          resources={resources}
          familia={familia}
          filho={ficha.com.filho}
          aoFechar={ficha.fechar}
          aoSalvar={terminarFicha}
        />
      )}
      <Folha
        aberta={foto.aberta}
        aoMudar={foto.fechar}
        aoTerminarDeFechar={depois.seguir}
        titulo={foto.com?.foto ? 'Trocar foto' : 'Enviar foto'}
        subtitulo="A foto aparece na ficha e no check-in Kids."
      >
        <View style={{ gap: 10 }}>
          <BotaoLargo secundaria onPress={escolherDepois('galeria')}>
            Escolher da galeria
          </BotaoLargo>
          <BotaoLargo secundaria onPress={escolherDepois('camera')}>
            Tirar uma foto
          </BotaoLargo>
        </View>
      </Folha>
    </View>
  );
}

/**
 * Errors go to TextoDeErro; anything else is a polite live region, which a screen reader announces
 * without cutting off what it is saying.
 */
function TextoDoRetorno({ tipo, texto }: AvisoDaAcao) {
  const { textoSecundario } = useTextos();
  if (tipo === 'erro') return <TextoDeErro texto={texto} />;
  return (
    <View accessible role="status" aria-live="polite">
      <Text style={textoSecundario}>{texto}</Text>
    </View>
  );
}
