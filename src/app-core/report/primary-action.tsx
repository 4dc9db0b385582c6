import type { ReactNode } from "react";
import { classNames } from "../class-names.ts";
import type { GuardDeps } from "../error/try-render.tsx";
import { PromiseState_useState } from "../ui/promise-state.tsx";
import { AppCore__ui__Pulse } from "../ui/pulse.tsx";
import "./summary.css";

export type SummaryPrimaryAction = {
  label: ReactNode;
  /** Without it the button only says something, such as that the work is done. */
  onClick?: () => unknown;
  disabled?: boolean;
  outlined?: boolean;
};

const colours: Record<string, string> = { task: "green", training: "green", action: "green", guide: "blue" };

type Props = { deps: GuardDeps; workflowType: string; action: SummaryPrimaryAction };

/** The button whose action runs once at a time. After a failure it can be pressed again. */
export function PrimaryAction({ deps, workflowType, action }: Props) {
  const run = PromiseState_useState<unknown>(deps);
  if (run.isInProgress()) return <AppCore__ui__Pulse />;
  const { label, onClick, disabled, outlined } = action;
  const isClickable = !disabled && onClick;
  const start = () => {
    if (!run.isInProgress()) run.trigger(async () => onClick?.()).catch(() => {}); // reported
  };
  return (
    <button
      type="button"
      className={classNames(
        "AppCore__report__SummaryContent__primaryAction",
        colours[workflowType],
        outlined && "outlined",
        disabled && "disabled",
        isClickable && "clickable",
      )}
      aria-disabled={!isClickable}
      onClick={isClickable ? start : undefined}
    >
      {label}
    </button>
  );
}
