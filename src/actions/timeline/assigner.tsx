/*
 * Shows the creator of an action with a sentence on who gave it to whom. Creator and assignee are
 * read from local storage together, then reduced to names and flags, from which `sentence` picks
 * one of three wordings: for a team, for the reader, or for somebody else.
 */
import type { ReactNode } from "react";
import type { CommonDeps } from "../../app-core/common-deps.ts";
import { PromiseState_useOnMount } from "../../app-core/ui/promise-state.tsx";
import { I18N_pick } from "../../i18n/inline-texts.ts";
import { User_get } from "../../session/user.ts";
import { teams, userProfiles } from "../../storage/main-db/main-db.ts";
import type { Assignee } from "./completion.ts";
import { nameOf, PersonLine } from "./person-line.tsx";

type Props = { deps: CommonDeps; actionCreator: number; assignee: Assignee };

/** Who gave the action to whom. */
export function Actn_Assigner({ deps, actionCreator, assignee }: Props) {
  // The line needs both rows, so they load side by side; if either read fails, the whole fails.
  const loaded = PromiseState_useOnMount(deps, () =>
    Promise.all([userProfiles().get(actionCreator), findAssignee(assignee)]),
  );
  return loaded.render(([creator, receiver]) => (
    <PersonLine person={creator}>
      {sentence(deps, {
        creator: User_get()?.id === actionCreator ? null : nameOf(creator, deps),
        receiver: nameOf(receiver, deps),
        isTeam: "teamId" in assignee,
        isOwn: "userId" in assignee && assignee.userId === User_get()?.id,
      })}
    </PersonLine>
  ));
}

/**
 * Finds a team or a person, by the key that the assignee has. An assignee without a user id is not
 * looked up: the result is undefined, as for a row that is not there, and `nameOf` has to cope
 * with it.
 */
async function findAssignee(assignee: Assignee): Promise<{ name: string } | undefined> {
  if ("teamId" in assignee) return teams().get(assignee.teamId);
  return assignee.userId === undefined ? undefined : userProfiles().get(assignee.userId);
}

/** Without a `creator` it was the reader. Each language puts its own words around the names. */
type Names = { creator: string | null; receiver: string; isTeam: boolean; isOwn: boolean };

function sentence({ language }: CommonDeps, { creator, receiver, isTeam, isOwn }: Names): ReactNode {
  const who = <b>{creator ?? I18N_pick(language, { enGB: "You" })}</b>;
  if (isTeam) {
    return I18N_pick<ReactNode>(language, {
      enGB: (
        <>
          {who} assigned this action to the <b>{receiver}</b> team
        </>
      ),
    });
  }
  // With the reader as creator, `creator` is null and this reads "You assigned yourself this
  // action"; with Ana as creator it reads "Ana assigned you this action".
  if (isOwn) {
    return I18N_pick<ReactNode>(language, {
      enGB: (
        <>
          {who} assigned <b>{creator ? "you" : "yourself"} this action</b>
        </>
      ),
    });
  }
  return I18N_pick<ReactNode>(language, {
    enGB: (
      <>
        {who} assigned <b>{receiver} this action</b>
      </>
    ),
  });
}
