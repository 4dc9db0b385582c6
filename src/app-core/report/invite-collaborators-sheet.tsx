/*
 * Draws a sheet with two lists in one place: without a search term the people already on the
 * report, with one the people who can still be invited, each with a checkbox. Ticks are gathered
 * by user id in a set that does not depend on the search term, so people found under different
 * terms add up. The invite button appears once the set has a member, and it passes all selected
 * ids to collaborators.invite in one call.
 */
import { type ReactNode, useState } from "react";
import type { UserProfile } from "../../base/store/session-records.ts";
import { I18N_pick } from "../../i18n/inline-texts.ts";
import { ModalBottomSheet } from "../../shared/quelby-modal-bottom-sheet.ts";
import { searchByName } from "../../shared/search-by-name.ts";
import { Shared_wrapElement } from "../../shared/wrap-element.tsx";
import { IconButton } from "../controls/icon-button.tsx";
import type { GuardDeps } from "../error/try-render.tsx";
import { AppCore__ui__SearchBox } from "../ui/search-box.tsx";
import { collaboratorProfiles, type SummaryCollaborators } from "./collaborators.ts";
import "./summary.css";

/**
 * Made once at module level. Wrapped during a render, it would be a new component type each time,
 * and React would mount the sheet anew and lose its state.
 */
const Sheet = Shared_wrapElement<{ open: boolean; onClose: () => void }>(ModalBottomSheet);

type Props = {
  deps: GuardDeps;
  collaborators: SummaryCollaborators;
  isOpen: boolean;
  onClose: () => void;
};

/** Shows who works on the report, and invites more. Closed, it remembers what was searched and selected. */
export function AppCore__report__InviteCollaboratorsSheet({ deps, collaborators, isOpen, onClose }: Props) {
  // Any text that is not empty, even a single space, switches from the current collaborators to
  // the list with checkboxes.
  const [searchTerm, setSearchTerm] = useState("");
  const [selected, setSelected] = useState<ReadonlySet<number>>(new Set());
  const { language } = deps;
  // Works on a copy, because React skips a state update that gets the same object again. The
  // delete call tells whether the id was there: from {3}, toggling 2 gives {3, 2}, and toggling 3
  // after that gives {2}.
  const toggle = (userId: number) => {
    const changed = new Set(selected);
    if (!changed.delete(userId)) changed.add(userId);
    setSelected(changed);
  };
  // Hands over the ids in the order they were ticked, then empties the search and the selection so
  // that the next opening starts fresh. The close button calls onClose alone and therefore keeps
  // both. The result of the invitation is not waited for.
  const invite = () => {
    collaborators.invite([...selected]);
    setSearchTerm("");
    setSelected(new Set());
    onClose();
  };
  return (
    <Sheet open={isOpen} onClose={onClose}>
      <div className="AppCore__report__InviteCollaboratorsSheet">
        <div className="AppCore__report__InviteCollaboratorsSheet__header">
          <IconButton label={I18N_pick(language, { enGB: "close" })} onClick={onClose}>
            <quelby-icon icon-name="delete-grey-cross" />
          </IconButton>
          <h2>{I18N_pick(language, { enGB: "Collaborators" })}</h2>
        </div>
        <AppCore__ui__SearchBox
          deps={deps}
          searchTerm={searchTerm}
          onChange={setSearchTerm}
          placeholder={I18N_pick(language, { enGB: "Search and add" })}
          varient="outlined"
        />
        <div className="AppCore__report__InviteCollaboratorsSheet__list">
          {searchTerm
            ? invitable(collaborators, searchTerm).map((profile) => (
                <label key={profile.userId} className="AppCore__report__InviteCollaboratorsSheet__row">
                  <input
                    type="checkbox"
                    aria-labelledby={nameId(profile)}
                    checked={selected.has(profile.userId)}
                    onChange={() => toggle(profile.userId)}
                  />
                  <Person {...profile} />
                </label>
              ))
            : collaboratorProfiles(collaborators).map((profile) => (
                <div
                  key={profile.userId}
                  className="AppCore__report__InviteCollaboratorsSheet__row"
                  // biome-ignore lint/a11y/noNoninteractiveTabindex: keys scroll the list by it
                  tabIndex={0}
                >
                  <Person {...profile} />
                </div>
              ))}
        </div>
        {selected.size > 0 && (
          <quelby-button type="primary" size="large" onClick={invite}>
            {selected.size === 1
              ? I18N_pick(language, { enGB: "Invite 1 person" })
              : I18N_pick(language, { enGB: "Invite {count} people" }).replace(
                  "{count}",
                  String(selected.size),
                )}
          </quelby-button>
        )}
      </div>
    </Sheet>
  );
}

/**
 * Ties a checkbox to the name beside it: the input points to this id by aria-labelledby, and
 * Person puts it on the span. Both must use this function, or the checkbox loses its name.
 */
const nameId = ({ userId }: UserProfile) => `user-name-${userId}`;

/**
 * Returns a fragment, so that circle and name become direct children of the row, whether that is a
 * label or a div.
 */
function Person(profile: UserProfile): ReactNode {
  return (
    <>
      <quelby-profile-circle name={profile.name} color={profile.profileCircleColor} />
      <span id={nameId(profile)}>{profile.name}</span>
    </>
  );
}

/**
 * Leaves out deleted people and those already invited or accepted. With invited [1] and accepted
 * [9], a match with id 1 is dropped, and a match with id 2 stays unless it is deleted.
 */
function invitable({ invited, accepted, userProfiles }: SummaryCollaborators, searchTerm: string) {
  const taking = new Set([...invited, ...accepted]);
  return searchByName(userProfiles, searchTerm).filter(
    ({ userId, isDeleted }) => !isDeleted && !taking.has(userId),
  );
}
