import { Image } from 'expo-image';
import { createContext, type ReactNode, useContext, useEffect, useRef, useState } from 'react';
import { AccessibilityInfo, Animated, Easing, Pressable, StyleSheet, View } from 'react-native';
import type { TemaDoApp } from '@/core/domain/user';
import { Moon, Sun } from '@/design/icons';
import { EsquemaDeCorContext, useCores } from '@/design/theme';
import { setSystemScheme } from '@/platform/color-scheme';
import { captureWindow, releaseCapture } from '@/platform/screen-capture';
import { readNow, write } from '@/platform/secure-storage';
import { useSession } from '@/session/session-provider';
import {
  esquemaDoTema,
  estiloSobreFaixa,
  resolverTema,
  TEMA_GUARDADO_CHAVE,
  temaOposto,
} from '@/session/theme-rules';

export type PreferenciaDeTema = {
  readonly tema: TemaDoApp;
  /** Switches to the other theme. */
  readonly alternar: () => void;
};

export const PreferenciaDeTemaContext = createContext<PreferenciaDeTema | null>(null);

export const usePreferenciaDeTema = () => useContext(PreferenciaDeTemaContext);

export const DURACAO_DA_TROCA_DE_TEMA = 350;
const ESPERA_PELA_FOTO = 400;

/** The old look, laid over the app while it redraws in the new one; null when it just changes. */
async function fotografarTela(): Promise<string | null> {
  const semMovimento = await AccessibilityInfo.isReduceMotionEnabled().catch(() => false);
  return semMovimento ? null : captureWindow().catch(() => null);
}

type Foto = {
  caminho: string;
  /** Set once the app under the picture has its new look. */
  sumindo: boolean;
  /** The picture shows, or is gone. */
  aoTerminar: () => void;
};

export function PreferenciaDeTemaProvider({ children }: { children: ReactNode }) {
  const { session, api } = useSession();
  const perfil = session.kind === 'approved' ? session.profile : null;

  const [guardado, setGuardado] = useState(() => readNow(TEMA_GUARDADO_CHAVE));
  const [escolha, setEscolha] = useState<TemaDoApp>();
  const [gravacoes, setGravacoes] = useState(0);
  const [foto, setFoto] = useState<Foto | null>(null);
  const trocando = useRef(false);

  // A profile's theme counts when it is new, and not while the member's own switch is being saved:
  // what the server said until then is older. A profile that goes away leaves the theme as it is.
  const doPerfil = perfil ? (perfil.tema ?? 'nenhum') : null;
  const [visto, setVisto] = useState<typeof doPerfil>(null);
  if (doPerfil !== visto) {
    setVisto(doPerfil);
    if (perfil && gravacoes === 0) setEscolha(perfil.tema);
  }

  const tema = resolverTema({ guardado, escolha, padrao: perfil?.temaPadrao });
  const esquema = esquemaDoTema(tema);

  useEffect(() => setSystemScheme(esquema), [esquema]);

  // The device keeps every theme it has shown, so that it opens, and signs out, in the last one.
  useEffect(() => {
    if (tema === resolverTema({ guardado })) return;
    setGuardado(tema);
    write(TEMA_GUARDADO_CHAVE, tema).catch(() => {});
  }, [tema, guardado]);

  const aplicar = (novo: TemaDoApp) => {
    setEscolha(novo);
    if (!api) return;
    setGravacoes((n) => n + 1);
    api
      .put('/api/me/tema', { tema: novo })
      .catch(() => {})
      .then(() => setGravacoes((n) => n - 1));
  };

  const alternar = async () => {
    if (trocando.current) return;
    trocando.current = true;
    const caminho = await fotografarTela();
    if (caminho) {
      await new Promise<void>((aoTerminar) => setFoto({ caminho, sumindo: false, aoTerminar }));
    }
    aplicar(temaOposto(tema));
    if (caminho) {
      await new Promise<void>((aoTerminar) => setFoto({ caminho, sumindo: true, aoTerminar }));
      setFoto(null);
      releaseCapture(caminho).catch(() => {});
    }
    trocando.current = false;
  };

  return (
    <PreferenciaDeTemaContext.Provider value={{ tema, alternar }}>
      <EsquemaDeCorContext.Provider value={esquema}>
        <View style={estilos.janela}>
          {children}
          {foto && <FotoDaTela {...foto} />}
        </View>
      </EsquemaDeCorContext.Provider>
    </PreferenciaDeTemaContext.Provider>
  );
}

function FotoDaTela({ caminho, sumindo, aoTerminar }: Foto) {
  const [opacidade] = useState(() => new Animated.Value(1));

  useEffect(() => {
    if (!sumindo) {
      const prazo = setTimeout(aoTerminar, ESPERA_PELA_FOTO);
      return () => clearTimeout(prazo);
    }
    const animacao = Animated.timing(opacidade, {
      toValue: 0,
      duration: DURACAO_DA_TROCA_DE_TEMA,
      easing: Easing.out(Easing.cubic),
      useNativeDriver: true,
    });
    animacao.start(aoTerminar);
    return () => animacao.stop();
  }, [sumindo, aoTerminar, opacidade]);

  return (
    <Animated.View
      aria-hidden
      style={[StyleSheet.absoluteFill, estilos.foto, { opacity: opacidade }]}
    >
      <Image
        testID="troca-de-tema-foto"
        source={{ uri: caminho }}
        contentFit="cover"
        cachePolicy="none"
        loading="eager"
        onLoad={sumindo ? undefined : aoTerminar}
        onError={sumindo ? undefined : aoTerminar}
        style={StyleSheet.absoluteFill}
      />
    </Animated.View>
  );
}

export function BotaoDeTema({ sobreFaixa = false }: { sobreFaixa?: boolean }) {
  const cores = useCores();
  const preferencia = usePreferenciaDeTema();
  if (!preferencia) return null;

  const escuro = preferencia.tema === 'escuro';
  const Icone = escuro ? Sun : Moon;
  const aparencia = sobreFaixa
    ? { borderWidth: 1, ...estiloSobreFaixa(cores.sobreFaixa) }
    : {
        ...SOMBRA_DO_BOTAO,
        borderWidth: escuro ? 1 : 0,
        borderColor: cores.linha,
        backgroundColor: cores.superficie,
      };
  return (
    <Pressable
      testID="botao-de-tema"
      role="button"
      aria-label={escuro ? 'Ativar modo claro' : 'Ativar modo escuro'}
      hitSlop={2}
      onPress={preferencia.alternar}
      style={({ pressed }) => [estilos.botao, aparencia, pressed && estilos.pressionado]}
    >
      <Icone size={19} color={sobreFaixa ? cores.sobreFaixa : cores.texto} />
    </Pressable>
  );
}

const SOMBRA_DO_BOTAO = {
  shadowColor: '#281432',
  shadowOpacity: 0.08,
  shadowRadius: 10,
  shadowOffset: { width: 0, height: 2 },
  elevation: 2,
};

const estilos = StyleSheet.create({
  janela: { flex: 1 },
  foto: { pointerEvents: 'none' },
  botao: {
    width: 40,
    height: 40,
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pressionado: { transform: [{ scale: 0.95 }] },
});
