import { notBuilt } from "../../../base/not-built.ts";
import { MissingWidget } from "../missing-widget.tsx";
import type { ElementProps, WidgetServices } from "../widget-contract.ts";

type Props = ElementProps & Pick<WidgetServices, "isOnline"> & { url: string };

export function AppCore__flow__ElementVideoContent(props: Props) {
  notBuilt("AppCore__flow__ElementVideoContent")();
  return <MissingWidget {...props} />;
}
