import type { Component } from "react";

const departures = new WeakMap<Component, Promise<void>>();

/** Resolves when the component leaves the screen. Call it before that. */
export function whenGone(component: Component<any, any>): Promise<void> {
  const known = departures.get(component);
  if (known) return known;
  const gone = new Promise<void>((resolve) => {
    const leave = component.componentWillUnmount;
    component.componentWillUnmount = () => {
      resolve();
      leave?.call(component);
    };
  });
  departures.set(component, gone);
  return gone;
}

/**
 * Resolves when the new state is on the screen. React says nothing any more to a component that has gone: then it
 * resolves too, so that what its caller does next is not left out.
 */
export function applyState(component: Component<any, any>, changes: object): Promise<void> {
  const applied = new Promise<void>((resolve) => component.setState(changes, resolve));
  return Promise.race([applied, whenGone(component)]);
}
