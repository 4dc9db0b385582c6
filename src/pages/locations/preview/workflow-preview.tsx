/*
 * Shows the steps of a workflow that could be done at the location, with a field to switch between
 * the pairs of workflow and campaign on offer. The pairs are worked out on each render from the
 * entities and the current time. State holds just the key of a pair, which is looked up among
 * them, and the activities of the pair found appear in order of position.
 */
import { useState } from "react";
import { SelectField } from "../../../app-core/controls/select-field.tsx";
import { useLegacyState } from "../../../app-core/use-legacy-state.ts";
import { Util_sorted } from "../../../base/util/collections.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { I18N_slug } from "../../../i18n/translate.ts";
import { Loca_ActionSection } from "./action-section.tsx";
import { previewChoices } from "./preview-choices.ts";
import "./workflow-preview.css";

/** What a visit would be about, before it starts. */
export function Loca_WorkflowPreview({ locationId }: { locationId: number }) {
  const lists = useLegacyState((state) => state.entities);
  const [chosen, setChosen] = useState<string>();
  const choices = previewChoices(lists, locationId, new Date());
  // A key that is no longer on offer, like the undefined at the start, falls back to the first
  // pair, so the field and the sections below it agree.
  const choice = choices.find(({ key }) => key === chosen) ?? choices[0];
  if (!choice) {
    return <p>{I18N_pickCurrent({ enGB: "There are no valid workflows for this location right now" })}</p>;
  }
  const { workflow, campaign } = choice;
  return (
    <div className="Loca_WorkflowPreview_root">
      <SelectField
        fullWidth
        label={I18N_pickCurrent({ enGB: "Selected Workflow (Campaign)" })}
        value={choice.key}
        options={choices.map((one) => ({
          value: one.key,
          label: `${I18N_slug(one.workflow.name)} (${I18N_slug(one.campaign.name)})`,
        }))}
        onChange={setChosen}
      />
      {Util_sorted(workflow.activities ?? [], (a, b) => a.position - b.position).map((activity) => (
        <Loca_ActionSection
          key={`${choice.key} ${activity.id}`}
          activity={activity}
          campaign={campaign}
          locationId={locationId}
        />
      ))}
    </div>
  );
}
