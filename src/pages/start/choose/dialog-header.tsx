/*
 * Draws the top bar with a close button and a title in capitals, and the search box below it. It
 * holds no state: the term comes in as a prop, and each change goes out through onSearch, so the
 * text in the box follows only when the parent passes the new term back.
 */
import type { MouseEvent } from "react";
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { AppCore__page__TopBar } from "../../../app-core/page/top-bar.tsx";
import { AppCore__page__TopBarCloseButton } from "../../../app-core/page/top-bar-buttons.tsx";
import { AppCore__page__TopBarTitle } from "../../../app-core/page/top-bar-title.tsx";
import { AppCore__ui__SearchBox } from "../../../app-core/ui/search-box.tsx";
import { I18N_inCapitals } from "../../../i18n/capitals.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";

type Props = { searchTerm: string; onSearch: (text: string) => void; onClose: (event: MouseEvent) => void };

export function DialogHeader({ searchTerm, onSearch, onClose }: Props) {
  const deps = Base_commonDeps();
  // The browser's default action for the click is stopped before the event is handed on, so
  // onClose can do its work without it.
  const close = (event: MouseEvent) => {
    event.preventDefault();
    onClose(event);
  };
  const title = I18N_inCapitals(I18N_pickCurrent({ enGB: "Start task" }));
  return (
    <>
      <AppCore__page__TopBar deps={deps} leftButton={<AppCore__page__TopBarCloseButton onClick={close} />}>
        <AppCore__page__TopBarTitle deps={deps} header={title} />
      </AppCore__page__TopBar>
      <div className="WF_ChooseWorkflow_searchSection">
        <AppCore__ui__SearchBox
          deps={deps}
          searchTerm={searchTerm}
          placeholder={I18N_pickCurrent({ enGB: "Search" })}
          onChange={onSearch}
        />
      </div>
    </>
  );
}
