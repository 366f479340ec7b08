import { memo, type ReactNode } from 'react';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { Musica, Versao } from '@/core/data/repertoire';
import { contagem } from '@/core/domain/contagem';
import { useTravado } from '@/design/form/travado';
import { estilosDaLinha, LETRAS_GRANDES } from '@/design/kit/linha-de-lista';
import { useEsquemaDeCor } from '@/design/theme';
import { CapaDaMusica } from '@/features/repertoire/CapaDaMusica';
import { nomesDasReferencias } from '@/features/repertoire/filtros';
import { IconesDeReferencia } from '@/features/repertoire/IconesDeReferencia';
import { subtituloDaMusica, versaoPrincipal } from '@/features/repertoire/musicas';
import { SeloDoTom } from '@/features/repertoire/SeloDoTom';
import { comEspaco } from '@/platform/space-key';

type LinhaDaMusicaProps = {
  musica: Musica;
  /** The song's first one unless given. */
  versao?: Versao;
  /** The first row of its card. */
  primeira?: boolean;
  /** Stands before the cover, such as the song's place in a ranking. */
  prefixo?: string;
  /** In place of the version's own key. */
  tom?: string;
  /** The caller's own: a button, a tick. With `onPress` it is part of the one button. */
  fim?: ReactNode;
  /** `fim` stands under the key and not beside it: figures, which leave the title no room there. */
  fimEmbaixo?: boolean;
  /** What `fim` says, for a row that is one button and has one name. */
  fimFalado?: string;
  /** The row is ticked or not, in place of leading somewhere; `fim` shows it. */
  marcada?: boolean;
  /** Give every row the same function, so that a list draws only the rows that change. */
  onPress?: (musica: Musica) => void;
};

/** Keeps a line's height where there is nothing to say. */
const LINHA_VAZIA = '\u00a0';

type Falada = {
  musica: Musica;
  versao?: Versao;
  prefixo?: string;
  tom?: string;
  fimFalado?: string;
};

function rotuloDaMusica({ musica, versao, prefixo, tom, fimFalado }: Falada): string {
  const links = nomesDasReferencias(versao);
  return [
    prefixo,
    musica.titulo,
    musica.artista,
    tom && `tom ${tom}`,
    musica.versoes.length > 1 && `${musica.versoes.length} versões`,
    links.length > 0 ? `tem ${links.join(', ')}` : 'sem referências',
    fimFalado,
  ]
    .filter(Boolean)
    .join(', ');
}

/**
 * One song in a list. It has no state of its own, so that a long list can hand its views from song to
 * song.
 */
export const LinhaDaMusica = memo(function LinhaDaMusica({
  musica,
  versao = versaoPrincipal(musica),
  primeira = false,
  prefixo,
  tom: outroTom,
  fim,
  fimEmbaixo = false,
  fimFalado,
  marcada,
  onPress,
}: LinhaDaMusicaProps) {
  const tom = outroTom ?? versao?.tom;
  const linha = estilosDaLinha[useEsquemaDeCor()];
  const travado = useTravado();
  const rotulo = rotuloDaMusica({ musica, versao, prefixo, tom, fimFalado });
  const outras = musica.versoes.length - 1;
  // The song is looked for by its title: beside much else, or in large letters, that gets a second
  // line, and what would leave it no room stands below.
  const { fontScale } = useWindowDimensions();
  const apertada = fontScale > LETRAS_GRANDES || Boolean(prefixo || fim);
  const conteudo = (
    <>
      {prefixo ? <Text style={[linha.nota, estilos.prefixo]}>{prefixo}</Text> : null}
      <CapaDaMusica musica={musica} versao={versao} />
      <View style={[linha.textos, { flexBasis: 90 * fontScale }]}>
        <Text numberOfLines={apertada ? 2 : 1} style={linha.titulo}>
          {musica.titulo}
        </Text>
        <Text numberOfLines={1} style={linha.subtitulo}>
          {subtituloDaMusica(musica) || LINHA_VAZIA}
        </Text>
        <View style={estilos.notas}>
          <IconesDeReferencia versao={versao} />
          <Text numberOfLines={1} style={[linha.nota, estilos.outras]}>
            {outras > 0 ? `+${contagem(outras, 'versão', 'versões')}` : LINHA_VAZIA}
          </Text>
        </View>
      </View>
    </>
  );
  const selo = tom ? <SeloDoTom tom={tom} /> : null;
  if (!onPress) {
    return (
      <View style={[linha.linha, estilos.comQuebra, !primeira && linha.separada]}>
        <View
          accessible
          aria-label={rotulo}
          style={[estilos.conteudo, { flexBasis: (prefixo ? 240 : 200) * fontScale }]}
        >
          {conteudo}
          {selo ? <View style={estilos.fim}>{selo}</View> : null}
        </View>
        {fim ? <View style={estilos.controles}>{fim}</View> : null}
      </View>
    );
  }
  const tocar = () => onPress(musica);
  const escolha = marcada !== undefined;
  return (
    <Pressable
      role={escolha ? 'checkbox' : 'button'}
      aria-label={rotulo}
      aria-checked={marcada}
      aria-disabled={travado}
      disabled={travado}
      onPress={tocar}
      {...(escolha && comEspaco(tocar))}
      style={({ pressed }) => [
        linha.linha,
        estilos.comQuebra,
        !primeira && linha.separada,
        pressed && linha.pressionada,
      ]}
    >
      {conteudo}
      {selo || fim ? (
        <View style={[estilos.fim, fimEmbaixo && estilos.empilhado]}>
          {selo}
          {fim}
        </View>
      ) : null}
    </Pressable>
  );
});

const estilos = StyleSheet.create({
  comQuebra: { flexWrap: 'wrap', rowGap: 4 },
  conteudo: {
    flexDirection: 'row',
    alignItems: 'center',
    flexGrow: 1,
    flexShrink: 1,
    minWidth: 0,
    flexWrap: 'wrap',
    columnGap: 12,
    rowGap: 4,
  },
  fim: { flexDirection: 'row', alignItems: 'center', gap: 12, marginLeft: 'auto' },
  empilhado: { flexDirection: 'column', alignItems: 'flex-end', gap: 4 },
  controles: { flexDirection: 'row', alignItems: 'center', marginLeft: 'auto' },
  prefixo: { minWidth: 26, textAlign: 'right', fontVariant: ['tabular-nums'] },
  notas: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  outras: { flexShrink: 1 },
});
