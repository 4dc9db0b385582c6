import type { ReactNode } from "react";
import { Flow_Question } from "./question.tsx";
import type { ElementProps } from "./widget-contract.ts";

/** An element that people only look at, below its label. */
export function Flow_Content(props: ElementProps & { children: ReactNode }) {
  return <Flow_Question {...props} required={false} timelineDetails={null} validationMessages={[]} />;
}
