import type { ReactNode } from "react";
import type { Unit } from "../storage/rows/unit.ts";
import type { PromiseController } from "./ui/promise-state.tsx";

export type StageState = {
  boolean1: boolean;
  selectedTab: "todo" | "done";
  isActionModalOpen: boolean;
};

/** What a demo may use of the gallery's page. */
export type Stage = StageState & {
  change: (changes: Partial<StageState>) => void;
  units: PromiseController<Unit[]>;
};

/** The gallery shows each under its key. Those of a feature stand beside it. */
export type Demos = { [key: string]: (stage: Stage) => ReactNode };
