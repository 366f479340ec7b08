/*
 * Checks which stored links an event may open for different people, from the profile's rights
 * through telasDoMembro to destinoDoEvento. Each case builds a real session out of a profile
 * reply, so the mapping of roles and permissions is tested along with the screens.
 */
import { meDtoToUser } from '@/core/domain/user';
import { destinoDoEvento } from '@/design/cards/evento';
import { telasDoMembro } from '@/features/home/telas-do-membro';
import { sessionFromProfile } from '@/session/session-kinds';

const LINKS = [
  '/app/perfil',
  '/app/checkin',
  '/app/ministerios',
  '/app/presenca',
  '/app/ministerios/disponibilidade',
];

/**
 * Without `direitos` the profile still lists ministry `l`, only with no rights in it; that must
 * not open the ministry screens.
 */
const sessao = (papel: string, direitos = {}) =>
  sessionFromProfile(
    meDtoToUser({
      id: 'u',
      ativo: true,
      status_aprovacao: 'aprovado',
      roles: [papel],
      permissoes_ministerios: { l: { ministerio_id: 'l', ...direitos } },
    }),
  );
const SERVE = { area_do_membro: true, recursos: true, indisponibilidade: true };

test.each([
  ['a visitor', sessao('visitante'), false, ['/app/perfil']],
  ['a visitor with children', sessao('visitante'), true, ['/app/perfil', '/app/checkin']],
  ['a member without a ministry', sessao('membro'), false, ['/app/perfil']],
  [
    'somebody who serves',
    sessao('membro', SERVE),
    false,
    ['/app/perfil', '/app/ministerios', '/app/ministerios/disponibilidade'],
  ],
  [
    'somebody who serves where presence is recorded',
    sessao('membro', { ...SERVE, checkin_servico: true }),
    true,
    LINKS,
  ],
])('to %s events offer only what opens', (_quem, session, temFilhos, abrem) => {
  const pode = telasDoMembro(session, temFilhos);
  // The filter keeps the order of LINKS, so `abrem` has to list its links in that order too.
  expect(LINKS.filter((link) => destinoDoEvento(link, pode))).toEqual(abrem);
});
