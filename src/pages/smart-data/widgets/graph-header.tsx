/*
 * Puts a bold title beside a green circle with the graph icon, so that its callers share one
 * heading style.
 */
import { UI_CircleHeader } from "../../../app-core/ui/circle-header.tsx";
import { UI_SVGCircle } from "../../../app-core/ui/svg-circle.tsx";

/** Stands over tables and charts. */
export function GraphHeader({ title }: { title: string }) {
  return (
    <UI_CircleHeader
      circle={<UI_SVGCircle size={39} color="var(--green)" url="res/graph.svg" />}
      header={<strong>{title}</strong>}
    />
  );
}
