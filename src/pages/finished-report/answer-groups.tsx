/*
 * Draws the answers of a visit as nested blocks. ActivityAnswers puts a heading over one step and
 * hands the group to GroupContent, which lists the answers of that place and then calls itself for
 * each place within it. Answers is the end of every path and leaves the drawing of a single value
 * to renderAnswerValue.
 */
import { AppCore_tryRender } from "../../app-core/error/try-render.tsx";
import { renderCachedImage } from "../../app-core/media/cached-image.tsx";
import type { ReportAnswer } from "../../domain/reports/server-report.ts";
import { renderAnswerValue } from "./answer-value.tsx";
import type { ActivityGroup, AnswerGroup } from "./group-answers.ts";
import type { Viewing } from "./viewing.ts";

/** What was answered in one step of a visit. */
export function ActivityAnswers({ group, viewing }: { group: ActivityGroup; viewing: Viewing }) {
  const { name, color, logo } = group;
  return (
    <section className="Rpts_View_activity-group">
      <h2 className="Rpts_View_activity-heading">
        <span className="Rpts_View_activity-logo" style={{ background: color }}>
          {logo && <span className={`icon icon-${logo}`} />}
        </span>
        <span className="Rpts_View_activity-name">{name}</span>
      </h2>
      <GroupContent group={group} viewing={viewing} />
    </section>
  );
}

/**
 * The kinds come in a fixed order: own answers, forms, cycles, units. A unit answered before a
 * form is still drawn below it. The recursion ends at a group whose three lists are empty.
 */
function GroupContent({ group, viewing }: { group: AnswerGroup; viewing: Viewing }) {
  const { answers, formGroups, nodeGroups, unitGroups } = group;
  const content = (inner: AnswerGroup) => <GroupContent group={inner} viewing={viewing} />;
  return (
    <>
      <Answers answers={answers} viewing={viewing} />
      {formGroups.map((form) => (
        <div key={form.id} className="Rpts_View_form-group">
          {content(form)}
        </div>
      ))}
      {nodeGroups.map((node) => (
        <div key={node.cycle} className="Rpts_View_node-group">
          {content(node)}
        </div>
      ))}
      {unitGroups.map((unit) => (
        <section key={unit.instance} className="Rpts_View_unit-group">
          <h3 className="Rpts_View_unit-heading">
            {renderCachedImage(unit.image, "Rpts_View_unit-image")}
            <span className="Rpts_View_unit-name">{unit.name}</span>
          </h3>
          {content(unit)}
        </section>
      ))}
    </>
  );
}

export function Answers({ answers, viewing }: { answers: ReportAnswer[]; viewing: Viewing }) {
  // A section has no value to draw, so keeping it would leave a label beside an empty box.
  const shown = answers.filter(({ value }) => value.type !== "section");
  // A place may hold only inner groups; it then gets no empty box of its own.
  if (shown.length === 0) return null;
  return (
    <div className="Rpts_View_answers">
      {shown.map(({ label, value }, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a report that is finished keeps its answers in place
        <div key={at} className="Rpts_View_answer">
          <div className="Rpts_View_answer-label">{label}</div>
          <div className="Rpts_View_answer-value">
            {AppCore_tryRender(viewing.deps, () => renderAnswerValue(value, viewing))}
          </div>
        </div>
      ))}
    </div>
  );
}
