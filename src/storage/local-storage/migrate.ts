import { notBuilt } from "../../shell/not-built.ts";

/** Brings the stored keys to the present layout. Runs before anything else reads them. */
export const Stor_migrate = notBuilt("Stor_migrate");
