/*
 * Brings files from the device's camera, the browser's file picker, a capture that outlived the
 * app and the drawing page into the answer of one element. Additions, annotations and removals all
 * go through `change`, which builds the new list from the current answer and writes it. A file is
 * kept first and named in the answer afterwards. The ref `latest` lets work that has waited for a
 * camera or a save go on with the props of the newest render.
 */
import { type ReactNode, useRef } from "react";
import { imageExtensions, videoExtensions } from "../../../base/files/file-types.ts";
import { Util_newId } from "../../../base/util/new-id.ts";
import type { ExtensibleFile } from "../../../engine/answer-model.ts";
import { Flow_extensibleFileId, Flow_removeExtensibleFile } from "../../../engine/answers.ts";
import type { MediaKind, MediaSource } from "../../photo/camera/get-media.ts";
import { tellOfUnusableCamera } from "../../photo/camera/unusable-camera.ts";
import { useFileIntake } from "../use-file-intake.tsx";
import type { AnsweringProps, WidgetServices } from "../widget-contract.ts";
import { Flow_writeAnswer } from "../write-answer.ts";
import {
  asCapturedFile,
  type CameraAnswer,
  capturedFiles,
  type NewFile,
  withAnnotation,
} from "./captured-files.ts";
import { useRecoveredCapture } from "./use-recovered-capture.ts";

export type CaptureProps = Pick<AnsweringProps<"extensible-files">, "deps" | "elementId" | "createAnswer"> &
  Pick<
    WidgetServices,
    "recovery" | "deviceGetMedia" | "selectFile" | "saveBlob" | "saveFile" | "cancelUpload"
  > & {
    answer: CameraAnswer | null;
    /** The newest answer, also before it is drawn. */
    currentAnswer(): CameraAnswer | null;
    /** "photo", "video" or "any"; a newer server may send others. */
    mediaType: string;
    savePathForRecovery(): Promise<void>;
  };

type Captures = {
  files: ExtensibleFile[];
  /** What could not be attached. */
  refusals: ReactNode;
  /** Opens the device's camera or album. */
  captureOnDevice(source: MediaSource, kind: MediaKind): Promise<void>;
  pickInBrowser(): Promise<void>;
  // These two fail unless the picture is safe and in the answer.
  savePhoto(photo: Blob): Promise<void>;
  saveAnnotation(photoId: string, drawing: Blob): Promise<void>;
  remove(file: ExtensibleFile): Promise<void>;
};

/** Keeps the photos and videos of one element in its answer. */
export function useCaptures(props: CaptureProps): Captures {
  const { deps, elementId, recovery, mediaType } = props;
  const latest = useRef(props);
  // Set on each render, so that a callback made in an earlier render still reads the newest
  // answer. With the old props, a photo added in the meantime would drop out of the list when the
  // next one is written.
  latest.current = props;
  const { keep, pick, refusals } = useFileIntake(deps);
  const extensions = extensionsOf(mediaType);

  /** Starts from the answer as it is now: a capture may take minutes. */
  const change = (build: (files: ExtensibleFile[]) => ExtensibleFile[]) =>
    Flow_writeAnswer(
      latest.current,
      "extensible-files",
      build(capturedFiles(latest.current.currentAnswer())),
    );
  // New files go to the end. With [a, b] in the answer and c added, the list becomes [a, b, c].
  const add = (added: NewFile[]) => change((files) => [...files, ...added.map(asCapturedFile)]);

  // Stores the blob before the answer refers to it. A write that returns false becomes an error
  // here, because the callers of `savePhoto` and `saveAnnotation` learn of a failure only through
  // a rejected promise.
  const saveBlob = async (blob: Blob, answer: (file: NewFile) => Promise<boolean>) => {
    const file = await latest.current.saveBlob(blob);
    if (!(await answer(file))) throw new Error("The answer could not be written");
  };

  // Resolves with true only if the file was kept and the answer written. `useRecoveredCapture`
  // clears the pending capture on true, and on false leaves it to be taken again.
  const takeOver = async (address: string): Promise<boolean> => {
    const file = await keep(address, extensions, async () => {
      const fileId = Util_newId();
      return { fileId, extension: await latest.current.saveFile(fileId, address) };
    });
    return file !== null && add([file]);
  };
  useRecoveredCapture(elementId, recovery, takeOver);

  return {
    files: capturedFiles(props.answer),
    refusals,
    async captureOnDevice(source, kind) {
      let address: string | null;
      try {
        // Comes before the camera opens, since the system may end the app while the camera is in
        // front. A failure here is reported but does not keep people from taking the picture.
        await props.savePathForRecovery().catch(deps.reportError);
        address = await props.deviceGetMedia!(source, kind);
      } catch (error) {
        deps.reportError(error);
        return tellOfUnusableCamera();
      }
      // Stands outside the `try`, so that trouble with keeping the file is not told as an unusable
      // camera. Without an address there is nothing to add.
      if (address) await takeOver(address);
    },
    async pickInBrowser() {
      const picked = await pick(props.selectFile, extensions);
      if (picked.length > 0) await add(picked);
    },
    savePhoto: (photo) => saveBlob(photo, (file) => add([file])),
    // The drawing is a file of its own. Its new id is put on the photo with `photoId`, and the
    // list does not grow.
    saveAnnotation: (photoId, drawing) =>
      saveBlob(drawing, ({ fileId }) => change((files) => withAnnotation(files, photoId, fileId))),
    async remove(file) {
      const logger = deps.createLogger("ExecutionPage.deleteFile");
      const fileId = Flow_extensibleFileId(file);
      // The answer lets go of the file first, and only then is the upload cancelled. If the write
      // gives false, the file is still in the answer and its upload must go on.
      if (!(await change((files) => Flow_removeExtensibleFile(files, fileId)))) return;
      await props.cancelUpload(fileId, logger).catch(deps.reportError);
    },
  };
}

/**
 * "any" gives the image extensions followed by those for video. A kind that is not known here
 * gives an empty list.
 */
function extensionsOf(mediaType: string): readonly string[] {
  return [
    ...(mediaType === "photo" || mediaType === "any" ? imageExtensions : []),
    ...(mediaType === "video" || mediaType === "any" ? videoExtensions : []),
  ];
}
