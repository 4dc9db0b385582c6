/*
 * Draws one subordinate report as a tile: a wide button with its title, procedure, optional
 * subject and relative start time, next to small buttons for deleting it and, while it is open,
 * resuming it. The tile keeps no state. It passes the report's id to the callbacks and leaves
 * navigation and deletion to its parent; the wide button and the resume button call the same
 * callback.
 */
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import { classNames } from "../../class-names.ts";
import type { CommonDeps } from "../../common-deps.ts";
import { IconButton } from "../../controls/icon-button.tsx";
import { UI_DeleteIcon } from "../../ui/action-icons.tsx";
import { Todo_ResumeIcon } from "../../ui/resume-icon.tsx";
import type { SubTaskSummary } from "../widget-contract.ts";
import "./sub-task.css";

type Props = {
  deps: Pick<CommonDeps, "language" | "locale">;
  /** None before the page knows of the report. */
  subtaskReport: SubTaskSummary | undefined;
  onClick: (reportId: string) => void;
  onDelete: (reportId: string) => void;
};

/**
 * An empty name gives the bare block class, and "--title" gives
 * "AppCore__flow__ElementSubtask__report--title".
 */
const named = (name: string) => `AppCore__flow__ElementSubtask__report${name}`;

/** A report that was started from another one. */
export function Flow_SubtaskReportTile({ deps, subtaskReport, onClick, onDelete }: Props) {
  // The destructuring below relies on this return, as it would throw on undefined.
  if (!subtaskReport) return null;
  const { id, startDate, status, reportTitle, workflowName, procedureName, subjectUnitName } = subtaskReport;
  const { language, locale } = deps;
  // Any other status loses the "inProgress" class, the white delete icon and the resume button,
  // while the wide button still leads to the report.
  const isOpen = status === "open";
  // Only null or undefined falls back to the workflow's name; an empty title stays empty, also in
  // the labels of the icon buttons.
  const title = reportTitle ?? workflowName;
  return (
    <div className={classNames(named(""), isOpen && "inProgress")} id={`ElementSubtask__report__${id}`}>
      {/* biome-ignore lint/a11y/useSemanticElements: the page leads there, no address does */}
      <button type="button" role="link" className={named("--content")} onClick={() => onClick(id)}>
        <span className={named("--title")}>{title}</span>
        <span>
          <b>{I18N_pick(language, { enGB: "Procedure: " })}</b>
          {procedureName}
        </span>
        {subjectUnitName && (
          <span>
            <b>{I18N_pick(language, { enGB: "Subject: " })}</b>
            {subjectUnitName}
          </span>
        )}
        <span className={named("--startDate")}>
          <quelby-relative-time time={startDate.toISOString()} lang={language} locale={locale} />
        </span>
      </button>
      <div className={named("--actions")}>
        <IconButton
          className="AppCore__flow__ElementSubtask__delete"
          label={`${I18N_pick(language, { enGB: "Delete" })} ${title}`}
          onClick={() => onDelete(id)}
        >
          <UI_DeleteIcon color={isOpen ? "var(--white)" : undefined} />
        </IconButton>
        {isOpen && (
          <IconButton
            role="link"
            label={`${I18N_pick(language, { enGB: "Resume" })} ${title}`}
            onClick={() => onClick(id)}
          >
            <Todo_ResumeIcon size={27} />
          </IconButton>
        )}
      </div>
    </div>
  );
}
