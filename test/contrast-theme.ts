import { onTestFinished } from "vitest";
import { cdp } from "vitest/browser";

const setTheme = (value: string) =>
  cdp().send("Emulation.setEmulatedMedia", { features: [{ name: "forced-colors", value }] });

/** Shows the page as people with a contrast theme see it, until the test ends. */
export async function useContrastTheme(): Promise<void> {
  onTestFinished(async () => void (await setTheme("")));
  await setTheme("active");
}
