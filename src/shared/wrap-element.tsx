import {
  type ComponentType,
  createElement,
  isValidElement,
  memo,
  type ReactNode,
  useLayoutEffect,
  useRef,
} from "react";
import type { EventedElement } from "./element.ts";

type HostProps = { className?: string; children?: ReactNode };

/**
 * A React component that hosts a custom element. Properties become attributes that hold their JSON text;
 * those named like one of the element's `events` are called with the event's detail.
 */
export function Shared_wrapElement<Props extends object>(elementClass: {
  readonly tagName: string;
}): ComponentType<Props & HostProps> {
  const { tagName } = elementClass;
  return memo((props) => createElement(HostedElement, { tagName, props }));
}

function HostedElement({ tagName, props }: { tagName: string; props: HostProps & Record<string, unknown> }) {
  const element = useRef<EventedElement>(null);
  const current = useRef<Record<string, unknown>>({});

  // React would set a property where the element has a member of that name, so this sets the attributes.
  useLayoutEffect(() => {
    const previous = current.current;
    current.current = props;
    setAttributes(element.current!, previous, props);
  }, [props]);

  useLayoutEffect(() => {
    const host = element.current!;
    const listeners = (host.events ?? []).map((name) => {
      const listener = (event: Event) => {
        const callback = current.current[name];
        if (typeof callback === "function") callback((event as CustomEvent).detail);
      };
      host.addEventListener(name, listener);
      return { name, listener };
    });
    return () => {
      for (const { name, listener } of listeners) host.removeEventListener(name, listener);
    };
  }, []);

  return createElement(tagName, { ref: element, class: props.className }, props.children);
}

function setAttributes(
  element: EventedElement,
  previous: Record<string, unknown>,
  props: Record<string, unknown>,
): void {
  for (const name of new Set([...Object.keys(previous), ...Object.keys(props)])) {
    if (previous[name] === props[name] || name === "className" || name === "children") continue;
    if (element.events?.includes(name)) continue;
    const text = isValidElement(props[name]) ? undefined : JSON.stringify(props[name]);
    if (text === undefined) element.removeAttribute(name);
    else element.setAttribute(name, text);
  }
}
