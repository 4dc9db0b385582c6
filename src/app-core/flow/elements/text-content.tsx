import { notBuilt } from "../../../base/not-built.ts";
import { MissingWidget } from "../missing-widget.tsx";
import type { ElementProps } from "../widget-contract.ts";

type Props = ElementProps & { sanitizedHTML: string; displayType?: string };

export function AppCore__flow__ElementTextContent(props: Props) {
  notBuilt("AppCore__flow__ElementTextContent")();
  return <MissingWidget {...props} />;
}
