/*
 * Checks the wording and the answer rules that the availability screens show. Requests and
 * preferences are built from snake_case replies by the real mappers, so each expectation covers
 * the mapping as well as the rule behind it.
 */
import { formatScheduleTime } from '@/core/domain/datas';
import {
  chaveDaEscolha,
  escolhasIniciais,
  eventosEmQuePode,
  mapPedidoDeDisponibilidadeDto,
  prontoParaEnviar,
  rotuloDoCultoParaResponder,
  textosDaDisponibilidade,
} from '@/features/schedules/disponibilidade/pedido-de-disponibilidade';
import {
  mapServirJuntoDto,
  mensagemDeServirJunto,
  servirJuntoTextos,
} from '@/features/schedules/disponibilidade/servir-junto';

/**
 * Services get the ids e0, e1 and so on by position. They carry no date or hour, so only the id
 * tells their choice keys apart.
 */
const pedido = (aberto: boolean, ...cultos: object[]) =>
  mapPedidoDeDisponibilidadeDto({
    ministerio_nome: 'Louvor',
    mes: '2025-03',
    respostas_ate: '2025-02-20T00:00:00Z',
    aberto,
    cultos: cultos.map((culto, i) => ({ evento_id: `e${i}`, ...culto })),
  });

test('a request before and after its answers', () => {
  // The unavailability fills in 'nao' as the first choice, which is enough to send. It isn't a
  // reply, though, so `respondeu` stays false and there is no summary.
  const impedido = pedido(true, { indisponivel: 'viagem' });
  expect(textosDaDisponibilidade(impedido)).toEqual({
    pergunta: 'Em quais cultos de março você pode servir?',
    apoio: 'Louvor · responda até 20/02',
    resumo: null,
    respondeu: false,
  });
  expect(prontoParaEnviar(impedido, escolhasIniciais(impedido))).toBe(true);

  // The third service has no reply: it counts in the total of 3, but its missing choice keeps the
  // request from being ready.
  const respondido = pedido(false, { resposta: 'pode' }, { resposta: 'nao' }, {});
  expect(textosDaDisponibilidade(respondido)).toMatchObject({
    apoio: 'Louvor · respostas encerradas em 20/02',
    resumo: 'Você pode em 1 de 3 cultos',
  });
  expect(prontoParaEnviar(respondido, escolhasIniciais(respondido))).toBe(false);
  // `every` holds for an empty list, so a request without services needs the check of its length
  // to be refused.
  expect(prontoParaEnviar(pedido(true), {})).toBe(false);
  expect(textosDaDisponibilidade(pedido(true, { resposta: 'nao' })).resumo).toBe(
    'Você disse que não pode em nenhum culto',
  );
});

test('an unavailability told later counts more than an answer given before', () => {
  const antes = pedido(true, {}, { resposta: 'pode' });
  const [e0, e1] = antes.cultos.map(chaveDaEscolha) as [string, string];
  const escolhas = { ...escolhasIniciais(antes), [e0]: 'pode' as const };
  expect(eventosEmQuePode(antes, escolhas)).toEqual(['e0', 'e1']);
  // The same ids give the same keys, so the old choices still say 'pode' for e0. The
  // unavailability overrules both that choice and the reply stored with it, which leaves e1 alone.
  const agora = pedido(true, { indisponivel: 'viagem', resposta: 'pode' }, { resposta: 'pode' });
  expect(eventosEmQuePode(agora, escolhas)).toEqual(['e1']);
  expect(textosDaDisponibilidade(agora).resumo).toBe('Você pode em 1 de 2 cultos');
  // It needs no choice either.
  expect(prontoParaEnviar(agora, { [e1]: 'nao' })).toBe(true);
});

// A full hour drops its minutes and a half hour follows the "h"; a quarter past keeps the colon.
test.each([
  ['2025-01-05', '19:00', 'Dom 05/01 · 19h'],
  ['2025-01-08', '19:30', 'Qua 08/01 · 19h30'],
  ['2025-01-08', '19:15', 'Qua 08/01 · 19:15'],
])('the row of a service on %s at %s', (data, hora, rotulo) => {
  expect(rotuloDoCultoParaResponder(data, hora)).toBe(rotulo);
});

test.each([
  [{ ativo: true }, /^Vocês dois entram/, 'Ana vai servir só junto com Davi'],
  [
    { conjuge_pediu: true },
    /^Davi pediu para servirem juntos/,
    'Preferência salva. Davi ainda pediu para servirem juntos',
  ],
  [{}, /^Vocês podem servir em cultos diferentes/, 'Ana pode servir sem o cônjuge'],
])('serving together: %j', (dto, apoio, mensagem) => {
  // The spaces around the name and the surname must both be gone from the texts.
  const preferencia = mapServirJuntoDto({ conjuge_id: 'd', conjuge_nome: ' Davi Reis ', ...dto });
  expect(servirJuntoTextos(preferencia)?.apoio).toMatch(apoio);
  expect(mensagemDeServirJunto(preferencia, 'Ana Reis')).toBe(mensagem);
  // The id decides whether there is a spouse to show, even where a name is still there.
  expect(servirJuntoTextos({ ...preferencia, conjugeId: undefined })).toBeNull();
});

test('an hour never breaks apart from its zone', () => {
  expect(formatScheduleTime('9:30:00')).toEqual({
    text: '9h30\u00a0·\u00a0Brasília',
    accessibilityLabel: '9h30 · horário de Brasília',
  });
  // Hour 24 is refused, not read as midnight.
  expect(formatScheduleTime('24:00')).toBeNull();
});
