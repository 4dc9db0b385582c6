/*
 * Lays out the summary of a piece of work: a head with icon, title, date, subject picker and
 * primary action, then the sections that have content, then any children. What appears is decided
 * by which props are given, and nothing is kept in state here. The function sections builds the
 * full list in fixed order and drops the empty entries, and the component then puts dividers
 * between those that remain. Pressing, choosing and inviting are passed on to the callbacks in the
 * props.
 */
import { Fragment, type ReactNode } from "react";
import { I18N_pick } from "../../i18n/inline-texts.ts";
import type { CommonDeps } from "../common-deps.ts";
import { AppCore_tryRender } from "../error/try-render.tsx";
import { UI_ChevronRightIcon } from "../ui/chevron-right-icon.tsx";
import type { SummaryCollaborators } from "./collaborators.ts";
import { AppCore__report__CollaboratorsSection } from "./collaborators-section.tsx";
import { PrimaryAction, type SummaryPrimaryAction } from "./primary-action.tsx";
import { SummaryDate } from "./summary-date.tsx";
import { AppCore__report__SummaryDivider, AppCore__report__SummarySection } from "./summary-section.tsx";
import { AppCore__report__UnitSubjectPicker, type SummarySubjectPicker } from "./unit-subject-picker.tsx";
import "./summary.css";

export type SummaryContentProps = {
  deps: CommonDeps;
  /** "task", "training", "guide" or "action" */
  workflowType: string;
  workflowName?: string;
  /** Given, it stands in place of the workflow's name, even when it is empty. */
  reportTitle?: string | null;
  description?: string | null;
  /**
   * Shown just while there is no completedDate, which takes its place.
   */
  dueDate?: Date;
  completedDate?: Date;
  /**
   * Mentioned from 2 upwards. With 1, 0 or nothing given, no line appears.
   */
  remainingOccurrences?: number;
  primaryAction?: SummaryPrimaryAction;
  unitSubjectPicker?: SummarySubjectPicker;
  collaborators?: SummaryCollaborators;
  reportSubjectSection?: ReactNode;
  /**
   * An empty list leaves the section out. The names also serve as React keys, so each should occur
   * once.
   */
  assignees?: { teams: string[] };
  procedure?: { name: string; onClick: () => void };
  children?: ReactNode;
};

/** A piece of work at a glance, with the one button that starts, resumes or completes it. */
export function AppCore__report__SummaryContent(props: SummaryContentProps) {
  // The list of sections is built inside the callback, so an error thrown while building it arises
  // within AppCore_tryRender. Dividers go by the position after filtering: the first section shown
  // gets none, whichever it is.
  return AppCore_tryRender(props.deps, () => (
    <div className="AppCore__report__SummaryContent">
      <Head {...props} />
      {sections(props).map((section, at) => (
        <Fragment key={section.key}>
          {at > 0 && <AppCore__report__SummaryDivider />}
          {section.content}
        </Fragment>
      ))}
      {props.children}
    </div>
  ));
}

/**
 * Draws the parts in a fixed order, with the subject picker above the button so that the choice
 * comes before the start. The two are not linked here: a caller that wants the button to wait for
 * a choice has to set disabled on primaryAction.
 */
function Head(props: SummaryContentProps) {
  const { deps, workflowType, workflowName, reportTitle, description, dueDate, completedDate } = props;
  const { unitSubjectPicker, primaryAction, remainingOccurrences = 0 } = props;
  // Null and undefined fall back to the workflow's name, but an empty title does not. With "" and
  // "Round" the title is "", and the heading is left out.
  const title = reportTitle ?? workflowName;
  return (
    <div className="AppCore__report__SummaryContent__head">
      <quelby-workflow-icon type={workflowType as "task"} mode="active" />
      {title && <h1 className="AppCore__report__SummaryContent__title">{title}</h1>}
      {description && <p className="AppCore__report__SummaryContent__description">{description}</p>}
      <SummaryDate deps={deps} dueDate={dueDate} completedDate={completedDate} />
      <quelby-spacer vertical-spacing={18} />
      {unitSubjectPicker && <AppCore__report__UnitSubjectPicker deps={deps} {...unitSubjectPicker} />}
      {primaryAction && <PrimaryAction deps={deps} workflowType={workflowType} action={primaryAction} />}
      {remainingOccurrences > 1 && (
        <p className="AppCore__report__SummaryContent__occurrences">
          {I18N_pick(deps.language, { enGB: "To be completed {count} times" }).replace(
            "{count}",
            String(remainingOccurrences),
          )}
        </p>
      )}
    </div>
  );
}

/**
 * Each entry has a fixed key, so React keeps a section and its state, such as an open invitation
 * sheet, when another one appears or goes. To add a section, put an entry where it should stand,
 * with content that is falsy when there is nothing to show.
 */
function sections(props: SummaryContentProps): { key: string; content: ReactNode }[] {
  const { deps, collaborators, reportSubjectSection, assignees, procedure } = props;
  const { language } = deps;
  const section = (label: string, body: ReactNode) => (
    <AppCore__report__SummarySection label={label}>{body}</AppCore__report__SummarySection>
  );
  // The conditions leave undefined, an empty string or, for an empty list of teams, the number 0.
  // The filter at the end removes these, and without it they would get dividers, and React would
  // print the 0.
  return [
    {
      key: "collaborators",
      content: collaborators && (
        <AppCore__report__CollaboratorsSection deps={deps} collaborators={collaborators} />
      ),
    },
    {
      key: "subject",
      content:
        reportSubjectSection &&
        section(I18N_pick(language, { enGB: "Report Subject:" }), reportSubjectSection),
    },
    {
      key: "assignees",
      content:
        assignees?.teams.length &&
        section(
          I18N_pick(language, { enGB: "Assigned to:" }),
          <div className="AppCore__report__SummaryContent__teams">
            {assignees.teams.map((name) => (
              <quelby-team-badge key={name} name={name} />
            ))}
          </div>,
        ),
    },
    {
      key: "procedure",
      content:
        procedure &&
        section(
          I18N_pick(language, { enGB: "Procedure:" }),
          <button
            type="button"
            className="AppCore__report__SummaryContent__procedure"
            onClick={procedure.onClick}
          >
            {procedure.name}
            <UI_ChevronRightIcon />
          </button>,
        ),
    },
  ].filter(({ content }) => content);
}
