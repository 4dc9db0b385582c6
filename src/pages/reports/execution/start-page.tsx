/*
 * Lets a person choose the unit that a report is about before the report can be filled in. The
 * frame is drawn at once and the report's promise state is rendered inside it; when a report is
 * there, `SubjectChoice` looks up the possible units. The choice lives in local state until Start
 * hands the whole unit to `onStart`.
 */
import { type ReactNode, useState } from "react";
import { AppCore__report__SummaryContent } from "../../../app-core/report/summary-content.tsx";
import { AppCore__report__SummaryPage } from "../../../app-core/report/summary-page.tsx";
import {
  type PromiseState,
  PromiseState_render,
  PromiseState_useOnMount,
} from "../../../app-core/ui/promise-state.tsx";
import { Rpts_possibleSubjectUnits } from "../../../domain/reports/report-subjects.ts";
import type { ExecutionPageReport } from "../../../domain/reports/shown-report.ts";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import type { Unit } from "../../../storage/rows/unit.ts";
import type { PageServices } from "./page-services.ts";

type Props = {
  services: PageServices;
  reportState: PromiseState<ExecutionPageReport | null>;
  footer: ReactNode;
  onBack: () => void;
  onStart: (subject: Unit) => Promise<void>;
};

/** Asks what the report is about, if its flow wants to know. Until the report is there, only its frame shows. */
export function ExecutionPageSummary(props: Props) {
  const { services, reportState, footer, onBack } = props;
  const { deps } = services;
  return (
    <AppCore__report__SummaryPage deps={deps} onBackClick={onBack} footer={footer}>
      {() =>
        PromiseState_render(
          deps,
          reportState,
          (report) => report && <SubjectChoice {...props} report={report} />,
        )
      }
    </AppCore__report__SummaryPage>
  );
}

/**
 * A component of its own, because its lookup runs on mount and needs the report: it is mounted
 * only once there is one.
 */
function SubjectChoice(props: Props & { report: ExecutionPageReport }) {
  const { services, report, onStart } = props;
  const { deps } = services;
  const { flow, type, flowTitle, workflowName, dueDate, assignee, procedure, parentSubjectUnitId } = report;
  // Only the id is kept. The unit that belongs to it is searched among the found ones at each
  // render.
  const [subjectUnitId, setSubjectUnitId] = useState<number | null>(null);
  const { fetchUnitsByType, fetchUnitsByIds } = services;
  const candidates = PromiseState_useOnMount(deps, () =>
    Rpts_possibleSubjectUnits(flow.subjectType, fetchUnitsByType, fetchUnitsByIds, parentSubjectUnitId),
  );
  return candidates.render((found) => {
    // Without a result there is nothing to choose from. The code below counts on the flow's
    // subject type being set.
    if (!found) return null;
    // Undefined until something is chosen, or when the id is not among the found units. With units
    // 3 and 8, the id 8 gives the second one and null gives none.
    const subject = found.units.find(({ id }) => id === subjectUnitId);
    const { barcodeScanForUnits } = services;
    return (
      <AppCore__report__SummaryContent
        deps={deps}
        workflowType={type}
        workflowName={workflowName}
        reportTitle={flowTitle}
        dueDate={dueDate}
        primaryAction={{
          label: I18N_pick(deps.language, { enGB: "Start" }),
          // Without a subject a tap does nothing. With one, the promise of `onStart` is returned
          // to whoever calls the action.
          onClick: () => subject && onStart(subject),
          outlined: true,
        }}
        unitSubjectPicker={{
          ...found,
          selectedUnitId: subjectUnitId,
          unitTypeId: flow.subjectType!.unitType,
          onSelect: setSubjectUnitId,
          fetchUnitTypeName: services.fetchUnitTypeName,
          renderCachedImage: services.renderCachedImage,
          barcodeScanForUnits: barcodeScanForUnits ? barcodeScanForUnits.scan : undefined,
        }}
        assignees={{ teams: assignee?.teams ?? [] }}
        procedure={
          procedure && { name: procedure.name, onClick: () => services.routeToProcedure(procedure.id) }
        }
      />
    );
  });
}
