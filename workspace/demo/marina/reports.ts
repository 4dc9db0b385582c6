import type { Report } from "../../records.ts";
import { training, visitor } from "./reports/dock.ts";
import { crackedFender, deadPedestal, repairedPedestal, tapedOff } from "./reports/faults.ts";
import { newSeal, northPumpService, weakWashDown } from "./reports/services.ts";

/** What was done lately. */
export const reports: Report[] = [
  crackedFender,
  northPumpService,
  deadPedestal,
  repairedPedestal,
  tapedOff,
  visitor,
  weakWashDown,
  newSeal,
  training,
];
