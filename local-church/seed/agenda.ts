/*
 * Builds the church's agenda around a given day: services and events, ministry meetings, check-ins
 * and a leader's corrections. Days are reckoned from hoje, so there is always something past and
 * something ahead. semanas supplies the weekly days, oldest first, and the position in that list
 * picks the exceptions, such as a cancelled week. The ids of services are made from the day, which
 * lets check-ins and corrections point to a service without looking it up.
 */
import {
  type CorrecaoDaPresenca,
  type Encontro,
  type Evento,
  type Presenca,
  presencaId,
} from '@/local-church/registros/agenda';
import { caminhoDaImagem } from '@/local-church/seed/imagens';
import { pessoaId } from '@/local-church/seed/pessoas';
import { diaDaSemana, instanteDe, somarDias } from '@/local-church/tempo';

const DOMINGO = 0;
const QUARTA = 3;
const SABADO = 6;

/** The last and next days with that weekday, today itself left out. */
function semanas(hoje: string, diaPedido: number, antes: number, depois: number): string[] {
  // Goes back one to seven days, never zero. Asked for Sundays (0) on a Wednesday (3), (3 - 0 + 6)
  // % 7 is 2, so three days back; on a Sunday it is 6, so a full week. The + 6 also keeps the
  // remainder from going below zero.
  const ultimo = somarDias(hoje, -((diaDaSemana(hoje) - diaPedido + 6) % 7) - 1);
  // Makes one day too many, since today may be among them. With antes 2 and depois 1 on a Sunday,
  // the offsets are -14, -7, 0 and 7, and today drops out; on a Monday they are -8, -1, 6 and 13,
  // and the slice cuts the 13.
  return Array.from({ length: antes + depois + 1 }, (_, n) =>
    somarDias(ultimo, 7 * (n + 1 - antes)),
  )
    .filter((dia) => dia !== hoje)
    .slice(0, antes + depois);
}

export const domingos = (hoje: string, antes: number, depois: number) =>
  semanas(hoje, DOMINGO, antes, depois);

export const quartas = (hoje: string, antes: number, depois: number) =>
  semanas(hoje, QUARTA, antes, depois);

export const DOMINGOS_DO_ANO = 52;

/**
 * The weekly services skip today, so even on a Sunday or a Wednesday the vigil is the day's only
 * service here.
 */
export const cultoDeHojeId = (hoje: string) => `vigilia-${hoje}`;
export const cultoDeDomingoId = (dia: string) => `culto-${dia}`;
export const cultoDeQuartaId = (dia: string) => `oracao-${dia}`;

/**
 * These four fields have no default and must be given; seedEventos fills in the rest at its end.
 */
type Marcado = Pick<Evento, 'id' | 'nome' | 'data' | 'hora_inicio'> & Partial<Evento>;

export function seedEventos(hoje: string): Evento[] {
  // Four of the Wednesdays are past, so index 4 is the next one and the cancelled index 5 the one
  // after it.
  const marcados: Marcado[] = [
    // A night service whose doors open at midnight: its check-in is open at every hour of today,
    // and it never lies so far back that the app takes it for over.
    {
      id: cultoDeHojeId(hoje),
      nome: 'Vigília da família',
      descricao: 'A casa fica aberta o dia todo para oração; à noite, louvor e palavra.',
      data: hoje,
      hora_inicio: '22:30',
      hora_fim: '23:59',
      hora_checkin_inicio: '00:00',
      capa: caminhoDaImagem('vigilia'),
    },
    ...domingos(hoje, DOMINGOS_DO_ANO, 10).map((data) => ({
      id: cultoDeDomingoId(data),
      serie_id: 'serie-domingo',
      nome: 'Culto de celebração',
      data,
      hora_inicio: '10:00',
      hora_fim: '12:00',
      hora_checkin_inicio: '09:15',
      capa: caminhoDaImagem('domingo'),
    })),
    ...quartas(hoje, 4, 8).map((data, semana) => ({
      id: cultoDeQuartaId(data),
      serie_id: 'serie-oracao',
      nome: 'Quarta de oração',
      data,
      hora_inicio: '19:30',
      hora_fim: '20:45',
      hora_checkin_inicio: '18:45',
      cancelado: semana === 5,
    })),
    {
      id: 'evento-formacao',
      nome: 'Encontro de formação para novos voluntários de todos os ministérios de serviço',
      descricao: 'Como servimos, com quem falar e o que fazer quando algo dá errado.',
      tipo: 'curso',
      data: somarDias(hoje, 2),
      hora_inicio: '09:00',
      hora_fim: '16:30',
      local: 'Salão social, segundo andar, entrada pelo estacionamento',
    },
    {
      id: 'evento-cafe',
      nome: 'Café',
      tipo: 'cafe',
      data: somarDias(hoje, 2),
      hora_inicio: '08:00',
      local: 'Cantina',
    },
    {
      id: 'evento-mutirao',
      nome: 'Mutirão de limpeza',
      tipo: 'evento',
      data: somarDias(hoje, 5),
      hora_inicio: '08:00',
      hora_fim: '12:00',
      cancelado: true,
    },
    ...[16, 17, 18].map((dias) => ({
      id: `evento-retiro-${dias}`,
      serie_id: 'serie-retiro',
      nome: 'Retiro das famílias',
      descricao: 'Três dias na serra. Leve roupa de cama e disposição.',
      tipo: 'retiro',
      data: somarDias(hoje, dias),
      hora_inicio: '08:00',
      hora_fim: '22:00',
      local: 'Sítio Boa Esperança',
      capa: caminhoDaImagem('retiro'),
      link: 'https://retiro.orvu.example/inscricao',
    })),
  ];
  // The defaults come first so that the spread can override them. An entry that names no tipo
  // becomes a "culto", which is how the vigil, the Sundays and the Wednesdays get theirs.
  return marcados.map((marcado) => ({
    serie_id: null,
    descricao: null,
    tipo: 'culto',
    hora_fim: null,
    hora_checkin_inicio: null,
    local: 'Templo',
    capa: null,
    link: null,
    cancelado: false,
    ...marcado,
  }));
}

type Combinado = Pick<Encontro, 'id' | 'ministerio_id' | 'titulo' | 'data'> & Partial<Encontro>;

export function seedEncontros(hoje: string): Encontro[] {
  // Two of the Saturdays are past, so the cancelled index 3 is the second one to come. The camp
  // has 4 places and four people confirmed, so it is full; the Louvor meeting has neither hour nor
  // place.
  const combinados: Combinado[] = [
    ...semanas(hoje, SABADO, 2, 6).map((data, semana) => ({
      id: `jovens-${data}`,
      ministerio_id: 'min-jovens',
      serie_id: 'serie-jovens',
      titulo: 'Encontro dos Jovens',
      data,
      hora: '19:00',
      local: 'Salão social',
      cancelado: semana === 3,
      confirmadas_pessoa_ids: ['ana', 'larissa', 'felipe'].map(pessoaId),
    })),
    {
      id: 'jovens-acampamento',
      ministerio_id: 'min-jovens',
      titulo: 'Acampamento dos Jovens',
      descricao: 'Dois dias de trilha, fogueira e palavra.',
      data: somarDias(hoje, 25),
      hora: '07:30',
      local: 'Parque da Serra',
      maps_url: 'https://mapas.orvu.example/parque-da-serra',
      categoria: 'retiro',
      vagas: 4,
      confirmadas_pessoa_ids: ['larissa', 'vinicius', 'isabela', 'beatriz'].map(pessoaId),
    },
    {
      id: 'homens-cafe',
      ministerio_id: 'min-homens',
      titulo: 'Café dos Homens',
      data: somarDias(hoje, 4),
      hora: '07:00',
      local: 'Cantina',
      categoria: 'cafe',
      visibilidade: 'igreja',
      mostrar_no_site: true,
    },
    {
      id: 'mulheres-cha',
      ministerio_id: 'min-mulheres',
      titulo: 'Chá da tarde com as Mulheres',
      descricao: 'Traga uma amiga e uma xícara.',
      data: somarDias(hoje, 9),
      hora: '15:30',
      local: 'Salão social',
      categoria: 'cafe',
      visibilidade: 'igreja',
    },
    {
      id: 'louvor-reuniao',
      ministerio_id: 'min-louvor',
      titulo: 'Conversa da equipe de Louvor',
      data: somarDias(hoje, 1),
      hora: '',
      local: null,
    },
  ];
  // Unless an entry says otherwise, a meeting is marked for its ministry alone and kept off the
  // site.
  return combinados.map((combinado) => ({
    serie_id: null,
    descricao: null,
    hora: '',
    local: null,
    maps_url: null,
    categoria: 'culto',
    cancelado: false,
    vagas: null,
    visibilidade: 'ministerio',
    mostrar_no_site: false,
    confirmadas_pessoa_ids: [],
    ...combinado,
  }));
}

/** Who recorded his or her presence on the last Sundays. */
export const seedPresencas = (hoje: string): Presenca[] =>
  domingos(hoje, 4, 0).flatMap((dia, semana) =>
    ['davi', 'caio', 'rebeca', 'joana']
      .filter((_, ordem) => (ordem + semana) % 4 !== 0)
      .map((quem) => ({
        id: presencaId('min-louvor', cultoDeDomingoId(dia), pessoaId(quem)),
        evento_id: cultoDeDomingoId(dia),
        ministerio_id: 'min-louvor',
        pessoa_id: pessoaId(quem),
        registrada_em: instanteDe(dia, '09:20'),
      })),
  );

/** What the leader knew better: one had come without a phone, another had gone home at once. */
export const seedCorrecoesDaPresenca = (hoje: string): CorrecaoDaPresenca[] => {
  // One mark for each of the last Sundays, the oldest first. They meet the check-ins above in
  // different ways: caio, absent by the leader's word on the second Sunday, did check in then, and
  // both records have the same id; lucas, present on the fourth, has no check-in.
  const marcas = [
    ['tiago', 'justificada'],
    ['caio', 'falta'],
    ['bruna', 'justificada'],
    ['lucas', 'presente'],
  ] as const;
  // The number of marks sets how many Sundays are taken, so one added at the end moves the others
  // a week back.
  return domingos(hoje, marcas.length, 0).flatMap((dia, semana) =>
    marcas.slice(semana, semana + 1).map(([quem, status]) => ({
      id: presencaId('min-louvor', cultoDeDomingoId(dia), pessoaId(quem)),
      evento_id: cultoDeDomingoId(dia),
      ministerio_id: 'min-louvor',
      pessoa_id: pessoaId(quem),
      status,
    })),
  );
};
