import type { EscalaDoInicio, HomeData } from '@/core/data/home-data';
import { checkinDeHojeFromDto } from '@/core/data/kids-checkin';
import type { PresencaDoMembro } from '@/core/data/presence';
import { meDtoToUser } from '@/core/domain/user';
import { bannerDestination, scaleRoute } from '@/features/home/inicio/destinos';
import { checkedInGroups, selectHome } from '@/features/home/inicio/selecao';
import { type SessionState, sessionFromProfile } from '@/session/session-kinds';

const permissao = (ministerio_id: string, mais: object) => ({
  ministerio_id,
  area_do_membro: true,
  recursos: true,
  ...mais,
});

const sessao = (role: string, mais: object = {}): SessionState =>
  sessionFromProfile(
    meDtoToUser({
      id: 'ana',
      ativo: true,
      status_aprovacao: 'aprovado',
      roles: [role],
      permissoes_ministerios: {
        louvor: permissao('louvor', mais),
        m7: permissao('m7', { recursos: false }),
      },
    }),
  );

const escala = (funcao: string, ministerioId?: string): EscalaDoInicio => ({
  escalaId: 'domingo',
  titulo: 'Culto',
  funcao,
  data: '2027-03-07',
  horaInicio: '19:00',
  ministerioId,
});

const home: HomeData = {
  escalas: [
    escala('Vocal', 'louvor'),
    escala('Violão', 'louvor'),
    escala('Som', 'm7'),
    escala('?'),
  ],
  filhos: [],
  aniversariantes: [],
  banners: [],
  avisos: [],
};

const selecionar = (session: SessionState, mais: Partial<Parameters<typeof selectHome>[0]> = {}) =>
  selectHome({
    now: new Date('2027-03-07T18:00:00-03:00'),
    home,
    events: [],
    agendaReady: true,
    presence: undefined,
    session,
    ...mais,
  });

test('only schedules of open ministries; a second role at the same service comes next', () => {
  const { moment, scales, nextScale } = selecionar(sessao('membro'));
  expect(scales.map(({ funcao }) => funcao)).toEqual(['Vocal', 'Violão']);
  expect(moment).toMatchObject({ tipo: 'serve-hoje', escala: { funcao: 'Vocal' } });
  expect(nextScale?.funcao).toBe('Violão');
  expect(selecionar(sessao('admin')).scales).toHaveLength(4);
  expect(selecionar(sessao('visitante')).scales).toEqual([]);
});

test('no moment until all that it depends on is known', () => {
  const serve = sessao('membro', { checkin_servico: true });
  const fechada: PresencaDoMembro = { aberta: false, registrada: false, ministerios: [] };
  expect(selecionar(serve).moment).toBeUndefined();
  expect(selecionar(serve, { presence: fechada }).moment).toBeDefined();
  expect(selecionar(serve, { presence: fechada, agendaReady: false }).moment).toBeUndefined();
  expect(selecionar(sessao('visitante'), { home: undefined })).toMatchObject({ moment: undefined });
});

test('a schedule leads to its own ministry, whatever others are called', () => {
  const session = sessao('membro');
  const dois = { ...escala('Som', 'm7'), ministerioNome: 'Louvor infantil' };
  expect(scaleRoute(dois, session)?.params).toEqual({
    slug: 'm7',
    aba: 'escala',
    escala: 'domingo',
  });
  expect(scaleRoute(escala('Som', 'outro'), session)).toBeNull();
  expect(scaleRoute(dois, sessao('visitante'))).toBeNull();
});

const NADA = { kids: false, presence: false, ministries: false, availability: false };

test.each<[string | undefined, Partial<typeof NADA>, string | null]>([
  ['/app/agenda', {}, '/(member)/(tabs)/agenda'],
  ['/app/agenda?dia=1', {}, null],
  ['/app/checkin', {}, null],
  ['/app/checkin', { kids: true }, '/(member)/(tabs)/check-in'],
  ['/app/presenca', { kids: true }, null],
  ['/app/ministerios', { ministries: true }, '/(member)/(tabs)/ministries'],
  ['https://igreja.example/a', {}, 'https://igreja.example/a'],
  ['javascript:alert(1)', {}, null],
  [undefined, {}, null],
])('a banner with %s and the rights %j', (link, direitos, esperado) => {
  const destino = bannerDestination(link, { ...NADA, ...direitos });
  expect(destino && ('url' in destino ? destino.url : destino.route)).toBe(esperado);
});

test('each code with the children whom it gives back', () => {
  const crianca = (crianca_id: string) => ({ crianca_id, nome: crianca_id });
  const grupo = (codigo_grupo: string, ...ids: string[]) => ({
    grupo_id: codigo_grupo,
    codigo_grupo,
    criancas: ids.map(crianca),
  });
  const hoje = checkinDeHojeFromDto({
    criancas: ['clara', 'theo', 'nina', 'saiu'].map(crianca),
    grupos: [grupo('AB-12', 'clara', 'theo'), grupo('CD-34', 'nina'), grupo('EF-56', 'saiu')],
  });
  const filhos = ['clara', 'theo', 'nina'].map((criancaId) => ({
    criancaId,
    nome: criancaId,
    jaFezCheckin: true,
    motivo: 'ja_fez_checkin' as const,
  }));
  expect(
    checkedInGroups(hoje, filhos).map(({ codigoGrupo, criancas }) => [
      codigoGrupo,
      criancas.length,
    ]),
  ).toEqual([
    ['AB-12', 2],
    ['CD-34', 1],
  ]);
});
