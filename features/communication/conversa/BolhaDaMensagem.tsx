/*
 * Draws one message of a conversation: a centred note for a system message, otherwise a bubble, at
 * the right for the member's own and at the left, beside a column for the face, for the others'.
 * The content is built once and then placed in a pressable or a plain box, depending on whether a
 * touch can do anything. `papelDoAutor` turns the author's id into the colour that name and face
 * share, and `rotuloDaMensagem` makes the one sentence that a screen reader speaks for the whole
 * bubble.
 */
import { memo } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Mensagem } from '@/core/data/conversa/conversations';
import { corSegura, textoSobreCor, textoSobreMatiz } from '@/design/colors';
import { Ban, CircleAlert, Clock } from '@/design/icons';
import { Rosto } from '@/design/kit/Rosto';
import { useTextos } from '@/design/textos';
import {
  type PaletaDeCores,
  porEsquema,
  raios,
  theme,
  useCores,
  useEsquemaDeCor,
} from '@/design/theme';
import { horaDe } from '@/features/communication/conversa/dias';

type BolhaDaMensagemProps = {
  mensagem: Mensagem;
  /** The first of its block says who writes; the last one has the face and the tail. */
  mostrarNome: boolean;
  /**
   * Also true for a block of a single message, which then has the name, the face and the tail
   * together.
   */
  fimDoBloco: boolean;
  /** The channel's. */
  cor: string;
  /** Of the ministry that the message names. */
  corDoOutroMinisterio?: string;
  baseUrl: string | undefined;
  selecionada: boolean;
  /**
   * Both handlers receive the message, so one function can serve all the bubbles. `memo` compares
   * props by identity: a function made anew at each render of the list would have every bubble
   * drawn again.
   */
  aoTocar?: (mensagem: Mensagem) => void;
  aoSegurar?: (mensagem: Mensagem) => void;
};

/** One message; drawn again only when something of it changes. */
export const BolhaDaMensagem = memo(function BolhaDaMensagem({
  mensagem,
  mostrarNome,
  fimDoBloco,
  cor,
  corDoOutroMinisterio,
  baseUrl,
  selecionada,
  aoTocar,
  aoSegurar,
}: BolhaDaMensagemProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const textos = useTextos();
  const cores = useCores();
  const { minha, apagada, estado, ministerioNome } = mensagem;

  // Stands after the hooks, which must run in the same order at every render. From here on a
  // message has an author and a side.
  if (mensagem.sistema) {
    return (
      <View style={estilos.sistema}>
        <Text style={estilos.textoDoSistema}>{mensagem.texto}</Text>
      </View>
    );
  }

  // A role of the palette and not a fixed colour: the author keeps the role when the scheme
  // changes, and the shade follows the theme.
  const corDoAutor = cores[papelDoAutor(mensagem.autorUserId)];
  // The member's own bubble is filled with the channel's colour, so its ink is derived from that
  // fill; the others' stand on the theme's surface and take the theme's text colour.
  const tinta = minha ? textoSobreCor(cor) : cores.texto;
  // The theme's secondary colour is meant for its own surfaces, not for an arbitrary channel
  // colour. Own messages therefore keep the full ink and are softened by the opacity in `fraco`,
  // which is false, and so ignored as a style, for the others'.
  const tintaFraca = minha ? tinta : cores.textoSecundario;
  const fraco = minha && estilos.fraco;
  // A deleted message can't be deleted again: dropping the handler takes away both the long press
  // and its spoken hint. A tap still works if `aoTocar` is given.
  const segurar = apagada ? undefined : aoSegurar;

  const conteudo = (
    <>
      {apagada ? (
        <View style={estilos.apagada}>
          <View style={fraco}>
            <Ban size={16} color={tintaFraca} />
          </View>
          <Text
            style={[estilos.textoDaApagada, { color: tintaFraca }, minha && estilos.quaseForte]}
          >
            Mensagem apagada
          </Text>
        </View>
      ) : (
        <Text style={[estilos.texto, { color: tinta }]}>{mensagem.texto}</Text>
      )}
      <View style={[estilos.rodape, fraco]}>
        {mensagem.editadaEm && !apagada ? (
          <Text style={[estilos.hora, { color: tintaFraca }]}>editada</Text>
        ) : null}
        <Text style={[estilos.hora, { color: tintaFraca }]}>{horaDe(mensagem.criadaEm)}</Text>
        {estado === 'enviando' ? <Clock size={12} color={tintaFraca} /> : null}
      </View>
    </>
  );
  // Later entries win. `selecionada` must stay after the sides, which set a border colour too, and
  // after `bolha`, which sets the border's width. Any `estado`, sending or failed, fades the
  // bubble; a message without one has full opacity.
  const aparencia = [
    estilos.bolha,
    minha ? { backgroundColor: cor, borderColor: cor } : estilos.deOutro,
    fimDoBloco && (minha ? estilos.pontaDaMinha : estilos.pontaDeOutro),
    estado && estilos.aCaminho,
    selecionada && estilos.selecionada,
  ];

  // The face's column is there for each message of another author, even when it's empty, so the
  // bubbles of a block line up and only the last one shows the face. The line about a failure
  // stands outside the bubble and calls the same `aoTocar`, with the same message.
  return (
    <View style={[estilos.linha, minha && estilos.minha]}>
      {minha ? null : (
        <View style={estilos.colunaDoRosto}>
          {fimDoBloco ? (
            <Rosto
              nome={mensagem.autorNome}
              foto={mensagem.autorFoto}
              baseUrl={baseUrl ?? ''}
              tamanho={ROSTO}
              cor={corDoAutor}
            />
          ) : null}
        </View>
      )}
      <View style={[estilos.coluna, minha && estilos.colunaDaMinha]}>
        {mostrarNome && !minha ? (
          <View style={estilos.nomes}>
            <Text
              numberOfLines={1}
              style={[estilos.nome, { color: textoSobreMatiz(corDoAutor, 0.8, cores) }]}
            >
              {mensagem.autorNome}
            </Text>
            {ministerioNome ? (
              <View style={estilos.ministerio}>
                <View
                  style={[
                    estilos.ponto,
                    { backgroundColor: corSegura(corDoOutroMinisterio, cores.textoSecundario) },
                  ]}
                />
                <Text numberOfLines={1} style={estilos.nomeDoMinisterio}>
                  {ministerioNome}
                </Text>
              </View>
            ) : null}
          </View>
        ) : null}
        {aoTocar || segurar ? (
          <Pressable
            role="button"
            aria-label={rotuloDaMensagem(mensagem)}
            accessibilityHint={segurar && 'Toque duas vezes e segure para apagar'}
            onPress={aoTocar && (() => aoTocar(mensagem))}
            onLongPress={segurar && (() => segurar(mensagem))}
            delayLongPress={350}
            style={({ pressed }) => [aparencia, pressed && estilos.pressionada]}
          >
            {conteudo}
          </Pressable>
        ) : (
          <View accessible role="article" aria-label={rotuloDaMensagem(mensagem)} style={aparencia}>
            {conteudo}
          </View>
        )}
        {estado === 'falhou' ? (
          <Pressable
            accessible
            role="alert"
            aria-live="polite"
            hitSlop={6}
            onPress={aoTocar && (() => aoTocar(mensagem))}
            style={estilos.falha}
          >
            <CircleAlert size={14} color={cores.destrutivo} />
            <Text style={textos.erroDoCampo}>Não enviada. Toque para tentar de novo.</Text>
          </Pressable>
        ) : null}
      </View>
    </View>
  );
});

/**
 * The position in this list decides an author's colour. Adding, removing or moving a role
 * recolours authors, and phones with different lists would no longer agree.
 */
const PAPEIS = ['dado', 'agora', 'compromisso', 'ok', 'identidade'] as const;

/** An author has the same colour on every phone. */
export function papelDoAutor(userId: string): keyof PaletaDeCores {
  // A rolling hash over the id's characters. The remainder at each step keeps the sum under 2 **
  // 32, so the product by 31 stays within the integers that a number holds exactly. For “ab”: 97,
  // then 97 * 31 + 98 = 3105, and 3105 % 5 = 0 picks 'dado'. An empty id also ends at 0.
  let soma = 0;
  for (let i = 0; i < userId.length; i++) soma = (soma * 31 + userId.charCodeAt(i)) % 2 ** 32;
  // The index is always 0 to 4, so the fallback only satisfies the type.
  return PAPEIS[soma % PAPEIS.length] ?? 'dado';
}

/**
 * Keyed by the message's `estado`: a new state needs its words here, or the label can't be built
 * for it.
 */
const NA_FALA = {
  enviando: 'enviando',
  falhou: 'não enviada, toque para tentar de novo',
} as const;

/** The phone's reader walks the list backwards, so each message says who wrote it and when. */
export function rotuloDaMensagem(mensagem: Mensagem): string {
  // Missing pieces vanish with their commas. An own deleted message reads “Você, mensagem apagada”
  // and then the hour: the ministry is left out for own messages, and the deleted text is never
  // spoken.
  const { minha, apagada, texto, estado } = mensagem;
  return [
    minha ? 'Você' : mensagem.autorNome,
    minha ? undefined : mensagem.ministerioNome,
    apagada ? 'mensagem apagada' : texto,
    horaDe(mensagem.criadaEm),
    estado && NA_FALA[estado],
  ]
    .filter(Boolean)
    .join(', ');
}

/**
 * Shared by the face and the column that holds its place; were they to differ, the face would no
 * longer fit the space kept for it.
 */
const ROSTO = 30;

const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    sistema: { alignItems: 'center', marginVertical: 4 },
    textoDoSistema: {
      overflow: 'hidden',
      maxWidth: '90%',
      paddingVertical: 6,
      paddingHorizontal: 14,
      borderRadius: 16,
      backgroundColor: cores.superficie2,
      fontFamily: theme.fonts.medium,
      fontSize: 13,
      lineHeight: 18,
      textAlign: 'center',
      color: cores.textoSecundario,
    },
    linha: { flexDirection: 'row', alignItems: 'flex-end', gap: 8 },
    minha: { justifyContent: 'flex-end' },
    colunaDoRosto: { width: ROSTO },
    coluna: { maxWidth: '80%', alignItems: 'flex-start', gap: 4 },
    colunaDaMinha: { alignItems: 'flex-end' },
    nomes: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      columnGap: 8,
      maxWidth: '100%',
      paddingHorizontal: 4,
    },
    nome: { flexShrink: 1, fontFamily: theme.fonts.semibold, fontSize: 13, lineHeight: 18 },
    ministerio: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 5 },
    ponto: { width: 6, height: 6, borderRadius: 3 },
    nomeDoMinisterio: {
      flexShrink: 1,
      fontFamily: theme.fonts.medium,
      fontSize: 11.5,
      lineHeight: 16,
      color: cores.textoSecundario,
    },
    bolha: {
      maxWidth: '100%',
      minWidth: 72,
      minHeight: 44,
      justifyContent: 'center',
      paddingVertical: 7,
      paddingHorizontal: 13,
      borderRadius: raios.cartaoApp,
      borderWidth: StyleSheet.hairlineWidth,
    },
    deOutro: { borderColor: cores.linha, backgroundColor: cores.superficie },
    pontaDaMinha: { borderBottomRightRadius: 6 },
    pontaDeOutro: { borderBottomLeftRadius: 6 },
    aCaminho: { opacity: 0.72 },
    selecionada: { borderWidth: 2, borderColor: cores.texto },
    pressionada: { opacity: 0.85 },
    texto: { fontFamily: theme.fonts.regular, fontSize: 16, lineHeight: 22 },
    apagada: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    textoDaApagada: {
      flexShrink: 1,
      fontFamily: theme.fonts.regular,
      fontSize: 16,
      lineHeight: 22,
      fontStyle: 'italic',
    },
    quaseForte: { opacity: 0.85 },
    fraco: { opacity: 0.85 },
    rodape: { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', gap: 5 },
    hora: { fontFamily: theme.fonts.regular, fontSize: 11.5, lineHeight: 16 },
    falha: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 5,
      // A little wider than a bubble gets: its words fit one line.
      marginLeft: -28,
      paddingHorizontal: 4,
    },
  }),
);
