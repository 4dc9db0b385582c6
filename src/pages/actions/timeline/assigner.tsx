/*
 * Draws the timeline's sentence about who gave an action to whom. Both parties are read from the
 * device's database, and `sentence` then picks one of six texts by whether the reader gave the
 * action and whether it went to a team, to the reader or to another person. A party that isn't
 * found still gets a sentence, with the placeholder of `nameOf`.
 */
import type { ReactNode } from "react";
import type { CommonDeps } from "../../../app-core/common-deps.ts";
import { UI_emphasised } from "../../../app-core/ui/emphasised.tsx";
import { PromiseState_useOnMount } from "../../../app-core/ui/promise-state.tsx";
import type { AssigneeId } from "../../../domain/actions/completion.ts";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import { User_get } from "../../../session/user.ts";
import { teams, userProfiles } from "../../../storage/main-db/main-db.ts";
import { nameOf, PersonLine } from "./person-line.tsx";

type Props = { deps: CommonDeps; actionCreator: number; assignee: AssigneeId };

/** Who gave the action to whom. */
export function Actn_Assigner({ deps, actionCreator, assignee }: Props) {
  // The two lookups run side by side, and the line is drawn when both have ended.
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

async function findAssignee(assignee: AssigneeId): Promise<{ name: string } | undefined> {
  if ("teamId" in assignee) return teams().get(assignee.teamId);
  // An assignee without a user id is not looked up, and counts as not found.
  return assignee.userId === undefined ? undefined : userProfiles().get(assignee.userId);
}

/** `creator` is null when the reader gave the action. */
type Names = { creator: string | null; receiver: string; isTeam: boolean; isOwn: boolean };

/**
 * Asterisks enclose the words to emphasise and are not part of the sentence shown. These texts
 * have no `{creator}`, as the reader is "You".
 */
const byReader = {
  toTeam: { enGB: "*You* assigned this action to the {receiver} team" },
  toReader: { enGB: "*You* assigned *yourself this action*" },
  toPerson: { enGB: "*You* assigned {receiver} *this action*" },
};
const byColleague = {
  toTeam: { enGB: "{creator} assigned this action to the {receiver} team" },
  toReader: { enGB: "{creator} assigned *you this action*" },
  toPerson: { enGB: "{creator} assigned {receiver} *this action*" },
};

function sentence({ language }: CommonDeps, { creator, receiver, isTeam, isOwn }: Names): ReactNode {
  const texts = creator === null ? byReader : byColleague;
  // Team is tested before `isOwn`. Example: the reader is 1, Ben Okafor is 2 and gave the action
  // to user 1; `creator` is his name and `isOwn` is true, which gives "Ben Okafor assigned you
  // this action".
  const text = isTeam ? texts.toTeam : isOwn ? texts.toReader : texts.toPerson;
  return UI_emphasised(I18N_pick(language, text), { creator, receiver });
}
