import { notBuilt } from "../../../base/not-built.ts";
import { MissingWidget } from "../missing-widget.tsx";
import type { ElementProps, WidgetServices } from "../widget-contract.ts";

type Props = ElementProps & Pick<WidgetServices, "withCachedImageUrl"> & { url: string };

export function AppCore__flow__ElementImageContent(props: Props) {
  notBuilt("AppCore__flow__ElementImageContent")();
  return <MissingWidget {...props} />;
}
