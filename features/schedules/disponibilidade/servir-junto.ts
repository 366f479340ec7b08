import { textoCru } from '@/core/api/dto';
import { type Lido, registro, verdadeiro } from '@/core/api/registro';
import { primeiroNome } from '@/design/kit/nomes';

/** Whether a married member serves only together with his or her spouse. */
export const mapServirJuntoDto = registro({
  ativo: verdadeiro,
  conjugePediu: verdadeiro,
  /** Missing: no spouse on record, and nothing of this is shown. */
  conjugeId: textoCru,
  conjugeNome: textoCru,
});
export type ServirJunto = Lido<typeof mapServirJuntoDto>;

export function servirJuntoTextos(preferencia: ServirJunto | null | undefined) {
  if (!preferencia?.conjugeId) return null;
  const conjuge = primeiroNome(preferencia.conjugeNome);
  let apoio = 'Vocês podem servir em cultos diferentes.';
  if (preferencia.ativo) apoio = 'Vocês dois entram no mesmo culto, ou nenhum dos dois.';
  else if (preferencia.conjugePediu) {
    apoio = `${conjuge} pediu para servirem juntos, então a escala continua colocando vocês no mesmo culto.`;
  }
  return { titulo: `Escala com ${conjuge}`, rotulo: `Quero servir só junto com ${conjuge}`, apoio };
}

/** What the member hears after turning the switch. */
export function mensagemDeServirJunto(preferencia: ServirJunto, meuNome?: string): string {
  const eu = primeiroNome(meuNome) || 'Você';
  const conjuge = primeiroNome(preferencia.conjugeNome);
  if (preferencia.ativo) return `${eu} vai servir só junto com ${conjuge}`;
  return preferencia.conjugePediu
    ? `Preferência salva. ${conjuge} ainda pediu para servirem juntos`
    : `${eu} pode servir sem o cônjuge`;
}
