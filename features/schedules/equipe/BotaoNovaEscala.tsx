/*
 * Offers three ways to begin a new schedule, in a sheet opened by a floating button. A choice
 * doesn't navigate at once: `seguir` marks the route and closes the sheet, and the sheet calls
 * `depois.seguir` when it has finished closing. The ministry's id goes into the route, while its
 * name appears only in the texts.
 */
import type { LucideIcon } from 'lucide-react-native';
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useRotaAdiada } from '@/design/abrir-rota';
import { corComOpacidade } from '@/design/colors';
import { ChevronRight, Church, LockKeyhole, Plus, Sparkles } from '@/design/icons';
import { BotaoFlutuante } from '@/design/kit/BotaoFlutuante';
import { Folha } from '@/design/kit/Folha';
import { textos } from '@/design/textos';
import { porEsquema, raios, theme, useCores, useEsquemaDeCor } from '@/design/theme';
import { type NovaEscala, rotaDaNovaEscala } from '@/features/schedules/rotas';

type BotaoNovaEscalaProps = { ministerioId: string; ministerio: string };

/** Floats over a ministry's schedules, for who builds them. */
export function BotaoNovaEscala({ ministerioId, ministerio }: BotaoNovaEscalaProps) {
  const cores = useCores();
  const estilos = porTema[useEsquemaDeCor()];
  const [aberta, setAberta] = useState(false);
  // Carries the chosen route over the time in which the sheet closes.
  const depois = useRotaAdiada();

  // The ways differ only in the `NovaEscala` they pass; all of them leave through here.
  const seguir = (nova: NovaEscala) => {
    // Marked before the sheet begins to close, so that the route is already there when
    // `aoTerminarDeFechar` is called. A sheet that is dismissed without a choice doesn't pass here
    // and marks nothing.
    depois.marcar(rotaDaNovaEscala(ministerioId, nova));
    setAberta(false);
  };
  return (
    <>
      <BotaoFlutuante
        Icone={Plus}
        texto="Escala"
        rotulo="Nova escala"
        onPress={() => setAberta(true)}
      />
      <Folha
        aberta={aberta}
        aoMudar={setAberta}
        aoTerminarDeFechar={depois.seguir}
        titulo="Nova escala"
      >
        <View style={estilos.caminhos}>
          <Caminho
            Icone={Church}
            cor={cores.tintaSelecao}
            fundo={cores.selecaoSuave}
            titulo="Para um culto da agenda"
            detalhe={`Escolha um culto que a secretaria criou. A igreja toda vê o culto; a escala é do ${ministerio}.`}
            rotulo={`Para um culto da agenda: escolha o culto, em lista ou calendário. A escala é do ${ministerio}`}
            onPress={() => seguir({ tipo: 'escolherCulto' })}
          />
          <Caminho
            Icone={LockKeyhole}
            cor={cores.tintaSoDoMinisterio}
            fundo={cores.soDoMinisterioSuave}
            titulo="Só do ministério"
            detalhe={`Ensaio, reunião ou evento interno. Só o ${ministerio} vê; não aparece na agenda da igreja.`}
            rotulo={`Só do ministério: ensaio, reunião ou evento interno. Só o ${ministerio} vê`}
            onPress={() => seguir({ tipo: 'ministerio' })}
          />
          <Caminho
            Icone={Sparkles}
            cor={cores.primaria}
            fundo={corComOpacidade(cores.primaria, 0.16)}
            titulo="Montar automaticamente"
            detalhe="Preenche as vagas do mês com quem está disponível"
            rotulo="Montar automaticamente: preenche as vagas do mês com quem está disponível"
            onPress={() => seguir({ tipo: 'automatica' })}
          />
        </View>
      </Folha>
    </>
  );
}

type CaminhoProps = {
  Icone: LucideIcon;
  /**
   * Colors the icon alone; the title and the detail keep the theme's text colors.
   */
  cor: string;
  /**
   * Fills the square behind the icon, so it has to contrast with `cor`.
   */
  fundo: string;
  titulo: string;
  detalhe: string;
  /**
   * Read aloud in place of `titulo` and `detalhe`, because a label on the row replaces the texts
   * within it. When those change, this has to change with them.
   */
  rotulo: string;
  onPress: () => void;
};

/**
 * Keeps no state: the caller gives the colors that set one way apart from the next, and the frame,
 * the spacing and the arrow are the same for all three.
 */
function Caminho({ Icone, cor, fundo, titulo, detalhe, rotulo, onPress }: CaminhoProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { textoSecundario } = useCores();
  return (
    <Pressable
      role="button"
      aria-label={rotulo}
      onPress={onPress}
      style={({ pressed }) => [estilos.caminho, pressed && estilos.pressionado]}
    >
      <View style={[estilos.quadrado, { backgroundColor: fundo }]}>
        <Icone size={21} color={cor} />
      </View>
      <View style={estilos.textos}>
        {/* Beyond it, "automaticamente" breaks. */}
        <Text maxFontSizeMultiplier={1.4} style={estilos.titulo}>
          {titulo}
        </Text>
        <Text style={estilos.detalhe}>{detalhe}</Text>
      </View>
      <ChevronRight size={18} color={textoSecundario} />
    </Pressable>
  );
}

/**
 * The text column takes the width left between the square and the arrow, so a long detail wraps
 * and makes the row taller instead of pushing the arrow out. `esquema` is needed besides the
 * colors because the shared text styles are looked up by it.
 */
const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    pressionado: { opacity: 0.8 },
    caminhos: { gap: 10 },
    caminho: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 64,
      padding: 12,
      borderWidth: 1,
      borderColor: cores.linha,
      borderRadius: raios.cartaoApp,
      backgroundColor: cores.superficie2,
    },
    quadrado: {
      width: 42,
      height: 42,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: raios.cartao,
    },
    textos: { flex: 1, gap: 2 },
    titulo: {
      fontFamily: theme.fonts.semibold,
      fontSize: 15.5,
      lineHeight: 21,
      color: cores.texto,
    },
    detalhe: { ...textos[esquema].ajudaDoCampo },
  }),
);
