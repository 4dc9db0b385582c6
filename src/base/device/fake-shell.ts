/*
 * Builds a shell that keeps its state in memory, with a new call list and a new store for each
 * call. Most services note their name and arguments in `calls` and resolve to a fixed answer.
 * Members in `own` are spread last and replace the defaults, so a replaced service records nothing
 * unless it does so itself.
 */
import type { DeviceShell } from "./shell.ts";

/** A device shell for tests: it writes down what it is asked, and gives harmless answers. */
export function fakeShell(platform: "iOS" | "Android", own: Partial<DeviceShell> = {}) {
  const calls: unknown[][] = [];
  const stored = new Map<string, string>();
  // Makes one recording service: `vibrate(100)` adds `["vibrate", 100]` to `calls`.
  const record =
    <Answer>(name: string, answer: Answer) =>
    async (...args: unknown[]) => {
      calls.push([name, ...args]);
      return answer;
    };
  const shell: DeviceShell = {
    ready: Promise.resolve(),
    device: { platform, uuid: "device-1" },
    folders: { application: "file:///app", data: "file:///data/", documents: null, externalData: null },
    exitApp: record("exitApp", undefined),
    hideSplashScreen: record("hideSplashScreen", undefined),
    vibrate: record("vibrate", undefined),
    playSound: record("playSound", undefined),
    takePicture: record("takePicture", "/picture.jpg"),
    captureVideo: record("captureVideo", [{ fullPath: "/clip.mp4" }]),
    // No file exists by default, so a test that reads one must pass its own `resolveFile`.
    resolveFile: () => Promise.reject(new Error("There is no such file")),
    downloadFile: record("downloadFile", undefined),
    openFile: record("openFile", undefined),
    chooseFile: record("chooseFile", null),
    scanBarcode: record("scanBarcode", {}),
    restartStore: {
      // A key that was never set gives null, not undefined.
      get: async (key) => stored.get(key) ?? null,
      set: async (key, value) => void stored.set(key, value),
    },
    ...own,
  };
  return { shell, calls };
}
