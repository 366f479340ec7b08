// The package's main entry also reaches for this machine's speakers; the tests only render.
module.exports = {
  OfflineAudioContext: require('../node_modules/web-audio-api/src/OfflineAudioContext.js').default,
};
