import type { ReactNode } from "react";
import { classNames } from "../../../app-core/class-names.ts";
import type { CommonDeps } from "../../../app-core/common-deps.ts";
import { AppCore__error__ErrorBoundary } from "../../../app-core/error/error-boundary.tsx";

type Props = { deps: CommonDeps; item: object; isOverdue?: boolean; children: ReactNode };

/** An item's place in a list. An item that cannot be drawn shows the error card there, and hides no other. */
export function Row({ deps, item, isOverdue, children }: Props) {
  return (
    <li className={classNames("Todo_ToDoPage_item", isOverdue && "Todo_ToDoPage_item--overdue")}>
      <AppCore__error__ErrorBoundary deps={deps} onError={deps.reportError} retryFor={item}>
        {children}
      </AppCore__error__ErrorBoundary>
    </li>
  );
}
