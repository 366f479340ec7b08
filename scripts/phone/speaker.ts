type Tell = (event: object) => void;
type Sound = { readonly file?: string; readonly duration: number };

const nothing = () => {};
const createNode = () => ({ connect: nothing, disconnect: nothing });
const createParam = () => ({
  value: 1,
  setValueAtTime: nothing,
  linearRampToValueAtTime: nothing,
  cancelScheduledValues: nothing,
  checkCurveExclusion: () => ({ status: 'success' }),
});

function createBuffer(length: number, sampleRate: number, file?: string) {
  const samples = new Float32Array(length);
  return {
    file,
    length,
    sampleRate,
    duration: length / sampleRate,
    numberOfChannels: 1,
    getChannelData: () => samples,
    copyToChannel: (source: Float32Array, _: number, start: number) =>
      samples.set(source.subarray(0, length - start), start),
  };
}

/**
 * The phone's speaker, with what Android lets stand on the lock screen while something sounds. A test of the
 * app's sounds may have one of its own.
 */
export function createSpeaker(putAmongGlobalNames: (names: object) => void) {
  const listeners = new Map<string, [name: string, tell: Tell]>();
  const playing = new Set<() => string | undefined>();
  const contexts = new Set<{
    readonly state: string;
    loseItsWayOut: () => void;
    breakOff: () => void;
  }>();
  let entry: Record<string, unknown> | undefined;
  let loaded = false;
  let othersAreSilent = false;
  let refusals = 0;

  function emit(event: string, what: object = {}) {
    for (const [name, tell] of listeners.values()) if (name === event) tell(what);
  }

  function createAudioContext(sampleRate: number) {
    const ends = new Set<() => void>();
    /** What its clock showed when it was last put to rest, and since when it runs again. */
    let played = 0;
    let since: number | undefined;
    let closed = false;
    let lost = false;
    let broken = false;
    const now = () =>
      played + (since === undefined || broken ? 0 : (performance.now() - since) / 1000);

    function createBufferSource() {
      let sound: Sound | undefined;
      let end = Number.POSITIVE_INFINITY;
      let timer: NodeJS.Timeout | undefined;
      const heard = () =>
        since === undefined || broken ? undefined : (sound?.file ?? 'made by the app');
      // Android's own clock, which goes on while the app's stands still.
      function waitForEnd() {
        clearTimeout(timer);
        if (since === undefined || broken || end === Number.POSITIVE_INFINITY) return;
        timer = setTimeout(
          () => {
            if (!playing.delete(heard)) return;
            ends.delete(waitForEnd);
            listeners.get(source.onEnded)?.[1]({});
          },
          1000 * Math.max(0, end - now()),
        );
      }
      const source = {
        ...createNode(),
        detune: createParam(),
        playbackRate: createParam(),
        onEnded: '0',
        loop: false,
        setBuffer(buffer: Sound) {
          sound = buffer;
        },
        start(when: number) {
          playing.add(heard);
          ends.add(waitForEnd);
          if (!source.loop) end = Math.max(when, now()) + (sound?.duration ?? 0);
          waitForEnd();
        },
        stop(when: number) {
          end = when;
          waitForEnd();
        },
      };
      return source;
    }

    function rest() {
      played = now();
      since = undefined;
      for (const waitForEnd of ends) waitForEnd();
    }

    const context = {
      sampleRate,
      destination: createNode(),
      get currentTime() {
        return now();
      },
      get state() {
        return closed ? 'closed' : since === undefined ? 'suspended' : 'running';
      },
      async resume() {
        if (refusals > 0) {
          refusals -= 1;
          lost = true;
        }
        if (closed || lost) throw new Error('Failed to resume audio context.');
        since ??= performance.now();
        for (const waitForEnd of ends) waitForEnd();
      },
      async suspend() {
        rest();
      },
      async close() {
        rest();
        closed = true;
        contexts.delete(context);
      },
      breakOff() {
        played = now();
        broken = true;
        for (const waitForEnd of ends) waitForEnd();
      },
      /** Android opens another one for what sounds, and never for what rests. */
      loseItsWayOut() {
        lost ||= since === undefined;
      },
      createGain: () => ({ ...createNode(), gain: createParam() }),
      createBufferSource,
    };
    contexts.add(context);
    return context;
  }

  const names = {
    createAudioContext,
    createAudioBuffer: (_channels: number, length: number, rate: number) =>
      createBuffer(length, rate),
    createAudioDecoder: () => ({
      decodeWithFilePath: async (file: string, rate: number) => createBuffer(rate, rate, file),
    }),
    AudioEventEmitter: {
      addAudioEventListener(name: string, tell: Tell) {
        const id = String(listeners.size + 1);
        listeners.set(id, [name, tell]);
        return id;
      },
      removeAudioEventListener: nothing,
    },
  };

  return {
    modules: {
      AudioAPIModule: {
        install() {
          loaded = true;
          putAmongGlobalNames(names);
        },
        getDevicePreferredSampleRate: () => 48_000,
        observeAudioInterruptions(_focus: string, hold: boolean) {
          othersAreSilent = hold;
        },
        async showNotification(_type: string, _key: string, what: object) {
          entry = { ...entry, ...what };
          return {};
        },
        async hideNotification() {
          entry = undefined;
          return {};
        },
      },
      ExpoAsset: { downloadAsync: async (name: string) => `file:///${name}` },
    },
    /** Has the app taken up what it makes sounds with? */
    isLoaded: () => loaded,
    /** The files that can be heard now. */
    hear: () => [...playing].flatMap((heard) => heard() ?? []),
    lockScreen: () => entry?.title,
    /** On the lock screen; the last one swipes the entry away. */
    press: (button: 'Play' | 'Pause' | 'Dismissed') => emit(`playbackNotification${button}`),
    othersAreSilent: () => othersAreSilent,
    /** How many ways out of the sound are open, and cost the battery if they run. */
    open: () => [...contexts].map(({ state }) => state),
    /** A call or another app takes the sound, or gives it back. */
    interrupt: (type: 'began' | 'ended', shouldResume = false) =>
      emit('interruption', { type, shouldResume }),
    /** Doesn't wake the next sound that wants it. */
    refuse() {
      refusals += 1;
    },
    /** What sounds falls silent, and neither its context nor its end tells of that. */
    breakOff() {
      for (const context of contexts) context.breakOff();
    },
    /** A cable is plugged in or pulled out. */
    plug() {
      for (const context of contexts) context.loseItsWayOut();
    },
  };
}
