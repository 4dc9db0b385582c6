/*
 * Shows one attached file with its icon, name and size, or a pulse while its details are unknown.
 * The remove button is there in each case, so a file can be taken away before it is described or
 * after its content was lost. Nothing is kept here: onRemove leaves the removal to the caller.
 */
import { I18N_pick } from "../../i18n/inline-texts.ts";
import type { FileUploadData } from "../../storage/rows/upload.ts";
import { IconButton } from "../controls/icon-button.tsx";
import { AppCore_formatBytes } from "../media/file-sizes.ts";
import { AppCore_FileTypeIcon } from "../media/file-type-icon.tsx";
import { AppCore__ui__ClearIcon } from "../ui/icons.tsx";
import { AppCore__ui__Pulse } from "../ui/pulse.tsx";

/**
 * isLost shows only once file is there, since the pulse takes the place of the whole description.
 */
type Props = {
  language: string;
  /** Absent until the device or the server can tell what it is. */
  file: Pick<FileUploadData, "fileName" | "extension" | "fileSizeInBytes"> | undefined;
  /** The device could not keep its content. */
  isLost: boolean;
  onRemove: () => void;
};

const named = (name: string) => `AppCore__flow__ElementFilesSelect__${name}`;

/** A file of an answer: what it is, and a cross that takes it away. */
export function AttachedFile({ language, file, isLost, onRemove }: Props) {
  // With a known file the name is added, as in "Remove plan.pdf"; until then the word stands
  // alone.
  const remove = I18N_pick(language, { enGB: "Remove" });
  return (
    <div className={named("selectedFile")}>
      {file ? <Description {...{ language, file, isLost }} /> : <AppCore__ui__Pulse />}
      <IconButton
        className={named("removeButton")}
        label={file ? `${remove} ${file.fileName}` : remove}
        onClick={onRemove}
      >
        <AppCore__ui__ClearIcon />
      </IconButton>
    </div>
  );
}

/**
 * Needs a file that is present; AttachedFile checks that. For a lost file the request to add it
 * again replaces the size.
 */
function Description({
  language,
  file,
  isLost,
}: Pick<Props, "language" | "isLost"> & { file: NonNullable<Props["file"]> }) {
  const { fileName, extension, fileSizeInBytes } = file;
  return (
    <>
      <AppCore_FileTypeIcon extension={extension} />
      <div className={named("description")}>
        <div className={named("fileName")} title={fileName}>
          {fileName}
        </div>
        {isLost ? (
          <div className={named("lost")} role="alert">
            {I18N_pick(language, { enGB: "This device could not keep the file. Please add it again." })}
          </div>
        ) : (
          <div className={named("fileSize")}>{AppCore_formatBytes(fileSizeInBytes)}</div>
        )}
      </div>
    </>
  );
}
