import { notBuilt } from "../../../base/not-built.ts";
import { MissingWidget } from "../missing-widget.tsx";
import type { AnsweringProps, WidgetServices } from "../widget-contract.ts";

type Props = AnsweringProps<"signature"> &
  Pick<WidgetServices, "saveBlob" | "cancelUpload" | "fileUrlStates">;

export function AppCore__flow__ElementSignature(props: Props) {
  notBuilt("AppCore__flow__ElementSignature")();
  return <MissingWidget {...props} />;
}
