import { useEffect, useState } from "react";
import { UI_showSnackbar } from "../../../../app-core/ui/snackbar.tsx";
import { err } from "../../../../base/log/crash-report.ts";
import { takeReopenedPhotos } from "../../../../domain/visits/open-capture.ts";
import { Form_readPhoto, Form_storePhoto } from "../../../../domain/visits/photo-answers.ts";
import { ReportState, Rpts_emitChange } from "../../../../domain/visits/report-state.ts";
import { ActivityStore } from "../../../../domain/visits/visit-store.ts";
import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";
import { useRecoveredPhoto } from "../../use-recovered-photo.ts";
import type { TakenPhoto } from "./photo-gallery.tsx";

export type TakenPhotos = ReturnType<typeof useTakenPhotos>;

/** The photos of a page on which they are taken, looked at and deleted. It begins with the earlier ones. */
export function useTakenPhotos(
  earlier: readonly number[],
  first = earlier.length > 0 ? "gallery" : "camera",
) {
  const [reopened] = useState(takeReopenedPhotos);
  const present = reopened ?? earlier;
  const firstView = reopened ? "gallery" : first;
  const [photos, setPhotos] = useState<readonly TakenPhoto[]>([]);
  const [view, setView] = useState(present.length > 0 ? "loading" : firstView);

  // biome-ignore lint/correctness/useExhaustiveDependencies: only what was there when the page opened
  useEffect(() => {
    if (present.length === 0) return;
    void readPhotos(present).then((read) => {
      setPhotos((added) => [...read, ...added]);
      setView(firstView);
    });
  }, []);

  const add = async (image: string): Promise<boolean> => {
    setView("loading");
    try {
      const { fileId } = await Form_storePhoto(ActivityStore.get().visitId!, image);
      const taken = await Form_readPhoto(fileId);
      setPhotos((present) => [...present, taken]);
      setCameraFailed(false);
      return true;
    } catch (error) {
      err(error);
      UI_showSnackbar(I18N_pickCurrent({ enGB: "Failed to save photo" }));
      return false;
    } finally {
      setView("gallery");
    }
  };
  useRecoveredPhoto((_, address) => add(address));

  return {
    photos,
    fileIds: photos.map(({ fileId }) => fileId),
    view,
    setView,
    add,
    remove: (fileId: number) => setPhotos(photos.filter((photo) => photo.fileId !== fileId)),
    cameraFailed(): void {
      setCameraFailed(true);
      setView("gallery");
    },
  };
}

/** Reads photos by their numbers. One that cannot be read keeps its number, and with it its place in the answer. */
function readPhotos(fileIds: readonly number[]): Promise<TakenPhoto[]> {
  const read = (fileId: number) =>
    Form_readPhoto(fileId).catch((error): TakenPhoto => {
      err(error);
      return { fileId };
    });
  return Promise.all(fileIds.map(read));
}

function setCameraFailed(hasFailed: boolean): void {
  ReportState.cameraFailed.set(hasFailed);
  Rpts_emitChange();
}
