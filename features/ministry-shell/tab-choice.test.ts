/*
 * Pins down which tabs a ministry shows, in what order, how the schedule tab is named and which
 * tab opens. The permission sets build on one another, from a plain member to a leader, so each
 * row varies only what it is about.
 */
import type { MinistryPermissions, MinistryTabId } from '@/features/ministry-shell/context';
import {
  resolveActiveMinistryTab,
  rotuloDaAba,
  selectMinistryTabs,
} from '@/features/ministry-shell/tab-choice';

const nada: MinistryPermissions = {
  ministerioId: 'm1',
  areaDoMembro: true,
  recursos: false,
  listaParticipantes: false,
  indisponibilidade: false,
  podeEscrever: false,
  lidera: false,
  financeiro: false,
};
const doTime = { ...nada, recursos: true, listaParticipantes: true };
const lider = { ...doTime, podeEscrever: true };

// Tab lists are compared as one joined string, so order counts too. In the rows that don't serve,
// `conversa` is a module and leaves no sections, so `estudos` shows; `oracao` is a section, so
// `estudos` must then be named itself. Without `areaDoMembro` the list is empty, whatever else is
// allowed.
test.each([
  [
    true,
    ['repertorio', 'conversa'],
    lider,
    'inicio escala repertorio conversa ferramentas time avisos gestao',
  ],
  [true, ['conversa'], { ...doTime, listaParticipantes: false }, 'inicio escala conversa avisos'],
  [true, [], doTime, 'escala time avisos'],
  [true, ['repertorio'], nada, 'repertorio ferramentas avisos'],
  [false, ['conversa'], doTime, 'avisos encontros estudos conversa'],
  [false, ['oracao'], { ...nada, financeiro: true }, 'avisos encontros gestao'],
  [false, ['oracao', 'estudos'], nada, 'avisos encontros estudos'],
  [true, ['repertorio'], { ...lider, areaDoMembro: false }, ''],
])('the tabs of a ministry (serves: %s, has %j)', (servico, abas, permissions, tabs) => {
  const ministry = { servico, abas };
  expect(
    selectMinistryTabs({ ministry, permissions, temAlgo: false, gestaoKids: false }).join(' '),
  ).toBe(tabs);
});

test("dues, and the kids' ministry, bring a tab each", () => {
  const ministry = { servico: true, abas: [] };
  // `nada` grants neither writing nor finance, so `gestao` comes from `gestaoKids` alone.
  expect(
    selectMinistryTabs({ ministry, permissions: nada, temAlgo: true, gestaoKids: true }),
  ).toEqual(['avisos', 'contribuicoes', 'gestao']);
});

test('the schedule tab is named after what it shows', () => {
  // `oracao` is not one of the modules, so the tab keeps its own label; `conversa` is one and
  // changes it.
  expect(rotuloDaAba('escala', { abas: ['oracao'] })).toBe('Minha escala');
  expect(rotuloDaAba('escala', { abas: ['conversa'] })).toBe('Escalas');
});

const entries = (['inicio', 'escala', 'time', 'avisos'] as MinistryTabId[]).map((id) => ({
  id,
  ready: id !== 'escala',
}));

// Only `escala` is not ready. In the last row no ready tab is left, so the active tab is null and
// `?.id` reads as undefined.
test.each([
  ['the wanted tab', ['avisos', 'time'], 'time', 'time'],
  ['the first one instead of one that is not ready', ['escala', 'avisos'], 'escala', 'avisos'],
  ['the first one instead of one that is not allowed', ['avisos', 'time'], 'inicio', 'avisos'],
  ['none where none is ready', ['escala'], 'escala', undefined],
] as [string, MinistryTabId[], string, string | undefined][])(
  'opens %s',
  (_caso, allowed, wanted, active) => {
    const { allowedTabs, activeTab } = resolveActiveMinistryTab(entries, allowed, wanted);
    // `avisos` before `time` reverses the order of `entries`: the allowed list sets the order, and
    // tabs that aren't ready stay in it.
    expect(allowedTabs.map(({ id }) => id)).toEqual(allowed);
    expect(activeTab?.id).toBe(active);
  },
);
