/*
 * Nests two address lookups, the photo outside and its annotation inside, so that the innermost
 * function has both addresses when it draws the image. The same loading component serves both.
 */
import type { ComponentType } from "react";
import type { PhotoFile } from "../../../engine/answer-model.ts";
import type { CommonDeps } from "../../common-deps.ts";
import type { FileUrlStates } from "../widget-contract.ts";
import { Flow_withFileUrl } from "../with-file-url.tsx";

type Props = {
  deps: CommonDeps;
  /**
   * Its annotation may be absent; it is passed on to the lookup as it is.
   */
  file: PhotoFile;
  fileUrlStates: FileUrlStates;
  loading?: ComponentType;
};

/** A photo with what was drawn on it, once both are there. */
export function AnnotatedPhoto({ deps, file, fileUrlStates, loading }: Props) {
  return Flow_withFileUrl(
    deps,
    fileUrlStates,
    file.photo,
    (photo) =>
      Flow_withFileUrl(
        deps,
        fileUrlStates,
        file.annotation,
        (annotation) => <quelby-annotated-image src={photo} annotation={annotation} />,
        loading,
      ),
    loading,
  );
}
