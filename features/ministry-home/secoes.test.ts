/*
 * Checks which groups of management a member is offered for a mix of ministry, modules and rights,
 * and that the sections lead to pages that exist. The first test compares the group titles as one
 * string, so a change in order fails it as much as a missing group.
 */
import { existsSync } from 'node:fs';
import { gruposDaGestao, rotaDaSecao } from '@/features/ministry-home/secoes';

/**
 * The base without any right; the rows below spread it and switch on the one they are about.
 */
const SO = { escrever: false, financeiro: false, kids: false };

test.each([
  [
    'a leader',
    true,
    [],
    { ...SO, escrever: true },
    'Escalas, Equipe, Presença, Comunicação, Ajustes',
  ],
  [
    'a leader with every right and module',
    true,
    ['repertorio'],
    { escrever: true, financeiro: true, kids: true },
    'Escalas, Equipe, Presença, Louvor, Crianças, Salas e check-in, Comunicação, Financeiro, Ajustes',
  ],
  [
    'the leader of a group, where no children are cared for',
    false,
    ['repertorio'],
    { escrever: true, financeiro: true, kids: true },
    'Participantes, Comunicação, Louvor, Vida do grupo, Financeiro, Ajustes',
  ],
  ['a treasurer', true, ['repertorio'], { ...SO, financeiro: true }, 'Financeiro'],
  ['who cares for the children', true, [], { ...SO, kids: true }, 'Crianças, Salas e check-in'],
])('%s finds what is theirs', (_quem, servico, abas, direitos, rotulos) => {
  const grupos = gruposDaGestao({ servico, abas }, direitos);
  expect(grupos.map(({ rotulo }) => rotulo).join(', ')).toBe(rotulos);
});

// Both kinds of ministry are gathered with all rights and the songs module, so that no group is
// left out.
test('every section leads to a route of its own', () => {
  const tudo = { escrever: true, financeiro: true, kids: true };
  const secoes = [true, false].flatMap((servico) =>
    gruposDaGestao({ servico, abas: ['repertorio'] }, tudo).flatMap(({ secoes }) => secoes),
  );
  const rotas = secoes.map((secao) => rotaDaSecao(secao, 'm').pathname);
  // What stays after the filter are the paths without a file, so a failure names them. The check
  // is relative to the working directory, which has to be the one that holds `routes`.
  expect(rotas.filter((rota) => !existsSync(`routes${rota}.tsx`))).toEqual([]);
});
