import { notBuilt } from "../../shell/not-built.ts";

/** The content of a queued file as it lies on the device, or nothing for an unknown or empty one. */
export const readBlob: (fileId: string) => Promise<Blob | null> = notBuilt("readBlob", Promise.resolve(null));
