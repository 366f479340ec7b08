/*
 * Frames a management screen and picks what it shows: a refusal, a loading row, a failed read, an
 * unknown ministry or the body. `useGestao` supplies the ministry and the retry, and `temDireito`
 * judges the right. The checks run in that order, so `children` is called only with a loaded
 * ministry whose right has been confirmed.
 */
import type { Href } from 'expo-router';
import { type ReactNode, useContext } from 'react';
import { Text, View } from 'react-native';
import { rotaDoMinisterio } from '@/core/rotas';
import { Carregando } from '@/design/feedback/Carregando';
import { ErroDeLeitura } from '@/design/feedback/ErroDeLeitura';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { LinkDeVoltar } from '@/design/kit/LinkDeVoltar';
import { Vazio } from '@/design/kit/Vazio';
import { usePuxarParaAtualizar } from '@/design/puxar-para-atualizar';
import { Screen } from '@/design/screen';
import { LIMITE_DO_TITULO } from '@/design/textos';
import { type Exigencia, temDireito } from '@/features/management/direito';
import { type Gestao, useGestao } from '@/features/management/gestao';
import { SeloDeLideranca } from '@/features/management/SeloDeLideranca';
import { MemberResourcesContext } from '@/session/member-resources';

type TelaDaGestaoProps = {
  ministerioId: string;
  titulo: string;
  /** The ministry's name, unless given. */
  descricao?: string;
  exige?: Exigencia;
  /** Offers pull-to-refresh. */
  aoAtualizar?: () => Promise<unknown>;
  /** Where the way back leads; to the ministry, unless given. */
  voltar?: { nome: string; rota: Href };
  /**
   * Leaves out the mark, title and description; the way back stays.
   */
  semCabecalho?: boolean;
  /** What stands there for who hasn't the right, or names no ministry of theirs. */
  recusa?: { titulo: string; texto: string };
  /** Draws the body; runs only for who has the right. */
  children: (gestao: Gestao) => ReactNode;
};

/** For who hasn't the right. */
export const SEM_DIREITO = {
  titulo: 'Esta parte é de quem cuida deste ministério',
  texto: 'Se você recebeu acesso há pouco, feche e abra o app de novo.',
};

/**
 * For when nothing was loaded, nothing is loading and there is nothing to retry.
 */
const DESCONHECIDO = {
  titulo: 'Ministério não encontrado',
  texto: 'Volte e abra o ministério de novo.',
};

/** The frame of every management screen. */
export function TelaDaGestao({
  ministerioId,
  titulo,
  descricao,
  exige,
  aoAtualizar,
  voltar,
  semCabecalho = false,
  recusa,
  children,
}: TelaDaGestaoProps) {
  // The hooks all stand above the early returns, because React needs the same ones in the same
  // order on each render.
  const { gestao, carregando, tentarDeNovo } = useGestao(ministerioId);
  const estilos = useEstilosDaGestao();
  const refreshControl = usePuxarParaAtualizar(aoAtualizar);

  const aoMinisterio = rotaDoMinisterio(ministerioId, { aba: 'gestao' });
  // Outside a member's context this is false, and the right alone decides.
  const visitante = useContext(MemberResourcesContext)?.scope.access === 'visitor';

  // A visitor is refused at once, even before the ministry is loaded. Anybody else is refused only
  // once it is, so a slow read doesn't flash a refusal at a leader.
  if (visitante || (gestao && !temDireito(gestao, exige))) {
    // A given `recusa` replaces both texts together, here and for an unknown ministry below.
    const { titulo: so, texto } = recusa ?? SEM_DIREITO;
    return (
      <Screen>
        {gestao ? (
          <LinkDeVoltar rotulo={gestao.ministerio.nome} destino={aoMinisterio} />
        ) : (
          <LinkDeVoltar />
        )}
        <Vazio titulo={so}>{texto}</Vazio>
      </Screen>
    );
  }
  // Loading comes before the error, so a retry under way shows the spinner as long as `carregando`
  // is set.
  if (!gestao) {
    return (
      <Screen>
        <LinkDeVoltar />
        {carregando ? (
          <Carregando />
        ) : tentarDeNovo ? (
          <ErroDeLeitura aoTentar={tentarDeNovo} />
        ) : (
          <Vazio titulo={(recusa ?? DESCONHECIDO).titulo}>{(recusa ?? DESCONHECIDO).texto}</Vazio>
        )}
      </Screen>
    );
  }

  // The ministry's name fills in for a missing description and for the label of the way back.
  const { nome } = gestao.ministerio;
  return (
    <Screen refreshControl={refreshControl}>
      <LinkDeVoltar rotulo={voltar?.nome ?? nome} destino={voltar?.rota ?? aoMinisterio} />
      {semCabecalho ? null : (
        <View style={estilos.cabecalho}>
          <SeloDeLideranca />
          <Text role="heading" maxFontSizeMultiplier={LIMITE_DO_TITULO} style={estilos.titulo}>
            {titulo}
          </Text>
          <Text style={estilos.subtitulo}>{descricao ?? nome}</Text>
        </View>
      )}
      {children(gestao)}
    </Screen>
  );
}
