import { notBuilt } from "../../shell/not-built.ts";

/** Sends what is due. The start calls it every ten seconds; it never fails. */
export const Uplo_processUploads: () => Promise<void> = notBuilt("Uplo_processUploads", Promise.resolve());
