/*
 * Puts a bell in the bar, with a dot when something unseen is there, and lists the news in a sheet
 * that it opens. The list is worked out during render from the home data, the church's day and the
 * agenda's events, while the ids already seen come from a separate query. Opening the sheet marks
 * the listed ids as seen. Tapping a row notes its destination and closes the sheet, and the
 * navigation is followed up when the closing has ended.
 */
import { useContext, useState } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { churchToday } from '@/core/domain/church-time';
import { useRotaAdiada } from '@/design/abrir-rota';
import { Baby, Bell, CalendarClock, ChevronRight, Megaphone } from '@/design/icons';
import { BotaoDaBarra } from '@/design/kit/BotaoDaBarra';
import { Folha } from '@/design/kit/Folha';
import { Copy } from '@/design/screen';
import { raios, theme, useCores } from '@/design/theme';
import { marcarVistas, type Novidade, novidadesDe, vistasOptions } from '@/features/home/novidades';
import {
  MemberResourcesContext,
  useMemberQuery,
  useNativeAgenda,
  useNativeHome,
} from '@/session/member-resources';

/**
 * Looked up by the icone of a Novidade, so a new kind of news needs its entry here before a row
 * can draw it.
 */
const ICONES = { escala: CalendarClock, checkin: Baby, aviso: Megaphone };

/**
 * sobreFaixa changes the colours of the dot and is passed on to the button, for a bell that lies
 * on the coloured strip.
 */
type Props = { sobreFaixa?: boolean; style?: StyleProp<ViewStyle> };

export function SinoDeNovidades({ sobreFaixa = false, style }: Props) {
  const cores = useCores();
  const resources = useContext(MemberResourcesContext);
  // Undefined while the home has not been read; opening the sheet then marks nothing.
  const home = useNativeHome()?.data;
  // In one statement with a hook, or the compiler would keep the list of the day it was made.
  const novidades = novidadesDe(home, churchToday(), useNativeAgenda().events);
  const [aberta, setAberta] = useState(false);
  // Holds the route of the tapped row between the tap and the end of the closing.
  const depois = useRotaAdiada();
  const vistas = useMemberQuery(vistasOptions)?.data;
  // While the seen ids are unknown there is no dot: otherwise it would flash for news that the
  // member has already looked at. One unseen id in the list is enough to show it.
  const temNovas = vistas !== undefined && novidades.some(({ id }) => !vistas.has(id));

  function abrir() {
    setAberta(true);
    // Before the home is read nothing was shown, and what was seen earlier still counts.
    if (resources && home) {
      // The whole list is marked at the opening, whether or not a row is tapped afterwards.
      marcarVistas(
        resources,
        novidades.map((novidade) => novidade.id),
      );
    }
  }

  return (
    <>
      <BotaoDaBarra
        rotulo={temNovas ? 'Novidades, há itens novos' : 'Novidades'}
        Icone={Bell}
        sobreFaixa={sobreFaixa}
        onPress={abrir}
        style={style}
      >
        {temNovas ? (
          <View
            aria-hidden
            style={[
              estilos.ponto,
              sobreFaixa
                ? { backgroundColor: cores.marcaSobreFaixa, borderColor: cores.faixaInicio }
                : { backgroundColor: cores.primaria, borderColor: cores.superficie },
            ]}
          />
        ) : null}
      </BotaoDaBarra>
      <Folha
        aberta={aberta}
        aoMudar={setAberta}
        aoTerminarDeFechar={depois.seguir}
        titulo="Novidades"
      >
        {novidades.length === 0 ? (
          <Copy style={estilos.nada}>Nada novo por aqui.</Copy>
        ) : (
          <View style={estilos.lista}>
            {novidades.map((novidade) => (
              <LinhaDaNovidade
                key={novidade.id}
                novidade={novidade}
                aoTocar={() => {
                  // The destination is stored before the sheet is told to close, because seguir
                  // runs from aoTerminarDeFechar and must find it there.
                  depois.marcar(novidade.destino);
                  setAberta(false);
                }}
              />
            ))}
          </View>
        )}
      </Folha>
    </>
  );
}

/**
 * One row of the sheet. The label joins title and detail into one sentence, since the button is
 * read out as a whole; without a detail it is the title alone.
 */
function LinhaDaNovidade({ novidade, aoTocar }: { novidade: Novidade; aoTocar: () => void }) {
  const cores = useCores();
  const Icone = ICONES[novidade.icone];
  return (
    <Pressable
      role="button"
      aria-label={novidade.detalhe ? `${novidade.titulo}. ${novidade.detalhe}` : novidade.titulo}
      onPress={aoTocar}
      style={({ pressed }) => [
        estilos.linha,
        {
          borderColor: cores.linha,
          backgroundColor: pressed ? cores.superficie2 : cores.superficie,
        },
      ]}
    >
      <Icone size={20} color={cores.textoSecundario} />
      <View style={estilos.textos}>
        <Text style={[estilos.titulo, { color: cores.texto }]}>{novidade.titulo}</Text>
        {novidade.detalhe ? (
          <Text style={[estilos.detalhe, { color: cores.textoSecundario }]}>
            {novidade.detalhe}
          </Text>
        ) : null}
      </View>
      <ChevronRight size={18} color={cores.textoSecundario} />
    </Pressable>
  );
}

/**
 * The dot is placed against the corner of the bell's button, and its border takes the colour
 * behind it, which makes it look cut out.
 */
const estilos = StyleSheet.create({
  ponto: {
    position: 'absolute',
    top: 6,
    right: 6,
    width: 10,
    height: 10,
    borderRadius: 5,
    borderWidth: 2,
  },
  nada: { textAlign: 'center', paddingVertical: 16 },
  lista: { gap: 8 },
  linha: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 10,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: raios.cartaoApp,
  },
  textos: { flex: 1, gap: 2 },
  titulo: { fontFamily: theme.fonts.semibold, fontSize: 14.5, lineHeight: 20 },
  detalhe: { fontFamily: theme.fonts.regular, fontSize: 13, lineHeight: 18 },
});
