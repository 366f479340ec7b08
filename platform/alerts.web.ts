/*
 * Shows the same notices and questions in the browser's dialogs, which take a single text.
 */
import type { Pergunta } from '@/platform/alerts';

const emParagrafos = (titulo: string, mensagem?: string) =>
  mensagem ? `${titulo}\n\n${mensagem}` : titulo;

export function mostrarAviso(titulo: string, mensagem?: string): void {
  window.alert(emParagrafos(titulo, mensagem));
}

/**
 * The browser names the buttons itself, so `confirmar`, `cancelar` and `destrutivo` have no effect
 * here.
 */
export async function perguntar({ titulo, mensagem }: Pergunta): Promise<boolean> {
  return window.confirm(emParagrafos(titulo, mensagem));
}
