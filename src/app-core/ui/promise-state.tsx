// biome-ignore-all lint/correctness/useHookAtTopLevel: the hooks here carry the prefix of their area
import {
  type Component,
  type ComponentType,
  createElement,
  type ReactNode,
  useEffect,
  useRef,
  useState,
} from "react";
import { applyState, whenGone } from "../apply-state.ts";
import { AppCore__error__RenderErrorMessage } from "../error/render-error-message.tsx";
import { AppCore_tryRender, type GuardDeps } from "../error/try-render.tsx";
import { AppCore__ui__Pulse } from "./pulse.tsx";

/** How far one asynchronous load has come, with what it gave. */
export type PromiseState<Value> =
  | { status: "not-triggered" }
  | { status: "in-progress"; cancel: () => void }
  | { status: "resolved"; value: Value }
  | { status: "rejected"; error: unknown };

/**
 * Typed with never, so that this one constant fits a load of any value type.
 */
export const PromiseState_notTriggered: PromiseState<never> = { status: "not-triggered" };

/** A place that holds one load's state. `get` gives what was set last, also before it has been rendered. */
export type StateCell<Value> = {
  get(): PromiseState<Value>;
  set(state: PromiseState<Value>): Promise<void>;
};

/**
 * Null stands for every state but "resolved", so a load whose value is itself null can't be told
 * apart here.
 */
export function PromiseState_maybeGet<Value>(state: PromiseState<Value>): Value | null {
  return state.status === "resolved" ? state.value : null;
}

export function PromiseState_mustGet<Value>(state: PromiseState<Value>): Value {
  if (state.status === "resolved") return state.value;
  throw new Error("Attempting to access state of an unresolved promise");
}

/**
 * A state without a value is handed back as the same object, so a running load keeps its cancel
 * function.
 */
export function PromiseState_map<Value, Mapped>(
  state: PromiseState<Value>,
  change: (value: Value) => Mapped,
): PromiseState<Mapped> {
  return state.status === "resolved" ? { status: "resolved", value: change(state.value) } : state;
}

/** A cancelled run goes on, but nobody hears how it ended. */
export function PromiseState_cancel(state: PromiseState<unknown>): void {
  if (state.status === "in-progress") state.cancel();
}

/** Starts a load and follows it in the cell. The run started last is the only one that counts. */
export function PromiseState_trigger<Value>(
  deps: Pick<GuardDeps, "reportError">,
  cell: StateCell<Value>,
  load: () => Promise<Value>,
): Promise<Value> {
  // Has to come before the cell is set below: that overwrites the state holding the old run's
  // cancel function, and the old run could then still write its result.
  PromiseState_cancel(cell.get());
  let cancelled = false;
  // Not awaited, so the cell must store the state synchronously. The load then starts with
  // "in-progress" already in place.
  cell.set({
    status: "in-progress",
    // Ends only this run's right to write. The cell stays "in-progress" until something else is
    // set, such as the next run's state.
    cancel: () => {
      cancelled = true;
    },
  });
  // The caller gets this promise itself, so it hears the outcome even of a cancelled run. The
  // handlers attached below also keep a rejection from counting as unhandled when the caller
  // ignores it.
  const promise = start(load);
  promise
    .then((value) => (cancelled ? undefined : cell.set({ status: "resolved", value })))
    .catch((error) => {
      if (cancelled) return;
      deps.reportError(error);
      return cell.set({ status: "rejected", error });
    });
  return promise;
}

/**
 * Turns an exception thrown before there is a promise into a rejection, so that it is reported and
 * shown in the same way as a failed load.
 */
function start<Value>(load: () => Promise<Value>): Promise<Value> {
  try {
    return load();
  } catch (error) {
    return Promise.reject(error);
  }
}

/**
 * The caller's render function runs inside the guard, so what it throws is AppCore_tryRender's to
 * handle. A loading component passed as undefined falls back to the pulse.
 */
export function PromiseState_render<Value>(
  deps: GuardDeps,
  state: PromiseState<Value>,
  render: (value: Value) => ReactNode,
  loading: ComponentType = AppCore__ui__Pulse,
): ReactNode {
  return AppCore_tryRender(deps, () => {
    switch (state.status) {
      case "not-triggered":
        return null;
      case "in-progress":
        return createElement(loading);
      case "resolved":
        return render(state.value);
      case "rejected":
        return <AppCore__error__RenderErrorMessage {...deps} />;
    }
  });
}

export type PromiseController<Value> = {
  trigger(load: () => Promise<Value>): Promise<Value>;
  cancel(): void;
  render(render: (value: Value) => ReactNode): ReactNode;
  maybeGet(): Value | null;
  mustGet(): Value;
  /** Changes the value, if it has been loaded. */
  update(change: (value: Value) => Value): Promise<void>;
  isInProgress(): boolean;
  hasResolved(): boolean;
  getState(): PromiseState<Value>;
};

/**
 * The methods ask for the deps and the state at each call and keep neither, so one controller can
 * serve a component through all its renders.
 */
export function PromiseState_controller<Value>(
  getDeps: () => GuardDeps,
  cell: StateCell<Value>,
  loading?: ComponentType,
): PromiseController<Value> {
  return {
    trigger: (load) => PromiseState_trigger(getDeps(), cell, load),
    cancel: () => PromiseState_cancel(cell.get()),
    render: (render) => PromiseState_render(getDeps(), cell.get(), render, loading),
    maybeGet: () => PromiseState_maybeGet(cell.get()),
    mustGet: () => PromiseState_mustGet(cell.get()),
    // Before the value is there, the mapping gives back the same state, and setting it again
    // changes nothing.
    update: (change) => cell.set(PromiseState_map(cell.get(), change)),
    isInProgress: () => cell.get().status === "in-progress",
    hasResolved: () => cell.get().status === "resolved",
    getState: () => cell.get(),
  };
}

export function PromiseState_cancelAll(controllers: Record<string, PromiseController<any>>): void {
  for (const controller of Object.values(controllers)) controller.cancel();
}

/**
 * States that were set but are not yet known to be in component.state. They are kept per component
 * and not per cell, because separate cells for the same field must see each other's changes:
 * PromiseState_triggerInComponent makes a new cell at each call.
 */
const unrendered = new WeakMap<object, Map<PropertyKey, PromiseState<any>>>();

/** The state field `key` of a class component as a cell. */
export function AppCore_stateCell<Value>(component: Component<any, any>, key: string): StateCell<Value> {
  const waiting = unrendered.get(component) ?? new Map<PropertyKey, PromiseState<Value>>();
  unrendered.set(component, waiting);
  whenGone(component);
  return {
    get: () => waiting.get(key) ?? component.state[key],
    set: async (state) => {
      // Comes before the first await, so a get() right after set() already sees the new state.
      waiting.set(key, state);
      await applyState(component, { [key]: state });
      // Compared by identity: if A and then B are set, the end of A's update must not remove B
      // while B still waits. A state that never reaches the component stays here, and get() goes
      // on answering with it.
      if (waiting.get(key) === component.state[key]) waiting.delete(key);
    },
  };
}

export function PromiseState_triggerInComponent<Value>(
  deps: Pick<GuardDeps, "reportError">,
  component: Component<any, any>,
  stateKey: string,
  load: () => Promise<Value>,
): Promise<Value> {
  return PromiseState_trigger(deps, AppCore_stateCell(component, stateKey), load);
}

/** One load of a function component. */
export function PromiseState_useState<Value>(
  deps: GuardDeps,
  loading?: ComponentType,
): PromiseController<Value> & { promiseState: PromiseState<Value> } {
  const [promiseState, show] = useState<PromiseState<Value>>(PromiseState_notTriggered);
  const latestDeps = useRef(deps);
  // The controller is made only once, so it reads the deps of the latest render through this ref.
  latestDeps.current = deps;
  const latestState = useRef(promiseState);
  const [controller] = useState(() =>
    PromiseState_controller<Value>(
      () => latestDeps.current,
      {
        get: () => latestState.current,
        set: async (state) => {
          // show() changes promiseState only at the next render. The ref is written first so that
          // a second trigger in the same handler finds the run it has to cancel.
          latestState.current = state;
          show(state);
        },
      },
      loading,
    ),
  );
  useEffect(() => () => controller.cancel(), [controller]);
  // The methods are closures that don't use this, so they still work after being spread into a new
  // object.
  return { ...controller, promiseState };
}

/** The same, with `load` started once when the component is first shown. */
export function PromiseState_useOnMount<Value>(
  deps: GuardDeps,
  load: () => Promise<Value>,
  loading?: ComponentType,
) {
  // The effect below has no keys, so it uses the load of the first render and ignores a different
  // one passed later.
  const controller = PromiseState_useState<Value>(deps, loading);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => void controller.trigger(load), []);
  return controller;
}
