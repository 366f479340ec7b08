/*
 * Keeps a song and its versions as one draft and saves it whole. Edits go through `trocar`, and
 * `salvar` checks the draft before it hands it to the write. Taking out a link or a version first
 * keeps the draft as it was, for "Desfazer". The memory in `memoria` outlives the single save and
 * tells afterwards which song's page to open.
 */
import { router, useNavigation } from 'expo-router';
import { useContext, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Musica } from '@/core/data/repertoire';
import { semAcento } from '@/core/domain/sem-acento';
import { ROTA_DOS_MINISTERIOS, rotaDaMusica } from '@/core/rotas';
import { voltar } from '@/design/abrir-rota';
import { escrever } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useErros } from '@/design/form/campos';
import { Formulario } from '@/design/form/Formulario';
import { ChevronLeft } from '@/design/icons';
import { BotaoDeTexto } from '@/design/kit/BotaoDeTexto';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { TituloDeSecao } from '@/design/kit/TituloDeSecao';
import { Vazio } from '@/design/kit/Vazio';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import { CapaDaMusica } from '@/features/repertoire/CapaDaMusica';
import {
  campoDaVersao,
  errosDaMusica,
  porCampo,
} from '@/features/repertoire/editor/erros-da-musica';
import { escritaDoRascunho, novaMemoria } from '@/features/repertoire/editor/gravar-rascunho';
import { type Achados, VersaoDoFormulario } from '@/features/repertoire/editor/VersaoDoFormulario';
import { useAcaoDoRepertorio } from '@/features/repertoire/leituras';
import {
  clonarVersao,
  type RascunhoDaMusica,
  type RascunhoDaVersao,
  rascunhoDaVersao,
} from '@/features/repertoire/rascunho';
import { MemberResourcesContext } from '@/session/member-resources';

type FormularioDaMusicaProps = {
  ministerioId: string;
  /** The song that is edited; missing for a new one. */
  musica?: Musica;
  /**
   * Starts the draft, and is still read later: the checks compare with it, and its first version
   * is the one that gets `achados`.
   */
  inicial: RascunhoDaMusica;
  /** The ministry's classifications. */
  catalogo: readonly string[];
  achados?: Achados;
  aoBuscarDeNovo?: () => void;
};

/** The ministry's classifications, and behind them those that only this song has so far. */
function opcoesDeClassificacao(catalogo: readonly string[], { versoes }: RascunhoDaMusica) {
  // From the folded name to the spelling met first. The catalogue goes in first, so its spelling
  // wins and its order leads: "Natal" there and "Natal", "Ceia" in the song give "Natal", "Ceia".
  const opcoes = new Map<string, string>();
  for (const nome of [...catalogo, ...versoes.flatMap(({ classificacoes }) => classificacoes)]) {
    const dobrado = semAcento(nome);
    if (!opcoes.has(dobrado)) opcoes.set(dobrado, nome);
  }
  return [...opcoes.values()];
}

/** Everything about a song. Nothing of it leaves the phone before it is saved. */
export function FormularioDaMusica({
  ministerioId,
  musica,
  inicial,
  catalogo,
  achados,
  aoBuscarDeNovo,
}: FormularioDaMusicaProps) {
  const resources = useContext(MemberResourcesContext);
  const navegacao = useNavigation();
  const textos = useTextos();
  const { tintaSelecao } = useCores();
  const [rascunho, setRascunho] = useState(inicial);
  const { conferido, conferir } = useErros<Record<string, string>>();
  // The `chave` of the one version that is open, undefined when all are closed. Opening one
  // thereby closes the other.
  const [aberta, setAberta] = useState(inicial.versoes[0]?.chave);
  // The last removal's notice and the draft from before it. There is one step back: another
  // removal takes its place.
  const [retirado, setRetirado] = useState<{ texto: string; antes: RascunhoDaMusica }>();
  // Kept in a ref so that each save of this form gets the same object. `novaMemoria` is called on
  // every render, but only its first result stays.
  const memoria = useRef(novaMemoria(inicial, musica?.id));
  const acao = useAcaoDoRepertorio(ministerioId);

  const { titulo, artista, versoes } = rascunho;
  // Takes a function, so that changes made in a row build on each other and not on the draft of
  // the last render.
  const trocar = (nova: (atual: RascunhoDaMusica) => RascunhoDaMusica) => {
    acao.largar();
    setRascunho(nova);
  };
  const mudar = (mudanca: Partial<RascunhoDaMusica>) =>
    trocar((atual) => ({ ...atual, ...mudanca }));
  // Finds the version by `chave`, since its place shifts when others are inserted or removed. A
  // key that is no longer there changes nothing.
  const mudarVersao = (chave: string, mudanca: Partial<RascunhoDaVersao>) =>
    trocar((atual) => ({
      ...atual,
      versoes: atual.versoes.map((versao) =>
        versao.chave === chave ? { ...versao, ...mudanca } : versao,
      ),
    }));
  const inserir = (versao: RascunhoDaVersao, lugar: number) => {
    // Place 1 in [A, B] gives [A, new, B]; the length of the list puts it at the end.
    mudar({ versoes: [...versoes.slice(0, lugar), versao, ...versoes.slice(lugar)] });
    setAberta(versao.chave);
  };

  const porDeVolta = async () => {
    // The whole draft goes back to how it was before the removal, not only the piece that was
    // taken out.
    if (retirado) trocar(() => retirado.antes);
    setRetirado(undefined);
  };

  const salvar = async () => {
    const problemas = errosDaMusica(rascunho, inicial);
    const comProblema = versoes.find(({ chave }) => problemas?.versoes.has(chave));
    // Done before the return below, so that the first version with a problem is open when the user
    // is told to look at the marked fields.
    if (comProblema) setAberta(comProblema.chave);
    if (!conferir(porCampo(problemas))) {
      return acao.setAviso({ tipo: 'erro', texto: 'Confira os campos marcados.' });
    }
    // The last version can't be removed here, as `podeRemover` needs more than one, but a draft
    // may come without any.
    if (versoes.length === 0) {
      const texto = 'A música precisa de pelo menos uma versão.';
      return acao.setAviso({ tipo: 'erro', texto });
    }
    if (!resources) return;
    // Writes the draft of this render: what is typed while the save runs isn't part of it.
    const salvou = await escrever(
      acao,
      escritaDoRascunho(resources, ministerioId, rascunho, memoria.current),
      (salva) => `${salva.titulo} salva.`,
    );
    // Whoever has left meanwhile isn't taken anywhere.
    if (!salvou || !navegacao.isFocused()) return;
    // Read after the write: a new song has no id to start with.
    const nova = memoria.current.musicaId;
    // An edited song leads back, and so does a new one whose id isn't known. Otherwise the song's
    // page replaces the form, so that going back from there doesn't end up in it again.
    if (musica || !nova) voltar(ROTA_DOS_MINISTERIOS);
    else router.replace(rotaDaMusica({ ministerio: ministerioId, musica: nova }));
  };

  // Taken from the draft and not from what was saved: a name added to one version can be chosen in
  // the others at once.
  const opcoes = opcoesDeClassificacao(catalogo, rascunho);
  return (
    <Formulario
      acao={acao}
      testID="salvar-musica"
      rotulo={musica ? 'Salvar música' : 'Cadastrar música'}
      aoSalvar={salvar}
      // For who has gone elsewhere meanwhile, and comes back.
      depois={<CaixaDeAviso aviso={acao.aviso?.tipo === 'ok' ? acao.aviso : null} />}
    >
      {aoBuscarDeNovo && (
        <BotaoDeTexto
          Icone={ChevronLeft}
          rotulo="Buscar de novo"
          disabled={acao.ocupado}
          onPress={aoBuscarDeNovo}
        />
      )}
      {achados && (
        <Text style={[textos.rotuloDoCampo, { color: tintaSelecao }]}>
          Preenchido pelo Deezer · confira o tom
        </Text>
      )}
      <View style={estilos.capa}>
        <CapaDaMusica
          tamanho={72}
          musica={{
            capa: rascunho.capa.trim(),
            versoes: versoes.map(({ video, audio }) => ({ video, audio })),
          }}
        />
        <Text style={[textos.textoSecundario, estilos.aoLado]}>
          A capa vem do link que você colar; sem ele, o app usa a miniatura do vídeo do YouTube.
        </Text>
      </View>
      <CampoDeTexto
        testID="musica-titulo"
        rotulo="Título *"
        value={titulo}
        onChangeText={(novo) => mudar({ titulo: novo })}
        placeholder="Isaías 9 (Ao Vivo)"
        autoCapitalize="sentences"
        {...conferido('titulo')}
      />
      <CampoDeTexto
        testID="musica-artista"
        rotulo="Artista *"
        value={artista}
        onChangeText={(novo) => mudar({ artista: novo })}
        placeholder="Coral da Vila"
        autoCapitalize="words"
        {...conferido('artista')}
      />
      <CampoDeTexto
        rotulo="Álbum"
        value={rascunho.album}
        onChangeText={(album) => mudar({ album })}
        autoCapitalize="sentences"
      />
      <CampoDeTexto
        rotulo="Capa (link da imagem)"
        value={rascunho.capa}
        onChangeText={(capa) => mudar({ capa })}
        placeholder="https://…"
        keyboardType="url"
        autoCapitalize="none"
        autoCorrect={false}
      />
      <CampoDeTexto
        rotulo="Observações da música"
        value={rascunho.observacao}
        onChangeText={(observacao) => mudar({ observacao })}
        placeholder="Quem puxa, como começa, o que combinar…"
        autoCapitalize="sentences"
        multiline
      />

      <TituloDeSecao
        titulo="Versões"
        acao={
          <BotaoPequeno
            label="+ Versão"
            rotuloAcessivel="Adicionar versão"
            onPress={() => {
              // With no version yet the new one is called "Original"; from the second on the name
              // is left for the user to write.
              const nome = versoes.length > 0 ? '' : 'Original';
              inserir(rascunhoDaVersao(undefined, nome), versoes.length);
            }}
          />
        }
      />
      {retirado && (
        <CaixaDeAviso
          aviso={{
            tipo: 'ok',
            texto: retirado.texto,
            botao: { rotulo: 'Desfazer', fazer: porDeVolta },
          }}
        />
      )}
      {versoes.length === 0 && (
        <Vazio titulo="Nenhuma versão">
          Toque em “+ Versão” — a primeira costuma ser a Original.
        </Vazio>
      )}
      {versoes.map((versao, indice) => {
        const { chave, nome } = versao;
        // `chave` ties a version to its errors, its open state and its changes, so it has to be
        // unique. `numero` is only its place and moves up when one above is removed.
        return (
          <VersaoDoFormulario
            key={chave}
            versao={versao}
            numero={indice + 1}
            musica={{ titulo, artista }}
            classificacoes={opcoes}
            conferido={(campo) => conferido(campoDaVersao(chave, campo))}
            achados={chave === inicial.versoes[0]?.chave ? achados : undefined}
            aberta={aberta === chave}
            podeRemover={versoes.length > 1}
            aoAlternar={() => setAberta(aberta === chave ? undefined : chave)}
            aoMudar={(mudanca) => mudarVersao(chave, mudanca)}
            aoTirarLink={(lugar) => {
              // `rascunho` is this render's draft and still has the link: setting state doesn't
              // change it.
              setRetirado({ texto: 'Link removido.', antes: rascunho });
              // Goes by place and not by content, so that of two equal links only the pressed one
              // goes: place 2 of [a, b, a] leaves [a, b].
              mudarVersao(chave, { referencias: versao.referencias.filter((_, i) => i !== lugar) });
            }}
            aoClonar={() => inserir(clonarVersao(versao), indice + 1)}
            aoRemover={() => {
              setRetirado({ texto: `Versão ${nome || 'sem nome'} removida.`, antes: rascunho });
              // `aberta` may still hold the removed key. It matches no version then, and undoing
              // the removal shows that version open again.
              mudar({ versoes: versoes.filter((outra) => outra.chave !== chave) });
            }}
          />
        );
      })}
    </Formulario>
  );
}

/**
 * The text takes the width that the cover leaves and wraps within it.
 */
const estilos = StyleSheet.create({
  capa: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  aoLado: { flexGrow: 1, flexShrink: 1, flexBasis: 0 },
});
