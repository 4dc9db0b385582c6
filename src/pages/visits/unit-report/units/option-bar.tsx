/*
 * Draws a button for each mode that the step names and hands the tapped one to onStart. The names
 * come as plain strings, so isReportMode has to narrow them before reportModes is read; a name it
 * doesn't know leaves an empty span instead of an error.
 */
import { UI_Icon } from "../../../../app-core/ui/icon.tsx";
import { I18N_translate } from "../../../../i18n/translate.ts";
import { isReportMode, type ReportMode, reportModes } from "./report-modes.ts";

type Props = { modes: readonly string[]; isActive: boolean; onStart: (mode: ReportMode) => void };

/** What can be done with the selected units. */
export function OptionBar({ modes, isActive, onStart }: Props) {
  return (
    <div className="optionsbar">
      {modes.map((mode) =>
        isReportMode(mode) ? (
          <button
            key={mode}
            type="button"
            className="optionsbar_option"
            disabled={!isActive}
            onClick={() => onStart(mode)}
          >
            {UI_Icon(reportModes[mode].icon)}
            {I18N_translate(reportModes[mode].text)}
          </button>
        ) : (
          <span key={mode} />
        ),
      )}
    </div>
  );
}
