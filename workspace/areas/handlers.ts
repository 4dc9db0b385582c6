import type { Handlers } from "./area.ts";
import { calendar } from "./calendar.ts";
import { comments } from "./comments.ts";
import { configuration } from "./configuration.ts";
import { everything } from "./everything.ts";
import { files } from "./files.ts";
import { locations } from "./locations.ts";
import { notifications } from "./notifications.ts";
import { people } from "./people.ts";
import { points } from "./points.ts";
import { posts } from "./posts.ts";
import { reports } from "./reports.ts";
import { sharedReports } from "./shared-reports.ts";
import { smartData } from "./smart-data.ts";
import { timelines } from "./timelines.ts";
import { todo } from "./todo.ts";
import { units } from "./units.ts";
import { workflows } from "./workflows.ts";

/** Every operation of the table: the compiler tells when one is missing. */
export const handlers: Handlers = {
  ...calendar,
  ...comments,
  ...configuration,
  ...everything,
  ...files,
  ...locations,
  ...notifications,
  ...people,
  ...points,
  ...posts,
  ...reports,
  ...sharedReports,
  ...smartData,
  ...timelines,
  ...todo,
  ...units,
  ...workflows,
};
