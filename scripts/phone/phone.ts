import { createContext, runInContext } from 'node:vm';
import { type Answers, createNatives } from './natives';
import { createNetwork } from './network';
import { createScreen, type View } from './screen';
import { createSpeaker } from './speaker';

/** How long a person looks at the screen before giving up. */
const PATIENCE_MS = 20_000;

/** What Node.js has and the phone's engine lacks. */
const LACKING = [
  'Array.fromAsync',
  'Array.prototype.toSorted',
  'FinalizationRegistry',
  'Intl.ListFormat',
  'Intl.PluralRules',
  'Intl.RelativeTimeFormat',
  'Intl.Segmenter',
  'Map.groupBy',
  'Object.groupBy',
  'Promise.try',
  'Promise.withResolvers',
  'WebAssembly',
];

/** The app's own modules that Android calls. */
type Callable = {
  emit(event: string, ...values: unknown[]): void;
  runApplication(name: string, how: object): void;
};

type Question = {
  words: Record<string, unknown>;
  tell: (action: string, button: number) => void;
};

type Options = {
  /** Hears what the app did not catch, and what it logged as an error. */
  onError: (error: unknown) => void;
  log: (text: string) => void;
  /** What this phone answers besides. */
  answers?: Answers;
};

/** Runs the app's Android script; gives the eyes and hands of the person who holds the phone. */
export function startPhone(script: string, { onError, log, answers }: Options) {
  const callable = new Map<string, () => Callable>();
  const emit = (event: string, ...values: unknown[]) =>
    callable
      .get('RCTDeviceEventEmitter')?.()
      .emit(event, ...values);
  const screen = createScreen({
    onFocus: (focused) => emit('appStateFocusChange', focused),
    onError,
  });
  const line = createNetwork(emit);
  const timers = createTimers();
  const speaker = createSpeaker((names) => Object.assign(app, names));
  const questions = createQuestions();
  const modules = {
    FabricUIManager: screen.manager,
    ...line.modules,
    ...speaker.modules,
    ...questions.modules,
  };

  const app = createContext({
    ...createNatives({ ...modules, ...answers }, log),
    ...timers.functions,
    RN$Bridgeless: true,
    RN$registerCallableModule: (name: string, module: () => Callable) =>
      void callable.set(name, module),
    RN$handleException(error: unknown) {
      onError(error);
      return true;
    },
    HermesInternal: { hasPromise: () => true },
    nativeLoggingHook: log,
    TextEncoder,
  });
  const without = LACKING.map((name) => `delete ${name};`).join('');
  const itsError = runInContext(`${without} globalThis.global = globalThis; Error.prototype`, app);
  // What is thrown on this side is an error for the app too.
  Object.setPrototypeOf(Error.prototype, itsError);
  runInContext(script, app, { filename: 'app.js' });
  let rootTag = 1;
  const open = () =>
    callable.get('AppRegistry')?.().runApplication('main', { rootTag, fabric: true });
  open();

  let away = false;

  /** To another app, or to the home screen. */
  function leave() {
    if (away) return;
    away = true;
    emit('appStateDidChange', { app_state: 'background' });
    if (!screen.sheet()) emit('appStateFocusChange', false);
    timers.stop();
  }

  function comeBack() {
    away = false;
    timers.goOn();
    emit('appStateDidChange', { app_state: 'active' });
    emit('appStateFocusChange', true);
    // An open sheet takes the focus again.
    if (screen.sheet()) emit('appStateFocusChange', false);
  }

  /** Waits until it is on the screen. */
  function find(what: string, isIt: (view: View) => boolean): Promise<View> {
    return new Promise((resolve, reject) => {
      const look = () => {
        const view = screen.views().find(isIt);
        if (!view) return;
        stopWatching();
        clearTimeout(patience);
        resolve(view);
      };
      const stopWatching = screen.watch(look);
      const patience = setTimeout(() => reject(new Error(`Not there: ${what}`)), PATIENCE_MS);
      look();
    });
  }

  return {
    texts: () => screen.views().flatMap(({ props }) => props.text ?? []),
    see: (name: string) => find(name, (view) => nameOf(view) === name),

    async press(name: string) {
      const control = await find(`${name}, to press`, (view) => {
        // Some controls add how things stand: “Novidades, há itens novos”.
        return view.props.onClick === true && `${nameOf(view)},`.startsWith(`${name},`);
      });
      const touch = { identifier: 0, pageX: 9, pageY: 9, timestamp: performance.now() };
      screen.tell(control, 'topTouchStart', {
        ...touch,
        touches: [touch],
        changedTouches: [touch],
      });
      screen.tell(control, 'topTouchEnd', { ...touch, touches: [], changedTouches: [touch] });
    },

    async type(name: string, text: string) {
      const isIt = ({ type, props }: View) =>
        type === 'AndroidTextInput' && (props.accessibilityLabel ?? props.placeholder) === name;
      const field = await find(`${name}, to fill in`, isIt);
      screen.tell(field, 'topFocus');
      screen.tell(field, 'topChange', { text, eventCount: 1 });
    },

    answer: questions.answer,

    /** What Android does to an open app when the letters' size is changed: the script lives on. */
    reopen() {
      app.RN$stopSurface(rootTag);
      rootTag += 10;
      open();
    },

    leave,
    comeBack,

    /** In a message, say: the app comes to the front with it. */
    openLink(url: string) {
      leave();
      emit('url', { url });
      comeBack();
    },

    /** Nothing gets through any more, and the phone hasn't noticed. Lists what is asked for in vain. */
    cutLine: line.cut,
    mendLine: line.mend,

    speaker,

    back() {
      const sheet = screen.sheet();
      if (sheet) screen.tell(sheet, 'topRequestClose');
      else emit('hardwareBackPress');
    },
  };
}

/** What Android asks in a window of its own, over the app. */
function createQuestions() {
  const CHOICES = { buttonPositive: -1, buttonNegative: -2, buttonNeutral: -3 };
  let asked = (_question: Question) => {};
  let next = new Promise<Question>((resolve) => {
    asked = resolve;
  });
  return {
    modules: {
      DialogManagerAndroid: {
        getConstants: () => ({ buttonClicked: 'clicked', dismissed: 'dismissed', ...CHOICES }),
        showAlert: (words: Record<string, unknown>, _onError: unknown, tell: Question['tell']) =>
          asked({ words, tell }),
      },
    },
    /** Waits for the next question, and presses that button. */
    async answer(button: string) {
      const tooLong = AbortSignal.timeout(PATIENCE_MS);
      const { words, tell } = await Promise.race([
        next,
        new Promise<never>((_, reject) => {
          tooLong.addEventListener('abort', () => reject(new Error(`Nobody asks: ${button}`)));
        }),
      ]);
      next = new Promise((resolve) => {
        asked = resolve;
      });
      const choice = Object.entries(CHOICES).find(([name]) => words[name] === button);
      if (!choice) throw new Error(`Not offered: ${button}, but ${JSON.stringify(words)}`);
      tell('clicked', choice[1]);
    },
  };
}

/** Timers as Android keeps them: while the app is not in front, none runs out. */
function createTimers() {
  let stopped = false;
  const due = new Map<NodeJS.Timeout, () => void>();

  function later(run: () => void, ms?: number) {
    const timer = setTimeout(() => {
      if (stopped) due.set(timer, run);
      else run();
    }, ms);
    return timer;
  }

  function forget(timer: NodeJS.Timeout) {
    due.delete(timer);
    clearTimeout(timer);
  }

  return {
    functions: {
      setTimeout: (run: (...values: unknown[]) => void, ms?: number, ...values: unknown[]) =>
        later(() => run(...values), ms),
      clearTimeout: forget,
      setInterval: (run: () => void, ms: number) => setInterval(() => stopped || run(), ms),
      clearInterval,
      requestAnimationFrame: (draw: (now: number) => void) =>
        later(() => draw(performance.now()), 16),
      cancelAnimationFrame: forget,
    },
    stop() {
      stopped = true;
    },
    goOn() {
      stopped = false;
      for (const [timer, run] of [...due]) {
        // One of them may have called off another.
        if (due.delete(timer)) run();
      }
    },
  };
}

/** As the screen reader says it. */
function nameOf({ props: { accessibilityLabel, text }, children }: View): string {
  return String(accessibilityLabel ?? text ?? children.map(nameOf).filter(Boolean).join(' '));
}
