import { canaisDe, corCanonica, limitar, misturar } from '@/design/color-math';
import { type CoresBase, coresClaras, cores as coresDeBase, coresEscuras } from '@/design/theme';

/** A colour as it arrives from the server: perhaps absent, perhaps no colour at all. */
export type CorRecebida = string | null | undefined;

const PRETO = '#000000';
const BRANCO = '#ffffff';
const COR_DA_SOMBRA = '#141e32';
const ULTIMA_RESERVA = '#b0579c';

const ehEscura = (paleta: Pick<CoresBase, 'fundo'>) => paleta.fundo === coresEscuras.fundo;

/** The colour as "#rrggbb"; the first of `cor`, `reserva` and the brand's own that is one. */
export function corSegura(cor: CorRecebida, reserva: CorRecebida = coresDeBase.primaria): string {
  return corCanonica(cor) ?? corCanonica(reserva) ?? coresDeBase.primaria;
}

export function corComOpacidade(
  cor: CorRecebida,
  opacidade: number,
  reserva: CorRecebida = coresDeBase.primaria,
): string {
  const canais = canaisDe(corCanonica(cor) ?? corCanonica(reserva) ?? ULTIMA_RESERVA);
  const alfa = Math.round(limitar(opacidade, 1) * 1000) / 1000;
  return `rgba(${canais.join(', ')}, ${alfa})`;
}

/** `peso` parts of `a` over the rest of `b`. */
export function misturarCores(
  a: CorRecebida,
  peso: number,
  b: CorRecebida = coresDeBase.texto,
): string {
  return misturar(corSegura(a), peso, corSegura(b, coresDeBase.texto));
}

/** Relative luminance as the web's contrast rules define it: 0 black, 1 white. */
export function luminanciaRelativa(cor: CorRecebida): number {
  const canonica = corCanonica(cor);
  if (!canonica) return 0;
  const linear = (canal: number) => {
    const c = canal / 255;
    return c <= 0.03928 ? c / 12.92 : ((c + 0.055) / 1.055) ** 2.4;
  };
  const [r, g, b] = canaisDe(canonica);
  return 0.2126 * linear(r) + 0.7152 * linear(g) + 0.0722 * linear(b);
}

function contraste(a: string, b: string): number {
  const la = luminanciaRelativa(a);
  const lb = luminanciaRelativa(b);
  return (Math.max(la, lb) + 0.05) / (Math.min(la, lb) + 0.05);
}

/** White or near-black, whichever reads better on `fundo`. */
export function textoSobreCor(fundo: CorRecebida): string {
  const cor = corSegura(fundo, PRETO);
  return contraste(cor, coresDeBase.texto) <= contraste(cor, BRANCO) ? BRANCO : coresDeBase.texto;
}

/** Text on an area that is tinted with the same hue. */
export function textoSobreMatiz(
  matiz: CorRecebida,
  peso = 0.8,
  cores: Pick<CoresBase, 'primaria' | 'texto'> = coresClaras,
): string {
  return misturarCores(corSegura(matiz, cores.primaria), peso, cores.texto);
}

export function fundoDeMatiz(matiz: CorRecebida, opacidade = 0.16): string {
  return corComOpacidade(corSegura(matiz), opacidade);
}

/** Background and text of a status chip; a state it does not know gets the neutral pair. */
export function superficieDeChip(
  estado: string,
  cores: CoresBase = coresClaras,
): { fundo: string; texto: string } {
  const escura = ehEscura(cores);
  const chip = (cor: string, opacidade: number, peso: number) => ({
    fundo: corComOpacidade(cor, escura ? 0.2 : opacidade),
    texto: misturarCores(cor, peso, cores.texto),
  });
  switch (estado) {
    case 'aguardando':
      return chip(cores.compromisso, 0.15, 0.78);
    case 'confirmada':
      return chip(cores.ok, 0.14, 0.8);
    case 'substituto':
      return chip(cores.alerta, 0.13, 0.8);
    case 'agora':
      return chip(cores.agora, 0.14, escura ? 0.8 : 0.74);
    default:
      return { fundo: cores.superficie2, texto: cores.textoSecundario };
  }
}

/** A segmented control: its track, the selected segment and that segment's shadow. */
export function coresDoSegmento(cores: CoresBase = coresClaras) {
  if (ehEscura(cores)) {
    return {
      trilho: cores.superficie2,
      ativo: misturarCores(cores.texto, 0.12, cores.superficie2),
      sombra: { shadowColor: COR_DA_SOMBRA, shadowOpacity: 0.3 },
    };
  }
  return {
    trilho: misturarCores(cores.linha, 0.6, cores.fundo),
    ativo: BRANCO,
    sombra: { shadowColor: COR_DA_SOMBRA, shadowOpacity: 0.16 },
  };
}

/** The shadow under a card; dark cards have none. */
export function sombraDeCartao(cores: Pick<CoresBase, 'fundo'> = coresClaras) {
  if (ehEscura(cores)) return null;
  return {
    shadowColor: COR_DA_SOMBRA,
    shadowOpacity: 0.07,
    shadowRadius: 12,
    shadowOffset: { width: 0, height: 4 },
    elevation: 1,
  };
}

/** The gradient that lies over a cover picture, top to bottom. */
export function degradeDaCapa(cor: CorRecebida = coresDeBase.agora) {
  const base = misturarCores(cor, 0.26, PRETO);
  const colors: [string, string, string, string] = [
    base,
    corComOpacidade(base, 0.86),
    corComOpacidade(base, 0.25),
    corComOpacidade(base, 0),
  ];
  const locations: [number, number, number, number] = [0, 0.4, 0.75, 1];
  return { colors, locations };
}
