/** Once for all tests; the workers take over the environment. */
export default async function buildApp() {
  const { webBuild } = await import('../../scripts/lib/web-build.mjs');
  process.env.APP_FILES = await webBuild();
}
