import { useEffect, useState } from "react";
import type { CommonDeps } from "../../../app-core/common-deps.ts";
import { Todo_ItemSubtitle } from "../../../app-core/report/work-row.tsx";
import { AppCore_renderAsync } from "../../../app-core/ui/render-async.tsx";
import { simpleError } from "../../../base/log/crash-report.ts";
import { Rpts_fetchTitle } from "../../../domain/reports/report-title.ts";
import { fetchUnitName } from "../../../domain/workflows/unit-names.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";

export type PlaceOfWork = {
  procedureName?: string | null;
  unitSubjectName?: string | null;
  /** The id of the unit, when its name still has to be read. */
  subjectUnitId?: number | null;
};

/** The procedure and the unit of the work. French labels end with a space, because a colon follows them. */
export function PlaceLines({ procedureName, unitSubjectName, subjectUnitId }: PlaceOfWork) {
  const nameRead = useUnitName(subjectUnitId);
  return (
    <>
      <Todo_ItemSubtitle
        label={I18N_pickCurrent({ enGB: "Procedure", frFR: "Procédure\u00a0", ptBR: "Proc.", ptPT: "Proc." })}
        subtitle={procedureName}
      />
      <Todo_ItemSubtitle
        label={I18N_pickCurrent({ enGB: "Subject", frFR: "Objet\u00a0" })}
        subtitle={unitSubjectName ?? nameRead}
      />
    </>
  );
}

/** The unit's name. Until it is read it is a space, which keeps its line free. */
function useUnitName(unitId: number | null | undefined): string | undefined {
  const [name, setName] = useState<string | undefined>("\u00a0");
  useEffect(() => {
    if (unitId != null) fetchUnitName(unitId).then(setName, simpleError);
  }, [unitId]);
  return unitId == null ? undefined : name;
}

type Origin = { deps: CommonDeps; originReportId?: number | null; withNumber?: boolean };

/** The title of the report that an action was raised from. */
export function OriginLine({ deps, originReportId, withNumber = false }: Origin) {
  if (originReportId == null) return null;
  return AppCore_renderAsync(
    deps,
    String(originReportId),
    () => Rpts_fetchTitle(originReportId),
    (title) =>
      title == null ? null : (
        <Todo_ItemSubtitle subtitle={withNumber ? `#${originReportId} ${title}` : title} />
      ),
  );
}
