import { Util_withTimeout } from "../util/async.ts";
import { shellPatience } from "./patience.ts";
import { type FileEntry, requireShell } from "./shell.ts";

export type LocalFile = { fileEntry: FileEntry; file: File };

/** Finds a file that the shell wrote. Fails when the shell does not answer. */
export async function Plat_resolveLocalFile(
  address: string,
  { shell = globalThis.deviceShell } = {},
): Promise<LocalFile> {
  return Util_withTimeout(shellPatience, async () => {
    const fileEntry = await requireShell(shell).resolveFile(address);
    return { fileEntry, file: await fileEntry.file() };
  });
}

/** Neither fails nor waits for long: a file that cannot be removed does nothing but take space. */
export async function Plat_removeLocalFile(fileEntry: FileEntry): Promise<void> {
  await Util_withTimeout(shellPatience, () => fileEntry.remove()).catch(() => {});
}

/** When the file cannot be read, it stays on the device. */
export async function Plat_readFileAsDataUrlAndRemove(
  address: string,
  { shell = globalThis.deviceShell } = {},
): Promise<string> {
  const { fileEntry, file } = await Plat_resolveLocalFile(address, { shell });
  const dataUrl = await readAsDataUrl(file);
  await Plat_removeLocalFile(fileEntry);
  return dataUrl;
}

export function readAsDataUrl(content: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(content);
  });
}
