import { Component, type ReactNode } from "react";
import { AppCore__error__RenderErrorMessage, type ErrorCardDeps } from "./render-error-message.tsx";

/** Shows the error card from the first failure below it until it leaves the screen. Reports nothing. */
export class AppCore__error__ErrorBoundary extends Component<
  { deps: ErrorCardDeps; children?: ReactNode },
  { hasError: boolean }
> {
  override state = { hasError: false };

  static getDerivedStateFromError() {
    return { hasError: true };
  }

  override render() {
    const { deps, children } = this.props;
    if (!this.state.hasError) return children;
    return <AppCore__error__RenderErrorMessage {...deps} />;
  }
}
