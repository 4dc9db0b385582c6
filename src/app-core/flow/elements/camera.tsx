import { notBuilt } from "../../../base/not-built.ts";
import type { FlowAnswer } from "../../../engine/answer-model.ts";
import { MissingWidget } from "../missing-widget.tsx";
import type { AnsweringProps, WidgetServices } from "../widget-contract.ts";

type Props = Omit<AnsweringProps<"extensible-files">, "answerValue"> &
  Pick<
    WidgetServices,
    | "recovery"
    | "deviceGetMedia"
    | "selectFile"
    | "saveBlob"
    | "saveFile"
    | "cancelUpload"
    | "onShowPreviewChange"
    | "browserCameraDeviceIndexLookup"
    | "fileUrlStates"
    | "uploads"
  > & {
    /** Older answers are lists of file names. */
    answer: Extract<FlowAnswer, { type: "photo" | "extensible-files" }> | null;
    /** "photo", "video" or "any"; a newer server may send others. */
    mediaType: string;
    allowGallerySelection: boolean;
    savePathForRecovery(): Promise<void>;
  };

export function AppCore__flow__ElementCamera(props: Props) {
  notBuilt("AppCore__flow__ElementCamera")();
  return <MissingWidget {...props} />;
}
