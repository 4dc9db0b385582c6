/*
 * Draws one found item as a button with its icon, name and number of posts. `memo` compares props
 * by identity, so a row is drawn again only when it is handed another `searchItem` object.
 */
import { memo } from "react";
import { I18N_translateNamed } from "../../../i18n/translate.ts";
import { Rout_toProcedureContent } from "../../../router/routes/procedure.ts";
import { Rout_toUnitContent } from "../../../router/routes/unit.ts";
import type { SearchItem } from "./search-items.ts";
import "../search.css";

/** A row that opens what was found. It stays as it is while the search goes on around it. */
export const Srch_SearchResult = memo(({ searchItem }: { searchItem: SearchItem }) => {
  const { type, id, name, postsCount } = searchItem;
  // The type has to choose the page, as a procedure and a unit can have the same id.
  const open = () => (type === "procedure" ? Rout_toProcedureContent(id) : Rout_toUnitContent(id, {}));
  return (
    <button type="button" className="Srch_SearchResult" onClick={open}>
      {type === "procedure" && <quelby-icon-procedure-wrench />}
      {type === "unit" && <quelby-icon-unit-cube />}
      <span className="Srch_SearchResult_name">{name}</span>
      <span className="Srch_SearchResult_count">
        {I18N_translateNamed("Srch.ProcedureResult.PostsCount", { PostsCount: postsCount })}
      </span>
    </button>
  );
});
