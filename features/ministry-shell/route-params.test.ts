/*
 * Checks what is accepted from the parameters of an address, and what stands in for the rest.
 */
import {
  parseAvailabilityRouteParams,
  parseMinistryRouteParams,
} from '@/features/ministry-shell/route-params';

test('reads only texts of a sensible length, and no path as a ministry', () => {
  expect(parseMinistryRouteParams({ slug: ' louvor ', aba: ' time ', escala: '' })).toEqual({
    slug: 'louvor',
    requestedTab: 'time',
    highlightedScaleId: null,
  });
  // The long text is one character over the limit of 200, and the list is what a repeated
  // parameter looks like.
  for (const slug of ['a/b', '..', 'x'.repeat(201), ['louvor'], undefined]) {
    expect(parseMinistryRouteParams({ slug }).slug).toBeNull();
  }
});

// `de` wins over `from` unless it is blank. "inicio" is a valid text but no known origin, so it
// ends in the default.
test.each([
  [{ de: 'perfil', from: 'ministries' }, 'perfil'],
  [{ de: ' ', from: 'perfil' }, 'perfil'],
  [{ de: 'inicio' }, 'ministries'],
  [{}, 'ministries'],
])('availability opened by %j leads back to %s', (parametros, from) => {
  expect(parseAvailabilityRouteParams(parametros).from).toBe(from);
});
