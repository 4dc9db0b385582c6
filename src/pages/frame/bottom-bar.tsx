/*
 * Draws the tab bar, with three tabs and a button that starts a workflow. The bar redraws from the
 * unread notifications in the data store, while the active tab comes from the caller. The start
 * button keeps its own status, because the code of its dialog is loaded separately and that can
 * fail.
 */
import { type ReactNode, useEffect, useState } from "react";
import { Base_select } from "../../app-core/select.tsx";
import { AppCore__ui__SearchIcon, AppCore__ui__WarningIcon } from "../../app-core/ui/icons.tsx";
import { AppCore__ui__Spinner } from "../../app-core/ui/spinner.tsx";
import { AppCore_waitForIdle } from "../../app-core/ui/waits.ts";
import { err } from "../../base/log/crash-report.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Rout_toNotifications } from "../../router/routes/notifications.ts";
import { Rout_toSearch } from "../../router/routes/search.ts";
import { Rout_toTodo } from "../../router/routes/todo.ts";
import { searchReturn, todoReturn } from "../../router/tab-returns.ts";
import type { StartContext } from "../start/start-dialog.tsx";
import { PlusIcon, TodoIcon } from "./tab-icons.tsx";
import "./nav.css";

type Tab = "todo" | "search" | "notifications";

/** The tab bar of the main pages. `startContext` is for the reports that are started here. */
export function AppCore__page__BottomBar(activeTab: Tab, startContext?: StartContext): ReactNode {
  return Base_select(
    ({ unreadNotifications }) => ({ unread: unreadNotifications.length }),
    ({ unread }) => (
      <nav className="AppCore__page__BottomBar">
        <TabButton
          label={I18N_pickCurrent({ enGB: "To-do" })}
          icon={<TodoIcon />}
          active={activeTab === "todo"}
          onClick={() => (activeTab === "todo" ? Rout_toTodo() : todoReturn.consume(Rout_toTodo))}
        />
        <TabButton
          label={I18N_pickCurrent({ enGB: "Search" })}
          icon={<AppCore__ui__SearchIcon size={28} />}
          active={activeTab === "search"}
          onClick={() => (activeTab === "search" ? Rout_toSearch() : searchReturn.consume(Rout_toSearch))}
        />
        <TabButton
          label={I18N_pickCurrent({ enGB: "Notifications" }) + (unread ? ` (${unread})` : "")}
          icon={
            <quelby-notification-bell
              active={activeTab === "notifications" ? "true" : "false"}
              count={unread}
            />
          }
          active={activeTab === "notifications"}
          onClick={Rout_toNotifications}
        />
        <StartButton startContext={startContext} />
      </nav>
    ),
  );
}

type TabProps = { label: string; icon: ReactNode; active: boolean; onClick: () => void };

/**
 * The button shows an icon alone, so `label` is the only name a screen reader gets. An undefined
 * `aria-current` leaves the attribute out for the inactive tabs.
 */
function TabButton({ label, icon, active, onClick }: TabProps) {
  return (
    <button
      type="button"
      className={`AppCore__page__BottomBar__tab${active ? " active" : ""}`}
      aria-label={label}
      aria-current={active ? "page" : undefined}
      onClick={onClick}
    >
      {icon}
    </button>
  );
}

/**
 * The dynamic import keeps the dialog's code out of the bar's own. The import of `StartContext`
 * above is a type only, and loads nothing. Once loaded, the module is reused by later calls.
 */
const loadDialog = () => import("../start/start-dialog.tsx");

function StartButton({ startContext }: { startContext?: StartContext }) {
  const [status, setStatus] = useState<"ready" | "loading" | "failed">("ready");
  // Fetches the dialog ahead of the first tap, but only when the app is idle. It leaves `status`
  // alone, so a failure here does not show a warning for something nobody asked for.
  useEffect(() => {
    AppCore_waitForIdle()
      .then(loadDialog)
      .catch(() => {}); // tried again with the tap
  }, []);
  // The spinner is set before the first wait and stays until the dialog's own promise is done, not
  // just until its code is there. A failed import and a failed opening both end in the warning
  // icon, and another tap starts over from "loading".
  const open = async () => {
    setStatus("loading");
    try {
      const { WF_openWorkflowDialog } = await loadDialog();
      await WF_openWorkflowDialog(startContext);
      setStatus("ready");
    } catch (error) {
      setStatus("failed");
      // The error is reported here and not thrown on, since nothing awaits a click handler.
      err(error);
    }
  };
  return (
    <button
      type="button"
      className={`AppCore__page__BottomBar__start ${status}`}
      aria-label={I18N_pickCurrent({ enGB: "Start a workflow" })}
      aria-busy={status === "loading"}
      onClick={open}
    >
      {status === "ready" && <PlusIcon />}
      {status === "loading" && <AppCore__ui__Spinner size={28} thickness={2} color="#95a5b4" />}
      {status === "failed" && <AppCore__ui__WarningIcon />}
    </button>
  );
}
