/*
 * Lets people choose a user or team in a custom element that is wrapped for React. The profiles
 * and teams are loaded together, and the element is drawn once both are there. A choice goes
 * straight to the form through onChange, and the form hands it back as assignedTo.
 */
import type { CommonDeps } from "../../../app-core/common-deps.ts";
import { PromiseState_useOnMount } from "../../../app-core/ui/promise-state.tsx";
import type { UserProfile } from "../../../base/store/session-records.ts";
import { Util_withoutDeleted } from "../../../base/util/collections.ts";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import { Team_listSortedByName } from "../../../session/teams.ts";
import { User_getActiveProfiles } from "../../../session/user.ts";
import { AssigneeSelect } from "../../../shared/quelby-assignee-select.ts";
import { Shared_wrapElement } from "../../../shared/wrap-element.tsx";
import type { Team } from "../../../storage/rows/team.ts";
import type { ActionFormValues } from "./values.ts";

type AssignedTo = ActionFormValues["assignedTo"];

const Select = Shared_wrapElement<{
  users: UserProfile[];
  teams: Team[];
  selected: AssignedTo;
  language: string;
  placeholder?: string;
  /**
   * The element may report undefined; AssigneeField turns that into null, which is how the form
   * values say that nobody is assigned.
   */
  onChange: (assignee: AssignedTo | undefined) => void;
}>(AssigneeSelect);

type Props = { deps: CommonDeps; assignedTo: AssignedTo; onChange: (assignee: AssignedTo) => void };

/** The field for who gets the action: a colleague or a team. */
export function AssigneeField({ deps, assignedTo, onChange }: Props) {
  const { language } = deps;
  const loaded = PromiseState_useOnMount(deps, () =>
    Promise.all([User_getActiveProfiles(), Team_listSortedByName()]),
  );
  return (
    <div className="AppCore__action__ActionFormPage__field">
      {I18N_pick(language, { enGB: "Assign To" })}
      {loaded.render(([users, teams]) => (
        <Select
          users={users}
          teams={Util_withoutDeleted(teams)}
          selected={withName(assignedTo)}
          language={language}
          placeholder={
            assignedTo ? undefined : I18N_pick(language, { enGB: "Type or select a team or user" })
          }
          onChange={(assignee) => onChange(assignee ?? null)}
        />
      ))}
    </div>
  );
}

/** A deleted team is shown, too: the element would leave it out, but people should read who still has the action. */
function withName(assignee: AssignedTo): AssignedTo {
  // Only a user has a userId, so this changes teams alone and lets null through. It makes a copy:
  // { id: 2, isDeleted: true } reaches the element with isDeleted false, while the form values
  // keep true. Deleted teams are still missing from the choices.
  return assignee && !("userId" in assignee) ? { ...assignee, isDeleted: false } : assignee;
}
