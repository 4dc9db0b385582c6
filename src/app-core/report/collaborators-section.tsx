/*
 * Shows the people on a report as a row of circles inside one large button, which opens the sheet
 * for inviting more. The row and the sheet read the same collaborators object, so both follow when
 * the parent passes new lists. Whether the sheet is open is held here, and the sheet asks to be
 * closed through onClose.
 */
import { useState } from "react";
import { I18N_pick } from "../../i18n/inline-texts.ts";
import type { GuardDeps } from "../error/try-render.tsx";
import { collaboratorProfiles, type SummaryCollaborators } from "./collaborators.ts";
import { AppCore__report__InviteCollaboratorsSheet } from "./invite-collaborators-sheet.tsx";
import { AppCore__report__SummarySection } from "./summary-section.tsx";

type Props = { deps: GuardDeps; collaborators: SummaryCollaborators };

export function AppCore__report__CollaboratorsSection({ deps, collaborators }: Props) {
  // The sheet stays mounted while this is false and is merely told so by isOpen, so its search
  // term and selection outlast a closing.
  const [isInviting, setIsInviting] = useState(false);
  return (
    <AppCore__report__SummarySection label={I18N_pick(deps.language, { enGB: "User Collaborators:" })}>
      <button
        type="button"
        className="AppCore__report__CollaboratorsSection__row"
        onClick={() => setIsInviting(true)}
      >
        {collaboratorProfiles(collaborators).map(({ userId, name, profileCircleColor }) => (
          <quelby-profile-circle key={userId} name={name} color={profileCircleColor} />
        ))}
        <span className="AppCore__report__CollaboratorsSection__add">
          <quelby-icon icon-name="add-dashed-circle" />
          {I18N_pick(deps.language, { enGB: "Add People" })}
        </span>
      </button>
      <AppCore__report__InviteCollaboratorsSheet
        deps={deps}
        collaborators={collaborators}
        isOpen={isInviting}
        onClose={() => setIsInviting(false)}
      />
    </AppCore__report__SummarySection>
  );
}
