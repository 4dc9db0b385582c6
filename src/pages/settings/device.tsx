/*
 * Edits the inactivity logout, which is stored on the device and not in the account. The form is
 * loaded once on mount and holds the minutes twice: as the text in the field and as the last valid
 * number. Typing changes both, saving writes only the number, and the inactivity check then runs
 * with the new settings.
 */
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { CheckBox } from "../../app-core/controls/check-box.tsx";
import { TextField } from "../../app-core/controls/text-field.tsx";
import { PromiseState_useOnMount } from "../../app-core/ui/promise-state.tsx";
import { UI_showSnackbar } from "../../app-core/ui/snackbar.tsx";
import { Auth_checkInactivity, Auth_getInactivitySettings } from "../../domain/account/inactivity.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { DeviceDB_lookup } from "../../storage/device-db/device-db.ts";
import type { InactivitySettings } from "../../storage/rows/device-settings.ts";
import { PageForm, PageTitle, type SettingsPageProps } from "./parts/page.tsx";

/** With the minutes as typed: "1." is on its way to "1.5". */
type Form = InactivitySettings & { typed: string };

async function load(): Promise<Form> {
  const settings = await Auth_getInactivitySettings();
  return { ...settings, typed: String(settings.timeInMins) };
}

/**
 * `typed` belongs to the form alone and is left out of the stored row.
 */
async function save({ on, timeInMins }: Form): Promise<void> {
  await DeviceDB_lookup("inactivitySettings").set({ on, timeInMins });
  UI_showSnackbar(I18N_pickCurrent({ enGB: "Your device settings have been updated" }));
  // Runs after the write, so that it can find the new settings; nothing here waits for its result.
  void Auth_checkInactivity();
}

/** What holds for everybody who uses this device. */
export function Sett_Device({ onBack }: SettingsPageProps) {
  const form = PromiseState_useOnMount(Base_commonDeps(), load);
  const type = (typed: string) => {
    const minutes = Number.parseFloat(typed);
    // An empty field parses to NaN, which is not below 1 and so passes, while "0.5" is refused and
    // the field keeps its text.
    if (minutes < 1) return;
    // NaN is falsy, so clearing a field that held 5 gives `typed` "" and leaves `timeInMins` at 5.
    form.update((before) => ({ ...before, typed, timeInMins: minutes || before.timeInMins }));
  };
  return (
    <>
      <PageTitle onBack={onBack}>{I18N_pickCurrent({ enGB: "Device" })}</PageTitle>
      {form.render(({ on, typed }) => (
        <PageForm canSave={!on || typed !== ""} onSave={() => save(form.mustGet())}>
          <CheckBox
            label={I18N_pickCurrent({ enGB: "Logout when inactive" })}
            checked={on}
            onChange={(checked) => form.update((before) => ({ ...before, on: checked }))}
          />
          {on && (
            <TextField
              type="number"
              label={I18N_pickCurrent({ enGB: "Logout after (mins)" })}
              value={typed}
              onChange={type}
            />
          )}
        </PageForm>
      ))}
    </>
  );
}
