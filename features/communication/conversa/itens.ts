import type { Mensagem } from '@/core/data/conversa/conversations';
import { chaveDaMensagem, instanteDe } from '@/core/data/conversa/mensagens';
import { diaDe, nomeDoDia } from '@/features/communication/conversa/dias';

/** One row of a conversation. */
export type ItemDaConversa =
  | { tipo: 'dia'; chave: string; rotulo: string }
  | {
      tipo: 'mensagem';
      chave: string;
      mensagem: Mensagem;
      /** The first of its block, which somebody writes in one go. */
      mostrarNome: boolean;
      fimDoBloco: boolean;
    };

const CINCO_MINUTOS = 300_000;

const dias = new WeakMap<Mensagem, string>();

function diaDaMensagem(mensagem: Mensagem): string {
  const lido = dias.get(mensagem) ?? diaDe(instanteDe(mensagem) || Number.NaN);
  dias.set(mensagem, lido);
  return lido;
}

function mesmoBloco(antes: Mensagem | undefined, depois: Mensagem | undefined): boolean {
  if (!antes || !depois || antes.sistema || depois.sistema) return false;
  const dia = diaDaMensagem(antes);
  return (
    antes.autorUserId === depois.autorUserId &&
    dia !== '' &&
    dia === diaDaMensagem(depois) &&
    instanteDe(depois) - instanteDe(antes) <= CINCO_MINUTOS
  );
}

/** The rows of messages that are in order, from the newest to the oldest. */
export const itensDaConversa = (
  mensagens: readonly Mensagem[],
  agora: string | number | Date = Date.now(),
): readonly ItemDaConversa[] => criarItens()(mensagens, diaDe(agora));

/**
 * Makes the rows of one conversation again and again. At a new message only those around it are made:
 * the member may have scrolled past thousands.
 */
export function criarItens() {
  let feitas: readonly Mensagem[] = [];
  let itens: readonly ItemDaConversa[] = [];
  let feitasEm = '';

  return (mensagens: readonly Mensagem[], hoje: string): readonly ItemDaConversa[] => {
    let iguais = 0;
    const mesmoDia = feitasEm === hoje;
    while (mesmoDia && feitas[iguais] && feitas[iguais] === mensagens[iguais]) iguais++;
    if (mesmoDia && iguais === mensagens.length && iguais === feitas.length) return itens;

    // The last one that is the same may end its block no more.
    const de = Math.max(0, iguais - 1);
    const anterior = mensagens[de - 1];
    const ficam = anterior
      ? itens.slice(itens.findIndex((i) => i.tipo === 'mensagem' && i.mensagem === anterior))
      : [];
    const separador = ficam.find(({ tipo }) => tipo === 'dia');
    itens = [...itensDesde(mensagens, de, separador?.chave ?? '', hoje), ...ficam];
    feitas = mensagens;
    feitasEm = hoje;
    return itens;
  };
}

function itensDesde(
  mensagens: readonly Mensagem[],
  de: number,
  ultimoSeparador: string,
  hoje: string,
): ItemDaConversa[] {
  const itens: ItemDaConversa[] = [];
  let separador = ultimoSeparador;
  for (let lugar = de; lugar < mensagens.length; lugar++) {
    const mensagem = mensagens[lugar];
    if (!mensagem) continue;
    const dia = diaDaMensagem(mensagem);
    const chave = `dia:${dia}`;
    // What wasn't sent stands last, of whatever day it is.
    if (dia && chave > separador) {
      itens.push({ tipo: 'dia', chave, rotulo: nomeDoDia(dia, hoje) });
      separador = chave;
    }
    itens.push({
      tipo: 'mensagem',
      chave: chaveDaMensagem(mensagem),
      mensagem,
      mostrarNome: !mesmoBloco(mensagens[lugar - 1], mensagem),
      fimDoBloco: !mesmoBloco(mensagem, mensagens[lugar + 1]),
    });
  }
  return itens.reverse();
}
