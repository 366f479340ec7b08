const { createRequire } = require('node:module');
const { join } = require('node:path');

/** Says why a release can't be packed as it is; `release.gradle` names the tasks that would do it. */
const packs = (task) => process.argv.includes(task);
const signed = process.env.ANDROID_KEY_FILE && process.env.ANDROID_KEY_PASSWORD;

// What isn't exported the bundler takes from the `.env` files; this is how it reads them.
const { loadProjectEnv } = createRequire(require.resolve('expo/package.json'))('@expo/env');
process.env.NODE_ENV ||= 'production';
loadProjectEnv(join(__dirname, '..'), { silent: true });

const {
  EXPO_PUBLIC_API_BASE_URL: church = '',
  EXPO_PUBLIC_BUILD_VARIANT: variant,
  EXPO_PUBLIC_CLERK_PROXY_URL: proxy,
  EXPO_PUBLIC_CLERK_PUBLISHABLE_KEY: key = '',
  EXPO_PUBLIC_MEMBERS_SITE_URL: site,
} = process.env;
const https = (address) => address.startsWith('https://');

const rules = [
  [
    // Settings of a trial would let the members sign in at a developer's machine.
    signed &&
      !([church, proxy || church, site || church].every(https) && key.startsWith('pk_live_')),
    `A release with the church's key is for its members: EXPO_PUBLIC_API_BASE_URL begins with
https://, EXPO_PUBLIC_CLERK_PROXY_URL and EXPO_PUBLIC_MEMBERS_SITE_URL are unset or do too, and
EXPO_PUBLIC_CLERK_PUBLISHABLE_KEY begins with pk_live_, as the README says. To try the app with a
church at an http:// address, unset ANDROID_KEY_FILE.`,
  ],
  [
    // Otherwise the key of a public template signs: the store refuses that, anybody could make an
    // "update" that the members' phones accept, and with a later change of key all must start afresh.
    // Only a church on somebody's own machine is reached over plain http.
    !signed && !church.startsWith('http:'),
    `A release for members needs the church's own key: set ANDROID_KEY_FILE and
ANDROID_KEY_PASSWORD, as the README says. Only a build with an http:// address in
EXPO_PUBLIC_API_BASE_URL goes without.`,
  ],
  [
    // The store's app would count as one from a file, and a notice to "move to the store" that can't be
    // put aside would lock everybody out of it.
    packs('packageReleaseBundle') && variant !== 'play',
    `The store's bundle needs EXPO_PUBLIC_BUILD_VARIANT=play, as the README says.`,
  ],
  [
    // It would never hear of a newer file.
    packs('packageRelease') && signed && variant === 'play',
    `EXPO_PUBLIC_BUILD_VARIANT=play is for the store's bundle only: the church's own file goes without.`,
  ],
];
const broken = rules.find(([applies]) => applies);
if (broken) {
  console.error(
    `${broken[1]}\nWhat isn't exported comes from .env.local and the other .env files.`,
  );
  process.exitCode = 1;
}
