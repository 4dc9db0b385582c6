/*
 * Builds one sample of each variant of the scheduled, upcoming, current and done rows from fixed
 * texts, so that they can be seen together without stored data. Props that several samples share
 * stand in objects that are spread first, and each sample adds what sets it apart.
 */
import type { ReactNode } from "react";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { Util_hour } from "../../base/util/time.ts";
import { Todo_CurrentItem } from "./rows/current-item.tsx";
import { Todo_DoneItem } from "./rows/done-item.tsx";
import { Todo_ScheduledItem } from "./rows/scheduled-item.tsx";
import { Todo_UpcomingItem } from "./rows/upcoming-item.tsx";

/**
 * Lets rows that require an onClick be drawn without a tap leading anywhere.
 */
const doNothing = () => {};

/** Every kind of row, with short and long texts. */
export function rowDemos(): ReactNode {
  const deps = Base_commonDeps();
  // Counted from the moment of the call, so the day varies: at 03:00 it gives 23:00 today, at
  // 10:00 it gives 06:00 tomorrow.
  const date = new Date(Date.now() + 20 * Util_hour);
  const procedureName = "Planned maintenance";
  // Holds no date, so that a sample can leave it out, as the hoist guide does.
  const scheduled = { deps, onClick: doNothing, procedureName };
  // Without as const the icon would widen from "training" to string.
  const upcoming = { date, icon: "training", procedureName } as const;
  // The workflow name is the title of these rows, except where a reportTitle is given: that one
  // reads "Pump 3".
  const current = { deps, onClick: doNothing, procedureName, workflowName: "Pump service" };
  return (
    <>
      <Todo_ScheduledItem
        {...scheduled}
        title="Walk round"
        icon="task"
        date={date}
        remainingOccurrences={1}
        teamName="Dock"
      />
      <Todo_ScheduledItem {...scheduled} title="Read the hoist guide" icon="guide" remainingOccurrences={2} />
      <Todo_ScheduledItem
        {...scheduled}
        title="Replace the cracked fender at berth A12: there are two spares in the boatyard store"
        icon="action"
        date={date}
        remainingOccurrences={3}
        teamName="Workshop"
      />
      <Todo_ScheduledItem {...scheduled} title="Spills" icon="guide" date={date} remainingOccurrences={1} />
      <Todo_UpcomingItem {...upcoming} title="Spill training" remainingOccurrences={1} teamName="Dock" />
      <Todo_UpcomingItem {...upcoming} title="First aid" remainingOccurrences={2} />
      <Todo_UpcomingItem {...upcoming} title="Fire drill" remainingOccurrences={3} teamName="Workshop" />
      <Todo_UpcomingItem {...upcoming} title="Radio" remainingOccurrences={1} />
      <Todo_CurrentItem {...current} icon="task" date={date} />
      <Todo_CurrentItem {...current} icon="task" reportTitle="Pump 3" />
      <Todo_CurrentItem {...current} icon="training" />
      <Todo_CurrentItem {...current} icon="action" />
      <Todo_DoneItem
        deps={deps}
        workflowName="Morning round"
        date={new Date()}
        icon="task"
        commentCount={0}
        unitSubjectName="Pontoon A"
      />
    </>
  );
}
