/*
 * Puts a procedure row with 12 posts beside a unit row with none, so that both icons and both
 * counts show.
 */
import type { Demos } from "../../app-core/demo.tsx";
import { Srch_SearchResult } from "./parts/search-result.tsx";

export const searchDemos: Demos = {
  "search-results": () => (
    <>
      <Srch_SearchResult searchItem={{ type: "procedure", id: 1, name: "Daily round", postsCount: 12 }} />
      <Srch_SearchResult searchItem={{ type: "unit", id: 1, name: "Bilge pump", postsCount: 0 }} />
    </>
  ),
};
