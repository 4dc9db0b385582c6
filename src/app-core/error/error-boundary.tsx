import { Component, type ReactNode } from "react";
import { AppCore__error__RenderErrorMessage, type ErrorCardDeps } from "./render-error-message.tsx";

type Props = {
  deps: ErrorCardDeps;
  /** Gets each failure. Without it failures are not reported. */
  onError?: (error: unknown) => void;
  /** When this changes, the children are tried again. */
  retryFor?: unknown;
  /** What to show instead of the error card alone. */
  fallback?: ReactNode;
  children?: ReactNode;
};

/** Shows the error card from the first failure below it until it leaves the screen or tries again. */
export class AppCore__error__ErrorBoundary extends Component<Props, { hasError: boolean; tried: unknown }> {
  override state = { hasError: false, tried: this.props.retryFor };

  static getDerivedStateFromError() {
    return { hasError: true };
  }

  static getDerivedStateFromProps({ retryFor }: Props, { tried }: { tried: unknown }) {
    return Object.is(retryFor, tried) ? null : { hasError: false, tried: retryFor };
  }

  override componentDidCatch(error: unknown) {
    this.props.onError?.(error);
  }

  override render() {
    const { deps, fallback, children } = this.props;
    if (!this.state.hasError) return children;
    return fallback ?? <AppCore__error__RenderErrorMessage {...deps} />;
  }
}
