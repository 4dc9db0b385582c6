import { useEffect, useRef, useState } from "react";
import { UI_showSnackbar } from "../../../../app-core/ui/snackbar.tsx";
import { err } from "../../../../base/log/crash-report.ts";
import { Util_taskQueue } from "../../../../base/util/async.ts";
import { takeReopenedPhotos } from "../../../../domain/visits/open-capture.ts";
import { Form_readPhoto, Form_storePhoto } from "../../../../domain/visits/photo-answers.ts";
import { ReportState, Rpts_emitChange } from "../../../../domain/visits/report-state.ts";
import { ActivityStore } from "../../../../domain/visits/visit-store.ts";
import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";
import { useRecoveredPhoto } from "../../use-recovered-photo.ts";
import type { TakenPhoto } from "./photo-gallery.tsx";

export type TakenPhotos = ReturnType<typeof useTakenPhotos>;

/**
 * The photos of a page on which they are taken, looked at and deleted. It begins with the earlier ones, or with those
 * that were there when the app ended: `readBegun` gives them.
 */
export function useTakenPhotos(
  earlier: readonly number[],
  first = earlier.length > 0 ? "gallery" : "camera",
  readBegun?: () => Promise<number[] | undefined>,
) {
  const [reopened] = useState(takeReopenedPhotos);
  const present = reopened ?? earlier;
  const firstView = reopened ? "gallery" : first;
  const [photos, setPhotos] = useState<readonly TakenPhoto[]>([]);
  const [chosenView, setView] = useState(readBegun || present.length > 0 ? "loading" : firstView);
  const [isStoring, setIsStoring] = useState(false);
  const view = isStoring ? "loading" : chosenView; // also when the earlier photos are read meanwhile
  const [inOrder] = useState(() => Util_taskQueue());
  /** The same photos, also once the page has closed. */
  const held = useRef(photos);
  const change = (changed: readonly TakenPhoto[]) => {
    held.current = changed;
    setPhotos(changed);
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: only what was there when the page opened
  useEffect(() => {
    if (view !== "loading") return;
    void inOrder(async () => {
      const begun = reopened ? undefined : await readBegun?.().catch((error) => void err(error));
      change(await readPhotos(begun ?? present));
      setView(begun?.length ? "gallery" : firstView);
    });
  }, []);

  const add = (image: string): Promise<boolean> => {
    setIsStoring(true);
    return inOrder(async () => {
      try {
        const { fileId } = await Form_storePhoto(ActivityStore.get().visitId!, image);
        change([...held.current, await Form_readPhoto(fileId)]);
        setCameraFailed(false);
        return true;
      } catch (error) {
        err(error);
        UI_showSnackbar(I18N_pickCurrent({ enGB: "Failed to save photo" }));
        return false;
      } finally {
        setView("gallery");
        setIsStoring(false);
      }
    });
  };
  useRecoveredPhoto((_, address) => add(address));

  return {
    photos,
    fileIds: photos.map(({ fileId }) => fileId),
    view,
    setView,
    isStoring,
    /** From there people return to the photos, even if they have just deleted the last one. */
    isCameraOverPhotos: view === "camera" && (photos.length > 0 || earlier.length > 0),
    add,
    remove: (fileId: number) => change(held.current.filter((photo) => photo.fileId !== fileId)),
    /** Gives the photos once the earlier ones are read and the new ones stored. */
    whenStored: () => inOrder(() => held.current.map(({ fileId }) => fileId)),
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
