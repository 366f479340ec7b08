import { DEFAULT_LEGAL_WEB_BASE_URL } from '@/core/settings';
import { resolveLegalUrls } from '@/session/account-deletion/legal-urls';

test.each([
  [undefined, DEFAULT_LEGAL_WEB_BASE_URL],
  ['  ', DEFAULT_LEGAL_WEB_BASE_URL],
  ['membros.test', DEFAULT_LEGAL_WEB_BASE_URL],
  ['http://membros.test', DEFAULT_LEGAL_WEB_BASE_URL],
  ['https://membros.test/?pagina=1', DEFAULT_LEGAL_WEB_BASE_URL],
  ['https://membros.test/#topo', DEFAULT_LEGAL_WEB_BASE_URL],
  ['https://ana:segredo@membros.test', DEFAULT_LEGAL_WEB_BASE_URL],
  [' https://membros.test:8443/site// ', 'https://membros.test:8443/site'],
  ['http://localhost:4100/', 'http://localhost:4100'],
  ['http://127.0.0.1', 'http://127.0.0.1'],
])('the pages under %j', (base, site) => {
  expect(resolveLegalUrls(base)).toEqual({
    privacidade: `${site}/privacidade`,
    suporte: `${site}/suporte`,
  });
});
