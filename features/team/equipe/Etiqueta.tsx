/*
 * Draws a small tag in one of two colour pairs, the selection colours with `forte` and quiet grey
 * ones without; it never shrinks, so a long name beside it has to give way.
 */
import { Pilula } from '@/design/kit/Pilula';
import { theme, useCores } from '@/design/theme';

/** What somebody has charge of. */
export function Etiqueta({ texto, forte = false }: { texto: string; forte?: boolean }) {
  const { selecaoSuave, tintaSelecao, superficie2, textoSecundario } = useCores();
  return (
    <Pilula
      texto={texto}
      cores={
        forte
          ? { fundo: selecaoSuave, texto: tintaSelecao }
          : { fundo: superficie2, texto: textoSecundario }
      }
      style={{ flexShrink: 0, paddingVertical: 2, paddingHorizontal: 8 }}
      estiloDoTexto={{ fontFamily: theme.fonts.bold, fontSize: 11, lineHeight: 15 }}
    />
  );
}
