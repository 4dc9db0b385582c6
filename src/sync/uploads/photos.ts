import { notBuilt } from "../../shell/not-built.ts";

/** Keeps a photo until it is sent. Gives its new file name. */
export const Uplo_addPhoto: (reportClientId: string | null, dataUri: string) => Promise<string> = notBuilt(
  "Uplo_addPhoto",
  Promise.resolve(""),
);

/** Goes on sending every stored photo. For once a run. */
export const Uplo_resumePhotoUploads: () => Promise<void> = notBuilt(
  "Uplo_resumePhotoUploads",
  Promise.resolve(),
);

/** Deletes the photos that are sent and that no open report shows. */
export const Uplo_prunePhotos: () => Promise<void> = notBuilt("Uplo_prunePhotos", Promise.resolve());
