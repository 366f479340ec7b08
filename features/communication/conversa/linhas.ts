import type { Canal, Mensagem } from '@/core/data/conversa/conversations';
import { instanteDe } from '@/core/data/conversa/mensagens';
import { comparar } from '@/core/domain/comparar';
import { juntarNomes } from '@/core/domain/juntar-nomes';
import { CANAL_GERAL } from '@/core/rotas';
import { primeiroNome } from '@/design/kit/nomes';

/** Of a service that several ministries serve: what all of them read, or what this ministry does. */
export type VistaDaConversa = 'conjunta' | 'ministerio';

export const canalDaVista = ({ canal, conjunta }: Canal, vista: VistaDaConversa): string =>
  vista === 'conjunta' && conjunta ? conjunta.canal : canal;

/** The general channel first, then those of the schedules by their days. */
export function emOrdem(canais: readonly Canal[]): Canal[] {
  const geral = ({ canal }: Canal) => canal === CANAL_GERAL;
  const outros = canais.filter((linha) => !geral(linha));
  return [...canais.filter(geral), ...outros.sort((a, b) => comparar(a.data ?? '', b.data ?? ''))];
}

/** What both sides of a row have together. */
export const naoLidasDaLinha = ({ naoLidas, conjunta }: Canal): number =>
  naoLidas + (conjunta?.naoLidas ?? 0);

export function ultimaDaLinha({ ultima, conjunta }: Canal): Mensagem | undefined {
  const outra = conjunta?.ultima;
  if (!ultima || !outra) return ultima ?? outra;
  return instanteDe(outra) > instanteDe(ultima) ? outra : ultima;
}

/** The last message in one line: "Ana (Mídia): As letras estão prontas." */
export function resumoDaUltima(ultima: Mensagem | undefined): string {
  if (!ultima) return 'Nenhuma mensagem ainda';
  if (ultima.apagada) return 'Mensagem apagada';
  if (ultima.sistema) return ultima.texto;
  const texto = ultima.texto.replace(/\s+/g, ' ').trim();
  if (ultima.minha) return `Você: ${texto}`;
  const ministerio = ultima.ministerioNome ? ` (${ultima.ministerioNome})` : '';
  return `${primeiroNome(ultima.autorNome)}${ministerio}: ${texto}`;
}

/** What the two sides of a joint conversation are called. */
export const rotulosDaVista = (
  ministerio: string,
  outros: readonly string[],
): Readonly<Record<VistaDaConversa, string>> => ({
  conjunta: outros.length > 1 ? 'Todos' : [ministerio, ...outros].join(' + '),
  ministerio: `Só ${ministerio}`,
});

/** Stands in the empty field, so that nobody writes to more people than meant. */
export const destinoDaMensagem = (
  vista: VistaDaConversa,
  ministerio: string,
  outros: readonly string[],
): string =>
  vista === 'ministerio'
    ? `Mensagem só para o ${ministerio}`
    : `Mensagem para ${juntarNomes([ministerio, ...outros])}`;
