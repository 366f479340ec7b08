import { CaixaDeAviso } from '@/features/management/CaixaDeAviso';

type AvisoDoRascunhoProps = { texto: string; ocupado?: boolean; aoDesfazer: () => void };

/** What the last step did to a list that isn't saved yet, with the way back. */
export function AvisoDoRascunho({ texto, ocupado, aoDesfazer }: AvisoDoRascunhoProps) {
  return (
    <CaixaDeAviso
      aviso={{ tipo: 'ok', texto, desfazer: async () => aoDesfazer() }}
      ocupado={ocupado}
      aoDesfazer={aoDesfazer}
    />
  );
}
