/*
 * Reads the photo with the given file id and shows it as an image, or a fallback icon when the
 * read brings no picture data.
 */
import { Base_commonDeps } from "../../../../app-core/common-deps.ts";
import { AppCore_renderAsync } from "../../../../app-core/ui/render-async.tsx";
import { Form_readPhoto } from "../../../../domain/visits/photo-answers.ts";

/** The picture that an answer names. */
export function StoredPhoto({ fileId, label }: { fileId: number; label: string }) {
  const deps = Base_commonDeps();
  return AppCore_renderAsync(
    deps,
    fileId,
    () => Form_readPhoto(fileId),
    ({ photo }) => (
      <img
        className="Shared__paper"
        src={photo?.dataURI ?? deps.getImage("quelby-fallback-icon")}
        alt={label}
      />
    ),
  );
}
