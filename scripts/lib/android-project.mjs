/*
 * Checks that the app's configuration and plugins still generate the Android project they should.
 * `checkAndroidProject` copies them into a separate folder, runs Expo's prebuild there and reads
 * the generated files. It also compares the permissions of all manifests with a fixed list, and
 * lets `misjudgedReleases` try the release rules on a table of cases. The outcome is a count of
 * passed and failed checks, with the complaints ahead of the build's output.
 */
import {
  cpSync,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs';
import { join } from 'node:path';
import { ROOT, runNode } from './processes.mjs';

/** All that the app may ask of a phone, and what for. */
const PERMISSIONS = [
  'ACCESS_NETWORK_STATE', // is there a connection
  'ACCESS_WIFI_STATE',
  'CAMERA', // photos of people and children
  'FOREGROUND_SERVICE', // the pad and the metronome go on with the screen off
  'FOREGROUND_SERVICE_MEDIA_PLAYBACK',
  'INTERNET',
  'MODIFY_AUDIO_SETTINGS', // songs
  'POST_NOTIFICATIONS',
  'READ_EXTERNAL_STORAGE', // photos, on Android 9 and older
  'RECEIVE_BOOT_COMPLETED', // notifications after a restart
  'VIBRATE',
  'WRITE_EXTERNAL_STORAGE',
];

/** What the build adds to the app's own manifest: that of every package with a phone half. */
function packageManifests() {
  const modules = join(ROOT, 'node_modules');
  const names = readdirSync(modules).flatMap((name) =>
    name.startsWith('@') ? readdirSync(join(modules, name)).map((n) => join(name, n)) : [name],
  );
  return names
    .map((name) => join(modules, name, 'android/src/main/AndroidManifest.xml'))
    .filter((file) => existsSync(file))
    .map((file) => readFileSync(file, 'utf8'));
}

function permissionsOf(manifests) {
  const asked = new Set();
  const removed = new Set();
  for (const [entry, name] of manifests
    .join('\n')
    .matchAll(/<uses-permission[^>]*android:name="android\.permission\.(\w+)"[^>]*>/g)) {
    // A removal in one manifest outweighs requests in all the others, whatever their order,
    // because the two sets are compared only after everything is read.
    (entry.includes('tools:node="remove"') ? removed : asked).add(name);
  }
  // Sorted because the result is later compared with PERMISSIONS as one string: that list must
  // stay in alphabetical order, or the check fails with the same names.
  return [...asked].filter((name) => !removed.has(name)).sort();
}

/**
 * A complete set of exported values. The cases below use it whole, blank one value or add one, so
 * that each shows what a single difference does.
 */
const FOR_MEMBERS = {
  ANDROID_KEY_FILE: 'igreja.p12',
  ANDROID_KEY_PASSWORD: 'segredo',
  EXPO_PUBLIC_API_BASE_URL: 'https://api.igreja.example',
  EXPO_PUBLIC_CLERK_PUBLISHABLE_KEY: 'pk_live_abc',
};
const LOCAL_CHURCH = 'http://192.168.0.10:4100';
/** What is exported, what stands in `.env.local`, and whether it may be packed. */
const RELEASES = [
  ['packageRelease', FOR_MEMBERS, '', true],
  ['packageRelease', FOR_MEMBERS, `EXPO_PUBLIC_CLERK_PROXY_URL=${LOCAL_CHURCH}/provedor`, false],
  ['packageRelease', FOR_MEMBERS, `EXPO_PUBLIC_MEMBERS_SITE_URL=${LOCAL_CHURCH}`, false],
  ['packageRelease', FOR_MEMBERS, 'EXPO_PUBLIC_BUILD_VARIANT=play', false],
  ['packageRelease', FOR_MEMBERS, `EXPO_PUBLIC_API_BASE_URL=${LOCAL_CHURCH}`, true],
  ['packageRelease', { ...FOR_MEMBERS, ANDROID_KEY_PASSWORD: '' }, '', false],
  ['packageRelease', {}, `EXPO_PUBLIC_API_BASE_URL=${LOCAL_CHURCH}`, true],
  ['packageReleaseBundle', FOR_MEMBERS, '', false],
  ['packageReleaseBundle', { ...FOR_MEMBERS, EXPO_PUBLIC_BUILD_VARIANT: 'play' }, '', true],
];

/** The releases that are refused and may be packed, or the other way round. */
async function misjudgedReleases(folder) {
  const misjudged = [];
  // Sets the matching variables of the current environment to undefined, so that a developer's own
  // keys don't decide a case. The case's exported values are spread after these and therefore win.
  const nothing = Object.fromEntries(
    Object.keys(process.env)
      .filter((name) => /^(EXPO_PUBLIC|ANDROID_KEY)_/.test(name))
      .map((name) => [name, undefined]),
  );
  for (const [task, exported, file, allowed] of RELEASES) {
    // Written anew for each case, even when empty, so that nothing remains from the case before.
    writeFileSync(join(folder, '.env.local'), file);
    const { code } = await runNode(join(folder, 'plugins/release-rules.js'), [task], {
      env: { ...nothing, ...exported },
      quiet: true,
    });
    // Exit code 0 means that the release may be packed. Both mistakes count: a case marked false
    // that ends with 0, and one marked true that ends with anything else.
    if ((code === 0) !== allowed) misjudged.push([task, JSON.stringify(exported), file].join(' '));
  }
  return misjudged;
}

/** Generates the Android project as a phone build does, away from the one that a build may use. */
export async function checkAndroidProject(folder) {
  // Without `recursive` this throws if the folder exists, so the caller must name a new one inside
  // a folder that is already there.
  mkdirSync(folder);
  for (const name of ['app.config.js', 'assets', 'plugins']) {
    cpSync(join(ROOT, name), join(folder, name), { recursive: true });
  }
  const ours = JSON.parse(readFileSync(join(ROOT, 'package.json'), 'utf8'));
  // Rewrites the copied package.json with another version and leaves the app's own file alone. It
  // is called twice, before the project is generated and again after it has been read.
  const raiseTo = (version) =>
    writeFileSync(join(folder, 'package.json'), JSON.stringify({ ...ours, version }));
  raiseTo('2.10.3');
  // The type matters only on Windows, where a junction links a folder; other systems ignore it.
  symlinkSync(join(ROOT, 'node_modules'), join(folder, 'node_modules'), 'junction');
  // The church's Firebase file is not in that folder.
  const env = { GOOGLE_SERVICES_FILE: '', CI: '1', EXPO_NO_TELEMETRY: '1' };
  const { code, output } = await runNode(
    join(ROOT, 'node_modules/expo/bin/cli'),
    ['prebuild', '--platform', 'android', '--no-install'],
    { cwd: folder, env, quiet: true },
  );
  // Stops here because the files read below may not exist after a failed prebuild. The failure
  // counts as one failed check.
  if (code !== 0) return { passed: 0, failed: 1, output };

  const app = join(folder, 'android/app');
  const read = (file) => readFileSync(join(app, file), 'utf8');
  const source = (name) => read(`src/main/java/br/org/orvu/membros/${name}.kt`);
  const manifest = read('src/main/AndroidManifest.xml');
  const build = read('build.gradle');
  const permissions = permissionsOf([manifest, ...packageManifests()]);
  const misjudged = await misjudgedReleases(folder);
  // Only the configuration is asked about this second version; `build` already holds the text
  // generated for 2.10.3. The expected numbers give minor and patch three digits each: 2.10.3
  // becomes 2010003, and 2.11, without a patch, becomes 2011000, which is higher.
  raiseTo('2.11');
  const next = await runNode('--print', ["require('./app.config.js').android.versionCode"], {
    cwd: folder,
    quiet: true,
  });

  // Each key is the complaint to print and each value is true when all is well, so a new check
  // must be worded as its failure. The patterns that join several calls with `.*` also require
  // them in that order.
  const checks = {
    'The configuration draws a warning.': !output.includes('»'),
    'The app’s links do not open it.': manifest.includes('android:scheme="orvu"'),
    'The package has another name.': build.includes("'br.org.orvu.membros'"),
    'A new version has no higher number.':
      build.includes('versionCode 2010003') && Number(next.output) === 2011000,
    'The template’s key signs the releases.': build
      .trimEnd()
      .endsWith("apply from: '../../plugins/release.gradle'"),
    [`Releases are judged wrongly:\n${misjudged.join('\n')}`]: misjudged.length === 0,
    'The build has too little memory.': read('../gradle.properties').includes('=-Xmx4g'),
    'Connections that died are not noticed, or the phone repeats writes by itself.':
      /super\.onCreate\(\).*setOkHttpClientFactory\(::phoneClient\).*loadReactNative\(this/s.test(
        source('MainApplication'),
      ) &&
      /^package br\.org\.orvu\.membros$.*fun phoneClient.*\.pingInterval\(20, .*sentOnce\(request\).*isOneShot\(\) = true/ms.test(
        source('PhoneClient'),
      ),
    'One dead address keeps the phone from the church, or requests wait for each other.':
      /createClientBuilder\(\).*\.connectTimeout\(4, .*maxRequestsPerHost = 20.*\.build\(\)/s.test(
        source('PhoneClient'),
      ),
    'A change of the letters’ size starts the screen anew.': /configChanges="[^"]*fontScale/.test(
      manifest,
    ),
    'Tablets without a camera don’t get the app.':
      /<uses-feature android:name="android.hardware.camera" android:required="false"/.test(
        manifest,
      ),
    'Dialogs and cursors come in the system’s colour, in the light or in the dark.':
      /<style name="AppTheme".*"colorAccent">@color/s.test(
        read('src/main/res/values/styles.xml'),
      ) &&
      read('src/main/res/values/colors.xml').includes('"colorAccent">#1c79b8') &&
      read('src/main/res/values-night/colors.xml').includes('"colorAccent">#3b99d8'),
    'The icon is missing.': existsSync(join(app, 'src/main/res/mipmap-anydpi-v26/ic_launcher.xml')),
    'The picture of the start is missing, in the light or in the dark.':
      existsSync(join(app, 'src/main/res/drawable-xhdpi/splashscreen_logo.png')) &&
      existsSync(join(app, 'src/main/res/drawable-night-xhdpi/splashscreen_logo.png')),
    [`The permissions are ${permissions}, and should be ${PERMISSIONS}.`]:
      String(permissions) === String(PERMISSIONS),
  };
  // The keys of the failed checks are themselves the messages. Two of them carry details, the
  // misjudged releases and the permissions found, which are therefore shown only when their check
  // fails.
  const wrong = Object.keys(checks).filter((name) => !checks[name]);
  return {
    passed: Object.keys(checks).length - wrong.length,
    failed: wrong.length,
    output: [...wrong, output].join('\n'),
  };
}
