/*
 * Words the reason for which an upload is invalid, and shows it beside the file's name in a box
 * with a clear button. The wording has its own exported function, which also works without the
 * box. No state is kept here, so the box stays until the owner reacts to `onClear` and stops
 * drawing it.
 */
import type { ReactNode } from "react";
import { Util_unreachable } from "../../base/util/errors.ts";
import { I18N_pick } from "../../i18n/inline-texts.ts";
import type { UploadInvalidReason } from "../../storage/rows/upload.ts";
import { IconButton } from "../controls/icon-button.tsx";
import { AppCore_formatBytes } from "../media/file-sizes.ts";
import { AppCore__ui__ClearIcon } from "../ui/icons.tsx";
import { Flow_joinWithAnd } from "./join-with-and.ts";
import "./refused-file.css";

type Refusal = { reason?: UploadInvalidReason };

/** A picked file that cannot be attached, with the reason. It is no part of the answer: clearing only hides it. */
export function Flow_RefusedFile({
  language,
  fileName,
  reason,
  onClear,
}: Refusal & { language: string; fileName: string; onClear: () => void }) {
  // The alert role lets screen readers announce the refusal when it appears, without moving the
  // focus.
  return (
    <div className="AppCore__flow__ElementFilesSelect__selectedFileInvalid" role="alert">
      <div className="AppCore__flow__ElementFilesSelect__refusal">
        <div className="AppCore__flow__ElementFilesSelect__fileName" title={fileName}>
          {fileName}
        </div>
        <div>{Flow_invalidUploadReason({ reason }, language)}</div>
      </div>
      <IconButton
        className="AppCore__flow__ElementFilesSelect__removeButton"
        label={`${I18N_pick(language, { enGB: "Clear" })} ${fileName}`}
        onClick={onClear}
      >
        <AppCore__ui__ClearIcon />
      </IconButton>
    </div>
  );
}

export function Flow_invalidUploadReason({ reason }: Refusal, language: string): ReactNode {
  switch (reason?.type) {
    // Without a reason the box still shows the file name and the button, only no sentence.
    case undefined:
      return null;
    case "FileTooBig":
      return (
        <>
          {I18N_pick(language, { enGB: "The file exceeds our " })}
          <b>
            {AppCore_formatBytes(reason.limit)}
            {I18N_pick(language, { enGB: " limit." })}
          </b>
        </>
      );
    // The space stands outside the translated text, as JSX would drop a line break between the
    // text and the bold list.
    case "InvalidExtension":
      return (
        <>
          {I18N_pick(language, {
            enGB: "We don't support this file type. Select one of the following formats",
          })}{" "}
          <b>{Flow_joinWithAnd(reason.validExtensions, language)}</b>
        </>
      );
    default:
      return Util_unreachable(reason) ?? null;
  }
}
