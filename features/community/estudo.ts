import { type Dto, numero, textoCru } from '@/core/api/dto';
import { ehRegistro } from '@/core/domain/registro';

export type LicaoDoEstudo = { id: string; ordem: number; titulo: string };

export type MaterialDoEstudo = {
  id: string;
  /** "pdf", or else something to listen to. */
  tipo: string;
  nome: string;
  /** As people read it, such as "2 MB". */
  tamanho?: string;
  url: string;
};

export type Estudo = {
  id: string;
  ministerioId: string;
  titulo: string;
  /** A gradient, a colour, or where a picture is. */
  capa: string;
  ano: number;
  /** The ministry's current one. */
  atual: boolean;
  devocional?: { titulo: string; texto: string; versiculo: string };
  licoes: LicaoDoEstudo[];
  materiais: MaterialDoEstudo[];
};

const cru = (valor: unknown) => textoCru(valor) ?? '';
const registros = (valor: unknown): Dto[] => (Array.isArray(valor) ? valor.filter(ehRegistro) : []);

export const estudoDaLinha = (dto: Dto): Estudo => ({
  id: cru(dto.id),
  ministerioId: cru(dto.ministerio_id),
  titulo: cru(dto.titulo),
  capa: cru(dto.capa),
  ano: numero(dto.ano) ?? 0,
  atual: dto.atual === true,
  devocional: ehRegistro(dto.devocional)
    ? {
        titulo: cru(dto.devocional.titulo),
        texto: cru(dto.devocional.texto),
        versiculo: cru(dto.devocional.versiculo),
      }
    : undefined,
  licoes: registros(dto.licoes).map((licao) => ({
    id: cru(licao.id),
    ordem: numero(licao.ordem) ?? 0,
    titulo: cru(licao.titulo),
  })),
  materiais: registros(dto.materiais).map((material) => ({
    id: cru(material.id),
    tipo: cru(material.tipo),
    nome: cru(material.nome),
    tamanho: textoCru(material.tamanho),
    url: cru(material.url),
  })),
});
