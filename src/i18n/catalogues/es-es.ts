/*
 * Supplies the Spanish catalogue, which catalogue.ts imports on demand.
 */
import type { Catalogue } from "../catalogue.ts";

export const esES: Catalogue = {
  area: {},
  module: {},
  inline: {},
};
