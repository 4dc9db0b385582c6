import type { ReactNode } from "react";
import { AppCore__error__ErrorBoundary } from "../error/error-boundary.tsx";
import type { ErrorCardDeps } from "../error/render-error-message.tsx";
import "../../css/page.css";

type Props = {
  deps: ErrorCardDeps;
  header?: ReactNode;
  hideHeader?: boolean;
  leftContent?: ReactNode;
  children?: ReactNode;
  footer?: ReactNode;
  hideFooter?: boolean;
};

/**
 * The frame of a screen; a failure in one area leaves the others working. An area keeps its error card:
 * give the frame a `key` per record when the page moves from one record to the next.
 */
export function AppCore__page__Page({
  deps,
  header,
  hideHeader,
  leftContent,
  children,
  footer,
  hideFooter,
}: Props) {
  const guarded = (area: ReactNode) => (
    <AppCore__error__ErrorBoundary deps={deps}>{area}</AppCore__error__ErrorBoundary>
  );
  return (
    <div className="AppCore__page__Page">
      {!hideHeader && <div className="AppCore__page__Page__header">{guarded(header)}</div>}
      <div className="AppCore__page__Page__content">
        {guarded(leftContent)}
        <main className="AppCore__page__Page__body">{guarded(children)}</main>
      </div>
      {!hideFooter && <div className="AppCore__page__Page__footer">{guarded(footer)}</div>}
    </div>
  );
}
