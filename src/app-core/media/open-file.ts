import { Plat_isAndroid, Plat_isWebFileMode } from "../../base/device/host.ts";
import type { DeviceShell } from "../../base/device/shell.ts";
import { err } from "../../base/log/crash-report.ts";
import { Util_has } from "../../base/util/objects.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { fromHere, type GoOn } from "../../router/from-here.ts";
import { UI_closeDialog, UI_okCancelDialog, UI_okDialog } from "../ui/dialog.tsx";

const noAppForType = 9;
/** The address may come from another person: one that begins with `javascript:` would run in the app itself. */
const safeAddress = /^(https?|blob):$/;

/**
 * Shows a file to the person, on a device with another app. Never fails to its caller. Who had to wait for the address
 * hands in a `goOn` from before the wait.
 */
export async function Plat_downloadAndOpenFile(
  url: string,
  name: string,
  mimeType: string,
  { goOn = fromHere(), shell = globalThis.deviceShell, reportError = err, showDialog = UI_okDialog } = {},
): Promise<void> {
  let savedAs = name;
  try {
    if (!safeAddress.test(new URL(url, location.href).protocol)) throw new Error("Not the address of a file");
    if (!shell) return showInBrowser(url, name, goOn);
    savedAs = nameWithinFolder(name);
    const path = `${targetFolder(shell)}/${savedAs}`;
    await shell.downloadFile(url, path);
    await shell.openFile(path, mimeType);
  } catch (error) {
    if (Util_has(error, "status") && error.status === noAppForType) {
      showDialog(
        I18N_pickCurrent({ enGB: "Warning" }),
        I18N_pickCurrent({
          enGB: "This file type can't be opened. Please install a compatible app and then try again.",
        }),
      );
    }
    reportError(error, { extra: { url, name: savedAs } });
  }
}

/** Browsers open windows only soon after a tap. People whose file comes later are asked for another one. */
function showInBrowser(url: string, name: string, goOn: GoOn): void {
  const show = () => {
    if (Plat_isWebFileMode()) clickDownloadLink(url, name);
    else window.open(url, "_blank", "noopener");
  };
  const ask = () =>
    UI_okCancelDialog(I18N_pickCurrent({ enGB: "Open this file now?" }), name, () => {
      UI_closeDialog();
      show();
    });
  const mayOpen = navigator.userActivation?.isActive ?? true; // older browsers do not tell
  if (mayOpen) show();
  else goOn(ask);
}

/** Other people name the files, so a name must not lead out of the folder. */
function nameWithinFolder(name: string): string {
  const safe = name.replace(/[ /\\]/g, "_");
  if (["", ".", ".."].includes(safe)) throw new Error("Not a name for a file");
  return safe;
}

function targetFolder(shell: DeviceShell): string {
  const { data, documents, externalData } = shell.folders;
  const folder = (Plat_isAndroid(shell) ? externalData : documents) ?? data;
  return folder.replace(/\/$/, "");
}

export function clickDownloadLink(url: string, name: string): void {
  const link = document.createElement("a");
  link.href = url;
  link.download = name;
  link.target = "_blank"; // browsers ignore `download` for a file of another host, and follow the link
  link.rel = "noopener";
  link.click();
}
