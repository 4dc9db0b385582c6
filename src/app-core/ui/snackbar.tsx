import { Plat_vibrate } from "../../base/device/vibration.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { Util_sleep } from "../../base/util/async.ts";
import { Snackbar } from "../controls/snackbar.tsx";
import { Base_select } from "../select.tsx";

const showFor = 2000;
const pause = 500;

/** Shows a short message at the foot of the screen, after those that already wait. */
export function UI_showSnackbar(message: string, { vibrate = Plat_vibrate } = {}): void {
  vibrate(50);
  DS_setData("SnackbarMessage", (data) => ({ snackbarMessages: [...data.snackbarMessages, message] }));
}

/** Mounted once, for as long as the page lives. */
export function UI_SnackbarHost() {
  return Base_select(
    (data) => ({ messages: data.snackbarMessages, isSwitching: data.snackbarIsSwitching }),
    ({ messages, isSwitching }) => (
      <Snackbar
        open={messages.length > 0 && !isSwitching}
        message={messages[0] ?? ""}
        autoHideDuration={showFor}
        onRequestClose={UI_nextSnackbar}
      />
    ),
  );
}

/** Takes the shown message away, and after a pause the next one opens. */
export async function UI_nextSnackbar(): Promise<void> {
  if (DS_getData().snackbarIsSwitching) return;
  DS_setData("SnackbarMessageSwitchStart", () => ({ snackbarIsSwitching: true }));
  await Util_sleep(pause);
  if (!DS_getData().snackbarIsSwitching) return; // a logout emptied the list; what is there now is new
  DS_setData("SnackbarMessageSwitchEnd", (data) => ({
    snackbarMessages: data.snackbarMessages.slice(1),
    snackbarIsSwitching: false,
  }));
}
