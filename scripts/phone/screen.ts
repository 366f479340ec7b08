/** A view, as the app last described it to Android. */
export type View = {
  tag: number;
  type: string;
  props: Record<string, unknown>;
  children: View[];
  /** Who hears of its events. */
  handle: unknown;
};

type Tell = (handle: unknown, event: string, payload: object) => void;

const BOX = { x: 0, y: 0, width: 360, height: 733 };
export const SAFE_AREA = { insets: { top: 24, bottom: 24, left: 0, right: 0 }, frame: BOX };

type Options = {
  /** Hears when a sheet takes the focus from the app's own window, and when that has it back. */
  onFocus: (focused: boolean) => void;
  onError: (error: Error) => void;
};

const isDisabled = ({ accessibilityState }: View['props']): unknown =>
  Object(accessibilityState).disabled;

/** Android's side of the screen: keeps what the app draws, and tells the app what happens to it. */
export function createScreen({ onFocus, onError }: Options) {
  let drawn: View[] = [];
  let covered = false;
  let dispatch: Tell = () => {};
  const known = new Set<unknown>();
  const watchers = new Set<() => void>();

  function tell(view: View, event: string, payload: object = {}) {
    dispatch(view.handle, event, { ...payload, target: view.tag });
  }

  /** What Android itself says about a view that has just appeared. */
  function welcome(view: View) {
    if (known.has(view.handle)) return;
    known.add(view.handle);
    const soon = (event: string, payload?: object) => setTimeout(tell, 0, view, event, payload);
    if (view.props.onLayout) soon('topLayout', { layout: BOX });
    if (view.type === 'RNCSafeAreaProvider') soon('topInsetsChange', SAFE_AREA);
    if (view.type === 'RCTModalHostView') soon('topShow');
  }

  function* visible(views: View[]): Generator<View> {
    for (const view of views) {
      const { display, activityState, importantForAccessibility } = view.props;
      // The second is a screen below another one, or that of another tab.
      if (display === 'none' || activityState === 0) continue;
      if (importantForAccessibility === 'no-hide-descendants') continue;
      yield view;
      // Android takes the screens below the uppermost one out of its window.
      yield* visible(view.type === 'RNSScreenStack' ? view.children.slice(-1) : view.children);
    }
  }

  /** The uppermost one. */
  const sheet = () => [...visible(drawn)].filter(({ type }) => type === 'RCTModalHostView').pop();

  function change(view: View, changes: View['props']): View['props'] {
    const props = { ...view.props, ...changes };
    // Android enables a control again only when it is told `disabled: false`.
    if (isDisabled(view.props) === true && typeof isDisabled(props) !== 'boolean') {
      onError(new Error(`Stays disabled for good: ${props.accessibilityLabel ?? props.testID}`));
    }
    return props;
  }

  /** What React Native draws with. Each view stays as it is; a changed one is a copy. */
  const manager = {
    createNode: (
      tag: number,
      type: string,
      _root: number,
      props: View['props'] | null,
      handle: unknown,
    ): View => ({ tag, type, props: { ...props }, children: [], handle }),
    cloneNodeWithNewChildren: (view: View): View => ({ ...view, children: [] }),
    cloneNodeWithNewProps: (view: View, changes: View['props']): View => ({
      ...view,
      props: change(view, changes),
    }),
    cloneNodeWithNewChildrenAndProps: (view: View, changes: View['props']): View => ({
      ...view,
      props: change(view, changes),
      children: [],
    }),
    appendChild: (parent: View, child: View) => void parent.children.push(child),
    createChildSet: (): View[] => [],
    appendChildToSet: (views: View[], view: View) => void views.push(view),
    completeRoot(_root: number, views: View[]) {
      drawn = views;
      for (const view of visible(views)) welcome(view);
      const now = sheet() !== undefined;
      if (now !== covered) setTimeout(onFocus, 0, !now);
      covered = now;
      for (const watcher of watchers) watcher();
    },
    registerEventHandler(handler: Tell) {
      dispatch = handler;
    },
    // Everything is urgent: what a person does is drawn before they do the next thing.
    unstable_DiscreteEventPriority: 1,
    unstable_getCurrentEventPriority: () => 1,
  };

  return {
    manager,
    tell,
    sheet,
    /** What a person can reach: an open sheet covers all the rest. */
    views() {
      const open = sheet();
      return [...visible(open ? [open] : drawn)];
    },
    /** Calls back after each drawing, until the function that this returns is called. */
    watch(watcher: () => void) {
      watchers.add(watcher);
      return () => watchers.delete(watcher);
    },
  };
}
