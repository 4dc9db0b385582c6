import { Cust_isSingleLocationMode } from "../base/config/preferences.ts";
import type { AppData } from "../base/store/app-data.ts";
import { DS_getData } from "../base/store/get-data.ts";
import { User_hasAppPrivilege } from "../session/user.ts";
import { DB_lookup } from "../storage/main-db/lookup.ts";
import { hashHistory } from "./history.ts";
import { Rout_replaceLocations, Rout_toLocations } from "./routes/location.ts";
import { Rout_replacePlanner, Rout_toPlanner } from "./routes/planner.ts";
import { Rout_replaceSearch, Rout_toSearch } from "./routes/search.ts";
import { Rout_replaceTodo, Rout_toTodo } from "./routes/todo.ts";

/** Goes to where this person's work begins. `replace` counts only for those who work in one place. */
export async function Rout_toHome(replace = false, data: AppData = DS_getData()): Promise<void> {
  if (Cust_isSingleLocationMode()) {
    const home = await DB_lookup("homePage").get();
    if (home === "search") (replace ? Rout_replaceSearch : Rout_toSearch)();
    else (replace ? Rout_replaceTodo : Rout_toTodo)();
  } else if (User_hasAppPrivilege("planner", data)) {
    Rout_toPlanner();
  } else {
    Rout_toLocations();
  }
}

/**
 * Where somebody begins who has just signed in. The pages before may be the last person's: the device's Back leads past
 * them, home and then out of the app.
 */
export async function Rout_beginAtHome(): Promise<void> {
  const hasPagesBefore = await hashHistory.backToFirst();
  if (hasPagesBefore) hashHistory.replace("/");
  await Rout_toHome(!hasPagesBefore);
}

/** For an address that leads nowhere any more: the way back must not come past it again. */
export async function Rout_replaceWithHome(): Promise<void> {
  if (Cust_isSingleLocationMode()) await Rout_toHome(true);
  else if (User_hasAppPrivilege("planner")) Rout_replacePlanner();
  else Rout_replaceLocations();
}
