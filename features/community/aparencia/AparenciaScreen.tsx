/*
 * Lets a leader change a ministry's colour, cover, logo and resource policy, each in its own card.
 * Colour and policy are held as unsaved choices until their button is pressed, while a picture is
 * saved once its upload ends. All four go through `salvar` and one shared action, and `onde`
 * remembers which card the action's notice belongs to. What is compared and previewed comes from
 * the stored ministry, which is reread after a change.
 */
import { type ReactNode, useState } from 'react';
import { Text, View } from 'react-native';
import { ministryShellKeys } from '@/core/data/ministries';
import { resolverUrlArquivo } from '@/core/domain/file-address';
import { CartaoDeMinisterio } from '@/design/cards/CartaoDeMinisterio';
import { type Acao, escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { Carregando } from '@/design/feedback/Carregando';
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida } from '@/design/feedback/Lida';
import { useEnvioDeImagem } from '@/design/form/envio-de-imagem';
import { BotaoDeTexto } from '@/design/kit/BotaoDeTexto';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Cartao } from '@/design/kit/Cartao';
import { Escolha } from '@/design/kit/Escolha';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { corInicial, corValida, mesmaCor, nomeDaCor } from '@/features/community/aparencia/cores';
import {
  type MinisterioDosAjustes,
  MODOS_DE_RECURSOS,
  type MudancaDaAparencia,
  ministerioDosAjustesOptions,
  mudancaDaAparencia,
} from '@/features/community/aparencia/dados';
import { PaletaDeCores } from '@/features/community/aparencia/PaletaDeCores';
import { PreviaDaCapa, PreviaDaCor } from '@/features/community/aparencia/Previas';
import type { Gestao } from '@/features/management/gestao';
import { useLeituraDaGestao, useReler } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';

/** The ministry's colour, cover and logo, and who may open its resources. */
export function AparenciaScreen({ ministerioId }: { ministerioId: string }) {
  const leitura = useLeituraDaGestao(ministerioId, ministerioDosAjustesOptions);
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Aparência" aoAtualizar={leitura?.refetch}>
      {(gestao) => (
        <Lida
          leitura={leitura}
          falha="Não foi possível carregar o ministério. Verifique a conexão."
        >
          {(ministerio) => <Ajustes gestao={gestao} ministerio={ministerio} />}
        </Lida>
      )}
    </TelaDaGestao>
  );
}

/**
 * These names are also keys: they index `envios` and the stored ministry, and name the field that
 * is sent, as in `{ [tipo]: caminho }`. Renaming one means renaming it in all those places.
 */
type TipoDeImagem = 'capa' | 'logo';
type Onde = 'cor' | TipoDeImagem | 'politica';

/** Keeps what was chosen and not saved yet, until another leader changes what is stored. */
function useEscolha<T>(guardado: T, inicial: T) {
  // The choice is stored with the value it was made over. With 'a' stored and 'b' picked, the
  // state is { sobre: 'a', valor: 'b' } and 'b' is returned; once 'c' is stored, `sobre` no longer
  // matches and `inicial` is returned in the same render, with no effect needed. The match is by
  // `===`, so `guardado` should be a primitive: an object rebuilt by each read would discard the
  // choice.
  const [escolha, setEscolha] = useState({ sobre: guardado, valor: inicial });
  return [
    escolha.sobre === guardado ? escolha.valor : inicial,
    (valor: T) => setEscolha({ sobre: guardado, valor }),
  ] as const;
}

type AjustesProps = { gestao: Gestao; ministerio: MinisterioDosAjustes };

function Ajustes({ gestao: { resources, ministerio: resumo }, ministerio }: AjustesProps) {
  const { api, scope } = resources;
  const { id } = resumo;
  const { nome, servico, icone } = ministerio;
  const estilos = useEstilosDaGestao();
  // The list of ministries too: headers and cards take their colours and pictures from it.
  const acao = useAcao(
    useReler(id, [ministryShellKeys.list(scope)]),
    'Não foi possível salvar agora. Verifique a conexão e tente de novo.',
  );
  // The picker starts from `corInicial`, but the stored colour stays the reference, so a new
  // stored colour resets the choice and the save button compares against it.
  const [cor, escolherCor] = useEscolha(ministerio.cor, corInicial(ministerio.cor));
  const [politica, escolherPolitica] = useEscolha(
    ministerio.politicaRecursos,
    ministerio.politicaRecursos,
  );
  // The card that last started something. Without it the shared action's notice would show in all
  // four cards.
  const [onde, setOnde] = useState<Onde>();
  // The picture whose removal is waiting for a yes. One value for both kinds, so asking about the
  // logo closes the question about the cover.
  const [tirando, setTirando] = useState<TipoDeImagem>();
  // One uploader for each picture, so that progress and errors stay in their own card; the cover
  // is cropped to 16:9 and the logo to a square.
  const envios = {
    capa: useEnvioDeImagem(api, { aspect: [16, 9] }),
    logo: useEnvioDeImagem(api, { aspect: [1, 1] }),
  };
  // An upload of either picture blocks the buttons of both. The colour and policy cards look only
  // at `acao.ocupado` and stay usable meanwhile.
  const enviando = envios.capa.enviando || envios.logo.enviando;

  // The one way to write for all the cards. `mudados` holds just the fields that change, and
  // `executar` replaces the action's own when the write has to wait for another to end.
  const salvar = (
    lugar: Onde,
    mudados: MudancaDaAparencia,
    texto: string,
    executar?: Acao['executar'],
  ) => {
    const escrita = mudancaDaAparencia(api, id, ministerio, mudados);
    // The card is marked inside the write and not before it. A picture may be waiting while
    // another card saves, and marking it earlier would move that other card's notice here.
    const gravar = () => {
      setOnde(lugar);
      setTirando(undefined);
      return escrita.gravar();
    };
    // Undo is withheld in one case: a colour was changed and the one before it is not valid.
    // Changes of picture or policy leave `mudados.cor` undefined and keep their `volta`.
    return escrever(
      { executar: executar ?? acao.executar },
      { ...escrita, gravar },
      ({ antes, volta }) => ({
        texto,
        // The church takes back no colour that was none.
        volta: mudados.cor === undefined || corValida(antes.cor) ? volta : undefined,
      }),
    );
  };
  const aviso = (lugar: Onde) => (onde === lugar ? <CaixaDeAviso acao={acao} /> : null);

  // Called as a plain function and not used as a component: a component type created in each
  // render would make React remount the card every time.
  const imagem = (tipo: TipoDeImagem, previa: ReactNode) => {
    const { titulo, ajuda, salvou, tirou, tirar, pergunta } = textosDaImagem(tipo, nome);
    const parado = acao.ocupado || enviando;
    const envio = envios[tipo];
    // Takes the source first and returns the press handler, so the gallery and camera buttons
    // share the same steps.
    const escolher = (origem: Parameters<typeof envio.escolher>[0]) => () => {
      setOnde(tipo);
      setTirando(undefined);
      // `onde` now points to this card, so a notice left by another card's save would show up here
      // if it weren't cleared.
      acao.setAviso(null);
      envio.escolher(origem, (caminho) => {
        // It has been sent already, and waits for its turn.
        salvar(tipo, { [tipo]: caminho }, salvou, acao.quandoLivre);
      });
    };
    // The lower part has three states: nothing to remove when no picture is stored, the question
    // while `tirando` is this picture, and otherwise the button that asks it. Removing is a write
    // like the others, with an empty string as the path.
    return (
      <Cartao style={estilos.cartao}>
        <Text role="heading" style={estilos.forte}>
          {titulo}
        </Text>
        <Text style={estilos.textoSecundario}>{ajuda}</Text>
        {previa}
        {envio.enviando ? <Carregando texto="Enviando a imagem…" /> : null}
        <View style={estilos.acoes}>
          <BotaoPequeno
            label="Escolher da galeria"
            rotuloAcessivel={`${titulo}: escolher da galeria`}
            disabled={parado}
            onPress={escolher('galeria')}
          />
          <BotaoPequeno
            label="Tirar foto"
            rotuloAcessivel={`${titulo}: tirar foto`}
            disabled={parado}
            onPress={escolher('camera')}
          />
        </View>
        <TextoDeErro texto={envio.erro} />
        {!ministerio[tipo] ? null : tirando === tipo ? (
          <ConfirmarNaLinha
            pergunta={pergunta}
            confirmar="Tirar"
            ocupado={parado}
            aoConfirmar={() => salvar(tipo, { [tipo]: '' }, tirou)}
            aoCancelar={() => setTirando(undefined)}
          />
        ) : (
          <BotaoDeTexto
            perigo
            rotulo={tirar}
            disabled={parado}
            onPress={() => setTirando(tipo)}
            style={{ alignSelf: 'flex-start' }}
          />
        )}
        {aviso(tipo)}
      </Cartao>
    );
  };

  // The colour preview follows the unsaved choice, while the cover and logo previews use the
  // stored colour, so those two change only after saving. Both save buttons stay disabled while
  // the choice equals what is stored.
  return (
    <>
      <Cartao style={estilos.cartao}>
        <Text role="heading" style={estilos.forte}>
          Cor do ministério
        </Text>
        <Text style={estilos.textoSecundario}>
          {`Os eventos da agenda de ${nome} aparecem nesta cor na Programação e na Agenda do app. Trocar a cor repinta também os eventos já marcados.`}
        </Text>
        <PaletaDeCores cor={cor} disabled={acao.ocupado} aoEscolher={escolherCor} />
        {ministerio.cor && !nomeDaCor(ministerio.cor) ? (
          <Text style={estilos.textoSecundario}>
            {`A cor atual (${ministerio.cor}) não está na paleta. Ela continua até alguém escolher outra.`}
          </Text>
        ) : null}
        <PreviaDaCor cor={cor} nome={nome} />
        <BotaoLargo
          disabled={acao.ocupado || mesmaCor(cor, ministerio.cor)}
          onPress={() => salvar('cor', { cor }, 'Cor do ministério salva.')}
        >
          Salvar cor
        </BotaoLargo>
        {aviso('cor')}
      </Cartao>
      {imagem(
        'capa',
        <PreviaDaCapa
          uri={resolverUrlArquivo(ministerio.capa, api.baseUrl)}
          cor={ministerio.cor}
          nome={nome}
          servico={servico}
        />,
      )}
      {imagem(
        'logo',
        <View
          aria-hidden
          importantForAccessibility="no-hide-descendants"
          style={{ pointerEvents: 'none' }}
        >
          <CartaoDeMinisterio
            ministerio={{ id, nome, servico, icone, cor: ministerio.cor, logo: ministerio.logo }}
            baseUrl={api.baseUrl}
          />
        </View>,
      )}
      <Cartao style={estilos.cartao}>
        <Text role="heading" style={estilos.forte}>
          Quem acessa os Recursos
        </Text>
        <Text style={estilos.textoSecundario}>
          {`Vale só para a área de Recursos de ${nome}. A área administrativa, a lista de participantes, o financeiro e a liderança seguem as regras de sempre.`}
        </Text>
        <View
          role="radiogroup"
          aria-label="Quem acessa os Recursos"
          style={{ marginHorizontal: -16 }}
        >
          {MODOS_DE_RECURSOS.map(({ id: modo, rotulo, descricao }, lugar) => (
            <Escolha
              key={modo}
              radio
              texto={rotulo}
              detalhe={descricao}
              marcada={modo === politica}
              desabilitada={acao.ocupado}
              ultima={lugar === MODOS_DE_RECURSOS.length - 1}
              onPress={() => escolherPolitica(modo)}
            />
          ))}
        </View>
        <BotaoLargo
          disabled={acao.ocupado || politica === ministerio.politicaRecursos}
          onPress={() =>
            salvar('politica', { politicaRecursos: politica }, 'Quem acessa os recursos foi salvo.')
          }
        >
          Salvar quem acessa
        </BotaoLargo>
        {aviso('politica')}
      </Cartao>
    </>
  );
}

/**
 * Declared after the component that uses it, which works because it is read only on rendering,
 * when the whole module has already run.
 */
const textosDaImagem = (tipo: TipoDeImagem, nome: string) =>
  tipo === 'capa'
    ? {
        titulo: 'Capa do app',
        ajuda: `A foto aparece no topo da página de ${nome} no app, atrás do nome. Prefira uma imagem com o assunto à direita: a esquerda fica escura para o texto.`,
        salvou: 'Capa do app salva.',
        tirou: 'Capa tirada. O topo volta ao degradê da cor do ministério.',
        pergunta: 'Tirar a capa do app? O topo volta ao degradê da cor do ministério.',
        tirar: 'Tirar a capa',
      }
    : {
        titulo: 'Logotipo do app',
        ajuda: `O logotipo aparece no cartão de ${nome} no app, no lugar do ícone. Sem logotipo, o cartão mostra o ícone na cor do ministério.`,
        salvou: 'Logotipo do app salvo.',
        tirou: 'Logotipo tirado. O cartão volta a mostrar o ícone.',
        pergunta: 'Tirar o logotipo do app? O cartão volta a mostrar o ícone.',
        tirar: 'Tirar o logotipo',
      };
