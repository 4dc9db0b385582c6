import { notBuilt } from "../../../base/not-built.ts";
import { MissingWidget } from "../missing-widget.tsx";
import type { AnsweringProps } from "../widget-contract.ts";

type Props = AnsweringProps<"yes-no"> & { useIcons: boolean; yesWeight: number; noWeight: number };

export function AppCore__flow__ElementYesNo(props: Props) {
  notBuilt("AppCore__flow__ElementYesNo")();
  return <MissingWidget {...props} />;
}
