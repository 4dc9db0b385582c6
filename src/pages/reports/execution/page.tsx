/*
 * Ties a report's execution to React: it makes one execution per mounted page, keeps its place in
 * step with the props and draws from the state of its store. As long as there is no report, or the
 * report lacks a subject that it requires, the start page shows; after that, the page frame with
 * top bar, tiles and section. Taps on back and Done first let the focused field write and then go
 * on to `goBack` and `completeSection`, which get the execution.
 */
import { type ReactNode, useCallback, useEffect, useRef, useState, useSyncExternalStore } from "react";
import { AppCore__error__ErrorBoundary } from "../../../app-core/error/error-boundary.tsx";
import type { Recovery } from "../../../app-core/flow/widget-contract.ts";
import { AppCore__page__Page } from "../../../app-core/page/page.tsx";
import { afterPress } from "../../../app-core/ui/after-press.ts";
import { Rpts_hasRequiredSubject } from "../../../domain/reports/report-subjects.ts";
import { I18N_inCapitals } from "../../../i18n/capitals.ts";
import { type Execution, type ExecutionPlace, newExecution, sectionIdAt } from "./execution.ts";
import { HeaderTiles } from "./header-tiles.tsx";
import { completeSection, goBack, toParentReport } from "./leaving.ts";
import { enterReport } from "./loading.ts";
import { doneButton, pageTitle } from "./page-bar.ts";
import type { PageServices } from "./page-services.ts";
import { SectionView } from "./section-view.tsx";
import { letFieldWrite } from "./showing.ts";
import { ExecutionPageSummary } from "./start-page.tsx";
import type { ExecutionState } from "./store.ts";
import { chooseSubject } from "./subject.ts";
import { ExecutionPageTopBar } from "./top-bar.tsx";
import { useShowing } from "./use-showing.ts";
import { useTapsAbove } from "./use-taps-above.ts";
import { useTyping } from "./use-typing.ts";
import "./execution-page.css";

type Props = ExecutionPlace & {
  /** The same record for the life of the page. */
  services: PageServices;
  initialScrollTop?: number | null;
  footer?: ReactNode;
  recovery?: Recovery | null;
};

/** The screen on which people fill in a report, one section at a time. One instance shows one report. */
export function ExecutionPage(props: Props) {
  const { services, sectionId, comingFromSubTask, initialScrollTop, recovery = null } = props;
  const { deps, isIOS } = services;
  // Made at the first render and then kept: a different `services` in later props would not reach
  // it.
  const [execution] = useState(() => newExecution(services, {}));
  // Set during the render and not in an effect, because `pageTitle`, `doneButton` and the section
  // below read the place in this same render.
  execution.place = { sectionId, comingFromSubTask };
  const state = useSteadyState(execution);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a page enters its report once
  useEffect(() => enterReport(execution, initialScrollTop), []);
  useShowing(execution, state.target);
  // biome-ignore lint/correctness/useExhaustiveDependencies: for each section that is left, and at the end
  useEffect(() => () => execution.giveUpDone?.(), [sectionIdAt(execution, execution.place)]);

  const root = useRef<HTMLDivElement>(null);
  useTapsAbove(root, sectionId);
  const isTyping = useTyping(root, services.hasTouchKeyboard);
  const [isPreviewShown, onShowPreviewChange] = useState(false);
  // Typing and an open preview both take the footer away on every platform. On iOS the page frame
  // is told to hide its footer as well, and its header during a preview.
  const isFooterHidden = isTyping || isPreviewShown;
  const footer = isFooterHidden ? null : props.footer;
  const onBack = () => {
    // Has to come first: a field hands over its text when it loses the focus, and leaving before
    // that would miss what was typed last.
    letFieldWrite();
    void goBack(execution);
  };
  const onDone = () => {
    // The same order as for back: otherwise Done would judge the section without the text typed
    // last.
    letFieldWrite();
    void completeSection(execution);
  };

  const title = pageTitle(execution);
  const report = execution.store.loads.report.maybeGet();
  // Decided anew at each render, so no navigation is needed after the choice of a subject: the
  // section replaces the start page as soon as the report in the store has one.
  const view =
    report && Rpts_hasRequiredSubject(report.flow.subjectType, report) ? (
      <AppCore__page__Page
        deps={deps}
        hideHeader={isIOS && isPreviewShown}
        hideFooter={isIOS && isFooterHidden}
        footer={footer}
        header={
          <ExecutionPageTopBar
            deps={deps}
            sectionId={sectionId}
            title={title && I18N_inCapitals(title)}
            {...doneButton(execution)}
            {...{ onBack, onDone }}
          >
            <HeaderTiles
              deps={deps}
              report={report}
              subjectState={state.subject}
              withCachedImageUrl={services.withCachedImageUrl}
              onParentClick={() => toParentReport(services, report)}
              onSubjectClick={(unitId) => services.routeToSubject(unitId, execution.place)}
            />
          </ExecutionPageTopBar>
        }
      >
        <AppCore__error__ErrorBoundary deps={deps} onError={deps.reportError} retryFor={state.answers}>
          <SectionView {...{ execution, services, state, recovery, onShowPreviewChange }} />
        </AppCore__error__ErrorBoundary>
      </AppCore__page__Page>
    ) : (
      <ExecutionPageSummary
        services={services}
        reportState={state.report}
        footer={footer}
        onBack={onBack}
        onStart={(subject) => chooseSubject(execution, subject)}
      />
    );
  // This element stays while the view inside it changes, so `root` keeps pointing to the same node
  // for the hooks that received it.
  return (
    <div className="AppCore__flow__ExecutionPage" ref={root}>
      {view}
    </div>
  );
}

/** The state. What changes during a tap is drawn after it, so that the target does not move away under the finger. */
function useSteadyState({ store }: Execution): ExecutionState {
  // Kept for the life of the store, since React subscribes again whenever it gets another
  // function. Only the redraw waits for the end of the press; the store itself has changed
  // already.
  const subscribe = useCallback((redraw: () => void) => store.subscribe(() => afterPress(redraw)), [store]);
  // `getState` is an arrow function, so it can be passed without its store. It gives the same
  // object until `change` replaces it, as React requires: a new object at each call would redraw
  // without end.
  return useSyncExternalStore(subscribe, store.getState);
}
