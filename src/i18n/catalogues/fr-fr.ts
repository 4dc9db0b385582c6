/*
 * Supplies the French catalogue, which catalogue.ts imports on demand.
 */
import type { Catalogue } from "../catalogue.ts";

export const frFR: Catalogue = {
  area: {},
  module: {},
  inline: {},
};
