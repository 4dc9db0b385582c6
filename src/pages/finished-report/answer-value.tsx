/*
 * Picks the drawing for an answer by its type. renderAnswerValue looks the type up in a table of
 * small functions, and each gets the value together with the viewing, from which it takes the
 * locale, the units or the file addresses it needs.
 */
import type { ReactNode } from "react";
import { renderCachedImage } from "../../app-core/media/cached-image.tsx";
import { AppCore__unit__UnitChips } from "../../app-core/unit/unit-chips.tsx";
import { Unit_toUnknown } from "../../app-core/unit/unit-ref.ts";
import { Util_findById } from "../../base/util/collections.ts";
import { NO_UNITS_AVAILABLE } from "../../engine/answer-model.ts";
import type { ReportAnswerType, ReportAnswerValue } from "../../engine/report-answer-value.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { AnswerFiles } from "./answer-files.tsx";
import { capturedFile, photo } from "./answer-pictures.tsx";
import { dateText } from "./date-text.ts";
import { namedReport } from "./named-report.tsx";
import type { Viewing } from "./viewing.ts";

/**
 * Every answer type must have an entry here, and each entry gets the value that belongs to its
 * type. A type added to ReportAnswerType does not compile until it is drawn below.
 */
type Table = {
  [Type in ReportAnswerType]: (value: ReportAnswerValue<Type>["value"], viewing: Viewing) => ReactNode;
};

const table: Table = {
  section: () => null,
  boolean: (value) => <div className="Rpts_View_boolean">{value ? "Yes" : "No"}</div>,
  date: (value, { deps }) => <div className="Rpts_View_date">{dateText(deps.locale, value)}</div>,
  // The number stands inside an element, so a 0 is written out as "0".
  number: (value) => <div className="Rpts_View_number">{value}</div>,
  calculation: (value) => <div className="Rpts_View_calculation">{value}</div>,
  string: (value) => <div className="Rpts_View_string">{value}</div>,
  select: (value) => (
    <div className="Rpts_View_selection">
      {value.map((choice) => (
        <div key={choice} className="Rpts_View_select-choice">
          {choice}
        </div>
      ))}
    </div>
  ),
  photos: (value, viewing) => (
    <div className="Rpts_View_photos">{value.map((file) => photo(file, viewing))}</div>
  ),
  "extensible-files": (value, viewing) => (
    <div className="Rpts_View_extensible-files">{value.map((file) => capturedFile(file, viewing))}</div>
  ),
  files: (value, { deps }) => <AnswerFiles deps={deps} fileIds={value} />,
  // The value is either a marker that there were no units or a list of ids, so the marker must be
  // ruled out before mapping. An id that is not among the report's units still gets a chip, made
  // by Unit_toUnknown.
  units: (value, { deps, report: { unitsInAnswers } }) =>
    value === NO_UNITS_AVAILABLE ? (
      <div className="Rpts_View_no-units-available">{I18N_pickCurrent({ enGB: "No Units Available" })}</div>
    ) : (
      <div className="Rpts_View_units">
        <AppCore__unit__UnitChips
          deps={deps}
          renderCachedImage={renderCachedImage}
          units={value.map((id) => Util_findById(unitsInAnswers, id) ?? Unit_toUnknown(id))}
        />
      </div>
    ),
  reports: (value, viewing) => value.map((id) => namedReport(id, viewing)),
};

/** Draws an answer, or nothing if this release does not know its type. */
export function renderAnswerValue<Type extends ReportAnswerType>(
  { type, value }: ReportAnswerValue<Type>,
  viewing: Viewing,
): ReactNode {
  // Looks at own keys only: a type called "toString" would otherwise find the function that every
  // object inherits.
  return Object.hasOwn(table, type) ? table[type](value, viewing) : null;
}
