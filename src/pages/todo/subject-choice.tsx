/*
 * Provides the two ways a summary page presents the subject of work: a picker while it is still
 * open, and a tile once it is settled. The caller keeps the selected unit in its own state;
 * subjectPicker merges it with the candidates and with the means to fetch names, draw images and
 * scan barcodes.
 */
import type { CommonDeps } from "../../app-core/common-deps.ts";
import { renderCachedImage, withCachedImageUrl } from "../../app-core/media/cached-image.tsx";
import type { SummarySubjectPicker } from "../../app-core/report/unit-subject-picker.tsx";
import { AppCore__ui__ReportSubject } from "../../app-core/timeline/report-subject.tsx";
import { Plat_isDevice } from "../../base/device/host.ts";
import { Rpts_workflowSubjectType, type SubjectCandidates } from "../../domain/reports/report-subjects.ts";
import { Unit_lookupByBarcode } from "../../domain/workflows/unit-barcode.ts";
import { fetchUnitTypeName } from "../../domain/workflows/units.ts";
import type { Unit } from "../../storage/rows/unit.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";

type Choice = Pick<SummarySubjectPicker, "selectedUnitId" | "onSelect">;

/** Lets people choose what the work is about. None for a workflow that doesn't ask. */
export function subjectPicker(
  workflow: Workflow | null,
  candidates: SubjectCandidates | null,
  choice: Choice,
): SummarySubjectPicker | undefined {
  const subjectType = Rpts_workflowSubjectType(workflow);
  // Candidates are also null for scheduled work whose unit is already set, so such work offers no
  // choice even if its workflow asks for a subject.
  if (!subjectType || !candidates) return undefined;
  // The order of the spreads decides a clash: choice overrides candidates, and the fields below
  // override both. Off a device barcodeScanForUnits is undefined, so there is no scan to offer.
  return {
    ...candidates,
    ...choice,
    unitTypeId: subjectType.unitType,
    fetchUnitTypeName,
    renderCachedImage,
    barcodeScanForUnits: Plat_isDevice() ? (units) => Unit_lookupByBarcode(units) : undefined,
  };
}

/**
 * Asks for just the name and data of a unit, so a caller need not have the full row. The image is
 * optional all the way down.
 */
type TileProps = { deps: CommonDeps; unit: Pick<Unit, "name" | "data">; onClick: () => void };

/** What the work is about, where that is settled. */
export function SubjectTile({ deps, unit, onClick }: TileProps) {
  return (
    <AppCore__ui__ReportSubject
      deps={deps}
      unitName={unit.name}
      imageUrl={unit.data?.image}
      withCachedImageUrl={withCachedImageUrl}
      compact
      onClick={onClick}
    />
  );
}
