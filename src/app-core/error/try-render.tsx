import type { ReactNode } from "react";
import type { CommonDeps } from "../common-deps.ts";
import { AppCore__page__Page } from "../page/page.tsx";
import { AppCore__error__RenderErrorMessage, type ErrorCardDeps } from "./render-error-message.tsx";

export type GuardDeps = ErrorCardDeps & Pick<CommonDeps, "reportError">;

/** Catches what `render` itself throws. Failures of the elements it returns belong to an error boundary. */
export function AppCore_tryRender(deps: GuardDeps, render: () => ReactNode): ReactNode {
  try {
    return render();
  } catch (error) {
    deps.reportError(error);
    return <AppCore__error__RenderErrorMessage {...deps} />;
  }
}

/** As above, with the card inside a page that keeps its header and its way back. */
export function AppCore_tryRenderPage(
  deps: GuardDeps,
  header: ReactNode,
  render: () => ReactNode,
): ReactNode {
  try {
    return render();
  } catch (error) {
    deps.reportError(error);
    return (
      <AppCore__page__Page deps={deps} header={header}>
        <AppCore__error__RenderErrorMessage {...deps} />
      </AppCore__page__Page>
    );
  }
}
