import { notBuilt } from "../../../base/not-built.ts";
import { MissingWidget } from "../missing-widget.tsx";
import type { ElementProps } from "../widget-contract.ts";

type Props = Omit<ElementProps, "label"> & { description: string; url: string };

export function AppCore__flow__ElementLink(props: Props) {
  notBuilt("AppCore__flow__ElementLink")();
  return <MissingWidget {...props} label={props.description} />;
}
