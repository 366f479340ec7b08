/*
 * Derives what a person may do from the profile, the link to a ministry and the ministry's own
 * policy. Nothing is stored: permissoesNo works the answer out anew on each call, and permissoesDe
 * repeats it for each ministry and keeps those that are open. Approval comes first, since without
 * it neither the admin role nor a link counts and every right comes out false. The children's
 * module is judged apart, from roles and access lists alone.
 */
import type { Church } from '@/local-church/church';
import type { Ministerio, Vinculo } from '@/local-church/registros/ministerios';
import type { Perfil } from '@/local-church/registros/pessoas';

/** What a person may do in one ministry. */
export type Permissoes = {
  ministerio_id: string;
  vinculado: boolean;
  tipo_vinculo: Vinculo['tipo_vinculo'] | null;
  area_do_membro: boolean;
  recursos: boolean;
  area_administrativa: boolean;
  /**
   * Tells only what the link says: an administrator who doesn't lead here has false, but may still
   * write.
   */
  lidera: boolean;
  pode_escrever: boolean;
  indisponibilidade: boolean;
  checkin_servico: boolean;
  gerenciar_reuniao_celula: boolean;
  lista_participantes: boolean;
  tesoureiro: boolean;
  financeiro: boolean;
};

export const aprovado = (perfil: Perfil) => perfil.ativo && perfil.status_aprovacao === 'aprovado';

export const eAdmin = (perfil: Perfil) => aprovado(perfil) && perfil.roles.includes('admin');

/** Who keeps the children's records and rooms, for the whole church. */
export function gerenciarKids(perfil: Perfil): boolean {
  // Must come before the access lists, so that a block cannot shut out an administrator.
  if (eAdmin(perfil)) return true;
  // For everybody else the block wins over both the role and the grant.
  const { liberados, bloqueados } = perfil.acessos_de_modulo;
  return (
    aprovado(perfil) &&
    !bloqueados.includes('kids') &&
    (perfil.roles.includes('professor_kids') || liberados.includes('kids'))
  );
}

export function permissoesNo(church: Church, ministerio: Ministerio, perfil: Perfil): Permissoes {
  const admin = eAdmin(perfil);
  // An unapproved person is treated as having no link, which turns off every right derived from
  // it.
  const vinculo = aprovado(perfil)
    ? church.vinculos
        .rows()
        .find((v) => v.ministerio_id === ministerio.id && v.pessoa_id === perfil.pessoa_id)
    : undefined;
  const vinculado = vinculo !== undefined;
  const lidera = vinculo?.lidera ?? false;
  const tesoureiro = vinculo?.tesoureiro ?? false;
  // Serving takes a ministry with service and a volunteer's link; being an administrator isn't
  // enough.
  const serve = ministerio.servico && vinculo?.tipo_vinculo === 'voluntario';
  const recursos = admin || abreRecursos(church, ministerio, perfil, vinculado);
  return {
    ministerio_id: ministerio.id,
    vinculado,
    tipo_vinculo: vinculo?.tipo_vinculo ?? null,
    area_do_membro: vinculado || recursos,
    recursos,
    area_administrativa: admin || lidera,
    lidera,
    pode_escrever: admin || lidera,
    indisponibilidade: serve,
    checkin_servico: serve,
    gerenciar_reuniao_celula: admin || lidera,
    lista_participantes: admin || lidera || serve,
    tesoureiro,
    financeiro: admin || lidera || tesoureiro,
  };
}

function abreRecursos(
  church: Church,
  ministerio: Ministerio,
  perfil: Perfil,
  vinculado: boolean,
): boolean {
  switch (ministerio.politica_recursos) {
    case 'zarovav_aprovados':
      // The one policy that needs no link: any approved member of the church gets in.
      return aprovado(perfil) && perfil.roles.includes('membro');
    case 'vinculados':
      return vinculado;
    case 'padrao': {
      // Here a link alone isn't enough: somebody linked at level 'membro' gets the member's area
      // but not the resources.
      const nivel = church.pessoas.get(perfil.pessoa_id)?.nivel;
      return vinculado && nivel !== null && nivel !== 'membro';
    }
  }
}

/** One entry for each ministry that is open to the person. */
export const permissoesDe = (church: Church, perfil: Perfil): Permissoes[] =>
  church.ministerios
    .rows()
    .map((ministerio) => permissoesNo(church, ministerio, perfil))
    .filter((permissoes) => permissoes.area_do_membro);
