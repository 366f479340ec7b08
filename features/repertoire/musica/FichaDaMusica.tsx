/*
 * Lays out a song's page for the musicians, with the actions on it for those who may write. What
 * depends on the version hangs on a single `versao`, worked out on each drawing from the chips,
 * the service and the route's request. A deletion starts in AcoesDaMusica and reaches the parent
 * through `aoExcluir`; it comes back as `excluida`, which replaces the page with a notice while
 * this component, and its `acao`, stay mounted.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Musica, Versao } from '@/core/data/repertoire';
import type { MusicaDoCulto } from '@/core/data/services';
import { ROTA_DOS_MINISTERIOS, rotaDoMetronomo } from '@/core/rotas';
import { voltar } from '@/design/abrir-rota';
import { corComOpacidade } from '@/design/colors';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import { ChipDeEscolha, GradeDeChips } from '@/design/kit/ChipDeEscolha';
import { Rotulo } from '@/design/kit/Rotulo';
import { Vazio } from '@/design/kit/Vazio';
import { useTextos } from '@/design/textos';
import { theme, useCores } from '@/design/theme';
import { useGestao } from '@/features/management/gestao';
import { PadNoTom } from '@/features/music-tools/PadNoTom';
import { CapaDaMusica } from '@/features/repertoire/CapaDaMusica';
import { useAcaoDoRepertorio } from '@/features/repertoire/leituras';
import { AcoesDaMusica } from '@/features/repertoire/musica/AcoesDaMusica';
import { AtalhosDeBusca } from '@/features/repertoire/musica/AtalhosDeBusca';
import { FolhaDoCampoHarmonico } from '@/features/repertoire/musica/FolhaDoCampoHarmonico';
import { LinksDaVersao } from '@/features/repertoire/musica/LinksDaVersao';
import { NumerosDaVersao } from '@/features/repertoire/musica/NumerosDaVersao';
import { acharVersao } from '@/features/repertoire/musicas';

type FichaDaMusicaProps = {
  ministerioId: string;
  musica: Musica;
  /** The version to begin with; the song's first one unless given. */
  versaoId?: string;
  /**
   * Reaches the pad only together with `noCulto`; for a song outside the service it is left out.
   */
  escalaId?: string;
  /** The song as the service has it. */
  noCulto?: MusicaDoCulto;
  /** It has just been sent to the trash from here. */
  excluida: boolean;
  aoExcluir: (musica: Musica) => void;
};

/** All that the musicians need to know of a song. */
export function FichaDaMusica({
  ministerioId,
  musica,
  versaoId,
  escalaId,
  noCulto,
  excluida,
  aoExcluir,
}: FichaDaMusicaProps) {
  const textos = useTextos();
  const { linha } = useCores();
  const { gestao } = useGestao(ministerioId);
  // Created before the early return below, as all the hooks must be for React to find them in the
  // same order. The same `acao` then serves the buttons before the deletion and the notice after
  // it.
  const acao = useAcaoDoRepertorio(ministerioId);
  /** From the chips. Until then a leader may still choose another one for the service. */
  const [escolhida, setEscolhida] = useState<string>();
  // Set by a tap in NumerosDaVersao; from then on the sheet itself reports its changes through
  // `aoMudar`.
  const [campoAberto, setCampoAberto] = useState(false);

  // AcoesDaMusica is gone from this branch, so the notice box is drawn here to show how the
  // deletion went.
  if (excluida) {
    return (
      <>
        <CaixaDeAviso acao={acao} />
        <Vazio titulo="Música na lixeira">
          A liderança pode restaurar pela Gestão → Lixeira, ou tocar em Desfazer agora.
        </Vazio>
        <BotaoLargo secundaria onPress={() => voltar(ROTA_DOS_MINISTERIOS)}>
          Voltar ao repertório
        </BotaoLargo>
      </>
    );
  }

  // A tapped chip wins over the service's version, and that one over the version asked for. With
  // nothing tapped, "b" in the service and "a" asked for, the page looks for "b". The result may
  // be undefined, which is why the uses below allow for it.
  const versao = acharVersao(musica, escolhida ?? noCulto?.versaoId ?? versaoId);
  // Compares the versions found, not the ids: a service entry that names no version still matches
  // when acharVersao settles on the one showing. This, like the marked chip below, needs
  // acharVersao to return the very object held in `musica.versoes`, not a copy.
  const doCulto = noCulto && acharVersao(musica, noCulto.versaoId) === versao;
  const tomDoCulto = doCulto ? noCulto.tom : undefined;
  // The service's `tom` counts only on the service's version. If the version is in G and the
  // service has it in A, the page uses A; a tap on another version in D makes it D. The pad and
  // the harmonic field sheet both get this value.
  const tom = tomDoCulto ?? versao?.tom;

  // Sections without content are left out whole, label included. The version chips need at least
  // two versions, since with one there is nothing to choose. The service's note doesn't depend on
  // the chosen version and stays when another chip is tapped.
  return (
    <>
      <View style={estilos.cabecalho}>
        <CapaDaMusica musica={musica} versao={versao} tamanho={104} />
        <View style={estilos.nomes}>
          <Text role="heading" style={textos.titulo}>
            {musica.titulo}
          </Text>
          {musica.artista ? <Text style={textos.subtitulo}>{musica.artista}</Text> : null}
          {musica.album ? (
            <Text numberOfLines={2} style={textos.textoSecundario}>
              Álbum: {musica.album}
            </Text>
          ) : null}
        </View>
      </View>

      {musica.versoes.length > 1 ? (
        <View style={estilos.secao}>
          <Rotulo>Versões</Rotulo>
          <GradeDeChips>
            {musica.versoes.map((outra) => (
              <ChipDeEscolha
                key={outra.id}
                tipo="radio"
                rotulo={[outra.nome, outra.tom].filter(Boolean).join(' · ')}
                marcado={outra === versao}
                aoTocar={() => setEscolhida(outra.id)}
              />
            ))}
          </GradeDeChips>
        </View>
      ) : null}

      <NumerosDaVersao
        versao={versao}
        tomDoCulto={tomDoCulto}
        aoAbrirCampo={() => setCampoAberto(true)}
        aoAbrirMetronomo={(bpm) => router.navigate(rotaDoMetronomo({ bpm, titulo: musica.titulo }))}
      />
      {tom ? <PadNoTom tom={tom} escalaId={noCulto && escalaId} /> : null}
      {noCulto?.observacao ? <NesteCulto observacao={noCulto.observacao} /> : null}

      {versao && versao.classificacoes.length > 0 ? (
        <View style={estilos.secao}>
          <Rotulo>Classificações</Rotulo>
          <GradeDeChips>
            {versao.classificacoes.map((nome) => (
              // On the page itself the fill alone would hardly show.
              <Chip key={nome} style={{ borderWidth: 1, borderColor: linha }}>
                {nome}
              </Chip>
            ))}
          </GradeDeChips>
        </View>
      ) : null}

      <View style={estilos.secao}>
        <Rotulo>Referências</Rotulo>
        <LinksDaVersao versao={versao} />
      </View>
      <Observacoes musica={musica} versao={versao} />
      <View style={estilos.secao}>
        <Rotulo>Buscar em</Rotulo>
        <AtalhosDeBusca musica={musica} />
      </View>

      {gestao?.permissoes.podeEscrever ? (
        <AcoesDaMusica gestao={gestao} musica={musica} acao={acao} aoExcluir={aoExcluir} />
      ) : null}
      <FolhaDoCampoHarmonico tom={tom} aberta={campoAberto} aoMudar={setCampoAberto} />
    </>
  );
}

/**
 * The service's remark gets a faint tint, 8% of the `agora` colour, which sets it apart from the
 * song's own remarks further down.
 */
function NesteCulto({ observacao }: { observacao: string }) {
  const { agora } = useCores();
  const { forte } = useTextos();
  return (
    <Cartao style={[estilos.nota, { backgroundColor: corComOpacidade(agora, 0.08) }]}>
      <Rotulo>Neste culto</Rotulo>
      <Text style={forte}>{observacao}</Text>
    </Cartao>
  );
}

/**
 * The song's remark comes first and the version's after it, led by the version's name so that the
 * reader can tell which of the two applies only to that version.
 */
function Observacoes({ musica, versao }: { musica: Musica; versao: Versao | undefined }) {
  const { texto } = useTextos();
  // Without this the label would stand over an empty card. An empty remark counts as none.
  if (!musica.observacao && !versao?.observacao) return null;
  return (
    <View style={estilos.secao}>
      <Rotulo>Observações</Rotulo>
      <Cartao style={estilos.nota}>
        {musica.observacao ? <Text style={texto}>{musica.observacao}</Text> : null}
        {versao?.observacao ? (
          <Text style={texto}>
            <Text style={estilos.versao}>{versao.nome}: </Text>
            {versao.observacao}
          </Text>
        ) : null}
      </Cartao>
    </View>
  );
}

/**
 * `nomes` takes the width left beside the 104 wide cover, so a long title wraps there instead of
 * running off the row.
 */
const estilos = StyleSheet.create({
  cabecalho: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  nomes: { flex: 1, gap: 2 },
  secao: { gap: 8 },
  nota: { gap: 8, padding: 14 },
  versao: { fontFamily: theme.fonts.semibold },
});
