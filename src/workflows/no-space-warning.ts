import type { Logger } from "../base/log/logger.ts";
import { notBuilt } from "../base/not-built.ts";

/** Tells that the device is too full for another report; resolves when the person has closed the warning. */
export function Rpts_openNoSpaceWarning(_logger: Logger): Promise<void> {
  return notBuilt("Rpts_openNoSpaceWarning", Promise.resolve())();
}
