const { copyFileSync } = require('node:fs');
const { dirname, join } = require('node:path');
const {
  AndroidConfig,
  CodeGenerator,
  withAndroidManifest,
  withAppBuildGradle,
  withGradleProperties,
  withMainApplication,
} = require('expo/config-plugins');

/** Signing, and when to build the script anew: what the generated project gets wrong. */
const withReleaseRules = (config) =>
  withAppBuildGradle(config, (project) => {
    project.modResults.contents += "\napply from: '../../plugins/release.gradle'\n";
    return project;
  });

/** With the template's 2 GB a release of this size fails now and then. */
const withMemory = (config) =>
  withGradleProperties(config, (project) => {
    const memory = project.modResults.find(({ key }) => key === 'org.gradle.jvmargs');
    memory.value = '-Xmx4g -XX:MaxMetaspaceSize=1g';
    return project;
  });

/** The phone's own network client would repeat writes, and wait for ever on a dead connection. */
const withOwnClient = (config) =>
  withMainApplication(config, (project) => {
    const { modResults } = project;
    copyFileSync(
      join(__dirname, 'PhoneClient.kt'),
      join(dirname(modResults.path), 'PhoneClient.kt'),
    );
    const provider = 'com.facebook.react.modules.network.OkHttpClientProvider';
    modResults.contents = CodeGenerator.mergeContents({
      src: AndroidConfig.CodeMod.addImports(modResults.contents, [provider], false),
      tag: 'phone-client',
      newSrc: '    OkHttpClientProvider.setOkHttpClientFactory(::phoneClient)',
      anchor: /super\.onCreate\(\)/,
      offset: 1,
      comment: '//',
    }).contents;
    return project;
  });

const withManifest = (config) =>
  withAndroidManifest(config, (project) => {
    const { manifest } = project.modResults;
    // Otherwise the store hides the app from tablets without a camera.
    manifest['uses-feature'] = ['camera', 'camera.autofocus'].map((feature) => ({
      $: { 'android:name': `android.hardware.${feature}`, 'android:required': 'false' },
    }));
    // Android would start the screen anew for other letters, and camera and gallery would be dead.
    const { $: activity } = AndroidConfig.Manifest.getMainActivityOrThrow(project.modResults);
    activity['android:configChanges'] += '|fontScale';
    return project;
  });

/** What the generated Android project needs before members can have the app. */
module.exports = (config) => withManifest(withOwnClient(withMemory(withReleaseRules(config))));
