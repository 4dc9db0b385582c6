/*
 * Reads the newest notifications from the device database once on mount, together with the
 * profiles of the users they name, and lists them in the usual page frame. Rows and profiles are
 * loaded in one step, so a row has its names when it first appears. An empty list gives way to its
 * own element.
 */
import { Fragment } from "react";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { AppCore_tryRender } from "../../app-core/error/try-render.tsx";
import { AppCore__page__Page } from "../../app-core/page/page.tsx";
import { AppCore__page__TopBar } from "../../app-core/page/top-bar.tsx";
import { AppCore__page__TopBarTitle } from "../../app-core/page/top-bar-title.tsx";
import { PromiseState_useOnMount } from "../../app-core/ui/promise-state.tsx";
import { Util_mapBy } from "../../base/util/collections.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { notifications } from "../../storage/main-db/main-db.ts";
import { AppCore__page__BottomBar } from "../frame/bottom-bar.tsx";
import { renderNotification } from "./notifications/notification-row.tsx";
import { Noti_fetchNotificationUsers } from "./notifications/notification-users.ts";
import "./notifications.css";

const shownAtMost = 100;

/** Lists what concerns the person, newest first. */
export function Noti_NotificationsPage() {
  const deps = Base_commonDeps();
  const loaded = PromiseState_useOnMount(deps, loadNewest);
  // AppCore_tryRender wraps one row at a time, so a record that throws while rendering shows an
  // error in its own place and the others stay.
  return (
    <AppCore__page__Page
      deps={deps}
      header={
        <AppCore__page__TopBar deps={deps}>
          <AppCore__page__TopBarTitle deps={deps} header={I18N_pickCurrent({ enGB: "Notifications" })} />
        </AppCore__page__TopBar>
      }
      footer={AppCore__page__BottomBar("notifications")}
    >
      {loaded.render(({ newest, users }) =>
        newest.length === 0 ? (
          <quelby-no-notifications lang={deps.language} />
        ) : (
          <div className="Noti_NotificationsPage">
            {newest.map((one) => (
              <Fragment key={one.id}>
                {AppCore_tryRender(deps, () => renderNotification(deps, one, users))}
              </Fragment>
            ))}
          </div>
        ),
      )}
    </AppCore__page__Page>
  );
}

async function loadNewest() {
  // The limit applies after the reversal: with 152 rows it takes the last hundred by createdAt,
  // not the first.
  const newest = await notifications().orderBy("createdAt").reverse().limit(shownAtMost).toArray();
  // The users depend on the rows just read, so this cannot run beside the query. Keyed by userId,
  // they can be looked up by a row's actor and assignee.
  return { newest, users: Util_mapBy(await Noti_fetchNotificationUsers(newest), "userId") };
}
