/*
 * Draws one check-in group as a ticket with its code, above a card with a line for each child. It
 * keeps no state: the parent supplies the data, says when a write is running and receives the
 * child to be checked out. Whether `aoDarSaida` is given decides the whole right end of each line,
 * the "na sala" chip as well as the button.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { CriancaNaSala, GrupoDoCheckin } from '@/core/data/checkin/kids-checkin';
import { codigoParaLeitor, quemNaoPodeBuscar } from '@/core/data/checkin/kids-checkin-rules';
import { RostoDaCrianca } from '@/design/cards/RostoDaCrianca';
import { misturarCores } from '@/design/colors';
import { BotaoDeTexto } from '@/design/kit/BotaoDeTexto';
import { Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import { Linha } from '@/design/kit/Linha';
import { useTextos } from '@/design/textos';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';

/**
 * `ocupado` matters only together with `aoDarSaida`, since it does no more than disable the exit
 * buttons.
 */
type GrupoNaSalaProps = {
  grupo: GrupoDoCheckin;
  baseUrl: string;
  /** While a check-in or a check-out runs. */
  ocupado?: boolean;
  /** Missing while it isn't known whether they are still in the room. */
  aoDarSaida?: (crianca: CriancaNaSala) => void;
};

/** Children who went in together: the code that opens the door, and where each of them is. */
export function GrupoNaSala({ grupo, baseUrl, ocupado, aoDarSaida }: GrupoNaSalaProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const textos = useTextos();
  const { codigoGrupo, criancas } = grupo;
  // Worked out for the group as a whole and shown once, under the code; an empty result leaves the
  // line out.
  const naoPode = quemNaoPodeBuscar(criancas);
  // The code stays on one line and shrinks to fit, down to 0.7 of its size: 46 becomes about 32.
  // Screen readers get the wording from codigoParaLeitor instead of the raw text.
  return (
    <View style={estilos.grupo}>
      <View style={estilos.bilhete}>
        <Text
          selectable
          aria-label={`Código do check-in: ${codigoParaLeitor(codigoGrupo)}`}
          numberOfLines={1}
          adjustsFontSizeToFit
          minimumFontScale={0.7}
          maxFontSizeMultiplier={1.3}
          style={estilos.codigo}
        >
          {codigoGrupo}
        </Text>
        {naoPode ? <Text style={[textos.forte, estilos.naoPode]}>{naoPode}</Text> : null}
      </View>
      <Cartao>
        {criancas.map((crianca, indice) => {
          // The exit button needs both `podeRetirar` and a `checkinId`; a child lacking either
          // still gets the chip.
          const { criancaId, nome, foto, sala, codigo, podeRetirar, checkinId } = crianca;
          // Many rooms are called "Sala 3" themselves.
          const qual = sala && (/^sala\b/i.test(sala) ? sala : `Sala ${sala}`);
          // Room "3" with code "K7" reads "Sala 3 · Código K7". "Sala 3" is left as it is, but
          // "Salamandra" becomes "Sala Salamandra", because the pattern wants the whole word.
          // Missing parts drop out, and with both missing the line has no subtitle.
          const onde = [qual, codigo && `Código ${codigo}`].filter(Boolean);
          return (
            <Linha
              key={criancaId}
              primeira={indice === 0}
              inicio={
                <RostoDaCrianca
                  nome={nome}
                  foto={foto}
                  indice={indice}
                  baseUrl={baseUrl}
                  tamanho="pequeno"
                />
              }
              titulo={nome}
              subtitulo={onde.join(' · ') || undefined}
              fim={
                aoDarSaida && (
                  <View style={estilos.fim}>
                    <Chip estado="confirmada">na sala</Chip>
                    {podeRetirar && checkinId ? (
                      <BotaoDeTexto
                        rotulo="Dar saída"
                        rotuloAcessivel={`Dar saída de ${nome}`}
                        disabled={ocupado}
                        onPress={() => aoDarSaida(crianca)}
                      />
                    ) : null}
                  </View>
                )
              }
            />
          );
        })}
      </Cartao>
    </View>
  );
}

/**
 * Kept outside the component and picked by colour scheme, so a drawing only looks its styles up.
 * `maxWidth` holds the code within the ticket, and tabular figures give its digits equal widths.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    grupo: { gap: 10 },
    bilhete: {
      alignItems: 'center',
      paddingVertical: 14,
      paddingHorizontal: 16,
      borderWidth: 1.5,
      borderStyle: 'dashed',
      borderRadius: raios.cartaoApp,
      borderColor: misturarCores(cores.ok, 0.45, cores.linha),
      backgroundColor: cores.superficie,
    },
    codigo: {
      maxWidth: '100%',
      fontFamily: theme.fonts.mono,
      fontSize: 46,
      lineHeight: 58,
      fontVariant: ['tabular-nums'],
      color: cores.texto,
    },
    naoPode: { textAlign: 'center' },
    fim: { alignItems: 'flex-end' },
  }),
);
