import { hashHistory } from "./history.ts";

/** Whether the page on show is one of the open visit: its steps, or what one of them reports. */
export const Rout_isOnVisitPage = (): boolean =>
  /^\/(activity|report(?!\/view\/))\//.test(hashHistory.current());
