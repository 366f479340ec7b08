import { createContext, type ReactNode, useContext, useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import type { TemaDoApp } from '@/core/domain/user';
import { Moon, Sun } from '@/design/icons';
import { BotaoDaBarra } from '@/design/kit/BotaoDaBarra';
import { EsquemaDeCorContext } from '@/design/theme';
import { setSystemScheme } from '@/platform/color-scheme';
import { useCrossFade } from '@/platform/cross-fade';
import { readNow, write } from '@/platform/secure-storage';
import { useSession } from '@/session/session-provider';
import {
  esquemaDoTema,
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

export function PreferenciaDeTemaProvider({ children }: { children: ReactNode }) {
  const { session, api } = useSession();
  const perfil = session.kind === 'approved' ? session.profile : null;

  const [guardado, setGuardado] = useState(() => readNow(TEMA_GUARDADO_CHAVE));
  const [escolha, setEscolha] = useState<TemaDoApp>();
  const [gravacoes, setGravacoes] = useState(0);
  const { crossFade, overlay } = useCrossFade(DURACAO_DA_TROCA_DE_TEMA);
  const trocando = useRef(false);
  const trocas = useRef(0);
  const gravacao = useRef(Promise.resolve());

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
    trocas.current += 1;
    const troca = trocas.current;
    // One after another: on a slow line an older choice could else reach the church last.
    gravacao.current = gravacao.current
      .then(async () => {
        if (troca === trocas.current) await api.put('/api/me/tema', { tema: novo });
      })
      .catch(() => {})
      .then(() => setGravacoes((n) => n - 1));
  };

  const alternar = async () => {
    if (trocando.current) return;
    trocando.current = true;
    await crossFade(() => aplicar(temaOposto(tema)));
    trocando.current = false;
  };

  return (
    <PreferenciaDeTemaContext.Provider value={{ tema, alternar }}>
      <EsquemaDeCorContext.Provider value={esquema}>
        <View style={{ flex: 1 }}>
          {children}
          {overlay}
        </View>
      </EsquemaDeCorContext.Provider>
    </PreferenciaDeTemaContext.Provider>
  );
}

export function BotaoDeTema({ sobreFaixa }: { sobreFaixa?: boolean }) {
  const preferencia = usePreferenciaDeTema();
  if (!preferencia) return null;
  const escuro = preferencia.tema === 'escuro';
  return (
    <BotaoDaBarra
      testID="botao-de-tema"
      rotulo={escuro ? 'Ativar modo claro' : 'Ativar modo escuro'}
      Icone={escuro ? Sun : Moon}
      sobreFaixa={sobreFaixa}
      onPress={preferencia.alternar}
    />
  );
}
