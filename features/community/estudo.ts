import { type Dto, textoCru } from '@/core/api/dto';
import { cru, type Lido, quanto, registro, sim } from '@/core/api/registro';
import { ehRegistro } from '@/core/domain/registro';

const licao = registro({ id: cru, ordem: quanto, titulo: cru });
export type LicaoDoEstudo = Lido<typeof licao>;

const material = registro({
  id: cru,
  /** "pdf", or else something to listen to. */
  tipo: cru,
  nome: cru,
  /** As people read it, such as "2 MB". */
  tamanho: textoCru,
  url: cru,
});
export type MaterialDoEstudo = Lido<typeof material>;

const devocional = registro({ titulo: cru, texto: cru, versiculo: cru });

/** Written outside the app: what isn't there as expected is left out, and the study still shows. */
const osQueHouver =
  <T>(item: (dto: Dto) => T) =>
  (valor: unknown): T[] =>
    Array.isArray(valor) ? valor.filter(ehRegistro).map((dto) => item(dto)) : [];

export const estudoDaLinha = registro({
  id: cru,
  ministerioId: cru,
  titulo: cru,
  /** A gradient, a colour, or where a picture is. */
  capa: cru,
  ano: quanto,
  /** The ministry's current one. */
  atual: sim,
  devocional: (valor) => (ehRegistro(valor) ? devocional(valor) : undefined),
  licoes: osQueHouver(licao),
  materiais: osQueHouver(material),
});
export type Estudo = Lido<typeof estudoDaLinha>;
