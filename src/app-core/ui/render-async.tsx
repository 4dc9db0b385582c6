// biome-ignore-all lint/correctness/useHookAtTopLevel: the hooks here carry the prefix of their area
import { type ComponentType, type ReactNode, useEffect } from "react";
import { Base_Component } from "../base-component.tsx";
import { Base_commonDeps } from "../common-deps.ts";
import { AppCore__error__ErrorBoundary } from "../error/error-boundary.tsx";
import type { GuardDeps } from "../error/try-render.tsx";
import {
  AppCore_stateCell,
  type PromiseState,
  PromiseState_cancel,
  PromiseState_notTriggered,
  PromiseState_render,
  PromiseState_triggerInComponent,
  PromiseState_useState,
} from "./promise-state.tsx";

/** Runs after renders in which a key changed. What an asynchronous effect returns is no clean-up. */
export function AppCore_useEffect(effect: () => unknown, keys: unknown[]): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller names the keys
  useEffect(() => void effect(), keys);
}

type AsyncProps<Value> = {
  deps: GuardDeps;
  cacheKey: unknown;
  fetch: () => Promise<Value>;
  render: (value: Value) => ReactNode;
  loading?: ComponentType;
};

/** Loads when first shown and whenever `cacheKey` changes, and shows what came. */
export function AppCore_renderAsync<Value>(
  deps: GuardDeps,
  cacheKey: unknown,
  fetch: () => Promise<Value>,
  render: (value: Value) => ReactNode,
  loading?: ComponentType,
) {
  return (
    <AppCore__error__ErrorBoundary deps={deps}>
      <AsyncValue {...{ deps, cacheKey, fetch, render, loading }} />
    </AppCore__error__ErrorBoundary>
  );
}

function AsyncValue<Value>({ deps, cacheKey, fetch, render, loading }: AsyncProps<Value>) {
  const controller = PromiseState_useState<Value>(deps, loading);
  AppCore_useEffect(() => controller.trigger(fetch), [cacheKey]);
  return controller.render(render);
}

type PromiseProps<Value> = { promise?: Promise<Value> | null; render: (value: Value) => ReactNode };

/** Shows what a promise gives. Promises are told apart by identity: don't make a new one at each render. */
export function AppCore_renderPromise<Value>(
  promise: Promise<Value> | null | undefined,
  render: (value: Value) => ReactNode,
) {
  return <PromisedValue promise={promise} render={render as (value: unknown) => ReactNode} />;
}

class PromisedValue extends Base_Component<PromiseProps<unknown>, { promiseState: PromiseState<unknown> }> {
  override state = { promiseState: PromiseState_notTriggered as PromiseState<unknown> };

  override componentDidMount() {
    this.follow();
  }

  override componentDidUpdate(previous: PromiseProps<unknown>) {
    if (previous.promise !== this.props.promise) this.follow();
  }

  override componentWillUnmount() {
    PromiseState_cancel(AppCore_stateCell(this, "promiseState").get());
  }

  tryRender() {
    return PromiseState_render(Base_commonDeps(), this.state.promiseState, this.props.render);
  }

  private follow() {
    const { promise } = this.props;
    if (promise) PromiseState_triggerInComponent(Base_commonDeps(), this, "promiseState", () => promise);
  }
}
