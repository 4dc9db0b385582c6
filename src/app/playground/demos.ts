/*
 * Merges the demo tables of the playground and of several pages into one, in which UI_Playground
 * looks up its key. Where two tables share a key, the one spread later wins.
 */
import type { Demos } from "../../app-core/demo.tsx";
import { postDemos } from "../../pages/posts/demos.tsx";
import { searchDemos } from "../../pages/search/demos.tsx";
import { workflowDemos } from "../../pages/start/demos.tsx";
import { todoDemos } from "../../pages/todo/demos.tsx";
import { buttonDemos } from "./button-demos.tsx";
import { contentDemos } from "./content-demos.tsx";
import { pictureDemos } from "./picture-demos.tsx";

export const demos: Demos = {
  ...buttonDemos,
  ...contentDemos,
  ...pictureDemos,
  ...workflowDemos,
  ...todoDemos,
  ...postDemos,
  ...searchDemos,
};
