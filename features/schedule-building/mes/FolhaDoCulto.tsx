/*
 * Shows one service's places in a sheet and turns a leader's taps into changes of the month. It
 * has two faces: the list of places, and EscolherPessoa while a place is being filled. Nothing is
 * saved here: colocar, tirar, apagarEscala and publicarCulto describe a change, and the parent's
 * `mudar` receives it. The result comes back through the `culto` and `andamento` props. Local
 * state only remembers which place is being filled, whose removal is being asked about and where
 * the sheet opened.
 */
import { type ReactNode, useState } from 'react';
import { Text, View } from 'react-native';
import type { CultoDoMes, VoluntarioDoMes } from '@/core/data/schedule-months';
import { diaPorExtenso } from '@/core/domain/datas';
import { ApagarComPergunta } from '@/design/feedback/ApagarComPergunta';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { NoRodape } from '@/design/kit/NoRodape';
import { Vazio } from '@/design/kit/Vazio';
import { useAbrirEm } from '@/design/list/a-vista';
import { useLugarDaLista } from '@/design/list/lugar-da-lista';
import { EscolherPessoa } from '@/features/schedule-building/mes/EscolherPessoa';
import { LinhaDoPosto } from '@/features/schedule-building/mes/LinhaDoPosto';
import {
  apagarEscala,
  colocar,
  type MudancaDoMes,
  porQueAcabou,
  publicarCulto,
  tirar,
} from '@/features/schedule-building/mes/mudancas';
import { type BlocoDoCulto, blocosDoCulto, chegada } from '@/features/schedule-building/mes/postos';

type FolhaDoCultoProps = {
  culto: CultoDoMes;
  /**
   * Also the source of the names in the list, since an item carries only the person's id.
   */
  equipe: readonly VoluntarioDoMes[];
  baseUrl: string;
  /** Nothing can be changed just now. */
  parado: boolean;
  /** What a change is coming to, or has come to, if anything. */
  andamento: ReactNode;
  /**
   * Generic for each call, as the kinds of change may differ in their result.
   */
  mudar: <R>(mudanca: MudancaDoMes<R>) => void;
  /** To the service's songs and order, where there are any. */
  aoAbrirCulto?: () => void;
};

/** The place that a leader opens the service for: an open one, or else whose person has asked for somebody. */
function lugarAPreencher(culto: CultoDoMes): BlocoDoCulto | undefined {
  // A service that takes no more changes has no place to fill.
  if (porQueAcabou(culto)) return undefined;
  const blocos = blocosDoCulto(culto);
  // An open place wins even when it stands further down: with the first place asking for a
  // substitute and the third one empty, the third is chosen.
  return blocos.find(({ item }) => !item) ?? blocos.find(({ item }) => item?.precisaSubstituto);
}

/** Who serves at one service, place by place. */
export function FolhaDoCulto({
  culto,
  equipe,
  baseUrl,
  parado,
  andamento,
  mudar,
  aoAbrirCulto,
}: FolhaDoCultoProps) {
  const estilos = useEstilosDaGestao();
  // Keeps the place as it was when tapped; undefined means that the list is showing.
  const [escolhendo, setEscolhendo] = useState<BlocoDoCulto>();
  /** Who may leave a place open, as one at a time is asked about. Somebody else may stand there by then. */
  const [tirando, setTirando] = useState<string>();
  useLugarDaLista(!escolhendo);
  // Filled, it stays where the sheet was opened.
  const [aPreencher] = useState(() => lugarAPreencher(culto)?.chave);
  const aberto = useAbrirEm(aPreencher !== undefined);

  // Must stay below all the hooks, since React needs the same hooks in the same order on each
  // render.
  if (escolhendo) {
    return (
      <EscolherPessoa
        culto={culto}
        bloco={escolhendo}
        equipe={equipe}
        baseUrl={baseUrl}
        aoVoltar={() => setEscolhendo(undefined)}
        aoEscolher={(pessoa) => {
          // Closes the step first, so the leader is back at the list, where `andamento` is shown.
          setEscolhendo(undefined);
          mudar(colocar(culto, escolhendo, pessoa));
        }}
      />
    );
  }

  const { data, hora, local, escalaId, status, itens } = culto;
  const acabou = porQueAcabou(culto);
  const blocos = blocosDoCulto(culto);
  // Someone in the schedule but not in `equipe` has no entry, and the row then gets an undefined
  // name.
  const nomes = new Map(equipe.map(({ pessoaId, nome }) => [pessoaId, nome]));
  // An id alone is not enough: with the last person removed, both the delete and the publish
  // actions disappear.
  const temEscala = !acabou && escalaId !== undefined && itens.length > 0;
  // Is both the id to publish and the condition for showing the button, so the button can't appear
  // without an id.
  const aPublicar = temEscala && status === 'rascunho' ? escalaId : undefined;
  return (
    <View style={estilos.folha}>
      <Text style={estilos.textoSecundario}>
        {[diaPorExtenso(data), `equipe chega às ${chegada(hora)}`, local]
          .filter(Boolean)
          .join(' · ')}
      </Text>
      {aoAbrirCulto ? (
        <BotaoLargo secundaria testID="abrir-culto" onPress={aoAbrirCulto}>
          Músicas e roteiro do culto
        </BotaoLargo>
      ) : null}
      {acabou ? (
        <View style={[estilos.aviso, estilos.avisoOk]}>
          <Text style={[estilos.textoDoAviso, { flexShrink: 1 }]}>{acabou}</Text>
        </View>
      ) : null}
      {blocos.length === 0 ? (
        <Vazio titulo="Nenhum posto neste culto">
          Os postos vêm das funções do ministério. Ajuste-os no painel, na aba Funções.
        </Vazio>
      ) : (
        <Cartao>
          {blocos.map((bloco, indice) => {
            const { chave, item, funcao } = bloco;
            // Person and function rather than the place's key: if somebody else takes the place
            // while the question is open, the strings no longer match and the question goes away.
            // The test for undefined below is needed too, or each empty place would match while
            // nothing is being asked.
            const quem = item && `${item.pessoaId} ${funcao}`;
            return (
              <View key={chave} ref={chave === aPreencher ? aberto : undefined}>
                <LinhaDoPosto
                  bloco={bloco}
                  nome={item && nomes.get(item.pessoaId)}
                  primeira={indice === 0}
                  fechado={acabou !== undefined}
                  parado={parado}
                  tirando={quem !== undefined && tirando === quem}
                  aoPerguntar={(perguntar) => setTirando(perguntar ? quem : undefined)}
                  aoEscolher={() => {
                    // Otherwise the question about removal would still be open on coming back from
                    // the choice.
                    setTirando(undefined);
                    setEscolhendo(bloco);
                  }}
                  aoTirar={() => {
                    setTirando(undefined);
                    // An empty place has nobody to remove; the check also narrows the type for
                    // `tirar`.
                    if (item) mudar(tirar(culto, item));
                  }}
                />
              </View>
            );
          })}
        </Cartao>
      )}
      {temEscala ? (
        <ApagarComPergunta
          rotulo="Apagar a escala deste culto"
          pergunta="Apagar a escala deste culto? Todos saem dos postos. Dá para desfazer logo depois."
          ocupado={parado}
          aoApagar={() => mudar(apagarEscala(culto, escalaId))}
        />
      ) : null}
      {andamento || aPublicar ? (
        <NoRodape>
          <View style={estilos.folha}>
            {andamento}
            {aPublicar ? (
              <>
                <Text style={estilos.textoSecundario}>
                  Em rascunho: a equipe ainda não recebeu.
                </Text>
                <BotaoLargo
                  disabled={parado}
                  onPress={() => mudar(publicarCulto(culto, aPublicar))}
                >
                  Publicar este culto
                </BotaoLargo>
              </>
            ) : null}
          </View>
        </NoRodape>
      ) : null}
    </View>
  );
}
