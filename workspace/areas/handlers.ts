import type { Handlers } from "./area.ts";
import { configuration } from "./configuration.ts";
import { empty } from "./empty.ts";
import { people } from "./people.ts";

/** Every operation of the table: the compiler tells when one is missing. */
export const handlers: Handlers = { ...empty, ...configuration, ...people };
