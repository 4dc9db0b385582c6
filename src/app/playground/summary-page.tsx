/*
 * Gives a summary its page frame and lays out its entries. UI_SummaryPage builds a top bar from
 * the click handlers it gets and puts the content in a scrolling page with an optional footer;
 * UI_SummaryContent is used inside it for entries with lines between them. The two do not depend
 * on each other.
 */
import { Fragment, type ReactNode } from "react";
import { classNames } from "../../app-core/class-names.ts";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { AppCore_tryRender } from "../../app-core/error/try-render.tsx";
import { AppCore__page__Page } from "../../app-core/page/page.tsx";
import { AppCore__page__TopBar } from "../../app-core/page/top-bar.tsx";
import {
  AppCore__page__TopBarBackButton,
  AppCore__page__TopBarOptionsButton,
} from "../../app-core/page/top-bar-buttons.tsx";
import "./playground.css";

type Props = {
  /**
   * A button appears in the top bar only if its handler is given.
   */
  onBackClick?: () => void;
  onOptionsClick?: () => void;
  footer?: ReactNode;
  /**
   * A function, handed on uncalled, so that the content is built inside AppCore_tryRender and not
   * while the parent renders.
   */
  children: () => ReactNode;
};

export function UI_SummaryPage({ onBackClick, onOptionsClick, footer, children }: Props) {
  const deps = Base_commonDeps();
  const header = (
    <AppCore__page__TopBar
      deps={deps}
      leftButton={onBackClick && <AppCore__page__TopBarBackButton onClick={onBackClick} />}
      rightButton={onOptionsClick && <AppCore__page__TopBarOptionsButton onClick={onOptionsClick} />}
    />
  );
  return (
    <div className="UI_SummaryPage">
      <AppCore__page__Page deps={deps} header={header} footer={footer}>
        <div className="UI_SummaryPage_content">{AppCore_tryRender(deps, children)}</div>
      </AppCore__page__Page>
    </div>
  );
}

/** Draws a line between the entries that there are. */
export function UI_SummaryContent({ items }: { items: ReactNode }) {
  // Anything but an array is shown as it is, without a divider.
  return <div className="UI_SummaryContent">{Array.isArray(items) ? withDividers(items) : items}</div>;
}

function withDividers(items: ReactNode[]) {
  // Filtering comes before numbering, so gaps get no line: ["a", null, "b"] leaves a at 0 and b at
  // 1, and only b has a divider above it. Any falsy entry is dropped, the number 0 and an empty
  // text included.
  return items.filter(Boolean).map((item, at) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: an entry has nothing but its place
    <Fragment key={at}>
      {at > 0 && <UI_SummaryDivider />}
      <div>{item}</div>
    </Fragment>
  ));
}

export function UI_SummaryDivider(props: { className?: string }) {
  return <hr className={classNames(props.className, "UI_SummaryDivider")} />;
}
