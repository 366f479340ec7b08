/*
 * Draws a card for one schedule: a date tile in the ministry's colour, title and hour, where the
 * member serves, and the state of the answer. The state is worked out once and then decides the
 * chip, the spoken label and the highlight for a schedule still waiting for an answer. Pressing is
 * left to the parent. Styles come ready for each colour scheme, part from the shared shortcut
 * styles and part from porTema below.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { EscalaDoInicio } from '@/core/data/home-data';
import { civilDateOf, horaCurta, MESES } from '@/core/domain/datas';
import { estilosDoAtalho } from '@/design/cards/atalho';
import { corSegura, fundoDeMatiz, misturarCores, textoSobreMatiz } from '@/design/colors';
import { ChevronRight } from '@/design/icons';
import { Chip } from '@/design/kit/Chip';
import { textos } from '@/design/textos';
import { porEsquema, theme, useCores, useEsquemaDeCor } from '@/design/theme';

/**
 * The keys are also the states that Chip receives, so renaming one changes both the text and the
 * look.
 */
const ESTADOS = {
  substituto: 'Pediu substituto',
  confirmada: 'Confirmada',
  aguardando: 'Toque para responder',
} as const;

/**
 * A request for a substitute goes first: a schedule that is confirmed and also needs a substitute
 * shows "Pediu substituto".
 */
function estadoDe({ precisaSubstituto, confirmada }: EscalaDoInicio): keyof typeof ESTADOS {
  if (precisaSubstituto) return 'substituto';
  return confirmada ? 'confirmada' : 'aguardando';
}

type AtalhoDaEscalaProps = { escala: EscalaDoInicio; onPress: () => void };

/** The member's next schedule. */
export function AtalhoDaEscala({ escala, onPress }: AtalhoDaEscalaProps) {
  const cores = useCores();
  const esquema = useEsquemaDeCor();
  const atalho = estilosDoAtalho[esquema];
  const estilos = porTema[esquema];
  const { titulo, horaInicio, ministerioNome, ministerioCor, funcao } = escala;
  const estado = estadoDe(escala);
  // Missing parts leave no stray separator: "Louvor" and "Voz" give "Louvor · Voz", while a
  // schedule with just the role gives "Voz". With neither, the line is not drawn.
  const onde = [ministerioNome, funcao].filter(Boolean).join(' · ');
  // One colour for the whole tile: a faint tint of it lies behind, and the day and month are
  // derived from it for reading on that tint. The theme's primary colour is handed in beside the
  // ministry's own.
  const cor = corSegura(ministerioCor, cores.primaria);
  // When this gives no date, the tile shows a dash and no month. The parts are read with the UTC
  // getters below; local getters could show the neighbouring day, depending on the phone's time
  // zone.
  const data = civilDateOf(escala.data ?? '');
  return (
    <Pressable
      role="button"
      aria-label={[titulo, onde, ESTADOS[estado]].filter(Boolean).join(', ')}
      onPress={onPress}
      style={({ pressed }) => [
        atalho.cartao,
        estado === 'aguardando' && estilos.pendente,
        pressed && atalho.pressionado,
      ]}
    >
      {estado === 'aguardando' ? <View style={estilos.faixa} /> : null}
      <View style={[estilos.data, { backgroundColor: fundoDeMatiz(cor, 0.14) }]}>
        <Text
          maxFontSizeMultiplier={1.5}
          style={[estilos.dia, { color: textoSobreMatiz(cor, 0.7, cores) }]}
        >
          {data?.getUTCDate() ?? '–'}
        </Text>
        {data ? (
          <Text
            maxFontSizeMultiplier={1.5}
            style={[estilos.mes, { color: textoSobreMatiz(cor, 0.7, cores) }]}
          >
            {MESES[data.getUTCMonth()]?.slice(0, 3)}
          </Text>
        ) : null}
      </View>
      <View style={atalho.textos}>
        <Text style={[atalho.titulo, estilos.titulo]}>
          {[titulo, horaCurta(horaInicio)].filter(Boolean).join(' · ')}
        </Text>
        {onde ? <Text style={estilos.onde}>{onde}</Text> : null}
        <Chip estado={estado} style={estilos.estado}>
          {ESTADOS[estado]}
        </Chip>
      </View>
      <ChevronRight size={18} color={cores.textoSecundario} />
    </Pressable>
  );
}

/**
 * Built per scheme because the colours differ, not on each render. The waiting state has two
 * signs: the mixed border, and the four-point strip at the left edge, which is placed absolutely
 * and so does not shift the content. Tabular figures keep the day's digits equally wide.
 */
const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    pendente: { borderColor: misturarCores(cores.compromisso, 0.55, cores.linha) },
    faixa: {
      position: 'absolute',
      left: 0,
      top: 0,
      bottom: 0,
      width: 4,
      backgroundColor: cores.compromisso,
    },
    data: {
      alignItems: 'center',
      justifyContent: 'center',
      minWidth: 52,
      minHeight: 56,
      padding: 6,
      borderRadius: 13,
    },
    dia: {
      fontFamily: theme.fonts.displaySemiBold,
      fontSize: 21,
      lineHeight: 25,
      fontVariant: ['tabular-nums'],
    },
    mes: {
      fontFamily: theme.fonts.mono,
      fontSize: 11,
      lineHeight: 15,
      letterSpacing: 0.8,
      textTransform: 'uppercase',
    },
    titulo: { fontSize: 16.5, lineHeight: 21 },
    onde: { ...textos[esquema].textoSecundario, fontSize: 13, lineHeight: 18 },
    estado: { marginTop: 5 },
  }),
);
