/*
 * Lists the links of a version as rows that open outside the app. The version is first flattened
 * into one list of label, address and icon, so that the rows need not know which kind of link they
 * draw. A sentence takes the place of the card when that list is empty. Nothing is kept between
 * drawings.
 */
import type { LucideIcon } from 'lucide-react-native';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Versao } from '@/core/data/repertoire';
import { abrirFora, siteDoLink } from '@/design/abrir-fora';
import { ArrowUpRight, FileText, Guitar, Headphones, Link, Video } from '@/design/icons';
import { Cartao } from '@/design/kit/Cartao';
import { estilosDaLinha } from '@/design/kit/linha-de-lista';
import { Marca } from '@/design/kit/Marca';
import { useTextos } from '@/design/textos';
import { useCores, useEsquemaDeCor } from '@/design/theme';
import { TIPOS_DE_REFERENCIA, type TipoDeReferencia } from '@/features/repertoire/filtros';

/**
 * Typed as a full record, so a new kind of reference won't compile until it has an icon.
 */
const ICONES: Readonly<Record<TipoDeReferencia, LucideIcon>> = {
  letra: FileText,
  cifra: Guitar,
  audio: Headphones,
  video: Video,
};

/**
 * `Icone` has a capital because JSX takes a lower-case tag for a built-in element, not a
 * component.
 */
type UmLink = { rotulo: string; url: string; Icone: LucideIcon };

/**
 * The known kinds come first, in the order of TIPOS_DE_REFERENCIA, then the free references in
 * their own order. A version with `letra`, `video` and one untitled reference gives three rows,
 * the last one labelled "Link".
 */
function linksDa(versao: Versao | undefined): UmLink[] {
  if (!versao) return [];
  return [
    ...TIPOS_DE_REFERENCIA.flatMap(({ id, rotulo }) => {
      // The kind's `id` is also the name of the version's field. A missing or empty address
      // becomes an empty array, which flatMap drops.
      const url = versao[id];
      return url ? [{ rotulo, url, Icone: ICONES[id] }] : [];
    }),
    ...versao.referencias.map(({ titulo, url }) => ({
      rotulo: titulo || 'Link',
      url,
      Icone: Link,
    })),
  ];
}

/** Where a version's words, chords and recordings stand, each a way out of the app. */
export function LinksDaVersao({ versao }: { versao?: Versao }) {
  const { textoSecundario } = useTextos();
  const links = linksDa(versao);
  // Reached both without a version and with one that has no links.
  if (links.length === 0) {
    return <Text style={textoSecundario}>Esta versão ainda não tem links.</Text>;
  }
  return (
    <Cartao>
      {links.map((link, indice) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two links may be the same in everything.
        <LinhaDoLink key={indice} {...link} primeira={indice === 0} />
      ))}
    </Cartao>
  );
}

function LinhaDoLink({ rotulo, url, Icone, primeira }: UmLink & { primeira: boolean }) {
  // Shared row styles for the scheme. The local `estilos.linha` follows them in the array, so its
  // minimum height wins.
  const linha = estilosDaLinha[useEsquemaDeCor()];
  const { primaria, textoSecundario } = useCores();
  return (
    <Pressable
      role="link"
      aria-label={`Abrir ${rotulo} fora do app`}
      onPress={() => abrirFora(url)}
      style={({ pressed }) => [
        linha.linha,
        estilos.linha,
        !primeira && linha.separada,
        pressed && linha.pressionada,
      ]}
    >
      <Marca tamanho={40}>
        <Icone size={20} color={primaria} />
      </Marca>
      <View style={linha.textos}>
        <Text numberOfLines={1} style={linha.titulo}>
          {rotulo}
        </Text>
        <Text numberOfLines={1} style={linha.subtitulo}>
          {siteDoLink(url)}
        </Text>
      </View>
      <ArrowUpRight size={18} color={textoSecundario} />
    </Pressable>
  );
}

const estilos = StyleSheet.create({ linha: { minHeight: 60 } });
