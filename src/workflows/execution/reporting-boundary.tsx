import { AppCore__error__ErrorBoundary } from "../../app-core/error/error-boundary.tsx";
import type { GuardDeps } from "../../app-core/error/try-render.tsx";

/** Lets one element that cannot be drawn leave the others alone, and tells us of it. */
export class ReportingBoundary extends AppCore__error__ErrorBoundary {
  declare props: AppCore__error__ErrorBoundary["props"] & { deps: GuardDeps };

  override componentDidCatch(error: unknown) {
    this.props.deps.reportError(error);
  }
}
