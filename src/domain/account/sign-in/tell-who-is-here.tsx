import type { ReactNode } from "react";
import { Base_select } from "../../../app-core/select.tsx";
import { UI_okDialog } from "../../../app-core/ui/dialog.tsx";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { User_get } from "../../../session/user.ts";

/** Somebody has signed in on a device that another person still uses: they must not take its pages for their own. */
export function tellWhoIsHere(): void {
  const name = User_get()?.name;
  if (!name) return;
  UI_okDialog(
    inLoadedTexts(() => I18N_pickCurrent({ enGB: "Somebody is signed in already" })),
    inLoadedTexts(() => (
      <>
        <p>
          {I18N_pickCurrent({ enGB: "Signed in on this device:" })} <b>{name}</b>
        </p>
        <p>{I18N_pickCurrent({ enGB: "They must log out before somebody else can log in." })}</p>
      </>
    )),
  );
}

/** A start of the app gets here before it has the texts of the person's language. */
const inLoadedTexts = (show: () => ReactNode) => Base_select(({ textsIn }) => ({ textsIn }), show);
