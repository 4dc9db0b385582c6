import { notBuilt } from "../../../base/not-built.ts";
import { MissingWidget } from "../missing-widget.tsx";
import type { AnsweringProps, WidgetServices } from "../widget-contract.ts";

type Props = AnsweringProps<"files-select"> &
  Pick<WidgetServices, "uploads" | "selectFile" | "cancelUpload" | "filesMetaDataMap"> & {
    uploadLimit?: number | null;
    /** With their points. Absent where the element takes the usual documents. */
    allowedFileExtensions?: string[] | null;
  };

export function AppCore__flow__ElementFilesSelect(props: Props) {
  notBuilt("AppCore__flow__ElementFilesSelect")();
  return <MissingWidget {...props} />;
}
