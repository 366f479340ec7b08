import { useContext, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Acao, AvisoDaAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { MemberChromeInsetsContext } from '@/design/screen';
import { porEsquema, raios, useEsquemaDeCor } from '@/design/theme';

type AvisoFlutuanteProps = {
  acao: Pick<Acao, 'aviso' | 'ocupado' | 'desfazer'>;
  /** Room for what else floats there, such as a button. */
  acima?: number;
};

const COM_DESFAZER_MS = 7000;
const SEM_DESFAZER_MS = 4500;

/**
 * `CaixaDeAviso` for a page whose actions stand far apart: it floats at the foot, and goes by itself. The
 * action keeps its notice: one that has failed may still turn out to have arrived.
 */
export function AvisoFlutuante({ acao, acima = 0 }: AvisoFlutuanteProps) {
  const { aviso, ocupado } = acao;
  const estilos = porTema[useEsquemaDeCor()];
  const barras = useContext(MemberChromeInsetsContext);
  const [sumido, setSumido] = useState<AvisoDaAcao>();
  useEffect(() => {
    // While it is being undone, the way back stays; a question until it is answered.
    if (!aviso || aviso.botao || ocupado) return;
    const fim = setTimeout(() => setSumido(aviso), aviso.volta ? COM_DESFAZER_MS : SEM_DESFAZER_MS);
    return () => clearTimeout(fim);
  }, [aviso, ocupado]);

  if (!aviso || aviso === sumido) return null;
  return (
    <View style={[estilos.lugar, { bottom: 12 + acima + (barras?.bottomPadding || 8) }]}>
      <View style={estilos.painel}>
        <CaixaDeAviso acao={acao} />
      </View>
    </View>
  );
}

const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    lugar: {
      position: 'absolute',
      left: 16,
      right: 16,
      alignItems: 'center',
      pointerEvents: 'box-none',
    },
    painel: {
      width: '100%',
      maxWidth: 608,
      borderRadius: raios.cartao,
      backgroundColor: cores.superficie,
      boxShadow: '0px 6px 18px rgba(10, 12, 24, 0.28)',
    },
  }),
);
