/*
 * Checks which file `Plat_playSound` picks and whether the page's player or the shell plays it,
 * mostly with fakes; one test loads the real audio files. The order of the tests matters: the
 * first needs `soundThemes` still empty, and the group's `beforeAll` then fills it for good.
 * Failures reach `reportError` through a promise, so tests wait for `settled` before they look at
 * it.
 */
import { beforeAll, beforeEach, describe, expect, test, vi } from "vitest";
import { DS_setData } from "../store/data-store.ts";
import { fakeShell } from "./fake-shell.ts";
import { Plat_initSounds, Plat_playSound, soundThemes } from "./sounds.ts";

const reportError = vi.fn();
const player = { src: "", play: vi.fn(async () => {}) } as unknown as HTMLAudioElement;

/** Lets failures come out that are reported a little later. */
const settled = () => new Promise((resolve) => setTimeout(resolve));

function signIn(audioTheme?: string) {
  const user = { id: 1, prefs: { audio_theme: audioTheme } };
  DS_setData("UserFetched", () => ({ user }));
}

beforeEach(() => {
  localStorage.clear();
  player.src = "";
  vi.clearAllMocks();
  // The signed-in user is kept in a shared store, so without this a theme chosen in one test would
  // decide the next.
  DS_setData("LoggedOut", () => ({ user: null }));
});

test("before the sounds are there, a sound is reported and not played", async () => {
  Plat_playSound("splash", null, { player, reportError });
  await settled();
  expect(reportError).toHaveBeenCalledOnce();
  expect(player.play).not.toHaveBeenCalled();
});

describe("once the sounds are there", () => {
  beforeAll(Plat_initSounds);

  // A wished theme wins before `preferredTheme` is asked, so in the fourth row "bright" isn't
  // stored. In the last row the unknown theme has no entry: `play` returns before it touches the
  // player, and nothing is reported.
  test.each([
    // wished theme, the person's, the stored one, what plays, what is stored afterwards
    [undefined, "bright", null, "audio/bright/splash.mp3", "bright"],
    [undefined, undefined, "bright", "audio/bright/splash.mp3", "bright"],
    [undefined, undefined, null, "audio/default/splash.mp3", null],
    ["default", "bright", null, "audio/default/splash.mp3", null],
    ["no such theme", undefined, null, "", null],
  ])("theme %s, with %s chosen and %s stored, plays %j", async (theme, chosen, stored, path, storedAfter) => {
    if (stored) localStorage.setItem("audio_theme", stored);
    if (chosen) signIn(chosen);
    Plat_playSound("splash", theme, { player, reportError });
    await settled();
    expect(player.src).toBe(path);
    expect(localStorage.getItem("audio_theme")).toBe(storedAfter);
    expect(reportError).not.toHaveBeenCalled();
  });

  test("every sound of every theme is there", async () => {
    expect(Object.keys(soundThemes)).toEqual(["default", "bright"]);
    const paths = Object.values(soundThemes).flatMap((theme) => Object.values(theme));
    // Two themes with nine sounds each.
    expect(paths).toHaveLength(18);
    for (const path of paths) {
      const audio = new Audio(`/${path}`);
      await new Promise((resolve, reject) =>
        Object.assign(audio, { oncanplaythrough: resolve, onerror: reject }),
      );
      expect(audio.duration).toBeGreaterThan(0.05);
    }
  });

  test("a device plays its own copy", async () => {
    const { shell, calls } = fakeShell("iOS");
    Plat_playSound("event", "bright", { shell, player, reportError });
    // Needs no wait: `play` reaches the shell before any `await`.
    expect(calls).toEqual([["playSound", "file:///app/www/audio/bright/event.mp3"]]);
    expect(player.play).not.toHaveBeenCalled();
  });

  test("a failure is reported, but not that another sound took over", async () => {
    for (const name of ["NotAllowedError", "AbortError"]) {
      vi.mocked(player.play).mockRejectedValueOnce(new DOMException("no", name));
      Plat_playSound("event", "bright", { player, reportError });
    }
    await settled();
    // Both plays fail, but `wasReplaced` filters out the "AbortError".
    expect(reportError.mock.calls).toEqual([[new DOMException("no", "NotAllowedError"), {}]]);
  });
});
