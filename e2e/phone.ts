import type { Page } from "@playwright/test";
import { startAgain } from "./running-app.ts";

/**
 * From its next start on, the app runs in the shell of an Android phone, whose files and store outlast it. The camera
 * gives a new photo at once, or stays open until the system has ended the app: always, or after `leaveCameraOpen`.
 */
export const allowPhone = (page: Page, { isCameraLeftOpen = false } = {}) =>
  page.addInitScript((isLeftOpen) => {
    const photo = Uint8Array.from(
      atob(
        "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==",
      ),
      (character) => character.charCodeAt(0),
    );
    const capture = () =>
      isLeftOpen || (globalThis as any).isCameraLeftOpen
        ? new Promise(() => {})
        : Promise.resolve(`/${crypto.randomUUID()}.png`);
    const removed = (address: string) => `removed ${address}`;
    (globalThis as any).deviceShell = {
      ready: Promise.resolve(),
      device: { platform: "Android", uuid: "1" },
      folders: {},
      hideSplashScreen() {},
      restartStore: {
        get: async (key: string) => localStorage.getItem(key),
        set: async (key: string, value: string) => localStorage.setItem(key, value),
      },
      takePicture: capture,
      captureVideo: capture,
      resolveFile: async (address: string) => {
        if (localStorage.getItem(removed(address))) throw new Error("There is no such file");
        return {
          file: async () => new File([photo], address, { type: "image/png" }),
          remove: async () => localStorage.setItem(removed(address), "yes"),
        };
      },
    };
    const pendingResult = JSON.parse(sessionStorage.getItem("pending result") ?? "null");
    sessionStorage.removeItem("pending result");
    addEventListener("load", () =>
      document.dispatchEvent(Object.assign(new Event("resume"), { pendingResult })),
    );
  }, isCameraLeftOpen);

export const leaveCameraOpen = (page: Page) =>
  page.evaluate(() => {
    (globalThis as any).isCameraLeftOpen = true;
  });

/** The system has ended the app during a capture, and starts it again with what the camera gave. */
export async function startWithCapture(page: Page, result: unknown): Promise<void> {
  await page.evaluate((pending) => sessionStorage.setItem("pending result", JSON.stringify(pending)), {
    status: "OK",
    result,
  });
  await startAgain(page);
}

/** The same, but the shell hands the capture over when its page shows already. */
export async function startBeforeCapture(page: Page, pageShows: () => Promise<void>, result: unknown) {
  await startAgain(page);
  await pageShows();
  await page.evaluate(
    (pendingResult) => void document.dispatchEvent(Object.assign(new Event("resume"), { pendingResult })),
    { status: "OK", result },
  );
}
