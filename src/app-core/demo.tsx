import type { ReactNode } from "react";
import type { Unit } from "../storage/rows/unit.ts";
import type { PromiseController } from "./ui/promise-state.tsx";

export type StageState = {
  boolean1: boolean;
  selectedTab: "todo" | "done";
  isActionModalOpen: boolean;
};

/** What a demo may use of the playground's page. */
export type Stage = StageState & {
  change: (changes: Partial<StageState>) => void;
  units: PromiseController<Unit[]>;
};

/** The playground shows each demo under its key. Demos of a feature stand beside its code. */
export type Demos = { [key: string]: (stage: Stage) => ReactNode };
