import type { Logger } from "../shell/log/logger.ts";
import { notBuilt } from "../shell/not-built.ts";

/** Tells that the device is too full for another report; resolves when the person has closed the warning. */
export const Rpts_openNoSpaceWarning: (logger: Logger) => Promise<void> = notBuilt(
  "Rpts_openNoSpaceWarning",
  Promise.resolve(),
);
