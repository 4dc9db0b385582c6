import { Bus, type BusOptions } from "./bus.ts";

/** A bus for tests: set up as the app's own, and silent. */
export function testBus(options: Partial<BusOptions> = {}): Bus {
  return new Bus({
    singleHandlerPerType: true,
    singleTaskOfTypeInQueue: true,
    defaultTimeout: 300_000,
    log: () => {},
    reportError: () => {},
    ...options,
  });
}
