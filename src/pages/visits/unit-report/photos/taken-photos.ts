import { useEffect, useState } from "react";
import { UI_showSnackbar } from "../../../../app-core/ui/snackbar.tsx";
import { err } from "../../../../base/log/crash-report.ts";
import { Form_readPhoto, Form_storePhoto } from "../../../../domain/visits/photo-answers.ts";
import { ReportState, Rpts_emitChange } from "../../../../domain/visits/report-state.ts";
import { ActivityStore } from "../../../../domain/visits/visit-store.ts";
import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";
import type { TakenPhoto } from "./photo-gallery.tsx";

export type TakenPhotos = ReturnType<typeof useTakenPhotos>;

/** Photos as they are taken, looked at and taken away again. It begins with those that there are. */
export function useTakenPhotos(
  earlier: readonly number[],
  first = earlier.length > 0 ? "gallery" : "camera",
) {
  const [photos, setPhotos] = useState<readonly TakenPhoto[]>([]);
  const [view, setView] = useState(earlier.length > 0 ? "loading" : first);

  // biome-ignore lint/correctness/useExhaustiveDependencies: only what was there when the page opened
  useEffect(() => {
    if (earlier.length === 0) return;
    void readPhotos(earlier).then((read) => {
      setPhotos(read);
      setView(first);
    });
  }, []);

  return {
    photos,
    fileIds: photos.map(({ fileId }) => fileId),
    view,
    setView,
    async add(image: string): Promise<void> {
      setView("loading");
      try {
        const { fileId } = await Form_storePhoto(ActivityStore.getVisitId()!, image);
        const taken = await Form_readPhoto(fileId);
        setPhotos((present) => [...present, taken]);
        setCameraFailed(false);
      } catch (error) {
        err(error);
        UI_showSnackbar(I18N_pickCurrent({ enGB: "Failed to save photo" }));
      }
      setView("gallery");
    },
    remove: (fileId: number) => setPhotos(photos.filter((photo) => photo.fileId !== fileId)),
    cameraFailed(): void {
      setCameraFailed(true);
      setView("gallery");
    },
  };
}

/** What cannot be read keeps its number in the answer. */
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
