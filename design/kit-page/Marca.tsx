/*
 * Shows the logos and the brand's band on the kit page, with fixed sizes and no state. In both
 * band samples the band comes first, so that the logo or the dove, as a later sibling, is painted
 * over it.
 */
import { View } from 'react-native';
import { Brand, FaixaDaMarca, Logo, LogoCompleto, PombaDaMarca } from '@/design/brand';
import { Peca } from '@/design/kit-page/Amostra';

/**
 * Shares its name with the `Marca` of `design/kit`, which other samples use around an icon; the
 * import path decides which one is meant.
 */
export function Marca() {
  return (
    <>
      <Peca nome="Logo" quando="Na entrada do app e na barra de cima.">
        <Logo withText />
        <LogoCompleto altura={70} />
        <Brand />
      </Peca>
      <Peca nome="FaixaDaMarca" quando="Só no que emoldura o app: a barra de cima e a entrada.">
        <View>
          <View style={{ height: 96, alignItems: 'center', justifyContent: 'center' }}>
            <FaixaDaMarca trecho="topo" />
            <LogoCompleto branco altura={56} />
          </View>
          <View style={{ height: 96, alignItems: 'center', justifyContent: 'center' }}>
            <FaixaDaMarca trecho="cabecalho" />
            <PombaDaMarca style={{ width: 72, height: 72, opacity: 0.2 }} />
          </View>
        </View>
      </Peca>
    </>
  );
}
