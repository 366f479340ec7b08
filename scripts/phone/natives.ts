import config from '@/app.config';
import { SAFE_AREA, type View } from './screen';

type Listener = (...values: unknown[]) => void;
export type Answers = Record<string, Record<string, unknown>>;

/** Modules that the app looks for, and that this phone does not have. */
const ABSENT = [
  'ClerkExpo',
  'EXDevLauncher',
  'ExpoGo',
  'ExpoUpdates',
  'QuorvaneLegacySession',
  'RNEdgeToEdge',
];

/** A recording that is over as soon as it plays. */
class AudioPlayer {
  #tell: Listener = () => {};
  addListener(_: string, tell: Listener) {
    this.#tell = tell;
    return { remove() {} };
  }
  play() {
    setTimeout(() => this.#tell({ didJustFinish: true }));
  }
  pause() {}
  remove() {}
  release() {}
}

const size = { width: 1080, height: 2200, scale: 3, fontScale: 1, densityDpi: 440 };
const storage = new Map<string, string>();

/**
 * What this phone answers when the app asks Android. Every other question is answered with nothing;
 * a part of the app that needs more than that gets its answer here.
 */
const ANSWERS: Answers = {
  AccessibilityInfo: { isReduceMotionEnabled: (tell: Listener) => tell(false) },
  AppState: {
    getConstants: () => ({ initialAppState: 'active' }),
    getCurrentAppState: (tell: Listener) => tell({ app_state: 'active' }),
  },
  DeviceInfo: {
    getConstants: () => ({
      Dimensions: { windowPhysicalPixels: size, screenPhysicalPixels: size },
      isEdgeToEdge: true,
    }),
  },
  ExponentConstants: { manifest: JSON.stringify(config), executionEnvironment: 'bare' },
  ExpoAudio: { AudioPlayer, setAudioModeAsync: async () => {} },
  ExpoNavigationBar: { setStyle: async () => {} },
  ExpoSecureStore: {
    getValueWithKeySync: (key: string) => storage.get(key) ?? null,
    getValueWithKeyAsync: async (key: string) => storage.get(key) ?? null,
    setValueWithKeyAsync: async (value: string, key: string) => void storage.set(key, value),
    deleteValueWithKeyAsync: async (key: string) => void storage.delete(key),
  },
  KeyboardController: { viewPositionInWindow: async () => SAFE_AREA.frame },
  NativeAnimatedModule: {
    startAnimatingNode: (_animation: number, _node: number, _how: object, tell: Listener) =>
      void setTimeout(tell, 0, { finished: true }),
  },
  // Every view is as high as a row.
  NativeDOMCxx: {
    getBoundingClientRect: () => [0, 0, SAFE_AREA.frame.width, 48],
    measure: (_view: View, tell: Listener) => tell(0, 0, SAFE_AREA.frame.width, 48, 0, 0),
    getParentNode: () => undefined,
    getChildNodes: ({ children }: View) => children.map(({ handle }) => handle),
  },
  NativeMicrotasksCxx: { queueMicrotask },
  NativePerformanceCxx: { now: () => performance.now() },
  PlatformConstants: {
    getConstants: () => ({ reactNativeVersion: {}, Version: 34, Release: '14' }),
  },
  // Its second thread does nothing here, so what the app shares with it stays as it was.
  Reanimated: {
    getStaticFeatureFlag: (flag: string) => flag === 'USE_SYNCHRONIZABLE_FOR_MUTABLES',
  },
};

const listeners = new WeakMap<object, Map<string, Set<Listener>>>();

/** What every module can do. */
export class NativeModule {
  addListener(event: string, listener: Listener) {
    const events = listeners.get(this) ?? new Map<string, Set<Listener>>();
    listeners.set(this, events.set(event, (events.get(event) ?? new Set()).add(listener)));
    return { remove: () => this.removeListener(event, listener) };
  }
  removeListener(event: string, listener: Listener) {
    listeners.get(this)?.get(event)?.delete(listener);
  }
  removeAllListeners(event: string) {
    listeners.get(this)?.delete(event);
  }
  emit(event: string, ...values: unknown[]) {
    for (const listener of listeners.get(this)?.get(event) ?? []) listener(...values);
  }
  release() {}
}

/** The global names by which the app reaches Android; `log` hears of what has no answer. */
export function createNatives(more: Answers, log: (text: string) => void) {
  const modules = new Map<string, object>();

  function create(name: string) {
    const module: Record<string | symbol, unknown> = { ...ANSWERS[name], ...more[name] };
    Object.setPrototypeOf(module, NativeModule.prototype);
    return new Proxy(module, {
      get(_, key) {
        if (key in module || typeof key === 'symbol' || key === 'then') return module[key];
        log(`Without an answer: ${name}.${key}`);
        // Not an arrow function: some of these names are classes.
        module[key] = function nothing() {
          if (key.endsWith('Async')) return Promise.resolve();
          return /^create|^getConstants$/.test(key) ? {} : undefined;
        };
        return module[key];
      },
    });
  }

  function moduleOf(name: string) {
    if (ABSENT.includes(name)) return undefined;
    const module = modules.get(name) ?? create(name);
    modules.set(name, module);
    return module;
  }

  const all = new Proxy({}, { get: (_, name) => moduleOf(String(name)) });
  return {
    __turboModuleProxy: moduleOf,
    nativeModuleProxy: all,
    nativeFabricUIManager: moduleOf('FabricUIManager'),
    __reanimatedModuleProxy: moduleOf('Reanimated'),
    __workletsModuleProxy: moduleOf('Worklets'),
    expo: {
      modules: all,
      EventEmitter: NativeModule,
      NativeModule,
      SharedObject: NativeModule,
      SharedRef: NativeModule,
      getViewConfig: () => null,
    },
  };
}
