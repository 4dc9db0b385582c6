/*
 * Shows a report's status as a menu and runs changes of it against the server. Mounting loads the
 * statuses of the workflow from the local database. A choice in the menu and another try from the
 * notice both go through change, which leaves the request and its outcome to tryChange. A refusal
 * puts up StatusChangeNotice; success moves the shown status and then calls onChange. A chosen
 * status is not shown before the server has taken it, so a refusal leaves nothing to undo.
 */
import { Base_Component } from "../../app-core/base-component.tsx";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { AppCore__ui__SelectMenu } from "../../app-core/dropdown/select-menu.tsx";
import {
  AppCore_stateCell,
  type PromiseState,
  PromiseState_cancelAll,
  PromiseState_controller,
  PromiseState_notTriggered,
} from "../../app-core/ui/promise-state.tsx";
import { err } from "../../base/log/crash-report.ts";
import { Util_sleep } from "../../base/util/async.ts";
import { E2E_ReportStatusChanged } from "../../base/window-events.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { reportStatus } from "../../storage/main-db/main-db.ts";
import type { ReportStatus } from "../../storage/rows/report-status.ts";
import { StatusChangeNotice } from "./status/change-notice.tsx";
import { changeReportStatus, type StatusChange, type StatusChangeError } from "./status/change-status.ts";
import "./report-status.css";

type Props = Omit<StatusChange, "requestedStatusId"> & {
  initialReportStatusId: number;
  /** Called with the new status once the server has taken it. */
  onChange: (reportStatusId: number) => unknown;
  /**
   * This and sleep are optional; tryChange falls back to the real functions, and tests pass their
   * own.
   */
  changeStatus?: typeof changeReportStatus;
  sleep?: typeof Util_sleep;
};

type State = {
  reportStatusId: number;
  reportStatusesState: PromiseState<ReportStatus[]>;
  changeState: PromiseState<void>;
  /**
   * Kept apart from changeState so that going back from the notice can clear it by itself.
   */
  showSpinner: boolean;
  changeError: StatusChangeError | null;
};

/** Shows the status of a finished report, and changes it on the server. */
export class Rpts_StatusSelect extends Base_Component<Props, State> {
  override state: State = {
    reportStatusId: this.props.initialReportStatusId,
    reportStatusesState: PromiseState_notTriggered,
    changeState: PromiseState_notTriggered,
    showSpinner: false,
    changeError: null,
  };
  /**
   * Each controller keeps its progress in the state field named here, so the names must match
   * those in State.
   */
  readonly promiseManagers = {
    statuses: PromiseState_controller<ReportStatus[]>(
      Base_commonDeps,
      AppCore_stateCell(this, "reportStatusesState"),
    ),
    change: PromiseState_controller<void>(Base_commonDeps, AppCore_stateCell(this, "changeState")),
  };

  override componentDidMount() {
    const workflowId = this.props.reportWorkflowId;
    this.promiseManagers.statuses.trigger(() => reportStatus().where({ workflowId }).toArray());
  }

  /**
   * Compares the new prop with the previous prop, not with the state. After a change here from 1
   * to 2 the prop may still be 1, and a comparison with the state would set the menu back to 1 on
   * the next update.
   */
  override componentDidUpdate({ initialReportStatusId }: Props) {
    const reportStatusId = this.props.initialReportStatusId;
    if (reportStatusId !== initialReportStatusId) this.setState({ reportStatusId });
  }

  /**
   * The load or a change may still be running when the menu goes away.
   */
  override componentWillUnmount() {
    PromiseState_cancelAll(this.promiseManagers);
  }

  tryRender() {
    const { changeError } = this.state;
    return (
      <fieldset className="Rpts_StatusSelect">
        <legend>{I18N_pickCurrent({ enGB: "Status" })}</legend>
        {this.promiseManagers.statuses.render((statuses) => this.renderMenu(statuses))}
        {changeError && (
          <StatusChangeNotice
            language={Base_commonDeps().language}
            error={changeError}
            isTrying={this.promiseManagers.change.isInProgress()}
            onTryAgain={this.change}
            onGoBack={() => this.setState({ changeError: null, showSpinner: false })}
          />
        )}
      </fieldset>
    );
  }

  /**
   * A status without a row gives the menu null as its selection instead of an id that is missing
   * from the options.
   */
  private renderMenu(statuses: ReportStatus[]) {
    const { reportStatusId, showSpinner } = this.state;
    // Nobody can choose a status that was given up, but a report may still have it.
    const offered = statuses.filter(({ id, isActive }) => isActive || id === reportStatusId);
    return (
      <AppCore__ui__SelectMenu
        label={I18N_pickCurrent({ enGB: "Status" })}
        options={offered.map(({ id, name }) => ({ value: id, label: name }))}
        selectedValue={offered.some(({ id }) => id === reportStatusId) ? reportStatusId : null}
        language={Base_commonDeps().language}
        showSpinner={showSpinner}
        onChange={this.change}
      />
    );
  }

  /**
   * An arrow function, because it is handed to the menu and the notice as a bare callback and must
   * keep its this.
   */
  private change = (requestedStatusId: number) => {
    this.setState({ showSpinner: true });
    // The spinner goes and the event is sent after a refusal too, since tryChange returns normally
    // in both cases. The event therefore means that an attempt has ended, not that the status is
    // new.
    this.promiseManagers.change.trigger(async () => {
      await this.tryChange(requestedStatusId);
      this.setState({ showSpinner: false });
      E2E_ReportStatusChanged();
    });
  };

  private async tryChange(requestedStatusId: number): Promise<void> {
    const { changeStatus = changeReportStatus, sleep = Util_sleep } = this.props;
    const changeError = await changeStatus({ ...this.props, requestedStatusId });
    // A first "offline" shows the notice at once. A second one, with that notice still up, waits
    // 2000 ms and leaves it as it is. Returning here skips onChange and keeps the old status.
    if (changeError) {
      // If the same notice came back at once, it would look as if nothing had been tried.
      if (changeError.type === this.state.changeError?.type) await sleep(2000);
      else this.setState({ changeError });
      return;
    }
    // Comes before onChange, so the menu and the notice do not wait for what the caller does next.
    this.setState({ reportStatusId: requestedStatusId, changeError: null });
    try {
      // Awaited so that a rejected promise lands in the catch below as a thrown error does. The
      // spinner also stays until the caller is done.
      await this.props.onChange(requestedStatusId);
    } catch (error) {
      // People are not told: the server has the new status all the same.
      const { reportWorkflowId } = this.props;
      err(error, { extra: { reportStatusId: requestedStatusId, reportWorkflowId } });
    }
  }
}
