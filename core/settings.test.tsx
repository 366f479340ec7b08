/**
 * Loads the settings module afresh under a given environment, because its constants are worked out
 * on import and a cached copy would keep the earlier values.
 */
function settings(env: Partial<NodeJS.ProcessEnv>): typeof import('@/core/settings') {
  jest.resetModules();
  jest.replaceProperty(process, 'env', { NODE_ENV: 'test', ...env });
  return jest.requireActual('@/core/settings');
}

test('the members’ app never falls back on the local church’s key', () => {
  expect(settings({}).CLERK_PUBLISHABLE_KEY).toBe('');
  const atLocalChurch = settings({ EXPO_PUBLIC_CLERK_PROXY_URL: 'http://192.168.0.10/provedor' });
  expect(atLocalChurch.CLERK_PUBLISHABLE_KEY).toMatch(/^pk_test_/);
});
