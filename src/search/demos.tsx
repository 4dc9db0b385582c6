/*
 * Lists the search results demo, made by `notBuilt` with `onItsWay`.
 */
import { type Demos, onItsWay } from "../app-core/demo.tsx";
import { notBuilt } from "../base/not-built.ts";

export const searchDemos: Demos = {
  "search-results": notBuilt("Srch_SearchResult", onItsWay),
};
