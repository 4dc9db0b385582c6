/*
 * Draws one section as a table with a row for each unit, a column for each question and a footer
 * with sums. The questions of the given form set the headings, while each cell is read from the
 * unit's own first form. A tap on a row opens that unit's form; where the section allows it, units
 * can also be removed from their row and added in an extra last row.
 */
import { classNames } from "../../../app-core/class-names.ts";
import { tellFailure } from "../../../app-core/ui/tell-failure.ts";
import { readyAddUnits, removeUnit } from "../../../domain/visits/unit-form/added-units.ts";
import { openUnitForm } from "../../../domain/visits/unit-form/open-unit-form.ts";
import { I18N_slug } from "../../../i18n/translate.ts";
import type { Form } from "../../../storage/rows/form.ts";
import type { ReportSection, UnitInstance, UnitInstanceId } from "../../../storage/rows/unit-report.ts";
import type { ActionType } from "../../../storage/rows/workflow.ts";
import { Rpts_AddProductButton } from "../unit-report/add-product-button.tsx";
import { ReportButton } from "../unit-report/report-button.tsx";
import { UF_AnswerCell } from "./answer-cell.tsx";
import { answerAt } from "./totals.ts";
import { Totals } from "./totals-rows.tsx";

type Props = {
  step: ActionType;
  section: ReportSection;
  units: readonly UnitInstance[];
  /** Its questions are the columns. */
  form: Form;
  /** Units that still lack something. */
  unfinished: ReadonlySet<UnitInstanceId>;
};

/**
 * Both handlers start asynchronous work from a click, so the promise is dropped with void and
 * failures are left to tellFailure.
 */
const open = (unit: UnitInstance) => void tellFailure(() => openUnitForm(unit));
const add = (unitListId: number) => void tellFailure(() => readyAddUnits(unitListId));

/** The units of a section with what their forms say. */
export function UF_UnitFormTable({ step, section, units, form, unfinished }: Props) {
  // Cells are matched to headings by position, not by question id: the third heading shows
  // questions[2] of each unit. The units' first forms must therefore keep the questions in the
  // same order as this form.
  const { questions } = form;
  // The heading cell of a row stops the click from bubbling. Otherwise a tap on its button would
  // run the row's handler too, opening the unit twice, or opening it while it is being deleted.
  // The data-unit attribute is what the page around the table searches for to scroll back to a
  // unit.
  return (
    <div className="table-scroll-container">
      <table className="unit-form-table">
        <thead>
          <tr>
            <td />
            {questions.map(({ id, label }) => (
              <th key={id} scope="col">
                {I18N_slug(label)}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {units.map((unit) => (
            <tr
              key={unit.instanceId}
              data-unit={unit.instanceId}
              className={classNames(unfinished.has(unit.instanceId) && "error")}
              onClick={() => open(unit)}
            >
              <th scope="row" onClick={(event) => event.stopPropagation()}>
                <ReportButton
                  unitId={unit.instanceId}
                  primaryText={I18N_slug(unit.unit.name)}
                  image={unit.unit.data?.image}
                  onClick={() => open(unit)}
                  handleDelete={
                    section.addUnits ? (id) => tellFailure(() => removeUnit(step, id)) : undefined
                  }
                />
              </th>
              {questions.map(({ id }, column) => (
                <UF_AnswerCell key={id} question={answerAt(unit, column)} />
              ))}
            </tr>
          ))}
          {section.addUnits && (
            <tr>
              <th scope="row">
                <Rpts_AddProductButton section={section} onClick={add} />
              </th>
              <td colSpan={questions.length} />
            </tr>
          )}
        </tbody>
        <Totals questions={questions} units={units} />
      </table>
    </div>
  );
}
