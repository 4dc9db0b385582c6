import { type ReactNode, useState } from "react";
import { isUnrecognisedExtension } from "../../base/files/file-types.ts";
import { Util_compact } from "../../base/util/collections.ts";
import { Util_newId } from "../../base/util/new-id.ts";
import { I18N_pick } from "../../i18n/inline-texts.ts";
import type { FileUploadData, UploadInvalidReason } from "../../storage/rows/upload.ts";
import { Uplo_refusal } from "../../sync/uploads/file-description.ts";
import { UploadRefusedError } from "../../sync/uploads/intake.ts";
import type { CommonDeps } from "../common-deps.ts";
import { UI_showSnackbar } from "../ui/snackbar.tsx";
import { Flow_RefusedFile } from "./refused-file.tsx";
import type { WidgetServices } from "./widget-contract.ts";

type RefusedFile = { id: string; fileName: string; reason: UploadInvalidReason };

type FileIntake = {
  /** Lets the person pick files, and gives those that can be attached. */
  pick(selectFile: WidgetServices["selectFile"], extensions: readonly string[]): Promise<FileUploadData[]>;
  /** Gives what `save` gives, or null when the file of that name could not be kept. */
  keep<File>(
    fileName: string,
    extensions: readonly string[],
    save: () => Promise<File>,
  ): Promise<File | null>;
  /** A row for each file that was refused, for as long as the element is shown. */
  refusals: ReactNode;
};

/** Takes in what people attach to an element, and tells them what cannot be attached. */
export function useFileIntake({ language, reportError }: CommonDeps): FileIntake {
  const [refused, setRefused] = useState<RefusedFile[]>([]);

  const refuse = (fileName: string, reason: UploadInvalidReason) => {
    const name = fileName.slice(fileName.lastIndexOf("/") + 1);
    setRefused((known) => [...known, { id: Util_newId(), fileName: name, reason }]);
  };

  const fail = (error: unknown, fileName: string, extensions: readonly string[]) => {
    if (isUnrecognisedExtension(error)) {
      return refuse(error.filename, { type: "InvalidExtension", validExtensions: [...extensions] });
    }
    if (error instanceof UploadRefusedError) return refuse(fileName, error.reason);
    reportError(error);
    UI_showSnackbar(I18N_pick(language, { enGB: "The file could not be saved. Please try again." }));
  };

  const keep: FileIntake["keep"] = async (fileName, extensions, save) => {
    try {
      return await save();
    } catch (error) {
      fail(error, fileName, extensions);
      return null;
    }
  };

  return {
    keep,
    async pick(selectFile, extensions) {
      const picked = await keep("", extensions, () => selectFile(extensions));
      return Util_compact(picked ?? []).filter((file) => {
        const reason = Uplo_refusal(file, extensions);
        if (reason) refuse(file.fileName, reason);
        return !reason;
      });
    },
    refusals: refused.map((file) => (
      <Flow_RefusedFile
        key={file.id}
        language={language}
        fileName={file.fileName}
        reason={file.reason}
        onClear={() => setRefused((known) => known.filter((one) => one !== file))}
      />
    )),
  };
}
