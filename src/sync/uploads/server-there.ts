import { isOnlineForSync } from "../../api/is-online.ts";
import { Serv_apiWithLogger } from "../../api/service.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";

let check: Promise<boolean> | undefined;

/** One check for all files that ask at once. They wait for a connection: that there is none is nothing to report. */
export function isServerThere(): Promise<boolean> {
  check ??= isOnlineForSync({ ping: Serv_apiWithLogger(new QuietClientLogger()).ping }).finally(() => {
    check = undefined;
  });
  return check;
}
