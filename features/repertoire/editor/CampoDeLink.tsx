/*
 * Edits one link and offers help below the field: a note that the link is the one found online,
 * candidates to choose from, or a button that searches the site. All of it is worked out on each
 * render from the text in the field, with no state here. Once something is written, the candidates
 * and the search go; emptying the field brings them back.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { abrirFora } from '@/design/abrir-fora';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useTravado } from '@/design/form/travado';
import { Check, ExternalLink } from '@/design/icons';
import { BotaoDeTexto } from '@/design/kit/BotaoDeTexto';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { useTextos } from '@/design/textos';
import { porEsquema, raios, useCores, useEsquemaDeCor } from '@/design/theme';
import { type LinkAchado, procurarNoSite } from '@/features/repertoire/editor/busca-online';

export type SiteDoLink = 'letras' | 'cifraclub' | 'youtube';

const NOMES: Readonly<Record<SiteDoLink, string>> = {
  letras: 'Letras',
  cifraclub: 'Cifra Club',
  youtube: 'YouTube',
};

type CampoDeLinkProps = {
  rotulo: string;
  valor: string;
  aoMudar: (valor: string) => void;
  /** Where such links are mostly found. */
  site?: SiteDoLink;
  /**
   * Both go into the search, but the title alone decides whether one is offered.
   */
  musica: { titulo: string; artista: string };
  /** What the online search knows of it. */
  achado?: LinkAchado;
};

/** One of a version's links, with help in finding it. */
export function CampoDeLink({ rotulo, valor, aoMudar, site, musica, achado }: CampoDeLinkProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const textos = useTextos();
  const travado = useTravado();
  const { ok } = useCores();
  // A link without a site counts as one to Deezer. It can have a found link and candidates, but no
  // search button.
  const nome = site ? NOMES[site] : 'Deezer';
  // Trimmed for the comparisons only: spaces around a link don't stop it from matching the found
  // one, and a field with nothing but spaces counts as empty.
  const escrito = valor.trim();
  // Pressing a candidate writes its url through `aoMudar`. The field is then no longer empty, and
  // the list goes by itself.
  const opcoes = escrito ? [] : (achado?.opcoes ?? []);
  // Candidates don't rule the search out: with both on the screen, the button's label begins with
  // "Nenhuma", for when none of them fits.
  const busca = !escrito && site && musica.titulo.trim() ? procurarNoSite(site, musica) : undefined;
  // The note needs a found url before it compares: an empty one would equal an empty field. One
  // changed character in the link takes the note away, and putting it back returns it.
  return (
    <View style={estilos.campo}>
      <CampoDeTexto
        rotulo={rotulo}
        value={valor}
        onChangeText={aoMudar}
        placeholder="https://…"
        keyboardType="url"
        autoCapitalize="none"
        autoCorrect={false}
      />
      {achado?.url && achado.url === escrito ? (
        <View style={estilos.achado}>
          <Check size={17} color={ok} />
          <Text style={[textos.textoSecundario, estilos.nome]}>
            {`${site === 'letras' ? 'Encontrada' : 'Encontrado'} no ${nome}`}
          </Text>
          <BotaoPequeno
            label="Abrir"
            rotuloAcessivel={`Abrir ${rotulo}`}
            onPress={() => abrirFora(valor)}
          />
        </View>
      ) : null}
      {opcoes.length > 0 && (
        <View style={estilos.opcoes}>
          <Text style={textos.textoSecundario}>Qual destas?</Text>
          {opcoes.map(({ titulo, artista, url }) => (
            <Pressable
              key={url}
              role="button"
              aria-label={`Usar ${titulo}, de ${artista}`}
              aria-disabled={travado}
              disabled={travado}
              onPress={() => aoMudar(url)}
              style={({ pressed }) => [estilos.opcao, pressed && estilos.pressionada]}
            >
              <View style={estilos.nome}>
                <Text numberOfLines={1} style={textos.rotuloDoCampo}>
                  {titulo}
                </Text>
                <Text numberOfLines={1} style={textos.ajudaDoCampo}>
                  {`${artista} · ${nome}`}
                </Text>
              </View>
              <Text style={textos.botaoTextoRotulo}>Usar</Text>
            </Pressable>
          ))}
        </View>
      )}
      {busca && (
        <BotaoDeTexto
          link
          Icone={ExternalLink}
          rotulo={`${opcoes.length > 0 ? 'Nenhuma · ' : ''}Procurar no ${nome}`}
          onPress={() => abrirFora(busca)}
        />
      )}
    </View>
  );
}

/**
 * `nome` starts from no width and takes what the row has left, so a long title is cut short
 * instead of pushing its neighbour out.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    campo: { gap: 4 },
    achado: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 44 },
    nome: { flexGrow: 1, flexShrink: 1, flexBasis: 0, minWidth: 0 },
    opcoes: { gap: 8, marginTop: 4 },
    opcao: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 52,
      paddingVertical: 6,
      paddingHorizontal: 14,
      borderRadius: raios.cartao,
      borderWidth: 1,
      borderColor: cores.linha,
    },
    pressionada: { backgroundColor: cores.superficie2 },
  }),
);
