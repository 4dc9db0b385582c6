import type { Demos } from "../../app-core/demo.tsx";
import { postDemos } from "../../posts/demos.tsx";
import { searchDemos } from "../../search/demos.tsx";
import { todoDemos } from "../../todo/demos.tsx";
import { workflowDemos } from "../../workflows/demos.tsx";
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
