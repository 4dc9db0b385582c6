import type { ReactNode } from "react";
import { classNames } from "../../../app-core/class-names.ts";
import type { CommonDeps } from "../../../app-core/common-deps.ts";
import { AppCore__page__TopBar } from "../../../app-core/page/top-bar.tsx";
import { AppCore__page__TopBarBackButton } from "../../../app-core/page/top-bar-buttons.tsx";
import { AppCore__page__TopBarTitle } from "../../../app-core/page/top-bar-title.tsx";
import { Settling } from "../../../app-core/ui/settling.tsx";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import "./execution-page.css";

type Props = {
  deps: CommonDeps;
  sectionId?: string;
  title?: string;
  showDone: boolean;
  isDoneDisabled: boolean;
  onBack: () => void;
  onDone: () => void;
  children?: ReactNode;
};

export function ExecutionPageTopBar(props: Props) {
  const { deps, sectionId, title, showDone, isDoneDisabled, onBack, onDone, children } = props;
  const doneButton = (
    <button
      type="button"
      id="AppCore__flow__ExecutionPageTopBar__done-button"
      className={classNames("AppCore__flow__ExecutionPageTopBar__done-button", isDoneDisabled && "disabled")}
      aria-disabled={isDoneDisabled}
      onClick={isDoneDisabled ? undefined : onDone}
    >
      {I18N_pick(deps.language, { enGB: "Done" })}
    </button>
  );
  return (
    <div data-title={title}>
      <AppCore__page__TopBar
        deps={deps}
        leftButton={
          <Settling step={sectionId} sinceTap>
            <AppCore__page__TopBarBackButton onClick={onBack} />
          </Settling>
        }
        rightButton={showDone && <Settling step={sectionId}>{doneButton}</Settling>}
      >
        <AppCore__page__TopBarTitle deps={deps} header={title} />
      </AppCore__page__TopBar>
      {children}
    </div>
  );
}
