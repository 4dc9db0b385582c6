import { Plat_isAndroid, Plat_isWebFileMode } from "../../base/device/host.ts";
import type { DeviceShell } from "../../base/device/shell.ts";
import { err } from "../../base/log/crash-report.ts";
import { Util_sleep } from "../../base/util/async.ts";
import { Util_has } from "../../base/util/objects.ts";
import { Util_minute } from "../../base/util/time.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { fromHere, type GoOn } from "../../router/from-here.ts";
import { hashHistory } from "../../router/history.ts";
import { UI_closeDialog, UI_okCancelDialog, UI_okDialog } from "../ui/dialog.tsx";

const noAppForType = 9;
/** The address may come from another person: one that begins with `javascript:` would run in the app itself. */
const safeAddress = /^(https?|blob):$/;
/** Some downloads never end. Large files take longer, too, over a weak line: theirs goes on. */
const longestWait = Util_minute;

/**
 * Shows a file to the person, on a device with another app. Never fails to its caller, who is let go after a minute:
 * what comes later is only for people who are still there. Who had to wait for the address hands in a `goOn` from
 * before the wait.
 */
export async function Plat_downloadAndOpenFile(
  url: string,
  name: string,
  mimeType: string,
  { goOn = fromHere(), shell = globalThis.deviceShell, reportError = err, showDialog = UI_okDialog } = {},
): Promise<void> {
  let isLate = false;
  const isAwaited = () => !isLate || goOn();
  const open = async () => {
    let savedAs = name;
    try {
      const { protocol } = new URL(url, location.href);
      if (!safeAddress.test(protocol)) throw new Error("Not the address of a file");
      if (!shell) return showInBrowser(url, name, goOn);
      savedAs = nameWithinFolder(name);
      await openOnDevice(shell, { url, name: savedAs, mimeType, isAwaited });
    } catch (error) {
      if (Util_has(error, "status") && error.status === noAppForType && isAwaited()) {
        showDialog(
          I18N_pickCurrent({ enGB: "Warning" }),
          I18N_pickCurrent({
            enGB: "This file type can't be opened. Please install a compatible app and then try again.",
          }),
        );
      }
      reportError(error, { extra: { url, name: savedAs } });
    }
  };
  await Promise.race([open(), Util_sleep(longestWait)]);
  isLate = true;
}

type Tap = { url: string; name: string; mimeType: string; isAwaited: () => boolean };
type Download = { document: string; visit: string; begunAt: number; taps: Tap[]; isOver: Promise<void> };

/** Two downloads of a document would slow each other down. One that hangs must not be the last, though. */
const joinable = new Set<Download>();
const longestJoinable = 5 * Util_minute;
/** The files that downloads write to: two in one would spoil it. */
const inUse = new Set<string>();
/** The documents that people have asked for and not seen yet. */
const unseen = new Set<string>();

/** Another tap on the same visit to the page joins the download that is under way. */
function openOnDevice(shell: DeviceShell, tap: Tap): Promise<void> {
  const document = `${tap.name} ${tap.url.split("?")[0]}`; // the server signs each address anew
  const visit = hashHistory.visit();
  const begunAt = Date.now(); // a timer may stand still while the phone sleeps
  const isJoined = (one: Download) =>
    one.document === document && one.visit === visit && begunAt - one.begunAt < longestJoinable;
  unseen.add(document);
  const joined = [...joinable].find(isJoined);
  if (joined) {
    joined.taps.push(tap);
    return joined.isOver.catch(() => {}); // the first tap reports it
  }
  const download = { document, visit, begunAt, taps: [tap], isOver: Promise.resolve() };
  joinable.add(download);
  download.isOver = downloadAndShow(shell, download);
  return download.isOver;
}

/** Of several downloads of a document, the first to end opens it. */
async function downloadAndShow(shell: DeviceShell, download: Download): Promise<void> {
  const { document, taps } = download;
  const { url, name, mimeType } = taps[0]!;
  const folder = targetFolder(shell);
  let path = `${folder}/${name}`;
  for (let copy = 2; inUse.has(path); copy++) path = `${folder}/${copy}_${name}`;
  inUse.add(path);
  try {
    await shell.downloadFile(url, path);
    joinable.delete(download); // the app that opens it may never answer
    const isAwaited = taps.some((tap) => tap.isAwaited());
    if (isAwaited && unseen.delete(document)) await shell.openFile(path, mimeType);
  } finally {
    joinable.delete(download);
    inUse.delete(path);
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
