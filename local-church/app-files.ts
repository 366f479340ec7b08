import { serveStatic } from '@hono/node-server/serve-static';
import { Hono } from 'hono';
import { etag } from 'hono/etag';

/** Their names carry a fingerprint of their content, so a browser need never ask for them again. */
const FINGERPRINTED = /^\/(_expo\/static|assets)\//;

/** The browser build: each path is one of its files, and every other path is the app itself. */
export function appFiles(folder: string) {
  const app = new Hono();

  app.use(async (c, next) => {
    await next();
    const lasting = c.res.ok && FINGERPRINTED.test(c.req.path);
    c.header('Cache-Control', lasting ? 'public, max-age=31536000, immutable' : 'no-cache');
  });
  app.use(etag());
  app.get('*', serveStatic({ root: folder, precompressed: true }));
  app.get('*', async (c, next) => {
    // A file of an older build: the app's page in its place would be run as a script.
    if (FINGERPRINTED.test(c.req.path)) return c.notFound();
    return serveStatic({ root: folder, path: 'index.html', precompressed: true })(c, next);
  });
  return app;
}
