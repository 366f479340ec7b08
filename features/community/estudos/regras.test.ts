import { lerCapa } from '@/features/community/estudos/capa';
import {
  resolveStudyMaterialUrl,
  selectStudyCatalog,
  selectStudyProgress,
} from '@/features/community/estudos/dados';

const estudo = (id: string, ano: number, atual = false) => ({
  id,
  ministerioId: 'm',
  titulo: id,
  capa: '',
  ano,
  atual,
  licoes: [3, 1, 2].map((ordem) => ({ id: `l${ordem}`, ordem, titulo: `Lição ${ordem}` })),
  materiais: [],
});

test.each([
  ['the marked one', [estudo('a', 2027), estudo('b', 2025, true)], 'b', ['a']],
  ['else the newest', [estudo('a', 2025), estudo('b', 2026), estudo('c', 2026)], 'b', ['c', 'a']],
  ['none', [], undefined, []],
])('the current study is %s', (_, estudos, atual, outros) => {
  const { current, library } = selectStudyCatalog(estudos);
  expect(current?.id).toBe(atual);
  expect(library.map(({ id }) => id)).toEqual(outros);
});

test('lessons come in their order; a mark on one that has gone counts nowhere', () => {
  const { lessons, completedCount, next, percent } = selectStudyProgress(estudo('a', 2027), [
    'l1',
    'apagada',
  ]);
  expect(lessons.map(({ ordem }) => ordem)).toEqual([1, 2, 3]);
  expect({ completedCount, next: next?.id, percent }).toEqual({
    completedCount: 1,
    next: 'l2',
    percent: 33,
  });
});

test.each([
  ['linear-gradient(90deg, #0F766E, #fde68a)', ['#0f766e', '#fde68a'], { x: 0, y: 0.5 }],
  [' Linear-Gradient(to right, #fff, #000)', ['#ffffff', '#000000'], { x: 0.146, y: 0.146 }],
])('the cover %s is a gradient', (capa, colors, start) => {
  const lida = lerCapa(capa);
  if (lida.tipo !== 'degrade') throw new Error(lida.tipo);
  expect(lida.degrade.colors).toEqual(colors);
  expect(lida.degrade.start.x).toBeCloseTo(start.x, 2);
  expect(lida.degrade.start.y).toBeCloseTo(start.y, 2);
});

test.each([
  ['/api/arquivos/guia.pdf', 'https://igreja.example/api/arquivos/guia.pdf'],
  ['/api/arquivos/../perfil', undefined],
  ['HTTPS://site.example/a b.pdf', 'https://site.example/a%20b.pdf'],
  ['https://ana:senha@site.example/', undefined],
  ['https:///site.example', undefined],
  ['https://site.example\\@outro.example', undefined],
  ['javascript:alert(1)', undefined],
  ['', undefined],
])('the material at "%s" is fetched from %s', (url, endereco) => {
  expect(resolveStudyMaterialUrl(url, 'https://igreja.example')).toBe(endereco);
});
