/*
 * Runs the device page in a browser against real device storage, and follows one form through
 * typing, clearing and saving. The steps build on each other: the last save relies on the minutes
 * stored by the one before.
 */
import { beforeAll, expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { openDatabases } from "../../../test/signed-in-device.ts";
import { DeviceDB_lookup } from "../../storage/device-db/device-db.ts";
import { Sett_Device } from "./device.tsx";

beforeAll(openDatabases);

const stored = () => DeviceDB_lookup("inactivitySettings").get();

test("the minutes can be typed with a fraction, are at least one, and are needed only to log out", async () => {
  await render(<Sett_Device onBack={() => {}} />);
  const box = page.getByRole("checkbox", { name: "Logout when inactive" });
  const minutes = page.getByLabelText("Logout after (mins)");
  const save = page.getByRole("button", { name: "Save" });
  await box.click();
  await expect.element(minutes).toHaveValue(5);

  // Below one, so the form refuses the text and the box shows 5 again.
  await minutes.fill("0.5");
  await expect.element(minutes).toHaveValue(5);
  await minutes.clear();
  await expect.element(save).toBeDisabled();
  await userEvent.type(minutes, "1.5");
  await save.click();
  await expect.poll(stored).toEqual({ on: true, timeInMins: 1.5 });

  // Clearing empties the text only. The form still holds 1.5, and with the box unticked it can be
  // saved and stores that number.
  await minutes.clear();
  await box.click();
  await save.click();
  await expect.poll(stored).toEqual({ on: false, timeInMins: 1.5 });
});
