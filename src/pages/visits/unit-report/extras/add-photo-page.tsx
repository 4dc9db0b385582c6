/*
 * Lets the user take and delete photos for the selected units and saves the outcome on
 * confirmation. The photos from before stay untouched in one list while useTakenPhotos holds the
 * current one. Comparing the two decides whether points are due, whether leaving needs a question,
 * and what that question says.
 */
import { type ReactNode, useState } from "react";
import { Base_commonDeps } from "../../../../app-core/common-deps.ts";
import { AppCore__page__Page } from "../../../../app-core/page/page.tsx";
import { UI_DetailTopBar } from "../../../../app-core/ui/detail-top-bar.tsx";
import { tellFailure } from "../../../../app-core/ui/tell-failure.ts";
import { useUnsaved } from "../../../../app-core/ui/use-unsaved.ts";
import { useOneRun } from "../../../../app-core/use-one-run.ts";
import { err } from "../../../../base/log/crash-report.ts";
import { Gami_awardImage } from "../../../../domain/points/awards.ts";
import { ReportState } from "../../../../domain/visits/report-state.ts";
import { Rpts_saveImages } from "../../../../domain/visits/unit-report/extras/save-images.ts";
import { Rpts_shareTags } from "../../../../domain/visits/unit-report/extras/share-tags.ts";
import { Rpts_selectionImages } from "../../../../domain/visits/unit-report/selection.ts";
import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";
import { I18N_translate } from "../../../../i18n/translate.ts";
import { fromHere } from "../../../../router/from-here.ts";
import { Rout_back } from "../../../../router/navigate.ts";
import { PhotoViews } from "../photos/photo-views.tsx";
import { useTakenPhotos } from "../photos/taken-photos.ts";

type Props = { screen?: string; cameraResolution?: string; header: ReactNode };

/** Gives the selected units photos together. Nothing of it counts until it is confirmed. */
export function Rpts_AddPhotoPage({ screen, cameraResolution, header }: Props) {
  // Fixed when the page opens, since it is what the current photos are compared with until the
  // end.
  const [before] = useState(Rpts_selectionImages);
  const [tags] = useState(Rpts_shareTags);
  const taken = useTakenPhotos(before, screen);
  const { view, fileIds, setView } = taken;
  const isGallery = view === "gallery";
  const confirm = useOneRun(() =>
    tellFailure(async () => {
      const goOn = fromHere();
      await Rpts_saveImages(before, fileIds);
      // From [3, 5] to [3, 8] there is a new photo, 8, so points are due. From [3, 5] to [3] there
      // is none. The award is not awaited, so it cannot hold up the way back.
      if (fileIds.some((id) => !before.includes(id))) Gami_awardImage().catch(err);
      goOn(Rout_back);
    }),
  );
  const isDeleted = before.some((id) => !fileIds.includes(id));
  // The lists are compared as texts, since two arrays with the same ids are still different
  // objects. A photo that is still being stored counts as unsaved in either view.
  const leave = useUnsaved(
    taken.isStoring || (isGallery && String(fileIds) !== String(before)),
    Rout_back,
    isDeleted
      ? I18N_pickCurrent({ enGB: "Discard your changes? Deleted photos will come back." })
      : undefined,
  );
  // From a camera opened over existing photos, Back leads to the gallery first. Elsewhere it
  // leaves the page, by way of the question about unsaved changes.
  const goBack = () => (taken.isCameraOverPhotos ? setView("gallery") : leave());
  return (
    <AppCore__page__Page
      deps={Base_commonDeps()}
      header={
        <>
          {header}
          <UI_DetailTopBar
            title={I18N_translate("pictures.takePicture")}
            isConfirmDim={!isGallery}
            onBack={goBack}
            onConfirm={() => isGallery && confirm()}
          />
        </>
      }
    >
      <div className="photo-question">
        <PhotoViews
          taken={taken}
          cameraFailed={ReportState.cameraFailed.get()}
          cameraResolution={cameraResolution}
          allowGallery={false}
          onGiveUp={goBack}
          tags={tags}
        />
      </div>
    </AppCore__page__Page>
  );
}
