import type { ReactNode } from "react";
import { buttonDemos } from "./button-demos.tsx";
import { contentDemos } from "./content-demos.tsx";
import { pictureDemos } from "./picture-demos.tsx";
import type { Stage } from "./playground.tsx";
import { workDemos } from "./work-demos.tsx";

export type Demos = { [key: string]: (stage: Stage) => ReactNode };

export const demos: Demos = { ...buttonDemos, ...contentDemos, ...pictureDemos, ...workDemos };
