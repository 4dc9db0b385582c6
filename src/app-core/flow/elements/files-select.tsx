/*
 * Shows a question that is answered with documents: the attached files, the refusals, a button to
 * add more and the accepted formats. Adding runs from `useFileIntake`, which picks and sorts out
 * the files, to one write that appends the new ids to the answer. Removing goes the other way,
 * first out of the answer and then out of the uploads. The answer holds ids alone, so `ListedFile`
 * looks up name and size among the uploads or in the server's data.
 */
import { useRef } from "react";
import { isImageExtension, previewableExtensions } from "../../../base/files/file-types.ts";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import { Uplo_findByFileIdPrefix } from "../../../sync/uploads/lists.ts";
import { Uplo_isInvalid } from "../../../sync/uploads/states.ts";
import { useAskOnce } from "../../ask-once.ts";
import { Settling } from "../../ui/settling.tsx";
import { AttachedFile } from "../attached-file.tsx";
import { Flow_joinWithAnd } from "../join-with-and.ts";
import { Flow_Question } from "../question.tsx";
import { useFileIntake } from "../use-file-intake.tsx";
import type { AnsweringProps, WidgetServices } from "../widget-contract.ts";
import { Flow_writeAnswer } from "../write-answer.ts";
import "./files-select.css";

type Props = AnsweringProps<"files-select"> &
  Pick<WidgetServices, "uploads" | "selectFile" | "cancelUpload" | "filesMetaDataMap"> & {
    uploadLimit?: number | null;
    /** With their points. Absent where the element takes the usual documents. */
    allowedFileExtensions?: string[] | null;
  };

/**
 * What the app can preview, less the images.
 */
const documentExtensions = previewableExtensions.filter((extension) => !isImageExtension(extension));

const named = (name: string) => `AppCore__flow__ElementFilesSelect${name}`;

export function AppCore__flow__ElementFilesSelect(props: Props) {
  const { deps, uploadLimit, selectFile } = props;
  const { language } = deps;
  // A picker can stay open across several renders. `add` reads the props from here when it
  // returns, as those it closed over at the tap may be out of date by then.
  const latest = useRef(props);
  latest.current = props;
  const intake = useFileIntake(deps);
  // Just null or undefined brings the usual documents. An empty list is taken as it is.
  const extensions = props.allowedFileExtensions ?? documentExtensions;
  const fileIds = props.answerValue ?? [];

  const askOnce = useAskOnce();
  const add = async () => {
    const picked = await intake.pick(selectFile, extensions);
    // Nothing accepted, nothing written: otherwise a cancelled pick would count as an edit of the
    // answer.
    if (picked.length === 0) return;
    // Read after the wait, so files added or removed meanwhile are respected: with ["x"] known and
    // "a" and "c" picked, ["x", "a", "c"] is written.
    const known = latest.current.currentValue() ?? [];
    const added = picked.map(({ fileId }) => fileId);
    await Flow_writeAnswer(latest.current, "files-select", [...known, ...added]);
  };

  return (
    <Flow_Question {...props} secondaryLabel={limitHint(language, uploadLimit)}>
      <div className={named("__input")}>
        <Settling step={fileIds.length}>
          {fileIds.map((fileId) => (
            <ListedFile key={fileId} {...props} fileId={fileId} />
          ))}
        </Settling>
        {intake.refusals}
        <button type="button" className={named("__addFileButton")} onClick={() => askOnce(add)}>
          <PaperClip />
          {fileIds.length > 0
            ? I18N_pick(language, { enGB: "Upload another file" })
            : I18N_pick(language, { enGB: "Upload file" })}
        </button>
        <div className={named("__allowedTypes")}>{acceptedFormats(language, extensions)}</div>
      </div>
    </Flow_Question>
  );
}

/** A file of the answer, described by its upload while this device has one, else by the server. */
function ListedFile({ fileId, ...props }: Props & { fileId: string }) {
  const { deps, uploads, filesMetaDataMap } = props;
  const upload = Uplo_findByFileIdPrefix(uploads, fileId);
  // An invalid upload is hidden, yet its id stays in `fileIds` and so still counts for the wording
  // of the button.
  if (upload && Uplo_isInvalid(upload)) return null;
  return (
    <AttachedFile
      language={deps.language}
      file={upload?.fileUploadData ?? filesMetaDataMap.get(fileId)}
      isLost={upload?.status === "UploadWriteToDiskFailed"}
      onRemove={() => remove(props, fileId)}
    />
  );
}

async function remove(props: Props, fileId: string): Promise<void> {
  const { deps, currentValue, cancelUpload } = props;
  const others = (currentValue() ?? []).filter((id) => id !== fileId);
  // The answer goes first, and the upload is cancelled only if that write went through. The other
  // way round, a failed write would leave an answer naming a file whose upload has ended. A
  // failing cancel is reported and doesn't bring the file back.
  if (!(await Flow_writeAnswer(props, "files-select", others))) return;
  const logger = deps.createLogger("ElementFilesSelect.handleDeleteClick");
  await cancelUpload(fileId, logger).catch(deps.reportError);
}

function limitHint(language: string, uploadLimit: number | null | undefined): string | null {
  // Catches 0 as well as null and undefined.
  if (!uploadLimit) return null;
  if (uploadLimit === 1) return I18N_pick(language, { enGB: "You can add up to 1 file" });
  return I18N_pick(language, { enGB: "You can add up to {count} files" }).replace(
    "{count}",
    `${uploadLimit}`,
  );
}

function acceptedFormats(language: string, extensions: readonly string[]): string {
  // Sorts a copy, because `sort` works in place and the same array gives the picker its order.
  // ".pdf" is shown as "pdf".
  const names = [...extensions].sort().map((extension) => extension.replace(".", ""));
  const formats = Flow_joinWithAnd(names, language);
  // The function keeps `replace` from reading a "$" in the formats as a pattern.
  return I18N_pick(language, { enGB: "Accepted formats: {formats}" }).replace("{formats}", () => formats);
}

function PaperClip() {
  return (
    <svg width="24" height="24" viewBox="0 0 24 24" fill="none" aria-hidden="true">
      <path
        d="m20 11.5-8.2 8.2a5 5 0 0 1-7.1-7.1l8.5-8.5a3.3 3.3 0 0 1 4.7 4.7l-8.5 8.5a1.7 1.7 0 0 1-2.4-2.4l7.8-7.8"
        stroke="currentColor"
        strokeWidth="1.8"
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </svg>
  );
}
