import { type ReactNode, useContext } from "react";
import { AppCore__error__ErrorBoundary } from "../error/error-boundary.tsx";
import type { ErrorCardDeps } from "../error/render-error-message.tsx";
import { Settling } from "../ui/settling.tsx";
import { PageArea } from "./page-area.tsx";
import { PagePath } from "./page-path.ts";
import "./page.css";

type Props = {
  deps: ErrorCardDeps;
  /** Names the document where several pages share a heading. */
  title?: string;
  header?: ReactNode;
  hideHeader?: boolean;
  leftContent?: ReactNode;
  children?: ReactNode;
  footer?: ReactNode;
  hideFooter?: boolean;
};

/** The frame of a screen. A failure in one area leaves the others working. On the next path all are tried again. */
export function AppCore__page__Page({
  deps,
  title,
  header,
  hideHeader,
  leftContent,
  children,
  footer,
  hideFooter,
}: Props) {
  const path = useContext(PagePath);
  const guarded = (area: ReactNode) => (
    <AppCore__error__ErrorBoundary deps={deps} retryFor={path}>
      {area}
    </AppCore__error__ErrorBoundary>
  );
  return (
    <PageArea path={path} title={title}>
      {!hideHeader && (
        <Settling step={path} sinceTap>
          <div className="AppCore__page__Page__header">{guarded(header)}</div>
        </Settling>
      )}
      <div className="AppCore__page__Page__content">
        {guarded(leftContent)}
        <main className="AppCore__page__Page__body">
          <Settling step={path}>{guarded(children)}</Settling>
        </main>
      </div>
      {!hideFooter && <div className="AppCore__page__Page__footer">{guarded(footer)}</div>}
    </PageArea>
  );
}
