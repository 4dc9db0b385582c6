/*
 * Renders the form that plans a visit or moves one, once the stored lists have been read.
 * Campaign, workflow and day live in one plan object, which the functions of plan.ts build and
 * change from the lists, the place and the time of opening. Submitting checks the plan, then gives
 * its values to save; afterSave receives the event that save returns. A planned visit has its
 * campaign and workflow fixed, so only its day can change.
 */
import { useState } from "react";
import { FlatButton, RaisedButton } from "../../app-core/controls/button.tsx";
import { SelectField } from "../../app-core/controls/select-field.tsx";
import { TextField } from "../../app-core/controls/text-field.tsx";
import { AppCore__ui__Pulse } from "../../app-core/ui/pulse.tsx";
import { UI_showSnackbar } from "../../app-core/ui/snackbar.tsx";
import { useLegacyState } from "../../app-core/use-legacy-state.ts";
import { useOneRun } from "../../app-core/use-one-run.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import { Util_sorted } from "../../base/util/collections.ts";
import { Util_onDay, Util_withWholeYear } from "../../base/util/dates.ts";
import { getProcessedCalendarEvents } from "../../domain/locations/processed-selectors.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { I18N_slug, I18N_translate } from "../../i18n/translate.ts";
import { selectAreListsRead } from "../../storage/legacy-state/state-store.ts";
import type { CalendarEvent } from "../../storage/rows/calendar-event.ts";
import type { FocusList } from "../../storage/rows/focus-list.ts";
import type { Location } from "../../storage/rows/location.ts";
import { forCampaign, hasNothingToDo, isDayAllowed, newPlan, onDate, planOf } from "./event-form/plan.ts";
import { saveVisit } from "./event-form/save-visit.ts";
import "./event-form.css";

type Props = {
  onCancel: () => void;
  afterSave: (event: CalendarEvent) => void;
  save?: typeof saveVisit;
} & (
  | {
      /**
       * Either eventId or location is given: the members typed as undefined make the compiler
       * refuse both together. A planned visit can also have neither a fixed date nor a hidden one.
       */
      eventId: CalendarEvent["id"];
      location?: undefined;
      focusList?: FocusList;
      date?: undefined;
      hideDate?: false;
    }
  | {
      eventId?: undefined;
      location: Pick<Location, "id">;
      focusList?: FocusList;
      /** The day of the visit. With it, people cannot choose one. */
      date?: Date;
      hideDate?: boolean;
    }
);

/** Plans a visit to a location, or moves a planned one to another day. */
export function Plan_EventForm(props: Props) {
  // Form builds its first plan in a useState initialiser, which runs only on mount. Mounted before
  // the lists are read, it would keep a plan made from incomplete lists.
  const isReady = useLegacyState(selectAreListsRead);
  return isReady ? <Form {...props} /> : <AppCore__ui__Pulse />;
}

function Form(props: Props) {
  const { eventId, focusList, date, hideDate, onCancel, afterSave, save = saveVisit } = props;
  const lists = useLegacyState((state) => state);
  const event = getProcessedCalendarEvents(lists).find(({ id }) => id === eventId);
  // One moment for as long as the form is open, so that later changes to the plan are reckoned
  // from the same time as the first.
  const [openedAt] = useState(() => new Date());
  // NaN is equal to nothing, not even to itself, so without an event or a location the place
  // matches no location id.
  const place = { location: event?.location ?? props.location?.id ?? Number.NaN, focusList };
  const [plan, setPlan] = useState(() =>
    event
      ? planOf(lists.entities, event, openedAt, focusList)
      : newPlan(lists.entities, place, openedAt, date),
  );
  // Set by the first refused submit and not reset. The messages also depend on the plan, so each
  // one goes away as soon as its field is right.
  const [isWarned, setIsWarned] = useState(false);

  // Any one of the three locks the day and disables submit. A date fixed by the caller locks the
  // day too, but such a visit can still be submitted.
  const isDone = !!event && (event.complete || event.hasLocalReport || event.hasOpenReport);
  const isDayLocked = isDone || !!date;
  // Joins the day to a time of day: that of the planned start, else that of the fixed date, else
  // that of the opening. A visit at 9:30 on the 10th that moves to the 12th is again at 9:30.
  const moment = (day: string) => Util_onDay(event ? new Date(event.startDate) : (date ?? openedAt), day);

  const changeDay = (text: string) => {
    // The day may be half typed. Two digits are a year as soon as it may be chosen: on its way to 2030 it reads 20.
    const day = Util_withWholeYear(text);
    // A day that is not allowed stays as typed, so that typing can go on: 0020-12-31 is kept,
    // while 0049-12-31 becomes 2049-12-31. For a planned visit only the day changes; for a new one
    // onDate also settles anew which campaign and workflow fit.
    if (!isDayAllowed({ ...plan, day })) setPlan({ ...plan, day: text });
    else if (event) setPlan({ ...plan, day });
    else setPlan(onDate(lists.entities, place, plan, moment(day), openedAt));
  };
  const keep = useOneRun(async (workflow: number) => {
    const { campaign, day } = plan;
    const logger = createLogger("EventForm.save");
    try {
      // If save rejects, afterSave is skipped and the plan stays as it was, so the same choice can
      // be submitted again.
      afterSave(
        await save(logger, { event, date: moment(day), location: place.location, workflow, campaign }),
      );
    } catch (error) {
      logger.error(error);
      UI_showSnackbar(I18N_translate("locations.saveFailed"));
    }
  });
  const submit = () => {
    const { workflow } = plan;
    // A locked day is not checked, since the person could not change it in answer to a warning.
    if (workflow === undefined || (!isDayLocked && !isDayAllowed(plan))) setIsWarned(true);
    else void keep(workflow);
  };

  const workflows = Util_sorted(plan.workflows, (a, b) => (a.name < b.name ? -1 : a.name > b.name ? 1 : 0));
  // With exactly one workflow the empty option is left out. Otherwise it is there to match the
  // empty value of a plan without a workflow.
  const isFree = workflows.length !== 1;
  // Concerns new visits only: a planned one keeps its workflow and can still be moved.
  const isPointless = !event && hasNothingToDo(lists.entities, plan);
  // The value -1 means no campaign and matches the option "None", which appears when there are no
  // campaigns. The date field is left out only if hideDate is set and the day is locked, so a day
  // that is still to be chosen cannot be hidden.
  return (
    <div className="event-form">
      <SelectField
        fullWidth
        className="Plan_EventForm_campaignSelect"
        label={I18N_translate("planner.campaign")}
        disabled={!!event}
        value={String(plan.campaign ?? -1)}
        options={
          plan.campaigns.length === 0
            ? [{ value: "-1", label: "None" }]
            : plan.campaigns.map(({ id, name }) => ({
                value: String(id),
                label: name,
                className: "Plan_EventForm_campaignItem",
              }))
        }
        onChange={(value) => {
          // The option "None" finds no campaign here, so choosing it leaves the plan unchanged.
          const campaign = plan.campaigns.find(({ id }) => String(id) === value);
          if (campaign) setPlan(forCampaign(lists.entities, plan, campaign, openedAt));
        }}
      />
      <SelectField
        fullWidth
        className="Plan_EventForm_workflowSelect"
        label={I18N_translate("planner.workflow")}
        disabled={!!event}
        error={
          isPointless
            ? I18N_pickCurrent({ enGB: "There is nothing to do here on this day." })
            : isWarned && plan.workflow === undefined && I18N_translate("locations.pleaseSelectWorkflow")
        }
        value={String(plan.workflow ?? "")}
        options={[
          ...(isFree ? [{ value: "", label: "" }] : []),
          ...workflows.map(({ id, name }) => ({
            value: String(id),
            label: I18N_slug(name),
            className: "Plan_EventForm_workflowItem",
          })),
        ]}
        onChange={(value) => setPlan({ ...plan, workflow: value ? Number(value) : undefined })}
      />
      {!(hideDate && isDayLocked) && (
        <TextField
          fullWidth
          type="date"
          label={I18N_translate("planner.date")}
          disabled={isDayLocked}
          error={
            isWarned &&
            !isDayLocked &&
            !isDayAllowed(plan) &&
            I18N_pickCurrent({ enGB: "Please choose another date" })
          }
          min={plan.firstDay}
          max={plan.lastDay ?? "9999-12-31"}
          value={plan.day}
          onChange={changeDay}
        />
      )}
      <div className="submit-buttons">
        <RaisedButton
          primary
          className="submit"
          label={I18N_translate("common.submit")}
          disabled={isDone || isPointless}
          onClick={submit}
        />
        <FlatButton className="cancel" label={I18N_translate("common.cancel")} onClick={onCancel} />
      </div>
    </div>
  );
}
