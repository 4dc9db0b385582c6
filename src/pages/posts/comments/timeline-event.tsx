/*
 * Tells an event on a post as one sentence with its date. The type of the event picks a template,
 * and the names in it are filled with elements made from the ids, where a missing profile becomes
 * the wording for a deleted user. A created action needs one more choice, between a team and a
 * person, which also decides the template. Events about actions become buttons when there is a
 * handler; the rest are plain rows.
 */
import type { ReactNode } from "react";
import { classNames } from "../../../app-core/class-names.ts";
import type { CommonDeps } from "../../../app-core/common-deps.ts";
import { AppCore_tryRender } from "../../../app-core/error/try-render.tsx";
import { AppCore__ui__TimelineItem } from "../../../app-core/timeline/timeline.tsx";
import type { TimelinePosition } from "../../../app-core/timeline/timeline-position.ts";
import type { UserProfile } from "../../../base/store/session-records.ts";
import { I18N_pick, type LanguageTexts } from "../../../i18n/inline-texts.ts";
import { fillNames } from "../parts/fill-names.ts";
import { isActionEvent, type PostEvent } from "./timeline-entries.ts";
import { Post_deletedUserName, Post_formatCommentDate } from "./wording.ts";

type Props = {
  deps: CommonDeps;
  event: PostEvent;
  position: TimelinePosition;
  getProfile: (userId: number) => UserProfile | undefined;
  /**
   * Undefined for a team that the device does not know, which makes the sentence turn to the
   * person.
   */
  getTeamName: (teamId: number) => string | undefined;
  onClick?: (event: PostEvent) => void;
};

/**
 * The Record makes the compiler ask for a sentence for each type of event. The names in braces
 * must match the keys of the values in sentence().
 */
const sentences: Record<PostEvent["type"], LanguageTexts> = {
  actionCompleted: { enGB: "{%:Actor} completed an {%:action}" },
  actionCreated: { enGB: "{%:Actor} assigned an {%:action} to {%:Assignee}" },
  actionDeleted: { enGB: "{%:Actor} deleted an {%:action}" },
  actionEdited: { enGB: "{%:Actor} edited an {%:action}" },
  reportStatusChanged: { enGB: "{%:Actor} changed the report status from {%:From} to {%:To}" },
  reportEdited: { enGB: "{%:Actor} edited the report" },
};
/**
 * Replaces the sentence for actionCreated when a team got the action.
 */
const toTeam = { enGB: "{%:Actor} assigned an {%:action} to the {%:Assignee} team" };

/** An event, told as a sentence. An event about an action leads to the action. */
export function AppCore__commentTimeline__TimelineEvent(props: Props) {
  return AppCore_tryRender(props.deps, () => <Event {...props} />);
}

function Event(props: Props) {
  const { event, position, onClick } = props;
  // The type comes from the server and may be one that has no sentence here; such an event is left
  // out. Object.hasOwn, unlike a plain lookup, also turns down inherited names such as "toString".
  if (!Object.hasOwn(sentences, event.type)) return null;
  const isAction = isActionEvent(event);
  const isClickable = isAction && onClick;
  const row = (
    <AppCore__ui__TimelineItem
      position={position}
      icon={isAction ? "lightning" : "pencil"}
      besideCircle={
        <div className="AppCore__commentTimeline__TimelineEvent__text">
          <div>{sentence(props)}</div>
          <div className="AppCore__commentTimeline__date">{Post_formatCommentDate(event.at)}</div>
        </div>
      }
    />
  );
  // The same id and classes go on either element, so the row can be found and styled alike whether
  // or not it is a button.
  const shared = {
    id: `timeline-event-dom-id-${event.id}`,
    className: classNames(
      "AppCore__commentTimeline__TimelineEvent",
      isClickable && "AppCore__commentTimeline__TimelineEvent--clickable",
    ),
  };
  return isClickable ? (
    <button type="button" {...shared} onClick={() => onClick(event)}>
      {row}
    </button>
  ) : (
    <div {...shared}>{row}</div>
  );
}

function sentence(props: Props): ReactNode {
  const { deps, event, getProfile } = props;
  const { language } = deps;
  const assignee = assigneeOf(props);
  // Filled for each type of event, though a template uses only some: From and To, for instance,
  // are empty except when the status changed.
  const values: Record<string, ReactNode> = {
    Actor: <b>{getProfile(event.user)?.name ?? Post_deletedUserName(language)}</b>,
    action: <span className="highlightedText">{I18N_pick(language, { enGB: "action" })}</span>,
    Assignee: <b>{assignee.name}</b>,
    From: <b>{event.fromName}</b>,
    To: <b>{event.toName}</b>,
  };
  return fillNames(I18N_pick(language, assignee.isTeam ? toTeam : sentences[event.type]), values);
}

/** Who got the action: a team that the device knows, else the person. */
function assigneeOf({ deps, event, getProfile, getTeamName }: Props): { isTeam: boolean; name?: string } {
  const { type, assignee, teamAssignee } = event;
  // The other sentences have no assignee, so they must not switch to the wording for teams.
  if (type !== "actionCreated") return { isTeam: false };
  // With teams { 7: "Dock" }, teamAssignee 7 gives "Dock". Team 9 with assignee 2 gives no name
  // here and ends below with the name of person 2.
  const team = teamAssignee ? getTeamName(teamAssignee) : undefined;
  if (team) return { isTeam: true, name: team };
  // With neither id there is nobody to look up, and the sentence speaks of a deleted team.
  if (!teamAssignee && !assignee) return { isTeam: true, name: Post_deletedUserName(deps.language) };
  return { isTeam: false, name: getProfile(assignee!)?.name };
}
