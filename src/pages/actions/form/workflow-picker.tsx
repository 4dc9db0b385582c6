/*
 * Shows a button with the chosen pair and, when open, a search box with the pairs that match. The
 * pairs are loaded and filtered once for the picker, and the list narrows them by the search term.
 * One click handler around everything decides what stays open, so a choice needs no closing code
 * of its own. The choice itself is kept by the caller and comes back as selected.
 */
import { type MouseEvent, useId, useRef, useState } from "react";
import type { CommonDeps } from "../../../app-core/common-deps.ts";
import { PromiseState_useOnMount } from "../../../app-core/ui/promise-state.tsx";
import { AppCore__ui__SearchBox } from "../../../app-core/ui/search-box.tsx";
import { Util_textSearch } from "../../../base/util/texts.ts";
import type { ProcedureWorkflowPair } from "../../../domain/workflows/procedure-workflows.ts";
import { WF_isFlowWorkflow } from "../../../domain/workflows/workflow-store.ts";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import { useLayer } from "../../../shared/use-layer.ts";

type Props = {
  deps: CommonDeps;
  label: string;
  selected?: ProcedureWorkflowPair;
  fetchPairs: () => Promise<ProcedureWorkflowPair[]>;
  onSelect: (pair: ProcedureWorkflowPair) => void;
};

/** Offers each workflow with each procedure that it belongs to. */
export function Actn_WorkflowPicker({ deps, label, selected, fetchPairs, onSelect }: Props) {
  const { language } = deps;
  const [isOpen, setIsOpen] = useState(false);
  const [searchTerm, setSearchTerm] = useState("");
  const labelId = useId();
  const fieldId = useId();
  const field = useRef<HTMLButtonElement>(null);
  // Runs when the open list is closed as a layer, for example by the device's Back. The focus
  // returns to the button, because the search box that may have had it disappears.
  useLayer(isOpen, () => {
    setIsOpen(false);
    field.current?.focus({ preventScroll: true });
  });
  // Starts with the picker and not with its opening. Workflows that are not flow workflows are
  // left out here, so the list never sees them.
  const pairs = PromiseState_useOnMount(deps, async () =>
    (await fetchPairs()).filter(({ workflow }) => WF_isFlowWorkflow(workflow)),
  );
  const tap = ({ target }: MouseEvent) => {
    // The click may land on a span inside the button, so the ancestors are searched as well.
    const isOn = (place: string) => !!(target as Element).closest(`.${place}`);
    const isOnField = isOn("AppCore__action__ActionFormPage__workflow-input");
    // A click on the button or in the search box opens the list or keeps it open; the button does
    // not toggle. A click elsewhere in here, on the label or on a pair, closes it. For a pair,
    // onSelect has run by then, as the click reaches this outer handler last.
    setIsOpen(isOnField || isOn("AppCore__ui__SearchBox"));
    // The search box is not the button, so clicking into it also empties the term for a new
    // search.
    if (!isOnField) setSearchTerm("");
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: what can be used in it are buttons and a field
    // biome-ignore lint/a11y/useKeyWithClickEvents: keys make clicks of those
    <div className="AppCore__action__ActionFormPage__field" onClick={tap}>
      <span id={labelId}>{label}</span>
      <button
        ref={field}
        type="button"
        id={fieldId}
        className="AppCore__action__ActionFormPage__workflow-input"
        aria-labelledby={`${labelId} ${fieldId}`}
        aria-expanded={isOpen}
      >
        {selected ? <Tile {...selected} /> : I18N_pick(language, { enGB: "Select a workflow" })}
      </button>
      {isOpen && (
        <>
          <AppCore__ui__SearchBox
            deps={deps}
            searchTerm={searchTerm}
            placeholder={I18N_pick(language, { enGB: "Search" })}
            varient="outlined"
            onChange={setSearchTerm}
          />
          {pairs.render((all) => (
            <Actn_WorkflowList pairs={all} {...{ searchTerm, language }} onSelect={onSelect} />
          ))}
        </>
      )}
    </div>
  );
}

type ListProps = {
  pairs: readonly ProcedureWorkflowPair[];
  searchTerm: string;
  language: string;
  onSelect: Props["onSelect"];
};

function Actn_WorkflowList({ pairs, searchTerm, language, onSelect }: ListProps) {
  const isFound = Util_textSearch(searchTerm);
  // Either name is enough: "harb" finds the workflow "Round" through its procedure "Harbour".
  const found = pairs.filter(({ workflow, procedure }) => isFound(workflow.name) || isFound(procedure.name));
  if (found.length === 0) return <p>{I18N_pick(language, { enGB: "No results found" })}</p>;
  // The key joins both ids, since one workflow can appear with several procedures.
  return (
    <ul className="Actn_WorkflowList">
      {found.map((pair) => (
        <li key={`${pair.workflow.id} ${pair.procedure.id}`}>
          <button type="button" onClick={() => onSelect(pair)}>
            <Tile {...pair} />
          </button>
        </li>
      ))}
    </ul>
  );
}

/**
 * Built from spans, because it sits inside buttons, where HTML allows no block elements.
 */
function Tile({ workflow, procedure }: ProcedureWorkflowPair) {
  return (
    <span className="Actn_WorkflowTile">
      <span>{workflow.name}</span>
      <span className="Actn_WorkflowTile_procedure">{procedure.name}</span>
    </span>
  );
}
