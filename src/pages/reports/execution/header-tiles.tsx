/*
 * Draws the top tiles of a report page: a banner while a completed report is edited, a button to
 * the parent report, and the subject unit. Each part depends on its own field of the report and is
 * left out when that is missing. The unit itself arrives separately as a promise state, so the
 * other two can show before it has loaded.
 */
import type { CommonDeps } from "../../../app-core/common-deps.ts";
import { AppCore__ui__ReportSubject } from "../../../app-core/timeline/report-subject.tsx";
import { AppCore__ui__InfoIcon } from "../../../app-core/ui/icons.tsx";
import { type PromiseState, PromiseState_render } from "../../../app-core/ui/promise-state.tsx";
import { Shared_assetBase } from "../../../base/util/elements.ts";
import type { ExecutionPageReport } from "../../../domain/reports/shown-report.ts";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import type { Unit } from "../../../storage/rows/unit.ts";
import type { PageServices } from "./page-services.ts";
import "./execution-page.css";

type Props = {
  deps: CommonDeps;
  /**
   * The parent's title, not its id, decides whether its button appears, so a parent that is not on
   * the device has none.
   */
  report: ExecutionPageReport;
  /**
   * Looked at only when the report names a subject unit. A result of null draws no tile.
   */
  subjectState: PromiseState<Unit | null>;
  withCachedImageUrl: PageServices["withCachedImageUrl"];
  onParentClick: () => void;
  /**
   * Gets the id of the loaded unit. When absent, the tile gets no click handler at all.
   */
  onSubjectClick?: (unitId: number) => void;
};

/** What the report belongs to and what it is about. */
export function HeaderTiles(props: Props) {
  const { deps, report, subjectState, withCachedImageUrl, onParentClick, onSubjectClick } = props;
  const { language } = deps;
  // The subject is compared with null, so a unit id of 0 would still count. The parent's title is
  // tested for truth, so an empty one draws nothing.
  return (
    <>
      {report.completionDate && (
        <div className="AppCore__flow__ExecutionPageTopBar__report-edit-banner">
          <AppCore__ui__InfoIcon color="var(--white)" />
          <span className="AppCore__flow__ExecutionPageTopBar__report-edit-banner-text">
            {I18N_pick(language, { enGB: "You are editing a report" })}
          </span>
        </div>
      )}
      {report.parentReportTitle && (
        <button
          type="button"
          className="AppCore__flow__ExecutionPageTopBar__report-tile parentReport"
          onClick={onParentClick}
        >
          <quelby-report-tile
            title-text={I18N_pick(language, { enGB: "Parent report" })}
            detail-text={report.parentReportTitle}
            image-url={`${Shared_assetBase()}shared/images/sub-task.svg`}
          />
        </button>
      )}
      {report.subjectUnitId != null &&
        PromiseState_render(
          deps,
          subjectState,
          (unit) =>
            unit && (
              <AppCore__ui__ReportSubject
                deps={deps}
                className="AppCore__flow__ExecutionPageTopBar__report-tile"
                unitName={unit.name}
                imageUrl={unit.data?.image}
                withCachedImageUrl={withCachedImageUrl}
                onClick={onSubjectClick && (() => onSubjectClick(unit.id))}
              />
            ),
        )}
    </>
  );
}
