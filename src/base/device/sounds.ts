import { err } from "../log/crash-report.ts";
import { User_audioTheme } from "../store/user-preferences.ts";
import type { DeviceShell } from "./shell.ts";

const themes = ["default", "bright"];
const sounds = [
  "get_points",
  "positive",
  "level_up",
  "message",
  "splash",
  "submit",
  "system_error",
  "user_error",
  "event",
];

/** Where each theme's sounds lie, by name. Empty until `Plat_initSounds`. */
export const soundThemes: Record<string, Record<string, string>> = {};

export function Plat_initSounds(): void {
  for (const theme of themes) {
    soundThemes[theme] = Object.fromEntries(sounds.map((sound) => [sound, `audio/${theme}/${sound}.mp3`]));
  }
}

/** One player for the page: a new sound replaces the one that plays. */
const pagePlayer = globalThis.Audio && new Audio();

/** Never fails to its caller. */
export function Plat_playSound(
  sound: string,
  theme?: string | null,
  { shell = globalThis.deviceShell, player = pagePlayer, reportError = err } = {},
): void {
  play(sound, theme, shell, player).catch((error) => {
    if (!wasReplaced(error)) reportError(error, {});
  });
}

async function play(
  sound: string,
  theme: string | null | undefined,
  shell: DeviceShell | undefined,
  player: HTMLAudioElement,
): Promise<void> {
  if (Object.keys(soundThemes).length === 0) throw new Error("The sounds are not there yet");
  const path = soundThemes[theme ?? preferredTheme()]?.[sound];
  if (!path) return;
  if (shell?.playSound) {
    shell.playSound(`${shell.folders.application}/www/${path}`).catch(() => {});
  } else {
    player.src = path;
    await player.play();
  }
}

/** The signed-in person's choice, which is also kept for when nobody is signed in. */
function preferredTheme(): string {
  const chosen = User_audioTheme();
  if (chosen) localStorage.setItem("audio_theme", chosen);
  return chosen ?? (localStorage.getItem("audio_theme") || "default");
}

function wasReplaced(error: unknown): boolean {
  return error instanceof DOMException && error.name === "AbortError";
}
